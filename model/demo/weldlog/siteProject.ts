import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { stampOf } from '../calendar.ts';
import { DEMO_CLIENT, DEMO_COMPANY, DEMO_MAIN_PROJECT } from '../firm.ts';
import type { DayAt } from './examinationDays.ts';

/** A project that the firm has on the client's site since that day. */
export const siteProject = (name: string, day: DayAt, since: number, patch: Partial<WeldLogProject>): WeldLogProject =>
  newProject(name, {
    mainProject: DEMO_MAIN_PROJECT,
    client: DEMO_CLIENT,
    contractor: DEMO_COMPANY,
    rejectThreshold: 5,
    createdAt: stampOf(day(since), 8),
    updatedAt: stampOf(day(0), 8),
    ...patch,
  });
