// The numbers of inspections, "MM-2025-0007", and of lots, "P-2025-0003". A server that numbers for many uses them too.
import { changed } from '#model/change.ts';
import { maxSeq, type YearSeq } from '#model/yearSeq.ts';
import type { InspectionRecord } from './inspection.ts';
import type { InspectionFile } from './inspectionFile.ts';

/** The day's year; this year when it has none. */
export const yearOf = (day: string): string => /^\d{4}/.exec(day)?.[0] ?? String(new Date().getFullYear());

const lastOf = (prefix: string, numbers: readonly (string | undefined)[], least: number): number => {
  const form = new RegExp(`^${prefix}(\\d+)$`);
  return numbers.reduce((last, no) => Math.max(last, Number(form.exec(no ?? '')?.[1] ?? 0)), least);
};

const numbered = (prefix: string, seq: number) => prefix + String(seq).padStart(4, '0');

export const formatNo = (year: string, seq: number): string => numbered(`MM-${year}-`, seq);
export const formatLotId = (year: string, seq: number): string => numbered(`P-${year}-`, seq);

/** The year and the count in the number of an inspection or a lot; null for one of another form. */
export function parseNo(text: string): { year: string; seq: number } | null {
  const [, year, seq] = /^(?:MM|P)-(\d{4})-(\d+)$/.exec(text) ?? [];
  return year && seq ? { year, seq: Number(seq) } : null;
}

interface Numbered {
  records: readonly Pick<InspectionRecord, 'no'>[];
  seq: YearSeq;
}

export function nextNo({ records, seq }: Numbered, date: string): { no: string; year: string; seq: number } {
  const year = yearOf(date);
  const prefix = `MM-${year}-`;
  const given = records.map(({ no }) => no);
  const next = lastOf(prefix, given, seq[year] ?? 0) + 1;
  return { no: numbered(prefix, next), year, seq: next };
}

export function nextLotId(records: readonly { lot?: { id: string } | undefined }[], date: string): string {
  const prefix = `P-${yearOf(date)}-`;
  const given = records.map(({ lot }) => lot?.id);
  return numbered(prefix, lastOf(prefix, given, 0) + 1);
}

/** The file with new numbers and lots for some of its inspections: they were made before it was there. */
export function renumbered(file: InspectionFile, ids: ReadonlySet<string>): InspectionFile {
  const others = file.records.filter(({ id }) => !ids.has(id));
  const numbers = new Map<string, string>();
  const lots = new Map<string, { lot: { id: string } }>();
  let { seq } = file;
  for (const { id, date, lot } of file.records.toReversed()) {
    if (!ids.has(id)) continue;
    const next = nextNo({ records: others, seq }, date);
    seq = maxSeq(seq, { [next.year]: next.seq });
    numbers.set(id, next.no);
    if (lot && !lots.has(lot.id)) lots.set(lot.id, { lot: { id: nextLotId([...others, ...lots.values()], date) } });
  }
  const records = file.records.map((one) => {
    const no = numbers.get(one.id);
    return no ? changed(one, { no, lot: one.lot && { ...one.lot, ...lots.get(one.lot.id)?.lot } }) : one;
  });
  return { ...file, records, seq };
}
