// What the rules read: a welding procedure or a test weld, with the values that qualify it.
import { MM_PER_INCH } from '#model/lengths.ts';
import { isFiniteNumber, textOf } from '#model/read.ts';
import type { PqrRefSection } from '#model/wps/emptySections.ts';
import type { ThermalConditions } from '#model/wps/pqrFromWps.ts';
import { scaleNumbersInText } from '#model/wps/typedNumbers.ts';
import type { Regime, WpsQualification, WpsRecord } from '#model/wps/wps.ts';

/** Texts as they were typed, single values or ranges. Lengths and speeds are in the input's units, temperatures in °C. */
export interface RuleRow {
  /** The id of the procedure's row; "pass-3" for a pass of a test weld. */
  id: string;
  pass?: number;
  layer: string;
  process: string;
  filler: string;
  wireDia: string;
  polarity: string;
  transfer: string;
  /** m/min or in/min */
  wireSpeed: string;
  current: string;
  voltage: string;
  /** cm/min or in/min */
  travel: string;
  efficiency: string;
  preheat: string;
  interpass: string;
  gas?: string;
  arcEnergyJ?: string;
  arcPowerW?: string;
  /** Despite its name in inches where the input is imperial. */
  lengthMm?: string;
  timeSec?: string;
}

interface RuleMaterial {
  id: string;
  designation: string;
  group: string;
  thickness: string;
  diameter: string;
}

type WpsJoint = WpsRecord['joint'];
export interface RuleJoint extends Omit<WpsJoint, 'rootGouging'> {
  /** Always in mm. */
  throatMm?: number;
  electrodes?: Electrodes;
  backingGas?: string;
  /** Production positions that the test is to cover. */
  requiredPositions?: readonly string[];
}
export type Electrodes = 'single' | 'multiple';

export const PWHT_IDS = [
  'none',
  'below-lower',
  'above-upper',
  'above-upper-then-below',
  'between',
  'specified-range',
] as const;
export type PwhtCondition = (typeof PWHT_IDS)[number];

/** The tested values; each only when it is known. Temperatures in °C, heat input in kJ/mm or kJ/in. */
export interface PqrValues {
  process?: string;
  /** Several are joined by " / ": see `testedPolarities`. */
  polarity?: string;
  heatInputMin?: number;
  heatInputMax?: number;
  /** The rules under which it was written, where they may be other ones by now. */
  heatBasis?: PqrRefSection['heatBasis'];
  preheat?: number;
  interpass?: number;
  pwht?: { applied: boolean; condition?: PwhtCondition; temperature?: number };
  filler?: string;
  fNo?: number;
  /** All of them where the test was welded with several, as a GTAW root with SMAW over it. */
  fNos?: readonly number[];
  aNo?: number;
  thickness?: number;
  /** Where the parts of the test piece were unequal: all of them, with the first. */
  thicknesses?: number[];
  diameter?: number;
  groupA?: string;
  groupB?: string;
  gas?: string;
  backingGas?: string;
  transfer?: string;
  backing?: boolean;
  layers?: 'single' | 'multi';
  electrodes?: Electrodes;
  rows?: readonly RuleRow[];
}

export interface WpsRuleInput extends Omit<WpsQualification, 'pwht'> {
  regime: Regime;
  /** Lengths are in inches. */
  imperial: boolean;
  joint: RuleJoint;
  rows: readonly RuleRow[];
  materials: readonly RuleMaterial[];
  /** Id of the material whose thickness alone counts, as on a branch connection. */
  governing?: string;
  thermal?: ThermalConditions;
  /** What the procedure asks, in °C, of the passes that state no temperatures of their own. */
  asked?: Partial<Record<'preheat' | 'interpass', string>>;
  /** The passes are those of the qualification test itself: what is asked of later welds is no value of theirs. */
  isTest?: boolean;
  /** The input describes the test of a welder, not of a procedure. */
  welderQualification?: boolean;
  aws?: {
    pqrRows?: readonly RuleRow[];
    /** Steel category of Table 5.11. */
    category?: string;
    grooveDepth?: number;
    squareNoBackgouge?: boolean;
  };
  pqr?: PqrValues;
  filler?: { designation?: string; fNo?: number; aNo?: number };
}

const MEASURED = ['gas', 'arcEnergyJ', 'arcPowerW', 'lengthMm', 'timeSec'] as const;

/** Rows come from files of any age: what is missing or no text counts as empty. */
export function rowFromWps(stored: Partial<RuleRow>, imperial = false): RuleRow {
  const row: RuleRow = {
    id: textOf(stored.id),
    layer: textOf(stored.layer),
    process: textOf(stored.process),
    filler: textOf(stored.filler),
    wireDia: textOf(stored.wireDia),
    polarity: textOf(stored.polarity),
    transfer: textOf(stored.transfer),
    wireSpeed: textOf(stored.wireSpeed),
    current: textOf(stored.current),
    voltage: textOf(stored.voltage),
    travel: textOf(stored.travel),
    efficiency: textOf(stored.efficiency),
    preheat: textOf(stored.preheat),
    interpass: textOf(stored.interpass),
  };
  if (isFiniteNumber(stored.pass)) row.pass = stored.pass;
  for (const name of MEASURED) {
    const measured = textOf(stored[name]);
    if (measured !== '') row[name] = measured;
  }
  // So exact that the heat input agrees with the one that the tested values were written from.
  if (imperial && row.lengthMm) row.lengthMm = scaleNumbersInText(row.lengthMm, 1 / MM_PER_INCH, 9);
  return row;
}

const EMPTY_JOINT: RuleJoint = {
  type: '',
  weldType: '',
  position: '',
  layers: null,
  sides: null,
  penetration: null,
  backing: null,
};

interface GivenInput extends Partial<Omit<WpsRuleInput, 'joint' | 'materials'>> {
  regime: Regime;
  rows: readonly RuleRow[];
  joint?: Partial<RuleJoint>;
  materials?: readonly Partial<RuleMaterial>[];
}

/** What is not given is unknown. */
export const fromRows = ({ joint, materials = [], ...given }: GivenInput): WpsRuleInput => ({
  imperial: false,
  ...given,
  joint: { ...EMPTY_JOINT, ...joint },
  materials: materials.map((material, at) => ({
    id: `m${at + 1}`,
    designation: '',
    group: '',
    thickness: '',
    diameter: '',
    ...material,
  })),
});
