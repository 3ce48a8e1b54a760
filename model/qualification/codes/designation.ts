// A certificate in one line, as its standard writes it.
import { shortNumber } from '#model/rounding.ts';
import { toAws } from '#model/wps/processes.ts';
import type { QualificationRecord } from '../certificate.ts';
import { isPositive } from '../citedRange.ts';
import { isContinuityFamily, standardName } from '../standards.ts';
import { readFNumber } from './fillerCodes.ts';

const size = (letter: string, length: number | undefined) => isPositive(length) && letter + shortNumber(length, 1);

/** "ISO 9606-1 135 P BW 1.1 FM1 S s10 PF ss nb", "ASME IX GMAW Pipe Groove F6 T10 D114.3 6G uphill" */
export function designation(certificate: QualificationRecord): string {
  const name = standardName(certificate.standard);
  const parts = isContinuityFamily(certificate.standard) ? americanParts(certificate) : isoParts(certificate);
  return [name, ...parts].filter(Boolean).join(' ');
}

function americanParts(certificate: QualificationRecord) {
  const { process, product, weld, fillerGroup, thickness, diameter, position, progression } = certificate;
  return [
    toAws(process),
    product === 'T' ? 'Pipe' : 'Plate',
    weld === 'FW' ? 'Fillet' : 'Groove',
    fillerGroup && `F${readFNumber(fillerGroup) ?? fillerGroup.replace(/^F-?/i, '')}`,
    size('T', thickness),
    size('D', diameter),
    position,
    progression && (progression === 'down' ? 'downhill' : 'uphill'),
  ];
}

function isoParts(certificate: QualificationRecord) {
  const { process, product, weld, materialGroup, fillerGroup, fillerType, thickness, deposit, diameter } = certificate;
  const isFillet = weld === 'FW';
  return [
    process,
    product,
    weld,
    materialGroup,
    fillerGroup,
    fillerType,
    (!isFillet && size('s', deposit)) || size('t', thickness),
    product === 'T' && size('D', diameter),
    certificate.position,
    isFillet ? certificate.layerTechnique : certificate.backing,
  ];
}
