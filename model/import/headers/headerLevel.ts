// One level of a header: which fields its text names, and in which of their names its words stand.
import { foldName, foldWords } from '../cells/words.ts';
import {
  type Cover,
  coverOfWord,
  type FieldName,
  type FieldWords,
  isNoise,
  isSpelled,
  type Place,
  saysNumber,
  senseOf,
  tellingWords,
} from './fieldWords.ts';

/** One level of a header, judged for all fields. */
export interface Level {
  folded: string;
  scores: ReadonlyMap<Place, number>;
  words: readonly string[];
  telling: readonly string[];
  /** The names in which all telling words stand. */
  names: Covers;
  /** The fields with such a name, also of a part in another language. */
  known: ReadonlySet<Place>;
}

export type Covers = ReadonlyMap<FieldName, Cover>;
export const NO_NAME: Covers = new Map();

export const BRACKETS = /[([{].*?[)\]}]/g;
/** The names in several languages that stand in one cell. */
export const piecesOf = (text: string): string[] =>
  text
    .split(/[/|\r\n]+/)
    .map((piece) => piece.trim())
    .filter(Boolean);

/** The best score of each field. */
export class Scores extends Map<Place, number> {
  raise(field: Place, score: number): void {
    this.set(field, Math.max(score, this.get(field) ?? 0));
  }
}

export function levelOf(text: string, fields: FieldWords): Level {
  const scores = new Scores();
  const namedBy = (name: string) => (fields.byText.get(foldName(name)) ?? []).filter((known) => isSpelled(name, known));
  const raise = (name: string, most: number, among?: readonly Place[]) => {
    for (const { field, weight } of namedBy(name))
      if (!among || among.includes(field)) scores.raise(field, Math.min(weight, most));
  };
  const words = foldWords(text);
  const folded = words.join('');
  const pieces = piecesOf(text);
  const bare = pieces.map((piece) => piece.replace(BRACKETS, ''));
  raise(text, 100);
  if (pieces.length > 1) {
    const common = namedByAll(bare.map((piece) => namedBy(piece).map(({ field }) => field)));
    for (const [at, piece] of pieces.entries()) {
      if (foldName(piece).length < 2) continue; // "S/N"
      raise(piece, 90, common);
      raise(bare[at] ?? '', 88, common);
    }
  }
  if (/[([{]/.test(text))
    for (const { field, weight } of namedBy(text.replace(BRACKETS, '')))
      scores.raise(field, Math.min(weight, isOnlyRemark(text, field, fields) ? 88 : OF_PART));
  const isMeant = ({ field, folded, words: own }: FieldName) =>
    folded.length >= 3 &&
    (!saysNumber(words) || fields.numbered.has(field)) &&
    own.every((word) => words.includes(word));
  for (const name of fields.bySense.get(senseOf(words)) ?? [])
    if (isMeant(name) && isSpelled(text, name))
      scores.raise(name.field, Math.min(name.weight, 72 + Math.min(8, name.folded.length)));
  // "Firması" is "firma", and of two parts the first stands for the weld: "Size 1".
  if (scores.size === 0 && words.length === 1)
    for (const ending of [/s[iu]$/, /[iu]$/]) if (/.{4}[iu]$/.test(folded)) raise(folded.replace(ending, ''), 74);
  if (scores.size === 0 && / 1$/.test(text)) raise(text.slice(0, -2), 75);
  const telling = tellingWords(words);
  const namesOf = (said: readonly string[]) => inAll(said.map((word) => coverOfWord(word, fields)));
  const names = namesOf(telling);
  const known = [names, ...(pieces.length > 1 ? pieces.map((piece) => namesOf(tellingWords(foldWords(piece)))) : [])];
  return {
    folded,
    scores,
    words,
    telling,
    names,
    known: new Set(known.flatMap((one) => [...one.keys()].map(({ field }) => field))),
  };
}

/** Units, formats and choices. */
const REMARKS = new Set('inch inc bar mpa psi max min yyyy hrc opt optional varsa evet hayir yes'.split(' '));
/** "PT (Back Gouge)" is a PT, but of what? */
const OF_PART = 70;

/** Whether the brackets hold a unit or another name of the field. */
function isOnlyRemark(text: string, field: Place, fields: FieldWords): boolean {
  const words = foldWords((text.match(BRACKETS) ?? []).join(' '));
  const isKnown = (word: string) => [...coverOfWord(word, fields).keys()].some((name) => name.field === field);
  return words.every(
    (word) => word.length < 3 || /\d/.test(word) || REMARKS.has(word) || isNoise(word) || isKnown(word),
  );
}

/** The fields that all parts which name any can name: none for "Kaynakçı / Tarih", and no phone for "Elektrod / Tel". */
function namedByAll(parts: readonly (readonly Place[])[]): readonly Place[] {
  const [first = [], ...others] = parts.filter(({ length }) => length > 0);
  return first.filter((field) => others.every((other) => other.includes(field)));
}

/** With the smallest of their covers. */
export function inAll([first = NO_NAME, ...others]: readonly Covers[]): Covers {
  if (others.length === 0) return first;
  const common = new Map<FieldName, Cover>();
  for (const [name, cover] of first) {
    const covers = others.map((other) => other.get(name));
    if (covers.every((other) => other !== undefined)) common.set(name, Math.min(cover, ...covers) as Cover);
  }
  return common;
}
