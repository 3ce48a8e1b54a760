// Texts that the system has written in Turkish alone, found again in both languages.
import { type Bilingual, inBoth } from './language.ts';
import { literally } from './search.ts';

const PLACE = /…|\{\w+\}/g;

/** What the value in a place reads in both languages; undefined for one that stays as it is. */
type ReadValue = (value: string) => Bilingual | undefined;

/**
 * Answers what a text says, or undefined when none of the phrases says it. In a phrase "…" stands for a value that stays as
 * it is, and a name in braces for one that `values` may read.
 */
export function phraseBook(
  phrases: readonly (readonly [tr: string, en: string])[],
  values: Readonly<Record<string, ReadValue>> = {},
): (text: string) => Bilingual | undefined {
  const whole = new Map(phrases);
  const withValues = phrases.flatMap(([tr, en]) => {
    const places = tr.match(PLACE);
    const pattern = new RegExp(`^${tr.split(PLACE).map(literally).join('(.*?)')}$`, 's');
    return places ? [{ texts: { tr, en }, places, pattern }] : [];
  });
  return (text) => {
    const en = whole.get(text);
    if (en !== undefined) return { tr: text, en };
    for (const { texts, places, pattern } of withValues) {
      const found = pattern.exec(text)?.slice(1);
      if (!found) continue;
      const words = found.map((value, at) => values[places[at] ?? '']?.(value) ?? { tr: value, en: value });
      return inBoth((lang) => {
        // In English the places may stand in another order.
        const left = Map.groupBy(words, (_, at) => places[at]);
        return texts[lang].replace(PLACE, (place) => left.get(place)?.shift()?.[lang] ?? '');
      });
    }
    return undefined;
  };
}
