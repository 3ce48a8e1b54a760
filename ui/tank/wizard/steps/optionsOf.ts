import type { Option } from '#ui/kit/entry/option.ts';

/** The options of a list, from their labels. */
export const optionsOf = <Value extends string>(labels: Readonly<Record<Value, string>>): Option<Value>[] =>
  (Object.keys(labels) as Value[]).map((value) => ({ value, label: labels[value] }));
