import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { LONGEST } from '../dialog/saveInput.ts';
import type { SaveInput } from '../provider/records.ts';
import { pocketBaseProvider } from './pocketBaseProvider.ts';

interface StandIn {
  url: string;
  requests: string[];
  connection: 'good' | 'none' | 'lostAnswers';
  addUser(name: string, role?: string): { id: string; identity: string; password: string; token: string };
  tokenOf(id: string, life: number): string;
  database: { records(collection: string): ReadonlyMap<string, object> };
  end(): Promise<void>;
}
/** The page's files know no types of Node, in which the stand-in runs. */
const STAND_IN = '../../../test/app/libraryServer.ts';
/**
 * The path is passed as a constant instead of a literal, so the type checker does not follow it
 * into the module. What comes back is untyped, and StandIn must be kept in step with the module by
 * hand.
 */
const start = async (options?: object): Promise<StandIn> => (await import(STAND_IN)).startLibraryServer(options);

const server = await start();
afterAll(() => server.end());
// Only the connection and the log are reset; users and records stay. The log is emptied in place,
// because a new array put here might not be the one the server writes to.
beforeEach(() => {
  server.connection = 'good';
  server.requests.length = 0;
});

let people = 0;
/**
 * Signs in a new user, whose number keeps the names apart, and adds his id to the provider. The
 * two slashes after the address check that a base URL entered with them works too.
 */
async function join(role?: string) {
  const { id, identity, password } = server.addUser(`Kişi${++people}`, role);
  const provider = pocketBaseProvider({ baseUrl: `${server.url}//` });
  await provider.login(identity, password);
  return Object.assign(provider, { id });
}

/**
 * The title inside the document is the length of the given title, so 'Köşe' gives "4". A test can
 * thus tell the document's own title from that of the record.
 */
const drawing = (title: string, more: Partial<SaveInput> = {}): SaveInput => ({
  title,
  tags: [],
  standard: 'ISO',
  vnl: `{"id":"doc-1","title":"${title.length}"}`,
  ...more,
});
const titles = async (provider: Awaited<ReturnType<typeof join>>, query: object) =>
  (await provider.list(query)).items.map(({ title }) => title);

test('a drawing is saved, found by everybody, changed by its owner and kept in its revisions', async () => {
  const [owner, colleague] = [await join(), await join()];
  const thumbPng = new Uint8Array([0x89, 0x50, 0x4e, 0x47]);
  const { meta } = await owner.save(drawing('Tek V', { thumbPng, note: 'ilk' }));
  expect(meta).toMatchObject({
    ownerId: owner.id,
    ownerName: owner.currentUser()?.name,
    standard: 'ISO',
    deleted: false,
  });
  // Fetched without any headers, as a picture on a page would be, so the address alone must be
  // enough.
  expect((await fetch(meta.thumbUrl ?? '')).ok).toBe(true);

  // The base is the time of the first save. It is current for the colleague, whose refusal is
  // therefore one of permission and not a conflict.
  const next = drawing('Tek V', { id: meta.id, vnl: '{"a":2}', baseUpdatedAt: meta.updatedAt });
  await expect(colleague.save(next)).rejects.toMatchObject({ name: 'PermissionError', code: 'recordDenied' });
  const { meta: second } = await owner.save(next);
  // Other content on the same base, which the second save has just outdated, so this one has to be
  // a conflict.
  const late = owner.save({ ...next, vnl: '{"a":3}' });
  await expect(late).rejects.toMatchObject({ name: 'ConflictError', serverUpdatedAt: second.updatedAt });
  expect((await colleague.get(meta.id)).vnl).toBe('{"a":2}');
  const revisions = await colleague.listRevisions(meta.id);
  // An array here must match in length too: two revisions, newest first, show that neither refused
  // save left one behind.
  expect(revisions).toMatchObject([{ rev: 2 }, { rev: 1, note: 'ilk', editedById: owner.id }]);
  expect((await colleague.getRevision(revisions[1]?.id ?? '')).vnl).toContain('doc-1');
});

