// A product standard as data: what it asks for about the item, and its checks with the limits that apply.
import type { Bilingual, Words } from '#model/language.ts';

export type Verdict = 'ok' | 'nok' | 'manual' | 'incomplete' | 'na';

export type Label = Words;

/** What was typed, by the id of its input; numbers too are texts. */
export type Values = Readonly<Record<string, string>>;

export interface InputOption {
  id: string;
  label: Label;
}

export interface InputDef {
  id: string;
  label: Label;
  kind: 'num' | 'select' | 'text';
  unit?: string;
  options?: readonly InputOption[];
  /** The default. A check's input only shows it: evaluations read a missing value as the default. */
  def?: string;
  hint?: Bilingual;
  optional?: boolean;
}

export interface CheckCite {
  ref: Label;
  /** Within the copy that `pdf` of the standard names. */
  page?: number;
  /** The number printed on that page. */
  label?: string;
}

export interface CheckOutcome {
  verdict: Verdict;
  limit?: Bilingual;
  detail?: Bilingual;
}

export interface CheckDef {
  /** What stands before the first point names its group. */
  id: string;
  label: Bilingual;
  help?: Bilingual;
  inputs: readonly InputDef[];
  cite: CheckCite;
  /** The limit was compared with the text of the standard. */
  verified: boolean;
  /** Decided by hand. */
  checklist?: boolean;
  figures?: readonly string[];
  /** One row for each defect. */
  multi?: { item: Bilingual };
  /** Absent: always. */
  applies?: (context: Values) => boolean;
  /** Absent: decided by hand. */
  evaluate?: (values: Values, context: Values) => CheckOutcome;
}

/** A table as it is drawn in place of its printed page. */
export interface PrintedTable {
  heads: readonly Label[];
  /** Numbers are written as the language does; `null` is an empty cell. */
  rows: readonly (readonly (Label | number | null)[])[];
}

export type Regime = 'ASME' | 'EN';

export type ItemFamily =
  | 'flange'
  | 'gasket'
  | 'flangeService'
  | 'pipe'
  | 'plate'
  | 'fitting'
  | 'forging'
  | 'casting'
  | 'valve'
  | 'bolting'
  | 'coating'
  | 'document';

export interface StandardDef {
  id: string;
  code: string;
  /** Where the code has a word in it. */
  codeEn?: string;
  title: Bilingual;
  /** "—" for none. */
  edition: string;
  regime: Regime;
  families: readonly ItemFamily[];
  status: 'ready' | 'partial' | 'pending';
  pdf: string;
  scope?: Bilingual;
  context: readonly InputDef[];
  checks: readonly CheckDef[];
  /** The tables by the id of the figure for which each stands. */
  tables?: Readonly<Record<string, PrintedTable>>;
}
