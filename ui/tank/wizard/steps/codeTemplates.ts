/*
 * Names each code template in both languages and gives the sample values that fmtCode puts into
 * it. NumberingStep takes its fields from these keys, so the order here is the order on screen.
 * The Record type demands an entry for each template: a new one in TankCodes does not compile
 * until it is named here.
 */
import type { Bilingual } from '#model/language.ts';
import type { CodeValues, TankCodes } from '#model/tank/record/codes.ts';

/**
 * The suffix and the digit count hold no placeholders and have fields of their own in the step.
 */
export type CodeTemplate = Exclude<keyof TankCodes, 'closureSuffix' | 'pad'>;

/** Each template's name, and an example of what it stands for. */
export const CODE_TEMPLATES: Readonly<Record<CodeTemplate, Bilingual & { example: CodeValues }>> = {
  plate: { tr: 'Gövde plakası', en: 'Shell plate', example: { c: 1, n: 1 } },
  vertical: { tr: 'Düşey dikiş', en: 'Vertical seam', example: { c: 1, n: 1 } },
  horizontal: { tr: 'Yatay dikiş', en: 'Horizontal seam', example: { h: 1 } },
  hSegment: { tr: 'Yatay segment', en: 'Horizontal segment', example: { H: 'H1', n: 7 } },
  annularPlate: { tr: 'Annular plaka', en: 'Annular plate', example: { n: 3 } },
  annularSeam: { tr: 'Annular radyal dikiş', en: 'Annular radial seam', example: { n: 3 } },
  bottomPlate: { tr: 'Taban plakası', en: 'Bottom plate', example: { n: 12 } },
  bottomSeam: { tr: 'Taban dikişi', en: 'Bottom seam', example: { n: 12 } },
  sketchPlate: { tr: 'Sketch plakası', en: 'Sketch plate', example: { n: 2 } },
  sketchSeam: { tr: 'Sketch dikişi', en: 'Sketch seam', example: { n: 2 } },
  annularBottom: { tr: 'Annular–taban çevre dikişi', en: 'Annular-to-bottom seam', example: {} },
  shellBottom: { tr: 'Gövde–taban köşe', en: 'Shell-to-bottom', example: {} },
  roofPlate: { tr: 'Çatı plakası', en: 'Roof plate', example: { n: 4 } },
  roofSeam: { tr: 'Çatı dikişi', en: 'Roof seam', example: { n: 4 } },
  roofShell: { tr: 'Çatı–gövde', en: 'Roof-to-shell', example: {} },
  nozzle: { tr: 'Açıklık dikişi', en: 'Opening seam', example: { tag: 'M1', k: 1 } },
};
