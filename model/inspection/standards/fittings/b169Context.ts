// What the fittings of ASME B16.9 and B16.11 and the welding ends of B16.25 are described by.
import { mm, opt, sel, T } from '../../check/inputs.ts';
import { npsValue, size } from '../../check/numbers.ts';
import type { InputDef, Values } from '../../check/standardDef.ts';

// biome-ignore format: a list is read in rows
const NPS_LIST = [
  '1/8', '1/4', '3/8', '1/2', '3/4', '1', '1 1/4', '1 1/2', '2', '2 1/2', '3', '3 1/2', '4', '5', '6', '8', '10', '12',
  '14', '16', '18', '20', '22', '24', '26', '28', '30', '32', '34', '36', '38', '40', '42', '44', '46', '48',
];

/**
 * The keys are the names by which the rules read the context, and the first entry of each option
 * is the code they compare with, so both have to change together with the predicates below. The
 * value after the options is the default. Only t has none, which is why rules that need the wall
 * must be ready to ask for it. Note that 'std' is both the key of the product standard and,
 * separately, a choice under root.
 */
export const B169_CONTEXT: readonly InputDef[] = [
  sel(
    'std',
    'Ürün standardı',
    'Product standard',
    [
      ['b169', 'B16.9 alın kaynaklı fitting', 'B16.9 butt-welding fitting'],
      ['b1611sw', 'B16.11 soket kaynaklı', 'B16.11 socket-welding'],
      ['b1611thd', 'B16.11 dişli', 'B16.11 threaded'],
      ['b1625', 'Diğer alın kaynak ucu (B16.25)', 'Other butt-welding end (B16.25)'],
    ],
    'b169',
  ),
  sel('nps', 'NPS', 'NPS', opt('NPS', NPS_LIST), '4'),
  sel(
    'kind',
    'Fitting tipi',
    'Fitting type',
    [
      ['elbow90', '90° dirsek', '90° elbow'],
      ['elbow45', '45° dirsek', '45° elbow'],
      ['elbow3d', '3D dirsek (B16.9)', '3D elbow (B16.9)'],
      ['return', '180° dönüş (B16.9)', '180° return (B16.9)'],
      ['tee', 'Te', 'Tee'],
      ['cross', 'Haç (cross)', 'Cross'],
      ['reducer', 'Redüksiyon (B16.9)', 'Reducer (B16.9)'],
      ['cap', 'Kep', 'Cap'],
      ['stub', 'Lap-joint stub end (B16.9)', 'Lap-joint stub end (B16.9)'],
      ['coupling', 'Manşon (B16.11)', 'Coupling (B16.11)'],
      ['half', 'Yarım manşon (B16.11)', 'Half coupling (B16.11)'],
    ],
    'elbow90',
    {
      hint: T(
        'Manşon / yarım manşon yalnız B16.11; dönüş, redüksiyon, stub end, 3D dirsek yalnız B16.9.',
        'Coupling / half coupling only B16.11; return, reducer, stub end, 3D elbow only B16.9.',
      ),
    },
  ),
  sel('cls', 'Sınıf (B16.11)', 'Class (B16.11)', opt('Class', ['2000', '3000', '6000', '9000']), '3000', {
    hint: T(
      'Soket: 3000 / 6000 / 9000; dişli: 2000 / 3000 / 6000.',
      'Socket-weld: 3000 / 6000 / 9000; threaded: 2000 / 3000 / 6000.',
    ),
  }),
  mm('t', 'Nominal et kalınlığı t', 'Nominal wall t', { optional: true }),
  sel(
    'mat',
    'Malzeme grubu (B16.9 ağzı)',
    'Material group (B16.9 bevel)',
    [
      ['cs', 'Karbon / ferritik alaşımlı', 'Carbon / ferritic alloy'],
      ['aus', 'Östenitik / demir dışı', 'Austenitic / nonferrous'],
    ],
    'cs',
  ),
  sel(
    'bwend',
    'Kaynak ucu kuralı (B16.9)',
    'Welding-end rule (B16.9)',
    [
      ['own', 'B16.9 Tablo 8-1', 'B16.9 Table 8-1'],
      ['b1625', 'Alıcı B16.25 istedi', 'Purchaser specified B16.25'],
    ],
    'own',
    {
      hint: T(
        'B16.25 B16.9 uçlarına yalnız alıcı isterse uygulanır (B16.25 1.2).',
        'B16.25 applies to B16.9 ends only if the purchaser specifies it (B16.25 1.2).',
      ),
    },
  ),
  sel(
    'root',
    'Kök pasosu (B16.25)',
    'Root pass (B16.25)',
    [
      ['std', 'GTAW değil', 'Not GTAW'],
      ['gtaw', 'GTAW kökü', 'GTAW root'],
    ],
    'std',
  ),
  sel(
    'ring',
    'Destek halkası / insert (B16.25)',
    'Backing ring / insert (B16.25)',
    [
      ['none', 'Yok', 'None'],
      ['b', 'Şekil 3.1-1/3.1-2 (b)', 'Fig. 3.1-1/3.1-2 (b)'],
      ['c', 'Şekil 3.1-1/3.1-2 (c) sürekli halka', 'Fig. 3.1-1/3.1-2 (c) continuous ring'],
      ['d', 'Şekil 3.1-1/3.1-2 (d) konik halka', 'Fig. 3.1-1/3.1-2 (d) tapered ring'],
      ['insert', 'Şekil 3.2-2/3.2-3 insert yuvası', 'Fig. 3.2-2/3.2-3 insert seat'],
    ],
    'none',
  ),
];

