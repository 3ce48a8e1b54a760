// Drawings of any size with the usual mix of objects, for measuring.
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import {
  type DrawingObject,
  makeNote,
  makePass,
  makeRod,
  makeSection,
  makeShape,
  makeText,
  makeTube,
  makeWeldSymbol,
  type Part,
} from '#model/drawing/objects.ts';
import { buildFreeform } from '#model/drawing/parts/freeform.ts';
import { assignGroup } from '#model/edit/groups.ts';
import { add, newVec, type Vec } from '#model/geometry/geometry.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { generatePasses } from '#model/passes/generatePasses.ts';
import { dLen } from '#model/shapes/toolkit.ts';

/** From one joint to the next, in mm. */
const SPACING = newVec(110, 80);

/** Joints with their welds, symbols and neighbours in rows, cut off at the given number of objects. */
export function generatedDrawing(count: number): DrawingDocument {
  const doc = createDocument('ISO2553', `${count}`);
  const columns = Math.ceil(Math.sqrt(count / 20));
  for (let site = 0; doc.objects.length < count; site += 1) {
    const at = newVec((site % columns) * SPACING.x, Math.floor(site / columns) * SPACING.y);
    doc.objects.push(...jointSite(at, site));
  }
  doc.objects.length = count;
  return doc;
}

function jointSite(at: Vec, site: number): DrawingObject[] {
  const joint = makeJoint('singleV', at);
  const [plate] = joint.objects;
  const passes = generatePasses({
    region: groove(at),
    counts: [1, 2, 3],
    direction: 'up',
    order: 'ltr',
    startNumber: 1,
  });
  const edge = { kind: 'edge', ref: { obj: plate.id, edge: 'bevelR' }, t: 0.2 } as const;
  const symbol = {
    arrowSide: { weldType: 'v-groove', contour: 'convex' },
    otherSide: null,
    tail: { process: '141/135' },
  };
  const neighbour = neighbours[site % neighbours.length]?.(add(at, newVec(-10, 40))) ?? [];
  return [
    makeWeldSymbol({ anchor: edge, offset: newVec(-14, -16), symbol }),
    makeNote({
      anchor: { kind: 'obj', obj: plate.id, local: newVec(-5, 0) },
      offset: newVec(-12, 16),
      text: 'S355J2+N',
    }),
    makeText({ ...add(at, newVec(-30, 26)), text: 'Kök: 141 (TIG) · Dolgu: 135 (MAG)', color: 'gray' }),
    ...passes.map(({ x, y, pts, number, layer }) => makePass({ x, y, pts, number, layer })),
    ...assignGroup(joint.objects),
    ...neighbour,
  ];
}

/** The weld metal of the joint's groove, with its cap. */
const groove = (at: Vec): Vec[] =>
  [newVec(-5.6, -5), newVec(0, -6), newVec(5.6, -5), newVec(1, 3), newVec(1, 5), newVec(-1, 5), newVec(-1, 3)].map(
    (p) => add(at, p),
  );

const measured = (part: Part, edge: string): DrawingObject[] => [part, dLen(part, edge, 6)];
const neighbours = [
  (at: Vec) => measured(makeTube({ ...at, t: 5, h: 16 }), 'outer'),
  (at: Vec) => measured(makeSection({ ...at, w: 18 }), 'axisH'),
  (at: Vec) => measured(makeRod({ ...at, d: 8, l: 24 }), 'top'),
  (at: Vec) => {
    const corners = [newVec(-12, -6), newVec(12, -6), newVec(14, 6), newVec(0, 8), newVec(-12, 6)].map((p) =>
      add(at, p),
    );
    const segs = [
      { kind: 'line' },
      { kind: 'arc', bulge: 0.4 },
      { kind: 'line' },
      { kind: 'break' },
      { kind: 'hidden' },
    ] as const;
    return measured(makeShape(buildFreeform(corners, segs)), 'e1');
  },
];
