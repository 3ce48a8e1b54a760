// Everything that the palette offers, as it stands there.
import type { Vec } from '#model/geometry/geometry.ts';
import { makeOther, OTHER_GROUPS, OTHER_KINDS } from '#model/joints/auxiliaryKinds.ts';
import { JOINT_KINDS, makeJoint } from '#model/joints/buttJoints.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { FIT_TILES, type FittingTile, SOCKET_TILES } from '#model/joints/fittings/fittingTiles.ts';
import { makePipeJoint, PIPE_KINDS, ROD_JOINT_KINDS } from '#model/joints/pipeJoints.ts';
import { type BuiltObjects, builtObjects } from '#model/joints/placing.ts';
import { makeSeam, SEAM_KINDS } from '#model/joints/seams.ts';
import {
  makePreset,
  makeSectionPreset,
  PRESET_IDS,
  PRESETS,
  ROD_SECTION_KINDS,
  TUBE_SECTION_KINDS,
} from '#model/joints/singleParts.ts';
import { makeSpecialJoint, SPECIAL_KINDS, type SpecialKind } from '#model/joints/special/specialJoints.ts';
import type { SymbolStandard } from '#model/symbol/weldSymbol.ts';
import type { TextKey } from '#ui/text/lookup.ts';

export interface PaletteTile {
  /** The family, a colon and the kind. Favourites are stored by it. */
  id: string;
  /** The key of its name. */
  label: TextKey;
  /** Width and height of its picture (px). */
  picture: readonly [number, number];
  /** A plain part: it shows only in the view in which it is placed, and does not make way for others. */
  plain?: boolean;
  build(at?: Vec, standard?: SymbolStandard): BuiltObjects;
}

export interface TileGroup {
  heading: TextKey;
  tiles: readonly PaletteTile[];
}

interface Family<Kind> extends Pick<PaletteTile, 'picture' | 'plain'> {
  kinds: readonly Kind[];
  label(kind: Kind): TextKey;
  build(kind: Kind, at?: Vec, standard?: SymbolStandard): BuiltObjects;
}

function tilesOf<Kind extends string>(name: string, { kinds, label, build, ...look }: Family<Kind>): PaletteTile[] {
  return kinds.map((kind) => ({
    ...look,
    id: `${name}:${kind}`,
    label: label(kind),
    build: (at, standard) => build(kind, at, standard),
  }));
}

const SQUARE = [72, 72] as const;
const WIDE = [100, 56] as const;

const presets = (category: string) =>
  tilesOf('preset', {
    kinds: PRESET_IDS.filter((id) => PRESETS[id].category === category),
    label: (id) => `preset.${id}`,
    picture: SQUARE,
    plain: true,
    build: (id, at) => builtObjects([makePreset(id, at)]),
  });

const sections = (kinds: typeof TUBE_SECTION_KINDS) =>
  tilesOf('section', {
    kinds,
    label: (kind) => `section.${kind}`,
    picture: SQUARE,
    build: (kind, at) => builtObjects([makeSectionPreset(kind, at)]),
  });

const PLATE_JOINTS = tilesOf('joint', {
  kinds: JOINT_KINDS,
  label: (kind) => `joint.${kind}`,
  picture: [100, 46],
  build: (kind, at, standard) => {
    const { objects, plateIds } = makeJoint(kind, at, {}, standard);
    return { objects, selectIds: plateIds };
  },
});

const PIPE_JOINTS = tilesOf('pipe', {
  kinds: PIPE_KINDS,
  label: (kind) => `pipe.pp_${kind}`,
  picture: WIDE,
  build: (kind, at) => makePipeJoint(kind, at),
});

const fittings = (kinds: readonly FittingTile[]) =>
  tilesOf('fit', {
    kinds,
    label: (kind) => `fit.${kind}`,
    picture: WIDE,
    build: (kind, at) => makeFitting(kind, at),
  });

const specials = (kinds: readonly SpecialKind[]) =>
  tilesOf('special', {
    kinds,
    label: (kind) => `special.${kind}`,
    picture: WIDE,
    build: (kind, at) => makeSpecialJoint(kind, at),
  });

const ROD_JOINTS = tilesOf('rodj', {
  kinds: ROD_JOINT_KINDS,
  label: (kind) => `pipe.${kind}`,
  picture: WIDE,
  build: (kind, at) => makePipeJoint(kind, at, { solid: true }),
});

const SEAMS = tilesOf('seam', {
  kinds: SEAM_KINDS,
  label: (kind) => `seam.${kind}`,
  picture: SQUARE,
  build: (kind, at) => makeSeam(kind, at),
});

const OTHER_SHAPES = OTHER_GROUPS.map((group): TileGroup => {
  const label = (kind: (typeof OTHER_KINDS)[typeof group][number]) => `other.${kind}` as const;
  const tiles = tilesOf('other', {
    kinds: OTHER_KINDS[group],
    label,
    picture: WIDE,
    build: (kind, at) => makeOther(kind, at),
  });
  return { heading: `other.${group}`, tiles };
});

/** A new family of joints or fittings joins its category with a line. */
export const PALETTE = {
  plates: [
    { heading: 'flyout.plateJoints', tiles: PLATE_JOINTS },
    { heading: 'flyout.specialJoints', tiles: specials(SPECIAL_KINDS.plate) },
    { heading: 'flyout.singlePlate', tiles: presets('plates') },
  ],
  tubes: [
    { heading: 'flyout.pipeJoints', tiles: PIPE_JOINTS },
    { heading: 'flyout.pipeFittings', tiles: fittings(FIT_TILES) },
    { heading: 'flyout.pipeSockets', tiles: fittings(SOCKET_TILES) },
    { heading: 'flyout.specialJoints', tiles: specials(SPECIAL_KINDS.tube.filter((kind) => kind !== 'socket')) },
    { heading: 'flyout.crossSection', tiles: sections(TUBE_SECTION_KINDS) },
    { heading: 'flyout.singleWall', tiles: presets('tubes') },
  ],
  rods: [
    { heading: 'flyout.rodJoints', tiles: ROD_JOINTS },
    { heading: 'flyout.specialJoints', tiles: specials(SPECIAL_KINDS.rod) },
    { heading: 'flyout.crossSection', tiles: sections(ROD_SECTION_KINDS) },
    { heading: 'flyout.singleRod', tiles: presets('rods') },
  ],
  welds: [{ heading: 'flyout.seams', tiles: SEAMS }],
  dims: [],
  other: OTHER_SHAPES,
} satisfies Record<string, TileGroup[]>;

/** Known as a favourite only: the palette has this joint among the fittings. */
const SOCKET = specials(['socket']);

export const TILES: ReadonlyMap<string, PaletteTile> = new Map(
  [...Object.values(PALETTE).flatMap((groups: TileGroup[]) => groups.flatMap(({ tiles }) => tiles)), ...SOCKET].map(
    (tile) => [tile.id, tile],
  ),
);
