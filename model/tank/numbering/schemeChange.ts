// A new numbering scheme for a tank whose welds are numbered already.
import type { Stored } from '#model/read.ts';
import { withoutLeadingZeros } from '#model/search.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { codeKey } from '../record/codes.ts';
import { plateEntry, seamEntry, userCode } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { NumberingScheme } from '../record/scheme.ts';
import type { TankDefinition } from '../record/tank.ts';
import { type Renumbering, renumbered, renumberingFor } from './renumbering.ts';

/** The id of the weld on a seam or a segment, as it was linked before the change. */
export type LinkOf = (key: string) => string | undefined;

export interface SchemeChangePreview extends Renumbering {
  changed: readonly { key: string; from: string; to: string }[];
  /** How many codes users have given. */
  overrides: number;
}

/** The codes of plates, seams, segments and junctions, by their keys. */
const codesOf = ({ plates, seams, segments, junctionCodes }: TankLayout): ReadonlyMap<string, string> =>
  new Map([
    ...[...plates, ...seams, ...segments].map(({ key, code }) => [key, code] as const),
    ...(junctionCodes ?? []),
  ]);

/** The welds are all those of the project. */
export function previewSchemeChange(
  before: TankLayout,
  after: TankLayout,
  tank: TankDefinition,
  welds: readonly WeldRecord[],
  linkOf: LinkOf,
): SchemeChangePreview {
  const old = codesOf(before);
  const changed = [...codesOf(after)].flatMap(([key, to]) => {
    const from = old.get(key);
    return from === undefined || from === to ? [] : [{ key, from, to }];
  });

  const overrides =
    Object.keys(tank.seamData).filter((key) => userCode(seamEntry(tank, key))).length +
    Object.keys(tank.plateData).filter((key) => userCode(plateEntry(tank, key))).length;
  const recoded = changed.map(({ key, from, to }) => ({ weldId: linkOf(key), from, to }));
  return { changed, overrides, ...renumberingFor(recoded, welds) };
}

export interface SchemeChange {
  scheme: NumberingScheme;
  /** `newOnly`: what is there keeps its code, only what is added later is numbered by the scheme. */
  mode: 'rename' | 'newOnly';
  before: TankLayout;
  buildLayout: (tank: TankDefinition) => TankLayout;
  linkOf: LinkOf;
  /** Takes back the codes that users have given; with renaming only. */
  resetCodes?: boolean;
}

export interface SchemeChangeResult {
  tank: TankDefinition;
  welds: readonly WeldRecord[];
  /** The ids of the welds that kept their numbers, because others bear the new ones. */
  skipped: readonly string[];
}

/** Welds are found by their seam's code also where one of the two leaves out its zeros. */
const looseKey = (code: string) => withoutLeadingZeros(codeKey(code));

export function applySchemeChange(
  { tank, welds }: { tank: TankDefinition; welds: readonly WeldRecord[] },
  { scheme, mode, before, buildLayout, linkOf, resetCodes = false }: SchemeChange,
): SchemeChangeResult {
  if (mode === 'newOnly') return { tank: { ...withPinnedCodes(tank, before), scheme }, welds, skipped: [] };

  const next = { ...(resetCodes ? withoutCodes(tank) : tank), scheme };
  const preview = previewSchemeChange(before, buildLayout(next), next, welds, linkOf);
  const { changed, conflicts } = preview;

  // A weld that was found by the code of its seam would be lost with it, or move to another seam that now bears it.
  const changedKeys = new Set(changed.map(({ key }) => key));
  const taken = new Set(changed.map(({ to }) => looseKey(to)));
  const links = [...before.seams, ...before.segments].flatMap(({ key, code }) => {
    const weldId = changedKeys.has(key) || taken.has(looseKey(code)) ? linkOf(key) : undefined;
    return weldId ? [[key, { weldId }] as const] : [];
  });
  return {
    tank: { ...next, seamData: editEntries(next.seamData, links) },
    welds: renumbered(welds, preview),
    skipped: conflicts.map(({ weldId }) => weldId),
  };
}

function withPinnedCodes(tank: TankDefinition, { plates, seams, segments, junctionCodes }: TankLayout): TankDefinition {
  const coded = [...seams, ...segments].map(({ key, code }) => [key, code] as const);
  const own = [...coded, ...(junctionCodes ?? [])].filter(([key]) => !userCode(seamEntry(tank, key)));
  const ownPlates = plates.filter(({ key }) => !userCode(plateEntry(tank, key)));
  return {
    ...tank,
    seamData: editEntries(
      tank.seamData,
      own.map(([key, code]) => [key, { code }]),
    ),
    plateData: editEntries(
      tank.plateData,
      ownPlates.map(({ key, code }) => [key, { code }]),
    ),
  };
}

function withoutCodes(tank: TankDefinition): TankDefinition {
  const cleared = (entries: Readonly<Stored>) =>
    editEntries(
      entries,
      Object.keys(entries).map((key) => [key, { code: undefined }]),
    );
  return { ...tank, seamData: cleared(tank.seamData), plateData: cleared(tank.plateData) };
}
