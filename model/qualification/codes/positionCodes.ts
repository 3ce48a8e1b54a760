// Test positions in both code systems: ISO 6947 ("PF") tells the direction of a vertical weld, ASME and AWS ("3G") leave
// it to the certificate's progression.
import type { Bilingual } from '#model/language.ts';
import { ownMember } from '#model/read.ts';
import type { Product, Progression, WeldKind } from '../certificate.ts';
import { bareCode, type CodeSystem, codeOfCell, codeSystem } from './codeSystem.ts';

export interface PositionCatalogEntry {
  iso: string;
  aws: string;
  weld: WeldKind;
  product: Product | 'any';
  progression?: Progression;
  note?: Bilingual;
}

const ROTATED: Bilingual = { tr: 'döner boru', en: 'rotated pipe' };

/** The first entry that fits wins, and options stand in this order. */
// biome-ignore format: a table is read by columns
export const POSITION_CATALOG: readonly PositionCatalogEntry[] = [
  { iso: 'PA',     aws: '1G',  weld: 'BW', product: 'P' },
  { iso: 'PC',     aws: '2G',  weld: 'BW', product: 'P' },
  { iso: 'PF',     aws: '3G',  weld: 'BW', product: 'P', progression: 'up' },
  { iso: 'PG',     aws: '3G',  weld: 'BW', product: 'P', progression: 'down' },
  { iso: 'PE',     aws: '4G',  weld: 'BW', product: 'P' },
  { iso: 'PA',     aws: '1G',  weld: 'BW', product: 'T', note: ROTATED },
  { iso: 'PC',     aws: '2G',  weld: 'BW', product: 'T' },
  { iso: 'PH',     aws: '5G',  weld: 'BW', product: 'T', progression: 'up' },
  { iso: 'PJ',     aws: '5G',  weld: 'BW', product: 'T', progression: 'down' },
  { iso: 'H-L045', aws: '6G',  weld: 'BW', product: 'T', progression: 'up' },
  { iso: 'J-L045', aws: '6G',  weld: 'BW', product: 'T', progression: 'down' },
  { iso: 'PA',     aws: '1F',  weld: 'FW', product: 'any' },
  { iso: 'PB',     aws: '2F',  weld: 'FW', product: 'any' },
  { iso: 'PB',     aws: '2FR', weld: 'FW', product: 'T', note: ROTATED },
  { iso: 'PF',     aws: '3F',  weld: 'FW', product: 'any', progression: 'up' },
  { iso: 'PG',     aws: '3F',  weld: 'FW', product: 'any', progression: 'down' },
  { iso: 'PD',     aws: '4F',  weld: 'FW', product: 'any' },
  { iso: 'PH',     aws: '5F',  weld: 'FW', product: 'T', progression: 'up' },
  { iso: 'PJ',     aws: '5F',  weld: 'FW', product: 'T', progression: 'down' },
];

/** Flat, horizontal, vertical, overhead. */
export type PositionLetter = 'F' | 'H' | 'V' | 'O';

// biome-ignore format: one line is one row
const LETTERS_OF_CODES: readonly [codes: string, letters: readonly PositionLetter[]][] = [
  ['F PA 1G 1F', ['F']],
  ['H PB PC 2G 2F 2FR', ['H']],
  ['V PF PG 3G 3F', ['V']],
  ['O OH PD PE 4G 4F', ['O']],
  ['PH PJ 5G', ['F', 'V', 'O']],
  ['H-L045 J-L045 6G 5F ALL TÜMÜ', ['F', 'H', 'V', 'O']],
];
/** What a code as `normPosCode` writes it stands for. */
export const POSITION_LETTERS: Readonly<Record<string, readonly PositionLetter[]>> = Object.fromEntries(
  LETTERS_OF_CODES.flatMap(([codes, letters]) => codes.split(' ').map((code) => [code, letters])),
);

const LETTER_TO_ISO: Readonly<Record<WeldKind, Readonly<Record<string, string>>>> = {
  BW: { F: 'PA', H: 'PC', V: 'PF', O: 'PE' },
  FW: { F: 'PA', H: 'PB', V: 'PF', O: 'PD' },
};

/** "pf (3G ↑)" is PF, "hl045" is H-L045. */
export function normPosCode(text: string): string {
  const code = bareCode(text).replace(/[↑↓]/g, '').trim();
  return /^[HJ]L045$/.test(code) ? `${code[0]}-L045` : code;
}

/** Whether a code that `normPosCode` has written is one of ISO 6947. */
export const isIsoPos = (code: string): boolean => /^(P[A-J]|[HJ]-L045)$/.test(code);
/** Whether a code that `normPosCode` has written is one of AWS and ASME. */
export const isAwsPos = (code: string): boolean => /^[1-6](G|FR?)$/.test(code);

