// How well the text of a header suits each field. 80 and more is a strong match: the header names the field.
import { oncePerVersion } from '#model/perRecord.ts';
import { foldName, foldWords } from '../cells/words.ts';
import {
  type Cover,
  coverOfWord,
  type FieldWords,
  fieldWords,
  formsOf,
  isNoise,
  isSpelled,
  type Place,
  senseOf,
  tellingWords,
} from './fieldWords.ts';
import { LEVEL_SEP } from './headerText.ts';
import type { ImportField } from './importField.ts';

/** The lowest that proposes a column for a field. */
export const MIN_SCORE = 60;
/** Only the name of the group suits the field. */
export const PARENT_SCORE = 64;
const STRONG_SCORE = 80;
/** The header is a name of the field, with no more than a unit beside it. */
export const NAMED_SCORE = 88;

interface Header {
  folded: string;
  /** The score of each field, by its place in the list. */
  scores: ReadonlyMap<Place, number>;
  strong: readonly Place[];
}

const NO_FIELD: ReadonlyMap<Place, Cover> = new Map();

/** One level of a header, judged for all fields. */
interface Level {
  folded: string;
  scores: ReadonlyMap<Place, number>;
  words: readonly string[];
  telling: readonly string[];
  /** The fields that know all telling words. */
  known: ReadonlyMap<Place, Cover>;
}

const KEPT = 20_000; // texts
/** Longer texts name no field. */
const LONGEST = 300;

/** Judges each text once. What stands above one another is put together from its levels. */
class Judge {
  readonly #fields: FieldWords;
  readonly #levels = new Map<string, Level>();
  readonly #headers = new Map<string, Header>();

  constructor(fields: readonly ImportField[]) {
    this.#fields = fieldWords(fields);
  }

