import type { NdtMethod, WeldRecord } from '#model/weldlog/record/weld.ts';
import { decide } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/**
 * Whether what is typed over a result corrects that, or is about another film. An answer that came late may be about the weld of
 * before its repair. Undefined where the user doesn't say.
 */
export async function isCorrection(
  { weldNo }: WeldRecord,
  method: NdtMethod,
  isLate = false,
): Promise<boolean | undefined> {
  const { title, ok, cancel } = textsNow(TEXTS)[isLate ? 'lateFilm' : 'film'];
  // Both buttons write into the record: the Enter that goes on typing must not press one.
  const isAnother = await decide({ title: title({ weldNo: weldNo || '—', method }), ok, cancel, unasked: true });
  return isAnother === undefined ? undefined : !isAnother;
}
