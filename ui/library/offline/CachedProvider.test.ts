import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { useStore } from '#ui/drawing/store.ts';
import { OfflineError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta, SaveInput } from '../provider/records.ts';
import { pocketBaseProvider } from '../server/pocketBaseProvider.ts';
import { CachedProvider } from './CachedProvider.ts';
import { attachQueue, flushPending, resolvePending, usePending } from './pendingSaves.ts';

// Vitest lifts this above the imports, so the modules under test already get the replacement when
// they load.
vi.mock('#bridge/api.ts', () => ({ api: { demo: { initial: { active: false } }, library: {} } }));

interface StandIn {
  url: string;
  /**
   * Under 'lostAnswers' a call fails for the page, yet repeating it must not leave a second
   * drawing on the server.
   */
  connection: 'good' | 'none' | 'lostAnswers';
  addUser(name: string, role?: string): { identity: string; password: string };
  end(): Promise<void>;
}
/** The page's files know no types of Node, in which the stand-in runs. */
const STAND_IN = '../../../test/app/libraryServer.ts';
/**
 * One server for the whole file; what keeps the tests apart is the new user that each of them
 * gets.
 */
const server: StandIn = await (await import(STAND_IN)).startLibraryServer();
afterAll(() => server.end());

/** A disk as the back end keeps it: what it has refused is written later. */
class Disk {
  isFull = false;
  /**
   * What a restart brings back.
   */
  #written = new Map<string, string>();
  /**
   * What the running application reads; it can be ahead of what is written.
   */
  #values = new Map<string, string>();

  /**
   * On a full disk, values that were not written are lost here; otherwise they are written first.
   */
  restart(): void {
    if (!this.isFull) this.#write();
    this.#values = new Map(this.#written);
  }
  get = async (key: string) => this.#values.get(key) ?? null;
  /**
   * The value is changed before the write can fail: a refused set rejects, yet get already returns
   * the new value and the next successful write takes it along.
   */
  set = async (key: string, value: string) => {
    this.#values.set(key, value);
    this.#write();
  };
  remove = async (key: string) => {
    this.#values.delete(key);
    this.#write();
  };
  #write(): void {
    if (this.isFull) throw new Error('ENOSPC');
    // A copy, or later changes would count as written at once.
    this.#written = new Map(this.#values);
  }
}

/**
 * Never reset, since the names have to stay unique on the shared server.
 */
let people = 0;
let disk: Disk;
let inner: LibraryProvider;
/** The same user at another computer, who has a connection. */
let elsewhere: LibraryProvider;
let library: CachedProvider;
let account: { identity: string; password: string };

/** The application starts, with the server that is set. */
async function start(address = server.url): Promise<CachedProvider> {
  disk.restart();
  library = new CachedProvider({ inner, storage: disk, server: address });
  attachQueue(library);
  // Waits until the queue is no longer being sent, so a test can look at the server right after
  // start().
  await expect.poll(() => usePending.getState().flushing, { interval: 1 }).toBe(false);
  return library;
}

beforeEach(async () => {
  server.connection = 'good';
  disk = new Disk();
  account = server.addUser(`Kişi${++people}`);
  // Two providers with logins of their own, so a login in one test can change `inner` and leave
  // `elsewhere` as it is.
  [inner, elsewhere] = [0, 1].map(() => pocketBaseProvider({ baseUrl: server.url })) as [
    LibraryProvider,
    LibraryProvider,
  ];
  for (const provider of [inner, elsewhere]) await provider.login(account.identity, account.password);
  await start();
});

/**
 * The document's id follows from the title, so saves under one title are versions of one document,
 * told apart by the text.
 */
const drawing = (title: string, text = title): SaveInput => ({
  title,
  tags: [],
  standard: 'ISO',
  vnl: JSON.stringify({ id: `document ${title}`, text }),
});
/**
 * The server's last known time of change goes along as the base of the next save, by which a
 * colleague's change can be noticed.
 */
