// How well the text of a header suits each field. 80 and more is a strong match: the header names the field.
import { oncePerVersion } from '#model/perRecord.ts';
import { areSaid, type Cover, type FieldWords, fieldWords, type Place, saysNumber } from './fieldWords.ts';
import { BRACKETS, inAll, type Level, levelOf, NO_NAME, piecesOf, Scores } from './headerLevel.ts';
import { LEVEL_SEP, leafOf } from './headerText.ts';
import type { ImportField } from './importField.ts';
import { goneOn, writtenOut } from './shortWords.ts';

/** The lowest that proposes a column for a field. */
export const MIN_SCORE = 60;
/** Only the name of the group suits the field. */
export const PARENT_SCORE = 64;
/** From here on the header itself says what the column is. */
export const NO_GUESS = 72;
/** Its words are cut short, and can mean one field only, as far as is known. */
const SHORT_SCORE = 70;
const STRONG_SCORE = 80;
/** The header is a name of the field, with no more than a unit beside it. */
export const NAMED_SCORE = 88;

interface Header {
  folded: string;
  /** The score of each field, by its place in the list. */
  scores: ReadonlyMap<Place, number>;
  strong: readonly Place[];
}

const NO_SCORE: ReadonlyMap<Place, number> = new Map();
const NO_FIELD: ReadonlyMap<Place, Cover> = new Map();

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
      const levels = texts
        .filter(Boolean)
        .map((level, at, all) =>
          this.#level(at < all.length - 1 ? level.replace(BRACKETS, '').trim() || level : level),
        );
      const folded = levels.map((level) => level.folded).join('');
      // Most texts of a sheet are no headers.
      if (levels.every(({ known, scores }) => known.size + scores.size === 0) && !this.#fields.byText.has(folded))
        return { folded, scores: NO_SCORE, strong: [] };
      const scores = this.#scores(levels, folded);
      // A group within another: what stands above both says less than they do.
      const inner = levels.length > 2 ? this.header(texts.slice(1).join(LEVEL_SEP)).scores : [];
      for (const [field, score] of [...inner, ...this.#inEachLanguage(texts)]) scores.raise(field, score);
      return { folded, scores, strong: [...scores.keys()].filter((field) => (scores.get(field) ?? 0) >= STRONG_SCORE) };
    });
  }

  /** "Kaynak / Welding › Tarih / Date" is "Kaynak › Tarih". */
  #inEachLanguage(texts: readonly string[]): (readonly [Place, number])[] {
    const pieces = texts.map(piecesOf);
    const [first = []] = pieces;
    if (pieces.length < 2 || first.length < 2 || pieces.some(({ length }) => length !== first.length)) return [];
    return first.flatMap((_, at) =>
      [...this.header(pieces.map((level) => level[at]).join(LEVEL_SEP)).scores].map(
        ([field, score]) => [field, Math.min(score, 90)] as const,
      ),
    );
  }

  /** It has words, and no field knows them. */
  isForeign(text: string): boolean {
    const { telling, known, scores } = this.#level(text);
    return telling.length > 0 && known.size + scores.size === 0;
  }

  #level(text: string): Level {
    return kept(this.#levels, text, () => {
      const level = levelOf(text, this.#fields);
      if (AMOUNT.test(text)) return { ...level, scores: NO_SCORE, names: NO_NAME, known: new Set() };
      if (level.scores.size > 0 || this.#namedBy([level]).size > 0) return level;
      const whole = levelOf(writtenOut(text), this.#fields);
      if (whole.scores.size + whole.names.size > 0) return whole;
      const found = goneOn(text, this.#fields.byWord.keys()).flatMap((full) => {
        const other = levelOf(full, this.#fields);
        return [...other.scores.keys(), ...this.#namedBy([other]).keys()];
      });
      const [field, another] = new Set(found);
      return field === undefined || another !== undefined
        ? level
        : { ...level, scores: new Map([[field, SHORT_SCORE]]) };
    });
  }

  #scores(all: readonly Level[], folded: string): Scores {
    const scores = new Scores();
    const leaf = all.at(-1);
    if (!leaf) return scores;
    const parents = all.slice(0, -1).map((level) => (saysGroup(level) ? this.#level(groupName(level)) : level));
    const levels = [...parents, leaf];
    // What a test covers is not what was tested.
    if (parents.some(({ words }) => words.some((word) => OF_RANGES.has(word)))) return scores;
    const isOwn = (field: Place) => parents.every(({ telling, known }) => telling.length === 0 || known.has(field));
    // "Tarih" below "VT" is no day of the weld.
    const isOfOther = isGeneral(leaf) && parents.some(({ telling }) => telling.length > 0);
    for (const [field, score] of leaf.scores)
      if (isOwn(field)) scores.raise(field, score);
      else if (!isOfOther) scores.raise(field, Math.min(score, 66));
    if (parents.length > 0)
      for (const { field, weight } of this.#fields.byText.get(folded) ?? []) scores.raise(field, weight);
    for (const [field, cover] of [...this.#namedBy(levels), ...this.#namedBy(all)])
      scores.raise(field, (cover === 2 ? 85 : 80) + (this.#saysLabel(field, levels) ? 1 : 0));
    if (parents.length > 0) for (const field of this.#namedBy([leaf]).keys()) scores.raise(field, 66);
    for (const parent of parents) {
      for (const field of this.#namedBy([parent]).keys()) scores.raise(field, PARENT_SCORE);
      for (const [field, score] of parent.scores) if (score >= 88) scores.raise(field, PARENT_SCORE);
    }
    return scores;
  }

  /** The fields of which these levels together say one name: its words in any form and order, of which there must be two. */
  #namedBy(levels: readonly Level[]): ReadonlyMap<Place, Cover> {
    const telling = levels.filter((level) => level.telling.length > 0);
    const said = new Set(telling.flatMap((level) => level.telling));
    if (telling.every(isGeneral) || said.size < 2) return NO_FIELD;
    const all = levels.flatMap((level) => level.words);
    const parts = all.filter((word) => /^[a-rt-z2-9]$/.test(word)); // "RT 2 Date", "Heat No B"
    const found = new Map<Place, Cover>();
    for (const [{ field, words, weight }, cover] of inAll(telling.map(({ names }) => names)))
      if (
        weight >= NO_GUESS &&
        areSaid(words, said) &&
        parts.every((part) => words.includes(part)) &&
        (!saysNumber(all) || this.#fields.numbered.has(field))
      )
        found.set(field, Math.max(cover, found.get(field) ?? 1) as Cover);
    return found;
  }

  /** Each word of one of its labels stands in the header, in some form. */
  #saysLabel(field: Place, levels: readonly Level[]): boolean {
    const said = new Set(levels.flatMap(({ words }) => words));
    return (this.#fields.labels.get(field) ?? []).some(({ words }) => words.length > 1 && areSaid(words, said));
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

/** In the name of a group they say nothing: "Kaynak Bilgileri › No" is the number of the weld. */
const OF_GROUPS = new Set(
  'bilgi bilgiler bilgileri islemi belge sertifikasi approval qualification detay detaylari information info details data genel general imalat fabrication'.split(
    ' ',
  ),
);
/** They say nothing beside the name of a method: "RT Muayenesi › Tarihi" is the day of the RT. */
const OF_METHODS = new Set('muayene muayenesi test testi testing examination inspection'.split(' '));
const OF_RANGES = new Set('range ranges aralik araligi araliklari kapsam kapsami'.split(' '));
const saysGroup = ({ words }: Level) => words.some((word) => OF_GROUPS.has(word) || OF_METHODS.has(word));
function groupName({ words }: Level): string {
  const own = words.filter((word) => !OF_GROUPS.has(word));
  const method = own.filter((word) => !OF_METHODS.has(word));
  return (method.length > 0 ? method : own).join(' ');
}

/** "Alan (m²)" and "Kaynak (m)" are amounts, which no field holds. */
const AMOUNT = /[([](?:m|m²|m2|kg|ton|adet|ad|pcs|ea|qty|tl|usd|eur|saat|h|hrs?|min|dk|sn|sec)\.?[)\]]/i;

/** They stand in the names of many fields, and tell none of them, however many they are: "Tarih / Date". */
const GENERAL = new Set('tarih tarihi date sonuc sonucu result rapor raporu report'.split(' '));
const isGeneral = ({ telling }: Level) => telling.every((word) => GENERAL.has(word));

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
    const leaf = judge.header(leafOf(text));
    const open = [...strong, ...leaf.strong].filter((field) => !matched.has(field));
    if (open.length > 0) matched.add(Math.min(...open));
  }
  return matched.size;
}
