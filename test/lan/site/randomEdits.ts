// What somebody may do to each of the record files, as the application's screens do it.
import { type FieldFile, newSession } from '#model/field/fieldSession.ts';
import { setPassValue } from '#model/field/passPlan.ts';
import { emptyRecord } from '#model/inspection/record/inspection.ts';
import type { InspectionFile } from '#model/inspection/record/inspectionFile.ts';
import { emptyWelder } from '#model/qualification/welder.ts';
import type { WeldersFile } from '#model/qualification/weldersFile.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { type WeldLogFile, withActive } from '#model/weldlog/record/weldLogFile.ts';
import type { Chance } from './Chance.ts';

/** The value is typed, and is like no other. */
export type RandomEdit<File> = (file: File, value: string, chance: Chance) => File;

/** Adds to the list, takes from it, or changes one of its entries. */
function editList<Entry>(
  list: readonly Entry[],
  chance: Chance,
  make: () => Entry,
  change: (entry: Entry) => Entry,
): Entry[] {
  // Without an entry there is nothing to change or take away, so the list grows. Otherwise, with
  // 0.06 as the probability, about 6% of edits add, 5.6% (0.94 × 0.06) remove, and the rest change
  // an entry.
  const chosen = chance.pick(list);
  if (!chosen || chance.is(0.06)) return [...list, make()];
  // Compared by identity, so just the chosen entry goes, even if another has the same content.
  if (chance.is(0.06)) return list.filter((entry) => entry !== chosen);
  return list.map((entry) => (entry === chosen ? change(entry) : entry));
}

const now = () => new Date().toISOString();

/**
 * The id is made from the typed value, so results stay distinct as long as the values do.
 */
const result = (value: string): NdtResult => ({
  ...{ id: `n-${value}`, method: 'VT', cycle: 0, result: 'pending' },
  note: value,
});

/**
 * Three edits in ten go to the test results, where an existing one gets the value as its report
 * number. The others overwrite one of four text fields.
 */
function editWeld(weld: WeldRecord, value: string, chance: Chance): WeldRecord {
  if (chance.is(0.3)) {
    const change = (one: NdtResult) => ({ ...one, reportNo: value });
    return { ...weld, ndt: editList(weld.ndt, chance, () => result(value), change) };
  }
  return { ...weld, [chance.pick(['weldNo', 'line', 'spool', 'note']) ?? '']: value };
}

export const editWelds: RandomEdit<WeldLogFile> = (file, value, chance) => {
  const project = chance.pick(file.projects);
  // A new project also becomes the active one, so activeId names something that is in the list.
  if (!project || chance.is(0.02)) {
    const made = newProject(value, {});
    return { ...file, projects: [...file.projects, made], activeId: made.id };
  }
  // The project taken away may be the active one, hence withActive instead of a plain copy.
  if (chance.is(0.02)) return withActive({ ...file, projects: file.projects.filter((one) => one !== project) }, null);
  const next = chance.is(0.1)
    ? { ...project, client: value }
    : {
        ...project,
        welds: editList(
          project.welds,
          chance,
          () => newWeld({ weldNo: value }),
          (weld) => editWeld(weld, value, chance),
        ),
      };
  // The project was picked from this same array, so indexOf finds it; a -1 would make with()
  // replace the last project. An edit to a weld restamps its project, too.
  return { ...file, projects: file.projects.with(file.projects.indexOf(project), { ...next, updatedAt: now() }) };
};

export const editWelders: RandomEdit<WeldersFile> = (file, value, chance) => ({
  ...file,
  welders: editList(
    file.welders,
    chance,
    () => emptyWelder({ name: value }),
    (welder) => ({ ...welder, [chance.pick(['name', 'stamp', 'company']) ?? '']: value }),
  ),
});

export const editInspections: RandomEdit<InspectionFile> = (file, value, chance) => ({
  ...file,
  records: editList(
    file.records,
    chance,
    () => emptyRecord({ no: `MM-${value}`, note: value }),
    (record) => {
      // The item is copied along with the record, so the file passed in keeps its old heat number.
      const next = chance.is(0.5) ? { ...record, note: value } : { ...record, item: { ...record.item, heatNo: value } };
      return { ...next, updatedAt: now() };
    },
  ),
});

export const editTests: RandomEdit<FieldFile> = (file, value, chance) => ({
  ...file,
  sessions: editList(
    file.sessions,
    chance,
    () => newSession({ title: value }),
    (session) => ({
      ...(chance.is(0.5) ? { ...session, title: value } : setPassValue(session, 1, 'note', value)),
      updatedAt: now(),
    }),
  ),
});
