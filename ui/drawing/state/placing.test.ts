import { beforeEach, expect, test } from 'vitest';
import type { AnnotationAnchor } from '#model/drawing/annotations/anchor.ts';
import { makeNote, makePass, makePlate } from '#model/drawing/objects.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { openDrawing } from '../openDrawing.fixture.ts';
import { useStore } from '../store.ts';

const store = useStore.getState;
const objects = () => store().doc.objects;
const plate = () => makePlate({ id: 'plate', w: 30, t: 10 });
const pass = (number: number) => makePass({ id: `pass${number}`, number, pts: rectangle(2, 2) });
const onPass: AnnotationAnchor = { kind: 'obj', obj: 'pass3', local: newVec(0, 0) };

beforeEach(() => openDrawing(plate(), pass(3)));

/** The new object, which alone is selected and goes with one undo. */
function placed(act: () => void) {
  const before = objects();
  act();
  const [object] = objects();
  expect(store().selection).toEqual([object?.id]);
  store().undo();
  expect(objects()).toEqual(before);
  return object;
}

test('a dimension says what was typed, and the next one starts afresh', () => {
  store().setTool('dimension');
  store().pickDimEdge({ obj: 'plate', edge: 'top' });
  store().setTyped(' 12 ');
  const dimension = placed(() => store().placeDimension(newVec(0, -15)));
  expect(dimension).toMatchObject({ kind: 'length', label: { mode: 'custom', text: '12' } });
  expect(store()).toMatchObject({ tool: 'dimension', typed: '', dimDraft: [] });
});

test('symbols, notes and balloons use their anchor up', () => {
  store().setView(2);
  const { setAnchorDraft, placeWeld, placeNote, setBalloonMode } = store();
  const at = newVec(0, 2);
  setAnchorDraft(onPass);
  expect(placed(() => placeWeld(at))).toMatchObject({ type: 'weld', visible: { 1: false, 2: true } });
  expect(store().anchorDraft).toBeNull();
  setAnchorDraft(onPass);
  expect(placed(() => placeNote(at))).toMatchObject({ type: 'note', text: '3' });
  setBalloonMode(true);
  setAnchorDraft(onPass);
  expect(placed(() => placeNote(at))).toMatchObject({ balloon: true, number: 1 });
  setBalloonMode(false);
});

test('without an anchor or an edge that is still there nothing is placed', () => {
  const { placeWeld, placeNote, placeDimension, setAnchorDraft, pickDimEdge } = store();
  const placeAll = () => {
    for (const place of [placeWeld, placeNote, placeDimension]) place(newVec(0, 0));
  };
  placeAll();
  setAnchorDraft({ kind: 'obj', obj: 'gone', local: newVec(0, 0) });
  pickDimEdge({ obj: 'gone', edge: 'top' });
  placeAll();
  expect(store().canUndo).toBe(false);
});

test('a build is grouped and moved clear of the drawing, but stays where it was dropped', () => {
  const build = () => [makePlate({ id: 'l', x: -16 }), makePlate({ id: 'r', x: 16 })];
  store().addObjectsAndSelect(build(), ['r']);
  const [left, right] = objects();
  expect([left, right]).toMatchObject([
    { id: 'l', y: 22 },
    { id: 'r', y: 22 },
  ]);
  expect(left?.group).toBe(right?.group);
  expect(store().selection).toEqual(['r']);
  openDrawing(plate());
  store().addObjectsAndSelect(build().slice(1), ['r'], { noClear: true });
  expect(objects()[0]).toMatchObject({ id: 'r', y: 0 });
  expect(objects()[0]).not.toHaveProperty('group');
});

test('a brushed pass can be smoothed, a stroke that is too short makes none', () => {
  const { addPassFromStroke, regularizePass } = store();
  expect(addPassFromStroke([newVec(0, 20), newVec(1, 20)])).toBe(false);
  expect(store().canUndo).toBe(false);
  const stroke = Array.from({ length: 61 }, (_, i) => newVec(6 * Math.cos(i / 9.55), 30 + 6 * Math.sin(i / 9.55)));
  expect(addPassFromStroke(stroke)).toBe(true);
  const [brushed] = objects();
  expect(brushed).toMatchObject({ type: 'pass', number: 4, visible: { 1: true, 2: false, '3d': true } });
  expect(store()).toMatchObject({ passChip: brushed?.id, selection: [brushed?.id] });
  regularizePass(brushed?.id ?? '', 'soft');
  expect(objects()[0]).toMatchObject({ id: brushed?.id, pts: { length: 64 } });
  expect(store().passChip).toBeNull();
});

test('the last pass goes with its note, a locked one stays', () => {
  const note = makeNote({ id: 'note', anchor: onPass, offset: newVec(5, -5) });
  openDrawing(note, pass(1), pass(3), { ...pass(2), locked: true });
  for (let i = 0; i < 3; i++) store().removeLastPass();
  expect(objects().map(({ id }) => id)).toEqual(['pass1', 'pass2']);
});

test('automatic passes, from the region to the parts', () => {
  const { startAuto, autoAddPoint, setAuto, applyAuto } = store();
  startAuto();
  for (const p of [...rectangle(10, 5), newVec(-9.5, -5)]) autoAddPoint(p, 0.8);
  expect(store().auto).toMatchObject({ closed: true, points: { length: 4 }, start: 4 });
  setAuto({ countsText: '1, 2, 0' });
  applyAuto();
  expect(store().canUndo).toBe(false);
  setAuto({ countsText: '1 2;3', start: 10 });
  applyAuto();
  const passes = objects().slice(0, 6);
  expect(passes.map((o) => o.type === 'pass' && [o.number, o.layer])).toEqual([
    [10, 0],
    [11, 1],
    [12, 1],
    [13, 2],
    [14, 2],
    [15, 2],
  ]);
  expect(store()).toMatchObject({ tool: null, auto: null, selection: passes.map(({ id }) => id) });
  store().undo();
  expect(objects()).toHaveLength(2);
});
