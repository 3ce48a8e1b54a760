/*
 * Shows the latest audit entries in a table that can be narrowed to one user. Each change of the
 * filter text loads anew through the effect, and the button repeats the same load. The entries are
 * fetched first, then the names of the records they refer to, and both are merged into rows before
 * the state is set. Turning a row into words is left to the columns.
 */
import { RefreshCw, Search } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { AuditItem } from '#bridge/lanAdmin.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import styles from './AuditCard.module.css';
import { detailText, eventText } from './auditText.ts';
import { recordNames } from './recordNames.ts';
import { AUDIT_TEXTS } from './texts.ts';
import { useLatest } from './useAdminLists.ts';

const MOST = 300;

interface Row extends AuditItem {
  key: string;
  name?: string | undefined;
}
/**
 * It stands outside the component so that the table gets the very same function at each drawing.
 */
const keyOf = ({ key }: Row) => key;

/** Who has done what, the newest first. */
export function AuditCard() {
  const text = useTexts(AUDIT_TEXTS);
  const language = useLanguage();
  const [rows, setRows] = useState<Row[]>([]);
  const [user, setUser] = useState('');
  const latest = useLatest();
  // The loader and `setRows` are both handed to `latest`: the answer isn't stored here, because a
  // slower one for an earlier filter text may still be under way.
  const load = () =>
    latest(async () => {
      // An empty filter adds no `user` field at all. With "ali" typed, the request is `{ limit:
      // 300, user: 'ali' }`.
      const items = await api.lan.admin.audit({ limit: MOST, ...(user && { user }) });
      const names = await recordNames(items.map(({ rk }) => rk));
      // The place serves as key, which is unique within one answer, though after the next load the
      // same key may stand for another entry. A record without a known name gets `undefined`.
      return items.map((item, place) => ({ ...item, key: String(place), name: names.get(item.rk) }));
    }, setRows);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the filter is another one
  useEffect(() => void load(), [user]);

  // Table hooks such as `useSorted` compare columns by identity, so new objects at each drawing
  // would undo their memoizing. Only another language or other texts make new ones.
  const columns = useMemo(
    (): TableColumn<Row>[] => [
      { key: 'at', label: text.time, width: 172, kind: 'date', text: ({ at }) => moment(at, language, 'seconds') },
      { key: 'user', label: text.who, width: 108, text: ({ user }) => lanText(user) || '—' },
      { key: 'type', label: text.event, width: 124, text: eventText },
      { key: 'detail', label: text.detail, width: 300, text: detailText },
    ],
    [text, language],
  );
  return (
    <PageSection title={text.title}>
      <div className={page.row}>
        <Input
          icon={Search}
          size={28}
          className={styles.filter}
          aria-label={text.filter}
          placeholder={text.filter}
          value={user}
          onChange={(event) => setUser(event.target.value)}
        />
        <Button icon={RefreshCw} size={28} onClick={load}>
          {text.refresh}
        </Button>
      </div>
      <DataTable framed label={text.title} className={styles.list} rows={rows} rowKey={keyOf} columns={columns} />
    </PageSection>
  );
}
