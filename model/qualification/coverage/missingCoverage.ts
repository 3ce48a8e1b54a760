// What a certificate lacks for a weld that is to be made, whatever the day. Lengths are in mm.
import type { Bilingual } from '#model/language.ts';
import { oncePerText, oncePerVersion } from '#model/perRecord.ts';
import { numText } from '#model/rounding.ts';
import type { Product, QualificationRecord, WeldKind } from '../certificate.ts';
import { isPositive, type LengthRange } from '../citedRange.ts';
import { readFNumber } from '../codes/fillerCodes.ts';
import { sameProcess } from '../codes/processCodes.ts';
import { isRotating } from '../iso9606/lengths.ts';
import { BUTT_POSITIONS } from '../iso9606/tables.ts';
import { isIsoFamily, type QualStandard, standardName } from '../standards.ts';
import { type QualifiedRange, type RangeCoverage, rangeLabel, type TestedWeld } from './qualifiedRange.ts';
import { rangeOfQualification } from './rangeOfQualification.ts';
import { requiredIso, requiredLetters } from './requiredPositions.ts';

/** What is left open is not asked for. */
export interface QualificationRequirement {
  /** One standard, or a family of them. */
  standard?: QualStandard | 'ISO' | 'ASME' | 'AWS' | undefined;
  /** In either system; empty for any. */
  process: string;
  weld?: WeldKind | undefined;
  product?: Product | undefined;
  /** Outside. */
  diameter?: number | undefined;
  /** Deposited metal of a butt weld, material of a fillet weld. */
  thickness?: number | undefined;
  /** In any notation: "PF", "3G", "V", "3G+4G", "all". */
  position?: string | undefined;
  /** "FM1", or an F-Number. */
  fillerGroup?: string | undefined;
  /** The backing in the codes of ISO 9606-1, Table 11: "ss nb". */
  backing?: string | undefined;
}

/** Written when it is read: a search of the register leaves most of them unread. */
export type MissingItem = () => Bilingual;

interface Question {
  required: QualificationRequirement;
  /** The required weld, else the tested one. */
  weld: WeldKind;
  tested: TestedWeld;
  coverage: RangeCoverage;
}
type Check = (question: Question) => MissingItem | undefined;

/** What ranges may be off that were multiplied and halved. */
const TOLERANCE = 1e-9;
const inRange = ({ min, max = Number.POSITIVE_INFINITY }: LengthRange, length: number): boolean =>
  length >= min - TOLERANCE && length <= max + TOLERANCE;

const listed = (values: readonly (string | number)[]) => values.join(', ') || '—';

function standardMatches({ standard }: TestedWeld, required: string | undefined): boolean {
  if (!required) return true;
  if (required === 'ISO') return isIsoFamily(standard);
  return standard === ({ ASME: 'ASME-IX', AWS: 'AWS-D1.1' }[required] ?? required);
}

const standard: Check = ({ tested, required }) => {
  if (standardMatches(tested, required.standard)) return undefined;
  const name = standardName(tested.standard);
  return () => ({ tr: `Standart farklı (${name}).`, en: `Different standard (${name}).` });
};

const processMatches = ({ processes }: RangeCoverage, required: string): boolean =>
  required.trim() === '' || processes.some((process) => sameProcess(process, required));

const process: Check = ({ coverage, required }) => {
  if (processMatches(coverage, required.process)) return undefined;
  const range = listed(coverage.processes);
  return () => ({
    tr: `Proses ${required.process} kapsanmıyor (kapsam: ${range}).`,
    en: `Process ${required.process} not qualified (range: ${range}).`,
  });
};

const WELD_MISSING = {
  BW: { tr: 'Alın/oluk kaynağı (BW) kapsanmıyor.', en: 'Butt/groove welds (BW) not qualified.' },
  FW: { tr: 'Köşe kaynağı (FW) kapsanmıyor.', en: 'Fillet welds (FW) not qualified.' },
};

const weldType: Check = ({ coverage, required: { weld } }) =>
  weld === undefined || coverage.weldTypes.includes(weld) ? undefined : () => WELD_MISSING[weld];

