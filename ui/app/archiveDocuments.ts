// What each area gives the archive. Its sheets and workbooks are loaded with the first of its jobs.
import { documents } from '../archive/documents.ts';

export function joinArchive(): void {
  documents.archiveWelderList = async (welders) =>
    (await import('../welders/saveWeldersWorkbook.ts')).archiveWelderList(welders);
}
