// Files that join a record. The data folder keeps a copy of each, the record a reference to it.
import { api } from '#bridge/api.ts';
import type { AttachmentFilter, ImportedAttachments } from '#bridge/attachments.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import { errText } from '#model/errText.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { currentLanguage, tx } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

export interface CopiedFiles {
  added: AttachmentRef[];
  /** The names of those that could not be copied, each with its reason. Empty when all were. */
  skipped: string;
}

async function copied(copy: Promise<ImportedAttachments | null>): Promise<CopiedFiles> {
  const { added = [], skipped = [] } = (await copy) ?? {};
  return {
    added,
    skipped: skipped.map(({ name, error, en = error }) => `${name} (${tx(currentLanguage(), error, en)})`).join(', '),
  };
}

/** Asks the user for them. Cancelled, there are none. The scope names the folder of the copies. */
export const chooseFiles = (scope: string, filters?: AttachmentFilter[]): Promise<CopiedFiles> =>
  copied(api.attachments.importMany(scope, filters));

export async function dropFiles(scope: string, files: Iterable<File>): Promise<CopiedFiles> {
  const paths = [...files].map(api.pathForFile).filter(Boolean);
  return copied(paths.length > 0 ? api.attachments.importPaths(scope, paths) : Promise.resolve(null));
}

export async function openAttachment({ ref }: AttachmentRef): Promise<void> {
  const { openDesktopOnly } = textsNow(TEXTS).attachment;
  const failure = hasBridge() ? await api.attachments.open(ref).catch(errText) : openDesktopOnly;
  if (failure) showToast(failure, true);
}
