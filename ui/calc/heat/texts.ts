/*
 * Wording of the heat input tool in Turkish and English; HeatTool shows missing while there is no
 * result.
 */
import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  title: { tr: 'Isı girdisi (ark enerjisi)', en: 'Heat input (arc energy)' },
  heat: { tr: 'Isı girdisi Q', en: 'Heat input Q' },
  energy: { tr: 'Ark enerjisi E', en: 'Arc energy E' },
  missing: { tr: 'Gerilim, akım ve ilerleme hızını girin.', en: 'Enter voltage, current and travel speed.' },
});