test('a copy is a document of its own, and a save over a deleted drawing becomes a new one', async () => {
  const [owner, colleague] = [await join(), await join()];
  const { meta } = await owner.save(drawing('Köşe'));
  const copy = await colleague.duplicate(meta.id);
  expect(copy).toMatchObject({ title: 'Köşe (kopya)', ownerId: colleague.id });
  // The document inside the copy gets an id of its own, while its inner title stays "4" although
  // the record is now called 'Köşe (kopya)'.
  expect(JSON.parse((await colleague.get(copy.id)).vnl)).toEqual({
    id: expect.not.stringMatching('doc-1'),
    title: '4',
  });

  await owner.remove(meta.id);
  await expect(colleague.get(meta.id)).rejects.toThrow('Çizim silinmiş.');
  // The save still names the deleted id and its last known time. It must neither fail nor revive
  // that record, and the list afterwards holds the new drawing alone.
  const again = await owner.save(drawing('Köşe', { id: meta.id, baseUpdatedAt: meta.updatedAt }));
  expect(again.meta.id).not.toBe(meta.id);
  expect(await titles(owner, { ownerId: owner.id })).toEqual(['Köşe']);
});

test('a save whose answer is lost is stored once, and is no conflict with itself', async () => {
  const owner = await join();
  // The id is chosen before the first attempt. That is how the second attempt can be recognised as
  // the same drawing.
  const first = drawing('Flanş', { newId: 'flans0000000001' });
  server.connection = 'lostAnswers';
  await expect(owner.save(first)).rejects.toMatchObject({ name: 'OfflineError' });
  server.connection = 'good';
  const { meta } = await owner.save(first);
  expect(meta.id).toBe('flans0000000001');
  const next = { ...first, id: meta.id, vnl: '{"a":2}', baseUpdatedAt: meta.updatedAt };
  const { meta: second } = await owner.save(next);
  // The same save again, on a base that its first sending has outdated, answers with the stored
  // record. Since toEqual takes undefined for absent, this answer must carry no favorite mark.
  expect((await owner.save(next)).meta).toEqual({ ...second, favorite: undefined });
  expect(await titles(owner, { ownerId: owner.id })).toEqual(['Flanş']);
  // One revision for the first save and one for the change; a repeated save that counted would
  // make three or more.
  expect(await owner.listRevisions(meta.id)).toHaveLength(2);
});

test('a save whose answer is lost, and whose drawing is deleted before it is sent again, makes one new drawing', async () => {
  const owner = await join();
  const first = drawing('Flanş', { newId: 'silinen00000001' });
  server.connection = 'lostAnswers';
  await expect(owner.save(first)).rejects.toMatchObject({ name: 'OfflineError' });
  server.connection = 'good';
  // That this succeeds shows that the drawing was stored although its answer was lost.
  await owner.remove('silinen00000001');
  const { meta } = await owner.save(first);
  // Sent a third time under the id of the deleted drawing, the save must find the replacement made
  // just before instead of making another.
  expect((await owner.save(first)).meta.id).toBe(meta.id);
  expect(await titles(owner, { ownerId: owner.id })).toEqual(['Flanş']);
});

test('the longest texts that can be entered are stored', async () => {
  const admin = await join('admin');
  // The letter 'ş' takes two bytes in UTF-8, so a limit that counted bytes instead of characters
  // would refuse these texts.
  const [title, note, description] = [LONGEST.title, LONGEST.note, LONGEST.description].map((n) => 'ş'.repeat(n));
  expect((await admin.save(drawing(title ?? '', { note }))).meta.title).toBe(title);
  const { id } = await admin.publishTemplate({ title, description, vnl: '{}' });
  await admin.removeTemplate(id);
});

