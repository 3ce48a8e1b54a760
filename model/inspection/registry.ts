// The product standards against which items are inspected.
import type { Language } from '#model/language.ts';
import type { ItemFamily, Regime, StandardDef } from './check/standardDef.ts';
import { EN_12454 } from './standards/castings/en12454.ts';
import { MSS_SP55 } from './standards/castings/sp55.ts';
import { ISO_1461 } from './standards/coatings/iso1461.ts';
import { ASTM_A960_A961 } from './standards/fittings/astmFittings.ts';
import { ASME_B16_9_11_25 } from './standards/fittings/b169.ts';
import { EN_10253_2 } from './standards/fittings/en10253.ts';
import { MSS_SP97 } from './standards/fittings/sp97.ts';
import { ASME_B16_5 } from './standards/flanges/b165.ts';
import { ASME_B16_47 } from './standards/flanges/b1647.ts';
import { EN_1092_1 } from './standards/flanges/en1092.ts';
import { ASME_PCC1 } from './standards/flanges/pcc1.ts';
import { EN_10222_1 } from './standards/forgings/en10222.ts';
import { ASME_B16_20 } from './standards/gaskets/b1620.ts';
import { ASME_B16_21 } from './standards/gaskets/b1621.ts';
import { EN_1514 } from './standards/gaskets/en1514.ts';
import { API_RP578 } from './standards/identification/api578.ts';
import { EN_10204 } from './standards/identification/en10204.ts';
import { MSS_SP25 } from './standards/identification/sp25.ts';
import { ASTM_A530_A999 } from './standards/pipes/astmPipe.ts';
import { API_5L, ISO_3183 } from './standards/pipes/linePipe.ts';
import { ASTM_A20_A6 } from './standards/plates/astmPlate.ts';
import { EN_10029 } from './standards/plates/en10029.ts';
import { EN_10160 } from './standards/plates/en10160.ts';
import { EN_10163 } from './standards/plates/en10163.ts';

/** Their order decides which one is offered first for an item type. */
export const READY: readonly StandardDef[] = [
  ASME_B16_5,
  ASME_B16_47,
  ASME_B16_20,
  ASME_B16_21,
  ASME_B16_9_11_25,
  MSS_SP97,
  ASME_PCC1,
  API_5L,
  ASTM_A530_A999,
  ASTM_A960_A961,
  ASTM_A20_A6,
  API_RP578,
  MSS_SP55,
  MSS_SP25,
  EN_1092_1,
  EN_1514,
  EN_10253_2,
  EN_10163,
  EN_10029,
  EN_10160,
  ISO_3183,
  EN_12454,
  ISO_1461,
  EN_10222_1,
  EN_10204,
];

/** Standards whose text is not in hand yet: everything is decided by hand. */
export const PENDING_STANDARDS: readonly StandardDef[] = [];

export const STANDARDS: readonly StandardDef[] = [...READY, ...PENDING_STANDARDS];

const BY_ID = new Map(STANDARDS.map((standard) => [standard.id, standard]));

export const findStandard = (id: string): StandardDef | undefined => BY_ID.get(id);

/** The code of a standard in the language of the screen. A standard that only a newer version knows has its id. */
export function codeOf(id: string, lang: Language): string {
  const standard = findStandard(id);
  return (lang === 'en' && standard?.codeEn) || (standard?.code ?? id);
}

/** Where no standard of the regime serves the item type, those of the other one are offered. */
export function standardsFor(family: ItemFamily | 'all', regime: Regime | 'all'): readonly StandardDef[] {
  const serving = STANDARDS.filter(({ families }) => family === 'all' || families.includes(family));
  const own = serving.filter((standard) => regime === 'all' || standard.regime === regime);
  return own.length > 0 ? own : serving;
}
