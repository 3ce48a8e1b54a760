import { expect, test } from 'vitest';
import { type DrawingObject, isPart, makeDimension, makeNote, makePlate, type Part } from '#model/drawing/objects.ts';
import type { Placement } from '#model/geometry/geometry.ts';
import { custom, ref } from '#model/shapes/toolkit.ts';
import { composePlacement } from './placement.ts';
import { builtObjects } from './placing.ts';
import { rebuildInPlace } from './rebuild.ts';
import { findBuild, standingBuilds, type TagReader } from './standingBuilds.ts';

const HOMES = {
  pipe: { x: -20, y: -5, rot: 0, flipX: false },
  body: { x: 15, y: -5, rot: 30, flipX: false },
  weld: { x: 0, y: -9, rot: 270, flipX: true },
};
type Role = keyof typeof HOMES;
const tagOf: TagReader = (part) => part.fitting;

/** A build in its own frame, with the ids that start with the name. Its dimension says how wide the parts are. */
function build(name: string, w = 30, roles: Role[] = ['pipe', 'body', 'weld']) {
  const parts = roles.map((role) => {
    const home = HOMES[role];
    return makePlate({ ...home, id: `${name}.${role}`, w, fitting: { kind: 'demo', p: { w }, role, home } });
  });
  const refs = parts.slice(0, 2).map((part) => ref(part, 'top'));
  const size = makeDimension({ id: `${name}.size`, kind: 'angle', refs, offset: w / 2, ...custom(`w${w}`) });
  return builtObjects(parts, [size]);
}
const at = (x: number, y = 0, rot = 0, flipX = false): Placement => ({ x, y, rot, flipX });
/** The build as it stands in a drawing, grouped with all others. */
const standing = (frame: Placement, ...args: Parameters<typeof build>): DrawingObject[] =>
  build(...args).objects.map((o) => {
    const home = isPart(o) ? o.fitting?.home : undefined;
    return { ...o, ...(home && composePlacement(frame, home)), group: 'all' };
  });
const idsOf = (objects: readonly DrawingObject[]) => objects.map(({ id }) => id).join(' ');
const changed = (objects: DrawingObject[], id: string, fields: Partial<Part>) =>
  objects.map((o) => (o.id === id ? ({ ...o, ...fields } as DrawingObject) : o));

const here = at(5, 5, 45, true);
const plate = makePlate({ id: 'plate', group: 'all' });
const a = standing(here, 'a');
const copy = standing(at(90), 'copy');
const loose = a.map(({ group, ...rest }) => rest as DrawingObject);

// The asked part is the body of a.
test.each<[string, DrawingObject[], string, number]>([
  ['grouped with other things', [plate, ...standing(at(90), 'big', 40), ...a], 'a.pipe a.body a.weld', 2],
  ['grouped with a copy of itself', [...copy, ...a], 'a.pipe a.body a.weld', 2],
  ['with a part moved away', changed(a, 'a.pipe', { x: 90 }), 'a.body a.weld a.pipe', 1],
  ['with a part moved away, beside a copy', [...copy, ...changed(a, 'a.pipe', { x: 90 })], 'a.body a.weld a.pipe', 2],
  ['without a part its copy has', [...copy, ...standing(here, 'a', 30, ['pipe', 'body'])], 'a.pipe a.body', 2],
  ['ungrouped', loose, 'a.pipe a.body a.weld', 1],
  ['ungrouped beside its copy', [...copy, ...loose], 'a.pipe a.body a.weld', 2],
  ['with a part in another group', changed(a, 'a.pipe', { group: 'other' }), 'a.body a.weld a.pipe', 1],
  ['with a part moved away in another group', changed(a, 'a.pipe', { group: 'other', x: 90 }), 'a.body a.weld', 1],
])('a build %s is found by any of its parts, and counts once', (_, objects, ids, count) => {
  const asked = objects.filter(isPart).find(({ id }) => id === 'a.body') ?? plate;
  expect(idsOf(findBuild(objects, asked, tagOf)?.map(({ part }) => part) ?? [])).toBe(ids);
  expect(standingBuilds(objects, tagOf)).toHaveLength(count);
});

