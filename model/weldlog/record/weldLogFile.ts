// The weld log as it is stored: every project with its welds, and the site's own NDT standards.
import { isRecord } from '#model/read.ts';
import { choice, distinct, list, type Reader, type RecordOf, record, text } from '#model/record.ts';
import { normalizeCatalog } from '#model/tank/record/catalog.ts';
import { normalizeProject, type WeldLogProject } from './project.ts';

/** `eval`: by which indications are judged. Empty: the applied standard says it. */
const standard = record({ method: text, test: text, eval: text });
export interface NdtStandardEntry extends RecordOf<typeof standard> {}
const standards: Reader<readonly NdtStandardEntry[]> = (stored) =>
  list(standard)(stored).filter(({ method, test }) => method !== '' && test !== '');

const weldLog = record({
  version: choice([1], 1),
  /** The project that is open, null without one. */
  activeId: text as Reader<string | null>,
  projects: distinct(list(normalizeProject)) as Reader<readonly WeldLogProject[]>,
  customStandards: standards,
  /** The catalogue of plates for tanks that have none of their own. */
  plateCatalog: (stored) => (isRecord(stored) ? normalizeCatalog(stored) : undefined),
});
export interface WeldLogFile extends RecordOf<typeof weldLog> {}

/** Reads a stored file and never throws. */
export function readWeldLog(stored: unknown): WeldLogFile {
  const file = weldLog(stored);
  return withActive(file, file.activeId);
}

/** Opens the project; when it isn't there the one that is open stays, or the first one is. */
export function withActive(file: WeldLogFile, id: string | null): WeldLogFile {
  const known = [id, file.activeId].find((wanted) => file.projects.some((project) => project.id === wanted));
  const activeId = known ?? file.projects[0]?.id ?? null;
  return activeId === file.activeId ? file : { ...file, activeId };
}
