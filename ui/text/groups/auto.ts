/*
 * Summary line in both languages; `n` counts passes, `l` layers.
 */
import type { TextGroup } from '../textGroup.ts';

export const auto = {
  summary: { tr: '{{n}} paso, {{l}} katman', en: '{{n}} passes, {{l}} layers' },
} satisfies TextGroup;
