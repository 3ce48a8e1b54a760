let made = 0;

/** A new id of a record of the site. The prefix tells its kind: "p" project, "w" weld or welder, "q" certificate … */
export function uid(prefix = 'w'): string {
  made = (made + 1) % 1_000_000;
  return prefix + Date.now().toString(36) + made.toString(36) + Math.random().toString(36).slice(2, 6);
}
