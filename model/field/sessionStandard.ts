// Another set of rules for a test weld brings other units.
import type { Regime } from '#model/wps/wps.ts';
import { type Conversion, convertTyped, LENGTH, TRAVEL, WIRE_SPEED } from '#model/wps/wpsUnits.ts';
import { defaultUnits, type FieldSession } from './fieldSession.ts';

/** The length of a weld is measured with a tape. */
const WELD_LENGTH: Conversion = { ...LENGTH, inchDecimals: 2, metricDecimals: 0 };

export function changeSessionStandard(session: FieldSession, standard: Regime): FieldSession {
  const units = defaultUnits(standard);
  const convert = (text: string, conversion: Conversion) => convertTyped(text, conversion, session.units, units);
  const { header, passes } = session;
  return {
    ...session,
    standard,
    units,
    header: {
      ...header,
      thicknessMm: convert(header.thicknessMm, LENGTH),
      diameter: convert(header.diameter, LENGTH),
    },
    passes: passes.map((pass) => ({
      ...pass,
      wireDia: convert(pass.wireDia, LENGTH),
      lengthMm: convert(pass.lengthMm, WELD_LENGTH),
      travel: convert(pass.travel, TRAVEL),
      wireSpeed: convert(pass.wireSpeed, WIRE_SPEED),
    })),
  };
}
