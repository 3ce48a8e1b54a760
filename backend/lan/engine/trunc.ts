const LONGEST = 4096; // characters of JSON
/** The length of a text that is surely short enough: no character takes more than six in JSON. */
const SHORT = LONGEST / 6 - 1;

/** A value as the journal tells it in its list of changes: a long one only by its length. */
export function trunc(value: unknown): unknown {
  if (typeof value === 'string' ? value.length < SHORT : typeof value !== 'object') return value ?? null;
  const { length } = JSON.stringify(value);
  return length > LONGEST ? `<${length} bayt>` : value;
}
