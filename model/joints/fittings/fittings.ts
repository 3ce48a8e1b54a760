// Pipe fittings, each with the pipe that is welded to it. The palette's tiles start one with their presets.
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { type BuiltObjects, builtObjects, centredOn } from '../placing.ts';
import { cap } from './cap.ts';
import { elbow } from './elbow.ts';
import { defaultParams, deriveParams, type FittingKey, type FittingKind, type FittingParams } from './fittingParams.ts';
import { type FittingTile, fitTile } from './fittingTiles.ts';
import { flangeSO, flangeWN } from './flanges.ts';
import type { FittingOutput } from './halfSection.ts';
import { olet } from './olet.ts';
import { pad, pipePlate } from './plates.ts';
import { reducer } from './reducer.ts';
import { socket } from './socket.ts';
import { tee } from './tee.ts';

const BUILDERS: Record<FittingKind, (p: FittingParams) => FittingOutput> = {
  elbow,
  reducer,
  flangeWN,
  flangeSO,
  socket,
  cap,
  tee,
  olet,
  pipePlate,
  pad,
};

/** The fitting in its own frame. Each part remembers how the whole was made and where it lay. */
export function buildFitting(kind: FittingKind, params: FittingParams): BuiltObjects {
  const { parts, dims } = BUILDERS[kind](params);
  const tagged = Object.entries(parts).map(([role, part]) => {
    const { x, y, rot, flipX } = part;
    return { ...part, fitting: { kind, p: { ...params }, role, home: { x, y, rot, flipX } } };
  });
  return builtObjects(tagged, dims);
}

/** A new fitting, centred on the point. What is given stands, also against what would follow from the pipe's size. */
export function makeFitting(
  tile: FittingTile | FittingKind,
  at: Vec = newVec(0, 0),
  given: FittingParams = {},
): BuiltObjects {
  const { kind, preset } = fitTile(tile);
  const changed = Object.keys(given) as FittingKey[];
  const params = deriveParams(kind, { ...defaultParams(kind, preset), ...given }, changed);
  return centredOn(at, buildFitting(kind, { ...params, ...given }));
}
