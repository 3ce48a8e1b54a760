// The plan in short: one row for requirements of one kind, with what is done of them.
import type { Bilingual } from '#model/language.ts';
import { plainNumber } from '#model/rounding.ts';
import { type CLAUSE, citeApi650, vClass } from '../marks/clauses.ts';
import type { MarkStatus, PendingNote, PlannedMark, RuleSummaryRow } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { courseNo } from '../record/courseNumbers.ts';
import type { TankDefinition } from '../record/tank.ts';

/**
 * What the first mark of a row fixes for good; the counters are added to it to make a whole row.
 */
type Group = Pick<RuleSummaryRow, 'id' | 'kind' | 'label' | 'source' | 'phys' | 'thickness' | 'cls'>;

/**
 * A status may raise several counters, so required stays the sum of done, due and planned, and
 * done the sum of accepted and rejected. The record type demands an entry for each new status.
 */
const COUNTERS: Readonly<Record<MarkStatus, readonly (keyof typeof NOTHING)[]>> = {
  planned: ['required', 'planned'],
  due: ['required', 'due'],
  taken: ['required', 'due'],
  accept: ['required', 'done', 'accepted'],
  repaired: ['required', 'done', 'accepted'],
  reject: ['required', 'done', 'rejected'],
  dismissed: ['dismissed'],
};
/**
 * Spread into each new row, so the counting never changes this object.
 */
const NOTHING = { required: 0, done: 0, accepted: 0, rejected: 0, due: 0, planned: 0, dismissed: 0, waiting: 0 };

export function summarize(
  tank: TankDefinition,
  layout: TankLayout,
  marks: readonly PlannedMark[],
  pending: readonly PendingNote[],
): RuleSummaryRow[] {
  const seams = seamByKey(layout);
  const rows = new Map<string, RuleSummaryRow>();
  for (const mark of marks) {
    const seam = seams.get(mark.seam);
    const id = seam && groupId(seam, mark);
    if (!id) continue;
    // Later marks of the same group only count. Label, source and thickness stay those of the mark
    // that came first.
    const row = rows.get(id) ?? { ...groupOf(tank, id, seam, mark), ...NOTHING };
    rows.set(id, row);
    for (const counter of COUNTERS[mark.status]) row[counter]++;
  }
  for (const { kind, seam } of pending) {
    // Welder notes count only towards a course that already has a row, so the marks have to be
    // gathered before this loop.
    const row = kind === 'welder' && seam ? rows.get(`V:${seams.get(seam)?.course}`) : undefined;
    if (row) row.waiting++;
  }
  return [...rows.values()].sort((a, b) => rankOf(a) - rankOf(b));
}

/**
 * The order of the checks decides. VT comes first and gathers all seams in one row; vertical and
 * horizontal seams come before the roles, so a leak mark on a vertical seam counts for its course.
 * A mark that fits nowhere gets no id and is left out.
 */
function groupId({ kind, course, thickness }: LayoutSeam, { method, role }: PlannedMark): string | undefined {
  if (method === 'VT') return 'VT';
  if (kind === 'V') return `V:${course}`;
  if (kind === 'H') return `H:t${plainNumber(thickness)}`;
  if (role === 'annular' || (kind === 'A' && method === 'RT')) return 'A';
  if (role === 'leak' || role === 'roof') return role;
  if (role === 'sbPass') return 'SB';
  if (kind === 'P') return 'P';
  return role === 'surface' ? role : undefined;
}

type ClauseGroup = keyof typeof CLAUSE;
// biome-ignore format: one line is one kind of row
const ROWS: Readonly<Record<string, readonly [tr: string, en: string, clause?: ClauseGroup, note?: string]>> = {
  VT:      ['VT %100 (tüm kaynaklar)', 'VT 100% (all welds)', 'vtButt', 'görsel muayene'],
  A:       ['Annular radyal RT', 'Annular radial RT', 'ann', 'annular radyal'],
  leak:    ['Taban / annular sızdırmazlık', 'Bottom / annular leak test', 'leak', 'taban'],
  SB:      ['Gövde–taban ilk paso', 'Shell-to-bottom first pass', 'sb', 'gövde–taban'],
  roof:    ['Çatı sızdırmazlık', 'Roof tightness', 'roof', 'çatı'],
  P:       ['Insert / kapı levhası / yenileme plakası', 'Insert / door sheet / replacement plate'],
  surface: ['Yüzey muayenesi (PT / MT / sabun)', 'Surface examination (PT / MT / bubble)'],
};

/**
 * The id made by groupId picks the branch: the prefixes V: and H: build their label from the seam,
 * the rest take it from the table of fixed rows.
 */
function groupOf(tank: TankDefinition, id: string, seam: LayoutSeam, { source }: PlannedMark): Group {
  const { thickness, course: phys = 0 } = seam;
  const t = plainNumber(thickness);
  const cited = (clause: ClauseGroup, note: string) =>
    tank.standard === 'EN14015' ? source : citeApi650(clause, note);
  if (id.startsWith('V:')) {
    const cls = vClass(thickness);
    // The class follows from the thickness, while the text shown for it also depends on the
    // standard: a lowest course of 12 mm has class b and reads "10–25", or "V1" under EN14015.
    const [no, shown] = [courseNo(tank, phys), shownClass(tank, phys, cls)];
    const label = { tr: `K${no} düşey · t ${t} mm (${shown})`, en: `C${no} verticals · t ${t} mm (${shown})` };
    return { id, kind: 'V', label, source: cited(`v_${cls}`, 'düşey dikiş RT'), phys, thickness, cls };
  }
  if (id.startsWith('H:')) {
    const label = { tr: `Yatay · t ${t} mm`, en: `Horizontal · t ${t} mm` };
    return { id, kind: 'H', label, source: cited('h', 'yatay dikiş RT'), thickness };
  }
  const [tr = id, en = id, clause, note = ''] = ROWS[id] ?? [];
  const label: Bilingual = { tr, en };
  // Rows without a clause in the table, such as P and surface, keep the source of their first
  // mark.
  return { id, kind: id as Group['kind'], label, source: clause ? citeApi650(clause, note) : source };
}

const THICKNESS = { a: '≤ 10', b: '10–25', c: '> 25' };

function shownClass({ standard }: TankDefinition, phys: number, cls: keyof typeof THICKNESS): string {
  if (standard !== 'EN14015') return THICKNESS[cls];
  // Goes by the course index from the bottom, not by the number shown: with numbering from the
  // top, the lowest of four courses is called K4 and is still V1.
  return phys === 0 ? 'V1' : 'Vr';
}

/**
 * The position here is the order of the rows after the seams of the courses, so a new kind of row
 * needs its place in this list.
 */
const LATER = ['P', 'A', 'leak', 'SB', 'roof', 'surface', 'VT'];

/** The courses from the lowest up, the horizontal seams from the thinnest up, then the rest. */
function rankOf({ kind, phys = 0, thickness = 0 }: RuleSummaryRow): number {
  if (kind === 'V') return phys;
  return kind === 'H' ? HORIZONTAL + thickness : OTHERS + LATER.indexOf(kind);
}
/**
 * Offsets that keep the three groups apart as long as course indexes and thicknesses stay far
 * below a million. Course 1 ranks 1, a horizontal seam of 8 mm 1000008, and the VT row, last in
 * the list, 2000006.
 */
const [HORIZONTAL, OTHERS] = [1e6, 2e6];
