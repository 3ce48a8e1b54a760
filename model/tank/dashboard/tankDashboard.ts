// How far a tank has come: by its parts, by the type of its seams and by segments, and what is to be done next.
import { inBoth } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { unitLabel } from '../erection/erectionUnits.ts';
import type { TankRuleModel } from '../plan/tankRuleModel.ts';
import { approvalsOf, type DashboardApproval, type DashboardTodo, todoOf } from './openWork.ts';
import { countSeam, type DashboardRow, emptyRow, withPercentages } from './progressRow.ts';
import { type SeamType, TYPE_LABEL, typeOf, unitOf } from './seamGroups.ts';
import { type SegmentProgressRow, segmentProgress } from './segmentProgress.ts';

export interface TankDashboard {
  /** In the order in which the parts are erected. */
  byUnit: readonly DashboardRow[];
  byType: readonly DashboardRow[];
  totals: DashboardRow;
  /** The oldest welds first. */
  todo: readonly DashboardTodo[];
  approvals: readonly DashboardApproval[];
  segments: readonly SegmentProgressRow[];
}

export const tankDashboard: (model: TankRuleModel) => TankDashboard = oncePerVersion((model) => {
  const { t, layout, er } = model;
  const totals = emptyRow('total', { tr: 'Toplam', en: 'Total' });
  const unitRow = (unit: string) => {
    const label = inBoth((lang) => unitLabel(t, unit, lang));
    return emptyRow(unit, label, er.get(unit)?.state);
  };
  const units = new Map([...er.keys()].map((unit) => [unit, unitRow(unit)]));
  const types = new Map<SeamType, DashboardRow>();
  for (const seam of layout.seams) {
    const [unit, type] = [unitOf(t, seam, er), typeOf(seam.kind)];
    const ofUnit = units.get(unit) ?? unitRow(unit);
    const ofType = types.get(type) ?? emptyRow(type, TYPE_LABEL[type]);
    units.set(unit, ofUnit);
    types.set(type, ofType);
    for (const row of [ofUnit, ofType, totals]) countSeam(row, model, seam);
  }
  // What is no part of the sequence comes first.
  const known = [...units.values()];
  const byUnit = [...known.filter(({ id }) => !er.has(id)), ...known.filter(({ id }) => er.has(id))];
  const byType = (Object.keys(TYPE_LABEL) as SeamType[]).flatMap((type) => types.get(type) ?? []);
  return {
    byUnit: byUnit.map(withPercentages),
    byType: byType.map(withPercentages),
    totals: withPercentages(totals),
    todo: todoOf(model),
    approvals: approvalsOf(model),
    segments: segmentProgress(model),
  };
});
