// The fittings that the palette offers, in its order: a kind and what is set in it.
import type { FittingKind, FittingParams } from './fittingParams.ts';

interface TilePreset {
  kind: FittingKind;
  preset?: FittingParams;
}

const FITTINGS = {
  elbow90LR: { kind: 'elbow', preset: { bend: 90, rf: 1.5 } },
  elbow90SR: { kind: 'elbow', preset: { bend: 90, rf: 1 } },
  elbow45: { kind: 'elbow', preset: { bend: 45, rf: 1.5 } },
  reducerCon: { kind: 'reducer', preset: { ecc: 0 } },
  reducerEcc: { kind: 'reducer', preset: { ecc: 1 } },
  flangeWN: { kind: 'flangeWN' },
  flangeSO: { kind: 'flangeSO' },
  cap: { kind: 'cap' },
  teeEqual: { kind: 'tee' },
  teeReducing: { kind: 'tee', preset: { nps2: '2' } },
  weldolet: { kind: 'olet', preset: { sock: 0 } },
  sockolet: { kind: 'olet', preset: { sock: 1 } },
  pipeThroughPlate: { kind: 'pipePlate', preset: { mode: 0 } },
  pipeOnPlate: { kind: 'pipePlate', preset: { mode: 1 } },
  pad: { kind: 'pad' },
} satisfies Record<string, TilePreset>;

const SOCKETS = {
  socketCoupling: { kind: 'socket', preset: { body: 0 } },
  socketFlange: { kind: 'socket', preset: { body: 1 } },
} satisfies Record<string, TilePreset>;

export type FittingTile = keyof typeof FITTINGS | keyof typeof SOCKETS;
export const FIT_TILES = Object.keys(FITTINGS) as (keyof typeof FITTINGS)[];
export const SOCKET_TILES = Object.keys(SOCKETS) as (keyof typeof SOCKETS)[];

const TILES: Record<FittingTile, TilePreset> = { ...FITTINGS, ...SOCKETS };
const isTile = (id: string): id is FittingTile => Object.hasOwn(TILES, id);

/** What a tile sets. The name of a kind stands for the kind as it is. */
export const fitTile = (id: FittingTile | FittingKind): TilePreset => (isTile(id) ? TILES[id] : { kind: id });
