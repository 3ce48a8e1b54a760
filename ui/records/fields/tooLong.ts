import type { Bilingual } from '#model/language.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { currentLanguage } from '#ui/text/language.ts';

/** Why a record that keeps no more than so many characters can't take a text. */
export const tooLong = (longest: number, text: string): Bilingual | undefined =>
  text.length > longest ? { tr: `En çok ${longest} karakter.`, en: `At most ${longest} characters.` } : undefined;

/** Whether a box may take a text. If not, it keeps what it had, and the user is told: later the end would be missing. */
export function fits(text: string, longest = Number.POSITIVE_INFINITY): boolean {
  const reason = tooLong(longest, text);
  if (reason) showToast(reason[currentLanguage()], true);
  return !reason;
}
