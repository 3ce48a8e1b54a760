/*
 * Checks what of a tank drawing can be pointed at, reached with the arrow keys and read at
 * different scales. The tests build a TankPicture from the rule model, pass it to shellThings,
 * planThings or the two makers of texts, and ask thingAt, nextThing or legible about the result.
 * Positions are in the units of the drawing and k turns them into pixels, so n pixels are written
 * n / k. The rules have to be registered before the first picture is made.
 */
import { expect, it } from 'vitest';
import { conflictKeys, findConflicts } from '#model/tank/links/codeConflicts.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { textsNow } from '#ui/text/texts.ts';
import { thingAt } from '../glyphs/hit.ts';
import { legible } from '../glyphs/legible.ts';
import type { Thing } from '../glyphs/thing.ts';
import { nextThing, type Step } from '../glyphs/walk.ts';
import { lodOf } from '../look/lod.ts';
import type { TankPicture } from './inputs.ts';
import { planThings } from './planThings.ts';
import { plateTexts, shellTexts } from './shellTexts.ts';
import { shellThings } from './shellThings.ts';
import { TEXTS } from './texts.ts';

registerTankRules();
const text = textsNow(TEXTS);

const OPENING = {
  id: 'o1',
  tag: 'M1',
  type: 'manhole',
  zone: 'shell',
  size: 600,
  elevation: 1200,
  padDia: null,
} as const;

/**
 * Has to name as many courses as the default tank has: C:0 to C:4, with the seams H1 to H4 between
 * them.
 */
const ALL_UP = Object.fromEntries(
  ['annular', 'bottom', 'roof', ...Array.from({ length: 5 }, (_, course) => `C:${course}`)].map((unit) => [
    unit,
    { state: 'erected' as const },
  ]),
);

/**
 * A field in over replaces the whole field of the default tank, so openings given there displace
 * the manhole at 55°. What is in more is spread last and wins over anything computed here,
 * conflicts included. The project holds one weld, whose number decides which seam counts as
 * welded.
 */
function pictureOf(over: Partial<TankDefinition> = {}, more: Partial<TankPicture> = {}, weldNo = 'V1-02'): TankPicture {
  const tank = defaultTank({ openings: [{ ...OPENING, pos: { mode: 'angle', angle: 55 } }], ...over });
  const welds = [newWeld({ weldNo, date: '2026-03-09' })];
  const { layout, ...model } = tankRuleModelFor(withTanks(newProject('', { welds }), [tank]), tank);
  return { ...model, layout, conflicts: conflictKeys(findConflicts(layout)), showMarks: true, ...more };
}

/**
 * Gives undefined where nothing is hit, so a miss fails the comparison instead of throwing.
 */
const at = (picture: TankPicture, point: { x: number; y: number }, k: number) => {
  const scale = { k, lod: lodOf(k), top: picture.layout.shellHeight };
  return thingAt(shellThings(picture, text), point, scale)?.id;
};

it('finds the segment, the junction and the plate under the pointer', () => {
  const picture = pictureOf({}, { showMarks: false });
  const seam = picture.layout.seams.find(({ key }) => key === 'V:1:2');
  const [x = 0, y = 0] = [seam?.pts[0]?.x, seam?.pts[0]?.y];
  // At 0.1 the two distances are 90 and 110 units up the seam: the junction at its foot still
  // answers at 9 px and has given way at 11 px.
  const k = 0.1;
  expect(at(picture, { x, y: y + 9 / k }, k)).toBe('junction:J:V:1:2:bot');
  expect(at(picture, { x, y: y + 11 / k }, k)).toBe('seam:V:1:2');
  expect(at(picture, { x: x + 2000, y }, k)).toMatch(/^seam:HS:0:/);
  expect(at(picture, { x: x + 2000, y: y + 1200 }, k)).toBe('plate:P:1:3');
});

it('leaves the middle of each seam to itself where the drawing is small', () => {
  const picture = pictureOf({}, { showMarks: false });
  const seams = picture.layout.seams.filter(({ kind }) => kind === 'V');
  // A seam 2400 long measures 9.6 px at this scale. Its middle is 4.8 px from both ends, nearer
  // than the 9 px at which a junction is still hit in the test above, so junctions have to give
  // way on short seams.
  const found = seams.map(({ pts: [low = { x: 0, y: 0 }], length }) =>
    at(picture, { x: low.x, y: low.y + length / 2 }, 0.004),
  );
  expect(found).toEqual(seams.map(({ key }) => `seam:${key}`));
});

