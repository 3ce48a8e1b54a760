// The rules hold back a weld that its own results would accept, as long as one of its marks is open or rejected.
import type { Bilingual } from '#model/language.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { factsOf } from '#model/weldlog/status/projectIndex.ts';
import type { StatusGate } from '#model/weldlog/status/tankGates.ts';
import type { WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { clauseOf } from '../marks/clauses.ts';
import { markKind } from '../marks/markKind.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { isDone } from './markResults.ts';

type Plan = Pick<RulePlan, 'linked'>;

/** The marks of a seam or a segment. What covers segments one by one stands here as it does on this one. */
export const marksAt = ({ linked }: Plan, key: string): PlannedMark[] =>
  (linked.get(key) ?? []).map((mark) => {
    const own = mark.status === 'dismissed' ? undefined : mark.bySegment?.get(key);
    return own && own !== mark.status ? { ...mark, status: own } : mark;
  });

/**
 * Those that are about the weld of the seam or segment. What lies on a segment with a weld of its own is not about the weld
 * of the whole seam.
 */
export function marksUnder(plan: Plan, { bySeam }: TankLinks, layout: TankLayout, key: string): PlannedMark[] {
  const isHorizontal = seamByKey(layout).get(key)?.kind === 'H';
  return marksAt(plan, key).filter(({ seg }) => !isHorizontal || !seg || !bySeam.has(seg));
}

/** The gates of the welds that are held back, by the ids of the welds. */
export function statusGates(plan: Plan, links: TankLinks, layout: TankLayout): ReadonlyMap<string, StatusGate> {
  const gates = new Map<string, StatusGate>();
  for (const { key, code } of [...layout.seams, ...layout.segments]) {
    const weld = links.bySeam.get(key);
    const gate = weld && gateOf(weld, marksUnder(plan, links, layout, key), code);
    if (gate) gates.set(weld.id, gate);
  }
  return gates;
}

const HELD: Partial<Record<WeldStatus, WeldStatus>> = {
  accepted: 'ndtPending',
  ndtPending: 'ndtPending',
  repairOk: 'repairNdtPending',
  repairNdtPending: 'repairNdtPending',
};

function gateOf(weld: WeldRecord, marks: readonly PlannedMark[], code: string): StatusGate | undefined {
  const { status: base } = factsOf(weld);
  const held = HELD[base];
  const open = marks.filter(({ status }) => status !== 'dismissed' && !isDone(status));
  if (!held || open.length === 0) return undefined;
  const isRejected = open.some(({ status }) => status === 'reject');
  return { status: isRejected ? 'repairRequired' : held, base, reasons: open.map((mark) => blockReason(mark, code)) };
}

const KIND = {
  full: { tr: '%100', en: '100%' },
  junction: { tr: 'kesişim filmi', en: 'junction film' },
  spot: { tr: 'spotu', en: 'spot' },
};
const STATE: Readonly<Record<string, Bilingual>> = {
  reject: { tr: 'red', en: 'rejected' },
  taken: { tr: 'değerlendirme bekliyor', en: 'awaiting evaluation' },
  planned: { tr: 'kaynak bekliyor', en: 'weld pending' },
};
const NOT_DONE = { tr: 'yapılmadı', en: 'not done' };
const NOT_TAKEN = { tr: 'çekilmedi', en: 'not taken' };

/** "API 650 8.1.2.2 b RT spotu çekilmedi — V1-03/2". The code is that of the seam or segment. */
function blockReason(mark: PlannedMark, code: string): Bilingual {
  const { method, extent, status, source, filmId = code } = mark;
  const [kind, state] = [KIND[markKind(mark)], STATE[status] ?? (extent === 'full' ? NOT_DONE : NOT_TAKEN)];
  const inLanguage = (lang: 'tr' | 'en') =>
    `${clauseOf(source, lang)} ${method} ${kind[lang]} ${state[lang]} — ${filmId}`.trimStart();
  return { tr: inLanguage('tr'), en: inLanguage('en') };
}
