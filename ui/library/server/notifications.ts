/*
 * Reads and marks notifications through the shared link and turns the stored records into the
 * library's own shape. Without a session no request is made: the list is empty, marking does
 * nothing and the count is null. Marking everything first collects unread ids and then takes the
 * same path as marking chosen ones.
 */
import { recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import { NotFoundError } from '../provider/errors.ts';
import type { LibraryNotification } from '../provider/records.ts';
import { recordsPath } from '../rest.ts';
import { feature } from './feature.ts';
import type { ServerLink } from './ServerLink.ts';
import { expanded, given, personIn } from './serverRecords.ts';

const NOTIFICATIONS = recordsPath('notifications');
const UNREAD = 'read = false';

/** The server answers only those of the user who asks. */
export const notificationsOf = (link: ServerLink) => ({
  async listNotifications({ unreadOnly = false } = {}): Promise<LibraryNotification[]> {
    if (!link.session) return [];
    const filter = unreadOnly ? UNREAD : undefined;
    const query = { perPage: 50, skipTotal: 1, sort: '-created', filter, expand: 'actor,drawing' };
    const { items } = await feature('notifications', link.json(NOTIFICATIONS, { query }));
    return recordsOf(items).map(mapNotification);
  },

  async markNotificationsRead(wanted: readonly string[] | 'all'): Promise<void> {
    if (!link.session) return;
    // The ids are patched one after another, so a failure rejects at once: earlier ones stay
    // marked, later ones are not tried.
    for (const id of wanted === 'all' ? await unreadIds(link) : wanted) {
      const path = recordsPath('notifications', id);
      await feature('notifications', link.request(path, { method: 'PATCH', body: { read: true } }));
    }
  },

  // Null means that there is no count to show, because nobody is signed in or the server has no
  // such collection; 0 means that nothing is unread. The request is not wrapped in feature, so
  // that the NotFoundError itself arrives in the catch.
  async unreadCount(): Promise<number | null> {
    if (!link.session) return null;
    try {
      // One short record is enough, as totalItems counts all matches. The lists set skipTotal,
      // which must not be set here, or the server would not count.
      const { totalItems } = await link.json(NOTIFICATIONS, { query: { perPage: 1, fields: 'id', filter: UNREAD } });
      return Number(totalItems) || 0;
    } catch (error) {
      if (error instanceof NotFoundError) return null;
      throw error;
    }
  },
});

async function unreadIds(link: ServerLink): Promise<string[]> {
  const query = { perPage: 200, skipTotal: 1, fields: 'id', filter: UNREAD };
  const { items } = await feature('notifications', link.json(NOTIFICATIONS, { query }));
  return recordsOf(items).map(({ id }) => textOf(id));
}

/**
 * Any kind but 'reply' reads as 'comment'.
 */
const mapNotification = (record: Stored): LibraryNotification =>
  withoutMissing({
    id: textOf(record.id),
    kind: record.kind === 'reply' ? 'reply' : 'comment',
    actorId: given(record.actor),
    actorName: personIn(record, 'actor'),
    drawingId: given(record.drawing),
    drawingTitle: given(expanded(record, 'drawing')[0]?.title),
    commentId: given(record.comment),
    text: textOf(record.text),
    read: Boolean(record.read),
    createdAt: textOf(record.created),
  });
