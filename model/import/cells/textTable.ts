// Text tables (CSV, TSV) as rows of cells.

/** Where two of them split a text equally well, the first one is taken. */
export const DELIMITERS = [';', ',', '\t', '|'] as const;
export type Delimiter = (typeof DELIMITERS)[number];

const MARK = '\ufeff';

/** Cells are not trimmed. A quoted one may hold delimiters, line breaks and doubled quotes. */
export function parseDelimited(text: string, delimiter: string): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  // What the cell has had in quotes, and from where the text after it counts.
  let quoted: string | undefined;
  let from = text.startsWith(MARK) ? 1 : 0;
  let at = from;
  const cell = () => (quoted ?? '') + text.slice(from, at);
  const endCell = () => {
    row.push(cell());
    quoted = undefined;
    from = at + 1;
  };
  for (; at < text.length; at++) {
    const sign = text[at];
    if (sign === delimiter) endCell();
    else if (sign === '\n' || sign === '\r') {
      endCell();
      rows.push(row);
      row = [];
      if (sign === '\r' && text[at + 1] === '\n') from = ++at + 1;
    } else if (sign === '"' && quoted === undefined && text.slice(from, at).trim() === '') {
      const end = endOfQuotes(text, at);
      quoted = text.slice(at + 1, end).replaceAll('""', '"');
      from = end + 1;
      at = end;
    }
  }
  if (row.length > 0 || cell() !== '') rows.push([...row, cell()]);
  return rows;
}

/** Where the quote stands that closes the one at `open`. */
function endOfQuotes(text: string, open: number): number {
  let end = text.indexOf('"', open + 1);
  while (end >= 0 && text[end + 1] === '"') end = text.indexOf('"', end + 2);
  return end < 0 ? text.length : end;
}

const SAMPLE = 30; // lines

/** The one that gives the most rows the same number of cells. */
export function detectDelimiter(text: string): Delimiter {
  const sample = sampleOf(text);
  let [best, most]: [Delimiter, number] = [';', 1e-9];
  for (const delimiter of DELIMITERS) {
    const rows = parseDelimited(sample, delimiter);
    const widths = Map.groupBy(rows, (row) => row.length);
    widths.delete(1);
    const [width = 0, alike = []] =
      [...widths].sort(([a, rowsA], [b, rowsB]) => rowsB.length - rowsA.length || b - a)[0] ?? [];
    const score = (alike.length / rows.length) * Math.log2(width + 1);
    if (score > most) [best, most] = [delimiter, score + 1e-9];
  }
  return best;
}

function sampleOf(text: string): string {
  const lines: string[] = [];
  for (const [line] of text.replace(MARK, '').matchAll(/[^\r\n]+/g)) {
    if (line.trim() !== '') lines.push(line);
    if (lines.length === SAMPLE) break;
  }
  return lines.join('\n');
}

export function textToGrid(text: string, given?: string): { grid: string[][]; delimiter: string } {
  const delimiter = given ?? detectDelimiter(text);
  return { grid: parseDelimited(text, delimiter), delimiter };
}
