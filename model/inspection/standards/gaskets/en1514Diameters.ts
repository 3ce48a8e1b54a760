// EN 1514-2, Table 1: the diameters and widths of a spiral wound gasket's parts.
import { type Bilingual, inBoth } from '#model/language.ts';
import { n } from '#model/typedNumber.ts';
import { type Cell, cellIn, rowFor, UNKNOWN, unknownLimit } from '../../check/cells.ts';
import { dnOf, needDn } from '../../check/dn.ts';
import { T } from '../../check/inputs.ts';
import { combine, type Part } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { notInTable } from '../../check/missing.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { typeCode } from './en1514Context.ts';
import { d4Column, EN1514_2_T1, type SpiralColumn, T1_DOUBT } from './en1514SpiralTables.ts';

/**
 * These pressures have their own columns for bD and d3 in Table 1; the other diameters are read
 * from the same columns at any PN.
 */
export const HIGH_PRESSURES = ['63', '100', '160'];
export const isHighPressure = ({ pn = '' }: Values) => HIGH_PRESSURES.includes(pn);

/** Nothing for a cell without a value. */
function minimum(name: string, value: string | undefined, cell: Cell): Part[] {
  // An empty cell adds no part at all, so it can't hold up the verdict. An unknown cell does add
  // one, which matters once that part has been measured.
  if (cell === null) return [];
  return [{ name, out: cell === UNKNOWN ? unknownLimit(value) : atLeast(value, cell) }];
}

/** Minima judge; for d1 and d4 the standard gives only the nominal value. */
export function componentDiameters(values: Values, context: Values): CheckOutcome {
  const missing = needDn(context);
  if (missing) return missing;
  const dn = dnOf(context);
  if (!rowFor(EN1514_2_T1.rows, dn)) return notInTable(T(`DN ${dn} Tablo 1’de yok.`, `DN ${dn} not in Table 1.`));

  const pn = context.pn || '—';
  const cell = (column: SpiralColumn) => cellIn(EN1514_2_T1, dn, column);
  const isHigh = isHighPressure(context);
  const width = cell(isHigh ? 'bD high' : 'bD');
  const d4 = d4Column(pn);
  // Null covers both cases, a PN without a d4 column and an empty cell, and both lead to the same
  // note.
  const guideRing = d4 ? cell(d4) : null;
  // A CO gasket has no inner ring, so bIR is left out. The nominal d4 can't judge; it joins only
  // when its value is unknown, to send a measured d4 to the standard.
  const out = combine([
    ...(typeCode(context) === 'CO' ? [] : minimum('bIR', values.bir, cell('bIR'))),
    ...minimum('d2', values.d2, cell('d2')),
    ...minimum('bD', values.bd, width),
    ...minimum('d3', values.d3, cell(isHigh ? 'd3 high' : 'd3')),
    ...(guideRing === UNKNOWN ? [{ name: 'd4', out: unknownLimit(values.d4, '=') }] : []),
  ]);

  // Only the d4 column of the selected PN counts, so a doubtful d4 of another PN raises no
  // warning.
  const isDoubtful = T1_DOUBT.some(([size, column]) => size === dn && (column === 'bIR' || column === d4));
  const notes: Bilingual[] = [
    inBoth(() => `d1 nominal ${cell('d1') ?? '—'} mm`),
    guideRing === null
      ? T(`d4: PN ${pn} için tabloda değer yok`, `d4: no table value for PN ${pn}`)
      : inBoth(() => `d4 nominal ${guideRing} mm (PN ${pn})`),
    ...(isHigh && width === null ? [T('Bu DN için PN 63–160 değeri yok', 'No PN 63–160 value for this DN')] : []),
    ...(isDoubtful
      ? [
          T(
            'Şüpheli hücre: basılı tabloda sıra bozuluyor (görüntü ve metin aynı)',
            'Doubtful cell: printed sequence breaks (image and text agree)',
          ),
        ]
      : []),
  ];
  // What the parts report comes first, then the nominal values and warnings: "Out of limit: bIR ·
  // d1 nominal 18 mm · …".
  const detail = inBoth((lang) =>
    [...(out.detail ? [out.detail] : []), ...notes].map((note) => note[lang]).join(' · '),
  );
  // For d1 and d4 there is no tolerance: the inspector compares them with the nominal value.
  const isCompared = !Number.isNaN(n(values.d1)) || !Number.isNaN(n(values.d4));
  // With only d1 or d4 entered no minimum has been judged, yet the inspector did measure: d1 = 18
  // at DN 10 gives 'manual' instead of 'incomplete'. Other verdicts, 'nok' above all, stay as they
  // are.
  return { ...out, verdict: out.verdict === 'incomplete' && isCompared ? 'manual' : out.verdict, detail };
}
