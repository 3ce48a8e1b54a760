const LONGEST = 4096; // characters of JSON

/** A value as the journal tells it in its list of changes: a long one only by its length. */
export function trunc(value: unknown): unknown {
  const { length } = JSON.stringify(value) ?? '';
  return length > LONGEST ? `<${length} bayt>` : (value ?? null);
}
