// Where each output of the user lies in the archive. Both halves build the paths here, with the same Turkish names in
// both languages.
import { isDay } from '#model/days.ts';
import { sanitizeFileName, sanitizeSegment } from '#model/fileName.ts';
import { DIR_FIELD, DIR_INSPECTION, DIR_PROJECTS, DIR_WELDERS } from './archiveRel.ts';
import { normalizeDiscipline } from './discipline.ts';

/**
 * Nothing is required, so even an empty project has a folder: {} gives "Projeler/Proje/Borulama".
 */
export interface ArchivedProject {
  name?: string;
  mainProject?: string;
  discipline?: string;
}

/**
 * The id is required because it names the folder of a welder who has neither stamp nor name.
 */
export interface ArchivedWelder {
  id: string;
  stamp?: string;
  name?: string;
}

export interface ArchivedInspection {
  no: string;
  date: string;
  mainProject?: string;
  project?: string;
  discipline?: string;
  item: { tag: string; description: string };
}

export interface ArchivedFieldSession {
  title: string;
  header: { date: string; pqrNo: string };
}

/** Leaves out what is empty. */
export const joinRel = (...parts: string[]): string => parts.filter((part) => part !== '').join('/');

/**
 * Missing and blank text both become '', so that the || chains below go on to their next choice.
 */
const trimmed = (text: string | undefined) => (text ?? '').trim();
const mainOf = (project: ArchivedProject) =>
  sanitizeSegment(trimmed(project.mainProject) || trimmed(project.name), 80, 'Proje');
/**
 * A discipline that is not in the list is the user's own text, so it has to be cleaned before it
 * can be a folder.
 */
const disciplineOf = (project: ArchivedProject) =>
  sanitizeSegment(normalizeDiscipline(project.discipline), 60, 'Borulama');

/** Shared by all sub-projects of one main project and discipline. */
export const projectDir = (project: ArchivedProject): string =>
  joinRel(DIR_PROJECTS, mainOf(project), disciplineOf(project));

/** Tells the files of sub-projects apart in their common folder. */
function prefixOf(project: ArchivedProject): string {
  // Without a main project, or with one of the same name, the folder already tells whose files
  // these are. "Tank 2" under "Rafineri" gives "Tank 2 - ".
  const main = trimmed(project.mainProject);
  return main === '' || main === trimmed(project.name) ? '' : `${sanitizeSegment(project.name, 60)} - `;
}

/**
 * A date that is no day still gets a folder from its text, such as "7.3"; an empty one gives
 * "tarihsiz".
 */
const requestDir = (project: ArchivedProject, date: string) =>
  joinRel(projectDir(project), 'NDT Talepleri', isDay(date) ? date : sanitizeSegment(date, 20, 'tarihsiz'));

/**
 * Form and results of one request share folder and number and differ in their ending alone. A
 * slash in the number must not open a folder: "NDT/1" becomes "NDT-1".
 */
const requestFile = (project: ArchivedProject, request: { no: string; date: string }, what: string) =>
  joinRel(requestDir(project, request.date), `${sanitizeSegment(request.no, 60, 'Talep')} - ${what}`);

export const requestFormFile = (
  project: ArchivedProject,
  request: { no: string; date: string },
  ext: 'xlsx' | 'pdf',
): string => requestFile(project, request, `Talep Formu.${ext}`);

export const requestResultsFile = (project: ArchivedProject, request: { no: string; date: string }): string =>
  requestFile(project, request, 'Sonuçlar.xlsx');

/**
 * Folder and name treat a date that is no day differently: "7.3" stays as the folder, but the name
 * says "tarihsiz". The prefix keeps sub-projects apart that have a summary for the same day.
 */
export function daySummaryFile(project: ArchivedProject, date: string, ext: 'xlsx' | 'pdf'): string {
  const day = isDay(date) ? date : 'tarihsiz';
  return joinRel(requestDir(project, date), `${prefixOf(project)}${day} - Saha Özeti.${ext}`);
}

/**
 * The day is the finest part of the name, so two snapshots of a project on one day have the same
 * path.
 */
export const weldLogSnapshotFile = (project: ArchivedProject, day: string): string =>
  joinRel(projectDir(project), 'Weld Log', `${prefixOf(project)}Weld Log ${day}.xlsx`);

