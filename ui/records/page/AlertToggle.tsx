import { type ReactNode, useState } from 'react';
import { AlertStrip } from '#ui/kit/states/AlertStrip.tsx';
import { storedText, storeText } from '#ui/page/pageStorage.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './RecordPage.module.css';
import { TEXTS } from './texts.ts';

type Counts = Record<'error' | 'warn' | 'info', number>;

interface AlertToggleProps {
  /** Where the page keeps whether the strip is folded. */
  storeKey: string;
  /** Whether the records have been looked through yet: only then it says that there is nothing. */
  known: boolean;
  counts: Counts;
  /** `Alert`s. */
  children: ReactNode;
}

/** The alerts of a page, which fold away to their counts. */
export function AlertToggle({ storeKey, known, counts, children }: AlertToggleProps) {
  const text = useTexts(TEXTS);
  const [isFolded, setFolded] = useState(() => storedText(storeKey) === '1');
  const count = counts.error + counts.warn + counts.info;
  return (
    <AlertStrip
      className={styles.alerts}
      open={!isFolded}
      label={isFolded ? text.showAlerts({ count }) : text.hideAlerts({ count })}
      openLabel={text.expand}
      moreLabel={(count) => (count > 0 ? text.moreAlerts({ count }) : text.allAlerts)}
      noneLabel={known ? text.noAlerts : undefined}
      counts={{ bad: counts.error, wait: counts.warn, info: counts.info }}
      onToggle={(open) => {
        setFolded(!open);
        storeText(storeKey, open ? '0' : '1');
      }}
    >
      {children}
    </AlertStrip>
  );
}

export function severityCounts(alerts: readonly { severity: string }[]): Counts {
  const counts = { error: 0, warn: 0, info: 0 };
  for (const { severity } of alerts)
    counts[severity === 'error' ? 'error' : severity.startsWith('warn') ? 'warn' : 'info']++;
  return counts;
}
