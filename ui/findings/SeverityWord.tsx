import { clsx } from 'clsx';
import type { Severity } from '#model/wpsrules/wpsRule.ts';
import tones from '#ui/kit/tone.module.css';
import { type Tone, toneIcon } from '#ui/kit/tone.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Findings.module.css';
import { TEXTS } from './texts.ts';

export const TONE = { error: 'bad', warning: 'wait', info: 'info' } as const satisfies Record<Severity, Tone>;

/** The word stands beside it. */
export function SeverityIcon({ severity, size = 13 }: { severity: Severity; size?: number }) {
  const Icon = toneIcon[TONE[severity]];
  return <Icon size={size} strokeWidth={2} aria-hidden />;
}

/** How grave it is, in its colour. */
export function SeverityWord({ severity }: { severity: Severity }) {
  const text = useTexts(TEXTS);
  return (
    <b className={clsx(styles.severity, tones[TONE[severity]])}>
      <SeverityIcon severity={severity} />
      {text.severity[severity]}
    </b>
  );
}