/** Where that kind of weld isn't covered, neither is any thickness or position of it: that is one reason, not three. */
const ofCoveredWeld =
  (check: Check): Check =>
  (question) =>
    weldType(question) ? undefined : check(question);

const PLATE_MISSING = {
  tr: 'Plaka kaynağı kapsanmıyor (boru testi D ≤ 25 mm).',
  en: 'Plate welds not qualified (pipe test D ≤ 25 mm).',
};

const plate: Check = ({ coverage, required }) =>
  required.product === 'P' && !coverage.plate ? () => PLATE_MISSING : undefined;

const NO_DIAMETER = { tr: 'Boru çap kapsamı sertifikada yok.', en: 'Pipe diameter range not recorded.' };

const pipe: Check = ({ coverage, required, weld, tested }) => {
  const { product, diameter: D, position = '' } = required;
  if (product !== 'T' || !isPositive(D)) return undefined;
  const { pipeDiameter, rotatingPipeMinD, fixedPipeMinD } = coverage;
  if (pipeDiameter !== null) {
    if (inRange(pipeDiameter, D)) return undefined;
    return () => ({
      tr: `Boru çapı D = ${numText(D, 'tr')} mm kapsam dışında (${rangeLabel(pipeDiameter, 'tr')}).`,
      en: `Pipe diameter D = ${numText(D, 'en')} mm outside range (${rangeLabel(pipeDiameter, 'en')}).`,
    });
  }
  if (rotatingPipeMinD === null || fixedPipeMinD === null) return () => NO_DIAMETER;
  const rotates = position.trim() !== '' && isRotating(requiredIso(position, weld, tested.progression));
  if (D >= (rotates ? rotatingPipeMinD : fixedPipeMinD)) return undefined;
  return () => ({
    tr: `Plaka testi D = ${numText(D, 'tr')} mm boruyu kapsamaz (döner boru PA/PB/PC/PD D ≥ 75 mm, sabit boru D ≥ 500 mm; madde 5.3).`,
    en: `A plate test does not qualify pipe D = ${numText(D, 'en')} mm (rotating PA/PB/PC/PD D ≥ 75 mm, fixed D ≥ 500 mm; clause 5.3).`,
  });
};

const NO_THICKNESS = {
  tr: 'Kalınlık kapsamı hesaplanamadı (sertifikada kalınlık yok).',
  en: 'Thickness range not available (no thickness on certificate).',
};
/** Not from every thickness follows a range: AWS D1.1 knows no groove test on a plate below 10 mm. */
const NO_THICKNESS_RANGE = {
  tr: 'Sertifikadaki kalınlıktan kalınlık kapsamı hesaplanamadı.',
  en: 'No thickness range follows from the thickness on the certificate.',
};

const thickness: Check = ({ coverage, required: { thickness: t }, weld, tested }) => {
  if (!isPositive(t)) return undefined;
  const range = weld === 'FW' ? coverage.filletThickness : coverage.grooveThickness;
  if (range === null) return () => (isPositive(tested.thickness) ? NO_THICKNESS_RANGE : NO_THICKNESS);
  if (inRange(range, t)) return undefined;
  return () => ({
    tr: `Kalınlık ${numText(t, 'tr')} mm kapsam dışında (${rangeLabel(range, 'tr')}).`,
    en: `Thickness ${numText(t, 'en')} mm outside range (${rangeLabel(range, 'en')}).`,
  });
};

/** In pipe up to this diameter ASME IX qualifies grooves in fewer positions. */
const SMALL_PIPE = 610;

function qualifiedPositions({ coverage, required: { product, diameter = 0 }, weld }: Question): readonly string[] {
  if (weld === 'FW') return coverage.filletPositions;
  const { groovePositions, groovePipePositions } = coverage;
  return product === 'T' && diameter <= SMALL_PIPE ? (groovePipePositions ?? groovePositions) : groovePositions;
}

