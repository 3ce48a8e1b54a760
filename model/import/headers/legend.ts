// What short marks mean, where a list explains them above or below its records: "U: Uygun, UD: Uygun değil".
import { fold } from '#model/search.ts';
import type { Verdict } from '#model/weldlog/record/weld.ts';
import { cellText, isEmptyCell } from '../cells/cellText.ts';
import { verdictOf } from '../cells/verdicts.ts';
import type { Row } from './rowKinds.ts';

/** The verdicts by their marks, folded. A letter that stands for something else has none. */
export type Legend = ReadonlyMap<string, Verdict | ''>;

const MARK = /(?<![\p{L}\d])(\p{L}{1,12}|\p{L}\.\p{L}\.?|[✓✔√✗✘×+])\s*[:=]\s*/gu;
const SHORT = /^(?:\p{L}{1,12}|\p{L}\.\p{L}\.?)$/u;

export function legendIn(rows: readonly Row[]): Legend {
  const legend = new Map<string, Verdict | ''>();
  const explain = (mark: string, meaning: string) => {
    if (mark.length > 1 && verdictOf(mark)) return; // "Uygun: 4" counts them
    const [verdict, other] = new Set(
      meaning
        .split(/[/,;–]| - /)
        .map((part) => verdictOf(part.trim()))
        .filter(Boolean),
    );
    if (verdict && !other) legend.set(fold(mark), verdict);
    else if (mark.length === 1 && !legend.has(fold(mark))) legend.set(fold(mark), '');
  };
  for (const row of rows) {
    const texts = row.filter((cell) => !isEmptyCell(cell)).map(cellText);
    for (const text of new Set(texts)) {
      const marks = [...text.matchAll(MARK)];
      for (const [at, { 0: whole, 1: mark = '', index }] of marks.entries())
        explain(mark, text.slice(index + whole.length, marks[at + 1]?.index));
    }
    const [mark = '', meaning = '', other] = texts;
    if (other === undefined && SHORT.test(mark)) explain(mark, meaning);
  }
  return legend;
}
