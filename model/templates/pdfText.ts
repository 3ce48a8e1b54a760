// Texts in the three fonts that every PDF reader has: Helvetica, the same in bold, and Symbol.

export type PdfFont = 'F1' | 'F2' | 'F3';

/** Turkish letters, put in the place of six characters of WinAnsi. */
const TR_CODES = { ğ: 128, Ğ: 129, ş: 130, Ş: 131, ı: 132, İ: 133 };
export const ENCODING =
  '<< /Type /Encoding /BaseEncoding /WinAnsiEncoding ' +
  '/Differences [128 /gbreve /Gbreve /scedilla /Scedilla /dotlessi /Idotaccent] >>';

// biome-ignore format: read in groups
const WINANSI = {
  '°': 176, '±': 177, '²': 178, '³': 179, '·': 183, '×': 215,
  '–': 150, '—': 151, '‘': 145, '’': 146, '“': 147, '”': 148,
  Ç: 199, Ö: 214, Ø: 216, Ü: 220,
  â: 226, ç: 231, é: 233, î: 238, ö: 246, ø: 248, û: 251, ü: 252,
};

/** In the Symbol font. */
// biome-ignore format: read in groups
const SYMBOL = {
  Δ: 68, Ψ: 89, α: 97, β: 98, φ: 102, ϕ: 106, π: 112, θ: 113, ψ: 121,
  '′': 162, '≤': 163, '″': 178, '≥': 179, '…': 188, '⌀': 198,
};

const LETTERS = new Map(Object.entries({ ...WINANSI, ...TR_CODES }));
const SYMBOLS = new Map(Object.entries(SYMBOL));

function codeOf(character: string): number {
  const code = character.charCodeAt(0);
  return LETTERS.get(character) ?? (code >= 32 && code <= 126 ? code : 63); // "?"
}

/** Stretches of one font each, as strings of a PDF. Characters that no font has become question marks. */
export function textRuns(text: string, bold: boolean): { font: PdfFont; string: string }[] {
  const runs: { font: PdfFont; codes: number[] }[] = [];
  for (const character of text) {
    const symbol = SYMBOLS.get(character);
    const font = symbol !== undefined ? 'F3' : bold ? 'F2' : 'F1';
    const code = symbol ?? codeOf(character);
    const run = runs.at(-1);
    if (run?.font === font) run.codes.push(code);
    else runs.push({ font, codes: [code] });
  }
  return runs.map(({ font, codes }) => ({ font, string: `(${codes.map(byteText).join('')})` }));
}

function byteText(code: number): string {
  if (code < 32 || code > 126) return `\\${code.toString(8).padStart(3, '0')}`;
  const character = String.fromCharCode(code);
  return '()\\'.includes(character) ? `\\${character}` : character;
}

/** Widths of characters as shares of the font size; the first entry that holds a character counts. */
const WIDTHS: readonly [characters: RegExp, width: number][] = [
  [/ /, 0.278],
  [/[il.,:;|!'ıI]/, 0.26],
  [/[fjrt()[\]-]/, 0.34],
  [/[mwMW]/, 0.85],
  [/[A-ZÇĞİÖŞÜ]/, 0.68],
  [/\d/, 0.556],
];
const BOLDER = 1.06;

/** About as wide as the text will be. */
export function estimatedWidth(text: string, size: number, bold: boolean): number {
  const widths = [...text].map((character) => WIDTHS.find(([characters]) => characters.test(character))?.[1] ?? 0.53);
  return widths.reduce((sum, width) => sum + width, 0) * size * (bold ? BOLDER : 1);
}
