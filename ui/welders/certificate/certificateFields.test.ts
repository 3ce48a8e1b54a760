import { expect, test } from 'vitest';
import { changed } from '#model/change.ts';
import { emptyQualification, type QualificationRecord } from '#model/qualification/certificate.ts';
import { CERTIFICATE_FIELDS } from './certificateFields.ts';

const ISO = {};
const ASME = { standard: 'ASME-IX', process: 'GMAW', position: '1G' } as const;

test.each<[Partial<QualificationRecord>, 'process' | 'position' | 'materialGroup' | 'fillerGroup', string, object]>([
  [ISO, 'process', 'tig', { process: '141' }],
  [ISO, 'process', 'GMAW', { process: '135' }], // 131 bears the name first
  [ISO, 'process', '131', { process: '131' }],
  [ISO, 'process', 'Örtülü elektrot', { process: '111' }],
  [ISO, 'process', 'xyz', { process: 'XYZ' }],
  [ASME, 'process', '136', { process: 'FCAW-G' }],
  [ISO, 'position', '3g', { position: 'PF' }],
  [{ progression: 'down' }, 'position', '3G', { position: 'PG' }],
  [{ product: 'T' }, 'position', '2G+6G', { position: 'PC+H-L045' }],
  [ISO, 'position', '6g', { position: 'H-L045', product: 'T' }],
  [ASME, 'position', '5g', { position: '5G', product: 'T' }],
  [ASME, 'position', 'pg', { position: '3G', progression: 'down' }],
  [{ ...ASME, product: 'T', progression: 'up' }, 'position', 'J-L045', { position: '6G', progression: 'down' }],
  [{ ...ASME, progression: 'down' }, 'position', '4G', { position: '4G', progression: 'down' }],
  [ISO, 'materialGroup', 'P-1', { materialGroup: '1.1' }],
  [ASME, 'materialGroup', '8', { materialGroup: 'P-8' }],
  [ISO, 'fillerGroup', 'F43', { fillerGroup: 'FM6' }],
  [{ ...ASME, process: 'SMAW' }, 'fillerGroup', 'fm1', { fillerGroup: '4' }],
  [ASME, 'fillerGroup', 'F6', { fillerGroup: '6' }],
])('%j: %s typed as %s', (given, member, typed, expected) => {
  const field = CERTIFICATE_FIELDS.find((one) => 'member' in one && one.member === member);
  if (field?.kind !== 'combo') throw new Error();
  const certificate = emptyQualification(given);
  const value = field.read?.(typed, certificate);
  const change = field.change?.(value, certificate, typed) ?? { [member]: value };
  expect(changed(certificate, change)).toEqual({ ...certificate, ...expected });
});

test('a range by hand has no upper limit once that is emptied', () => {
  const field = CERTIFICATE_FIELDS.find(({ label }) => 'en' in label && label.en.startsWith('Range: thickness max'));
  if (field?.kind !== 'number') throw new Error();
  const certificate = emptyQualification({ manualRange: { thicknessMin: 3, thicknessMax: 12 } });
  expect(field.change?.(undefined, certificate)).toEqual({ manualRange: { thicknessMin: 3, thicknessMax: null } });
});
