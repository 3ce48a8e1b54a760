// The radiographs of a tank as a list. What requests and imports ask for stands in no plan; it gets the next numbers.
import { byNumberedText } from '#model/collation.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { type MarkKind, markKind } from '../marks/markKind.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { segAt } from '../numbering/segments.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';

export interface FilmRow {
  /** The key of the whole seam. */
  seam: string;
  /** The code of the seam or segment; "V1-03 × H1-02" at a junction. */
  code: string;
  /** The key of what the film lies on: rows with the same one belong together. */
  group: string;
  filmId: string;
  /** In mm along the seam. */
  pos?: number;
  kind: MarkKind;
  mark: PlannedMark;
}

/** Also those that somebody has dismissed. */
export const filmRows: (model: TankRuleModel) => readonly FilmRow[] = oncePerVersion((model) => {
  const films = model.plan.asked.filter(({ method }) => method === 'RT');
  const asked = Map.groupBy(films, ({ seam }) => seam);
  const rows = model.layout.seams.flatMap((seam) => {
    const planned = (model.plan.bySeam.get(seam.key) ?? []).filter(({ method }) => method === 'RT');
    const last = Math.max(0, ...planned.map(({ filmNo = 0 }) => filmNo));
    return [
      ...planned.map((mark) => plannedRow(model.layout, seam, mark)),
      ...(asked.get(seam.key) ?? []).map((mark, at) => askedRow(model, seam, mark, last + at + 1)),
    ];
  });
  return rows.sort((a, b) => byNumberedText(a.code, b.code) || (a.pos ?? 0) - (b.pos ?? 0));
});

function plannedRow(layout: TankLayout, seam: LayoutSeam, mark: PlannedMark): FilmRow {
  const { seg, pos, hSeam, filmId } = mark;
  const kind = markKind(mark);
  const segment = seg === undefined ? undefined : segmentByKey(layout).get(seg);
  const place = (seam.kind === 'H' && segment) || seam;
  const crossed = kind === 'junction' && hSeam ? (segment ?? seamByKey(layout).get(hSeam)) : undefined;
  return {
    seam: seam.key,
    code: crossed && place === seam ? `${seam.code} × ${crossed.code}` : place.code,
    group: place.key,
    filmId: filmId ?? (kind === 'full' ? `${place.code}/%100` : ''),
    ...(pos !== undefined && { pos }),
    ...{ kind, mark },
  };
}

function askedRow({ layout }: TankRuleModel, seam: LayoutSeam, mark: PlannedMark, number: number): FilmRow {
  const { seg = '', pos } = mark;
  const below = seam.kind === 'H' && pos !== undefined ? segAt(layout, seam.key, pos) : undefined;
  const place = segmentByKey(layout).get(seg) ?? below ?? seam;
  return {
    ...{ seam: seam.key, code: place.code, group: place.key, filmId: `${place.code}/${number}` },
    ...(pos !== undefined && { pos }),
    ...{ kind: markKind(mark), mark },
  };
}

export function filmKindCounts(rows: readonly FilmRow[]): Record<MarkKind, number> {
  const counts = { spot: 0, junction: 0, full: 0 };
  for (const { kind, mark } of rows) if (mark.status !== 'dismissed') counts[kind]++;
  return counts;
}
