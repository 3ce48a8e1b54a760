import type { NdtMethod, NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { decide } from '#ui/kit/surfaces/confirm.ts';
import { filmName } from '#ui/tank/look/words.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** Whether what is typed over the shown result corrects that, or is about another film. Undefined where the user doesn't say. */
export const isCorrection = (weld: WeldRecord, method: NdtMethod, shown: NdtResult | undefined) =>
  isOfEarlier('film', weld, method, shown);

/** Whether an answer that came late is about the weld of before its repair. */
export const isOfBefore = (weld: WeldRecord, method: NdtMethod) => isOfEarlier('lateFilm', weld, method);

async function isOfEarlier(
  question: 'film' | 'lateFilm',
  { weldNo }: WeldRecord,
  method: NdtMethod,
  shown?: NdtResult,
): Promise<boolean | undefined> {
  const { title, ok, cancel } = textsNow(TEXTS)[question];
  const isAnother = await decide({
    title: title({ weldNo: weldNo || '—', method }),
    ...(shown && { subject: filmName(shown, currentLanguage()) }),
    ...{ ok, cancel },
    unasked: true, // both buttons write into the record: the Enter that goes on typing must not press one
  });
  return isAnother === undefined ? undefined : !isAnother;
}
