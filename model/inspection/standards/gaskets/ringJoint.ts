// ASME B16.20: ring-joint gaskets of the types R, RX and BX.
import { byHand } from '../../check/byHand.ts';
import { byId } from '../../check/cells.ts';
import { deg, mm, num, T } from '../../check/inputs.ts';
import { atMost, between, combine, tolerance } from '../../check/limits.ts';
import { inc } from '../../check/missing.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { at, isRJ, typeOf } from './b1620Context.ts';
import { RJ_HARDNESS } from './b1620Materials.ts';

/**
 * The measured HB and HRB come from the inspector's values, while the ring material comes from the
 * context and selects the row that holds both maxima.
 */
function hardness({ hb, hrb }: Values, { rjmat }: Values): CheckOutcome {
  const ring = byId(RJ_HARDNESS, rjmat);
  // Without a known material there is no maximum to compare with, so the check stays incomplete
  // and asks for the material even if a hardness was entered.
  if (!ring) return inc(T('Halka malzemesini seçin.', 'Select the ring material.'));
  const out = combine([
    { name: 'HB', out: atMost(hb, ring.hb, { unit: 'HB' }) },
    { name: 'HRB', out: atMost(hrb, ring.hrb, { unit: 'HRB' }) },
  ]);
  // The detail is written after the spread, so the material name and mark replace any detail that
  // combine returned, while its other fields survive.
  return { ...out, detail: T(`${ring.name} (işaret ${ring.id})`, `${ring.name} (mark ${ring.id})`) };
}

/** Only the dimensions that the type has are judged. */
export function rjDims(context: Values, values: Values): CheckOutcome {
  // This function takes the context first and the values second, the reverse of what evaluate
  // receives. Both are of type Values, so the compiler would not catch a swap.
  const type = typeOf(context);
  // Type R may deviate both ways and the others only upwards: with a nominal A of 11.0 mm, R
  // accepts 10.8 to 11.2 and RX or BX 11.0 to 11.2.
  const width = { name: 'A', out: tolerance(values, 'a', 'a0', 0.2, type === 'R' ? 0.2 : 0) };
  // These helpers fix the value keys and part names, leaving only the tolerances to the branches
  // below. As they are functions, a dimension is evaluated only in the branch that calls it.
  const height = (plus: number, minus: number) => ({ name: 'H', out: tolerance(values, 'h', 'h0', plus, minus) });
  const outside = (plus: number, minus: number) => ({ name: 'OD', out: tolerance(values, 'od', 'od0', plus, minus) });
  // The angle has no nominal input; its limits are centred on 23, so an offset of 0.25 gives
  // 22.75° to 23.25° and 0.5 gives 22.5° to 23.5°.
  const angle = (off: number) => ({ name: '23°', out: between(values.ang, 23 - off, 23 + off, '°') });
  // The outside diameter runs in opposite directions for the two types: BX may only be smaller
  // than nominal, by up to 0.15 mm, and RX on the next line only larger, by up to 0.51 mm.
  if (type === 'BX') return combine([width, height(0.2, 0), outside(0, 0.15), angle(0.25)]);
  if (type === 'RX') return combine([width, height(0.2, 0), outside(0.51, 0), angle(0.5)]);
  // Any type other than BX and RX reaches this line, which judges the pitch diameter P instead of
  // OD and allows the widest height band, +1.3 / −0.5 mm.
  return combine([width, height(1.3, 0.5), { name: 'P', out: tolerance(values, 'p', 'p0', 0.18, 0.18) }, angle(0.5)]);
}

/**
 * These entries carry no applies of their own; the export at the end of the file adds it, so a new
 * check placed here is restricted to ring joints without further work.
 */
const checks: CheckDef[] = [
  {
    id: 'rj.hard',
    label: T('Halka sertliği', 'Ring hardness'),
    help: T(
      'Conta, karşı flanştan yumuşak olmalı (tavsiye).',
      'The gasket should be softer than the mating flanges (recommended).',
    ),
    inputs: [
      num('HB')('hb', 'Sertlik HB', 'Hardness HB', { optional: true }),
      num('HRB')('hrb', 'Sertlik HRB', 'Hardness HRB', { optional: true }),
    ],
    cite: at('Table RJ-3.2-1', 16),
    verified: true,
    figures: ['b1620-table-rj-3-2-1'],
    evaluate: hardness,
  },
  {
    id: 'rj.dims',
    label: T('Halka ölçüleri (tip R / RX / BX)', 'Ring dimensions (type R / RX / BX)'),
    help: T(
      'Yalnız ölçtüğünüz boyutları girin. R: A genişlik, H yükseklik, P ortalama hatve çapı. RX/BX: A, H, OD.',
      'Enter only the dimensions you measure. R: width A, height H, average pitch dia. P. RX/BX: A, H, OD.',
    ),
    inputs: [
      mm('a', 'A genişlik (ölçülen)', 'Width A (measured)'),
      mm('a0', 'A (nominal)', 'A (nominal)'),
      mm('h', 'H yükseklik (ölçülen)', 'Height H (measured)'),
      mm('h0', 'H (nominal)', 'H (nominal)'),
      mm('p', 'P hatve çapı (ölçülen, R)', 'Pitch dia. P (measured, R)'),
      mm('p0', 'P (nominal)', 'P (nominal)'),
      mm('od', 'OD (ölçülen, RX/BX)', 'OD (measured, RX/BX)'),
      mm('od0', 'OD (nominal)', 'OD (nominal)'),
      deg('ang', 'Açı', 'Angle'),
    ],
    cite: at('Tables RJ-5-1 / RJ-5-3 / RJ-5-5', 19),
    verified: true,
    // The arguments are swapped on purpose, since rjDims expects the context first.
    evaluate: (values, context) => rjDims(context, values),
  },
  {
    id: 'rj.finish',
    label: T('Sızdırmazlık yüzeyi pürüzlülüğü (Ra)', 'Sealing surface finish (Ra)'),
    inputs: [num('µm')('ra', 'Ra', 'Ra')],
    cite: at('RJ-6', 15),
    verified: true,
    // BX rings have half the roughness limit of the others: an Ra of 1.2 µm passes for R and RX
    // but fails for BX.
    evaluate: ({ ra }, context) => atMost(ra, typeOf(context) === 'BX' ? 0.8 : 1.6, { unit: 'µm' }),
  },
  byHand('rj.mark', T('İşaretleme (dış yüzeyde)', 'Marking (outer surface)'), at('RJ-4, Table RJ-4-1', 15), {
    figures: ['b1620-table-rj-4-1'],
    help: T(
      'Üretici, R / RX / BX önekiyle halka numarası, malzeme işareti ve "ASME B16.20". İşaretleme contaya zarar vermemeli.',
      'Manufacturer, ring number with its R, RX or BX prefix, material mark and "ASME B16.20". The marking must not damage the gasket.',
    ),
  }),
];

/**
 * Since applies comes after the spread, isRJ replaces any applies that a single check might set. A
 * narrower condition written in the list above would therefore be lost.
 */
export const rjChecks = checks.map((check): CheckDef => ({ ...check, applies: isRJ }));