test('a search finds what holds the text, and no text changes what is asked', async () => {
  const owner = await join();
  // Places run from 0 to 2 and the ids from 1 to 3, so the drawing with the id search000000002 has
  // the tag 'etiket "1"'.
  for (const [place, title] of ['ŞİŞE 3" %50', 'ısı_a', 'D:\\boru'].entries())
    await owner.save(drawing(title, { newId: `search00000000${place + 1}`, tags: [`etiket "${place}"`, 'tüm'] }));
  // Expected titles for each text, newest first where there are several. Upper and lower case
  // match by Turkish letters, 'ISI' finding 'ısı_a'; quotes, backslash, '%' and '_' stand for
  // themselves; a '#' looks for the beginning of an id, so '#sear' finds all three. A text of 4000
  // letters finds nothing but must not fail.
  const searches: Record<string, string[]> = {
    şişe: ['ŞİŞE 3" %50'],
    ISI: ['ısı_a'],
    ısı_: ['ısı_a'],
    '" || title ~ "': [],
    '3" %': ['ŞİŞE 3" %50'],
    'etiket "1"': ['ısı_a'],
    '"': ['ŞİŞE 3" %50'],
    '[': [],
    '%': ['ŞİŞE 3" %50'],
    'D:\\': ['D:\\boru'],
    ['x'.repeat(4000)]: [],
    '#search000000001': ['ŞİŞE 3" %50'],
    search000000002: ['ısı_a'],
    '#sear': ['D:\\boru', 'ısı_a', 'ŞİŞE 3" %50'],
  };
  for (const [query, found] of Object.entries(searches)) {
    // The query stands on both sides only so that a failing comparison names it.
    expect([query, await titles(owner, { query, ownerId: owner.id, tags: ['tüm'] })]).toEqual([query, found]);
    // Only the first drawing has the tag 'etiket "0"', and only its title begins with 'Ş'. With
    // that tag, a search may find this one or nothing.
    const first = found.filter((title) => title.startsWith('Ş'));
    expect([query, await titles(owner, { query, tags: ['etiket "0"'] })]).toEqual([query, first]);
  }
});

test('more favourites than a filter can name are paged as one list', async () => {
  const owner = await join();
  for (let n = 1; n <= 140; n++) {
    const { meta } = await owner.save(drawing(`F${n}`));
    await owner.addFavorite(meta.id);
  }
  const page = await owner.list({ favoritesOnly: true, page: 2, perPage: 12 });
  expect(page).toMatchObject({ page: 2, totalItems: 140, totalPages: 12 });
  // The newest come first: page 1 holds F140 to F129, so page 2 runs from F128 down to F117. 140
  // drawings at 12 a page make 11 full pages and one of 8.
  expect(page.items.map(({ title }) => title)).toEqual(Array.from({ length: 12 }, (_, n) => `F${128 - n}`));
  // A query of 594 characters and a tag of 300 must give an empty page instead of an error.
  const long = await owner.list({ favoritesOnly: true, query: 'ş "i" '.repeat(99), tags: ['t'.repeat(300)] });
  expect(long).toMatchObject({ items: [], totalItems: 0 });
  // A favourite that was added twice must be gone after one removal, which leaves 139 of 140.
  await owner.addFavorite(page.items[0]?.id ?? ''); // again
  await owner.removeFavorite(page.items[0]?.id ?? '');
  expect(await owner.list({ favoritesOnly: true })).toMatchObject({ totalItems: 139 });
});

test('a sign-in is renewed in time, once; one that is refused ends, and no other', async () => {
  const { id } = await join();
  const user = { id, name: 'Eski', email: '', role: 'viewer' };
  // The token is still valid but close to its end, and the user in the session is out of date: a
  // viewer with an old name.
  const near = { token: server.tokenOf(id, 60), user };
  const onSession = vi.fn();
  const provider = pocketBaseProvider({ baseUrl: server.url, session: near, onSession });
  // Two requests at the same moment both meet the ageing token and must share one renewal; the
  // save after them must not start another.
  await Promise.all([provider.list({}), provider.listTemplates()]);
  await provider.save(drawing('Yeni'));
  expect(server.requests.filter((request) => request.endsWith('auth-refresh'))).toHaveLength(1);
  // The role was 'viewer' in the session handed in, so 'editor' shows that the renewal also brings
  // the user up to date.
  expect(onSession).toHaveBeenCalledExactlyOnceWith({
    token: expect.any(String),
    user: expect.objectContaining({ role: 'editor' }),
  });

  const past = { token: server.tokenOf(id, -60), user };
  const expired = pocketBaseProvider({ baseUrl: server.url, session: past, onSession });
  // Without a connection nobody has refused the token, so the failure is an OfflineError and not a
  // lost sign-in.
  server.connection = 'none';
  await expect(expired.list({})).rejects.toMatchObject({ name: 'OfflineError' });
  server.connection = 'good';
  const refused = expired.list({});
  const other = { ...near, token: server.tokenOf(id, 9999999) };
  await expect(refused).rejects.toMatchObject({ name: 'AuthError', code: 'auth' });
  expect(expired.getSession()).toBeNull();
  expired.setSession(past);
  // The order matters: the renewal of the old session is under way when another session is set.
  // Its refusal may end only the session it was asked for, so the new one must still be the very
  // same object.
  const late = expired.refreshSession();
  expired.setSession(other);
  await expect(late).rejects.toMatchObject({ name: 'AuthError' });
  expect(expired.getSession()).toBe(other);
});

