// Findings as forms ask for them: by field, by row, and how grave they are.
import { passRowId } from '../input/sessionInput.ts';
import type { Finding, Severity } from '../wpsRule.ts';

const fieldKey = (field: string, rowId?: string): string => (rowId ? `${field}#${rowId}` : field);

export function findingsByField(findings: readonly Finding[]): Map<string, Finding[]> {
  return Map.groupBy(findings, ({ field, rowId }) => fieldKey(field, rowId));
}

export function countBySeverity(findings: readonly Finding[]): Record<Severity, number> {
  const counts = { info: 0, warning: 0, error: 0 };
  for (const { severity } of findings) counts[severity]++;
  return counts;
}

const GRAVEST_FIRST: readonly Severity[] = ['error', 'warning', 'info'];

export const worst = (findings: readonly Finding[]): Severity | undefined =>
  GRAVEST_FIRST.find((severity) => findings.some((finding) => finding.severity === severity));

export interface FindingsIndex {
  all: readonly Finding[];
  byField: ReadonlyMap<string, readonly Finding[]>;
  /** The findings of the field itself, or of the field in one or more rows. */
  get: (field: string, rowIds?: string | readonly string[]) => readonly Finding[];
}

const NONE: readonly Finding[] = [];

export function wrap(all: readonly Finding[]): FindingsIndex {
  const byField: FindingsIndex['byField'] = findingsByField(all);
  const of = (field: string, rowId?: string) => byField.get(fieldKey(field, rowId)) ?? NONE;
  return {
    all,
    byField,
    get: (field, rowIds) => (typeof rowIds === 'object' ? rowIds.flatMap((id) => of(field, id)) : of(field, rowIds)),
  };
}

/** The findings of one pass of a test weld. */
export const passFindings = ({ all }: Pick<FindingsIndex, 'all'>, pass: number): Finding[] =>
  all.filter(({ rowId, passNumber }) => (rowId ? rowId === passRowId(pass) : passNumber === pass));
