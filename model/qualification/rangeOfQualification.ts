import type { Language } from '../language.ts';
import { oncePerVersion } from '../perRecord.ts';
import { asmeRange } from './asmeRange.ts';
import { awsRange } from './awsRange.ts';
import type { QualificationRecord } from './certificate.ts';
import { isoRange } from './isoRange.ts';
import { manualRange } from './manualRange.ts';
import { type QualifiedRange, rangeLabel } from './qualifiedRange.ts';

const RANGES: Readonly<Record<string, (certificate: QualificationRecord) => QualifiedRange>> = {
  'ISO9606-1': isoRange,
  'ASME-IX': asmeRange,
  'AWS-D1.1': awsRange,
};

/** What a certificate covers under its own standard. */
export const rangeOfQualification = oncePerVersion((certificate: QualificationRecord) =>
  (RANGES[certificate.standard] ?? manualRange)(certificate),
);

/** "PA, PF · 3–20 mm · D 75 mm and over" */
export function rangeSummary({ coverage }: QualifiedRange, lang: Language): string {
  const { groovePositions, filletPositions, grooveThickness, filletThickness, pipeDiameter } = coverage;
  const positions = groovePositions.length > 0 ? groovePositions : filletPositions;
  return [
    positions.join(', '),
    rangeLabel(grooveThickness ?? filletThickness, lang),
    pipeDiameter && `D ${rangeLabel(pipeDiameter, lang)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
