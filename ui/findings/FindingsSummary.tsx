import { clsx } from 'clsx';
import { ChevronDown } from 'lucide-react';
import { memo, useMemo, useState } from 'react';
import { joinLabels } from '#model/wps/passRuns.ts';
import { formatMessage } from '#model/wpsrules/findings/evaluate.ts';
import { countBySeverity } from '#model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import tones from '#ui/kit/tone.module.css';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { CitationBlock } from './Citations.tsx';
import styles from './Findings.module.css';
import { RichText } from './RichText.tsx';
import { SeverityIcon, SeverityWord, TONE } from './SeverityWord.tsx';
import { mergeEqual, sameFindings } from './sameFindings.ts';
import { TEXTS } from './texts.ts';

const noPlace = () => undefined;
const GRAVEST_FIRST = ['error', 'warning', 'info'] as const;

interface FindingsSummaryProps {
  findings: readonly Finding[];
  /** The pass or row that it belongs to. */
  placeOf?(finding: Finding): string | number | undefined;
  /** How the reader finds one or more places: "Paso 3", "Paso 2–20". */
  placeName?(places: string): string;
  /** Printed forms show the list. */
  defaultOpen?: boolean;
}

/** All findings of a document, gravest first, in a list that folds away to their counts. Equal ones are one item. */
export function FindingsSummary(props: FindingsSummaryProps) {
  const { findings, placeOf = noPlace, placeName = String, defaultOpen = false } = props;
  const [open, setOpen] = useState(defaultOpen);
  const { severity, summary } = useTexts(TEXTS);
  const counts = countBySeverity(findings);
  const items = useMemo(() => (open ? mergeEqual(findings) : []), [open, findings]);
  function whereOf(equal: readonly Finding[]): string | undefined {
    const places = joinLabels(equal.flatMap((finding) => placeOf(finding) ?? []));
    return places === '' ? undefined : placeName(places);
  }
  return (
    <section aria-label={summary.title} data-findings-summary className={styles.summary}>
      <button type="button" aria-expanded={open} className={styles.head} onClick={() => setOpen(!open)}>
        <b>{summary.title}</b>
        {GRAVEST_FIRST.map((level) => (
          <span
            key={level}
            title={severity[level]}
            data-none={counts[level] === 0 || undefined}
            className={clsx(styles.count, tones[TONE[level]])}
          >
            <SeverityIcon severity={level} size={12} />
            {counts[level]}
          </span>
        ))}
        <span className={styles.toggle}>
          {open ? summary.collapse : summary.expand}
          <ChevronDown size={14} strokeWidth={1.75} aria-hidden />
        </span>
      </button>
      {open && findings.length === 0 && <p className={styles.none}>{summary.none}</p>}
      {open && findings.length > 0 && (
        <ol className={styles.list}>
          {GRAVEST_FIRST.flatMap((level) => items.filter(({ finding }) => finding.severity === level)).map(
            ({ finding, all }, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the list is made anew at every edit
              <Item key={place} finding={finding} where={whereOf(all)} />
            ),
          )}
        </ol>
      )}
    </section>
  );
}

interface ItemProps {
  finding: Finding;
  where: string | undefined;
}

const Item = memo(
  ({ finding, where }: ItemProps) => (
    <li className={clsx(styles.item, tones[TONE[finding.severity]])}>
      <div className={styles.place}>
        <SeverityWord severity={finding.severity} />
        {where}
      </div>
      <div>
        <RichText text={formatMessage(finding, useLanguage())} />
      </div>
      <CitationBlock plain citation={finding.citation()} />
    </li>
  ),
  (before, after) => before.where === after.where && sameFindings([before.finding], [after.finding]),
);
