// One certificate of a welder or welding operator: the test weld, as the standard it was made under writes it.
import { optionalAttachment } from '#model/archive/attachmentRef.ts';
import { isRecord } from '#model/read.ts';
import {
  codeOr,
  day,
  type Factory,
  flagOr,
  idBy,
  list,
  numeric,
  optional,
  optionalText,
  type Reader,
  type RecordOf,
  record,
  text,
  textOr,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import { type ContinuityEntry, continuityEntry, type RevalidationMethod } from './continuity.ts';
import type { QualStandard } from './standards.ts';

/** Plate or pipe. */
export type Product = 'P' | 'T';
/** Butt (groove) or fillet weld. */
export type WeldKind = 'BW' | 'FW';
export type Progression = 'up' | 'down';

const maybeCode = <Value extends string>() => optionalText as Reader<Value | undefined>;
const maybeFlag = optional(flagOr(false));

const manualRange = record({
  thicknessMin: numeric,
  /** Null or none: no upper limit. */
  thicknessMax: (stored) => (stored === null ? null : numeric(stored)),
  diameterMin: numeric,
  positions: optionalText,
});
/** In mm. */
export interface ManualRange extends RecordOf<typeof manualRange> {}

export const certificate = record({
  id: idBy(() => uid('q')),
  standard: codeOr<QualStandard>('ISO9606-1'),
  certNo: text,
  examiner: text,
  /** The day of the test weld. */
  testDate: day,
  /** ISO 4063 number ("141") in the ISO family, AWS name ("GTAW") under ASME IX and AWS D1.1. */
  process: textOr('135'),
  product: codeOr<Product>('P'),
  weld: codeOr<WeldKind>('BW'),
  /** The position of ISO 6947 ("PF", "H-L045") or ASME and AWS ("6G"); several are joined with "+". */
  position: textOr('PA'),
  revalidation: codeOr<RevalidationMethod>('b'),
  /** Earliest first. */
  continuity: list<ContinuityEntry>(continuityEntry),

  /** Examining body. */
  body: optionalText,
  issueDate: optional(day),
  wps: optionalText,
  /** The tests that were made, in free words. */
  tests: optionalText,
  notes: optionalText,
  /** "1.1", "P-No.1". */
  materialGroup: optionalText,
  /** "FM1" to "FM6", or an F-Number. */
  fillerGroup: optionalText,
  /** Letters of the covering or the wire type, in capitals. */
  fillerType: optionalText,
  filler: optionalText,
  shieldingGas: optionalText,
  /** How the metal went over, in free words. */
  transfer: optionalText,
  auxiliaries: optionalText,
  /** The thickness of the material, in mm. Like the two below it counts only above 0. */
  thickness: numeric,
  /** The thickness of the deposited metal, in mm. */
  deposit: numeric,
  /** Outside, in mm. */
  diameter: numeric,
  /** Code of ISO 9606-1, Table 11: "ss nb". */
  backing: optionalText,
  /** Single or multi-layer, of fillet tests in the ISO family. */
  layerTechnique: maybeCode<'sl' | 'ml'>(),
  /** Number of layers, under ASME IX and AWS D1.1. */
  layers: numeric,
  progression: maybeCode<Progression>(),
  /** A butt test under ISO 9606-1 had a fillet test piece, too. */
  supplementaryFillet: maybeFlag,
  /** Entered by hand where it is not computed. */
  manualRange: (stored): ManualRange | undefined => (isRecord(stored) ? manualRange(stored) : undefined),
  attachment: optionalAttachment,
  /** Where the certificate lay before files could be attached: a path or a link. */
  document: optionalText,
  /** Revoked or suspended. */
  suspended: maybeFlag,
  suspendReason: optionalText,
});
export interface QualificationRecord extends RecordOf<typeof certificate> {}
export const emptyQualification: Factory<QualificationRecord> = certificate.make;
