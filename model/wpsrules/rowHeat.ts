// The heat input of a pass as the rules compare it.
import { MM_PER_INCH } from '#model/lengths.ts';
import { numText } from '#model/rounding.ts';
import { heatInputRange, measuredArcEnergy, regimeK } from '#model/wps/arcEnergy.ts';
import { heatSpan } from '#model/wps/heatInput.ts';
import { type NumberRange, rangeMiddle, rangeStart } from '#model/wps/typedNumbers.ts';
import type { RuleRow, WpsRuleInput } from './ruleInput.ts';
import { inWords } from './wpsRule.ts';

type Rules = Pick<WpsRuleInput, 'regime' | 'imperial'>;

/** In kJ/mm, or kJ/in where the input is imperial. A measured energy counts before current, voltage and travel. */
export function rowHeat({ regime, imperial }: Rules, row: RuleRow): NumberRange | null {
  const { process, current, voltage, travel, efficiency } = row;
  const measured = measuredArcEnergy({
    energyJ: rangeMiddle(row.arcEnergyJ),
    powerW: rangeMiddle(row.arcPowerW),
    timeS: rangeMiddle(row.timeSec),
    length: rangeMiddle(row.lengthMm),
  });
  if (measured === null) return heatInputRange(regime, process, current, voltage, travel, efficiency, imperial);
  const heat = regimeK(regime, process, rangeStart(efficiency)) * measured;
  return { min: heat, max: heat };
}

export const pqrHeatFromRows = (rules: Rules, rows: readonly RuleRow[]): NumberRange | null =>
  heatSpan(rows.map((row) => rowHeat(rules, row)));

/** What a written heat input may be off: its last digits are hundredths of kJ/mm. */
const HEAT_ROUNDING = 0.005;
/**
 * What a written travel speed (mm/min) may be off: it has tenths of cm/min, and hundredths of in/min when the drawing
 * is back in inches.
 */
const TRAVEL_ROUNDING = 0.5 + 0.005 * MM_PER_INCH;

/** Whether a pass was welded hotter than its test. What only rounding adds is no excess. */
export function isHotter({ imperial }: Rules, { travel }: RuleRow, heat: number, tested: number): boolean {
  const speed = (rangeStart(travel) || Infinity) * (imperial ? MM_PER_INCH : 10);
  return heat / (1 + TRAVEL_ROUNDING / speed) - tested > HEAT_ROUNDING * (imperial ? MM_PER_INCH : 1);
}

export const heatUnit = (imperial: boolean) => (imperial ? 'kJ/in' : 'kJ/mm');

export const heatParams = <Name extends string>(name: Name, heat: number, imperial: boolean) =>
  inWords(name, (lang) => `${numText(heat, lang, 3)} ${heatUnit(imperial)}`);
