import type { DataNotice } from '#bridge/data.ts';
import { NOTICE_TEXTS, type NoticeKey } from '#bridge/noticeTexts.ts';
import { errText } from '#model/errText.ts';

const ERRORS: NoticeKey[] = [
  'migrateFailed',
  'locationDamaged',
  'rootMissing',
  'libraryDamaged',
  'saveFailed',
  'writeConflict',
  'archiveFailed',
  'brokenNoBackup',
  'backupFailed',
  'restoreKept',
  'restoreTakenBack',
  'restoreHalf',
  'restoreSkipped',
  'demoUnopened',
  'demoRemoveFailed',
];

/** Why something failed: in English too, where the failure says it. */
export const because = (error: unknown): { msg: string; msgEn?: string } => {
  const { en } = Object(error) as { en?: string };
  return { msg: errText(error), ...(en !== undefined && { msgEn: en }) };
};

/** The text is for a page that doesn't know the key. */
export function notice(key: NoticeKey, params: Record<string, string | number> = {}): DataNotice {
  const text = NOTICE_TEXTS[key].tr.replace(/\{\{(\w+)\}\}/g, (_, name) => String(params[name] ?? ''));
  return { text, error: ERRORS.includes(key), key, params };
}
