import { beforeEach, expect, test, vi } from 'vitest';
import type { api } from '#bridge/api.ts';
import { textVersion } from '#bridge/fileText.ts';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { isDirty, useStore } from '../store.ts';
import { openDroppedFile, openFile, openPath, saveFile } from './drawingFiles.ts';

/** The back end: each test says what it answers. */
const backEnd = vi.hoisted(() => ({
  demo: { initial: { active: false } },
  loadSession: async () => null,
  saveSession: vi.fn<typeof api.saveSession>(),
  pathForFile: vi.fn<typeof api.pathForFile>(),
  openDocument: vi.fn<typeof api.openDocument>(),
  readDocumentAt: vi.fn<typeof api.readDocumentAt>(),
  saveDocument: vi.fn<typeof api.saveDocument>(),
}));
vi.mock('#bridge/api.ts', () => ({ api: backEnd }));

const drawing = (title: string) => serializeDocument(createDocument('ISO2553', title));
const edit = () => useStore.setState(({ revision }) => ({ revision: revision + 1 }));
const title = () => useStore.getState().doc.meta.title;
const toast = () => useStore.getState().toast?.text;

beforeEach(() => {
  vi.resetAllMocks();
  vi.stubGlobal('sessionStorage', { getItem: () => null });
  useStore.getState().newDocument();
  useStore.setState({ toast: null });
});

test('edits made while the file is written stay unsaved', async () => {
  backEnd.saveDocument.mockImplementation(async ({ suggestedName }) => {
    edit();
    return { path: `/a/${suggestedName}.velkor`, name: '', converted: false };
  });
  edit();
  expect(await saveFile()).toBe(true);
  expect(useStore.getState().filePath).toBe('/a/Adsız çizim.velkor');
  expect(isDirty(useStore.getState())).toBe(true);
});

test('a drawing that was loaded meanwhile does not get the path of the saved one', async () => {
  backEnd.saveDocument.mockImplementation(async () => {
    useStore.getState().loadDocument(createDocument('ISO2553', 'b'), '/b.velkor');
    return { path: '/a.velkor', name: 'a.velkor', converted: true };
  });
  await saveFile();
  expect(useStore.getState().filePath).toBe('/b.velkor');
  expect(toast()).toBe('Yeni uzantıyla kaydedildi: a.velkor (eski .vnl dosyası yerinde duruyor)');
});

test('a save tells which version of the file the drawing comes from', async () => {
  const content = drawing('read');
  backEnd.readDocumentAt.mockResolvedValue({ path: '/shared.velkor', content });
  backEnd.saveDocument.mockResolvedValue({ path: '/shared.velkor', name: 'shared.velkor', converted: false });
  await openPath('/shared.velkor');
  for (let saves = 0; saves < 2; saves++) {
    edit();
    await saveFile();
  }
  const [first, second] = backEnd.saveDocument.mock.calls.map(([sent]) => sent);
  expect(first?.version).toBe(await textVersion(content));
  expect(second?.version).toBe(await textVersion(first?.content ?? ''));
});

test('what is written into the file lies in the session before: after a crash there is never more in the file', async () => {
  const content = drawing('read');
  backEnd.readDocumentAt.mockResolvedValue({ path: '/a.velkor', content });
  await openPath('/a.velkor');
  useStore.getState().exec('', ({ meta }) => void Object.assign(meta, { title: 'drawn' }));
  let [session, written] = ['', ''];
  backEnd.saveDocument.mockImplementation(async ({ content }) => {
    [session, written] = [backEnd.saveSession.mock.lastCall?.[0] ?? '{}', content];
    return null;
  });
  await saveFile();
  const versions = `${await textVersion(content)} ${await textVersion(written)}`;
  expect(JSON.parse(session)).toMatchObject({ doc: JSON.parse(written), version: versions });
});

test('saves follow each other, and one that has nothing new to write shares the result', async () => {
  let writing = 0;
  backEnd.saveDocument.mockImplementation(async ({ saveAs }) => {
    expect(++writing).toBe(1);
    await new Promise((resolve) => setTimeout(resolve, 5));
    writing--;
    return { path: saveAs ? '/b.velkor' : '/a.velkor', name: '', converted: false };
  });
  const saves = [saveFile(), saveFile()];
  edit();
  saves.push(saveFile(), saveFile(), saveFile(true));
  expect(await Promise.all(saves)).toEqual([true, true, true, true, true]);
  expect(backEnd.saveDocument.mock.calls.map(([{ saveAs }]) => saveAs)).toEqual([false, false, true]);
});

