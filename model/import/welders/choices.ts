// How a certificate's fields with fixed choices are read, in Turkish and in English.
import type { Bilingual } from '#model/language.ts';
import { parseStandard } from '#model/qualification/standards.ts';
import { fold } from '#model/search.ts';

type Way = readonly [value: string, text: RegExp];
const oneOf =
  (...ways: readonly Way[]) =>
  (text: string) =>
    ways.find(([, way]) => way.test(text))?.[0];

/** A bare "ISO" is the one for steel; another number of ISO or AWS is another standard. */
const STANDARD = /iso(?![^a-z]*\d)|9606|14732|asme|qw|aws(?!.*[a-z]\d)|d1\.?1(?!\d)/;

/** All other states follow from the days of the certificate. */
const SUSPENDED =
  /\b(?:askida|askiya|durduruldu|yasakli|iptal|geri cek\w*|suspended|revoked|withdrawn|cancel\w*|disqualified|banned|on hold)\b/;

interface Choice {
  /** Gets the folded text. */
  read(text: string): string | undefined;
  error: Bilingual;
}
export const CHOICES: Readonly<Partial<Record<string, Choice>>> = {
  standard: {
    read: (text) => (STANDARD.test(text.replace(/\s/g, '')) ? parseStandard(text) : undefined),
    error: { tr: 'tanınmayan standart', en: 'unrecognised standard' },
  },
  product: {
    read: oneOf(['T', /^(t|boru|pipe)/], ['P', /^(p|sac|levha)/]),
    error: { tr: 'P veya T bekleniyor', en: 'P or T expected' },
  },
  weld: {
    read: oneOf(['FW', /^(fw|kose|fillet)/], ['BW', /^(bw|alin|butt|groove|oluk)/]),
    error: { tr: 'BW veya FW bekleniyor', en: 'BW or FW expected' },
  },
  progression: {
    read: oneOf(['up', /^(up|yukar|pf|3g\s*up)/], ['down', /^(down|asag|pg)/]),
    error: { tr: 'up veya down bekleniyor', en: 'up or down expected' },
  },
  status: {
    read: (text) => (SUSPENDED.test(text) ? 'suspended' : 'other'),
    error: { tr: 'tanınmayan durum', en: 'unrecognised status' },
  },
  revalidation: {
    read: (text) => (/^\(?([abc])\)?$/.exec(text) ?? /9\.3\s*\(?([abc])/.exec(text))?.[1],
    error: { tr: 'a, b veya c bekleniyor', en: 'a, b or c expected' },
  },
};

export const readChoice = (key: string, text: string): string | undefined => CHOICES[key]?.read(fold(text).trim());