const linked = ({ id, updatedAt, title, ownerId }: DrawingMeta) => ({ id, baseUpdatedAt: updatedAt, title, ownerId });
/** Saves the open drawing in the way of the library's dialog. */
async function saveOpen(title: string, text?: string) {
  const { libRef, setLibRef } = useStore.getState();
  const link = libRef ? { id: libRef.id, baseUpdatedAt: libRef.baseUpdatedAt } : {};
  const saved = await library.save({ ...drawing(title, text), ...link });
  // Reached only if the save went through or was queued; after an error the old link stays.
  setLibRef(linked(saved.meta));
  return saved;
}
const ownerId = () => inner.currentUser()?.id ?? '';
/**
 * Collects the texts by title in arrays, so a drawing that arrived twice shows up as ['1', '2']
 * instead of one hiding the other. It asks for the drawings of whoever is signed in at `inner`.
 */
async function stored(): Promise<Record<string, string[]>> {
  const found: Record<string, string[]> = {};
  for (const { id, title } of (await elsewhere.list({ ownerId: ownerId(), perPage: 100 })).items)
    found[title] = [...(found[title] ?? []), JSON.parse((await elsewhere.get(id)).vnl).text];
  return found;
}

test('without a connection drawings are listed, searched, opened and saved; each arrives once', async () => {
  useStore.getState().setLibRef(null);
  const { meta } = await elsewhere.save(drawing('Flanş'));
  await elsewhere.save(drawing('Köşe'));
  // These three calls fill the cache: one list under its own question, one without a filter that
  // can be searched later, and one drawing.
  await library.list({ ownerId: ownerId(), perPage: 12 });
  await library.list({ perPage: 12 });
  await library.get(meta.id);
  server.connection = 'none';
  expect(await library.list({ ownerId: ownerId(), perPage: 12 })).toMatchObject({ fromCache: true, totalItems: 2 });
  // Nobody has asked this before, so the answer is searched out of the unfiltered list.
  expect(await library.list({ query: 'flan' })).toMatchObject({ fromCache: true, items: [{ title: 'Flanş' }] });
  await expect(library.duplicate(meta.id)).rejects.toThrow(OfflineError);

  useStore.getState().setLibRef(linked((await library.get(meta.id)).meta));
  // The time of change stays the server's, because the server has not seen this save yet.
  expect(await saveOpen('Flanş', '1')).toMatchObject({
    queued: true,
    meta: { id: meta.id, updatedAt: meta.updatedAt },
  });
  await saveOpen('Flanş', '2');
  useStore.getState().setLibRef(null);
  const { meta: fresh } = await saveOpen('Yeni', '1');
  // The new drawing has only a local id so far; it must survive the restart and still take the
  // next save.
  await start();
  await saveOpen('Yeni', '2');
  expect((await library.get(fresh.id)).vnl).toContain('"2"');
  // Four saves but two drawings: a later save replaces the one that waits.
  expect(usePending.getState().items).toHaveLength(2);

  server.connection = 'good';
  expect(await library.flush()).toMatchObject({ saved: [{ localId: meta.id }, { localId: fresh.id }], remaining: 0 });
  expect(await stored()).toEqual({ Flanş: ['2'], Köşe: ['Köşe'], Yeni: ['2'] });
  // The open drawing was linked by its local id before the flush; this save has to reach the
  // drawing that came of it, not make another.
  expect(await saveOpen('Yeni', '3')).not.toHaveProperty('queued');
  expect(await stored()).toMatchObject({ Yeni: ['3'] });
});

