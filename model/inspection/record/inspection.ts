// The receiving inspection of one item, or of one sample of a lot, against one product standard.
import { type AttachmentRef, optionalAttachment } from '#model/archive/attachmentRef.ts';
import { dayStamp } from '#model/days.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';
import {
  choice,
  type Factory,
  idBy,
  list,
  numberOr,
  optional,
  type Reader,
  type RecordOf,
  record,
} from '#model/record.ts';
import type { ItemFamily, Values } from '../check/standardDef.ts';
import { filled, LONGEST, upTo } from './longest.ts';
import { ncrOf } from './ncr.ts';

export const newId = (): string =>
  `mi_${Date.now().toString(36)}${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`;

/** Types of EN 10204, and none. */
export const MTC_TYPES = ['', '2.1', '2.2', '3.1', '3.2'] as const;

const values: Reader<Values> = (stored) => {
  if (!isRecord(stored)) return {};
  const isSound = (id: string) => {
    const value = stored[id];
    return typeof value === 'string' && value.length <= LONGEST.value && id.length <= 60;
  };
  if (Object.keys(stored).every(isSound)) return stored as Values;
  const typed = Object.entries(stored).filter(([, value]) => typeof value === 'string' || isFiniteNumber(value));
  return Object.fromEntries(typed.map(([id, value]) => [id.slice(0, 60), upTo(LONGEST.value)(value)]));
};

const rows: Reader<readonly Values[]> = (stored) => {
  const read = list(values)(stored);
  return read.length > LONGEST.rows ? read.slice(0, LONGEST.rows) : read;
};

const check = record({
  checkId: upTo(80),
  values,
  /** One for each defect. */
  items: optional(rows),
  /** The inspector's own mark, which counts where the standard does not decide. */
  manual: choice(['ok', 'nok', 'na'], undefined),
  note: filled(LONGEST.checkNote),
});
/** What was entered for one check. A check that nobody has touched has none. */
export interface CheckEntry extends RecordOf<typeof check> {}
export const newCheckEntry: Factory<CheckEntry> = check.make;

const checks: Reader<readonly CheckEntry[]> = (stored) => {
  const read = list(check)(stored);
  return read.every(({ checkId }) => checkId) ? read : read.filter(({ checkId }) => checkId);
};

const files: Reader<readonly AttachmentRef[]> = (stored) => {
  const read = list(optionalAttachment as Reader<AttachmentRef>)(stored);
  if (read.every(({ ref, name }) => ref && name)) return read;
  return read.filter(({ ref }) => ref).map((file) => (file.name ? file : { ...file, name: 'dosya' }));
};

const lot = record({
  id: upTo(LONGEST.lotId),
  /** The size of the lot as it was typed; may be empty. */
  size: upTo(LONGEST.quantity),
  /** The first one is 1. */
  sample: (stored): number => {
    const number = numberOr(1)(stored);
    return number > 0 ? Math.trunc(number) : 1;
  },
});
export interface InspectionLot extends RecordOf<typeof lot> {}

export function lotOf(stored: unknown): InspectionLot | undefined {
  const read = lot(stored);
  return read.id ? read : undefined;
}

const item = record({
  description: upTo(LONGEST.text),
  tag: upTo(LONGEST.text),
  material: upTo(LONGEST.text),
  heatNo: upTo(LONGEST.text),
  mtcNo: upTo(LONGEST.text),
  mtcType: upTo(LONGEST.mtcType),
  supplier: upTo(LONGEST.text),
  poNo: upTo(LONGEST.text),
  qty: upTo(LONGEST.quantity),
  qtyAccepted: filled(LONGEST.quantity),
});
export interface InspectedItem extends RecordOf<typeof item> {}

/** Ids that only a newer version knows stay; whoever looks one up must expect that. */
const codeOr =
  <Code extends string>(missing: Code): Reader<Code> =>
  (stored) =>
    (upTo(LONGEST.text)(stored) || missing) as Code;

/** The server of the LAN has not given one yet, or never did. */
const NO_NUMBER = 'MM-?';
export const isNumbered = ({ no }: { no: string }): boolean => no !== '' && no !== NO_NUMBER;

const now = () => new Date().toISOString();

const inspection = record({
  id: idBy(newId),
  no: (stored) => upTo(LONGEST.no)(stored) || NO_NUMBER,
  /** An emptied one stays empty: the day on which the file is read would be a wrong one. */
  date: (stored) => (stored === undefined ? dayStamp() : upTo(LONGEST.day)(stored)),
  mainProject: filled(LONGEST.text),
  project: filled(LONGEST.text),
  discipline: filled(LONGEST.text),
  family: codeOr<ItemFamily>('flange'),
  standardId: codeOr<string>('b16.5'),
  /** What selects the rows of the standard's tables, such as size and class. */
  context: values,
  item,
  checks,
  inspector: upTo(LONGEST.text),
  note: upTo(LONGEST.note),
  /** Takes the place of what the checks say. */
  finalOverride: optional(choice(['ok', 'nok', 'conditional'], null)),
  ncrNo: filled(LONGEST.ncrNo),
  ncr: (stored: unknown) => ncrOf(stored, undefined),
  lot: lotOf,
  photos: files,
  docs: files,
  createdAt: idBy(now),
  updatedAt: idBy(now),
});
export interface InspectionRecord extends RecordOf<typeof inspection> {}

export const readInspection: Reader<InspectionRecord> = (stored) => {
  const read = inspection(stored);
  return read.ncrNo && !read.ncr ? { ...read, ncr: ncrOf(undefined, read.ncrNo) } : read;
};

/** Whoever makes one gives number, item type and standard. */
export const emptyRecord: Factory<InspectionRecord> = inspection.make;
