// How a numbering scheme writes one code.
import type { Bilingual } from '#model/language.ts';
import type { NumberingScheme, SchemeKind } from '../record/scheme.ts';

/** What a scheme numbers besides the shell plates. */
export const SCHEME_KIND_LABEL: Readonly<Record<SchemeKind, Bilingual>> = {
  V: { tr: 'Düşey dikiş', en: 'Vertical weld' },
  H: { tr: 'Yatay dikiş segmenti', en: 'Horizontal weld segment' },
  SB: {
    tr: 'Gövde–annular / taban yatay kaynağı (plaka başına)',
    en: 'Shell-to-annular / bottom weld (per plate)',
  },
  RS: {
    tr: 'Üst kenar kaynağı — çatı / bilezik (plaka başına)',
    en: 'Top edge weld — roof / curb (per plate)',
  },
  T: { tr: 'T-kesişim', en: 'T-junction' },
};

/**
 * With the prefix 'S-', the kind 'VW' and the number 2 this gives 'S-VW-2'. It also applies where
 * a custom scheme's template is absent or blank.
 */
export const DEFAULT_TEMPLATE = '{prefix}{kind}-{seq}';

/** Only a custom scheme has templates of its own. */
export const templateOf = ({ preset, templates }: NumberingScheme, kind: SchemeKind): string =>
  (preset === 'custom' && templates?.[kind]?.trim()) || DEFAULT_TEMPLATE;

export interface SchemeValues {
  prefix?: string | undefined;
  /**
   * The scheme's abbreviation, such as 'VW', not the key 'V'.
   */
  kind?: string | undefined;
  course?: number | undefined;
  /**
   * Runs on through all courses, while `seqInCourse` begins at 1 on each.
   */
  seq?: number | undefined;
  seqInCourse?: number | undefined;
  plate?: string | undefined;
  /** In degrees. */
  angle?: number | undefined;
}

/** The running numbers have at least `pad` digits. */
export function fmtScheme(template: string, values: SchemeValues, pad = 1): string {
  // A missing number stays empty instead of becoming zeros. With a pad of 2, 7 becomes '07' and
  // 123 stays whole.
  const padded = (value?: number) => String(value ?? '').padStart(value === undefined ? 0 : pad, '0');
  // The values come from functions because `replaceAll` would read a `$&` in a plain replacement
  // string, say in a prefix, as a pattern. Course and angle aren't padded; 76.3° is written '76'.
  return template
    .replaceAll('{prefix}', () => values.prefix ?? '')
    .replaceAll('{kind}', () => values.kind ?? '')
    .replaceAll('{course}', () => String(values.course ?? ''))
    .replaceAll('{seqInCourse}', () => padded(values.seqInCourse))
    .replaceAll('{seq}', () => padded(values.seq))
    .replaceAll('{plate}', () => values.plate ?? '')
    .replaceAll('{angle}', () => (values.angle === undefined ? '' : String(Math.round(values.angle))));
}
