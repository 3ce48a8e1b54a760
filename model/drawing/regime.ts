// Which standard's rules a drawing is checked by.
import { type Regime, regimeOfQualification } from '#model/wps/wps.ts';
import type { DrawingDocument } from './document.ts';

/** The chosen qualification standard decides, then the form, then the symbol standard. */
export function regimeFor({ wps, settings }: Pick<DrawingDocument, 'wps' | 'settings'>): Regime {
  const chosen = regimeOfQualification(wps.qualificationStandard);
  if (chosen !== null) return chosen;
  if (/d1\.1/i.test(wps.header.template)) return 'AWS';
  return settings.standard === 'AWSA2.4' ? 'ASME' : 'ISO';
}
