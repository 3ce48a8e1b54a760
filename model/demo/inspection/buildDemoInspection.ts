// The example's inspections: five items that passed, and three that wait for something to be done.
import { emptyRecord } from '#model/inspection/record/inspection.ts';
import type { InspectionFile } from '#model/inspection/record/inspectionFile.ts';
import { nextNo } from '#model/inspection/record/numbers.ts';
import { dayRel } from '../calendar.ts';
import { DEMO_MAIN_PROJECT, DEMO_PERSON } from '../firm.ts';
import { flangeInService, receivedFlange, receivedGasket } from './flangeRecords.ts';
import { pipeLot, valveCasting, wrongCertificate } from './pipeworkRecords.ts';
import type { Received } from './received.ts';

/**
 * The builders give only what is special to each item; number, project, inspector and time stamps
 * are added here. Numbers follow the order of `made`, not the dates, and take the year of today
 * even for a record dated in December.
 */
export function buildDemoInspection(now: Date, heats: Received['heats']): InspectionFile {
  const day = (days: number) => dayRel(now, days);
  const today = day(0);
  const year = today.slice(0, 4);
  const received = { day, year, heats };
  const made = [
    receivedFlange(received),
    receivedGasket(received),
    flangeInService(received),
    ...pipeLot(received),
    valveCasting(received),
    wrongCertificate(received),
  ];
  const records = made.map((patch, given) => {
    // The patch is spread first, so the shared fields below it win. `given` is how many numbers
    // were handed out before: 0 gives 0001, and 7 gives 0008.
    const record = emptyRecord({
      ...patch,
      no: nextNo({ records: [], seq: { [year]: given } }, today).no,
      mainProject: DEMO_MAIN_PROJECT,
      project: 'Borulama — Ünite 100',
      discipline: 'Borulama',
      inspector: DEMO_PERSON,
    });
    const at = `${record.date}T09:00:00.000Z`;
    return { ...record, createdAt: at, updatedAt: at };
  });
  // The last made comes first in the file. `seq` keeps the count, from which the next new record
  // goes on.
  return { v: 1, records: records.toReversed(), seq: { [year]: records.length } };
}
