// How a long table lies on paper. It is worked out before anything is drawn: so its columns are the same on all pages, and
// no page has to be measured.
import { measureText } from '#model/geometry/textWidth.ts';

// In mm, as PaperTable.module.css has them: the type, from one line to the next, and what is beside the text of a cell.
const USUAL = 7.5; // pt
const TYPE = (USUAL * 25.4) / 72;
const LINE = 1.25 * TYPE;
const BESIDE = 1;
/** Above and below the text, with the rule under it, for which the browser takes a whole pixel. */
const BETWEEN = 1.4;
/** How much wider the first column is for its bold type. */
const BOLD = 1.07;
/** 7 pt instead of 7.5: taken when no more than this part of the lines is left then. */
const [SMALLER, SAVES] = [0.93, 0.97];
/** 6 pt: nobody reads less. Where the columns have no room then, the widest codes break. */
const LEAST = 0.8;
/** A text that may break takes no more lines than these if there is any room. */
const MOST_LINES = 4;
/** In mm: no column needs more, and a longer code does break. */
const LONGEST = 60;

export interface PaperColumn {
  head: string;
  kind?: 'number' | 'date' | undefined;
  /** Its texts may take several lines, broken between words. Codes break only where there is no room else. */
  wraps?: boolean;
}

export interface PaperTable {
  columns: readonly PaperColumn[];
  /** In mm. */
  widths: readonly number[];
  /** The scale of the type: smaller than 1 where the columns would have no room. */
  scale: number;
  heads: readonly string[];
}

/** A row with the line breaks of its texts. */
export interface PaperRow {
  /** Its place in the table. */
  at: number;
  texts: readonly string[];
  /** In mm. */
  height: number;
}

/** In mm. Above the table of the first page there may be a heading. */
export interface TableRoom {
  width: number;
  height: number;
  firstHeight: number;
  /** In pt, in place of 7.5. */
  type?: number;
}

export interface TablePages {
  table: PaperTable;
  pages: readonly (readonly PaperRow[])[];
}

/** Without rows there is one page, too. It can be interrupted after each row. */
export function* tablePages(
  columns: readonly PaperColumn[],
  rows: readonly (readonly string[])[],
  room: TableRoom,
): Generator<void, TablePages> {
  const free = room.width - columns.length * 2 * BESIDE;
  const needs = columns.map(({ head }) => new Need(head));
  for (const row of rows) {
    for (const [at, need] of needs.entries()) need.add(row[at] ?? '', columns[at]?.wraps === true, at);
    yield;
  }
  const { widths, scale } = share(needs, free, (room.type ?? USUAL) / USUAL);
  const inLines = (text: string, at: number, wraps: boolean | undefined, bold: number) =>
    broken(text, wraps === true, TYPE * scale * bold, (widths[at] ?? 0) + 0.01);
  const heads = columns.map(({ head }, at) => inLines(head, at, true, 1));
  const heightOf = (lines: number) => lines * LINE * scale + BETWEEN;
  const head = heightOf(linesIn(heads));
  const most = Math.floor((room.height - head - BETWEEN) / (LINE * scale));

  const pages: PaperRow[][] = [[]];
  let left = room.firstHeight - head;
  for (const [at, row] of rows.entries()) {
    const texts = row.map((text, column) => inLines(text, column, columns[column]?.wraps, boldness(column)));
    for (const part of parts(texts, most)) {
      const height = heightOf(linesIn(part));
      if (height > left) {
        pages.push([]);
        left = room.height - head;
      }
      left -= height;
      pages.at(-1)?.push({ at, texts: part, height });
    }
    yield;
  }
  return { table: { columns, widths: widths.map((width) => width + 2 * BESIDE), scale, heads }, pages };
}

const linesIn = (texts: readonly string[]) => Math.max(1, ...texts.map((text) => text.split('\n').length));

/** A row that is higher than a page goes on on the next one. */
function parts(texts: readonly string[], most: number): (readonly string[])[] {
  const lines = linesIn(texts);
  if (lines <= most) return [texts];
  return Array.from({ length: Math.ceil(lines / most) }, (_, part) =>
    texts.map((text) =>
      text
        .split('\n')
        .slice(part * most, (part + 1) * most)
        .join('\n'),
    ),
  );
}

const boldness = (column: number) => (column === 0 ? BOLD : 1);

/** In numbers all digits are as wide as this one; and of thousands of codes few are left to measure. */
const widthOf = (text: string, size: number): number => measureText(text.replace(/\d/g, '0'), size);

