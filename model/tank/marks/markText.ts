// What the card of a mark says of it.
import type { Language } from '../../language.ts';
import { formatDate } from '../../weldlog/formatDate.ts';
import type { MarkSource, NdtMark } from '../record/ndtMark.ts';

/** The day of an instant. */
export const fmtDate = (at: string | undefined, lang: Language): string => formatDate(at?.slice(0, 10), lang);

const joined = (separator: string, ...parts: (string | undefined)[]) => parts.filter(Boolean).join(separator);

export function sourceLine(source: MarkSource, lang: Language): string {
  const { standard, edition, clause, page, note, by, at, requestNo } = source;
  const isTurkish = lang === 'tr';
  switch (source.kind) {
    case 'rule': {
      const head = joined(' ', standard, edition && `(${edition})`, clause);
      return `${joined(': ', head, note)}${page ? `; s.${page}` : ''}`;
    }
    case 'manual': {
      const added = isTurkish ? 'Elle eklendi' : 'Added manually';
      return joined(' — ', added, joined(' ', by, fmtDate(at, lang)), note);
    }
    case 'request':
      return joined(' ', isTurkish ? 'Weld Log NDT talebi' : 'Weld Log NDT request', requestNo, note && `— ${note}`);
    case 'import':
      return joined(' — ', isTurkish ? 'İçe aktarıldı' : 'Imported', note, fmtDate(at, lang));
  }
}

type Titled = Pick<NdtMark, 'method' | 'extent'>;

export const markTitle = ({ method, extent }: Titled): string => `${method} ${extent === 'full' ? '%100' : 'spot'}`;

export const markLine = (mark: Titled & { source: MarkSource }, lang: Language): string =>
  `${markTitle(mark)} ${lang === 'tr' ? 'gerekli' : 'required'} — ${sourceLine(mark.source, lang)}`;
