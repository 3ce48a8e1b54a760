/*
 * Shows one finding of a layout check as an icon and a text in the chosen language, both toned by
 * severity, with its clause in small print behind.
 */
import { clsx } from 'clsx';
import { citeLine } from '#model/tank/marks/clauses.ts';
import type { LayoutIssue } from '#model/tank/plates/tankLayout.ts';
import tones from '#ui/kit/tone.module.css';
import { toneIcon } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './IssueText.module.css';

/**
 * `as const` keeps the tones literal, so that each severity can index both the icons and the CSS
 * classes of the kit.
 */
const TONE = { error: 'bad', warning: 'wait', info: 'info' } as const;

/** What a check of the layout has found, and the clause that it rests on. */
export function IssueText({ issue: { severity, text, cite } }: { issue: LayoutIssue }) {
  const language = useLanguage();
  const tone = TONE[severity];
  const Icon = toneIcon[tone];
  return (
    <span data-severity={severity} className={clsx(styles.issue, tones[tone])}>
      <Icon size={14} strokeWidth={1.75} aria-hidden />
      <span>
        {text[language]}
        {cite && <small> — {citeLine({ ...cite, clause: cite.ref }, language)}</small>}
      </span>
    </span>
  );
}
