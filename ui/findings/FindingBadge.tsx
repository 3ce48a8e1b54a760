import { formatMessage } from '#model/wpsrules/findings/evaluate.ts';
import { worst } from '#model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { FindingBadge as Base } from '#ui/kit/states/FindingBadge.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { FindingsPopoverBody } from './FindingsPopoverBody.tsx';
import { TONE } from './SeverityWord.tsx';
import { mergeEqual } from './sameFindings.ts';
import { TEXTS } from './texts.ts';

interface FindingBadgeProps {
  findings: readonly Finding[];
  className?: string;
}

/** What was found about the value before it. Without findings there is nothing. */
export function FindingBadge({ findings, className }: FindingBadgeProps) {
  const language = useLanguage();
  const text = useTexts(TEXTS);
  const severity = worst(findings);
  if (!severity) return null;
  const count = findings.length;
  const told = mergeEqual(findings).map(({ finding }) => finding);
  const title = count === 1 ? text.oneFinding : text.findingsN({ count });
  const messages = told.map((finding) => formatMessage(finding, language)).join(' ');
  const label = `${text.severity[severity]} — ${title}: ${messages}`;
  return (
    <Base tone={TONE[severity]} count={count} label={label} title={title} className={className}>
      <FindingsPopoverBody findings={told} />
    </Base>
  );
}
