import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';

/** One entry of a control that offers a choice. */
export interface Option<Value extends string = string, Label = string> {
  value: Value;
  /** A text; radio buttons also take one with parts that stand out. */
  label: Label;
  /** Stands in place of the label, which then names it. Only buttons show icons. */
  icon?: LucideIcon;
  /** Small print below the label. Only radio buttons show it. */
  hint?: string;
  /** Says more than the label. Only joined buttons show it, as their tooltip. */
  title?: string;
  /** Stands after the label: a `Count`. Only joined buttons show it. */
  badge?: ReactNode;
  disabled?: boolean;
}

/** A plain text is an option that shows its own value. */
export type OptionList<Value extends string = string, Label = string> = readonly (Value | Option<Value, Label>)[];

export function asOptions<Value extends string, Label = string>(
  list: OptionList<Value, Label>,
): Option<Value, Label | string>[] {
  return list.map((entry) => (typeof entry === 'string' ? { value: entry, label: entry } : entry));
}
