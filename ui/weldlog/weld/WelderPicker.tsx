import type { ComponentProps } from 'react';
import { splitWelderCodes } from '#model/archive/welderCodes.ts';
import { areCodes, invalidCodes, type WelderRefs } from '#model/weldlog/welderRef.ts';
import { Combobox } from '#ui/kit/entry/Combobox.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

interface WelderPickerProps extends Omit<ComponentProps<'button'>, 'children' | 'onChange' | 'value'> {
  /** Codes, with whatever stands between them. */
  value: string;
  welders: WelderRefs;
  /** What is wrong with the welders of this weld. Without it, the ones without a valid certificate are marked. */
  warning?: string;
  /** What the search begins with. */
  query?: string;
  size?: 32 | 28 | 24;
  /** At every change: the codes, with commas between them. */
  onChange(codes: string): void;
}

/** The welders of a weld: known ones, and any other code. */
export function WelderPicker({ value, welders, warning, onChange, ...rest }: WelderPickerProps) {
  const text = useTexts(TEXTS).picker;
  const language = useLanguage();
  const { refs, lookup } = welders;
  const codes = [...new Set(splitWelderCodes(value))];
  const invalid = warning ? [] : invalidCodes(codes, welders);
  const named = codes.map((code) => [code, lookup(code)?.name].filter(Boolean).join(' — ')).join('\n');
  return (
    <Combobox
      multiple
      free
      names={(typed) => areCodes(typed, welders)}
      options={[
        ...refs.map(({ code, name, valid, info }) => ({
          value: code,
          label: code,
          text: name,
          warning: valid === false ? [text.invalid, info?.[language]].filter(Boolean).join(' · ') : undefined,
        })),
        ...codes.filter((code) => !lookup(code)).map((code) => ({ value: code, label: code, text: text.unlisted })),
      ]}
      value={codes}
      placeholder="—"
      search={text.search}
      none={refs.length === 0 ? text.empty : undefined}
      invalid={Boolean(warning) || invalid.length > 0}
      title={warning || (invalid.length > 0 ? text.invalidCodes({ codes: invalid.join(', ') }) : named)}
      onChange={(chosen) => onChange([...new Set(chosen.flatMap(splitWelderCodes))].join(', '))}
      {...rest}
    />
  );
}
