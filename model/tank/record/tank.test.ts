/*
 * Feeds damaged, partial and older stored tanks to the reader and checks what comes out. Beside
 * the values it checks identity: what is already sound must come back as the same object, not as
 * an equal copy. Entries of plates and seams are the exception to reading at once; they stay as
 * stored until their own functions read them. The last tests cover the default tank, the plate
 * catalogue and the counting of courses.
 */
import { expect, test } from 'vitest';
import { DEFAULT_CATALOG, normalizeCatalog } from './catalog.ts';
import { DEFAULT_CODES } from './codes.ts';
import { buildSequence, courseNo } from './courseNumbers.ts';
import { plateEntry, seamEntry, userCode } from './entries.ts';
import { SEQUENTIAL_DEFAULT } from './scheme.ts';
import { defaultTank, normalizeTank } from './tank.ts';

/**
 * The thickness as a text falls back to 10, while the plate length '9500' is read as a number and
 * its unusable neighbours are dropped.
 */
const PI_TANK = { courses: [{ thickness: '12', plateLengths: ['9500', 0, 'x'] }] };
const placed = (pos: object) => ({ openings: [{ pos }] });
/**
 * A film in the older form, with its result in `taken`. On a junction, `pos` 0 means the bottom
 * end and any other position the top, so 2400 becomes `end: 'top'`. The seam named here also
 * replaces the number in a key like `auto:vj:min:2`, which turns into `auto:V:0:3:RT:min`.
 */
const onTop = (seam: string) => ({ taken: { result: 'n', seam, pos: 2400, junction: true } });
const ON_TOP = { result: 'n', end: 'top' };

// biome-ignore format: a table is read by columns
test.each<[string, object, object]>([
  ['no courses',                 {},                                          { courses: [], bottom: { annular: { count: 14 }, mode: 'fullLayout' }, roof: null }],
  ['texts for numbers',          PI_TANK,                                     { courses: [{ thickness: 10, plateLengths: [9500], plateCount: 0 }] }],
  ['no plate length is left',    { courses: [{ plateLengths: ['x'] }, 5] },   { courses: [{ height: 2400 }] }],
  ['a count below the least',    { bottom: { annular: { count: 2 } }, roof: { plates: 0.4 } }, { bottom: { annular: { count: 3 } }, roof: { plates: 3 } }],
  ['a negative count',           { bottom: { annular: { count: -5 } } },      { bottom: { annular: { count: 14 } } }],
  ['an empty roof',              { roof: {} },                                { roof: { type: 'cone', plates: 16, thickness: 5, crownRadius: 1000 } }],
  ['a roof that is none',        { roof: true },                              { roof: null }],
  ['code templates',             { codes: { pad: 7, plate: ' ', closureSuffix: '', more: 1 } }, { codes: { ...DEFAULT_CODES, pad: 4, closureSuffix: '' } }],
  ['digits rounded',             { codes: { pad: 2.5 } },                     { codes: { pad: 3 } }],
  ['digits as a text',           { codes: { pad: '3' } },                     { codes: DEFAULT_CODES }],
  ['an angle without its mode',  placed({ angle: 45 }),                       placed({ mode: 'angle', angle: 0 })],
  ['beside a seam',              placed({ mode: 'seam', seamKey: 'V:0:1' }),  placed({ mode: 'seam', seamKey: 'V:0:1', distance: 0 })],
  ['places in the stored list',  { openings: [null, {}, { tag: ' ' }] },      { openings: [{ id: 'o2', tag: 'N2' }, { id: 'o3', tag: 'N3', padDia: null }] }],
  ['places among the patches',   { patches: [null, { more: 1 }] },            { patches: [{ id: 'p1', tag: 'P1', kind: 'insert', more: 1 }] }],
  ['erection',                   { erection: { 'C:0': { state: 'x', note: 'n' }, 'C:1': 1 } }, { erection: { 'C:0': { state: 'planned', note: 'n' } } }],
  ['a tolerance of a new kind',  { tolerances: [{ id: 'a', value: 3, kind: 'tilt' }, { value: '3' }] }, { tolerances: [{ id: 'a', value: 3, kind: 'tilt' }] }],
  ['a film of an older version', { markState: { a: { film: 2, taken: { result: 'n', pos: 0, junction: true } }, b: 7 } }, { markState: { a: { film: 2, result: 'n', end: 'bot' }, b: 7 } }],
  ['a junction film of one',     { markState: { 'auto:V:0:1:RT:jMin:top': onTop('V:0:1'), 'auto:vj:min:2': onTop('V:0:3') } }, { markState: { 'auto:V:0:1:RT:min': ON_TOP, 'auto:V:0:3:RT:min': ON_TOP } }],
  ['one that was dismissed',     { markState: { 'auto:V:0:1:RT:jMin:top': { dismissed: true } } }, { markState: { 'auto:V:0:1:RT:min': { dismissed: true } } }],
  ['a scheme',                   { scheme: { startAngle: -90, abbr: { V: 'X' } } }, { scheme: { ...SEQUENTIAL_DEFAULT, startAngle: 270, abbr: { V: 'X', H: 'HW' } } }],
  ['what it does not know',      { later: { a: 1 }, catalog: true },          { later: { a: 1 }, catalog: DEFAULT_CATALOG }],
])('%s', (_name, stored, sound) => {
  const tank = normalizeTank(stored, 'tank-2');
  // Matches only the members named in the row; the other defaults of the tank may change without
  // breaking it.
  expect(tank).toMatchObject({ id: 'tank-2', ...sound });
  // Reading a second time must change nothing. A reader that builds a new list or record for sound
  // input fails here, even if all values are equal.
  expect(normalizeTank(tank)).toBe(tank);
});

