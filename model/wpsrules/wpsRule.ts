// What a rule is, and what it finds. The engine knows no rule by name.
import type { Citation } from '#model/citation.ts';
import type { Bilingual, Language } from '#model/language.ts';
import type { Regime } from '#model/wps/wps.ts';
import type { RuleRow, WpsRuleInput } from './ruleInput.ts';

export type Severity = 'info' | 'warning' | 'error';

/** Fills the places of a message: {value} takes value_tr or value_en, else value. */
export type MessageParams = Readonly<Record<string, string | number>>;

/** What a check gives. Texts and worked citations are written only for what is shown, so both are functions. */
export interface RuleFinding {
  /** Key of the message; that of the rule when missing. */
  ruleId?: string;
  severity: Severity;
  /** The field of the form that it belongs to: "joint.type", "rows.travel". */
  field: string;
  rowId?: string;
  passNumber?: number;
  params?: () => MessageParams;
  /** The clause that decided; that of the rule when missing. Where it names the pass, it names the given ones instead. */
  citation?: (passes?: string) => Citation;
}

export interface Finding extends RuleFinding {
  ruleId: string;
  citation: (passes?: string) => Citation;
}

export interface WpsRule {
  id: string;
  regimes: readonly Regime[];
  /** The clause that decides. */
  citations: Readonly<Partial<Record<Regime, Citation>>>;
  /** Pure. It is handed the clause of the input's regime. */
  check: (input: WpsRuleInput, citation: Citation) => RuleFinding[];
}

/** The sentences of the findings, by their ids. */
export type Messages = Readonly<Record<string, Bilingual>>;

/** A text that differs by language, for the place {name} of a message: name_tr and name_en. */
export const inWords = <Name extends string>(name: Name, write: (lang: Language) => string) =>
  ({ [`${name}_tr`]: write('tr'), [`${name}_en`]: write('en') }) as Record<`${Name}_${Language}`, string>;

/** The members by which a finding belongs to a row. */
export const atRow = ({ id, pass }: RuleRow) => ({ rowId: id, passNumber: pass });

/** How messages name a row. */
export const passLabel = ({ pass, layer }: RuleRow): string | number => pass ?? layer;
