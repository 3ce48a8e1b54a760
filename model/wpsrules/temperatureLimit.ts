// The one check of the preheat and interpass temperatures of the passes against the recorded value and its tolerance.
import type { Citation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import { roundTo } from '#model/rounding.ts';
import { tempDeltaText, tempText, toFahrenheit } from '#model/temperatures.ts';
import { parsePair } from '#model/wps/typedNumbers.ts';
import type { RuleRow, WpsRuleInput } from './ruleInput.ts';
import { tdp, tp } from './temperatureParams.ts';
import { atRow, passLabel, type RuleFinding } from './wpsRule.ts';

export interface TemperatureLimit {
  /** A preheat may fall below the recorded minimum by the tolerance, an interpass temperature rise above the maximum. */
  of: 'preheat' | 'interpass';
  /** °C. Without it there is nothing to check. */
  recorded: number | undefined;
  /** °C, as a difference. */
  tolerance: (row: RuleRow) => number;
  /** An error beyond the tolerance, a warning within it. */
  ruleIds: { error: string; warning: string };
  citation: (row: RuleRow, texts: (lang: Language) => TemperatureTexts) => Citation;
}

/** With their units, for the sentence of a citation. */
export interface TemperatureTexts {
  pass: string | number;
  value: string;
  recorded: string;
  tolerance: string;
  limit: string;
}

/** Inch drawings take whole °F and store °C with one decimal, so only whole °F can be compared. */
export const comparableTemperature = (celsius: number, imperial: boolean): number =>
  imperial ? Math.round(toFahrenheit(celsius)) : celsius;

export function temperatureFindings(
  { rows, asked, imperial, isTest }: WpsRuleInput,
  limit: TemperatureLimit,
): RuleFinding[] {
  const { of, recorded, ruleIds } = limit;
  if (recorded === undefined) return [];
  const [end, sign, name] = of === 'preheat' ? ([0, -1, 'min'] as const) : ([1, 1, 'max'] as const);
  const asks = parsePair(asked?.[of])?.[end];
  const hasOwn = (row: RuleRow) => !!row[of]?.trim();
  // After a test weld every pass has its own, and what the procedure asks has to be covered all the same.
  const asking = rows.every(hasOwn) ? rows : rows.filter((row) => !hasOwn(row));
  const following = isTest ? [] : asking;
  const stated = [
    ...rows.filter(hasOwn).map((row) => ({ row, isOwn: true, value: parsePair(row[of])?.[end] })),
    ...following.map((row) => ({ row, isOwn: false, value: asks })),
  ];
  return stated.flatMap(({ row, isOwn, value }) => {
    if (value === undefined) return [];
    const beyond = (allowed: number) =>
      roundTo((comparableTemperature(value, imperial) - comparableTemperature(allowed, imperial)) * sign, 6);
    const tolerance = limit.tolerance(row);
    const outermost = recorded + sign * tolerance;
    const severity = beyond(recorded) > (imperial ? Math.round(tolerance * 1.8) : tolerance) ? 'error' : 'warning';
    // Within the tolerance a pass only has to follow the procedure, which may ask for something else than was tested.
    const bound = severity === 'error' ? recorded : (asks ?? recorded);
    if (beyond(bound) <= 0) return [];
    return {
      ruleId: ruleIds[severity],
      severity,
      ...(isOwn ? { field: `rows.${of}`, ...atRow(row) } : { field: `thermal.${of}`, passNumber: row.pass }),
      params: () => ({
        pass: passLabel(row),
        ...tp('value', value, imperial),
        ...tp(name, bound, imperial),
        ...tdp('tol', tolerance, imperial),
        ...tp('limit', outermost, imperial),
      }),
      citation: (passes) =>
        limit.citation(row, (lang) => ({
          pass: passes ?? passLabel(row),
          value: tempText(value, imperial, lang),
          recorded: tempText(recorded, imperial, lang),
          tolerance: tempDeltaText(tolerance, imperial, lang),
          limit: tempText(outermost, imperial, lang),
        })),
    } satisfies RuleFinding;
  });
}