export const arrow = (progression: Progression | undefined): string =>
  progression === undefined ? '' : progression === 'up' ? ' ↑' : ' ↓';

/** A code that is not written in the other system comes back as `normPosCode` writes it. */
export function convertPositionPart(
  text: string,
  to: CodeSystem,
  weld: WeldKind = 'BW',
  product: Product = 'P',
  progression: Progression = 'up',
): string {
  const code = normPosCode(text);
  if (to === 'AWS') return (isIsoPos(code) && entryOfIso(code, weld, product)?.aws) || code;
  const entries = POSITION_CATALOG.filter(({ aws }) => aws === code);
  return (entries.find((entry) => (entry.progression ?? progression) === progression) ?? entries[0])?.iso ?? code;
}

function entryOfIso(code: string, weld: WeldKind, product: Product): PositionCatalogEntry | undefined {
  const entries = POSITION_CATALOG.filter(({ iso }) => iso === code);
  const ofWeld = entries.filter((entry) => entry.weld === weld);
  const ofProduct = (wanted: Product | 'any') => ofWeld.find((entry) => entry.product === wanted);
  return ofProduct(product) ?? ofProduct('any') ?? ofWeld[0] ?? entries[0];
}

/** The codes of "3G + 4G"; remarks in brackets may hold a "+" of their own. */
const partsOf = (text: string): string[] =>
  text
    .replace(/\s*\([^()]*\)/g, '')
    .split('+')
    .map(normPosCode)
    .filter(Boolean);

/** Whether one of its positions exists on pipes only, as 6G does. */
export const isPipePosition = (text: string): boolean =>
  partsOf(text).some((code) => {
    const entries = POSITION_CATALOG.filter(({ iso, aws }) => iso === code || aws === code);
    return entries.length > 0 && entries.every(({ product }) => product === 'T');
  });

/** One position in the other system, or several, joined with "+". */
export const convertPosition = (
  text: string,
  to: CodeSystem,
  weld?: WeldKind,
  product?: Product,
  progression?: Progression,
): string =>
  partsOf(text)
    .map((part) => convertPositionPart(part, to, weld, product, progression))
    .join('+');

/** The direction that an ISO code tells: "down" for PG, PJ and J-L045. The first of several positions counts. */
export const progressionOf = (text: string): Progression | undefined =>
  POSITION_CATALOG.find(({ iso }) => iso === partsOf(text)[0])?.progression;

/** With its equivalent in the other system: "PF (3G ↑)", "2G+5G (PC+PH)". */
export function dualPosition(text: string, weld?: WeldKind, product?: Product, progression?: Progression): string {
  const parts = partsOf(text);
  const equivalents = parts.every(isIsoPos)
    ? parts.map((part) => awsWithArrow(part, weld, product))
    : parts.every(isAwsPos)
      ? parts.map((part) => convertPositionPart(part, 'ISO', weld, product, progression))
      : [];
  if (equivalents.length === 0 || equivalents.some((code, at) => code === parts[at])) return text;
  return `${parts.join('+')} (${equivalents.join('+')})`;
}

function awsWithArrow(code: string, weld: WeldKind = 'BW', product: Product = 'P'): string {
  const entry = entryOfIso(code, weld, product);
  return entry === undefined ? code : entry.aws + arrow(entry.progression);
}

/** The positions of a range with their equivalents: "PA, PF (1G, 3G↑)", "F, V (PA, PF)". */
export function dualPositionList(list: readonly string[], weld: WeldKind = 'BW', product: Product = 'P'): string {
  // A stored weld type may be none of these.
  const letters = ownMember(LETTER_TO_ISO, weld) ?? LETTER_TO_ISO.BW;
  const areLetters = list.every((code) => Object.hasOwn(letters, code));
  const equivalents = list.map((text) => {
    if (areLetters) return letters[text];
    const code = normPosCode(text);
    const other = isIsoPos(code) ? awsWithArrow(code, weld, product) : code;
    return other === code ? undefined : other.replace(' ', '');
  });
  const shown = [...new Set(equivalents)].filter(Boolean);
  return list.join(', ') + (shown.length > 0 ? ` (${shown.join(', ')})` : '');
}

/** The position of an imported cell, as a certificate under that standard writes it. Its remarks may tell the direction. */
export function parsePositionFor(text: string, standard: string, weld?: WeldKind, product?: Product): string {
  const progression = /↓|\b(PG|PJ|J-L045)\b/i.test(text) ? 'down' : undefined;
  return convertPosition(codeOfCell(text), codeSystem(standard), weld, product, progression);
}
