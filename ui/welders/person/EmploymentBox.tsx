import { LogOut } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { changed } from '#model/change.ts';
import { dayStamp, dayText } from '#model/days.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Radio } from '#ui/kit/entry/Radio.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { toWrongEntry } from '#ui/records/fields/wrongEntry.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './EmploymentBox.module.css';
import { employmentLog } from './employmentLog.ts';
import { TEXTS } from './texts.ts';

interface Move {
  id: string;
  date: string;
  card: 'keep' | 'new';
  note: string;
}

interface EmploymentBoxProps {
  welder: WelderRecord;
  /** Stands at the right end of its first line. */
  children?: ReactNode;
}

/** Whether the welder still works here, and since when: leaving and coming back. */
export function EmploymentBox({ welder, children }: EmploymentBoxProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { markLeft, rehire } = useWelders.getState();
  const [move, setMove] = useState<Move>();
  const form = useRef<HTMLDivElement>(null);
  const { id, inactive, employment = [] } = welder;
  const left = employment.findLast(({ kind }) => kind === 'out');
  const log = employmentLog(welder, text.log);
  const open = () => setMove({ id, date: dayStamp(), card: 'keep', note: '' });

  function save({ date, card, note }: Move) {
    if (toWrongEntry(form.current)) return;
    if (inactive) void rehire(id, date, card, note);
    else markLeft(id, date, note);
    setMove(undefined);
  }
  /** Closes the form alone: the next press goes back to the list. */
  function close(event: KeyboardEvent<HTMLElement>) {
    if (event.key !== 'Escape' || event.defaultPrevented || !move) return;
    event.stopPropagation();
    event.currentTarget.querySelector('button')?.focus();
    setMove(undefined);
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the key comes from what stands in it
    <div className={styles.employment} onKeyDown={close}>
      <div className={styles.line}>
        {inactive ? (
          <>
            <Chip>
              {text.inactive} {left && dayText(left.date, language)}
            </Chip>
            <Button kind="primary" size={28} data-access="edit" onClick={open}>
              {text.rehire}
            </Button>
          </>
        ) : (
          <Button icon={LogOut} size={28} data-access="edit" onClick={open}>
            {text.leave}
          </Button>
        )}
        <div className={styles.tools}>{children}</div>
      </div>
      {move && (
        <div ref={form} className={styles.form}>
          <RecordFields
            record={move}
            fields={moveFields(welder)}
            onChange={(change) => {
              setMove((now) => now && changed(now, change));
              return true;
            }}
          />
          <div className={styles.line}>
            <Button kind="primary" size={28} onClick={() => save(move)}>
              {text.save}
            </Button>
            <Button size={28} onClick={() => setMove(undefined)}>
              {text.cancel}
            </Button>
          </div>
        </div>
      )}
      {log.length > 0 && (
        <ul className={styles.log}>
          {log.map(({ date, text }, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the entries have nothing else to be told apart by
            <li key={place}>
              <span>{dayText(date, language)}</span> {text}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

/** What is asked when a welder leaves or comes back. */
function moveFields({ inactive, cardNo }: WelderRecord): readonly RecordField<Move>[] {
  return [
    {
      kind: 'day',
      member: 'date',
      label: inactive ? { tr: 'Giriş tarihi', en: 'Start date' } : { tr: 'Çıkış tarihi', en: 'Leaving date' },
      fallback: dayStamp(),
    },
    {
      member: 'note',
      label: { tr: 'Not', en: 'Note' },
      span: 'wide',
      ...(!inactive && { placeholder: { tr: 'ör. proje bitti', en: 'e.g. project finished' } }),
    },
    {
      kind: 'own',
      label: { tr: 'Kart no', en: 'Card no.' },
      span: 'full',
      shown: () => inactive === true,
      control: ({ card }, onChange) => <CardChoice {...{ card, cardNo }} onChange={(card) => onChange({ card })} />,
    },
  ];
}

interface CardChoiceProps {
  card: Move['card'];
  cardNo: string | undefined;
  onChange(card: Move['card']): void;
}

function CardChoice({ card, cardNo, onChange }: CardChoiceProps) {
  const text = useTexts(TEXTS);
  const keep = (
    <>
      {text.keepCard} <b>{cardNo || '—'}</b>
    </>
  );
  return (
    <Radio
      column
      value={card}
      options={[
        { value: 'keep', label: keep },
        { value: 'new', label: text.newCard },
      ]}
      onChange={onChange}
    />
  );
}
