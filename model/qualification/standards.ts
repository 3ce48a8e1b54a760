// The standards under which the register's welders are qualified.
import type { Bilingual } from '#model/language.ts';
import { ownMember } from '#model/read.ts';

export const QUAL_STANDARDS = [
  'ISO9606-1',
  'ISO9606-2',
  'ISO9606-3',
  'ISO9606-4',
  'ISO9606-5',
  'ISO14732',
  'ASME-IX',
  'AWS-D1.1',
] as const;
export type QualStandard = (typeof QUAL_STANDARDS)[number];

export const QUAL_STANDARD_NAMES: Readonly<Record<QualStandard, string>> = {
  'ISO9606-1': 'ISO 9606-1',
  'ISO9606-2': 'ISO 9606-2',
  'ISO9606-3': 'ISO 9606-3',
  'ISO9606-4': 'ISO 9606-4',
  'ISO9606-5': 'ISO 9606-5',
  ISO14732: 'ISO 14732',
  'ASME-IX': 'ASME IX',
  'AWS-D1.1': 'AWS D1.1',
};

/** A standard that is not known here goes by its stored name. */
export const standardName = (standard: string): string => ownMember(QUAL_STANDARD_NAMES, standard) ?? standard;

export const QUAL_STANDARD_SCOPE: Readonly<Record<QualStandard, Bilingual>> = {
  'ISO9606-1': { tr: 'Kaynakçı, çelikler', en: 'Welder, steels' },
  'ISO9606-2': { tr: 'Kaynakçı, alüminyum', en: 'Welder, aluminium' },
  'ISO9606-3': { tr: 'Kaynakçı, bakır', en: 'Welder, copper' },
  'ISO9606-4': { tr: 'Kaynakçı, nikel', en: 'Welder, nickel' },
  'ISO9606-5': { tr: 'Kaynakçı, titanyum/zirkonyum', en: 'Welder, titanium/zirconium' },
  ISO14732: { tr: 'Kaynak operatörü / ayarcı', en: 'Welding operator / weld setter' },
  'ASME-IX': { tr: 'Kaynakçı (WPQ)', en: 'Welder (WPQ)' },
  'AWS-D1.1': { tr: 'Kaynakçı (WPQR)', en: 'Welder (WPQR)' },
};

/** Certificates that are confirmed every six months and revalidated. */
export const isIsoFamily = (standard: string): boolean => standard.startsWith('ISO');

/** Certificates that hold as long as the welder keeps using the process. */
export const isContinuityFamily = (standard: string): boolean => standard === 'ASME-IX' || standard === 'AWS-D1.1';

/** The standard in what people write: "EN ISO 9606-1:2017", "asme sec ix". Steel under ISO when the text names none. */
export function parseStandard(text: string): QualStandard {
  const typed = text.toUpperCase().replace(/\s/g, '');
  const named = QUAL_STANDARDS.find((id) => typed.includes(id) || typed.includes(id.replace('-', '').replace('.', '')));
  if (named) return named;
  if (/ASME|QW/.test(typed)) return 'ASME-IX';
  if (/AWS|D1\.?1/.test(typed)) return 'AWS-D1.1';
  if (typed.includes('14732')) return 'ISO14732';
  const part = /9606-?([1-5])/.exec(typed)?.[1];
  return part ? (`ISO9606-${part}` as QualStandard) : 'ISO9606-1';
}
