import { expect, test } from 'vitest';
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart, type ViewNumber } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { dist, newVec, type Vec } from '#model/geometry/geometry.ts';
import { polygonCentroid } from '#model/geometry/polygon.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { edited } from './edited.fixture.ts';
import { assignGroup } from './groups.ts';
import { withHiddenPasses } from './hiddenPasses.ts';
import { moveObjects } from './move.ts';
import { buildSidePasses } from './sidePasses.ts';
import { flipObjects, rotateObjects } from './turn.ts';

/** A joint of two plates, and the passes in its groove: only view 2 shows them. */
function weldedJoint(at: Vec): { joint: DrawingObject[]; passes: DrawingObject[] } {
  const joint = assignGroup(makeJoint('singleV', at).objects);
  const objects = edited(joint, (doc) => {
    buildSidePasses(doc, { A: { numbers: [1, 2, 3, 4, 5, 6], grouping: [1, 2, 3] } }, []);
  });
  return { joint, passes: objects.filter(({ type }) => type === 'pass') };
}

const { joint, passes } = weldedJoint(newVec(0, 0));
const other = weldedJoint(newVec(90, 0));
const drawing = [...passes, ...joint, ...other.passes, ...other.joint];
const idsOf = (objects: readonly DrawingObject[]) => new Set(objects.map(({ id }) => id));
const plates = joint.filter(isPart);
const [rootPass, ...otherPasses] = passes;

const withLockedRoot = drawing.map((o) => (o === rootPass ? { ...o, locked: true } : o));
const withLockedPlate = drawing.map((o) => (o === plates[0] ? { ...o, locked: true } : o));

// biome-ignore format: a table is read by columns
test.each<[string, ViewNumber, DrawingObject[], readonly DrawingObject[], readonly DrawingObject[]]>([
  ['with their joint',                   1, drawing,         joint,                     passes],
  ['with both joints',                   1, drawing,         [...joint, ...other.joint], [...passes, ...other.passes]],
  ['unless they are shown',              2, drawing,         joint,                     []],
  ['unless only one of two plates goes', 1, drawing,         plates.slice(0, 1),        []],
  ['unless a plate is locked',           1, withLockedPlate, joint,                     []],
  ['unless they are locked themselves',  1, withLockedRoot,  joint,                     otherPasses],
])('passes go along %s', (_, view, objects, moving, along) => {
  const ids = idsOf(moving);
  expect(withHiddenPasses({ ...createDocument(), objects }, ids, view)).toEqual(new Set([...ids, ...idsOf(along)]));
});

/** From every corner of the plates to every pass. */
const distances = (objects: readonly DrawingObject[]) => {
  const [own, welded] = [idsOf(plates), idsOf(passes)];
  const corners = objects.filter(isPart).flatMap((part) => (own.has(part.id) ? worldOutline(part) : []));
  const middles = objects
    .filter(isPart)
    .flatMap((part) => (welded.has(part.id) ? polygonCentroid(worldOutline(part)) : []));
  return middles.map((middle) => corners.map((corner) => Number(dist(middle, corner).toFixed(2))));
};

// biome-ignore format: a table is read by columns
test.each<[string, (doc: DrawingDocument) => void]>([
  ['moved',           (doc) => moveObjects(doc, withHiddenPasses(doc, idsOf(joint), 1), 7, -3)],
  ['flipped',         (doc) => flipObjects(doc, idsOf(joint), 'x', 1)],
  ['flipped upwards', (doc) => flipObjects(doc, idsOf(joint), 'y', 1)],
  ['turned',          (doc) => rotateObjects(doc, idsOf(joint), 90, 1)],
])('a weld lies in its groove after the joint was %s in the other view', (_, act) => {
  const objects = edited(drawing, act);
  expect(distances(objects)).toEqual(distances(drawing));
  expect(objects.slice(0, passes.length)).not.toEqual(passes);
  expect(objects.slice(-other.joint.length)).toEqual(other.joint);
});
