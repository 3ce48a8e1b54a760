import { memo } from 'react';
import { isInch } from '#model/lengths.ts';
import { isValidSizeInput } from '#model/wps/typedNumbers.ts';
import type { WpsRecord } from '#model/wps/wps.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useFormTerms } from './fields/formTerms.ts';
import { sizeSuggestions } from './sizeSuggestions.ts';
import { TEXTS } from './texts.ts';
import styles from './WpsForm.module.css';

/** Throat, leg, and the penetration from either side. */
const SIZES = ['a', 'z', 's1', 's2'] as const;

export const SizeCard = memo(({ size }: Pick<WpsRecord, 'size'>) => {
  const text = useTexts(TEXTS).size;
  const { units, edit } = useFormTerms();
  const change = (member: keyof WpsRecord['size'], value: string) =>
    edit(text.step, ({ wps }) => {
      wps.size[member] = value;
    });
  return (
    <FormSection title={text.title} width={538}>
      <FormRow>
        {SIZES.map((member) => (
          <FormCell key={member} label={member} width={134}>
            <CommitInput
              value={size[member]}
              unit={isInch(units) ? 'in' : 'mm'}
              placeholder="–"
              validate={(text) => isValidSizeInput(text, units)}
              invalidTitle={text.invalid}
              balloon={sizeBalloon(text.suggestions)}
              onCommit={(value) => change(member, value)}
            />
          </FormCell>
        ))}
      </FormRow>
      <FormRow>
        <FormCell label={text.note}>
          <CommitInput value={size.note} onCommit={(note) => change('note', note)} />
        </FormCell>
      </FormRow>
    </FormSection>
  );
});

/** Bounds and ranges around the typed number. The keyboard stays in the box, where it can type them too. */
const sizeBalloon = (label: string) => (type: (text: string) => void, typed: string) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset has a look and a layout of its own
  <span role="group" aria-label={label} className={styles.sizes}>
    {sizeSuggestions(typed).map(({ shown, text }) => (
      <Button
        key={shown}
        size={24}
        tabIndex={-1}
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => type(text)}
      >
        {shown}
      </Button>
    ))}
  </span>
);
