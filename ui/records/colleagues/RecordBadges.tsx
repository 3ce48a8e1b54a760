import { RefreshCw, Trash2, UsersRound } from 'lucide-react';
import { useEffect } from 'react';
import { api } from '#bridge/api.ts';
import type { LanStatus, PresenceEntry } from '#bridge/lan.ts';
import { moduleOfColl } from '#model/sync/modules.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { lanActive, useLan } from '../access/lanStore.ts';
import { lanCan } from '../access/rights.ts';
import { fieldName } from './fieldName.ts';
import { isOwnDevice } from './ownDevice.ts';
import styles from './RecordBadges.module.css';
import { useRemoteChange } from './remoteChange.ts';
import { TEXTS } from './texts.ts';

interface RecordBadgesProps {
  rk: string;
  /** A colleague has deleted it, and these words say so. */
  gone?: string | undefined;
}

/** Who else has the record open, and what a colleague has just changed in it. */
export const RecordBadges = ({ rk, gone }: RecordBadgesProps) => (
  <span className={styles.badges}>
    {gone && (
      <Chip tone="bad" icon={Trash2} role="status">
        {gone}
      </Chip>
    )}
    <PresenceBadge rk={rk} />
    <RemoteChangeBadge rk={rk} />
  </span>
);

/** The same in a row of its own, above a record that has no head. */
export function BadgeRow(props: RecordBadgesProps) {
  const isShared = useLan(({ status }) => lanActive(status));
  return (
    isShared && (
      <div className={styles.row}>
        <RecordBadges {...props} />
      </div>
    )
  );
}

/** So often the server hears that the record is still open, in ms. It forgets one after 90 s. */
const STILL_OPEN = 45_000;

const report = (rk: string | null) => void api.lan.presence(rk).catch(() => {}); // the next report tells it

const mayWrite = (rk: string, status: LanStatus | null): boolean =>
  (['edit', 'approve'] as const).some((action) => lanCan(moduleOfColl(collOf(rk)), action, status));

/** Tells the others that somebody may change the record here, and shows who else has it open. */
export function PresenceBadge({ rk }: { rk: string }) {
  const text = useTexts(TEXTS);
  const takesPart = useLan(({ status }) => lanActive(status));
  const reports = useLan(({ status }) => lanActive(status) && mayWrite(rk, status));
  const names = useLan(({ presence, status }) =>
    takesPart ? [...new Set(othersEditing(rk, presence, status).map(({ user }) => user))].join(', ') : '',
  );
  useEffect(() => {
    if (!reports) return;
    report(rk);
    const timer = setInterval(report, STILL_OPEN, rk);
    return () => {
      clearInterval(timer);
      report(null);
    };
  }, [reports, rk]);
  if (!names) return null;
  return (
    <Chip tone="info" icon={UsersRound} title={text.editingTip}>
      {text.editing({ names })}
    </Chip>
  );
}

/** The reports of other devices on the record. Without a connection nobody knows whether they still hold. */
export const othersEditing = (
  rk: string | undefined,
  presence: readonly PresenceEntry[],
  status: LanStatus | null,
): PresenceEntry[] =>
  status?.state === 'online' ? presence.filter((entry) => entry.rk === rk && !isOwnDevice(entry.deviceId, status)) : [];

const MOST_FIELDS = 5;

function RemoteChangeBadge({ rk }: { rk: string }) {
  const text = useTexts(TEXTS);
  const change = useRemoteChange(rk);
  if (!change) return null;
  const named = change.fields.filter((field) => field !== 'id'); // it is among them when the record is new or back
  const fields = named.slice(0, MOST_FIELDS).map(fieldName).join(', ');
  const words = text.changed({ user: change.user }) + (fields && `: ${fields}`);
  return (
    <Chip key={words} tone="info" icon={RefreshCw} className={styles.changed} role="status" title={words}>
      <span>{words}</span>
    </Chip>
  );
}
