/*
 * Draws two small chips for an inspection: the lot it is a sample of, and the number of its
 * non-conformance report. Each draws nothing if the record has no such thing, so callers need not
 * check first.
 */
import { Layers } from 'lucide-react';
import { dayStamp } from '#model/days.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { ncrState } from '#model/inspection/record/ncr.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { texts, useTexts } from '#ui/text/texts.ts';

const TEXTS = texts({
  lot: { tr: 'Parti muayenesi', en: 'Lot inspection' },
  sample: { tr: '{{lot}} · numune {{sample}}', en: '{{lot}} · sample {{sample}}' },
  size: { tr: ' / parti {{size}}', en: ' / lot {{size}}' },
});

interface MarkProps {
  record: InspectionRecord;
  /** In the cell of a list. */
  short?: boolean;
}

/** The lot of which an item is a sample. */
export function LotChip({ record: { lot }, short }: MarkProps) {
  const text = useTexts(TEXTS);
  if (!lot) return null;
  // Lot L7, sample 2, size 40 reads "L7 · sample 2 / lot 40". The short form shows "L7 #2" and
  // keeps the full words as its title.
  const words = text.sample({ lot: lot.id, sample: lot.sample }) + (lot.size && text.size({ size: lot.size }));
  return (
    <Chip icon={short ? undefined : Layers} title={short ? words : text.lot}>
      {short ? `${lot.id} #${lot.sample}` : words}
    </Chip>
  );
}

/**
 * Keyed by the results of ncrState. NcrPanel also looks up the stored status here, so both kinds
 * of key must stay.
 */
export const NCR_TONE = { open: 'bad', overdue: 'bad', closed: 'off' } as const;

/** The number of the report on what does not conform. */
export const NcrChip = ({ record: { ncr, ncrNo } }: MarkProps) =>
  ncrNo && (
    <Chip tone={NCR_TONE[ncrState(ncr, dayStamp())]} title={ncrNo}>
      {ncrNo}
    </Chip>
  );