/** How wide a column has to be, and how much its rows would gain by more. */
class Need {
  least = 0;
  /** How many texts are so wide, in whole mm. */
  readonly #texts = new Map<number, number>();

  constructor(head: string) {
    for (const word of head.split(' ')) this.least = Math.max(this.least, widthOf(word, TYPE));
  }

  add(text: string, wraps: boolean, column: number): void {
    const width = widthOf(text, TYPE) * boldness(column);
    const whole = Math.ceil(width);
    this.#texts.set(whole, (this.#texts.get(whole) ?? 0) + 1);
    if (width <= this.least) return;
    const words = wraps ? text.split(/\s/).map((word) => widthOf(word, TYPE)) : [width];
    this.least = Math.max(this.least, Math.min(Math.max(width / MOST_LINES, ...words), LONGEST));
  }

  /** The number of lines of all texts together, in a column of that width. */
  lines(width: number): number {
    let lines = 0;
    for (const [text, count] of this.#texts) lines += count * Math.max(1, Math.ceil(text / width));
    return lines;
  }

  /** The width that saves most lines for each mm that it is wider than this one, up to a limit. */
  better(width: number, limit: number): { width: number; gain: number } {
    const now = this.lines(width);
    let best = { width, gain: 0 };
    for (const text of this.#texts.keys())
      for (let lines = 1; lines < MOST_LINES; lines++) {
        const wider = text / (lines > 1 ? lines - 0.2 : 1); // words don't fill their lines
        const gain = wider > width && wider <= limit ? (now - this.lines(wider)) / (wider - width) : 0;
        if (gain > best.gain) best = { width: wider, gain };
      }
    return best;
  }
}

/** Smaller type is taken where it saves many lines, or where the columns have no room else. */
function share(needs: readonly Need[], room: number, size: number): { widths: number[]; scale: number } {
  const free = room / size;
  narrow(needs, free / LEAST);
  const least = needs.reduce((sum, need) => sum + need.least, 0);
  const linesOf = (widths: readonly number[]) => needs.reduce((sum, need, at) => sum + need.lines(widths[at] ?? 0), 0);
  const scales = free < least * SMALLER ? [free / least] : free < least ? [SMALLER] : [1, SMALLER];
  const [first, smaller] = scales.map((scale) => ({ scale, widths: spread(needs, free / scale) }));
  const best = smaller && first && linesOf(smaller.widths) < SAVES * linesOf(first.widths) ? smaller : first;
  const { scale = 1, widths = [] } = best ?? {};
  return { scale: scale * size, widths: widths.map((width) => width * scale * size) };
}

/** Takes from the widest columns what is more than the room. */
function narrow(needs: readonly Need[], room: number): void {
  let [left, columns] = [room, needs.length];
  for (const need of needs.toSorted((a, b) => a.least - b.least)) {
    need.least = Math.min(need.least, left / columns);
    left -= need.least;
    columns--;
  }
}

/** What is left beyond the least widths goes where it saves most lines, and then to all. */
function spread(needs: readonly Need[], free: number): number[] {
  const widths = needs.map((need) => need.least);
  for (let spare = free - widths.reduce((sum, width) => sum + width, 0); ; ) {
    const offers = needs.map((need, at) => ({ at, ...need.better(widths[at] ?? 0, (widths[at] ?? 0) + spare) }));
    const best = offers.reduce((one, other) => (other.gain > one.gain ? other : one));
    if (best.gain === 0) return widths.map((width) => width + spare / needs.length);
    spare -= best.width - (widths[best.at] ?? 0);
    widths[best.at] = best.width;
  }
}

/** The text in lines of at most that width, broken between words if it may be, and else where the column ends. */
function broken(text: string, wraps: boolean, size: number, width: number): string {
  const fits = (part: string) => widthOf(part, size) <= width;
  if (!text.includes('\n') && fits(text)) return text;
  const lines: string[] = [];
  for (const paragraph of text.split('\n')) {
    let line = '';
    for (const word of wraps ? paragraph.split(' ') : [paragraph]) {
      if (line && fits(`${line} ${word}`)) line += ` ${word}`;
      else {
        if (line) lines.push(line);
        // From its beginning: of a text as long as a page, the end would be measured again for each line.
        for (line = word; ; ) {
          let end = 1;
          while (end < line.length && fits(line.slice(0, end + 1))) end++;
          if (end >= line.length) break;
          const part = line.slice(0, end);
          end = part.lastIndexOf('/') + 1 || part.lastIndexOf('-') + 1 || end;
          lines.push(line.slice(0, end));
          line = line.slice(end);
        }
      }
    }
    lines.push(line);
  }
  return lines.join('\n');
}