it('leaves a part of each seam to itself, however many films lie on it', () => {
  const picture = pictureOf({ erection: ALL_UP });
  const seams = picture.layout.seams.filter(({ kind }) => kind === 'V');
  const hidden = seams.filter(({ key, pts: [low = { x: 0, y: 0 }], length }) => {
    // Thirty samples from the lower end upwards, the upper end itself left out. On a seam of 2400
    // they are 80 units, or 0.96 px, apart.
    const along = Array.from({ length: 30 }, (_, step) =>
      at(picture, { x: low.x, y: low.y + (step * length) / 30 }, 0.012),
    );
    // A seam counts as hidden when less than a fifth of its samples, 6 of 30, hit the seam itself
    // and not a film or junction.
    return along.filter((id) => id === `seam:${key}`).length < 6;
  });
  expect(hidden.map(({ code }) => code)).toEqual([]);
});

it('dims what the filter leaves out, but no openings', () => {
  const ghosts = (state: 'welded' | 'pending') =>
    shellThings(pictureOf({ erection: ALL_UP }, { filter: { state, kind: 'all' } }), text).flatMap((thing) =>
      thing.kind === 'seam' && thing.isGhost ? [thing.key] : [],
    );
  expect(ghosts('welded')).toContain('V:0:1');
  expect(ghosts('welded')).not.toContain('V:0:2');
  // The one weld, V1-02, belongs to V:0:2. Comparing the entire list also proves that nothing else
  // is dimmed when pending ones are asked for.
  expect(ghosts('pending')).toEqual(['V:0:2']);
});

it('shows from above how each stretch of the weld around the bottom stands, once one is welded by itself', () => {
  const ring = (weldNo: string) =>
    planThings(pictureOf({ erection: ALL_UP }, {}, weldNo), 'bottom', text).filter(
      (thing) => thing.kind === 'seam' && thing.whole === 'SB',
    );
  // The weld V1-02 is none of this ring, so the ring stays a single thing. A weld numbered SB-02
  // splits it into stretches, each with its own state.
  expect(ring('V1-02')).toMatchObject([{ key: 'SB', name: 'SB — Fit-up / kaynak bekliyor', shape: { form: 'ring' } }]);
  const stretches = ring('SB-02');
  expect(stretches.slice(0, 3)).toMatchObject([
    { key: 'SBS:1', state: 'pending' },
    { key: 'SBS:2', state: 'welded' },
    { key: 'SBS:3', state: 'pending' },
  ]);
  // The second plate of ten begins in the north-east.
  const scale = { k: 0.01, lod: 1 } as const;
  // With north at negative y the point lies about 15,005 from the centre and 69° clockwise from
  // north: past the first tenth of the circle, and before the second ends at 72°.
  expect(thingAt(stretches, { x: 14_000, y: -5400 }, scale)?.key).toBe('SBS:2');
});

it('draws the films of requests in the middle of their seam, but not those of single segments', () => {
  const request = { key: 'm1', method: 'RT', source: { kind: 'request', requestNo: 'NDT-1' } };
  // Leaves out marks whose key begins with auto, so that what remains comes from seamData.
  const films = (seamData: TankDefinition['seamData']) =>
    shellThings(pictureOf({ erection: ALL_UP, seamData }), text).flatMap((thing) =>
      thing.kind === 'mark' && !thing.key.startsWith('auto') ? [[thing.seam, thing.position]] : [],
    );
  const marks = [request, { ...request, key: 'm2', dismissed: true }];
  // Both keys carry the same two marks, yet one film results: the dismissed mark and the segment
  // HS:1:1 give none. Its position of 1200 is half the seam's 2400.
  expect(films({ 'V:2:1': { marks }, 'HS:1:1': { marks } })).toEqual([['V:2:1', 1200]]);
  // Damaged entries have none.
  expect(films({ 'V:2:1': 7, 'V:2:2': { marks: 'none' }, 'V:2:3': { marks: [null, { key: 3 }] } })).toEqual([]);
});

it('reaches every thing with the arrow keys', () => {
  const things = shellThings(pictureOf({ erection: ALL_UP }), text);
  const seen = new Set<Thing>();
  const go = (from: Thing, step: Step): Thing | undefined => nextThing(things, from, step, true);
  let row: Thing | undefined = things[0];
  // Goes down from the first thing until there is no row below. The loops end because nextThing
  // gives undefined at the edge; if it wrapped around, they would run forever.
  for (let below = row; below; below = go(below, 'ArrowDown')) row = below;
  // Climbs row by row from the lowest, and in each row goes from Home to the right. A thing whose
  // row can't be reached is missing from the set and makes the sizes differ.
  for (; row; row = go(row, 'ArrowUp'))
    for (let thing = go(row, 'Home'); thing; thing = go(thing, 'ArrowRight')) seen.add(thing);
  expect(seen.size).toBe(things.length);
});

