// The fitting that a part or a selection stands for.
import { findObject } from '#model/drawing/objectIndex.ts';
import { type DrawingObject, isPart, type Part } from '#model/drawing/objects.ts';
import { isRecord } from '#model/read.ts';
import { type FittingKind, type FittingParams, isFittingKind } from './fittingParams.ts';

export interface FittingTag {
  kind: FittingKind;
  p: FittingParams;
}

/** None when the part belongs to no fitting that can be changed. */
export function fittingTag({ fitting, group }: Part): FittingTag | undefined {
  if (!group || !isRecord(fitting) || !isRecord(fitting.p) || !isFittingKind(fitting.kind)) return undefined;
  return { kind: fitting.kind, p: fitting.p };
}

/** The part whose fitting the selection means: nothing outside its group is selected. */
export function selectedFitting(objects: DrawingObject[], ids: readonly string[]): Part | undefined {
  const selected = new Set(ids);
  const part = objects
    .filter((object) => selected.has(object.id))
    .filter(isPart)
    .find(fittingTag);
  return part && ids.every((id) => findObject({ objects }, id)?.group === part.group) ? part : undefined;
}
