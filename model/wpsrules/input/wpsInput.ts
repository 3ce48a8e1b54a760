// What the rules read of a drawing's procedure, with the values of its qualification test.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { normalizeQualification } from '#model/field/fieldSession.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { isInch, withoutFractions } from '#model/lengths.ts';
import { requiredIso, splitPositions } from '#model/qualification/coverage/requiredPositions.ts';
import { textOf, withoutMissing } from '#model/read.ts';
import { numberFromText } from '#model/typedNumber.ts';
import { isPqrForm } from '#model/wps/formTemplates.ts';
import { materialParts, type ThermalConditions, thermalFromWps } from '#model/wps/pqrFromWps.ts';
import type { Regime, WpsQualification, WpsRecord } from '#model/wps/wps.ts';
import { pqrHeatFromRows } from '../rowHeat.ts';
import { fromRows, type PqrValues, type RuleJoint, type RuleRow, rowFromWps, type WpsRuleInput } from '../ruleInput.ts';
import { inMm, isFilletJoint } from '../testPiece.ts';
import { groupNumber, pqrFromWps } from './pqrValues.ts';

/** Members that replace those of the procedure. */
interface Extra extends Partial<WpsRuleInput> {
  /** The passes of the test weld that is linked to the drawing. */
  pqrSessionRows?: readonly RuleRow[];
}

export const fromWps = (doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>, extra?: Extra): WpsRuleInput =>
  fromWpsData(doc.wps, regimeFor(doc), isInch(doc.settings.units), { governing: governingPipe(doc)?.id, ...extra });

export function fromWpsData(
  wps: WpsRecord,
  regime: Regime,
  imperial: boolean,
  { pqrSessionRows, pqr, thermal = thermalFromWps(wps), ...extra }: Extra = {},
): WpsRuleInput {
  const gas = wps.gas?.shielding.trim();
  // Messages name a row by its layer, so one without a name has its place.
  const rows = wps.rows.map((row, at) => rowFromWps({ ...row, layer: row.layer || `${at + 1}` }, imperial));
  const input = fromRows({
    regime,
    imperial,
    rows: gas ? rows.map((row) => (row.gas === undefined ? { ...row, gas } : row)) : rows,
    joint: { ...jointOf(wps, imperial), ...positionsOf(wps, regime) },
    materials: wps.materials.flatMap(({ id, designation, group, thickness, diameter }) =>
      materialParts({ id, designation, group, thickness, diameter }),
    ),
    filler: fillerOf(wps),
    thermal,
    ...(wps.thermal && { asked: { preheat: wps.thermal.preheatMin, interpass: wps.thermal.interpassMax } }),
    ...(isPqrForm(wps.header) && { isTest: true }),
    ...qualificationOptions(wps.qualification, thermal),
    ...extra,
  });
  return { ...input, ...withPqr(input, pqr ?? pqrFromWps(wps, regime), pqrSessionRows) };
}

function jointOf({ joint, size, technique, gas }: WpsRecord, imperial: boolean): RuleJoint {
  const { type, weldType, position, layers, sides, penetration, backing } = joint;
  const throat = numberFromText(imperial ? withoutFractions(size.a) : size.a);
  const electrodes = technique?.electrodes;
  return withoutMissing({
    ...{ type, weldType, position, layers, sides, penetration, backing },
    throatMm: throat ? inMm(throat, imperial) : undefined,
    electrodes: electrodes === 'multi' ? ('multiple' as const) : (electrodes ?? undefined),
    backingGas: gas?.backing.trim() || undefined,
  });
}

/**
 * Where the PQR names the position of its test piece, the procedure's own ones are to be covered by that. ASME IX
 * qualifies a procedure for all positions at once. Tests in two positions may cover all others.
 */
function positionsOf({ joint, pqrRef }: WpsRecord, regime: Regime): Partial<RuleJoint> {
  const [position, ...others] = splitPositions(textOf(pqrRef?.position));
  if (position === undefined || others.length > 0 || joint.position.trim() === '' || regime === 'ASME') return {};
  if (regime === 'AWS') return { position, requiredPositions: splitPositions(joint.position) };
  return { position, requiredPositions: requiredIso(joint.position, isFilletJoint({ joint }) ? 'FW' : 'BW') };
}

function fillerOf({ filler }: WpsRecord): WpsRuleInput['filler'] {
  const { designation = '', fNo = '', aNo = '' } = filler ?? {};
  if ((designation + fNo + aNo).trim() === '') return undefined;
  return { designation: designation.trim() || undefined, fNo: groupNumber(fNo), aNo: groupNumber(aNo) };
}

/** The chosen conditions. A heat treatment that is only ticked there counts as one. */
export function qualificationOptions(
  conditions: WpsQualification | undefined,
  thermal: ThermalConditions | undefined,
): Partial<WpsRuleInput> {
  const { pwht, ...chosen } = normalizeQualification(conditions) ?? {};
  return pwht && !thermal?.pwht ? { ...chosen, thermal: { ...thermal, pwht: { applied: true } } } : chosen;
}

/** What the tested values add to the input. The measured passes of a test weld stand in for rows that the PQR lacks. */
function withPqr(
  input: WpsRuleInput,
  pqr: PqrValues | undefined,
  sessionRows: readonly RuleRow[] = [],
): Partial<WpsRuleInput> {
  const rows = pqr?.rows?.length ? pqr.rows : sessionRows;
  if (pqr === undefined && rows.length === 0) return {};
  const { heatInputMin, heatInputMax } = pqr ?? {};
  const isStated = heatInputMin !== undefined && heatInputMax !== undefined;
  const heat = isStated ? null : pqrHeatFromRows(input, rows);
  const tested: PqrValues = withoutMissing({
    ...pqr,
    rows: rows.length > 0 ? rows : undefined,
    heatInputMin: heatInputMin ?? heat?.min,
    heatInputMax: heatInputMax ?? heat?.max,
  });
  const thermal = withoutMissing({
    ...input.thermal,
    preheatMin: input.thermal?.preheatMin ?? tested.preheat,
    interpassMax: input.thermal?.interpassMax ?? tested.interpass,
  });
  return {
    pqr: tested,
    ...(Object.keys(thermal).length > 0 && { thermal }),
    ...(rows.length > 0 && !input.aws?.pqrRows?.length && { aws: { ...input.aws, pqrRows: rows } }),
  };
}
