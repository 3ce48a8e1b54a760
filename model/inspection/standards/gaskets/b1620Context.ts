// What ASME B16.20 asks for about a gasket, and what follows from it.
import { citesBehind } from '../../check/cite.ts';
import { chosen, num, opt, sel, T } from '../../check/inputs.ts';
import { inc } from '../../check/missing.ts';
import { npsValue } from '../../check/numbers.ts';
import type { Values } from '../../check/standardDef.ts';
import { RJ_HARDNESS, SW_FILLER_COLOR, SW_METAL_COLOR } from './b1620Materials.ts';

/**
 * Has a name of its own because typeOf needs the definition as well as the typed value.
 */
const GASKET_TYPE = sel(
  'gtype',
  'Conta tipi',
  'Gasket type',
  [
    ['SW', 'Spiral sargılı (SW)', 'Spiral-wound (SW)'],
    ['R', 'Halka R (oval / sekizgen)', 'Ring R (oval / octagonal)'],
    ['RX', 'Halka RX', 'Ring RX'],
    ['BX', 'Halka BX', 'Ring BX'],
    ['JA', 'Gömlekli (JA)', 'Jacketed (JA)'],
    ['GM', 'Yivli metal (GM, kammprofile)', 'Grooved metal (GM, kammprofile)'],
  ],
  'SW',
);

/** The flanges for which the gaskets of ASME B16.20 and B16.21 are made. */
export const ASME_FLANGES = [
  { id: 'B16.5', label: 'ASME B16.5' },
  { id: 'B16.47A', label: 'ASME B16.47 Series A' },
  { id: 'B16.47B', label: 'ASME B16.47 Series B' },
];

/**
 * NPS is built as a number field but then made text, so that "1 1/2" can be typed. The kind must
 * follow the spread to win, and npsOf does the parsing.
 */
export const CONTEXT = [
  GASKET_TYPE,
  sel('flange', 'Flanş standardı', 'Flange standard', ASME_FLANGES, 'B16.5'),
  {
    ...num()('nps', 'NPS', 'NPS', { hint: T('Örnek: 1 1/2 veya 1,5', 'Example: 1 1/2 or 1.5') }),
    kind: 'text' as const,
  },
  sel('cls', 'Sınıf', 'Class', opt('Class', ['75', '150', '300', '400', '600', '900', '1500', '2500']), '150'),
  sel(
    'metal',
    'Sargı metali (SW)',
    'Winding metal (SW)',
    SW_METAL_COLOR.map(({ id, name }) => ({ id, label: name })),
  ),
  sel(
    'filler',
    'Dolgu (SW)',
    'Filler (SW)',
    SW_FILLER_COLOR.map(({ id, name }) => ({ id, label: name })),
  ),
  sel(
    'rjmat',
    'Halka malzemesi (RJ)',
    'Ring material (RJ)',
    RJ_HARDNESS.map(({ id, name }) => ({ id, label: `${name} (${id})` })),
  ),
];

/**
 * Goes through the definition of the field, so a context without gtype counts as spiral-wound.
 */
export const typeOf = (context: Values): string => chosen(GASKET_TYPE, context);
export const isSW = (context: Values): boolean => typeOf(context) === 'SW';
export const isRJ = (context: Values): boolean => ['R', 'RX', 'BX'].includes(typeOf(context));
/**
 * Reads the raw value. A missing flange gives false, which agrees with the default B16.5.
 */
export const on1647 = ({ flange }: Values): boolean => flange === 'B16.47A' || flange === 'B16.47B';

/** The size in any writing that people use: "1 1/2", "1-1/2", "1½", "1,5" or '6"'. */
export function npsOf({ nps = '' }: Values): number {
  // '2½' and '2-1/2"' both become "2 1/2". NFKC turns ½ into 1⁄2 with a special fraction slash,
  // hence the second replace. The added space keeps the whole number apart from the fraction, and
  // the final trim removes it when the fraction stands alone.
  const typed = nps
    .replace(/[¼½¾]/, (fraction) => ` ${fraction.normalize('NFKC').replace('⁄', '/')}`)
    .replace(/(\d)-(?=\d)/, '$1 ')
    .replace(/\s*(?:["″”]|''|in\.?|inç)\s*$/i, '')
    .replace(',', '.')
    .trim();
  // The whole text must be one size, so "6 8" gives NaN. A denominator can't begin with 0, which
  // rules out division by zero.
  return /^(?:\d*\.?\d+|(?:\d+\s+)?\d+\/[1-9]\d*)$/.test(typed) ? npsValue(typed) : Number.NaN;
}
export const NPS_MISSING = inc(T('NPS girin.', 'Enter NPS.'));

export const at = citesBehind(13);