test('what has no sound value is left out', () => {
  const unsound = {
    capacity: '100',
    minStagger: 0,
    foundation: 'sand',
    patches: {},
    erection: 1,
    scheme: 'S',
    catalog: 0,
    api653: null,
  };
  const tank = normalizeTank(unsound);
  // The name itself has to be gone: a member that is present but undefined would still count as a
  // property.
  for (const name of Object.keys(unsound)) expect(tank).not.toHaveProperty(name);
  expect([null, [], 'T'].map((stored) => normalizeTank(stored))).toEqual([undefined, undefined, undefined]);
});

test('damaged entries are read as missing and stay as they are', () => {
  const seamData = {
    'V:0:1': null,
    'V:0:2': { code: 12, weldId: '', marks: [null, { key: 'm' }, { method: 'RT' }] },
    SB: { code: ' S ', marks: 'RT' },
  };
  const tank = normalizeTank({ seamData, plateData: { 'P:0:1': { code: {}, heatNo: 'h' } } }) ?? defaultTank();
  // `toBe` holds the reader to passing the map on untouched, null entry included.
  expect(tank.seamData).toBe(seamData);
  expect(seamEntry(tank, 'V:0:1')).toEqual({});
  // The number 12 is no code and is dropped, but the empty `weldId` must survive, because it says
  // that the seam is linked to no weld on purpose. Of the three marks only the one with a key
  // remains, filled up with defaults.
  expect(seamEntry(tank, 'V:0:2')).toEqual({
    weldId: '',
    marks: [{ key: 'm', method: 'RT', extent: 'spot', auto: false, source: { kind: 'manual' } }],
  });
  expect(userCode(seamEntry(tank, 'SB'))).toBe('S');
  expect(plateEntry(tank, 'P:0:1')).toEqual({ heatNo: 'h' });
});

test('a new tank', () => {
  const tank = defaultTank();
  // The defaults written out in `defaultTank` have to be ones that the readers accept as they are;
  // a value they would correct makes a new object and fails here.
  expect(normalizeTank(tank)).toBe(tank);
  // The lowest course carries 12 m of water: 4.9 · 30 · 11.7 / 160 = 10.7 mm, for which the
  // catalogue gives 12. The upper two need less than the 6 mm that a 30 m tank has at least.
  // Thinner plates make a slightly shorter ring, hence the shrinking closure.
  expect(
    tank.courses.map(({ thickness, plateCount, closureLength }) => [thickness, plateCount, closureLength]),
  ).toEqual([
    [12, 9, 4285],
    [10, 9, 4279],
    [8, 9, 4273],
    [6, 9, 4267],
    [6, 9, 4267],
  ]);
  expect(tank.bottom.annular.count).toBe(14);
});

test('a catalogue is put in order', () => {
  const catalog = normalizeCatalog({ widths: [2000, '1500', 2000, -5] });
  // Sorted, without the duplicate and the negative width, and with the text read as a number.
  expect(catalog).toEqual({ ...DEFAULT_CATALOG, widths: [1500, 2000] });
  expect(normalizeCatalog(catalog)).toBe(catalog);
});

test('courses count from either end and are built from either end', () => {
  const tank = defaultTank({ numbering: 'top', build: 'jacking' });
  // Index 0 is the lowest course whatever the numbering, so counting from the top makes it number
  // 5.
  expect([0, 4].map((course) => courseNo(tank, course))).toEqual([5, 1]);
  // The sequence holds indices, not course numbers: with jacking the top course, index 4, comes
  // first.
  expect(buildSequence(tank)).toEqual([4, 3, 2, 1, 0]);
});
