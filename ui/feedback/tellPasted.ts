import type { PasteCounts } from '#model/pasteCounts.ts';
import { joined } from '#model/sheetTable.ts';
import { firstOf } from '#ui/text/firstOf.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { showToast } from './toast.ts';

const TEXTS = texts({
  done: { tr: '{{taken}} hücre yapıştırıldı.', en: '{{taken}} cell(s) pasted.' },
  some: {
    tr: '{{taken}} hücre yapıştırıldı; {{left}} hücre alınmadı (okunamadı, yeri yok ya da elle girilmeli): {{which}}',
    en: '{{taken}} cell(s) pasted; {{left}} left out (unreadable, without a place, or to be typed by hand): {{which}}',
  },
  left: { tr: '{{line}}. satır “{{text}}”', en: 'line {{line}} “{{text}}”' },
  none: {
    tr: 'Yapıştırılan hücrelerden hiçbiri alınmadı (okunamadı, yeri yok ya da elle girilmeli).',
    en: 'None of the pasted cells was taken (unreadable, without a place, or to be typed by hand).',
  },
});

/** So many of the lines that were left out, or parts of them, are named, each with so many characters. */
const [NAMED, SHOWN] = [3, 30];

/** Who pastes a long list has to find what is missing. */
export function tellPasted({ taken, left }: PasteCounts): void {
  const text = textsNow(TEXTS);
  const lines = [...Map.groupBy(left, ({ line }) => line)];
  const which = firstOf(lines, NAMED, ([line, texts]) =>
    text.left({ line, text: joined(' · ', ...texts.map((one) => one.text)).slice(0, SHOWN) }),
  );
  const taking = left.length > 0 ? text.some({ taken, left: left.length, which }) : text.done({ taken });
  showToast(taken === 0 ? joined(' ', text.none, which) : taking, taken === 0);
}
