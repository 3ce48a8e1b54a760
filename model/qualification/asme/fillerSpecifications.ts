// The AWS specification of a steel filler, by the form of its classification.

/** What a submerged-arc flux puts before its wire: "F7A2-" in F7A2-EM12K. */
export const FLUX = 'F\\d{1,2}[AP]\\d{1,2}Z?-';

// Covered electrodes are read by coveredElectrode.ts. The first pattern that fits decides.
// biome-ignore format: one line is one pattern
const PATTERNS: readonly [specification: string, pattern: RegExp][] = [
  ['SFA-5.18', /^(ER70S|E70C)-/],
  ['SFA-5.28', /^(ER\d{2,3}S|E\d{2,3}C)-/],
  // Four digits that begin with 1, 4 or 5 are an aluminium wire.
  ['SFA-5.9',  /^E[RCQ](?![145]\d{3})\d{3,4}[A-Z]*$/],
  ['SFA-5.9',  /^ER\d\d-\d{1,2}(-\d)?[A-Z]*$/],
  ['SFA-5.22', /^(E\d{3,4}[A-Z]*T\d-\d|R\d{3}[A-Z]*T1-5)$/],
  ['SFA-5.20', /^E\d[01]T-(\d{1,2}|G)/],
  ['SFA-5.29', /^E\d{1,2}[01]T\d{1,2}-/],
  ['SFA-5.17', RegExp(`^(${FLUX})?(E[LMH]\\d{1,2}K?|EC\\d)(-H\\d+)?$`)],
  ['SFA-5.25', /^(FES\d\d-.+|EWT\d|E[LMH]\d{1,2}K?-EW)$/],
  ['SFA-5.26', /^EG\d\d[ST]-?\d/],
  // EWCX is tungsten carbide.
  ['SFA-5.23', RegExp(`^(${FLUX})?EC?(A\\d|B\\d{1,2}[A-Z]?|NI\\d|F\\d|M\\d|W(?!CX)|G)[A-Z0-9]*(-[A-Z0-9]+)?(-H\\d+)?$`)],
  ['SFA-5.2',  /^R\d{2,3}(-G)?$/],
  ['SFA-5.39', /^T\d{2,3}T\d{1,2}-/],
  ['SFA-5.34', /^ENI[A-Z]*\d*T\d-\d/],
];

/** The specification of a classification in upper case, without blanks. */
export const specificationOf = (classification: string): string | undefined =>
  PATTERNS.find(([, pattern]) => pattern.test(classification))?.[0];
