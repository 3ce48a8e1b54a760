// The fixed lists of the certificate's form.
import type { Bilingual } from '../language.ts';

export interface Choice {
  value: string;
  label: Bilingual;
}
const choice = (value: string, tr: string, en: string): Choice => ({ value, label: { tr, en } });

/** Backing and weld details, by the codes of ISO 9606-1, Table 11. */
export const BACKING_OPTIONS: readonly Choice[] = [
  choice(
    'ss nb',
    'ss nb · tek taraf, altlıksız (ASME: altlıksız)',
    'ss nb · single side, no backing (ASME: without backing)',
  ),
  choice(
    'ss mb',
    'ss mb · tek taraf, altlıklı (ASME: altlıklı)',
    'ss mb · single side, material backing (ASME: with backing)',
  ),
  choice('bs', 'bs · çift taraflı (ASME: altlıklı sayılır)', 'bs · both sides (ASME: counts as with backing)'),
  choice('ss gb', 'ss gb · tek taraf, gaz altlıklı', 'ss gb · single side, gas backing'),
  choice('ss fb', 'ss fb · tek taraf, dekapan altlıklı', 'ss fb · single side, flux backing'),
  choice('ci', 'ci · tüketilen ek parça', 'ci · consumable insert'),
];

export const LAYER_OPTIONS: readonly Choice[] = [
  choice('sl', 'sl · tek katman (ASME: 1 katman)', 'sl · single layer (ASME: 1 layer)'),
  choice('ml', 'ml · çok katman (ASME: ≥ 2 katman)', 'ml · multi-layer (ASME: ≥ 2 layers)'),
];

export const PROGRESSION_OPTIONS: readonly Choice[] = [
  choice('up', 'Yukarı ↑ (ISO PF/PH · ASME uphill)', 'Up ↑ (ISO PF/PH · ASME uphill)'),
  choice('down', 'Aşağı ↓ (ISO PG/PJ · ASME downhill)', 'Down ↓ (ISO PG/PJ · ASME downhill)'),
];
