/*
 * Builds the whole example for one fixed moment, once as files under a folder and once for the
 * page's storage, and checks that its parts still name each other. Most links are texts inside
 * JSON, so the tests parse the output again and compare paths, ids and timestamps across files.
 * Both datasets are shared by the tests and have to stay unchanged. Dates are built in local time,
 * which keeps the expectations independent of the machine's time zone.
 */
import { produce } from 'immer';
import { expect, test } from 'vitest';
import { INITIAL } from '#model/calc/consumables/estimate.ts';
import { readRows } from '#model/calc/consumables/listRow.ts';
import { serializeDocument } from '#model/drawing/document.ts';
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { applySessionToDocument } from '#model/field/applySession.ts';
import { readField } from '#model/field/fieldSession.ts';
import { isRecord } from '#model/read.ts';
import { testRows } from '#model/wps/chooseForm.ts';
import { buildDemoDataset } from './buildDemoDataset.ts';

/**
 * Months count from 0: this is 16 June 2025, 16:00 local time.
 */
const NOW = new Date(2025, 5, 16, 16);
const onDisk = buildDemoDataset(NOW, { root: '/home/me/_Demo', sep: '/' });
const inPage = buildDemoDataset(NOW);

/**
 * Goes through readField, so the tests see the sessions as the reader accepts them and not the raw
 * JSON.
 */
const testsOf = ({ data }: typeof onDisk) => readField(JSON.parse(data.field)).sessions;

test('the session and the test welds lead to the drawings, as files or by their ids', () => {
  const files = onDisk.drawings.map(({ file }) => `/home/me/_Demo/Çizimler/${file}`);
  const session = JSON.parse(onDisk.data.oturum);
  expect([session.filePath, session.dirty]).toEqual([files[0], false]);
  expect(serializeDocument(session.doc)).toBe(onDisk.drawings[0]?.content);
  const paths = testsOf(onDisk).map(({ binding }) => binding?.kind === 'file' && binding.path);
  // The sessions don't follow the order of the drawings: single V, then the pipe at place 3, then
  // double V.
  expect(paths).toEqual([files[0], files[3], files[1]]);

  expect(JSON.parse(inPage.data.oturum).filePath).toBeNull();
  // Without a folder there is no session file, so the same text goes into the page's storage as
  // well; with a folder that key must be missing.
  expect(inPage.localSeeds['vnl.demo.session']).toBe(inPage.data.oturum);
  expect(onDisk.localSeeds).not.toHaveProperty('vnl.demo.session');
  expect(testsOf(inPage).map(({ binding }) => binding?.kind === 'doc' && binding.docId)).toEqual([
    'demo-doc-singleV',
    'demo-doc-pipeV',
    'demo-doc-doubleV',
  ]);
});

test('in English it is the same example: its links hold, and only texts differ', () => {
  const english = buildDemoDataset(NOW, { root: '/home/me/_Demo', sep: '/', language: 'en' });
  // The folder keeps its Turkish name in English; the file names are translated.
  const files = english.drawings.map(({ file }) => `/home/me/_Demo/Çizimler/${file}`);
  expect(files[0]).toMatch(/01 Single-V plate butt \(WPS-ÖM-001\)\.velkor$/);
  expect([JSON.parse(english.data.oturum).filePath, english.openFile]).toEqual([files[0], english.drawings[0]?.file]);
  const paths = testsOf(english).map(({ binding }) => binding?.kind === 'file' && binding.path);
  expect(paths).toEqual([files[0], files[3], files[1]]);

  // Blanks the string values and leaves numbers, booleans, nulls, member names and list lengths,
  // so equality means the same structure in both languages. SVG files are not JSON and are
  // skipped.
  const withoutTexts = ({ data, drawings, library }: typeof onDisk) =>
    [...Object.values(data), ...drawings.map(({ content }) => content), ...Object.values(library)]
      .filter((file) => !file.startsWith('<svg'))
      .map((json) => JSON.parse(json, (_, value) => (typeof value === 'string' ? '' : value)));
  expect(withoutTexts(english)).toEqual(withoutTexts(onDisk));
  const notes = english.drawings.map(({ content }) => JSON.parse(content).objects.flatMap(({ text = '' }) => text));
  // A percent sign before a digit is Turkish writing, as in "%100 CO2", so it gives away an
  // untranslated text just as the letters do.
  expect(notes.flat().join(' ')).not.toMatch(/[ığşİĞŞ]|%\d/);
  const { projects } = JSON.parse(english.data.weldlog) as { projects: { welds: { line: string }[] }[] };
  expect(projects.flatMap(({ welds }) => welds.map(({ line }) => line)).join(' ')).not.toMatch(/[çğıöşü]|Taban/i);
});

