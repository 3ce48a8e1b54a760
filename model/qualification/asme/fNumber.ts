// ASME IX, Table QW-432: the filler metal group (F-Number) of a filler, from its name as people write it.
import { workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { FNO_GROUPS, type FNumberGroup } from '#model/materials/fNumbers.ts';
import { ALL_CLASSIFICATIONS, QW432_FAMILIES, QW432_ROWS, type Qw432Row } from '#model/materials/qw432.ts';
import { oncePerText } from '#model/perRecord.ts';
import { type Cited, tableRow } from '../citedRange.ts';
import { QW432 } from './clauses.ts';
import { readStainlessElectrode, readSteelElectrode } from './coveredElectrode.ts';
import { specificationOf } from './fillerSpecifications.ts';

export interface FNumberMatch extends Cited {
  f: number;
  /** "SFA-5.18" */
  spec: string;
  /** The classification as it was read, in capitals: "ER70S-6". */
  classification: string;
  /** The row of the table: "ERNiCrMo-3", "EXX18", "All classifications". */
  row: string;
}

/** A row of the table, and what else the citation tells about it. */
interface Found {
  f: number;
  spec: string;
  row: string;
  remark?: Bilingual | undefined;
}

/** "er 70s-6" is "ER70S-6". */
export const normCls = (text: string): string => text.toUpperCase().replace(/\s/g, '');
const looseKey = (text: string) => normCls(text).replaceAll('-', '');

/** "SFA-5.18" of a text with "AWS A5.18", "SFA 5.18" or "a 5.18"; otherwise empty. */
export function normSpec(text: string): string {
  const number = /(?:SFA\s*[-–]?|A)\s*(5\.\d{1,2})(?!\d)/i.exec(text)?.[1];
  return number === undefined ? '' : `SFA-${number}`;
}

// Rows of steel name kinds of electrodes or a whole specification, those of other metals one filler each.
const F_BY_ROW = new Map(QW432_ROWS.map(([f, spec, row]) => [`${spec} ${row}`, f]));
const FILLERS = QW432_ROWS.filter(([f, , row]) => f > 6 && row !== ALL_CLASSIFICATIONS);
const BY_NAME = Map.groupBy(FILLERS, ([, , row]) => normCls(row));
const BY_LOOSE_NAME = Map.groupBy(FILLERS, ([, , row]) => looseKey(row));
const FAMILIES = new Map(QW432_FAMILIES.map((row) => [looseKey(row[2]), row]));

const NO_HYPHEN = { tr: 'tiresiz yazımdan tanındı', en: 'recognised from spelling without hyphen' };

/** Some copper alloys stand in the table twice: first as a filler of copper, then as a hard facing. */
const pick = (rows: readonly Qw432Row[] | undefined, spec: string): Qw432Row | undefined =>
  rows?.find((row) => row[1] === spec) ?? rows?.[0];

function byName(name: string, spec: string): Found | undefined {
  const row = pick(BY_NAME.get(name), spec);
  const uns = row?.[3] && `UNS ${row[3]}`;
  return row && { f: row[0], spec: row[1], row: row[2], remark: uns ? { tr: uns, en: uns } : undefined };
}

function byLooseName(name: string, spec: string): Found | undefined {
  const row = pick(BY_LOOSE_NAME.get(looseKey(name)), spec);
  return row && { f: row[0], spec: row[1], row: row[2], remark: NO_HYPHEN };
}

/** "ENiMo-8" by its family "ENiMo-". A hard facing may have a letter or a size there: "ERFeCr-A3", "RWCX-8/12". */
function byFamily(name: string): Found | undefined {
  const [, family = '', hyphen, rest = ''] = /^([A-Z]+)(-?)([A-Z]?\d*[A-Z]?|\d+\/\d+)$/.exec(name) ?? [];
  const row = FAMILIES.get(family);
  if (!row || !(row[0] > 70 ? hyphen : /^\d+[A-Z]?$/.test(rest))) return undefined;
  return { f: row[0], spec: row[1], row: row[2], remark: hyphen ? undefined : NO_HYPHEN };
}

/** The first of these rows that the table has. */
function byRow(specification: string, rows: string[], remark?: Bilingual): Found | undefined {
  const row = rows.find((name) => F_BY_ROW.has(`${specification} ${name}`)) ?? '';
  const f = F_BY_ROW.get(`${specification} ${row}`);
  return f === undefined ? undefined : { f, spec: specification.replace(/ .*/, ''), row, remark };
}

function stainlessCovered(name: string): Found | undefined {
  const electrode = readStainlessElectrode(name);
  if (electrode === null) return undefined;
  const rows = [`EXXX(X)-${electrode.covering}`];
  if (electrode.covering === '26') return byRow('SFA-5.4', rows);
  return electrode.austenitic
    ? byRow('SFA-5.4 austenitic and duplex', rows, { tr: 'östenitik/dubleks', en: 'austenitic/duplex' })
    : byRow('SFA-5.4 other than austenitic and duplex', rows, {
        tr: 'östenitik/dubleks dışı',
        en: 'other than austenitic and duplex',
      });
}

function carbonCovered(name: string): Found | undefined {
  const electrode = readSteelElectrode(name);
  if (electrode === null) return undefined;
  const { strength, type, m, alloy } = electrode;
  if (alloy === undefined && strength < 80 && m !== 'M1') return byRow('SFA-5.1', [`EXX${type}${m}`]);
  if (m !== '') return byRow('SFA-5.5', [`E(X)XX${type}${m}`]);
  // Two X are two digits of strength, with (X) there may be three.
  const rows = [`E(X)XX${type}-X`, `E(X)XX${type}`];
  return byRow('SFA-5.5', strength < 100 ? [...rows, `EXX${type}-X`] : rows);
}

const INSERTS: readonly [row: string, pattern: RegExp][] = [
  ['INMs-X', /^INMS\d?-?\d/],
  ['IN5XX', /^IN5\d\d/],
  ['IN3XX(X)', /^IN3\d\d/],
];
const insert = (name: string) =>
  byRow(
    'SFA-5.30',
    INSERTS.flatMap(([row, pattern]) => (pattern.test(name) ? row : [])),
  );

const wholeSpecification = (spec: string | undefined, remark?: Bilingual) =>
  byRow(spec ?? '', [ALL_CLASSIFICATIONS], remark);

/** The filler’s specification (SFA-5.18 …) decides only between two rows with the same name. */
export function fNumber(classification: string, specification = ''): FNumberMatch | null {
  const [name, spec] = [normCls(classification), normSpec(specification)];
  const found =
    byName(name, spec) ??
    stainlessCovered(name) ??
    carbonCovered(name) ??
    insert(name) ??
    wholeSpecification(specificationOf(name)) ??
    byLooseName(name, spec) ??
    byFamily(name);
  return found === undefined ? null : match(name, found);
}

function match(classification: string, { f, spec, row, remark }: Found): FNumberMatch {
  return {
    f,
    spec,
    classification,
    row,
    citation: () => {
      const label = tableRow(row === ALL_CLASSIFICATIONS ? 'tüm sınıflar' : row, row);
      return workedCitation(
        QW432,
        { tr: `${spec}, ${label.tr}`, en: `${spec}, ${label.en}` },
        {
          tr: `${classification} dolgu metali, dolgu metali grubu (F-No) ${f} içindedir${remark ? ` (${remark.tr})` : ''}`,
          en: `Filler metal ${classification} belongs to filler metal group (F-No.) ${f}${remark ? ` (${remark.en})` : ''}`,
        },
      );
    },
  };
}

/** Words that name a standard: "AWS", "A5.18/A5.18M", "SFA-5.18". */
const REFERENCE = /^(?:AWS|SFA|ASME|(?:(?:AWS|SFA)?[-–]?A?5\.\d{1,2}M?\/?)+)$/i;

/** The words that may be the filler's name, with "E7018 H4R" as one. Those with a slash count whole first. */
const wordsOf = (text: string) =>
  text
    .replace(/\s+(H\d{1,2}R?)(?!\S)/gi, '$1')
    .split(/[\s,;:()[\]]+/)
    .flatMap((word) => (word.includes('/') ? [word, ...word.split('/')] : word))
    .filter((word) => word !== '' && !REFERENCE.test(word));

/** The F-number in a text like "AWS A5.18 ER70S-6". Only when no word is known, the filler’s specification decides. */
export const parseFiller = oncePerText((text): FNumberMatch | null => {
  const words = wordsOf(text);
  for (const word of words) {
    const known = fNumber(word, text);
    if (known) return known;
  }
  const found = wholeSpecification(normSpec(text), {
    tr: 'spesifikasyondan belirlendi',
    en: 'determined from the specification',
  });
  return found && words[0] ? match(normCls(words[0]), found) : null;
});

export interface FNumberInfo extends FNumberGroup, Cited {}

/** What a group holds. */
export function fNumberInfo(f: number): FNumberInfo | null {
  const group = FNO_GROUPS[f];
  if (group === undefined) return null;
  const { tr, en } = group;
  return {
    ...group,
    citation: () =>
      workedCitation(
        QW432,
        { tr: `dolgu metali grubu (F-No) ${f}`, en: `filler metal group (F-No.) ${f}` },
        { tr, en },
      ),
  };
}