test('of a drawing that a colleague has changed meanwhile the user decides; a copy is a document of its own', async () => {
  const { meta } = await elsewhere.save(drawing('Tek V'));
  useStore.getState().setLibRef(linked(meta));
  server.connection = 'none';
  await saveOpen('Tek V', 'mine');
  server.connection = 'good';
  await elsewhere.save({ ...drawing('Tek V', 'theirs'), id: meta.id });
  await saveOpen('Tek V', 'mine again').catch(({ name }) => expect(name).toBe('ConflictError'));
  await flushPending();
  // The empty object asks only that a conflict is noted, whatever it holds.
  expect(usePending.getState().items).toMatchObject([{ id: meta.id, conflict: {} }]);
  // The first attempt at the copy fails and the entry stays; the second must end with a single
  // copy, holding 'mine' and not the refused 'mine again'.
  server.connection = 'lostAnswers';
  await resolvePending(meta.id, 'copy');
  expect(usePending.getState()).toMatchObject({ items: [{ id: meta.id }], error: expect.any(String) });
  server.connection = 'good';
  await resolvePending(meta.id, 'copy');
  expect(usePending.getState()).toMatchObject({ items: [], error: null });
  expect(await stored()).toEqual({ 'Tek V': ['theirs'], 'Tek V (çevrimdışı kopya)': ['mine'] });
  const { libRef, doc } = useStore.getState();
  // The open drawing now belongs to the copy, and the document saved there carries the id of the
  // open one.
  expect(libRef?.id).not.toBe(meta.id);
  expect(JSON.parse((await library.get(libRef?.id ?? '')).vnl).id).toBe(doc.id);
});

test('what a colleague has deleted meanwhile arrives as a new drawing, and stays that one', async () => {
  const { meta } = await elsewhere.save(drawing('Tek V'));
  useStore.getState().setLibRef(linked(meta));
  server.connection = 'none';
  await saveOpen('Tek V', '1');
  const before = useStore.getState().libRef;
  server.connection = 'good';
  await elsewhere.remove(meta.id);
  // The first flush gets no answer, so the second has to find out that the drawing may have
  // arrived already.
  server.connection = 'lostAnswers';
  await flushPending();
  server.connection = 'good';
  await flushPending();
  expect(useStore.getState().libRef?.id).not.toBe(meta.id);
  // The old link names the deleted drawing, yet the save must land in the one that replaced it.
  useStore.getState().setLibRef(before); // as after a start from an older session
  await saveOpen('Tek V', '2');
  expect(await stored()).toEqual({ 'Tek V': ['2'] });
});

test('what is deleted while its save is on its way stays deleted', async () => {
  useStore.getState().setLibRef(null);
  const { meta } = await saveOpen('Flanş');
  server.connection = 'none';
  await saveOpen('Flanş', 'yeni');
  server.connection = 'good';
  await Promise.all([library.remove(meta.id), flushPending()]);
  // A second flush shows that nothing was left behind that would bring the drawing back.
  await flushPending();
  expect([await stored(), usePending.getState().items]).toEqual([{}, []]);
});

test('another server neither gets what waits nor answers with what the first one has told', async () => {
  useStore.getState().setLibRef(null);
  await elsewhere.save(drawing('Eski'));
  await library.list({});
  server.connection = 'none';
  await saveOpen('Bekleyen');
  // Only the address that the cache and queue are told changes; `inner` still talks to the first
  // server, so anything sent by mistake would show up there.
  await start('https://other.example/');
  await expect(library.list({})).rejects.toThrow(OfflineError);
  server.connection = 'good';
  expect(await library.flush()).toMatchObject({ saved: [], remaining: 1 });
  expect(usePending.getState().items).toMatchObject([{ title: 'Bekleyen', elsewhere: server.url }]);
  await start();
  expect(await stored()).toEqual({ Eski: ['Eski'], Bekleyen: ['Bekleyen'] });
});

test('what waits on a shared computer goes out under the name of who saved it', async () => {
  useStore.getState().setLibRef(null);
  server.connection = 'none';
  await saveOpen('Benim');
  server.connection = 'good';
  const { identity, password } = server.addUser(`Kişi${++people}`);
  await inner.login(identity, password);
  await start();
  // Lists the second user's drawings, as that one is signed in at `inner` now.
  expect(await stored()).toEqual({});
  // The counter has moved on for the second user, so the first one's name ends in one less.
  expect(usePending.getState().items).toMatchObject([{ title: 'Benim', colleague: `Kişi${people - 1}` }]);
  await inner.login(account.identity, account.password);
  await start();
  expect([await stored(), usePending.getState().items]).toEqual([{ Benim: ['Benim'] }, []]);
});

