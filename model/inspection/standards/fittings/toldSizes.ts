// What a table of fittings says, size by size, as it stands in a sentence.
import type { Ends } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import type { NpsBand } from './npsBand.ts';

const FRACTIONS = new Map([
  [0.125, '⅛'],
  [0.25, '¼'],
  [0.375, '⅜'],
  [0.5, '½'],
  [0.75, '¾'],
]);

/** A nominal pipe size of 2.5 as "2½". */
export function npsText(nps: number): string {
  const whole = Math.floor(nps);
  return `${whole || ''}${FRACTIONS.get(nps - whole) ?? ''}`;
}

/** "½–2½" */
export const npsSpan = ({ from = 0, upTo }: Ends): string =>
  from === upTo ? npsText(upTo) : `${npsText(from)}–${npsText(upTo)}`;

/** Sizes that follow each other and have the same limit. */
interface Step {
  from: number;
  upTo: number;
  limit: Bilingual;
}

/** Rows without a limit are left out. */
function stepsOf<Row extends NpsBand>(rows: readonly Row[], limitOf: (row: Row) => Bilingual | undefined): Step[] {
  const steps: Step[] = [];
  for (const row of rows) {
    const limit = limitOf(row);
    const last = steps.at(-1);
    if (limit && last?.limit.en === limit.en) last.upTo = row.upTo;
    else if (limit) steps.push({ from: row.from ?? 0, upTo: row.upTo, limit });
  }
  return steps;
}

/** "NPS ½–24: ±2 mm; 26–30: ±3" */
export function eachSize<Row extends NpsBand>(
  rows: readonly Row[],
  limitOf: (row: Row) => Bilingual,
  sign = ':',
): Bilingual {
  const steps = stepsOf(rows, limitOf);
  return inBoth((lang) =>
    steps
      .map(
        (step, index) =>
          `${index === 0 ? 'NPS ' : ''}${npsSpan(step)}${sign} ${step.limit[lang]}${index === 0 ? ' mm' : ''}`,
      )
      .join('; '),
  );
}

/** "NPS 8’e", "NPS 10’a": Turkish says "up to" with an ending that follows the sound of the number. */
function turkishUpTo(nps: string): string {
  if (/(?:[27½]|[25]0)$/.test(nps)) return `NPS ${nps}’ye`;
  if (nps.endsWith('6')) return `NPS ${nps}’ya`;
  return `NPS ${nps}’${/(?:9|[13469]0)$/.test(nps) ? 'a' : 'e'}`;
}

/** "±6 mm up to NPS 8, ±10 for 10–24"; what holds up to the end of the table is told as "above". */
export function upToSize<Row extends NpsBand>(
  rows: readonly Row[],
  limitOf: (row: Row) => Bilingual | undefined,
): Bilingual {
  const steps = stepsOf(rows, limitOf);
  const largest = rows.at(-1)?.upTo;
  return inBoth((lang) =>
    steps
      .map((step, index) => {
        const limit = step.limit[lang];
        if (steps.length === 1) return `${limit} mm`;
        if (index === 0) {
          const last = npsText(step.upTo);
          return lang === 'tr' ? `${turkishUpTo(last)} kadar ${limit} mm` : `${limit} mm up to NPS ${last}`;
        }
        if (step.upTo === largest) return lang === 'tr' ? `üstünde ${limit}` : `${limit} above`;
        return lang === 'tr' ? `${npsSpan(step)} ${limit}` : `${limit} for ${npsSpan(step)}`;
      })
      .join(', '),
  );
}
