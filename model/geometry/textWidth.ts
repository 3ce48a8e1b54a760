// How wide texts are, in em (1 em = the font size). A page installs a real measurer; without one a table answers.

export type TextMeasurer = (text: string) => number;

const CACHED_TEXTS = 4000;
const WIDTH_TABLE = new Map<string, number>();
// A character that stands twice keeps its first width: "I", "M" and "W" are no ordinary capitals.
for (const [characters, em] of [
  ['0123456789', 0.56],
  ['/. ilIıİ', 0.28],
  ['()-', 0.34],
  ['×', 0.58],
  ['mwMW', 0.84],
  ['ABCDEFGHIJKLMNOPQRSTUVWXYZÇĞÖŞÜ', 0.68],
] as const) {
  for (const character of characters) WIDTH_TABLE.set(character, WIDTH_TABLE.get(character) ?? em);
}

let measurer: TextMeasurer | null = null;
let generation = 0;
const widths = new Map<string, number>();

/** The measurer gives the width of a text in em; null goes back to the table. */
export function setTextMeasurer(fn: TextMeasurer | null): void {
  measurer = fn;
  generation += 1;
  widths.clear();
}

/** Changes with every installed measurer: what was laid out by measured texts before is outdated then. */
export const textGeneration = (): number => generation;

export function heuristicEm(text: string): number {
  let em = 0;
  for (const character of text) em += WIDTH_TABLE.get(character) ?? 0.55;
  return em;
}

export function textEm(text: string): number {
  if (measurer === null) return heuristicEm(text);
  const known = widths.get(text);
  if (known !== undefined) return known;
  const em = measured(measurer, text);
  if (widths.size > CACHED_TEXTS) widths.clear();
  widths.set(text, em);
  return em;
}

function measured(measure: TextMeasurer, text: string): number {
  try {
    const em = measure(text);
    if (Number.isFinite(em) && em >= 0) return em;
  } catch {
    // The table below serves as well; a drawing must not fail on a font.
  }
  return heuristicEm(text);
}

/** The width in the unit of the font size. */
export const measureText = (text: string, fontSize: number): number => textEm(text) * fontSize;
