let made = 0;

/** A new id of a record of the site. The prefix tells its kind: "p" project, "w" weld or welder, "q" certificate … */
export function uid(prefix = 'w'): string {
  made = (made + 1) % 1_000_000;
  return prefix + Date.now().toString(36) + made.toString(36) + Math.random().toString(36).slice(2, 6);
}

/** The id that several computers give to the same thing, each by itself: two hashes of the text that says what it is. */
export function sharedUid(prefix: string, text: string): string {
  let [one, other] = [0x811c9dc5, 0x41c6ce57];
  for (let at = 0; at < text.length; at++) {
    one = Math.imul(one ^ text.charCodeAt(at), 0x01000193);
    other = Math.imul(other ^ text.charCodeAt(at), 0x5f356495);
  }
  return prefix + (one >>> 0).toString(36) + (other >>> 0).toString(36).padStart(7, '0');
}
