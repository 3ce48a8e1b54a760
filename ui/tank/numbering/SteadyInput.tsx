import { useState } from 'react';
import { Input, type InputProps } from '#ui/kit/entry/Input.tsx';

interface SteadyInputProps extends Omit<InputProps, 'defaultValue' | 'onBlur' | 'onChange' | 'value'> {
  /** What has become of the typed text. */
  value: string;
  onType(text: string): void;
}

/**
 * A text that works at every key, for what is shown beside it. The box keeps what was typed until it is left, whatever
 * became of it.
 */
export function SteadyInput({ value, onType, ...rest }: SteadyInputProps) {
  const [typed, setTyped] = useState<string>();
  return (
    <Input
      autoComplete="off"
      {...rest}
      value={typed ?? value}
      onChange={({ target }) => {
        setTyped(target.value);
        onType(target.value);
      }}
      onBlur={() => setTyped(undefined)}
    />
  );
}
