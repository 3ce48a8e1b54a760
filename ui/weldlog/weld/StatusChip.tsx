import type { Language } from '#model/language.ts';
import { STATUS_LABEL, type WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import { STATUS_TONE } from '#model/weldlog/tones.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { useLanguage } from '#ui/text/language.ts';

interface StatusChipProps {
  status: WeldStatus;
  /** How often the weld has been repaired. */
  cycle?: number;
}

export const StatusChip = ({ status, cycle }: StatusChipProps) => (
  <Chip tone={STATUS_TONE[status]}>{statusText(status, useLanguage(), cycle)}</Chip>
);

/** With the repair that it is about: the one still to be made, or the last one. */
export function statusText(status: WeldStatus, language: Language, cycle = 0): string {
  const label = STATUS_LABEL[status][language];
  if (cycle === 0 || status === 'accepted') return label;
  return `${label} · R${status === 'repairRequired' ? cycle + 1 : cycle}`;
}
