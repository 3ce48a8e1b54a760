import { ruleSetLabel } from '#model/tank/record/ruleSetLabel.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** The standard by which the plan is made, and for what. */
export function RuleSet({ tank }: { tank: TankDefinition }) {
  const text = useTexts(TEXTS).rules;
  return `${ruleSetLabel(tank, useLanguage())} · ${text.activeOnly}`;
}
