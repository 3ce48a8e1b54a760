// The acceptance criteria of a code: what it allows of each imperfection, under which options, by which clause.
import type { Bilingual } from '#model/language.ts';
import type { OptionItem } from '#model/optionItem.ts';
import type { CalcSource } from '../calcSource.ts';
import { type Judgement, judge, type Limit } from './limit.ts';

/** MECH: bend, macro and tensile tests. */
export const METHODS = ['VT', 'RT', 'UT', 'MT', 'PT', 'MECH'] as const;
export type Method = (typeof METHODS)[number];

/** In mm; NaN for what is not entered. */
export interface Dimensions {
  /** The thickness, as the code defines it. */
  t: number;
  /** The length of the weld. */
  L: number;
  /** The outside diameter of the pipe. */
  od: number;
  /** The size of the fillet weld. */
  s: number;
}

export const INPUT_LABEL: Readonly<Record<keyof Dimensions, Bilingual>> = {
  t: { tr: 'Kalınlık t / Tw', en: 'Thickness t / Tw' },
  L: { tr: 'Kaynak boyu', en: 'Weld length' },
  od: { tr: 'Boru dış çapı', en: 'Pipe OD' },
  s: { tr: 'Köşe ölçüsü S', en: 'Fillet size S' },
};

export interface AcceptanceInput extends Dimensions {
  /** The choice for each option of the code. */
  opt: Readonly<Record<string, string>>;
}

/** None where the code sets no criterion under these options. */
export type LimitRule = (input: AcceptanceInput) => Limit | undefined;

export interface AcceptanceDefect {
  id: string;
  name: Bilingual;
  methods: readonly Method[];
  limit: Limit | LimitRule;
  /** The clause that decides, and its page. */
  ref: string;
  page: string;
  /** False: not yet compared with the printed standard. */
  verified?: boolean;
}

interface CodeOption {
  id: string;
  label: Bilingual;
  /** The first is the default. */
  choices: readonly [OptionItem, ...OptionItem[]];
}

export interface AcceptanceCode {
  id: string;
  label: Bilingual;
  source: CalcSource;
  /** In the order in which they are asked for. */
  inputs: readonly (keyof Dimensions)[];
  options: readonly CodeOption[];
  /** The first is chosen at the start. */
  defects: readonly [AcceptanceDefect, ...AcceptanceDefect[]];
}

/** The choice for each option of the code: what was chosen of it, else the first. */
export const optionsOf = ({ options }: AcceptanceCode, chosen: Readonly<Record<string, string>> = {}) =>
  Object.fromEntries(
    options.map(({ id, choices }) => [id, (choices.find(({ value }) => value === chosen[id]) ?? choices[0]).value]),
  );

export const limitOf = ({ limit }: AcceptanceDefect, input: AcceptanceInput): Limit | undefined =>
  typeof limit === 'function' ? limit(input) : limit;

export interface AcceptanceResult {
  /** "na": no criterion for this weld. */
  outcome: Judgement | 'na';
  limit?: Limit;
}

export function check(defect: AcceptanceDefect, input: AcceptanceInput, measured: number): AcceptanceResult {
  const limit = limitOf(defect, input);
  return limit ? { outcome: judge(limit, measured), limit } : { outcome: 'na' };
}
