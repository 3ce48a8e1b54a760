// The codes of a certificate as people type them, in any system: each becomes that of the certificate's standard.
import type { Change } from '#model/change.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { codeSystem, readCode } from '#model/qualification/codes/codeSystem.ts';
import { convertForStandard } from '#model/qualification/codes/convertForStandard.ts';
import { convertFiller, fillerOptions } from '#model/qualification/codes/fillerCodes.ts';
import { convertMaterial, materialOptions } from '#model/qualification/codes/materialCodes.ts';
import { convertPosition, isPipePosition, progressionOf } from '#model/qualification/codes/positionCodes.ts';
import { positionOptions } from '#model/qualification/codes/positionOptions.ts';
import { convertProcess, processOptions } from '#model/qualification/codes/processCodes.ts';
import { isIsoFamily } from '#model/qualification/standards.ts';

type Certificate = QualificationRecord;

/** Under another code system the codes are translated; all else stays. */
export function changeStandard(standard: string | undefined, certificate: Certificate): Change<Certificate> {
  const next = { standard: standard as Certificate['standard'] };
  const isOther = codeSystem(standard) !== codeSystem(certificate.standard);
  return isOther ? { ...convertForStandard(certificate, next.standard), ...next } : next;
}

export const readProcess = (typed: string, { standard }: Certificate) =>
  readCode(typed, processOptions(standard), (code) => convertProcess(code.toUpperCase(), codeSystem(standard)));

export const positions = ({ standard, weld, product }: Certificate) => positionOptions(standard, weld, product);
export const readPosition = (typed: string, certificate: Certificate) =>
  readCode(typed, positions(certificate), (code) => {
    const { standard, weld, product, progression } = certificate;
    return convertPosition(code, codeSystem(standard), weld, product, progression);
  });
/** PG becomes 3G, which leaves it to the progression that the weld was made downhill. 6G is always pipe. */
export function changePosition(position = '', certificate: Certificate, typed = ''): Change<Certificate> {
  const progression = !isIsoFamily(certificate.standard) ? progressionOf(typed) : undefined;
  return {
    position,
    ...(progression && readPosition(typed, certificate) === position && { progression }),
    ...(isPipePosition(position) && { product: 'T' }),
  };
}

export const readMaterial = (typed: string, { standard }: Certificate) =>
  readCode(typed, materialOptions(standard), (code) => convertMaterial(code, codeSystem(standard)));

export const readFiller = (typed: string, { standard, process }: Certificate) =>
  readCode(typed, fillerOptions(standard, process), (code) =>
    convertFiller(code.toUpperCase(), codeSystem(standard), process),
  );
