/*
 * Shows an administrator who is online one section for each person whose changes wait at this
 * computer. The list is held by OthersCards alone; a card gets its part of it and, as onChange,
 * the function that loads the whole list again. Sending, discarding and deciding a conflict
 * therefore don't alter the list themselves, but have it read anew. Failures are reported on the
 * way and the loading still follows.
 */
import { useEffect, useMemo, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { OthersWaiting } from '#bridge/lan.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useLatest } from '../accounts/useAdminLists.ts';
import { ConflictList } from '../conflicts/ConflictList.tsx';
import { lanErrText, lanText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import styles from './OthersCards.module.css';
import { TEXTS } from './texts.ts';
import { lostRecords, type WaitingRow, waitingRows } from './waitingRows.ts';

/** For an administrator: what waits at this computer of people who may never sign in here again. */
export function OthersCards() {
  // Both conditions are needed. When one of them falls away the cards vanish, though the list
  // stays in the state; when both hold again, the effect loads it afresh.
  const mayLook = useLan(({ status }) => status?.state === 'online' && status.me?.admin === true);
  // Undefined until the first answer has come, and nothing is drawn until then.
  const [all, setAll] = useState<OthersWaiting[]>();
  const latest = useLatest();
  const load = () => latest(api.lan.others.list, setAll);
  // biome-ignore lint/correctness/useExhaustiveDependencies: nobody else adds to it meanwhile
  useEffect(() => {
    if (mayLook) void load();
  }, [mayLook]);
  return mayLook && all?.map((one) => <OthersCard key={one.by} waiting={one} onChange={load} />);
}

/**
 * Stands outside the card so that the table gets the same function at each render.
 */
const keyOf = ({ key }: WaitingRow) => key;

function OthersCard({ waiting, onChange }: { waiting: OthersWaiting; onChange(): Promise<void> }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Changes go into the table and can be sent; conflicts have to be decided one by one in their
  // own list. A person may have either or both.
  const { by, name, changes, conflicts } = waiting;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the names are in the page's language
  const rows = useMemo(() => waitingRows(changes), [changes, language]);
  // Built again only when the texts or the language change; the time column needs the language
  // itself to write the moment.
  const columns = useMemo(
    (): TableColumn<WaitingRow>[] => [
      { key: 'record', label: text.record, width: 150, kind: 'name', text: ({ record }) => record },
      { key: 'field', label: text.field, width: 130, text: ({ field }) => field },
      { key: 'before', label: text.before, width: 130, text: ({ before }) => before },
      { key: 'after', label: text.after, width: 130, text: ({ after }) => after },
      { key: 'at', label: text.time, width: 140, kind: 'date', text: ({ at }) => moment(at, language) },
    ],
    [text, language],
  );

  /** Also after a failure: some of it may have arrived. */
  const run = (work: () => Promise<unknown>) =>
    work()
      .catch((error) => notifyError(lanErrText(error)))
      .then(onChange);
  const send = () =>
    run(async () => {
      // A failure can come in two ways: a rejected call is caught by run, while an answer that
      // arrives may still carry an error, which has to be looked at here.
      const { error } = await api.lan.others.send(by);
      if (error) notifyError(lanText(error)); // what was refused tells so by itself
    });
  async function discard(): Promise<void> {
    // Counts records and not rows, and takes in the conflicts as well, since discarding is asked
    // for by person and not by record.
    const { count, names } = lostRecords(waiting);
    const agreed = await confirm({
      title: text.ask.title({ name, count }),
      text: `${names}\n\n${text.ask.text}`,
      ok: text.discard,
      danger: true,
    });
    // A refusal ends here, without a new loading, as nothing has changed.
    if (agreed) await run(() => api.lan.others.discard(by));
  }
  // The table and the button that sends need at least one change. Somebody with nothing but
  // conflicts gets the conflict list and the button that discards.
  return (
    <PageSection title={text.title({ name })}>
      <p className={page.text}>{text.text}</p>
      {rows.length > 0 && (
        <DataTable
          framed
          label={text.title({ name })}
          className={styles.table}
          rows={rows}
          rowKey={keyOf}
          columns={columns}
        />
      )}
      {conflicts.length > 0 && <ConflictList conflicts={conflicts} author={{ by, name }} onDecided={onChange} />}
      <div className={page.row}>
        {changes.length > 0 && (
          <JobButton kind="primary" job={send}>
            {text.send}
          </JobButton>
        )}
        <JobButton job={discard}>{text.discard}</JobButton>
      </div>
    </PageSection>
  );
}
