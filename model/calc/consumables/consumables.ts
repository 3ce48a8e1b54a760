// What a weld of a given section and length uses up.
import { roundUp } from '../roundUp.ts';
import { processDef, STEEL_DENSITY } from './fillerProcesses.ts';

type Size = number | undefined;

/** Fractions run from 0 to 1. What is missing or makes no sense has the default of its process. */
export interface ConsumablesInput {
  /** ISO 4063 number. */
  process: string;
  /** The section of the weld, in mm². */
  area: number;
  /** In m. */
  length: number;
  /** In g/cm³. */
  density: number;
  efficiency?: Size;
  /** The share for tacks, run-on and run-off tabs, repairs and what is lost. */
  waste?: Size;
  /** In mm. */
  electrodeDia?: Size;
  electrodeLen?: Size;
  /** The mass of one covered electrode, in g. */
  electrodeMassG?: Size;
  packKg?: Size;
  /** In kg/h. */
  depositionRate?: Size;
  operatorFactor?: Size;
  /** In L/min. */
  gasFlow?: Size;
  /** The share of gas that flows before and after the arc burns. */
  gasExtra?: Size;
  cylinderM3?: Size;
  /** Flux by wire. */
  fluxRatio?: Size;
  /** Prices per kg, m³, kg and man-hour. */
  priceFiller?: Size;
  priceGas?: Size;
  priceFlux?: Size;
  priceLabor?: Size;
}

export interface ConsumablesCost {
  filler: number;
  gas: number;
  flux: number;
  labor: number;
  total: number;
}

/** Masses in kg, times in hours. */
export interface ConsumablesResult {
  deposit: number;
  filler: number;
  efficiency: number;
  /** Pieces; null for anything but covered electrodes. */
  electrodes: number | null;
  electrodeMassG: number | null;
  packs: number;
  packKg: number;
  gasM3: number;
  cylinders: number;
  flux: number;
  arcHours: number;
  manHours: number;
  kgPerM: number;
  /** Null without a price. */
  cost: ConsumablesCost | null;
}

const isPositive = (value: Size): value is number => value !== undefined && Number.isFinite(value) && value > 0;
const positive = (value: Size, missing: number) => (isPositive(value) ? value : missing);
const notNegative = (value: Size, missing: number) => (value === 0 ? 0 : positive(value, missing));
const share = (value: Size, missing: number) => (isPositive(value) && value <= 1 ? value : missing);

/** How much heavier the covering makes an electrode than its core wire is. */
const COVERING = 1.35;

/** The mass of the core wire, from its diameter and length in mm. */
export const electrodeCoreMassG = (dia: number, length: number, density = STEEL_DENSITY): number =>
  (density * Math.PI * dia ** 2 * length) / 4 / 1000;

/** Null without a section, a length or a density. */
export function computeConsumables(input: ConsumablesInput): ConsumablesResult | null {
  const { area, length, density } = input;
  if (![area, length, density].every(isPositive)) return null;
  const process = processDef(input.process);
  const efficiency = share(input.efficiency, process.efficiency);
  const deposit = (area * length * density) / 1000;
  const filler = (deposit / efficiency) * (1 + notNegative(input.waste, 0.1));

  const core = electrodeCoreMassG(positive(input.electrodeDia, 3.2), positive(input.electrodeLen, 350), density);
  const electrodeMassG = process.form === 'electrode' ? positive(input.electrodeMassG, core * COVERING) : null;
  const packKg = positive(input.packKg, process.packKg);

  // What is deposited takes the arc's time, not what is lost on the way.
  const arcHours = deposit / positive(input.depositionRate, process.rate);
  const manHours = arcHours / share(input.operatorFactor, process.operatorFactor);
  const flow = notNegative(input.gasFlow, process.gasFlow);
  const gasM3 = (flow * arcHours * 60 * (1 + notNegative(input.gasExtra, 0.1))) / 1000;
  const flux = process.form === 'sawWire' ? filler * positive(input.fluxRatio, 1.2) : 0;
  return {
    deposit,
    filler,
    efficiency,
    electrodes: electrodeMassG && Math.ceil((filler * 1000) / electrodeMassG),
    electrodeMassG,
    packs: roundUp(filler / packKg),
    packKg,
    gasM3,
    cylinders: roundUp(gasM3 / positive(input.cylinderM3, 10)),
    flux,
    arcHours,
    manHours,
    kgPerM: deposit / length,
    cost: costOf(input, { filler, gasM3, flux, manHours }),
  };
}

type Amounts = Pick<ConsumablesResult, 'filler' | 'gasM3' | 'flux' | 'manHours'>;

function costOf(prices: ConsumablesInput, { filler, gasM3, flux, manHours }: Amounts): ConsumablesCost | null {
  const { priceFiller, priceGas, priceFlux, priceLabor } = prices;
  if (![priceFiller, priceGas, priceFlux, priceLabor].some(isPositive)) return null;
  const cost = {
    filler: filler * positive(priceFiller, 0),
    gas: gasM3 * positive(priceGas, 0),
    flux: flux * positive(priceFlux, 0),
    labor: manHours * positive(priceLabor, 0),
  };
  return { ...cost, total: cost.filler + cost.gas + cost.flux + cost.labor };
}
