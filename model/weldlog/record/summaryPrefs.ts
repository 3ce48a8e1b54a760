// What a project wants to see in the summary of a day, and from where on a rate is good.
import { choice, flagOr, numberOr, type Reader, type RecordOf, record } from '#model/record.ts';

/** The cards, in their order. */
export const KPI_KEYS = [
  'shootRate',
  'dayRepair',
  'projectRepair',
  'ndtProgress',
  'pendingRepairs',
  'openRequests',
] as const;
export type KpiKey = (typeof KPI_KEYS)[number];

export const SUMMARY_SECTIONS = [
  'kpis',
  'methods',
  'welders',
  'trend',
  'pendingRepairs',
  'notDone',
  'carryOvers',
  'signatures',
] as const;
export type SummarySection = (typeof SUMMARY_SECTIONS)[number];

/** All are on unless they were switched off. */
const switches = <Key extends string>(keys: readonly Key[]) =>
  record(Object.fromEntries(keys.map((key) => [key, flagOr(true)])) as Record<Key, Reader<boolean>>);

const summaryPrefs = record({
  kpis: switches(KPI_KEYS),
  sections: switches(SUMMARY_SECTIONS),
  trendDays: choice([7, 14, 30], 14),
  /** Rates by diameter-inch beside those by count. */
  showDi: flagOr(true),
  /** In %. Up to green a repair rate is good, up to yellow it is to be watched. */
  repairGreen: numberOr<number>(2),
  repairYellow: numberOr<number>(5),
  /** From green on the part that was shot is good, from yellow on it is to be watched. */
  shootGreen: numberOr<number>(90),
  shootYellow: numberOr<number>(75),
});
export interface SummaryPrefs extends RecordOf<typeof summaryPrefs> {}
export const defaultSummaryPrefs = (): SummaryPrefs => summaryPrefs.make();
export const normalizeSummaryPrefs: Reader<SummaryPrefs> = summaryPrefs;
