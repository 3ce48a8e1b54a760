// What the fields of an import are called, arranged so that a text is judged once for all of them.
import { oncePerVersion } from '#model/perRecord.ts';
import { foldName, foldWords } from '../cells/words.ts';
import type { ImportField } from './importField.ts';

/** The number or code of a thing, not the thing: who has a "Kaynakçı Kodu" has a name, too. */
const NUMBERING = new Set('no nr nu num number numarasi numara id kod kodu code ref tag #'.split(' '));
/** Words that don't tell one field from another. */
const NOISE = new Set([...NUMBERING, ...'mm in inch inc c ve and of the ile veya or'.split(' ')]);
const INFLECTIONS = 'i si u su e a in un nin nun ler lar leri lari de da den dan s es'.split(' ');

/** The place of a field in its list. */
export type Place = number;

export interface FieldName {
  field: Place;
  /** 100 for the field's label, 95 for what else it is called, 70 for what is called so besides others. */
  weight: number;
  folded: string;
  /** The letters with accents in it, for each way in which the field writes it. */
  accents: string[][];
  words: readonly string[];
}

export interface FieldWords {
  byText: ReadonlyMap<string, readonly FieldName[]>;
  /** The fields by the sense of their words. */
  bySense: ReadonlyMap<string, readonly FieldName[]>;
  /** The names in which a word stands. */
  byWord: ReadonlyMap<string, ReadonlySet<FieldName>>;
  /** The fields that hold numbers or codes. */
  numbered: ReadonlySet<Place>;
  labels: ReadonlyMap<Place, readonly FieldName[]>;
}

export const fieldWords = oncePerVersion((fields: readonly ImportField[]): FieldWords => {
  const names = fields.flatMap(namesOf);
  const byWord = new Map<string, Set<FieldName>>();
  for (const name of names)
    for (const word of name.words.filter((word) => !NOISE.has(word)))
      byWord.set(word, (byWord.get(word) ?? new Set()).add(name));
  return {
    byText: Map.groupBy(names, ({ folded }) => folded),
    bySense: Map.groupBy(names, ({ words }) => senseOf(words)),
    byWord,
    numbered: new Set(names.flatMap(({ field, words }) => (saysNumber(words) ? field : []))),
    labels: Map.groupBy(
      names.filter(({ weight }) => weight === 100),
      ({ field }) => field,
    ),
  };
});

function namesOf({ key, label, aliases = [] }: ImportField, field: Place): FieldName[] {
  const texts: [text: string, weight: number][] = [
    [label.tr, 100],
    [label.en, 100],
    ...[key.replaceAll('.', ' '), ...aliases].map((text): [string, number] => [text, text.endsWith('?') ? 70 : 95]),
  ];
  const names = new Map<string, FieldName>();
  for (const [text, weight] of texts) {
    const folded = foldName(text);
    const known = names.get(folded);
    if (known) known.accents.push(accentsIn(text));
    else if (folded) {
      const words = foldWords(text);
      // "id" can be that of anything, also of a row in a database, and a "sicil" is that of any employee.
      const own = words.every(isNoise)
        ? weight - 25
        : weight - (weight < 100 && words.some((word) => word === 'id' || word === 'sicil') ? 1 : 0);
      names.set(folded, { field, weight: own, folded, accents: [accentsIn(text)], words });
    }
  }
  return [...names.values()];
}

const accentsIn = (text: string): string[] =>
  text
    .normalize('NFC')
    .toLowerCase()
    .match(/[çğöşü]/g) ?? [];

/** Headers may lack the accents of a name, but have none that it lacks: "Cap" can be "Çap", which is no "cap". */
export const isSpelled = (text: string, { accents }: FieldName): boolean => {
  const own = accentsIn(text);
  return own.length === 0 || accents.some((known) => own.every((one) => known.includes(one)));
};

/** The words that tell fields apart, in an order of their own. */
export const senseOf = (words: readonly string[]): string =>
  [...new Set(words.filter((word) => !NOISE.has(word)))].sort().join(' ');

/** The words that count when a header is read word by word. */
export const tellingWords = (words: readonly string[]): string[] =>
  words.filter((word) => word.length > 1 && !NOISE.has(word));

export const isNoise = (word: string): boolean => NOISE.has(word);
export const saysNumber = (words: readonly string[]): boolean => words.some((word) => NUMBERING.has(word));

/** 2: the very word, 1: one of its forms, as tarihi is one of tarih. */
export type Cover = 1 | 2;

export function coverOfWord(word: string, { byWord }: FieldWords): Map<FieldName, Cover> {
  const cover = new Map<FieldName, Cover>();
  for (const form of formsOf(word)) for (const name of byWord.get(form) ?? []) cover.set(name, 1);
  for (const name of byWord.get(word) ?? []) cover.set(name, 2);
  return cover;
}

/** Whether each of them stands among the others, in some form. Noise may be missing. */
export const areSaid = (words: readonly string[], said: ReadonlySet<string>): boolean =>
  words.every((word) => isNoise(word) || said.has(word) || formsOf(word).some((form) => said.has(form)));

/** With an ending more or less. Short words have none. */
function formsOf(word: string): string[] {
  if (word.length < 4) return [];
  const shorter = INFLECTIONS.filter((ending) => word.endsWith(ending)).map((ending) => word.slice(0, -ending.length));
  return [...INFLECTIONS.map((ending) => word + ending), ...shorter.filter((form) => form.length >= 4)];
}
