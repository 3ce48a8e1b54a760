/*
 * Asks for a segment number and then opens the code editor at the given point, for the segment
 * found among those of the shown tank.
 */
import type { SeamSegment } from '#model/tank/plates/tankLayout.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { editCode } from '../acts/editActs.ts';
import { shownTank } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

/** Asks which segment of a long seam is meant, and opens the editor of its code there. */
export async function askSegment(seam: string, x: number, y: number): Promise<void> {
  const text = textsNow(TEXTS).segment;
  const segments = shownTank()?.model.layout.segments.filter((segment) => segment.seam === seam) ?? [];
  const count = segments.length;
  // Compares as text: ' 2 ' finds segment 2, while '02' or '2.0' finds none.
  const named = (typed: string): SeamSegment | undefined => segments.find(({ seq }) => `${seq}` === typed.trim());
  const typed = await askText({
    title: text.title,
    label: text.label({ count }),
    lang: currentLanguage(),
    defaultValue: '1',
    required: true,
    validate: (answer) => (named(answer) ? null : text.none({ count })),
  });
  // Null means that the question was cancelled, and nothing is opened.
  const segment = typed === null ? undefined : named(typed);
  if (segment) editCode('seam', segment.key, x, y);
}
