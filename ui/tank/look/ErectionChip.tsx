import { ERECTION_LABEL } from '#model/tank/erection/erectionUnits.ts';
import type { ErectionState } from '#model/tank/record/seamEntry.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import type { Tone } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';

export const ER_TONE: Readonly<Record<ErectionState, Tone>> = { planned: 'off', fitup: 'info', erected: 'ok' };

/** How far a course, the annular ring, the bottom or the roof has come. Nothing without a state. */
export function ErectionChip({ state }: { state: ErectionState | undefined }) {
  const language = useLanguage();
  if (!state) return null;
  return (
    <Chip tone={ER_TONE[state]} edge={state === 'planned' ? 'dashed' : 'solid'}>
      {ERECTION_LABEL[state][language]}
    </Chip>
  );
}
