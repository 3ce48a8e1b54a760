// ASME B16.20: jacketed and grooved metal gaskets.
import { MEASURED, mm, NOMINAL, T } from '../../check/inputs.ts';
import { combine, tolerance } from '../../check/limits.ts';
import { within } from '../../check/nominal.ts';
import type { CheckDef } from '../../check/standardDef.ts';
import { at, npsOf, on1647, typeOf } from './b1620Context.ts';
import { ringThickness } from './spiralWound.ts';

/**
 * Both checks give a zero minus side, so a jacketed gasket may come out over its nominal size but
 * not under it. Thickness may exceed nominal by 0.8 mm.
 */
export const jaChecks: CheckDef[] = [
  {
    id: 'ja.thk',
    label: T('Gömlekli conta kalınlığı', 'Jacketed gasket thickness'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Tables JA-3-1/2/3', 48),
    verified: true,
    applies: (context) => typeOf(context) === 'JA',
    evaluate: within(0.8, 0),
  },
  {
    id: 'ja.dia',
    label: T('Gömlekli conta iç ve dış çapı', 'Jacketed gasket ID and OD'),
    inputs: [
      mm('id', 'İç çap (ölçülen)', 'ID (measured)'),
      mm('id0', 'İç çap (nominal)', 'ID (nominal)'),
      mm('od', 'Dış çap (ölçülen)', 'OD (measured)'),
      mm('od0', 'Dış çap (nominal)', 'OD (nominal)'),
    ],
    cite: at('Tables JA-3-1/2/3', 48),
    verified: true,
    applies: (context) => typeOf(context) === 'JA',
    evaluate: (values, context) => {
      // Only the plus side depends on the flange standard. With a nominal ID of 500 mm the band is
      // 500 to 503.3 when on1647 holds and 500 to 501.5 otherwise; OD uses the same allowance.
      const plus = on1647(context) ? 3.3 : 1.5;
      return combine([
        { name: 'ID', out: tolerance(values, 'id', 'id0', plus, 0) },
        { name: 'OD', out: tolerance(values, 'od', 'od0', plus, 0) },
      ]);
    },
  },
];

/**
 * The core check takes no nominal input, because ringThickness compares against fixed limits; the
 * diameter check needs a measured and a nominal value for each of its three diameters.
 */
export const gmChecks: CheckDef[] = [
  {
    id: 'gm.core',
    label: T('Yivli metal çekirdek kalınlığı', 'Grooved metal core thickness'),
    help: T(
      'Bir conta üzerinde kalınlık farkı ≤ 0,13 mm. Kaplama tabakası her yüzde 0,46–0,56 mm.',
      'Thickness range on one gasket ≤ 0.13 mm. Covering layer 0.46–0.56 mm each side.',
    ),
    inputs: [MEASURED],
    cite: at('GM-2.2', 52),
    verified: true,
    applies: (context) => typeOf(context) === 'GM',
    evaluate: ringThickness,
  },
  {
    id: 'gm.dia',
    label: T(
      'Yivli metal conta çapları (d1 iç, d2 dış, d3 halka)',
      'Grooved metal gasket diameters (d1 ID, d2 OD, d3 ring)',
    ),
    inputs: ['d1', 'd2', 'd3'].flatMap((d) => [
      mm(d, `${d} (ölçülen)`, `${d} (measured)`),
      mm(`${d}0`, `${d} (nominal)`, `${d} (nominal)`),
    ]),
    cite: at('Tables GM-2.1-1/2/3', 54),
    verified: true,
    applies: (context) => typeOf(context) === 'GM',
    // The keys read here are built in the inputs by appending 0 to the diameter name, so d10 is
    // the nominal of d1, not a tenth diameter. Renaming one side without the other would leave
    // tolerance without its value.
    evaluate: (values, context) => {
      // Both conditions must hold for the wider inner band: NPS 36 with on1647 gets ±1.5 mm, while
      // NPS 34 with on1647, or NPS 36 without it, stays at ±0.8 mm.
      const inner = on1647(context) && npsOf(context) >= 36 ? 1.5 : 0.8;
      // Unlike the inner diameter, d2 ignores the size and widens as soon as on1647 holds; d3
      // stays at ±0.8 mm in either case.
      const outer = on1647(context) ? 1.5 : 0.8;
      return combine([
        { name: 'd1', out: tolerance(values, 'd1', 'd10', inner, inner) },
        { name: 'd2', out: tolerance(values, 'd2', 'd20', outer, outer) },
        { name: 'd3', out: tolerance(values, 'd3', 'd30', 0.8, 0.8) },
      ]);
    },
  },
];