test('after a new password the old sign-in ends, and nobody is told that he may not save', async () => {
  const owner = await join();
  const { meta } = await owner.save(drawing('Flanş'));
  Object.assign(server.database.records('users').get(owner.id) ?? {}, { password: 'yeni şifre' });
  // The owner may remove his drawing, so a PermissionError would mislead him; the cause is the
  // sign-in.
  await expect(owner.remove(meta.id)).rejects.toMatchObject({ name: 'AuthError', code: 'auth' });
  expect(owner.getSession()).toBeNull();
});

test('comments tell the owner and everybody who had commented, each once', async () => {
  const [owner, ada, bora] = [await join(), await join(), await join()];
  const { meta } = await owner.save(drawing('Boru'));
  await ada.addComment(meta.id, 'Bir');
  await ada.addComment(meta.id, 'İki');
  // The leading space is trimmed and the 2500 letters are cut to 2000.
  const { text } = await bora.addComment(meta.id, ` ${'ş'.repeat(2500)}`);
  expect(text).toHaveLength(2000);
  expect(await owner.unreadCount()).toBe(3);
  const [latest] = await owner.listNotifications();
  // The notification quotes the comment shortened to 300 characters: 299 letters and the ellipsis.
  expect(latest).toMatchObject({ kind: 'comment', drawingTitle: 'Boru', text: `${'ş'.repeat(299)}…`, read: false });
  // Ada has commented twice, yet Bora's comment gives her one notification, and her own give her
  // none.
  expect(await ada.listNotifications()).toMatchObject([{ kind: 'reply', actorId: bora.id }]);
  await owner.markNotificationsRead('all');
  expect(await owner.listNotifications({ unreadOnly: true })).toEqual([]);
  // An id without comments is counted as 0 and not left out of the map.
  expect(await owner.commentCounts([meta.id, 'none'])).toEqual(
    new Map([
      [meta.id, 3],
      ['none', 0],
    ]),
  );
  const [first] = await owner.listComments(meta.id);
  // Bora neither wrote this comment nor owns the drawing.
  await expect(bora.deleteComment(first?.id ?? '')).rejects.toMatchObject({ code: 'recordDenied' });
});

test('a chat message carries a picture and drawings, and newer ones are asked for by its time', async () => {
  const owner = await join();
  const { meta } = await owner.save(drawing('Dirsek'));
  // The file name has no extension, so the '.jpg' expected below must come from the type.
  const image = new File([new Uint8Array([0xff, 0xd8, 0xff])], 'x', { type: 'image/jpeg' });
  const sent = await owner.sendChat({ text: 'Bak', image, drawingIds: [meta.id] });
  expect(sent).toMatchObject({ channel: 'genel', drawings: [{ id: meta.id, title: 'Dirsek' }] });
  expect(sent.imageUrl).toMatch(/ekran_\w+\.jpg$/);
  expect((await fetch(sent.imageUrl ?? '')).ok).toBe(true);
  // The time itself is excluded, or the message just sent would come back.
  expect(await owner.listChat({ after: sent.created })).toEqual([]);
  await owner.remove(meta.id);
  // The deleted drawing stays in the message as a missing one, and a limit of 0 does not mean
  // none. The list must hold exactly one message, so no earlier test may send to the chat.
  expect(await owner.listChat({ limit: 0 })).toMatchObject([{ drawings: [{ missing: true }] }]);
});

test('a comment and a message whose answers were lost are sent again and stored once', async () => {
  const owner = await join();
  const { meta } = await owner.save(drawing('Dirsek'));
  const [comment, message] = ['c', 'm'].map((letter) => letter.repeat(15)) as [string, string];
  // The same ids are used in both rounds. In the first the records are stored and the answers
  // lost, so the second must succeed without storing them again.
  for (const connection of ['lostAnswers', 'good'] as const) {
    server.connection = connection;
    const jobs = [owner.addComment(meta.id, 'Bir', comment), owner.sendChat({ text: 'İki', newId: message })];
    // Rejections are expected in the first round, and both requests must be over before the
    // connection changes.
    const outcomes = await Promise.allSettled(jobs);
    expect(outcomes.map(({ status }) => status)).toEqual(
      Array(2).fill(connection === 'good' ? 'fulfilled' : 'rejected'),
    );
  }
  expect(await owner.listComments(meta.id)).toMatchObject([{ id: comment, text: 'Bir' }]);
  expect((await owner.listChat()).filter(({ text }) => text === 'İki')).toMatchObject([{ id: message }]);
});

