import type { ComponentProps } from 'react';
import { Select } from '#ui/kit/entry/Select.tsx';

interface CellSelectProps extends Pick<ComponentProps<typeof Select>, 'children' | 'className' | 'invalid' | 'warn'> {
  value: string;
  options: readonly string[];
  label: string;
  onChange(value: string): void;
}

/** A choice in a cell of a form or a table, with a blank entry. A stored value that is no option stays. */
export function CellSelect({ options, label, ...rest }: CellSelectProps) {
  return <Select bare aria-label={label} options={[{ value: '', label: '' }, ...options]} {...rest} />;
}
