// The example's weld log: a refinery's piping, a tank under construction and one under repair.
import type { WeldLogFile } from '#model/weldlog/record/weldLogFile.ts';
import { dayRel } from '../calendar.ts';
import { type DayAt, examinationDays } from './examinationDays.ts';
import { pipingProject } from './pipingProject.ts';
import { buildDemoRepairProject } from './repairProject.ts';
import { buildDemoTank } from './tankDefinition.ts';
import { tankProject, withTankMap } from './tankProject.ts';
import { withRepairsLooked } from './visualExaminations.ts';

export function buildDemoWeldLog(now: Date): WeldLogFile {
  const day: DayAt = (days) => dayRel(now, days);
  // Shared by both projects below because the report counter lives inside it. Piping is built
  // first and takes the numbers from 101 on, and the tank continues where piping stops. Swapping
  // the two calls would therefore renumber their reports. The repair project gets only `day` and
  // carries its single report number as a literal.
  const examine = examinationDays(day);
  const piping = withRepairsLooked(pipingProject(day, examine));
  const tank = withRepairsLooked(tankProject(day, examine));
  return {
    version: 1,
    activeId: piping.id,
    projects: [piping, withTankMap(tank, buildDemoTank(now), day), buildDemoRepairProject(day)],
    customStandards: [
      {
        method: 'Radyografik Muayene',
        test: 'ASME V Art. 2 (Demo prosedürü PRS-RT-01)',
        eval: 'ASME B31.3 Tablo 341.3.2 (Normal akışkan)',
      },
    ],
  };
}
