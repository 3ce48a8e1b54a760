export interface RichPart {
  /** A sentence, or what stands above a list. */
  text: string;
  items?: string[];
}

/** A full stop, perhaps within brackets, but not that of "3/4 in. (19 mm)" or "P-No. A". */
const SENTENCE_END = /(?<=(?<!(?<!\p{L})(?:in|No|Ch|Ed))\.\)?)\s+(?=[A-ZÇĞİÖŞÜ(])/u;

/** Cuts the long texts of standards into sentences, and those with many semicolons into lists. */
export const splitRich = (text: string): RichPart[] =>
  text
    .split(SENTENCE_END)
    .map((sentence) => sentence.trim())
    .filter(Boolean)
    .map(partOf);

function partOf(sentence: string): RichPart {
  const segments = sentence
    .replace(/\.$/, '')
    .split('; ')
    .map((segment) => segment.trim())
    .filter(Boolean);
  const [first = '', ...rest] = segments;
  if (rest.length === 0) return { text: sentence };
  // "Positions: PA flat; PB horizontal" has a header; "PA: flat; PB: horizontal" has none.
  const colons = first.split(': ').length - 1;
  const hasHeader = colons > 1 || (colons === 1 && rest.some((segment) => !segment.includes(': ')));
  if (!hasHeader) return { text: '', items: segments };
  const end = first.indexOf(': ');
  return { text: first.slice(0, end + 1), items: [first.slice(end + 2), ...rest] };
}
