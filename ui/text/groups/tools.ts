/*
 * Names the drawing tools. All but `balloon` have an entry of the same name in hints.ts that
 * explains how to use them.
 */
import type { TextGroup } from '../textGroup.ts';

export const tools = {
  dimension: { tr: 'Otomatik ölçü', en: 'Auto-dimension' },
  annotation: { tr: 'Not ve balon', en: 'Note and balloon' },
  text: { tr: 'Metin', en: 'Text' },
  weld: { tr: 'Kaynak sembolü', en: 'Weld symbol' },
  autopass: { tr: 'Otomatik paso', en: 'Auto passes' },
  pass: { tr: 'Paso fırçası', en: 'Pass brush' },
  balloon: { tr: 'Balon (parça numarası)', en: 'Balloon (part number)' },
} satisfies TextGroup;