test.each([
  ['another file', false, '/copy.velkor'],
  ['its own file', true, '/first.velkor'],
])('saved as %s, a drawing keeps its id: %s', async (_, isSame, chosen) => {
  const files = new Map<string, string>();
  backEnd.saveDocument.mockImplementation(async ({ path, content, saveAs }) => {
    const to = saveAs ? chosen : (path ?? '/first.velkor');
    files.set(to, JSON.parse(content).id);
    return { path: to, name: '', converted: false };
  });
  const { exec, undo, doc } = useStore.getState();
  exec('', ({ meta }) => void Object.assign(meta, { title: 'drawn' }));
  await saveFile();
  await saveFile(true);
  undo();
  const { id } = useStore.getState().doc;
  expect([files.get('/first.velkor'), files.get(chosen)]).toEqual([doc.id, id]);
  expect(id === doc.id).toBe(isSame);
});

test.each([
  ['cancelled', async () => null, undefined],
  ['failed', async () => Promise.reject(new Error('?')), 'Kaydedilemedi.'],
  [
    'refused',
    async () => Promise.reject(Object.assign(new Error('?'), { code: 'EROFS' })),
    'Kaydedilemedi: klasör salt okunur.',
  ],
])('a save that is %s leaves the drawing unsaved', async (_, answer, message) => {
  backEnd.saveDocument.mockImplementation(answer);
  edit();
  expect(await saveFile()).toBe(false);
  expect([isDirty(useStore.getState()), toast()]).toEqual([true, message]);
});

test('paths are opened in the order in which they came', async () => {
  backEnd.readDocumentAt.mockImplementation(async (path) => {
    await new Promise((resolve) => setTimeout(resolve, path === '/slow.velkor' ? 20 : 0));
    return { path, content: drawing(path) };
  });
  await Promise.all([openPath('/slow.velkor'), openPath('/quick.velkor'), openPath('/quick.velkor')]);
  expect(title()).toBe('/quick.velkor');
  expect(backEnd.readDocumentAt).toHaveBeenCalledTimes(2); // the open, unchanged one is not read again
});

test.each([
  ['/veri/Köprü.velkor', null, 'Dosya okunamadı: Köprü.velkor'],
  ['C:\\Veri\\Köprü.velkor', '{"half', 'Dosya açılamadı: geçerli bir Trivane çizimi değil.'],
])('%s can not be opened: the open drawing stays', async (path, content, message) => {
  const { doc } = useStore.getState();
  backEnd.readDocumentAt.mockResolvedValue(content === null ? null : { path, content });
  await openPath(path);
  expect(useStore.getState().doc).toBe(doc);
  expect(toast()).toBe(message);
});

test('unsaved changes are asked for, also those made while the file was read', async () => {
  const answer = async (agreed: boolean) => {
    await expect.poll(() => useQuestions.getState().length).toBeGreaterThan(0);
    useQuestions.getState()[0]?.answer(agreed);
  };
  backEnd.openDocument.mockImplementation(async () => {
    edit();
    return { path: '/a.velkor', content: drawing('a') };
  });
  edit();
  await Promise.all([openFile(), answer(false)]);
  expect(backEnd.openDocument).not.toHaveBeenCalled();
  await Promise.all([openFile(), answer(true).then(() => answer(false))]);
  expect(title()).toBe('');
  await Promise.all([openFile(), answer(true).then(() => answer(true))]);
  expect([title(), toast()]).toEqual(['a', 'Çizim açıldı']);
});

test.each([
  ['/veri/a.VELKOR', '/veri/a.VELKOR'],
  ['/veri/a.vnl', null],
  ['', null],
])('a file dropped from "%s" keeps the path %s', async (path, kept) => {
  backEnd.pathForFile.mockReturnValue(path);
  await openDroppedFile(new File([drawing('a')], 'a.velkor'));
  expect([title(), useStore.getState().filePath]).toEqual(['a', kept]);
});
