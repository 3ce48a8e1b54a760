/*
 * Checks the API 653 findings for shell patches and bottom patches by building a full layout and
 * filtering its issues. Helpers turn a wanted clearance into the angle, elevation or radius that
 * the tank record stores, and the tables then step across each limit by a small amount. The API
 * 653 switch is on by default, and one test turns it off.
 */
import { expect, test } from 'vitest';
import { buildLayout } from '../layout/buildLayout.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';

/** Two courses of 2400 mm on 30 m; the first vertical seam stands at 10,000 mm. */
function findings(over: object, thickness = 12.7) {
  // Nine plates of 10,000 and the closure of 4288 add up to 94,288 mm, the ring length that
  // angleOf divides by. Change one and the other must follow, or the plates land elsewhere.
  const course = { height: 2400, thickness, plateLength: 10000, plateCount: 9, closureLength: 4288, closure: 'closed' };
  const courses = [course, { ...course, startOffset: 5000 }];
  const tank = normalizeTank({ ...defaultTank(), courses, api653: { enabled: true }, ...over }) as TankDefinition;
  const own = buildLayout(tank).issues.filter(({ kind }) => kind === 'patchRule');
  // The last key shows what a finding points at: the seam when a distance is too short, otherwise
  // a weld of the patch itself.
  return own.map(({ cite, text, keys }) => `${cite?.ref} (${cite?.page}) ${text.en} [${keys.at(-1)}]`);
}

/**
 * Millimetres along the developed ring to degrees, since a patch is stored by its angle.
 */
const angleOf = (x: number) => (360 * x) / 94288;
/** A replacement plate whose right edge is that far from the first vertical seam. */
const beside = (gap: number, more: object = {}) => ({
  ...{ kind: 'replacement', tag: 'P1', angle: angleOf(10000 - 600 - gap), elevation: 1200, w: 1200, h: 1200 },
  ...more,
});

// biome-ignore format: one line is one limit
test.each([
  [beside(151.9), 12.7, []],
  [beside(151.8), 12.7, ['9.2.3.3 (59) P1: 152 mm to V1-01 < 152 mm [V:0:1]']],
  [beside(253.4), 12.8, ['9.2.3.3 (59) P1: 253 mm to V1-01 < 254 mm [V:0:1]']],
  [beside(-100), 12.7, []],
  [beside(0, { shape: 'circle' }), 12.7, []],
  [beside(900, { elevation: 1724.3 }), 12.7, []],
  [beside(900, { elevation: 1724.4 }), 12.7, ['9.2.3.3 (59) P1: 76 mm to H1 < 76 mm [H:0]']],
  [beside(900, { elevation: 751.8 }), 12.7, ['9.2.3.3 (59) P1: 152 mm to SB < 152 mm [SB]']],
  [beside(900, { w: 304.2, kind: 'door' }), 12.7, ['9.2.2.1 (57) P1: smallest dimension 304 mm < 305 mm [PS:p1:top]']],
  [beside(900, { elevation: 601, kind: 'door' }), 12.7, ['12.3.3.3.8 (99) P1: door sheet extends to the bottom-to-shell joint — not allowed if the hydrotest exemption (12.3.3) is used [PS:p1:top]']],
  [beside(900, { elevation: 601.5, kind: 'door' }), 12.7, []],
  [beside(0, { kind: 'insert' }), 12.7, []],
])('on the shell: %j, %d mm', (patch, thickness, expected) => {
  // The right edge ends at 10,000 less the gap. A gap of 151.9 plus the accepted half millimetre
  // just reaches 152.4, while 151.8 falls short. The text then reads "152 mm < 152 mm" because
  // both numbers are rounded only for display.
  expect(findings({ patches: [patch] }, thickness)).toEqual(expected);
});

test('only seams that were there before count, and only on an existing tank', () => {
  const patches = [beside(0)];
  // Any origin but 'existing' takes the seam out of the comparison. A seam without an entry for
  // its origin counts as existing.
  expect(findings({ patches, seamData: { 'V:0:1': { origin: 'newNew' } } })).toEqual([]);
  expect(findings({ patches, api653: { enabled: false } })).toEqual([]);
});

/** In the middle of a bottom plate unless told otherwise; the shell is at 15,000 mm. */
const onBottom = (more: object) => ({ tag: 'B1', angle: 0, radius: 0, w: 400, h: 400, ...more });
/**
 * Shared by the rows where a round patch comes within 6 in. of the shell.
 */
const TOMBSTONE =
  '9.11.1.2 b (73) B1: within 6 in. of the shell — must be tombstone shaped, sides intersecting the shell-to-bottom joint at ~90°';

// biome-ignore format: one line is one limit
test.each([
  [onBottom({}), []],
  [onBottom({ w: 151.8 }), ['9.11.1.1 b (69) B1: bottom patch 152 mm < 6 in. [BPS:bp1]']],
  [onBottom({ w: 304, radius: 970 }), ['9.11.1.1 a / b (69) B1: a patch smaller than 12 in. must not overlap a bottom seam [BPS:bp1]']],
  [onBottom({ w: 304.8, radius: 970 }), []],
  [onBottom({ shape: 'circle', radius: 15000 - 152.5 - 200 }), []],
  [onBottom({ shape: 'circle', radius: 15000 - 152.4 - 200, thickness: 8 }), [`${TOMBSTONE} [BPS:bp1]`]],
  [onBottom({ shape: 'circle', radius: 15000 - 76.2 - 200, thickness: 6.4 }), ['9.11.1.2 a (73) B1: critical-zone patch thickness 6.4 mm > 1/4 in. [BPS:bp1]', `${TOMBSTONE} [BPS:bp1]`]],
  [onBottom({ shape: 'tombstone', radius: 14500, w: 610.2 }), ['9.11.1.2 i (73) B1: dimension along the shell 610 mm > 24 in. [BPS:bp1]']],
  [onBottom({ kind: 'weldRepair', radius: 14900, w: 100 }), []],
])('on the bottom: %j', (patch, expected) => {
  // A round patch of 400 reaches 200 mm beyond its centre, so the radii are written as 15,000 less
  // the wanted clearance less 200. 152.5 mm passes and 152.4 mm does not.
  expect(findings({ bottomPatches: [patch] })).toEqual(expected);
});

test('two patches beside the shell keep half the width of the smaller one apart', () => {
  const two = (gap: number) => {
    // The half widths, 300 and 200, make up the 500, so the gap remains between the sides along
    // the arc at radius 14,800. Arc over radius gives radians, which are then turned into degrees.
    const angle = ((500 + gap) / 14800) * (180 / Math.PI);
    return [
      onBottom({ shape: 'tombstone', radius: 14800, w: 600 }),
      onBottom({ tag: 'B2', shape: 'tombstone', radius: 14800, angle }),
    ];
  };
  expect(findings({ bottomPatches: two(230) })).toEqual([]);
  // Half of the smaller width, 400, is 200. The pattern accepts 100 to 199 because the 190 is an
  // arc length at the centres, not the measured distance between the outlines.
  expect(findings({ bottomPatches: two(190) })).toEqual([
    expect.stringMatching(/^9.11.1.2 h \(73\) B1: 1\d\d mm to B2 < 200 mm \[BPS:bp2]$/),
  ]);
});
