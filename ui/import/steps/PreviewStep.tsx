/*
 * Shows what the plan would do with the file and lets the user change how it is made. The key and
 * the options belong to the session: each choice leaves as a whole new session through `onChange`,
 * and the plan comes in as a prop. `Outcome` draws the counts, the notes and the open list from
 * that plan. The spinner appears only when there is neither a plan nor an error, so an earlier
 * plan can stay in sight, marked busy, while the next one is made.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { errText } from '#model/errText.ts';
import type { ImportAdapter } from '#model/import/adapter.ts';
import { columnsLeft, isOwnList, keysFor, keyUsable } from '#model/import/mapping.ts';
import { type ImportOptions, type ImportPlan, type ImportRemark, issueErrors, remarksIn } from '#model/import/plan.ts';
import { Spinner } from '#ui/kit/actions/Spinner.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { ImportSession } from '../session.ts';
import { SCREEN_TEXTS } from '../texts.ts';
import { withoutUndo } from '../undoPromise.ts';
import { ItemList } from './ItemList.tsx';
import styles from './PreviewStep.module.css';
import { ProblemList } from './ProblemList.tsx';
import { PREVIEW_TEXTS } from './texts.ts';

interface PreviewStepProps<Item extends object, Context, Own> {
  adapter: ImportAdapter<Item, Context, Own>;
  session: ImportSession;
  plan: ImportPlan<Item> | undefined;
  /** A new plan is being made. */
  isOld: boolean;
  /** Why there is none. */
  error: unknown;
  undoes: boolean;
  extra: ReactNode;
  onChange(session: ImportSession): void;
}

/**
 * The order of the buttons. The first three are also kinds of plan items and go to `ItemList` as
 * they are; 'problems' has a list of its own. Another entry would need a count in `Outcome` and a
 * text.
 */
const LISTS = ['update', 'add', 'same', 'problems'] as const;
type List = (typeof LISTS)[number];

/**
 * Each name is at once a yes-or-no option of the plan, a text, and with 'Tip' added the text of
 * its tooltip, so a new flag needs all three.
 */
const FLAGS = ['ignoreLeadingZeros', 'fillDownKeys', 'emptyClears'] as const;
const MAX_NAMED = 20; // columns
const DUPLICATES = ['merge', 'first', 'last', 'skip'] as const;

/** What each row will do before it does it. */
export function PreviewStep<Item extends object, Context, Own>({
  adapter,
  session,
  plan,
  isOld,
  error,
  undoes,
  extra,
  onChange,
}: PreviewStepProps<Item, Context, Own>) {
  const text = useTexts(PREVIEW_TEXTS);
  const language = useLanguage();
  const { table, mapping, keyId, options, file } = session;
  // Depends on the table, the mapping and the adapter, so switching an option does not work it out
  // again. `exportOnly` is taken into account only for a table that `isOwnList` accepts.
  const left = useMemo(
    () => columnsLeft(table, mapping, isOwnList(table, adapter) ? adapter.exportOnly : []).map(({ name }) => name),
    [table, mapping, adapter],
  );
  const remarks = useMemo(() => (plan ? remarksIn(plan) : []), [plan]);
  // Lays the change over the present options and leaves the rest of the session as it is. The
  // merge is shallow: a nested value such as `parse` would be replaced whole.
  const set = (change: Partial<ImportOptions>) => onChange({ ...session, options: { ...options, ...change } });
  // Falls back to the key itself when no field has it, so the hint below never shows a gap.
  const labelOf = (key: string) => adapter.fields.find((field) => field.key === key)?.label[language] ?? key;
  return (
    <div className={styles.step}>
      <div className={styles.options}>
        <Field label={text.key}>
          <Segmented
            data-first
            radio
            size={28}
            value={keyId}
            options={keysFor(adapter.keys, mapping).map((key) => {
              // A key that the mapping does not support stays in sight but disabled, and its title
              // names all the fields it is made of, not just those still without a column.
              const isUsable = keyUsable(key, mapping);
              const title = isUsable ? undefined : text.mapFirst({ fields: key.fields.map(labelOf).join(', ') });
              return { value: key.id, label: key.label[language], disabled: !isUsable, ...(title && { title }) };
            })}
            onChange={(next) => onChange({ ...session, keyId: next })}
          />
        </Field>
        <Field label={text.duplicates}>
          <Select
            fit
            size={28}
            value={options.duplicates}
            options={DUPLICATES.map((value) => ({ value, label: text[value] }))}
            onChange={(duplicates) => set({ duplicates: duplicates as ImportOptions['duplicates'] })}
          />
        </Field>
        <div className={styles.flags}>
          {FLAGS.map((flag) => (
            <Check
              key={flag}
              checked={options[flag]}
              className={flag === 'emptyClears' && options.emptyClears ? styles.danger : undefined}
              onChange={(next) => set({ [flag]: next })}
              {...tooltip(text[`${flag}Tip`])}
            >
              {text[flag]}
            </Check>
          ))}
        </div>
      </div>
      {extra}
      {error !== undefined && <Failure error={error} />}
      {plan ? (
        <Outcome {...{ adapter, plan, remarks, left, isOld, undoes }} fileName={file.name} />
      ) : (
        error === undefined && <Spinner className={styles.waiting} label="…" />
      )}
    </div>
  );
}

