// How the printed report writes what was entered.
import { inLanguage, type Language } from '#model/language.ts';
import { typedText } from '#model/rounding.ts';
import type { CheckDef, Values, Verdict } from '../check/standardDef.ts';
import type { EffectiveVerdict } from './verdicts.ts';

/** "Et kalınlığı: 8,2 mm" for every value that was entered. One with another unit, as 0.28", keeps that alone. */
export const measText = ({ inputs }: Pick<CheckDef, 'inputs'>, values: Values, lang: Language): string[] =>
  inputs.flatMap(({ id, label, kind, options, unit }) => {
    const typed = values[id];
    if (!typed) return [];
    const value = kind === 'num' ? typedText(typed, lang) : typed;
    const chosen = options?.find((option) => option.id === value);
    const isBare = /\d\s*$/.test(value);
    const text = chosen ? inLanguage(chosen.label, lang) : unit && isBare ? `${value} ${unit}` : value;
    return [`${inLanguage(label, lang)}: ${text}`];
  });

export const kind = (verdict: Verdict | EffectiveVerdict): EffectiveVerdict =>
  verdict === 'ok' || verdict === 'nok' || verdict === 'na' ? verdict : 'open';
