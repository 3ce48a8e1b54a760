/*
 * Shows a standard's status as a coloured chip, with wording and tone found under the same key.
 */
import type { StandardDef } from '#model/inspection/check/standardDef.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { texts, useTexts } from '#ui/text/texts.ts';

const TEXTS = texts({
  ready: { tr: 'Kriterler hazır', en: 'Criteria ready' },
  partial: { tr: 'Kısmen hazır', en: 'Partly ready' },
  pending: { tr: 'PDF bekleniyor', en: 'PDF pending' },
});
/**
 * A new status needs an entry both here and in TEXTS, or the lookup fails to compile.
 */
const TONE = { ready: 'ok', partial: 'info', pending: 'wait' } as const;

/** How much of a standard the program holds. */
export const StatusBadge = ({ status }: Pick<StandardDef, 'status'>) => (
  <Chip tone={TONE[status]}>{useTexts(TEXTS)[status]}</Chip>
);
