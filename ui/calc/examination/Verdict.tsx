/*
 * Shows the outcome of a judgement as an icon, a word and, where there is one, the limit behind
 * it.
 */
import { clsx } from 'clsx';
import type { AcceptanceResult } from '#model/calc/examination/acceptance.ts';
import tones from '#ui/kit/tone.module.css';
import { toneIcon } from '#ui/kit/tone.ts';
import styles from './Verdict.module.css';

/**
 * Each outcome needs a tone here, as it picks both the colour class and the icon. `manual` and
 * `na` share the neutral one.
 */
const TONES = { accept: 'ok', reject: 'bad', manual: 'off', na: 'off' } as const;

interface VerdictProps {
  outcome: AcceptanceResult['outcome'];
  word: string;
  /** The limit that decided. */
  limit?: string | undefined;
}

/** What a measured imperfection comes to. */
export function Verdict({ outcome, word, limit }: VerdictProps) {
  const tone = TONES[outcome];
  const Icon = toneIcon[tone];
  return (
    <output className={clsx(styles.verdict, tones[tone])}>
      <Icon size={16} strokeWidth={2} aria-hidden />
      <span>{limit ? `${word} · ${limit}` : word}</span>
    </output>
  );
}
