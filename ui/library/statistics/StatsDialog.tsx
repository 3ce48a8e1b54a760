/*
 * Loads the statistics whenever the dialog opens and shows one of three things: a loading line, an
 * error note or the figures. Opening and closing is a matter of the shared telemetry store, while
 * the result lives in the dialog's own state. `loadStats` does the fetching and counting; `Stats`
 * only lays out the finished numbers in tiles, bars, shares and the error table.
 */
import { RefreshCw } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import { errText } from '#model/errText.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { NotFoundError } from '../provider/errors.ts';
import { useTelemetryUi } from '../telemetry/telemetryStore.ts';
import { Bars } from './Bars.tsx';
import { ErrorTable } from './ErrorTable.tsx';
import { loadStats, type StatsData } from './loadStats.ts';
import styles from './StatsDialog.module.css';
import type { Bucket } from './summarizeInstalls.ts';
import { STATISTICS } from './texts.ts';

/** Null while it is loaded. */
type Outcome = { data: StatsData } | { error: unknown } | null;

/** What the installations report, for the administrators of the library's server. */
export function StatsDialog() {
  const text = useTexts(STATISTICS);
  const { statsOpen, setStats } = useTelemetryUi();
  const [outcome, setOutcome] = useState<Outcome>(null);
  // Has no dependencies and so stays the same function between renders; otherwise the effect below
  // would load again after each change of state.
  const load = useCallback(() => {
    let isWanted = true;
    const take = (next: Outcome) => isWanted && setOutcome(next);
    // Null brings back the loading line and disables the refresh button until an answer is there.
    setOutcome(null);
    // A failure is kept as a value too, wrapped in an object, so that the dialog can tell it from
    // data by its key whatever was thrown.
    loadStats().then(
      (data) => take({ data }),
      (error) => take({ error }),
    );
    // The effect runs this when the dialog closes or goes away, and an answer to its request that
    // comes later is dropped.
    return () => {
      isWanted = false;
    };
  }, []);
  useEffect(() => (statsOpen ? load() : undefined), [statsOpen, load]);
  return (
    <Dialog
      open={statsOpen}
      title={text.statsTitle}
      closeLabel={text.close}
      aside={<Btn icon={RefreshCw} label={text.refresh} disabled={outcome === null} onClick={load} />}
      width={900}
      tall
      onClose={() => setStats(false)}
    >
      {outcome === null && <p role="status">{text.loading}</p>}
      {outcome && 'error' in outcome && (
        <Note tone="bad">
          {outcome.error instanceof NotFoundError ? text.missing : text.failed({ m: errText(outcome.error) })}
        </Note>
      )}
      {outcome && 'data' in outcome && <Stats data={outcome.data} />}
    </Dialog>
  );
}

/**
 * `users` and `drawings` are null when the server didn't tell and then show as "—". The `??`
 * matters here: a real 0 stays 0.
 */
function Stats({ data: { installs, errors, users, drawings } }: { data: StatsData }) {
  const text = useTexts(STATISTICS);
  const { total, active7, active30, demo, daily, versions, latestVersion, installed, portable, os } = installs;
  const stats = [
    { label: text.totalInstalls, value: total },
    { label: text.active7, value: active7 },
    { label: text.active30, value: active30 },
    { label: text.demoUsers, value: demo },
    { label: text.libUsers, value: users ?? '—' },
    { label: text.libDrawings, value: drawings ?? '—' },
  ];
  const kinds = [
    { key: text.installed, count: installed },
    { key: text.portable, count: portable },
  ];
  // With 1.10.0 as the latest, 1.2.0 is marked as outdated, 1.10.0 as the latest and "—" not at
  // all. The latest version can also be that of the running app; if no installation has reported
  // it, no row gets the mark for the latest.
  const mark = ({ key, outdated }: Bucket) => (outdated ? text.outdated : key === latestVersion ? text.latest : '');
  return (
    <div className={styles.stats}>
      <StatTiles stats={stats} />
      <section>
        <h3>{text.daily}</h3>
        <Bars data={daily} label={text.daily} />
      </section>
      <div className={styles.columns}>
        <section>
          <h3>{text.versions}</h3>
          <Shares items={versions} total={total} mark={mark} />
        </section>
        <section>
          <h3>{text.installKind}</h3>
          <Shares items={kinds} total={total} />
          <h3>{text.os}</h3>
          <Shares items={os} total={total} />
        </section>
      </div>
      <section>
        <h3>{text.errors}</h3>
        {errors.length === 0 ? <p>{text.noErrors}</p> : <ErrorTable groups={errors} />}
      </section>
    </div>
  );
}

/**
 * `total` is the number of installations, not of items. One of 3 gives a bar of 33%; a total of 0
 * is raised to 1 to avoid dividing by zero.
 */
interface SharesProps {
  items: readonly Bucket[];
  total: number;
  mark?(bucket: Bucket): string;
}

/** Each value with its share of the whole. */
const Shares = ({ items, total, mark = () => '' }: SharesProps) => (
  <ul className={styles.shares}>
    {items.map((bucket) => (
      <li key={bucket.key} data-outdated={bucket.outdated || undefined}>
        <span>
          {bucket.key} <i>{mark(bucket)}</i>
        </span>
        <span className={styles.track}>
          <span style={{ width: `${Math.round((100 * bucket.count) / Math.max(1, total))}%` }} />
        </span>
        <b>{bucket.count}</b>
      </li>
    ))}
  </ul>
);
