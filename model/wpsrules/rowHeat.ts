// The heat input of a pass as the rules compare it.
import { numText } from '../rounding.ts';
import { heatInputRange, measuredArcEnergy, regimeK } from '../wps/arcEnergy.ts';
import { heatSpan } from '../wps/heatInput.ts';
import { type NumberRange, numValue, parseNumber } from '../wps/typedNumbers.ts';
import type { RuleRow, WpsRuleInput } from './ruleInput.ts';
import { inWords } from './wpsRule.ts';

type Rules = Pick<WpsRuleInput, 'regime' | 'imperial'>;

/** In kJ/mm, or kJ/in where the input is imperial. A measured energy counts before current, voltage and travel. */
export function rowHeat({ regime, imperial }: Rules, row: RuleRow): NumberRange | null {
  const { process, current, voltage, travel, efficiency } = row;
  const measured = measuredArcEnergy({
    energyJ: numValue(row.arcEnergyJ),
    powerW: numValue(row.arcPowerW),
    timeS: numValue(row.timeSec),
    length: numValue(row.lengthMm),
  });
  if (measured === null) return heatInputRange(regime, process, current, voltage, travel, efficiency, imperial);
  const heat = regimeK(regime, process, parseNumber(efficiency)) * measured;
  return { min: heat, max: heat };
}

export const pqrHeatFromRows = (rules: Rules, rows: readonly RuleRow[]): NumberRange | null =>
  heatSpan(rows.map((row) => rowHeat(rules, row)));

export const heatUnit = (imperial: boolean) => (imperial ? 'kJ/in' : 'kJ/mm');

export const heatParams = <Name extends string>(name: Name, heat: number, imperial: boolean) =>
  inWords(name, (lang) => `${numText(heat, lang, 3)} ${heatUnit(imperial)}`);
