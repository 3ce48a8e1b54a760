/*
 * Lists, counts, adds and deletes the comments on drawings, and sends notices about new ones.
 * Adding runs in a fixed order: the earlier authors are read, the comment is stored, then the
 * drawing's owner and those authors are notified. The comment matters more than its notices, so
 * most failures in that last step are swallowed.
 */
import { recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import { AuthError, libError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import type { LibraryComment } from '../provider/records.ts';
import { recordsPath } from '../rest.ts';
import { feature } from './feature.ts';
import { or, q } from './filter.ts';
import { listAll } from './listAll.ts';
import type { ServerLink } from './ServerLink.ts';
import { personIn } from './serverRecords.ts';
import { storeOnce } from './storeOnce.ts';

const COMMENTS = recordsPath('comments');
/** Characters. */
const COMMENT_MAX = 2000;
const PREVIEW_MAX = 300;

export const commentsOf = (link: ServerLink) => ({
  async listComments(drawing: string): Promise<LibraryComment[]> {
    const query = { sort: 'created', filter: `drawing = ${q(drawing)}`, expand: 'author' };
    return (await feature('comments', listAll(link, COMMENTS, query, { perPage: 50, most: 40 }))).map(mapComment);
  },

  async commentCounts(drawings: readonly string[]): Promise<Map<string, number>> {
    // A guest gets an empty map, not zeros, so a caller can tell "not known" from "no comments".
    if (drawings.length === 0 || !link.session) return new Map();
    // Each drawing starts at 0, because the answer has rows only for those with comments. For
    // drawings A and B and two rows of A, the result is A 2 and B 0.
    const counts = new Map(drawings.map((id) => [id, 0]));
    const filter = or(drawings.map((id) => `drawing = ${q(id)}`));
    const query = { perPage: 500, skipTotal: 1, fields: 'drawing', filter };
    const { items } = await feature('comments', link.json(COMMENTS, { query }));
    for (const { drawing } of recordsOf(items)) {
      const count = counts.get(textOf(drawing));
      if (count !== undefined) counts.set(textOf(drawing), count + 1);
    }
    return counts;
  },

  async addComment(drawing: string, typed: string, newId = newDrawingId()): Promise<LibraryComment> {
    const { id: author, name } = link.needUser();
    // Cut without a word after trimming, so leading blanks don't use up the limit.
    const text = typed.trim().slice(0, COMMENT_MAX);
    if (text === '') throw libError('commentEmpty', 400);
    const earlier = { perPage: 500, skipTotal: 1, fields: 'author', filter: `drawing = ${q(drawing)}` };
    // Read before anything is stored: if this fails, no comment is left behind.
    const { items } = await feature('comments', link.json(COMMENTS, { query: earlier }));
    const authors = recordsOf(items).map((comment) => textOf(comment.author));
    const request = { body: { id: newId, drawing, author, text }, query: { expand: 'author' } };
    // The id is fixed before sending, so a caller that passes the same newId again names the same
    // comment.
    const comment = mapComment(await feature('comments', storeOnce(link, 'comments', newId, request)));
    await notify(link, comment, authors).catch((error) => {
      if (error instanceof AuthError) throw error; // everything else leaves the comment without its notices
    });
    // The session's name fills in when the answer brings no author name.
    return { ...comment, authorName: comment.authorName || name };
  },

  async deleteComment(id: string): Promise<void> {
    await link.request(recordsPath('comments', id), { method: 'DELETE' });
  },
});

const mapComment = (record: Stored): LibraryComment =>
  withoutMissing({
    id: textOf(record.id),
    drawingId: textOf(record.drawing),
    authorId: textOf(record.author),
    authorName: personIn(record, 'author'),
    text: textOf(record.text),
    createdAt: textOf(record.created),
  });

/** Tells the drawing's owner, and everybody who had commented on it. */
async function notify(link: ServerLink, { id, drawingId, text }: LibraryComment, authors: readonly string[]) {
  const actor = link.needUser().id;
  const query = { fields: 'id,owner' };
  // An owner that can't be read becomes an empty text, which the loop below skips. Only a lost
  // sign-in ends the notices here.
  const owner = await link.json(recordsPath('drawings', drawingId), { query }).then(
    (drawing) => textOf(drawing.owner),
    (error) => {
      if (error instanceof AuthError) throw error;
      return ''; // the others hear of it all the same
    },
  );
  // The ellipsis counts too: a text of 301 characters becomes 299 and the sign, 300 in all.
  const preview = text.length > PREVIEW_MAX ? `${text.slice(0, PREVIEW_MAX - 1)}…` : text;
  // The set gives each person one notice, however often they commented. An owner who also
  // commented gets the kind "comment", not "reply", and the actor gets none.
  for (const user of new Set([owner, ...authors])) {
    if (user === '' || user === actor) continue;
    const kind = user === owner ? 'comment' : 'reply';
    const body = { user, actor, kind, drawing: drawingId, comment: id, text: preview, read: false };
    // Sent one after another; the first that fails ends the loop, and addComment decides whether
    // the failure counts.
    await link.request(recordsPath('notifications'), { method: 'POST', body });
  }
}
