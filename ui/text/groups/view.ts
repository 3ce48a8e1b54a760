/*
 * Names the views of a drawing. The key of the 3D view is `d3` because a name that begins with a
 * digit would need quotes.
 */
import type { TextGroup } from '../textGroup.ts';

export const view = {
  overview: { tr: 'Genel görünüm', en: 'Overview' },
  joint: { tr: 'Kaynak ağzı', en: 'Joint prep' },
  pass: { tr: 'Paso sırası', en: 'Pass sequence' },
  d3: { tr: '3D', en: '3D' },
  wps: { tr: 'WPS', en: 'WPS' },
  field: { tr: 'Saha', en: 'Field' },
  tools: { tr: 'Araçlar', en: 'Tools' },
} satisfies TextGroup;
