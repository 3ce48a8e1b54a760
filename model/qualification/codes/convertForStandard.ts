import type { QualificationRecord } from '../certificate.ts';
import { codeSystem } from './codeSystem.ts';
import { convertFiller } from './fillerCodes.ts';
import { convertMaterial } from './materialCodes.ts';
import { convertPosition, progressionOf } from './positionCodes.ts';
import { convertProcess } from './processCodes.ts';

type Codes = Pick<QualificationRecord, 'process' | 'position' | 'materialGroup' | 'fillerGroup' | 'progression'>;

/** The codes of a certificate as another standard writes them. The direction that PG tells stays beside 3G. */
export function convertForStandard(certificate: QualificationRecord, standard: string): Codes {
  const { process, position, weld, product, materialGroup, fillerGroup } = certificate;
  const to = codeSystem(standard);
  const progression = certificate.progression ?? progressionOf(position);
  return {
    process: convertProcess(process, to),
    position: convertPosition(position, to, weld, product, progression),
    materialGroup: materialGroup && convertMaterial(materialGroup, to),
    fillerGroup: fillerGroup && convertFiller(fillerGroup, to, process),
    progression: to === 'AWS' ? progression : certificate.progression,
  };
}
