import { type ReactNode, useId, useRef } from 'react';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useTexts } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';
import { LONGEST } from './saveInput.ts';

interface FormDialogProps {
  open?: boolean;
  title: string;
  /** The button that sends the form, and what it says meanwhile. */
  label: string;
  busyLabel: string;
  /** It is being sent: nothing closes it. */
  busy: boolean;
  /** Why it could not be sent. */
  error?: string;
  /** The first field has the focus. */
  children: ReactNode;
  onSubmit(): void;
  onClose(): void;
}

/** Entries that are sent to the library. */
export function FormDialog({ open = true, title, label, busyLabel, busy, error, children, ...acts }: FormDialogProps) {
  const { cancel } = useTexts(STRINGS);
  const id = useId();
  const form = useRef<HTMLFormElement>(null);
  function firstField() {
    const field = form.current?.querySelector<HTMLInputElement>('input');
    field?.select();
    return field;
  }
  const close = () => busy || acts.onClose();
  return (
    <Dialog
      firm // a press beside it must not lose the entries
      role="dialog"
      open={open}
      width={480}
      title={title}
      closeLabel={cancel}
      initialFocus={firstField}
      footer={
        <>
          <Button disabled={busy} onClick={close}>
            {cancel}
          </Button>
          <BusyButton kind="primary" type="submit" form={id} busy={busy} label={label} busyLabel={busyLabel} />
        </>
      }
      onClose={close}
    >
      <form
        ref={form}
        id={id}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          if (!busy) acts.onSubmit();
        }}
      >
        {children}
        {error && (
          <Note ref={comeIntoSight} tone="bad" role="alert">
            {error}
          </Note>
        )}
      </form>
    </Dialog>
  );
}

interface TitleFieldProps {
  label: string;
  value: string;
  /** Empty when there is none. */
  error: string;
  onChange(title: string): void;
}

export const TitleField = ({ label, value, error, onChange }: TitleFieldProps) => (
  <Field label={label} error={error}>
    <Input
      value={value}
      maxLength={LONGEST.title}
      invalid={error !== ''}
      onChange={({ target }) => onChange(target.value)}
    />
  </Field>
);