const position: Check = (question) => {
  const { coverage, required, weld, tested } = question;
  const { position: text = '' } = required;
  if (text.trim() === '') return undefined;
  const codes: readonly string[] =
    coverage.posSystem === 'ISO' ? requiredIso(text, weld, tested.progression) : requiredLetters(text);
  if (codes.length === 0)
    return () => ({ tr: `Pozisyon "${text}" tanınmadı.`, en: `Position "${text}" not recognised.` });
  const qualified = qualifiedPositions(question);
  const isCovered = (code: string): boolean =>
    qualified.includes(code) ||
    // A pipe is welded in several positions: 5G is PA, PE and PF, which a test in 6G covers.
    (coverage.system === 'ISO' &&
      weld !== 'FW' &&
      !!BUTT_POSITIONS.get(code)?.every((part) => qualified.includes(part)));
  const lacking = codes.filter((code) => !isCovered(code));
  if (lacking.length === 0) return undefined;
  return () => ({
    tr: `Pozisyon ${listed(lacking)} kapsanmıyor (kapsam: ${listed(qualified)}).`,
    en: `Position ${listed(lacking)} not qualified (range: ${listed(qualified)}).`,
  });
};

const NO_FILLER_GROUP = { tr: 'Dolgu grubu sertifikada yok.', en: 'Filler group not recorded.' };

const filler: Check = ({ coverage, required }) => {
  const group = required.fillerGroup?.trim().toUpperCase() ?? '';
  if (/^FM\d$/.test(group)) {
    const { fillerGroups } = coverage;
    if (fillerGroups === null) return () => NO_FILLER_GROUP;
    if (fillerGroups.includes(group)) return undefined;
    return () => ({
      tr: `Dolgu grubu ${group} kapsanmıyor (kapsam: ${listed(fillerGroups)}).`,
      en: `Filler group ${group} not qualified (range: ${listed(fillerGroups)}).`,
    });
  }
  const f = readFNumber(group);
  if (f === undefined || coverage.fNumbers === null) return undefined;
  const noBacking = backingOf(required) === 'ss nb';
  if (coverage.fNumbers.some((entry) => entry.f === f && !(noBacking && entry.backing === 'with'))) return undefined;
  return () => ({
    tr: `F-No ${f}${noBacking ? ' altlıksız' : ''} kapsanmıyor.`,
    en: `F-No. ${f}${noBacking ? ' without backing' : ''} not qualified.`,
  });
};

const backingOf = ({ backing = '' }: QualificationRequirement) => backing.trim().toLowerCase();

const backing: Check = ({ coverage, required, weld }) => {
  const wanted = backingOf(required);
  const { backing: covered } = coverage;
  if (wanted === '' || covered === null || weld === 'FW' || covered.includes(wanted)) return undefined;
  return () => ({
    tr: `Altlık koşulu "${wanted}" kapsanmıyor (kapsam: ${listed(covered)}).`,
    en: `Backing "${wanted}" not qualified (range: ${listed(covered)}).`,
  });
};

/** In the order in which people read what is missing. */
const CHECKS = [
  standard,
  process,
  weldType,
  plate,
  pipe,
  ofCoveredWeld(thickness),
  ofCoveredWeld(position),
  filler,
  backing,
];

// Thousands of welders and welds have few different tests and jobs: each pair of them is compared once. A job is a
// requirement as JSON.
const comparisons = oncePerVersion(({ tested, coverage }: QualifiedRange) =>
  oncePerText((job): readonly MissingItem[] => {
    const required: QualificationRequirement = JSON.parse(job);
    const question = { required, weld: required.weld ?? tested.weld, tested, coverage };
    return CHECKS.flatMap((check) => check(question) ?? []);
  }),
);

/** Answers what a certificate lacks for the required weld. */
export function missingCoverage(
  required: QualificationRequirement,
): (certificate: QualificationRecord) => readonly MissingItem[] {
  const job = JSON.stringify(required);
  return (certificate) => comparisons(rangeOfQualification(certificate))(job);
}

/** Whether it is one for the process, whatever else it lacks. */
export const coversProcess = (certificate: QualificationRecord, process: string): boolean =>
  processMatches(rangeOfQualification(certificate).coverage, process);
