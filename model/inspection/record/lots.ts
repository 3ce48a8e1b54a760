import type { InspectionRecord } from './inspection.ts';

/** In the order in which they were taken. */
export const lotMembers = (records: readonly InspectionRecord[], lotId: string): InspectionRecord[] =>
  records.filter(({ lot }) => lot?.id === lotId).sort((a, b) => (a.lot?.sample ?? 0) - (b.lot?.sample ?? 0));