test('only administrators manage templates', async () => {
  const [admin, editor] = [await join('admin'), await join()];
  await expect(editor.publishTemplate({ title: 'T', vnl: '{}' })).rejects.toMatchObject({ code: 'templateAdminOnly' });
  const { id } = await admin.publishTemplate({ title: 'T', vnl: '{}' });
  // Only the category is sent; the title must survive the change.
  expect(await admin.updateTemplate(id, { category: 'Boru' })).toMatchObject({
    title: 'T',
    category: 'Boru',
    description: '',
  });
  // This provider has no session: reading a template takes no sign-in.
  expect((await pocketBaseProvider({ baseUrl: server.url }).getTemplate(id)).vnl).toBe('{}');
  await admin.removeTemplate(id);
  await expect(admin.removeTemplate(id)).rejects.toMatchObject({ name: 'NotFoundError', code: 'templateMissing' });
});

test('each refusal says what it means', async () => {
  const guest = pocketBaseProvider({ baseUrl: server.url });
  const account = { email: ' ada@firma.com ', password: 'password1', name: 'Ada' };
  await expect(guest.save(drawing('X'))).rejects.toMatchObject({ message: 'Önce giriş yapın.' });
  await expect(guest.login('ada@firma.com', 'x')).rejects.toMatchObject({ name: 'AuthError', code: 'authBad' });
  await expect(guest.register({ ...account, email: 'ada' })).rejects.toMatchObject({ code: 'emailInvalid' });
  await expect(guest.register({ ...account, password: 'x' })).rejects.toMatchObject({ code: 'passwordShort' });
  // In UTF-8 these 40 letters take 80 bytes.
  await expect(guest.register({ ...account, password: 'ş'.repeat(40) })).rejects.toMatchObject({
    code: 'passwordLong',
  });
  expect(await guest.register(account)).toMatchObject({ name: 'Ada', email: 'ada@firma.com', role: 'editor' });
  await expect(guest.register(account)).rejects.toMatchObject({ code: 'emailTaken' });
  await expect((await join('viewer')).save(drawing('X'))).rejects.toMatchObject({ code: 'roleTooLow' });
  await expect(guest.get('yok')).rejects.toMatchObject({ name: 'NotFoundError', message: 'Kayıt bulunamadı.' });

  const failure = Response.json({ message: 'x'.repeat(9999), data: {} }, { status: 500 });
  const busy = Response.json({ message: 'Too Many Requests.', data: {} }, { status: 429 });
  // Each prepared answer serves one call, the 429 first and the 500 second. After them the spy
  // passes calls on to the real fetch, which the rest of the test needs.
  vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(busy).mockResolvedValueOnce(failure);
  await expect(guest.listTemplates()).rejects.toMatchObject({ code: 'tooMany' });
  await expect(guest.listTemplates()).rejects.toMatchObject({ message: 'x'.repeat(300) });

  // A second server that lacks four collections. Three of them are reported as features that are
  // not available, the templates as a missing table.
  const bare = await start({ without: ['comments', 'notifications', 'chat_messages', 'templates'] });
  const { identity, password } = bare.addUser('Ada');
  const provider = pocketBaseProvider({ baseUrl: bare.url });
  await provider.login(identity, password);
  const unavailable = { name: 'FeatureUnavailableError' };
  await expect(provider.listComments('a')).rejects.toMatchObject({ ...unavailable, feature: 'comments' });
  await expect(provider.listNotifications()).rejects.toMatchObject({ ...unavailable, feature: 'notifications' });
  await expect(provider.listChat()).rejects.toMatchObject({ ...unavailable, feature: 'chat' });
  await expect(provider.listTemplates()).rejects.toMatchObject({ code: 'tableMissing' });
  // The count gives null where the list of the same collection throws.
  expect(await provider.unreadCount()).toBeNull();
  await bare.end();
});