  header(text: string): Header {
    return kept(this.#headers, text, () => {
      const texts = text.length > LONGEST ? [] : text.split('›').map((level) => level.trim());
      const levels = texts.filter(Boolean).map((level) => this.#level(level));
      const folded = levels.map((level) => level.folded).join('');
      // Most texts of a sheet are no headers.
      if (levels.every(({ known, scores }) => known.size + scores.size === 0) && !this.#fields.byText.has(folded))
        return { folded, scores: NO_FIELD, strong: [] };
      const scores = this.#scores(levels, folded);
      // A group within another: what stands above both says less than they do.
      const inner = levels.length > 2 ? this.header(texts.slice(1).join(LEVEL_SEP)).scores : [];
      for (const [field, score] of inner) scores.set(field, Math.max(score, scores.get(field) ?? 0));
      return { folded, scores, strong: [...scores.keys()].filter((field) => (scores.get(field) ?? 0) >= STRONG_SCORE) };
    });
  }

  /** It has words, and no field knows them. */
  isForeign(text: string): boolean {
    const { telling, known, scores } = this.#level(text);
    return telling.length > 0 && known.size + scores.size === 0;
  }

  #level(text: string): Level {
    return kept(this.#levels, text, () => levelOf(text, this.#fields));
  }

  #scores(all: readonly Level[], folded: string): Map<Place, number> {
    const scores = new Map<Place, number>();
    const leaf = all.at(-1);
    if (!leaf) return scores;
    const parents = all.slice(0, -1).map((level) => (saysGroup(level) ? this.#level(groupName(level)) : level));
    const levels = [...parents, leaf];
    const raise = (field: Place, score: number) => scores.set(field, Math.max(score, scores.get(field) ?? 0));
    const isOwn = (field: Place) => parents.every(({ telling, known }) => telling.length === 0 || known.has(field));
    // "Tarih" below "VT" is no day of the weld.
    const isOfOther = isGeneral(leaf) && parents.some(({ known, scores }) => known.size + scores.size > 0);
    for (const [field, score] of leaf.scores)
      if (isOwn(field)) raise(field, score);
      else if (!isOfOther) raise(field, Math.min(score, 66));
    if (parents.length > 0) for (const { field, weight } of this.#fields.byText.get(folded) ?? []) raise(field, weight);
    for (const [field, cover] of knownTogether(levels))
      raise(field, (cover === 2 ? 85 : 80) + (this.#saysLabel(field, levels) ? 1 : 0));
    if (parents.length > 0) for (const field of knownTogether([leaf]).keys()) raise(field, 66);
    for (const parent of parents) {
      for (const field of knownTogether([parent]).keys()) raise(field, PARENT_SCORE);
      for (const [field, score] of parent.scores) if (score >= 88) raise(field, PARENT_SCORE);
    }
    return scores;
  }

  /** Each word of one of its labels stands in the header, in some form. */
  #saysLabel(field: Place, levels: readonly Level[]): boolean {
    const said = new Set(levels.flatMap(({ words }) => words));
    const isSaid = (word: string) => isNoise(word) || said.has(word) || formsOf(word).some((form) => said.has(form));
    return (this.#fields.labels.get(field) ?? []).some(({ words }) => words.length > 1 && words.every(isSaid));
  }
}

function kept<Answer>(known: Map<string, Answer>, text: string, judge: () => Answer): Answer {
  const found = known.get(text);
  if (found) return found;
  const answer = judge();
  if (known.size > KEPT) known.clear();
  known.set(text, answer);
  return answer;
}

/** In the name of a group they say nothing: "RT Muayenesi › Tarihi" is the day of the RT. */
const OF_GROUPS = new Set(
  'muayene muayenesi test testi testing bilgi bilgiler bilgileri detay detaylari examination inspection information info details data'.split(
    ' ',
  ),
);
const saysGroup = ({ words }: Level) => words.some((word) => OF_GROUPS.has(word));
const groupName = ({ words }: Level) => words.filter((word) => !OF_GROUPS.has(word)).join(' ');

const BRACKETS = /[([{].*?[)\]}]/g;

function levelOf(text: string, fields: FieldWords): Level {
  const scores = new Map<Place, number>();
  const raise = (name: string, most: number) => {
    for (const known of fields.byText.get(foldName(name)) ?? [])
      if (isSpelled(name, known))
        scores.set(known.field, Math.max(Math.min(known.weight, most), scores.get(known.field) ?? 0));
  };
  const words = foldWords(text);
  const folded = words.join('');
  const pieces = text.split(/[/|\r\n]+/);
  raise(text, 100);
  if (pieces.length > 1) for (const piece of pieces) raise(piece, 90); // the name in another language
  for (const piece of [text, ...pieces]) if (/[([{]/.test(piece)) raise(piece.replace(BRACKETS, ''), 88); // without its unit
  for (const name of fields.bySense.get(senseOf(words)) ?? [])
    if (name.folded.length >= 3 && name.words.every((word) => words.includes(word)) && isSpelled(text, name))
      scores.set(name.field, Math.max(72 + Math.min(8, name.folded.length), scores.get(name.field) ?? 0));
  // Of two parts, the first stands for the weld: "Size 1".
  if (scores.size === 0 && / 1$/.test(text)) raise(text.slice(0, -2), 75);
  const telling = tellingWords(words);
  return { folded, scores, words, telling, known: inAll(telling.map((word) => coverOfWord(word, fields))) };
}

/** They stand in the names of many fields, and tell none of them, however many they are: "Tarih / Date". */
const GENERAL = new Set('tarih tarihi date sonuc sonucu result rapor raporu report'.split(' '));
const isGeneral = ({ telling }: Level) => telling.every((word) => GENERAL.has(word));

/** The fields that know all telling words of these levels, of which there must be two. */
function knownTogether(levels: readonly Level[]): ReadonlyMap<Place, Cover> {
  const telling = levels.filter((level) => level.telling.length > 0);
  if (telling.some(({ known }) => known.size === 0)) return NO_FIELD;
  if (telling.every(isGeneral) || new Set(telling.flatMap((level) => level.telling)).size < 2) return NO_FIELD;
  return inAll(telling.map(({ known }) => known));
}

/** With the smallest of their covers. */
function inAll([first = NO_FIELD, ...others]: readonly ReadonlyMap<Place, Cover>[]): ReadonlyMap<Place, Cover> {
  if (others.length === 0) return first;
  const common = new Map<Place, Cover>();
  for (const [field, cover] of first) {
    const covers = others.map((other) => other.get(field));
    if (covers.every((other) => other !== undefined)) common.set(field, Math.min(cover, ...covers) as Cover);
  }
  return common;
}

const judgeOf = oncePerVersion((fields: readonly ImportField[]) => new Judge(fields));

/**
 * How well a header suits each field, by the field's place in the list; without a score it says nothing of it. Levels
 * are parted by "›".
 */
export const headerScores = (header: string, fields: readonly ImportField[]): ReadonlyMap<Place, number> =>
  judgeOf(fields).header(header).scores;

/** Whether a text of one level can't be part of a field's name. */
export const isForeign = (text: string, fields: readonly ImportField[]): boolean => judgeOf(fields).isForeign(text);

/** How many fields the headers name: each header one, and each field once. */
export function headerMatches(headers: readonly string[], fields: readonly ImportField[]): number {
  const judge = judgeOf(fields);
  const matched = new Set<Place>();
  const seen = new Set<string>();
  for (const text of headers) {
    const { folded, strong } = judge.header(text);
    if (folded === '' || seen.has(folded)) continue;
    seen.add(folded);
    const leaf = judge.header(text.slice(text.lastIndexOf('›') + 1).trim());
    const open = [...strong, ...leaf.strong].filter((field) => !matched.has(field));
    if (open.length > 0) matched.add(Math.min(...open));
  }
  return matched.size;
}
