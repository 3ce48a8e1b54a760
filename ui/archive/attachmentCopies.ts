// Attachments of the records, copied into the archive.
import { api } from '#bridge/api.ts';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import { errText } from '#model/errText.ts';

interface AttachmentCopy {
  att: AttachmentRef;
  /** Its path in the archive. */
  rel: string;
}

/**
 * Answers the number of copies; an attachment whose file is gone has none. One that can't be read, say because it lies only
 * in the cloud, keeps none of the others from being copied. The failure comes at the end and names the first of them.
 */
export async function copyAttachments(copies: readonly AttachmentCopy[]): Promise<number> {
  let done = 0;
  let failure: Error | undefined;
  for (const { att, rel } of copies)
    try {
      if (await api.archive.copyAttachment(att.ref, rel)) done++;
    } catch (error) {
      failure ??= new Error(`${errText(error)} (${att.name})`, { cause: error });
    }
  if (failure) throw failure;
  return done;
}
