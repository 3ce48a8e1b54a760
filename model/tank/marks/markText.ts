// What the card of a mark says of it.
import { dayStamp } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { inPercent } from '#model/rounding.ts';
import { pageText } from '#model/weldlog/code/codeCitations.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { MarkSource, NdtMark } from '../record/ndtMark.ts';
import { sourceIn } from './english.ts';
import { markKind } from './markKind.ts';
import { ROLE_LABEL, SPOT_LABEL } from './markLabels.ts';
import type { PlannedMark } from './plannedMark.ts';

/** The local day of an instant; a day stays what it is. */
export function fmtDate(at: string | undefined, lang: Language): string {
  // Only text with a T is parsed. A plain day such as 2026-03-05 would be read as midnight UTC and
  // show as 4 March west of Greenwich.
  const instant = new Date(at?.includes('T') ? at : Number.NaN);
  // Whatever is no valid instant keeps its first ten characters: a plain day stays whole, and
  // undefined goes on as undefined.
  return formatDate(Number.isNaN(instant.getTime()) ? at?.slice(0, 10) : dayStamp(instant), lang);
}

/**
 * Drops undefined and empty parts first, so that no separator is doubled or left at an end.
 */
const joined = (separator: string, ...parts: (string | undefined)[]) => parts.filter(Boolean).join(separator);

export function sourceLine(source: MarkSource, lang: Language): string {
  const { standard, edition, clause, page, note, by, at, requestNo } = sourceIn(source, lang);
  const isTurkish = lang === 'tr';
  switch (source.kind) {
    case 'rule': {
      const head = joined(' ', standard, edition && `(${edition})`, clause);
      return `${joined(': ', head, note)}${page ? `; ${pageText(page, lang)}` : ''}`;
    }
    case 'manual': {
      const added = isTurkish ? 'Elle eklendi' : 'Added manually';
      // The name and the day form one part between the dashes. When both are missing, that part is
      // empty and the outer call drops it.
      return joined(' — ', added, joined(' ', by, fmtDate(at, lang)), note);
    }
    case 'request':
      // The parts are joined by spaces, so the note brings its own dash and none is left over
      // without it.
      return joined(' ', isTurkish ? 'Weld Log NDT talebi' : 'Weld Log NDT request', requestNo, note && `— ${note}`);
    case 'import':
      return joined(' — ', isTurkish ? 'İçe aktarıldı' : 'Imported', note, fmtDate(at, lang));
  }
}

type Titled = Pick<NdtMark, 'method' | 'extent'>;

export const markTitle = ({ method, extent }: Titled, lang: Language): string =>
  `${method} ${extent === 'full' ? inPercent(100, lang) : 'spot'}`;

export const markLine = (mark: Titled & { source: MarkSource }, lang: Language): string =>
  `${markTitle(mark, lang)} ${lang === 'tr' ? 'gerekli' : 'required'} — ${sourceLine(mark.source, lang)}`;

const KIND = {
  full: { tr: 'tam boy', en: 'full length' },
  segment: { tr: 'segment tamamı', en: 'whole segment' },
  junction: { tr: 'T-kesişim filmi', en: 'T-junction film' },
  spot: { tr: 'spot', en: 'spot' },
};

/** A planned mark with its film, its state and what asks for it. */
export function planLine(mark: PlannedMark, lang: Language): string {
  const { method, auto, role, filmId, extent, pos, seg, status, source } = mark;
  // A full mark that has a segment covers that segment only, so "full length" would claim too much
  // of the seam.
  const kind = markKind(mark);
  const head = joined(
    ' · ',
    `${method} ${KIND[kind === 'full' && seg ? 'segment' : kind][lang]}`,
    auto ? undefined : lang === 'tr' ? 'elle' : 'manual',
    role && ROLE_LABEL[role][lang],
    filmId,
    extent === 'spot' && pos !== undefined ? `@${pos} mm` : undefined,
    SPOT_LABEL[status][lang],
  );
  return `${head} — ${sourceLine(source, lang)}`;
}
