// A refinery's process piping: daily examinations with a repair that holds, one that fails until the weld is cut out, and
// the progressive samples that each reject asks for.
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { demoId } from '../calendar.ts';
import { WELDER } from '../firm.ts';
import { DEMO_LOGO_PNG } from '../logo.ts';
import { accepted, type DayAt, type Examine, notDone, ordered, rejected } from './examinationDays.ts';
import { pipingWelds, weldedBy } from './pipingWelds.ts';
import { pipingHeader } from './requestHeaders.ts';
import { siteProject } from './siteProject.ts';
import { looked } from './visualExaminations.ts';

/**
 * Must build ids just as `pipingWelds` does, with the same 'wp' prefix, or the edits below would
 * not find their welds.
 */
const weldId = (weldNo: string) => demoId('wp', weldNo);
const sampleNote = (rejectedNo: string) => `Progresif ek örnek (${rejectedNo})`;

/**
 * Replaces the required methods and the note of each sample instead of adding to them. The samples
 * are by the welder of the rejected weld: W-005, W-007 and W-011 are all by WELDER.E, and W-020,
 * W-003 and W-006 all by WELDER.A.
 */
const withSamples = (project: WeldLogProject, rejectedNo: string, samples: readonly string[]): WeldLogProject =>
  editWelds(project, samples.map(weldId), (weld) => ({
    ...weld,
    progressiveOf: weldId(rejectedNo),
    ndtRequired: ['RT'],
    note: sampleNote(rejectedNo),
  }));

/** Its third cycle is the cut-out: the weld has reached the limit of repairs. */
function withReplacement(project: WeldLogProject, date: string): WeldLogProject {
  const cut = editWelds(project, [weldId('W-020')], (weld) =>
    addRepair(weld, {
      date,
      cutOut: true,
      defects: '401',
      location: '0–60 mm',
      note: 'Tamir sınırı aşıldı; kesilip W-020A ile yeniden kaynatıldı',
      welders: WELDER.A,
    }),
  );
  // The cut weld stays in the list with its history, and its successor is appended at the end. The
  // copy is made from the weld after the cut-out was added, so `rewelded` has to clear what it
  // must not inherit.
  return { ...cut, welds: [...cut.welds, ...cut.welds.filter(({ weldNo }) => weldNo === 'W-020').map(rewelded)] };

  // Line, spool, size and material come from the old weld. The later spreads override its id,
  // number, date and welder, empty its results and repairs, and point `replaces` at the old id.
  function rewelded(weld: WeldRecord): WeldRecord {
    const weldNo = 'W-020A';
    const anew = { id: weldId(weldNo), weldNo, date, ndt: [], repairs: [], replaces: weld.id };
    return looked(newWeld({ ...weld, ...anew, ...weldedBy(WELDER.OV), note: 'W-020 yerine (cut-out)' }));
  }
}

/**
 * The steps run from the oldest day to today, each on the project that the one before returned.
 * The order matters: requests are numbered by position, a carried row needs its earlier request,
 * and an examination needs its weld to exist.
 */
export function pipingProject(day: DayAt, examine: Examine): WeldLogProject {
  let project = siteProject('Borulama — Ünite 100', day, -12, {
    id: demoId('p', 'piping'),
    discipline: 'Borulama',
    code: 'ASME B31.3',
    mode: 'full',
    diameterUnit: 'in',
    maxRepairs: 2,
    logos: { left: DEMO_LOGO_PNG },
    requestHeader: pipingHeader(),
    welds: pipingWelds(day),
  });
  project = examine(project, { on: -6, resultsOn: -5 }, [
    rejected('W-005', 'RT', { defects: '2011, 2013', location: '120–180 mm', resultNote: 'Gözenek kümesi' }),
    accepted('W-010', 'RT'),
    accepted('W-009', 'PT'),
  ]);
  project = examine(project, { on: -5, resultsOn: -4 }, [
    accepted('W-005', 'RT', 'R1 sonrası'),
    accepted('W-015', 'RT'),
    rejected('W-020', 'RT', { defects: '401', location: '0–60 mm', resultNote: 'Ergime yetersizliği (kök)' }),
    accepted('W-035', 'PT'),
  ]);
  // Follows the reject of W-005. Of its two samples only W-007 is examined in the next request;
  // W-011 is not ordered until today.
  project = withSamples(project, 'W-005', ['W-007', 'W-011']);
  project = examine(project, { on: -4, resultsOn: -3 }, [
    rejected('W-020', 'RT', {
      defects: '401',
      location: '0–60 mm',
      resultNote: 'R1 sonrası yine ergime yetersizliği',
    }),
    accepted('W-007', 'RT', sampleNote('W-005')),
    accepted('W-025', 'RT'),
  ]);
  project = examine(project, { on: -3, resultsOn: -2 }, [
    rejected('W-020', 'RT', {
      defects: '401, 2011',
      location: '0–60 mm',
      resultNote: 'R2 sonrası red — kesip yeniden kaynak',
    }),
    rejected('W-012', 'RT', { defects: '302', location: 'saat 3–5', resultNote: 'Cüruf kalıntısı' }),
    accepted('W-030', 'RT'),
  ]);
  // Comes after the third reject of W-020, since `maxRepairs` is 2, and before the next request,
  // which already examines W-020A and could not find its id otherwise.
  project = withReplacement(project, day(-2));
  project = withSamples(project, 'W-020', ['W-003', 'W-006']);
  project = examine(project, { on: -2, resultsOn: -1 }, [
    accepted('W-020A', 'RT'),
    accepted('W-003', 'RT', sampleNote('W-020')),
    accepted('W-006', 'RT', sampleNote('W-020')),
    notDone('W-040', 'RT', { reason: 'access', reasonNote: 'İskele sökülmüştü' }),
    accepted('W-036', 'PT'),
  ]);
  project = examine(project, { on: -1, resultsOn: 0 }, [
    accepted('W-040', 'RT'),
    accepted('W-033', 'RT'),
    accepted('W-038', 'PT'),
  ]);
  // Everything here is only ordered, so no answer is written, no report number is used and the
  // default of `resultsOn` has no effect.
  return examine(project, { on: 0 }, [
    ordered('W-011', 'RT', sampleNote('W-005')),
    ordered('W-035', 'RT'),
    ordered('W-039', 'PT'),
  ]);
}
