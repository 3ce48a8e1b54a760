import { expect, test } from 'vitest';
import {
  defaultParams,
  deriveParams,
  type FittingKey,
  type FittingKind,
  type FittingParams,
  suggestedJoint,
} from './fittingParams.ts';
import { type FittingTile, fitTile } from './fittingTiles.ts';

const start = (tile: FittingTile | FittingKind) => {
  const { kind, preset } = fitTile(tile);
  return { kind, params: defaultParams(kind, preset) };
};

test.each<[FittingTile, FittingParams]>([
  ['elbow90SR', { od: 88.9, t: 7.62, L: 53, R: 76, angle: 37.5, rootFace: 1.6, gap: 2 }],
  ['reducerCon', { od: 114.3, t: 8.56, od2: 60.3, t2: 5.54, L: 69, H: 102 }],
  ['flangeSO', { t: 5.49, O: 190, C: 22.3, X: 108, Y: 68, Ys: 29, z1: 7.7, z2: 5.5 }],
  ['cap', { E: 51 }],
  ['teeEqual', { nps2: '3', od2: 88.9, C: 86, M: 86 }],
  ['teeReducing', { od2: 60.3, t2: 5.54, C: 86, M: 79 }],
  ['weldolet', { od: 60.3, odR: 168.3, tR: 7.11, L: 36, J: 16, B: 61, Cs: 6.93, H: 42, leg: 6.9, gap: 2 }],
  ['sockolet', { H: 51, gap: 1.6 }],
  ['pipeOnPlate', { tp: 12, W: 44, leg: 5.5 }],
  ['pad', { od: 114.3, odR: 219.1, L: 69, tp: 8.18, Wp: 57, z1: 4.1, z2: 6 }],
  ['socketFlange', { t: 4.55, L: 30, J: 13, Cs: 5.69, B: 33.9, O: 110, C: 12.7, X: 49, Ys: 17, leg: 5.7, gap: 1.6 }],
])('a new %s', (tile, sizes) => {
  expect(start(tile).params).toMatchObject(sizes);
});

/** Each step is an edit of its own. */
test.each<[string, FittingTile, FittingParams[], FittingParams]>([
  ['a typed diameter has no nominal size', 'elbow90LR', [{ od: 100 }], { nps: '', t: 7.62, L: 60, R: 150 }],
  ['a schedule brings its wall', 'elbow90LR', [{ sch: '40' }], { nps: '3', t: 5.49, L: 53, R: 114 }],
  ['a schedule that the size lacks', 'elbow90LR', [{ sch: '20' }], { sch: '20', t: 5.49 }],
  ['a nominal size', 'elbow90LR', [{ nps: '20' }], { od: 508, t: 26.19, L: 120, R: 762 }],
  ['no nominal size any more', 'elbow90LR', [{ nps: '' }], { od: 88.9, t: 7.62, R: 133 }],
  ['the radius factor alone', 'elbow90LR', [{ L: 40 }, { rf: 1 }], { L: 40, R: 76 }],
  ['what was typed stays', 'elbow90LR', [{ R: 200 }, { gap: 3 }], { R: 200, gap: 3 }],
  ['until its size changes', 'elbow90LR', [{ R: 200 }, { sch: '160' }], { R: 114, t: 11.13 }],
  ['a preparation brings its angle', 'elbow90LR', [{ prep: 'Y' }], { angle: 30, rootFace: 3 }],
  ['a square end keeps it', 'elbow90LR', [{ prep: 'Y' }, { prep: 'II' }], { angle: 30, rootFace: 3 }],
  ['both ends have the schedule', 'reducerCon', [{ sch: '40' }], { t: 6.02, t2: 3.91, H: 102 }],
  ['a socket makes an olet higher', 'weldolet', [{ sock: 1, gap: 1.6 }], { H: 51, L: 36 }],
  ['the wall of the run pipe', 'pad', [{ schR: 'XS' }], { tR: 12.7, tp: 12.7, z1: 6.4, z2: 6 }],
  ['a thinner plate', 'pipeOnPlate', [{ tp: 3 }], { leg: 5.5 }],
])('%s', (_, tile, edits, sizes) => {
  const { kind, params } = start(tile);
  const edit = (p: FittingParams, patch: FittingParams) =>
    deriveParams(kind, { ...p, ...patch }, Object.keys(patch) as FittingKey[]);
  expect(edits.reduce(edit, params)).toMatchObject(sizes);
});

test.each<[FittingTile, FittingParams, string]>([
  ['elbow45', {}, 'BW V'],
  ['weldolet', { prep: 'II' }, 'BW+FW I'],
  ['pad', { prep: 'Y' }, 'BW+FW Y'],
  ['sockolet', {}, 'FW '],
  ['flangeSO', {}, 'FW '],
  ['pipeOnPlate', {}, 'FW '],
])('%s with %j is welded by %s', (tile, patch, joint) => {
  const { kind, params } = start(tile);
  expect(Object.values(suggestedJoint(kind, { ...params, ...patch })).join(' ')).toBe(joint);
});
