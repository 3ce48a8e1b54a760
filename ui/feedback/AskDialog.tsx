import { Eye, EyeOff } from 'lucide-react';
import { type ChangeEvent, type KeyboardEvent, useRef, useState } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Radio } from '#ui/kit/entry/Radio.tsx';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { Ask } from '#ui/kit/surfaces/Ask.tsx';
import { tx } from '#ui/text/language.ts';
import { type AskRequest, settleAsk } from './askQueue.ts';

type Asked<Kind> = { request: Extract<AskRequest, { kind: Kind }> };

export function AskDialog({ request }: { request: AskRequest }) {
  return request.kind === 'text' ? <TextDialog request={request} /> : <ChoiceDialog request={request} />;
}

/** What both kinds share; the answer is null while it can't be given. */
function useAsk({ id, title, lang, okLabel, cancelLabel }: AskRequest, answer: string | null) {
  const popup = useRef<HTMLDivElement>(null);
  const accept = () => answer !== null && settleAsk(id, answer);
  return {
    open: true,
    title,
    ok: okLabel ?? tx(lang, 'Tamam', 'OK'),
    cancel: cancelLabel ?? tx(lang, 'Vazgeç', 'Cancel'),
    blocked: answer === null,
    onOk: accept,
    onClose: () => settleAsk(id, null),
    ref: popup,
    initialFocus: () => {
      const field = popup.current?.querySelector<HTMLInputElement>('input:not([type=radio]), textarea');
      field?.select();
      // Where nothing is chosen, the first button is the one that cancels.
      const first = field ?? popup.current?.querySelector<HTMLElement>('[role=radio][aria-checked=true], button');
      first?.focus({ preventScroll: true });
      return false; // a frame later the focus would take back a Tab that was typed ahead
    },
    onKeyDown: (event: KeyboardEvent) => {
      event.stopPropagation(); // none of these keys is meant for the drawing
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Escape') settleAsk(id, null);
      const target = event.target as HTMLElement;
      if (event.key !== 'Enter' || target.closest('button')) return;
      if (target instanceof HTMLTextAreaElement && !event.ctrlKey && !event.metaKey) return;
      event.preventDefault();
      accept();
    },
  };
}

function TextDialog({ request }: Asked<'text'>) {
  const { title, label, lang, placeholder, multiline, password, required, validate } = request;
  const [text, setText] = useState(request.defaultValue ?? '');
  const [shown, setShown] = useState(false);
  const empty = required === true && text.trim() === '';
  const error = (!empty && validate?.(text)) || '';
  const entry = {
    value: text,
    placeholder,
    'aria-label': label ? undefined : title,
    'aria-invalid': error !== '' || undefined,
    autoComplete: password ? 'new-password' : 'off',
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => setText(event.target.value),
  };
  return (
    <Ask {...useAsk(request, empty || error ? null : text)}>
      <Field label={label ?? ''} error={validate && error}>
        {multiline ? (
          <TextArea {...entry} />
        ) : (
          <Input {...entry} type={password && !shown ? 'password' : 'text'}>
            {password && (
              <Btn
                icon={shown ? EyeOff : Eye}
                label={shown ? tx(lang, 'Gizle', 'Hide') : tx(lang, 'Göster', 'Show')}
                size={24}
                pressed={shown}
                onClick={() => setShown(!shown)}
              />
            )}
          </Input>
        )}
      </Field>
    </Ask>
  );
}

function ChoiceDialog({ request }: Asked<'choice'>) {
  const { title, label, options, defaultValue = options[0]?.value ?? '' } = request;
  const [value, setValue] = useState(defaultValue);
  const chosen = options.some((option) => option.value === value) ? value : '';
  return (
    <Ask {...useAsk(request, chosen || null)}>
      <Field label={label ?? ''}>
        <Radio column aria-label={label ?? title} options={options} value={chosen} onChange={setValue} />
      </Field>
    </Ask>
  );
}
