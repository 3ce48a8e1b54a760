// What each area gives the archive. Its sheets and workbooks are loaded with the first of its jobs.
import { type ArchiveDocuments, documents } from '../archive/documents.ts';

const weldLog = () => import('../weldlog/archiveWeldLog.ts');

const DOCUMENTS: ArchiveDocuments = {
  archiveRequestDay: async (...day) => (await weldLog()).archiveRequestDay(...day),
  archiveWeldLogSnapshot: async (project) => (await weldLog()).archiveWeldLogSnapshot(project),
  archiveNdtReports: async (project) => (await weldLog()).archiveNdtReports(project),
  archiveWelderList: async (welders) => (await import('../welders/saveWeldersWorkbook.ts')).archiveWelderList(welders),
};

export const joinArchive = () => void Object.assign(documents, DOCUMENTS);
