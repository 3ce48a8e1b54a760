// What EN 1514 asks for about a gasket. Its type decides which part of the standard holds.
import { chosen, num, opt, sel } from '../../check/inputs.ts';
import type { Values } from '../../check/standardDef.ts';
import { EN1514_1_THK } from './en1514FlatTables.ts';
import { EN1514_2_FILLER, EN1514_2_METAL } from './en1514SpiralTables.ts';

/**
 * Each id joins the part and the type: `isPart` reads the digit in front, `typeCode` drops the
 * first two characters. '2-CI' therefore means part 2 and type 'CI', and a new id has to keep this
 * shape.
 */
const GASKET_TYPE = sel(
  'gtype',
  'Bölüm / conta tipi',
  'Part / gasket type',
  [
    ['1-FF', '1514-1 FF — tam yüzey', '1514-1 FF — full face'],
    ['1-IBC', '1514-1 IBC — cıvata dairesi içi', '1514-1 IBC — inside bolt circle'],
    ['1-TG', '1514-1 TG — dil / kanal', '1514-1 TG — tongue and groove'],
    ['1-SR', '1514-1 SR — erkek / dişi (spigot / recess)', '1514-1 SR — spigot and recess'],
    ['2-CI', '1514-2 C/I — spiral, merkezleme + iç halka', '1514-2 C/I — spiral, centring + inner ring'],
    ['2-CO', '1514-2 C/O — spiral, yalnız merkezleme halkası', '1514-2 C/O — spiral, centring ring only'],
    ['4-SC', '1514-4 SC — kendinden merkezli metal conta', '1514-4 SC — self-centring metallic gasket'],
    ['4-CR', '1514-4 CR — merkezleme halkalı metal conta', '1514-4 CR — metallic gasket with centring ring'],
  ],
  '2-CI',
);

/**
 * PN stays text throughout, '2.5' included, because the tables and rules compare it as a string.
 */
const PN = ['2.5', '6', '10', '16', '25', '40', '63', '100', '160'];
const FORMS = ['A', 'B', 'C', 'D', 'E'];

/**
 * DN has no default, which is why checks that depend on it ask for it first. The pipe starts as
 * 'steel', so the ductile iron sizes come into play only when selected.
 */
export const CONTEXT = [
  GASKET_TYPE,
  num()('dn', 'DN', 'DN'),
  sel('pn', 'PN', 'PN', opt('PN', PN), '40'),
  sel(
    'form',
    'Form (1514-4)',
    'Form (1514-4)',
    FORMS.map((id) => ({ id, label: `/${id}` })),
    undefined,
    { optional: true },
  ),
  sel(
    'mat1',
    'Malzeme (1514-1)',
    'Material (1514-1)',
    EN1514_1_THK.map(({ id, name }) => ({ id, label: name })),
    undefined,
    { optional: true },
  ),
  sel(
    'pipe',
    'Karşı boru (1514-1)',
    'Mating pipe (1514-1)',
    [
      ['steel', 'Çelik flanş (EN 1092)', 'Steel flange (EN 1092)'],
      ['ductile', 'Sünek dökme demir boru EN 545 / 598 / 969 ("S")', 'Ductile pipe EN 545 / 598 / 969 ("S")'],
    ],
    'steel',
  ),
  sel(
    'metal',
    'Sargı metali (1514-2)',
    'Winding metal (1514-2)',
    EN1514_2_METAL.map(({ id, name }) => ({ id, label: name })),
    undefined,
    { optional: true },
  ),
  sel(
    'filler',
    'Dolgu (1514-2)',
    'Filler (1514-2)',
    EN1514_2_FILLER.map(({ id, name }) => ({ id, label: name })),
    undefined,
    { optional: true },
  ),
];

/** "IBC", "CI", "SC" … */
export const typeCode = (context: Values): string => chosen(GASKET_TYPE, context).slice(2);

/**
 * Returns a predicate that fits `applies`. It reads the type through `chosen` instead of straight
 * from the context, so an id from another standard, like 'SW' in the tests, doesn't switch the
 * checks off.
 */
export const isPart =
  (part: '1' | '2' | '4') =>
  (context: Values): boolean =>
    chosen(GASKET_TYPE, context).startsWith(part);
