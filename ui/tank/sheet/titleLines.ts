// How a value of the title block fits into its row: smaller, or on two lines.

/** The width of a character, as a share of the text's height. */
const WIDTH = 0.6;

interface Room {
  width: number;
  height: number;
  /** No text is smaller, however long. */
  least: number;
}

export function fitted(value: string, size: number, { width, height, least }: Room): { lines: string[]; size: number } {
  const widest = (length: number) => width / (WIDTH * Math.max(1, length));
  const small = Math.max(least, Math.min(size, widest(value.length)));
  if (small <= widest(value.length)) return { lines: [value], size: small };
  const cut = breakOf(value);
  const lines = [value.slice(0, cut), value.slice(cut).trimStart()];
  const longer = Math.max(...lines.map(({ length }) => length));
  return { lines, size: Math.max(least, Math.min(size, widest(longer), 0.4 * height)) };
}

/** At the blank that is nearest to the middle. A dash or plus between two blanks goes to the next line. */
function breakOf(value: string): number {
  const middle = value.length / 2;
  const breaks = [...value.matchAll(/(?<=.) (?:[—+] )?/g)].map(({ index }) => index);
  const away = (at: number) => Math.abs(at - middle);
  return (
    breaks.reduce<number | undefined>(
      (best, at) => (best !== undefined && away(best) <= away(at) ? best : at),
      undefined,
    ) ?? Math.floor(middle)
  );
}
