import type { Language } from '../../../model/language.ts';
import { DEFECT_CODES } from '../../../model/weldlog/defectCodes.ts';

/** Codes of imperfections, as results and repairs name them. */
export const defectField = (language: Language) => ({
  member: 'defects' as const,
  label: { tr: 'Kusur', en: 'Defect' },
  optional: true,
  width: 50,
  suggestions: () => DEFECT_CODES.map(({ code, label }) => ({ value: code, label: label[language] })),
});
