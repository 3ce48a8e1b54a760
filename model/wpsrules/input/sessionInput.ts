// What the rules read of a test weld: its passes are the rows.
import type { FieldPass } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { travelText } from '#model/field/passFigures.ts';
import { elapsedMs } from '#model/field/passTimer.ts';
import { isInch } from '#model/lengths.ts';
import { withoutMissing } from '#model/read.ts';
import { numberFromText } from '#model/typedNumber.ts';
import { materialParts, type ThermalConditions } from '#model/wps/pqrFromWps.ts';
import { fromRows, type RuleRow, rowFromWps, type WpsRuleInput } from '../ruleInput.ts';
import { qualificationOptions } from './wpsInput.ts';

/**
 * `passFindings` finds the findings of a pass by this same id, so both sides must go on calling
 * this function. It takes the number of the pass, not its place in the list.
 */
export const passRowId = (pass: number): string => `pass-${pass}`;

/**
 * `now` is taken once for all passes, so every timer is read at the same moment.
 */
export const sessionRows = (session: FieldSession, now = Date.now()): RuleRow[] =>
  session.passes.map((pass) => rowOfPass(session, pass, now));

function rowOfPass(session: FieldSession, pass: FieldPass, now: number): RuleRow {
  // These three are taken out because the row holds them in another form; the other values go on
  // as typed.
  const { number, layerIdx, timer, ...values } = pass;
  const elapsed = elapsedMs(timer, now);
  // What follows the spread replaces the typed values, `travel` among them. `layerIdx` counts from
  // 0, so 0 becomes layer "1"; without it the pass number names the layer.
  return rowFromWps({
    ...values,
    id: passRowId(number),
    pass: number,
    layer: String(layerIdx === undefined ? number : layerIdx + 1),
    travel: travelText(session, pass, now),
    lengthMm: values.lengthMm.trim(),
    arcEnergyJ: values.arcEnergyJ.trim(),
    arcPowerW: values.arcPowerW.trim(),
    timeSec: elapsed > 0 ? String(Math.round(elapsed / 1000)) : '',
  });
}

export function sessionInput(session: FieldSession): WpsRuleInput {
  const { standard, units, header, qualification } = session;
  const thermal: ThermalConditions = withoutMissing({
    preheatMin: numberFromText(header.preheatMin) ?? undefined,
    interpassMax: numberFromText(header.interpassMax) ?? undefined,
  });
  // Without any limit this is undefined, not an empty object that would pass for stated
  // conditions.
  const known = Object.keys(thermal).length > 0 ? thermal : undefined;
  // The qualification must come last: with a ticked heat treatment it brings a `thermal` of its
  // own, which repeats the known limits and has to replace the one above.
  return fromRows({
    regime: standard,
    imperial: isInch(units),
    rows: sessionRows(session),
    joint: { type: header.jointType, position: header.position },
    materials: materialParts({
      designation: header.material,
      group: header.group,
      thickness: header.thicknessMm,
      diameter: header.diameter,
    }),
    thermal: known,
    ...qualificationOptions(qualification, known),
  });
}
