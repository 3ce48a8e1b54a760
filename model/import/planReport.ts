// What an import does, in one line, and what it leaves out, as a table.
import type { Bilingual, Language } from '#model/language.ts';
import { type ImportPlan, issueErrors, remarksIn, rowRanges, type SkippedRow } from './plan.ts';

/**
 * New and updated records are told even when there are none; the other counts appear only above
 * zero. An entry that doesn't apply is false and is filtered out before joining. Warnings are not
 * counted, only errors.
 */
export function planSummary(plan: ImportPlan<unknown>, lang: Language): string {
  const say = (count: number, tr: string, en: string) => `${count} ${lang === 'tr' ? tr : en}`;
  const errors = issueErrors(plan);
  return [
    say(plan.added, 'yeni', 'new'),
    say(plan.updated, 'güncellenen', 'updated'),
    plan.unchanged > 0 && say(plan.unchanged, 'değişmeyen', 'unchanged'),
    plan.skipped.length > 0 && say(plan.skipped.length, 'atlanan satır', 'skipped row(s)'),
    errors > 0 && say(errors, 'geçersiz hücre', 'invalid cell(s)'),
  ]
    .filter(Boolean)
    .join(', ');
}

/**
 * The order has to match that of the entries in the lines of planReport.
 */
const HEAD = {
  tr: ['Satır', 'Düzey', 'Sütun', 'Değer', 'Açıklama'],
  en: ['Row', 'Level', 'Column', 'Value', 'Message'],
};
export const LEVELS = {
  skipped: { tr: 'atlandı', en: 'skipped' },
  error: { tr: 'hata', en: 'error' },
  warning: { tr: 'uyarı', en: 'warning' },
  repeat: { tr: 'tekrar', en: 'duplicate' },
} satisfies Record<string, Bilingual>;

/** Why a row was skipped, and what the user can do. */
export const REASONS: Readonly<Record<SkippedRow['reason'], Bilingual>> = {
  noRecord: {
    tr: 'kayıt gibi görünmüyor (başlık, not, toplam, imza veya başka bir tablo)',
    en: 'looks like no record (title, note, sum, signature or another table)',
  },
  repair: {
    tr: 'bir kaynağın tamiri gibi görünüyor; kaynağın kendisine girin',
    en: 'looks like the repair of a weld; enter it with that weld',
  },
  emptyKey: { tr: 'anahtar boş', en: 'empty key' },
  ambiguous: {
    tr: 'birden çok mevcut kayda uyuyor; daha ayırt edici bir anahtar seçin',
    en: 'matches several existing records; choose a more specific key',
  },
  duplicate: { tr: 'dosyada tekrar eden anahtar', en: 'duplicate key in file' },
};

/** Tab-separated, in the order of the rows. */
export function planReport(plan: ImportPlan<unknown>, lang: Language): string {
  // Skipped rows and remarks get the same shape, with a list of row numbers in front, so that both
  // can be sorted and written alike. Sorting goes by the first row number and is stable: for the
  // same row, a skip stands before a remark. A remark on rows 2, 3, 4 and 7 gives one line,
  // starting with "2–4, 7".
  const lines = [
    ...plan.skipped.map(
      ({ rowNo, key, reason }) => [[rowNo], LEVELS.skipped[lang], '', key, REASONS[reason][lang]] as const,
    ),
    ...remarksIn(plan).map(
      ({ rows, level, column, value, error }) => [rows, LEVELS[level][lang], column, value, error[lang]] as const,
    ),
  ]
    .sort(([[a = 0]], [[b = 0]]) => a - b)
    .map(([rows, ...texts]) => [rowRanges(rows).join(', '), ...texts]);
  // A tab or line break inside a cell's text would split the line into wrong columns or rows, so
  // each run of them becomes one blank.
  const inOneLine = (text: string) => text.replace(/[\t\r\n]+/g, ' ');
  return [HEAD[lang], ...lines].map((line) => line.map(inOneLine).join('\t')).join('\n');
}
