// What EN 1092-1 asks for about a flange.
import { chosen, num, opt, sel, T } from '../../check/inputs.ts';
import type { Values } from '../../check/standardDef.ts';

/**
 * The ids are text with a leading zero, and isType compares them literally: '01' matches, '1' does
 * not.
 */
const FLANGE_TYPE = sel(
  'ftype',
  'Flanş tipi',
  'Flange type',
  [
    ['01', '01 Kaynak boyunsuz düz (plate)', '01 Plate flange for welding'],
    ['02', '02 Serbest (plate, gevşek)', '02 Loose plate flange'],
    ['04', '04 Serbest (kaynaklı yaka için)', '04 Loose flange for weld-on collar'],
    ['05', '05 Kör', '05 Blank flange'],
    ['11', '11 Kaynak boyunlu', '11 Weld-neck'],
    ['12', '12 Boyunlu geçme', '12 Hubbed slip-on'],
    ['13', '13 Boyunlu dişli', '13 Hubbed threaded'],
    ['21', '21 Entegre', '21 Integral'],
    ['32', '32 Kaynaklı yaka (plate)', '32 Weld-on plate collar'],
    ['34', '34 Kaynak boyunlu yaka', '34 Weld-neck collar'],
  ],
  '11',
);

/**
 * These ids are the ones listed in FINISH and in the applies rules, so a new facing needs a place
 * in each. Left out of the smooth list, it is judged as rough.
 */
const FACING = sel(
  'facing',
  'Yüzey tipi',
  'Facing type',
  [
    ['A', 'A Düz yüz', 'A Flat face'],
    ['B1', 'B1 Yükseltilmiş yüz (PN ≤ 40)', 'B1 Raised face (PN ≤ 40)'],
    ['B2', 'B2 Yükseltilmiş yüz (PN ≥ 63)', 'B2 Raised face (PN ≥ 63)'],
    ['C', 'C Dil', 'C Tongue'],
    ['D', 'D Oluk', 'D Groove'],
    ['E', 'E Erkek (spigot)', 'E Spigot'],
    ['F', 'F Dişi (recess)', 'F Recess'],
    ['G', 'G O-ring erkek', 'G O-ring spigot'],
    ['H', 'H O-ring oluk', 'H O-ring groove'],
  ],
  'B1',
  { hint: T('B1: PN 2,5–40 · B2: PN 63–100', 'B1: PN 2.5–40 · B2: PN 63–100') },
);

const PN = ['2.5', '6', '10', '16', '25', '40', '63', '100', '160', '250', '320', '400'];

/**
 * Returns a test on the context, ready to be used as applies; it holds when the chosen type is
 * among those given.
 */
export const isType =
  (...types: readonly string[]) =>
  (context: Values): boolean =>
    types.includes(chosen(FLANGE_TYPE, context));

/**
 * Goes through chosen and not the raw field, so a facing carried over from another standard, such
 * as RF, still counts as a raised face.
 */
export const hasFacing =
  (...facings: readonly string[]) =>
  (context: Values): boolean =>
    facings.includes(chosen(FACING, context));

/**
 * DN is a free number and not a selection, so it can be blank and the checks have to cope with
 * that.
 */
export const CONTEXT = [
  num()('dn', 'DN', 'DN'),
  sel('pn', 'PN', 'PN', opt('PN', PN), '16'),
  FLANGE_TYPE,
  FACING,
  sel(
    'bolt',
    'Cıvata boyutu',
    'Bolt size',
    [
      { id: 'small', label: 'M10–M24' },
      { id: 'big', label: 'M27–M45' },
    ],
    'small',
  ),
];
