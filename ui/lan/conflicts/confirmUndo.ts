// An undo brings back whole states: it could take back what a colleague has changed since, without a word.
import { changedFields } from '#model/sync/merge.ts';
import { filterOf } from '#model/sync/rebase.ts';
import { collOf, kindOfRk } from '#model/sync/recordKeys.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import { split } from '#model/sync/split.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { DELETED, lanActive, type RemoteEdit, useLan } from '#ui/records/access/lanStore.ts';
import { fieldName } from '#ui/records/colleagues/fieldName.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

const TEXTS = texts({
  title: {
    tr: 'Bu alan(lar)ı {{users}} değiştirdi ({{fields}}) — yine de geri alınsın mı?',
    en: '{{users}} changed these fields ({{fields}}) — undo anyway?',
  },
  text: { tr: 'Geri alırsanız onların değeri de eski hâline döner.', en: 'Undo puts their values back too.' },
  ok: { tr: 'Geri al', en: 'Undo' },
});

/**
 * Counted after equal names are merged: of eight different field names the first six are shown,
 * and nothing in the question says that two are left out. The users have no such limit.
 */
const MOST_FIELDS = 6;

interface Collision {
  field: string;
  user: string;
}

/** `since`: when the step was done that is taken back. What a colleague has changed before, it does not touch. */
export async function confirmUndoAgainstRemote(
  kind: SyncKind,
  now: object,
  then: object,
  since: number,
): Promise<boolean> {
  const { remote } = useLan.getState();
  // With no active LAN the list stays empty, so the undo goes ahead without a question, whatever
  // `remote` still holds.
  const found = lanActive() ? collisions(kind, now, then, newerThan(since, kind, remote)) : [];
  if (found.length === 0) return true;
  // Without `most` the slice ends at undefined and keeps the whole list. The Set comes first, so a
  // colleague who changed three of the fields is named once.
  const listed = (names: string[], most?: number) => [...new Set(names)].slice(0, most).join(', ');
  const text = textsNow(TEXTS);
  const users = listed(found.map(({ user }) => user));
  const fields = listed(
    found.map(({ field }) => fieldName(field)),
    MOST_FIELDS,
  );
  return confirm({ title: text.title({ users, fields }), text: text.text || undefined, ok: text.ok });
}

type Remote = ReadonlyMap<string, ReadonlyMap<string, RemoteEdit>>;

function newerThan(since: number, kind: SyncKind, remote: Remote): Remote {
  const newer = [...remote].flatMap(([rk, edits]) => {
    // An edit made at the very moment `since` still counts: with `since` 100, edits at 90, 100 and
    // 120 leave the last two. A record with no edit left is dropped, so that an empty map can end
    // `collisions` early.
    const own = kindOfRk(rk) === kind ? [...edits].filter(([, { at }]) => at >= since) : [];
    return own.length > 0 ? [[rk, new Map(own)] as const] : [];
  });
  return new Map(newer);
}

/** Only the records that others have changed are compared. */
function collisions(kind: SyncKind, now: object, then: object, remote: Remote): Collision[] {
  if (remote.size === 0) return [];
  const chosen = filterOf([...remote.keys()]);
  const [current, target] = [split(kind, now, chosen), split(kind, then, chosen)];
  return [...remote].flatMap(([rk, edits]) => {
    const [before, after] = [current.get(rk), target.get(rk)];
    // Holds for a record that is the same object in both states, and for one that is in neither,
    // where both sides are undefined.
    if (before === after) return [];
    return changedFields(collOf(rk), before, after).flatMap((field) => {
      // A deletion is kept under DELETED. When the colleague has no edit of this very field, the
      // deletion stands in for it, so each field that the undo would change in that record
      // collides.
      const edit = edits.get(field) ?? edits.get(DELETED);
      return edit ? [{ field, user: edit.user }] : [];
    });
  });
}
