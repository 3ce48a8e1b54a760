// Every weld of the example is looked at on the day on which it is made or repaired.
import { edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { setResult } from '#model/weldlog/status/weldResults.ts';
import { latestResult } from '#model/weldlog/status/weldStatus.ts';
import { DEMO_PERSON } from '../firm.ts';

const accepted = (weld: WeldRecord, cycle: number, date: string | undefined, reportNo: string): WeldRecord =>
  setResult(weld, 'VT', 'accept', cycle, { ...(date && { date }), reportNo, operator: DEMO_PERSON });

export const looked = (weld: WeldRecord): WeldRecord => accepted(weld, 0, weld.date, `VT-${weld.weldNo}`);

const repairsLooked = (weld: WeldRecord): WeldRecord =>
  weld.repairs.reduce((next, { cycle, date, cutOut }) => {
    if (cutOut || latestResult(next, 'VT', cycle)) return next;
    return accepted(next, cycle, date, `VT-${weld.weldNo}-R${cycle}`);
  }, weld);

export const withRepairsLooked = (project: WeldLogProject): WeldLogProject => ({
  ...project,
  welds: edited(project.welds, repairsLooked),
});
