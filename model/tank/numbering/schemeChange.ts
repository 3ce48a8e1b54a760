// A new numbering scheme for a tank whose welds are numbered already.
import { changed, edited } from '#model/change.ts';
import type { Stored } from '#model/read.ts';
import { withoutLeadingZeros } from '#model/search.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { codeKey } from '../record/codes.ts';
import { plateEntry, seamEntry, userCode } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { NumberingScheme } from '../record/scheme.ts';
import type { TankDefinition } from '../record/tank.ts';

/** The id of the weld on a seam or a segment, as it was linked before the change. */
export type LinkOf = (key: string) => string | undefined;

export interface WeldRename {
  weldId: string;
  from: string;
  to: string;
}

export interface SchemeChangePreview {
  /** The welds that bear the code of their seam. */
  renames: readonly WeldRename[];
  /** Renames that would give two welds one number: these welds keep theirs. */
  conflicts: readonly Pick<WeldRename, 'weldId' | 'to'>[];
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
  const recoded = [...codesOf(after)].flatMap(([key, to]) => {
    const from = old.get(key);
    return from === undefined || from === to ? [] : [{ key, from, to }];
  });

  const overrides =
    Object.keys(tank.seamData).filter((key) => userCode(seamEntry(tank, key))).length +
    Object.keys(tank.plateData).filter((key) => userCode(plateEntry(tank, key))).length;
  const byId = new Map(welds.map((weld) => [weld.id, weld]));
  const renames = recoded.flatMap(({ key, from, to }) => {
    const weld = byId.get(linkOf(key) ?? '');
    return weld && codeKey(weld.weldNo) === codeKey(from) ? { weldId: weld.id, from: weld.weldNo, to } : [];
  });
  const renamed = new Set(renames.map(({ weldId }) => weldId));
  const held = welds.filter(({ id }) => !renamed.has(id)).map(({ weldNo }) => codeKey(weldNo));
  const conflicts = conflictsAmong(renames, held).map(({ weldId, to }) => ({ weldId, to }));
  return { changed: recoded, overrides, renames, conflicts };
}

/**
 * The renames that are not possible. Among several welds that would get one number the first one gets it. A weld that
 * is passed over holds its old number.
 */
function conflictsAmong(renames: readonly WeldRename[], held: string[]): WeldRename[] {
  const claims = Map.groupBy(renames, ({ to }) => codeKey(to));
  const skipped = new Set<WeldRename>();
  const skip = (rename: WeldRename) => {
    if (skipped.has(rename)) return;
    skipped.add(rename);
    held.push(codeKey(rename.from));
  };
  for (const [, ...others] of claims.values()) others.forEach(skip);
  // The list grows under way: each weld that keeps its number can stand in the way of another.
  for (const number of held) claims.get(number)?.forEach(skip);
  return renames.filter((rename) => skipped.has(rename));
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

  // A weld that was found by the code of its seam would be lost with it, or move to another seam that now bears it.
  const changedKeys = new Set(preview.changed.map(({ key }) => key));
  const taken = new Set(preview.changed.map(({ to }) => looseKey(to)));
  const links = [...before.seams, ...before.segments].flatMap(({ key, code }) => {
    const weldId = changedKeys.has(key) || taken.has(looseKey(code)) ? linkOf(key) : undefined;
    return weldId ? [[key, { weldId }] as const] : [];
  });
  const skipped = preview.conflicts.map(({ weldId }) => weldId);
  const numbers = new Map(preview.renames.map(({ weldId, to }) => [weldId, to]));
  for (const weldId of skipped) numbers.delete(weldId);
  return {
    tank: { ...next, seamData: editEntries(next.seamData, links) },
    welds: edited(welds, (weld) => changed(weld, { weldNo: numbers.get(weld.id) ?? weld.weldNo })),
    skipped,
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
