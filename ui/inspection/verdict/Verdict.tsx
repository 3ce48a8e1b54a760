/*
 * Draws a verdict either as a chip with words or as a bare sign. Both take tone, icon and text
 * from the same tables, so they agree.
 */
import { CircleCheck, CircleDashed, CircleMinus, CircleX, type LucideIcon, TriangleAlert } from 'lucide-react';
import { type ShownVerdict, VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import tones from '#ui/kit/tone.module.css';
import type { Tone } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './Verdict.module.css';

/**
 * Two verdicts share the tone off; na and open are told apart by icon and text.
 */
export const VERDICT_TONE: Readonly<Record<ShownVerdict, Tone>> = {
  ok: 'ok',
  nok: 'bad',
  na: 'off',
  open: 'off',
  conditional: 'wait',
};

const VERDICT_ICON: Readonly<Record<ShownVerdict, LucideIcon>> = {
  ok: CircleCheck,
  nok: CircleX,
  na: CircleMinus,
  open: CircleDashed,
  conditional: TriangleAlert,
};

interface VerdictProps {
  verdict: ShownVerdict;
  /**
   * Read by Verdict alone; VerdictDot has a fixed size.
   */
  large?: boolean;
}

/** What became of an inspection or a check. */
export const Verdict = ({ verdict, large }: VerdictProps) => (
  <Chip tone={VERDICT_TONE[verdict]} icon={VERDICT_ICON[verdict]} large={large}>
    {VERDICT_TEXT[verdict][useLanguage()]}
  </Chip>
);

/** The same as a mere sign. */
export function VerdictDot({ verdict }: VerdictProps) {
  // The sign shows no words, so this text serves as both its accessible name and its tooltip.
  const text = VERDICT_TEXT[verdict][useLanguage()];
  // Capitalised because JSX treats a lowercase tag as an HTML element.
  const Icon = VERDICT_ICON[verdict];
  return (
    <span role="img" aria-label={text} title={text} className={`${tones[VERDICT_TONE[verdict]]} ${styles.dot}`}>
      <Icon size={17} strokeWidth={2} aria-hidden />
    </span>
  );
}
