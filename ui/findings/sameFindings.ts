import { deepEqual } from '#model/deepEqual.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { joinLabels } from '#model/wps/passRuns.ts';
import { formatMessage } from '#model/wpsrules/findings/evaluate.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';

/** Either language tells two findings apart: both are written from the same values. */
const textOf = (finding: Finding) =>
  [finding.severity, finding.field, formatMessage(finding), finding.citation().detail.tr].join('\n');
const said = oncePerVersion(textOf);

/** Every edit brings new findings. Whoever shows them needs to be drawn again only when they say something else. */
export const sameFindings = (before: readonly Finding[], after: readonly Finding[]): boolean =>
  before === after || deepEqual(before.map(said), after.map(said));

/** The finding as it reads for these passes. */
const ofPasses = (finding: Finding, pass: string): Finding => ({
  ...finding,
  params: () => ({ ...finding.params?.(), pass }),
  citation: () => finding.citation(pass),
});

export interface MergedFinding {
  /** Where its texts name a pass, they name all of them. */
  finding: Finding;
  all: readonly Finding[];
}

/** What is found alike in many passes is told once. */
export function mergeEqual(findings: readonly Finding[]): MergedFinding[] {
  const groups = Map.groupBy(findings, (finding) => textOf(ofPasses(finding, '')));
  return [...groups.values()].map((all) => {
    const [finding] = all as [Finding];
    const passes = joinLabels(all.map(({ params }) => params?.().pass ?? ''));
    return { finding: all.length === 1 ? finding : ofPasses(finding, passes), all };
  });
}