/** Two builds and a plate in one group, with what a user attached to them. */
function drawing() {
  const outside = (id: string, ...parts: string[]) =>
    makeDimension({ id, kind: 'distance', refs: parts.map((obj) => ({ obj, edge: 'top' })), offset: 0 });
  const note = (id: string, obj: string) =>
    makeNote({ id, anchor: { kind: 'edge', ref: { obj, edge: 'top' }, t: 0.5 }, offset: at(0) });
  return [
    plate,
    ...copy,
    ...a.map((o) => ({ ...o, locked: o.id === 'a.pipe', visible: { 1: false, 2: true, '3d': true } })),
    outside('onPipe', 'a.pipe'),
    { ...outside('own', 'a.body'), group: 'all' },
    { ...outside('toPlate', 'a.pipe', 'plate'), group: 'all' },
    outside('onWeld', 'a.weld'),
    note('noteOnWeld', 'a.weld'),
    note('noteOnPipe', 'a.pipe'),
  ];
}

/** Makes it anew with the width of 50. */
function rebuilt(objects: DrawingObject[], roles?: Role[]) {
  const asked = objects.filter(isPart).find(({ id }) => id === 'a.body') ?? plate;
  const old = findBuild(objects, asked, tagOf);
  if (!old) throw new Error('no build was found');
  return rebuildInPlace(objects, old, { before: build('old'), after: build('new', 50, roles) }, tagOf);
}

test('parts stay the same with all that is attached to them, and only what is gone takes it along', () => {
  const objects = drawing();
  const result = rebuilt(objects, ['pipe', 'body']);
  const others = 'onPipe own toPlate noteOnPipe';
  expect(idsOf(result.objects)).toBe(`plate copy.pipe copy.body copy.weld copy.size a.pipe a.body a.size ${others}`);
  expect(result.selectIds).toEqual(['a.pipe', 'a.body']);
  const [pipe, , size] = result.objects.slice(5);
  expect(pipe).toMatchObject({ ...composePlacement(here, HOMES.pipe), w: 50, hatch: 'down', group: 'all' });
  expect(pipe).toMatchObject({ locked: true, visible: { 1: false, 2: true } });
  expect(size).toMatchObject({ offset: 25, label: { text: 'w50' }, refs: [{ obj: 'a.pipe' }, { obj: 'a.body' }] });
  // What was not touched is shared.
  expect(result.objects[0]).toBe(objects[0]);
});

test('what is new stands behind what was built before it, and is shown like the parts', () => {
  const { objects } = rebuilt(drawing().filter(({ id }) => !/size|weld$/i.test(id)));
  expect(idsOf(objects)).toBe(
    'plate copy.pipe copy.body a.pipe a.body new.weld new.size onPipe own toPlate noteOnPipe',
  );
  expect(objects[6]).toMatchObject({ group: 'all', visible: { 1: false, 2: true, '3d': false } });
});

// biome-ignore format: a table is read by columns
test.each<[string, object, object]>([
  ['its text',       { label: { mode: 'custom', text: '45° ± 2°' } }, { label: { text: '45° ± 2°' }, offset: 25 }],
  ['no text',        { label: { mode: 'auto' } },                     { label: { mode: 'auto' } }],
  ['its place',      { offset: 19, signs: [1, -1] },                  { label: { text: 'w50' }, offset: 29, signs: [1, -1] }],
  ['its visibility', { visible: { 1: true, 2: true, '3d': false } },  { visible: { 1: true, 2: true } }],
])('a dimension to which the user has given %s keeps it', (_, given, kept) => {
  const { objects } = rebuilt(changed(drawing(), 'a.size', given));
  expect(objects.filter((o) => o.type === 'dimension' && o.kind === 'angle')).toMatchObject([{}, kept]);
});