/**
 * A blank standard counts as B16.9, in line with the default above: {} holds, { std: 'b1625' }
 * does not.
 */
export const is169 = ({ std }: Values): boolean => !std || std === 'b169';
/**
 * Needs the exact code, so unlike is169 it does not hold for a blank standard.
 */
export const isSW = ({ std }: Values): boolean => std === 'b1611sw';
export const isTHD = ({ std }: Values): boolean => std === 'b1611thd';
/**
 * Covers both joint types of B16.11. As std holds a single code, this and is169 cannot both be
 * true.
 */
export const is1611 = (context: Values): boolean => isSW(context) || isTHD(context);

/** An end whose bevel B16.25 decides: also one of a B16.9 fitting, when the purchaser asked for it. */
export const isBW25 = (context: Values): boolean =>
  context.std === 'b1625' || (is169(context) && context.bwend === 'b1625');

/**
 * Takes the kinds first and the context later, so the result can serve as a predicate. A blank
 * kind is read as elbow90, and || makes that hold for an empty string as well as a missing one.
 */
export const kindIn =
  (...kinds: readonly string[]) =>
  ({ kind }: Values): boolean =>
    kinds.includes(kind || 'elbow90');

/** Holds for some kinds of fittings of one standard. */
export const only =
  (isStandard: (context: Values) => boolean, ...kinds: readonly string[]) =>
  (context: Values): boolean =>
    isStandard(context) && kindIn(...kinds)(context);

/**
 * The chosen size as a number, for finding the band of a table. A size outside the bands, such as
 * 1/4 in Table 11-1, makes the rules ask for an NPS.
 */
export const npsOf = ({ nps }: Values): number => npsValue(nps);
/**
 * NaN when no wall is given. Callers must test for that before comparing: NaN < 5 is false, so a
 * missing wall would otherwise pass for a thick one.
 */
export const tNom = ({ t }: Values): number => size(t);

/**
 * Shared by the rules so that a missing wall is asked for in the same words; the tests compare the
 * English half literally.
 */
export const NO_T = T('Bağlamda nominal et kalınlığı t girin.', 'Enter nominal wall t in the context.');