test('what waited for one library and is copied into another leaves the drawing in the first as it is', async () => {
  useStore.getState().setLibRef(null);
  const { meta } = await saveOpen('Flanş');
  server.connection = 'none';
  await saveOpen('Flanş', 'bekleyen');
  server.connection = 'good';
  await start('https://other.example/');
  await resolvePending(meta.id, 'copy');
  await start();
  useStore.getState().setLibRef(linked((await library.get(meta.id)).meta));
  // This must change the original: the earlier copy may not have redirected its id.
  await saveOpen('Flanş', 'sonraki');
  expect(await stored()).toEqual({ Flanş: ['sonraki'], 'Flanş (çevrimdışı kopya)': ['bekleyen'] });
});

test('whatever happens to the connection, the disk and the application, each drawing arrives once, as saved last', async () => {
  // A fixed seed makes the sequence the same in each run, so a failure can be repeated. The first
  // call turns 1 into 48271, and 48271 % 3 is 1, so the first connection is 'none'.
  let seed = 1;
  const chance = (of: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % of;
  };
  for (let run = 0; run < 8; run++) {
    // What the user was told is saved, by title; a refused save doesn't get in here.
    const last = new Map<string, { text: string; id: string }>();
    let title = '';
    let isRefused = false;
    const save = async (text: string) => {
      const { libRef, setLibRef } = useStore.getState();
      // A full disk is the one error that is allowed; it leaves `saved` undefined.
      const saved = await saveOpen(title, text).catch((error) => void expect(`${error}`).toContain('ENOSPC'));
      isRefused = !saved;
      if (!saved) return;
      last.set(title, { text, id: saved.meta.id });
      // The application has ended before it could note the save with the open drawing.
      if (libRef && saved.queued && chance(4) === 0) setLibRef(libRef);
    };
    for (let step = 0; step < 25; step++) {
      server.connection = (['good', 'none', 'lostAnswers'] as const)[chance(3)] ?? 'good';
      disk.isFull = chance(6) === 0;
      // A refused save is tried again before anything else happens, as the open drawing would
      // otherwise be lost.
      const next = title === '' ? 'new' : isRefused ? 'save' : ACTS[chance(ACTS.length)];
      if (next === 'restart') {
        // Makes room first, so the restart writes what the disk had refused instead of dropping
        // it.
        disk.isFull = false;
        await start();
      } else if (next === 'flush') await library.flush().catch(() => {});
      else if (next === 'open') {
        // With no drawings yet, `|| 1` avoids a remainder by zero; the empty id then finds no file
        // and the step is skipped.
        const [name = '', { id = '' } = {}] = [...last][chance(last.size || 1)] ?? [];
        const file = await library.get(id).catch(() => null);
        if (!file) continue;
        title = name;
        useStore.getState().setLibRef(linked(file.meta));
      } else if (next === 'new') {
        title = `${run}.${step}`;
        useStore.getState().setLibRef(null);
      }
      if (next !== 'restart' && next !== 'flush') await save(`${step}`);
    }
    server.connection = 'good';
    disk.isFull = false;
    if (isRefused) await save('last');
    await start();
    expect(await library.pending()).toEqual([]);
    const expected = [...last].map(([name, { text }]) => [name, [text]]);
    // The user keeps the drawings of earlier runs, so only this run's titles are compared; a title
    // that arrived twice still fails, as its array would be longer.
    expect(await stored()).toMatchObject(Object.fromEntries(expected));
  }
});

/**
 * Saving stands here twice, so it comes up in two of six cases.
 */
const ACTS = ['new', 'open', 'restart', 'flush', 'save', 'save'] as const;