it('writes the code of a plate beside what covers it', () => {
  const k = 0.015;
  const scale = { k, lod: lodOf(k), top: 0 };
  const placeIn = (picture: TankPicture) => {
    const { key = '' } = picture.layout.plates.find(({ code }) => code === 'T1-03') ?? {};
    const found = plateTexts(picture, scale).find(({ id }) => id === key);
    // The label is in pixels, so dividing by k gives its place on the shell. Without a label the
    // result is NaN, which fails the comparison below.
    return found && 'label' in found ? found.label.x / k : Number.NaN;
  };
  const bare = placeIn(pictureOf({ openings: [] }));
  // Puts the opening right where the code was: a label a quarter of the way along the shell gives
  // 90°.
  const angle = (bare / pictureOf().layout.shellLength) * 360;
  const covered = pictureOf({ openings: [{ ...OPENING, padDia: 1500, pos: { mode: 'angle', angle } }] });
  // The code may move to either side, hence the absolute value. Half the code is 1250 × 0.015 =
  // 18.75 px wide.
  expect(Math.abs(placeIn(covered) - bare)).toBeGreaterThan(750 + 1250); // half the pad, and half the code
});

it('writes a short code where a manhole leaves no room for the long one, and names every horizontal seam', () => {
  // The pad of 3500 takes up 33.6 px here, and a plate 10,000 long 96 px.
  const k = 0.0096;
  const picture = pictureOf({ openings: [{ ...OPENING, padDia: 3500, pos: { mode: 'angle', angle: 15 } }] });
  const scale = { k, lod: lodOf(k), top: picture.layout.shellHeight };
  // The lists come back in the order in which they were passed, plates first, which the next line
  // relies on.
  const lists = legible(plateTexts(picture, scale), shellTexts(picture, scale, text));
  const [plates = [], seams = []] = lists.map((list) => list.flatMap((one) => ('label' in one ? one.label.text : [])));
  expect(plates).toEqual(expect.arrayContaining(['1-01', 'T1-02']));
  expect(seams).toEqual(expect.arrayContaining(['H1', 'H2', 'H3', 'H4', 'SB']));
});

it('writes more the nearer it is', () => {
  const picture = pictureOf();
  const written = (k: number) => {
    const scale = { k, lod: lodOf(k), top: picture.layout.shellHeight };
    const all = [...plateTexts(picture, scale), ...shellTexts(picture, scale, text)];
    return all.flatMap((writing) => ('label' in writing ? writing.label.text : []));
  };
  // A plate 10,000 long is 79 px here, 200 px at 0.02 and 300 px at 0.03. That is enough for the
  // short code, then the full code, then the dimensions too.
  expect(written(0.0079)).toEqual(expect.arrayContaining(['01', 'H1']));
  expect(written(0.0079)).not.toContain('T1-01');
  expect(written(0.02)).toEqual(expect.arrayContaining(['T1-01', 'V1-02', 'planlı']));
  expect(written(0.02)).not.toContain('10000×2400×12');
  expect(written(0.03)).toEqual(expect.arrayContaining(['10000×2400×12', 'H1-01', 'N-M1-1']));
});

it('says no more of a weld than fits before the next seam', () => {
  const picture = pictureOf();
  const written = (weldNo: string) => {
    const [key, state] = [...picture.st].find(([, { weld }]) => weld) ?? [];
    if (!key || !state) throw new Error('no weld');
    // The map keeps this one entry, so no other weld can add a text. Its state stays as it was,
    // with only the weld exchanged.
    const st = new Map([[key, { ...state, weld: newWeld({ weldNo, welders: 'K-11' }) }]]);
    const texts = shellTexts({ ...picture, st }, { k: 0.01, lod: 2, top: picture.layout.shellHeight }, text);
    return texts.flatMap((one) => ('label' in one && one.id === `${key}/weld` ? one.label.text : []));
  };
  expect(written('V1-02A')).toEqual(['V1-02A · K-11']);
  // A number too long for the room is dropped whole, not cut, and the welder still appears.
  expect(written('Gövde 1. kuşak, 2. düşey')).toEqual(['K-11']);
});
