import type { DataService } from '#backend/data/DataService.ts';
import { exists } from '#backend/files/missingFile.ts';
import { openPath, reveal } from '#backend/platform/desktop.ts';
import { type FileFilter, openFiles } from '#backend/platform/dialogs.ts';
import { type AppWindow, inPageLanguage } from '#backend/platform/window.ts';
import type { AttachmentRequests } from '#bridge/attachments.ts';
import type { Handlers } from '#bridge/requests.ts';
import type { Words } from '#model/language.ts';
import { attachFull, importList, importOne, removeAttachment, restoreAttachment } from './attachments.ts';

const ALL: FileFilter = { name: { tr: 'Tümü', en: 'All files' }, extensions: ['*'] };
const DOCUMENTS: FileFilter = {
  name: { tr: 'Belgeler', en: 'Documents' },
  extensions: ['pdf', 'png', 'jpg', 'jpeg', 'doc', 'docx', 'xls', 'xlsx', 'tif', 'tiff'],
};

/**
 * What a system would run instead of showing it. Colleagues attach files too, and none of them may start a program here.
 * Windows drops blanks and points from the end of a name.
 */
const PROGRAM =
  /\.(appref-ms|application|appx|bat|chm|cmd|com|command|cpl|desktop|exe|hta|inf|jar|jse?|lnk|msc|msix?|msp|mst|pif|ps1|pyw?|reg|scf|scr|sct|settingcontent-ms|sh|terminal|url|vb[es]?|website|workflow|ws[cfh]?|xll)[\s.]*$/i;

/** Answers in words why the file is not open now. */
async function open(file: string | null): Promise<Words> {
  if (file === null) return { tr: 'Geçersiz belge başvurusu.', en: 'This is not a document of the records.' };
  if (!(await exists(file)))
    return {
      tr: 'Belge bulunamadı (silinmiş olabilir).',
      en: 'The document was not found (it may have been deleted).',
    };
  if (!PROGRAM.test(file)) return openPath(file);
  await reveal(file);
  return {
    tr: 'Bu ek bir program: buradan çalıştırılmaz, klasöründe gösterildi.',
    en: 'This attachment is a program: it is not run from here but shown in its folder.',
  };
}

/** `shell` has the window of the page that asks. */
export function attachmentHandlers(
  data: DataService,
  shell: { mainWindow: AppWindow | null },
): Handlers<AttachmentRequests> {
  const pick = async (filters: FileFilter[], multiple: boolean) =>
    (shell.mainWindow && (await openFiles(shell.mainWindow, { filters, multiple }))) ?? [];
  return {
    'attach:import': async ({ scope, filters = [] }) => {
      const [file] = await pick(filters.length > 0 ? filters : [DOCUMENTS, ALL], false);
      return file === undefined ? null : importOne(data, scope, file);
    },
    'attach:importMany': async ({ scope, filters = [] }) => {
      const files = await pick([...(filters.length > 0 ? filters : [DOCUMENTS]), ALL], true);
      return files.length === 0 ? null : importList(data, scope, files);
    },
    'attach:importPaths': ({ scope, paths }) => {
      const chosen = shell.mainWindow?.chosen;
      return importList(
        data,
        scope,
        paths.filter((file) => chosen?.has(file)),
      );
    },
    'attach:open': async (ref) => inPageLanguage(shell.mainWindow, await open(await attachFull(data, ref))),
    'attach:reveal': async (ref) => {
      const file = await attachFull(data, ref);
      if (file !== null) await reveal(file);
    },
    'attach:remove': (ref) => removeAttachment(data, ref),
    'attach:restore': (ref) => restoreAttachment(data, ref),
  };
}