export function ndtReportFile(project: ArchivedProject, method: string, reportNo: string, name: string): string {
  // A blank number is tested first, since the cleaning would put "rapor" in its place and the file
  // would get a prefix that says nothing.
  const report = trimmed(reportNo) === '' ? '' : `${sanitizeSegment(reportNo, 40, 'rapor')} - `;
  const folder = joinRel(projectDir(project), 'NDT Raporları', sanitizeSegment(method, 10, 'NDT'));
  return joinRel(folder, sanitizeFileName(report + name));
}

export const tankMapFile = (project: ArchivedProject, tag: string, day: string): string =>
  joinRel(
    projectDir(project),
    'Tank',
    `${prefixOf(project)}${sanitizeFileName(tag || 'Tank')} Kaynak haritası ${day}.pdf`,
  );

/**
 * A record that names neither project nor main project lies in the inspection folder at the root:
 * the empty name makes the && yield '', which joinRel drops. Otherwise the same folder name stands
 * inside the project's directory.
 */
export function inspectionReportFile(record: ArchivedInspection): string {
  const { mainProject, discipline, item } = record;
  const name = trimmed(record.project) || trimmed(mainProject);
  const base = joinRel(name && projectDir({ name, mainProject, discipline }), DIR_INSPECTION);
  // The tag goes before the description. A part of which the cleaning leaves nothing but "_" is
  // dropped like an empty one, so that no dash stands beside it.
  const label = [sanitizeSegment(record.no, 40, 'MM'), sanitizeSegment(trimmed(item.tag) || item.description, 60, '')]
    .filter((part) => part !== '' && part !== '_')
    .join(' - ');
  // Unlike the folder of a request, this one does not keep the text of a date that is no day.
  return joinRel(base, isDay(record.date) ? record.date : 'tarihsiz', `${label || 'Muayene'}.pdf`);
}

export const inspectionListFile = (day: string): string => joinRel(DIR_INSPECTION, `Muayene listesi ${day}.xlsx`);

/**
 * The path follows stamp and name, so changing either leads to another folder. The id steps in
 * twice: when both are blank, and when cleaning leaves nothing of the label.
 */
export function welderDir(welder: ArchivedWelder): string {
  const label = [trimmed(welder.stamp), trimmed(welder.name)].filter((part) => part !== '').join(' - ');
  return joinRel(DIR_WELDERS, sanitizeSegment(label || welder.id, 80, welder.id));
}

/**
 * The file's own name comes last to keep its extension at the end; without a number "a.pdf"
 * becomes "sertifika_a.pdf".
 */
export const welderCertFile = (welder: ArchivedWelder, certNo: string, name: string): string =>
  joinRel(welderDir(welder), 'Sertifikalar', sanitizeFileName(`${sanitizeSegment(certNo, 40, 'sertifika')}_${name}`));

export const welderCardFile = (welder: ArchivedWelder, day: string, kind: 'card' | 'summary' = 'card'): string =>
  joinRel(welderDir(welder), 'Kart', `${kind === 'card' ? 'Kart' : 'Yeterlilik özeti'} ${day}.pdf`);

export const welderListFile = (day: string): string => joinRel(DIR_WELDERS, `Kaynakçı listesi ${day}.xlsx`);

export const welderCardsFile = (day: string): string => joinRel(DIR_WELDERS, `Kaynakçı kartları ${day}.pdf`);

export function fieldReportFile({ title, header }: ArchivedFieldSession, today: string): string {
  // Turns a date with the day first into ISO order, with dots, slashes or one of each:
  // "01/02.2025" becomes "2025-02-01". Other text passes unchanged, and isDay decides on it below.
  const date = trimmed(header.date).replace(/^(\d\d)[./](\d\d)[./](\d{4})$/, '$3-$2-$1');
  const number = sanitizeSegment(trimmed(header.pqrNo) || title, 60, 'PQR');
  // A session without a usable date is filed under the day given as today, so its path changes
  // when it is built on another day.
  return joinRel(DIR_FIELD, `${isDay(date) ? date : today} ${number}`, 'rapor.pdf');
}

/** The name of a project's zip. */
export const projectZipName = (project: ArchivedProject, day: string): string =>
  `${mainOf(project)} - ${disciplineOf(project)} - ${day}.zip`;

/** Where a project's zip holds its records. */
export const projectJsonZipPath = (project: ArchivedProject): string =>
  joinRel('_veri', `weldlog-${sanitizeSegment(project.name, 80, 'proje')}.json`);
