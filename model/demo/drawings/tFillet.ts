// A plate on another one, with short fillet welds that alternate between its two sides.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { makeSpecialJoint } from '#model/joints/special/specialJoints.ts';
import { wireArc } from '#model/templates/builtin/passValues.ts';
import { edgeAnchor, notes, passesOf, place, plates } from '#model/templates/builtin/place.ts';
import { fillGrooves } from '#model/templates/builtin/weldPasses.ts';
import { addSymbol, type DemoJoint } from './demoDrawing.ts';
import { MAG, MAG_FILLER, MAG_GAS } from './plateJoint.ts';

/** Three welds on each side, 50 mm long, 100 mm apart. */
const ELEMENTS = { n: 3, l: 50, e: 100 };

/**
 * Places a tee joint, puts one pass on each side, makes the passes intermittent, then adds the
 * weld symbol and a note. The order matters: the loop can only reach passes that `fillGrooves` has
 * already put into the document, and the symbol takes its position from the placed plates.
 */
function draw(doc: DrawingDocument, joint: DemoJoint): void {
  const { objects } = makeSpecialJoint('tee', newVec(0, 0), { t1: 10, t2: 10, w: 80, h: 50 });
  const [base, stem] = plates(place(doc, objects));
  // With fewer than two plates there is nothing to weld, so the drawing stays without passes,
  // symbol or note.
  if (!base || !stem) return;
  base.name = 'Flanş S275JR t10';
  stem.name = 'Gövde S275JR t10';
  // These two lists repeat `grouping` and `groupingB` of the exported joint; change them together.
  fillGrooves(doc, [1], [1]);
  for (const pass of passesOf(doc)) {
    // The same `ELEMENTS` go into the symbol below, so the drawn welds and their dimensions agree.
    // The procedure's size note, "3 × 50 (100)", is typed by hand and does not follow.
    pass.extent = { kind: 'intermittent', ...ELEMENTS, start: 0, pattern: 'staggered' };
  }
  // The x lies 3.5 beyond the stem's lowest x, so the arrow meets the base beside the stem and not
  // inside it.
  const face = newVec(partBBox(stem).minX - 3.5, base.y - base.t / 2);
  const fillet = { weldType: 'fillet', size: { a: 5 }, ...ELEMENTS, contour: 'flush' };
  addSymbol(
    doc,
    joint,
    { anchor: edgeAnchor([base], face, ['top']), offset: newVec(-18, -22) },
    { arrowSide: fillet, otherSide: fillet, modifiers: { staggered: true }, tail: { process: '135' } },
  );
  notes(doc, newVec(12, -44), ['Dikiş konumları: Görünüşler › üstten / yandan'], { 1: true, 2: false });
}

export const tFillet = (): DemoJoint => ({
  key: 'tFillet',
  name: 'T köşe aralıklı şaşırtmalı',
  standard: 'ISO2553',
  units: 'mm',
  tags: ['levha', 'köşe', 'T', 'aralıklı', 'şaşırtmalı', 'ISO'],
  created: -30,
  changed: -9,
  depth: 450,
  view: { w: 120, h: 90 },
  grouping: [1],
  groupingB: [1],
  shared: true,
  draw,
  procedure: {
    form: 'iso-wps',
    date: -20,
    joint: { type: 'FW', position: 'PB', layers: 'single', sides: 'double', penetration: 'partial', rootGouging: 'no' },
    size: { a: '5', z: '7', s1: '10', s2: '10', note: 'Aralıklı şaşırtmalı: 3 × 50 (100), Z' },
    materials: [
      { designation: 'S275JR (EN 10025-2)', group: '1.1', reMax: '275', product: 'Levha (P)', thickness: '10' },
    ],
    qualification: { level: 2, impactRequired: false, hardnessRequired: false, pwht: false },
    gas: MAG_GAS,
    filler: MAG_FILLER,
    technique: { bead: 'stringer', electrodes: 'single', contactTube: '15-18', cleaning: 'Tel fırça' },
    thermal: { preheatMin: '5', interpassMax: '250', measurement: 'Termokalem' },
  },
  // Later entries win: 'Sprey' replaces a `transfer` that `MAG` may carry, and the ranges from
  // `wireArc` come last.
  rowOf: () => ({ ...MAG, transfer: 'Sprey', ...wireArc('8-9.5', '230-260', '27-30', '35-45') }),
});