test('the test welds are recorded as far as they were welded', () => {
  // Condenses a session to one mark for each pass: x is done, ‖ has time on its timer but is not
  // done, - has not been started.
  const recorded = testsOf(onDisk).map(({ passes, activePass, plan }) => ({
    welded: passes.map(({ done, timer }) => (done ? 'x' : timer.accumulatedMs > 0 ? '‖' : '-')).join(''),
    activePass,
    sides: [plan.grouping, plan.groupingB],
    preheat: passes.map(({ preheat }) => preheat).join(),
    interpass: passes.map(({ interpass }) => interpass).join(),
    current: passes.map(({ current }) => current).join(),
    lengths: [...new Set(passes.map(({ lengthMm }) => lengthMm))],
  }));
  // join leaves nothing between the commas for an empty value. The first pass has no interpass
  // temperature, hence the leading comma, and passes not yet welded add bare commas at the end.
  expect(recorded).toEqual([
    {
      welded: 'xxxxxx',
      activePass: 6,
      sides: [[1, 1, 2, 2], undefined],
      preheat: '29,33,25,29,33,25',
      interpass: ',194,141,178,125,162',
      current: '110,180,210,210,220,230',
      lengths: ['300'],
    },
    {
      welded: 'xx‖--',
      activePass: 3,
      sides: [[1, 1, 1, 2], undefined],
      preheat: '19,23,15,,',
      interpass: ',194,,,',
      current: '100,90,120,,',
      lengths: ['20.79', ''],
    },
    {
      welded: 'xxxxxxxx‖--',
      activePass: 9,
      sides: [
        [1, 2, 3],
        [1, 2, 2],
      ],
      preheat: '59,63,55,59,63,55,59,63,55,,',
      interpass: ',194,141,178,125,162,199,146,,,',
      current: '170,235,235,215,215,215,210,235,235,,',
      lengths: ['300', ''],
    },
  ]);
  const [first] = testsOf(onDisk);
  expect(first?.passes[0]?.timer.accumulatedMs).toBe(257143);
  // Date carries the surplus milliseconds over: 257143 ms are 4 min 17.143 s, so the pass that
  // began at 9:21 ends at 9:25:17.143.
  expect(first?.passes[0]?.completedAt).toBe(new Date(2025, 5, 7, 9, 21, 0, 257143).toISOString());
  expect(first?.updatedAt).toBe(first?.passes.at(-1)?.completedAt);
});

test('whoever ends the paused pass writes nothing into the rows of passes that nobody has welded', () => {
  const session = testsOf(onDisk)[1];
  const pipe = parseDocument(onDisk.drawings[3]?.content ?? '');
  if (!session) throw new Error('no test weld of the pipe');
  // Ends pass 3 in a copy, as a welder would; passes 4 and 5 stay without values.
  const passes = session.passes.map((pass) => (pass.number === 3 ? { ...pass, done: true, lengthMm: '20.79' } : pass));
  const before = pipe.wps.rows.slice(3);
  // The void matters: Immer throws when a recipe both changes its draft and returns a value of its
  // own.
  const { wps } = produce(pipe, (draft) => void applySessionToDocument(draft, { ...session, passes }, NOW.getTime()));
  // The procedure's row keeps its range, 110-130, while the row of the test takes the single value
  // 120.
  expect([wps.rows[2], testRows(wps)[2]].map((row) => row?.current)).toEqual(['110-130', '120']);
  expect(wps.rows.slice(3)).toEqual(before);
});

test('what the library tells names only drawings and comments that it has', () => {
  // A path that the library lacks reads as null instead of failing in JSON.parse.
  const read = (path: string) => JSON.parse(onDisk.library[path] ?? 'null');
  const ids: string[] = read('index.json').items.map(({ id }: { id: string }) => id);
  expect(ids).toEqual(['dmsinglev000000', 'dmdoublev000000', 'dmtfillet000000', 'dmpipev00000000', 'dmbranch0000000']);
  expect(read('favorites/Orvesh Dalvek.json')).toEqual(ids.slice(0, 2));
  const comments = ids.flatMap((id) => read(`drawings/${id}/comments.json`));
  expect(comments).toHaveLength(8);
  for (const { drawingId, commentId, text } of read('notifications.json')) {
    expect(ids).toContain(drawingId);
    // A notification may concern a drawing alone; one that names a comment must quote its text
    // exactly.
    if (commentId) expect(comments.find(({ id }) => id === commentId)?.text).toBe(text);
  }
  // Timestamps in the same ISO form in UTC sort as plain strings, so > means later. Entries
  // without a time and those of the excluded author don't count as unread.
  const unread = read('chat.json').filter(
    ({ created, authorName }: Record<string, string>) =>
      created && created > (onDisk.localSeeds['vnl.demo.chat.seen'] ?? '') && authorName !== 'Orvesh Dalvek',
  );
  expect(unread).toHaveLength(1);
});

test('the calculators find their entries', () => {
  const seeds = new Map(Object.entries(onDisk.localSeeds));
  const list = readRows(JSON.parse(seeds.get('vnl.demo.tools.consumables.list') ?? ''));
  expect(list.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5].map((row) => `demo-row-${row}`));
  const entries: unknown = JSON.parse(seeds.get('vnl.demo.tools.consumables') ?? '');
  // Each stored entry must be a field that the calculator knows. An empty list would pass
  // unnoticed, so a value that is no record is replaced by one with an unknown name.
  expect(Object.keys(INITIAL)).toEqual(expect.arrayContaining(Object.keys(isRecord(entries) ? entries : { none: '' })));
});
