// Runs the rules that apply and says in words what they found.
import type { Citation } from '#model/citation.ts';
import type { Language } from '#model/language.ts';
import type { Regime } from '#model/wps/wps.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import type { Finding, Messages, WpsRule } from '../wpsRule.ts';
import { ALL_RULES, MESSAGES } from './allRules.ts';

/** The rule's clause under these rules, else the first one it names. */
export const ruleCitation = ({ citations }: WpsRule, regime: Regime): Citation | undefined =>
  citations[regime] ?? Object.values(citations)[0];

/** In the order of the rules. What a check throws reaches the caller. */
export function evaluate(input: WpsRuleInput, rules: readonly WpsRule[] = ALL_RULES): Finding[] {
  return rules.flatMap((rule) => {
    const clause = rule.regimes.includes(input.regime) ? ruleCitation(rule, input.regime) : undefined;
    if (clause === undefined) return [];
    return rule.check(input, clause).map(({ ruleId, citation, ...found }) => ({
      ...found,
      ruleId: ruleId || rule.id,
      citation: citation ?? (() => clause),
    }));
  });
}

const PLACE = /\{(\w+)\}/g;

/** A place without a value stays as it is written. */
export function formatMessage(
  { ruleId, params }: Pick<Finding, 'ruleId' | 'params'>,
  lang: Language = 'tr',
  messages: Messages = MESSAGES,
): string {
  const sentence = messages[ruleId]?.[lang];
  if (sentence === undefined) return ruleId;
  const values = params?.() ?? {};
  return sentence.replace(PLACE, (place, name) => String(values[`${name}_${lang}`] ?? values[name] ?? place));
}
