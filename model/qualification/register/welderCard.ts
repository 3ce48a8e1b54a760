// What a welder's wallet card says, and how cards stand on printed sheets.
import { isRealDay, minDay } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import type { QualificationRecord } from '../certificate.ts';
import type { LengthRange } from '../citedRange.ts';
import { dualPositionList } from '../codes/positionCodes.ts';
import { dualProcess } from '../codes/processCodes.ts';
import { type RangeCoverage, rangeLabel } from '../coverage/qualifiedRange.ts';
import { rangeOfQualification } from '../coverage/rangeOfQualification.ts';
import { isRotating } from '../iso9606/lengths.ts';
import { isContinuityFamily, standardName } from '../standards.ts';
import { qualificationStatus } from '../validity/qualificationStatus.ts';
import { isUsable } from '../validity/validity.ts';
import type { WelderRecord } from '../welder.ts';

export interface CardRow {
  qualificationId: string;
  standard: string;
  certNo: string;
  process: string;
  product: string;
  weld: string;
  group: string;
  thickness: string;
  diameter: string;
  positions: string;
  validUntil: string | undefined;
}

export interface WelderCardData {
  /** The certificates with which the welder may weld. */
  rows: readonly CardRow[];
  /** The first day on which one of them ends. */
  validUntil: string | undefined;
  /** Days of confirmation or use, the latest first. */
  confirmations: readonly string[];
}

export function cardData(
  { qualifications }: WelderRecord,
  today: string,
  lang: Language = 'tr',
  mostConfirmations = 4,
): WelderCardData {
  const rows = qualifications.flatMap((certificate) => {
    const { status, expiry, nextConfirmation } = qualificationStatus(certificate, today, qualifications);
    return isUsable(status) ? [cardRow(certificate, minDay(expiry, nextConfirmation), lang)] : [];
  });
  const days = qualifications.flatMap(({ continuity }) => continuity.map(({ date }) => date));
  const past = [...new Set(days)].filter((day) => isRealDay(day) && day <= today).sort();
  return {
    rows,
    validUntil: minDay(...rows.map((row) => row.validUntil)),
    confirmations: past.reverse().slice(0, mostConfirmations),
  };
}

function cardRow(certificate: QualificationRecord, validUntil: string | undefined, lang: Language): CardRow {
  const { id, standard, certNo, product, weld, materialGroup, fillerGroup = '' } = certificate;
  const { coverage } = rangeOfQualification(certificate);
  const isFillet = weld === 'FW';
  const positions = isFillet ? coverage.filletPositions : coverage.groovePositions;
  const isAmerican = isContinuityFamily(standard);
  const filler = isAmerican && /^\d+$/.test(fillerGroup.trim()) ? `F${fillerGroup.trim()}` : fillerGroup;
  return {
    qualificationId: id,
    standard: standardName(standard),
    certNo,
    process: dualProcess((isAmerican && coverage.processes[0]) || certificate.process),
    product: product !== 'T' ? 'P' : coverage.plate ? 'T, P' : 'T',
    weld: coverage.weldTypes.join(', '),
    group: [materialGroup, filler].filter(Boolean).join(' / '),
    thickness: compact(isFillet ? coverage.filletThickness : coverage.grooveThickness, lang),
    diameter: compact(coverage.pipeDiameter ?? pipesOfPlateTest(coverage, positions), lang),
    positions: dualPositionList(positions, weld, product),
    validUntil,
  };
}

/** The pipes that a plate test covers in all these positions. */
function pipesOfPlateTest(
  { rotatingPipeMinD, fixedPipeMinD }: RangeCoverage,
  positions: readonly string[],
): LengthRange | null {
  const min = isRotating(positions) ? rotatingPipeMinD : fixedPipeMinD;
  return min === null ? null : { min };
}

/** "1.3–24 mm", "≥ 3 mm", "≤ 12 mm" */
export function compact(range: LengthRange | null, lang: Language): string {
  if (range === null || (range.min <= 0 && range.max === undefined)) return rangeLabel(range, lang);
  const [min, max] = [range.min, range.max].map((length) => length !== undefined && numText(length, lang, 1));
  if (range.max === undefined) return `≥ ${min} mm`;
  return range.min <= 0 ? `≤ ${max} mm` : `${min}–${max} mm`;
}

type Page<Item> = readonly (Item | undefined)[];

/** Each page of backs bears its cards in mirrored rows, so that they lie behind their fronts when the sheet is turned. */
export function cardSheetOrder<Item>(
  items: readonly Item[],
  columns = 2,
  rows = 5,
): { fronts: readonly Page<Item>[]; backs: readonly Page<Item>[] } {
  const size = columns * rows;
  const pages = Math.max(1, Math.ceil(items.length / size));
  const fronts = Array.from({ length: pages }, (_, page) =>
    Array.from({ length: size }, (_, slot) => items[page * size + slot]),
  );
  const mirrored = (page: Page<Item>) => page.map((_, slot) => page[slot + columns - 1 - 2 * (slot % columns)]);
  return { fronts, backs: fronts.map(mirrored) };
}
