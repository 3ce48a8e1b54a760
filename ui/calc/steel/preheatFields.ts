import { HYDROGEN_SCALES } from '#model/calc/steel/cetPreheat.ts';
import { I } from '#model/optionItem.ts';
import { AWS_CATEGORIES } from '#model/wpsrules/aws/preheat.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { compositionFields, EMPTY } from './compositionFields.ts';

export const NEW_PREHEAT = {
  id: 'preheat',
  /** EN 1011-2 or AWS D1.1. */
  method: 'EN',
  /** "comp": from the composition. */
  cetMode: 'direct',
  cet: '0,35',
  comp: EMPTY,
  /** mm. */
  d: '20',
  /** The hydrogen scale. */
  hd: 'C',
  /** kJ/mm. */
  q: '1,0',
  /** The steel category of AWS. */
  cat: 'B',
  /** mm. */
  thick: '25',
};
export type PreheatEntries = typeof NEW_PREHEAT;

const isAws = ({ method }: PreheatEntries) => method === 'AWS';
const isEn = (entries: PreheatEntries) => !isAws(entries);
const fromComposition = (entries: PreheatEntries) => isEn(entries) && entries.cetMode === 'comp';
const scaleText = (lang: 'tr' | 'en') => (scale: (typeof HYDROGEN_SCALES)[number]) =>
  `${scale.label[lang]} → ${scale.HD}`;

// biome-ignore format: a table is read by columns
export const PREHEAT_FIELDS: readonly RecordField<PreheatEntries>[] = [
  { kind: 'choice',   member: 'method',  label: { tr: 'Yöntem', en: 'Method' }, span: 'full', joined: true,
    options: [I('EN', 'EN 1011-2 (CET, Yöntem B)', 'EN 1011-2 (CET, Method B)'), I('AWS', 'AWS D1.1 Tablo 5.11', 'AWS D1.1 Table 5.11')] },
  { kind: 'choice',   member: 'cetMode', label: { tr: 'CET', en: 'CET' }, span: 'wide', joined: true, shown: isEn,
    options: [I('direct', 'CET değeri', 'CET value'), I('comp', 'Bileşimden', 'From composition')] },
  { kind: 'measured', member: 'cet',     label: { tr: 'CET', en: 'CET' }, shown: (entries) => isEn(entries) && !fromComposition(entries) },
  ...compositionFields<PreheatEntries>(fromComposition),
  { kind: 'measured', member: 'd',       label: { tr: 'Levha kalınlığı d', en: 'Plate thickness d' }, unit: 'mm', shown: isEn },
  { kind: 'measured', member: 'q',       label: { tr: 'Isı girdisi Q', en: 'Heat input Q' }, unit: 'kJ/mm', shown: isEn },
  { kind: 'choice',   member: 'hd',      label: { tr: 'Hidrojen sınıfı (HD)', en: 'Hydrogen scale (HD)' }, span: 'full', shown: isEn,
    options: HYDROGEN_SCALES.map((scale) => I(scale.id, scaleText('tr')(scale), scaleText('en')(scale))) },
  { kind: 'choice',   member: 'cat',     label: { tr: 'Çelik kategorisi', en: 'Steel category' }, options: AWS_CATEGORIES, shown: isAws },
  { kind: 'measured', member: 'thick',   label: { tr: 'En kalın parça', en: 'Thickest part' }, unit: 'mm', shown: isAws },
];
