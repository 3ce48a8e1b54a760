// Which inspections the page lists, and what a new one begins with.
import type { ItemFamily } from '#model/inspection/check/standardDef.ts';
import { defaultContext } from '#model/inspection/record/context.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import type { FinalVerdict } from '#model/inspection/record/verdicts.ts';
import { findStandard, standardsFor } from '#model/inspection/registry.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';

export interface InspectionFilter {
  q: string;
  /** The final verdict that is shown. */
  filter: FinalVerdict | 'all';
  family: ItemFamily | 'all';
}

export const NO_FILTER: InspectionFilter = { q: '', filter: 'all', family: 'all' };

/** All that an inspection is found by. A line break keeps a search from matching across two texts. */
const searchText = oncePerVersion(({ no, item, mainProject, project, standardId }: InspectionRecord): string => {
  const { description, tag, material, heatNo, mtcNo, supplier, poNo } = item;
  const code = findStandard(standardId)?.code ?? standardId;
  const texts = [no, description, tag, material, heatNo, mtcNo, supplier, poNo, mainProject, project, code];
  return fold(texts.filter(Boolean).join('\n'));
});

export function filterInspections(
  records: readonly InspectionRecord[],
  { q, filter, family }: InspectionFilter,
): readonly InspectionRecord[] {
  const query = fold(q.trim());
  if (query === '' && filter === 'all' && family === 'all') return records;
  return records.filter(
    (record) =>
      (family === 'all' || record.family === family) &&
      (query === '' || searchText(record).includes(query)) &&
      (filter === 'all' || summaryOf(record).final === filter),
  );
}

/** Works out in small steps what searching and judging need of every inspection. It is remembered. */
export function* prepare(records: readonly InspectionRecord[]): Generator<void> {
  for (const record of records) {
    summaryOf(record);
    searchText(record);
    yield;
  }
}

/** What an inspection of this item type begins with. The open one tells the standard, who inspects, and for what. */
export function newInspection(family: ItemFamily, open: InspectionRecord | undefined): Partial<InspectionRecord> {
  const isAlike = open?.family === family;
  const offered = standardsFor(family, 'all');
  const standard =
    (isAlike && findStandard(open.standardId)) || (offered.find(({ status }) => status !== 'pending') ?? offered[0]);
  return {
    family,
    ...(standard && { standardId: standard.id, context: defaultContext(standard) }),
    inspector: open?.inspector ?? '',
    mainProject: open?.mainProject,
    project: open?.project,
    discipline: open?.discipline,
  };
}