function Failure({ error }: { error: unknown }) {
  const text = useTexts(SCREEN_TEXTS);
  return (
    <Note tone="bad" role="alert">
      {text.failed({ message: errText(error) })}
    </Note>
  );
}

/**
 * Chooses the list that is open at first. Updates come before additions, and problems before
 * unchanged records: with nothing updated or added and 2 rows skipped it is 'problems', and with
 * nothing at all it is 'same'. An issue is enough for 'problems', even if no row was skipped.
 */
const firstList = ({ updated, added, skipped, issues }: ImportPlan<unknown>): List => {
  if (updated > 0) return 'update';
  if (added > 0) return 'add';
  return skipped.length + issues.length > 0 ? 'problems' : 'same';
};

interface OutcomeProps<Item extends object, Context, Own>
  extends Pick<PreviewStepProps<Item, Context, Own>, 'adapter' | 'isOld' | 'undoes'> {
  plan: ImportPlan<Item>;
  remarks: readonly ImportRemark[];
  /** The names of the columns that fill no field. */
  left: readonly string[];
  fileName: string;
}

function Outcome<Item extends object, Context, Own>({
  adapter,
  plan,
  remarks,
  left,
  isOld,
  undoes,
  fileName,
}: OutcomeProps<Item, Context, Own>) {
  const text = useTexts(PREVIEW_TEXTS);
  // The function runs only when the component mounts, so a later plan leaves the list open that
  // the user chose. If the plan becomes undefined in between, the component unmounts and the
  // choice is made afresh.
  const [open, setOpen] = useState(() => firstList(plan));
  // `options` are those the plan carries, not those of the session. While a new plan is being
  // made, the note about clearing still fits the counts on screen.
  const { updated, added, unchanged, skipped, issues, duplicates, options } = plan;
  // Problems are counted by skipped rows; issues stand in the small line below. With 3 rows
  // skipped and 5 issues the large number is 3.
  const counts = { update: updated, add: added, same: unchanged, problems: skipped.length };
  const errors = issueErrors(plan);
  // Rows skipped for 'noRecord' alone do not colour the button; any issue, or any other reason for
  // a skip, does.
  const isDoubtful = issues.length > 0 || skipped.some(({ reason }) => reason !== 'noRecord');
  const warnings = remarks.filter(({ level }) => level === 'warning').length;
  const fields = plan.fields.length;
  const clears = undoes ? text.clears({ fields }) : withoutUndo(text.clears({ fields }));
  // Added directly to the end of the sentence before it, so it is '' when nothing repeats.
  const repeats = duplicates.length > 0 ? text.repeats({ count: duplicates.length }) : '';
  return (
    <>
      <div className={styles.counts} aria-busy={isOld}>
        {LISTS.map((list) => (
          <button
            key={list}
            type="button"
            aria-pressed={list === open}
            data-tone={list === 'problems' && isDoubtful ? 'wait' : undefined}
            className={styles.count}
            onClick={() => setOpen(list)}
          >
            <b>{counts[list]}</b>
            <span>
              {text.lists[list]}
              {list === 'problems' && issues.length > 0 && <small>{text.issues({ errors, warnings })}</small>}
            </span>
          </button>
        ))}
      </div>
      {left.length > 0 && (
        <Note lead={text.left}>
          {left.slice(0, MAX_NAMED).join(', ')}
          {left.length > MAX_NAMED && text.leftMore({ count: left.length - MAX_NAMED })}. {text.leftHint}
        </Note>
      )}
      <Note tone={options.emptyClears ? 'wait' : 'info'}>
        {(options.emptyClears ? clears : text.safe({ fields })) + repeats}
      </Note>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
      <section tabIndex={0} aria-label={text.lists[open]} className={styles.list}>
        {open === 'problems' ? (
          <ProblemList {...{ plan, remarks, fileName }} />
        ) : (
          <ItemList kind={open} items={plan.items} noun={adapter.noun.one} />
        )}
      </section>
    </>
  );
}
