import { oncePerVersion } from '#model/perRecord.ts';
import type { InspectionRecord } from './record/inspection.ts';
import { type InspectionSummary, summarize } from './record/verdicts.ts';
import { findStandard } from './registry.ts';

/** What the checks of an inspection say, by its own standard. Worked out once as long as nothing in it changes. */
export const summaryOf: (record: InspectionRecord) => InspectionSummary = oncePerVersion((record) =>
  summarize(record, findStandard(record.standardId)),
);
