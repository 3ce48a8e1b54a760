import type { Bilingual } from '#model/language.ts';
import { ownMember } from '#model/read.ts';

/** "ENOSPC: no space left on device, write" says little to who has to act on it. */
const SYSTEM_WORDS: Readonly<Record<string, Bilingual>> = {
  ENOSPC: { tr: 'diskte yer kalmadı', en: 'the disk is full' },
  EACCES: { tr: 'bu dosya ya da klasör için izniniz yok', en: 'you have no permission for this file or folder' },
  EPERM: { tr: 'bu dosya ya da klasör için izniniz yok', en: 'you have no permission for this file or folder' },
  EROFS: { tr: 'klasör salt okunur', en: 'the folder is read-only' },
  EBUSY: { tr: 'dosyayı başka bir program kullanıyor', en: 'another program is using the file' },
  ENOENT: { tr: 'dosya ya da klasör bulunamadı', en: 'the file or folder was not found' },
  // Windows: a share that is away
  UNKNOWN: { tr: 'klasöre ya da sürücüye ulaşılamıyor', en: 'the folder or drive can’t be reached' },
};

/** A failure of the operating system in words, for the middle of a sentence, from its code or its message; undefined for any other. */
export const systemWords = (failure: string): Bilingual | undefined =>
  ownMember(SYSTEM_WORDS, failure.split(': ', 1)[0] ?? '');
