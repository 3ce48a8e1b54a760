/*
 * Finds the range of a certificate by the rules of its standard and sums it up in one line. The
 * certificate is first cut down to the fields in TESTED and written as JSON; that text is the key,
 * so certificates that differ only in other fields share one range. Treat the result as read-only
 * for that reason.
 */
import type { Language } from '#model/language.ts';
import { oncePerText, oncePerVersion } from '#model/perRecord.ts';
import { ownMember } from '#model/read.ts';
import type { QualificationRecord } from '../certificate.ts';
import { asmeRange } from './asmeRange.ts';
import { awsRange } from './awsRange.ts';
import { isoRange } from './isoRange.ts';
import { manualRange } from './manualRange.ts';
import { type QualifiedRange, rangeLabel, TESTED, type TestedWeld } from './qualifiedRange.ts';

/**
 * Standards without an entry here, such as ISO9606-3, go to manualRange.
 */
const RANGES: Readonly<Record<string, (tested: TestedWeld) => QualifiedRange>> = {
  'ISO9606-1': isoRange,
  'ASME-IX': asmeRange,
  'AWS-D1.1': awsRange,
};

const rangeOf = oncePerText((test) => {
  const tested: TestedWeld = JSON.parse(test);
  return (ownMember(RANGES, tested.standard) ?? manualRange)(tested);
});

/** What a certificate covers under its own standard. Thousands of certificates share the ranges of some dozens of tests. */
export const rangeOfQualification = oncePerVersion((certificate: QualificationRecord) =>
  rangeOf(JSON.stringify(Object.fromEntries(TESTED.map((name) => [name, certificate[name]])))),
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
