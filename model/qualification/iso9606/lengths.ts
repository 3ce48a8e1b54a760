// ISO 9606-1: the thicknesses, pipe diameters and products that a test covers. Lengths are in mm.
import { type Citation, workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import { type Cited, type CitedRange, isPositive, tableRow } from '../citedRange.ts';
import { rangeText } from '../rangeText.ts';
import { C_PRODUCT, T6, T7, T8 } from './clauses.ts';

interface Row {
  label: string;
  /** The row's rule, where the label doesn't say it all. */
  rule?: Bilingual;
  min: number;
  max?: number;
  notes?: readonly string[];
}

const applied =
  (table: Citation, symbol: string, what: Bilingual) =>
  (tested: number, { label, rule, min, max, notes = [] }: Row, ...remarks: Bilingual[]): CitedRange => ({
    min,
    max,
    notes,
    citation: () => {
      const row = tableRow(label);
      return workedCitation(
        table,
        inBoth((lang) => row[lang] + (rule ? ` (${rule[lang]})` : '')),
        inBoth((lang) => {
          const [length, range] = [numText(tested, lang), rangeText(min, max, 'mm', lang)];
          return lang === 'tr'
            ? `${symbol} = ${length} mm için ${what.tr} kapsamı ${range}`
            : `For ${symbol} = ${length} mm the ${what.en} range is ${range}`;
        }),
        ...remarks,
      );
    },
  });

const deposited = applied(T6, 's', { tr: 'yığılan metal kalınlık', en: 'deposited thickness' });
const outside = applied(T7, 'D', { tr: 'dış çap', en: 'outside diameter' });
const ofMaterial = applied(T8, 't', { tr: 'malzeme kalınlık', en: 'material thickness' });

const LAYERS = {
  tr: 'Test parçası en az 3 katman olmalıdır (dipnot e)',
  en: 'The test piece shall have at least 3 layers (footnote e)',
};

/** The range of a butt weld test, by the thickness that was deposited in it. */
export function depositRange(s: number | undefined, process = ''): CitedRange | null {
  if (!isPositive(s)) return null;
  if (s >= 12) {
    const rule = { tr: '3 mm ve üzeri', en: '3 mm and over' };
    return deposited(s, { label: 's ≥ 12', rule, min: 3, notes: ['e', 'f'] }, LAYERS);
  }
  const isThin = s < 3;
  const label = isThin ? 's < 3' : '3 ≤ s < 12';
  const min = Math.min(s, 3);
  if (process.trim() === '311') {
    const from = isThin ? 's' : '3 mm';
    const rule = { tr: `oksi-asetilen (311): ${from} – 1,5s`, en: `oxyacetylene (311): ${from} – 1.5s` };
    return deposited(s, { label, rule, min, max: 1.5 * s, notes: [isThin ? 'c' : 'd'] });
  }
  const rule = isThin
    ? { tr: 's ile 3 mm veya 2s (büyük olan) arası', en: 's to 3 mm or 2s, whichever is greater' }
    : { tr: '3 mm – 2s', en: '3 mm – 2s' };
  return deposited(s, { label, rule, min, max: Math.max(3, 2 * s) });
}

/** Outside diameters, by that of the test pipe. */
export function pipeDiameterRange(D: number | undefined): CitedRange | null {
  if (!isPositive(D)) return null;
  if (D <= 25) return outside(D, { label: 'D ≤ 25', rule: { tr: 'D – 2D', en: 'D – 2D' }, min: D, max: 2 * D });
  const rule = { tr: '0,5D ve üzeri, en az 25 mm', en: '0.5D and over, at least 25 mm' };
  return outside(D, { label: 'D > 25', rule, min: Math.max(25, D / 2) });
}

/** The range of a fillet weld test, by the thickness of its material. */
export function filletThicknessRange(t: number | undefined): CitedRange | null {
  if (!isPositive(t)) return null;
  if (t >= 3) return ofMaterial(t, { label: 't ≥ 3', min: 3 });
  const rule = { tr: 't ile 3 mm veya 2t, büyük olan, arası', en: 't to 3 mm or 2t, whichever is greater' };
  return ofMaterial(t, { label: 't < 3', rule, min: t, max: Math.max(3, 2 * t) });
}

export interface ProductCoverage extends Cited {
  plate: boolean;
  /** The smallest pipes that a plate test covers, by outside diameter: fixed ones … */
  fixedPipeMinD: number | null;
  /** … and rotating ones in PA, PB, PC and PD. */
  rotatingPipeMinD: number | null;
}

/** In these positions a pipe is turned while it is welded. */
const ROTATING = ['PA', 'PB', 'PC', 'PD'];

/** Whether all these codes of ISO 6947 are positions of a rotating pipe. */
export const isRotating = (positions: readonly string[]): boolean =>
  positions.every((position) => ROTATING.includes(position));

export function productTypeCoverage(testOn: 'plate' | 'pipe', D?: number): ProductCoverage {
  if (testOn === 'plate')
    return {
      plate: true,
      fixedPipeMinD: 500,
      rotatingPipeMinD: 75,
      citation: () =>
        workedCitation(
          C_PRODUCT,
          { tr: 'Plaka testi', en: 'Plate test' },
          {
            tr: 'Sabit boru D ≥ 500 mm için kapsanır (madde 5.3 b)',
            en: 'Fixed pipe is qualified for D ≥ 500 mm (clause 5.3 b)',
          },
          {
            tr: 'Döner boru PA, PB, PC ve PD pozisyonlarında D ≥ 75 mm için kapsanır (madde 5.3 c)',
            en: 'Rotating pipe in positions PA, PB, PC and PD is qualified for D ≥ 75 mm (clause 5.3 c)',
          },
        ),
    };
  const plate = D !== undefined && D > 25;
  return {
    plate,
    fixedPipeMinD: null,
    rotatingPipeMinD: null,
    citation: () => {
      const { tr, en } = inBoth((lang) => (D === undefined ? '?' : `${numText(D, lang)} mm`));
      return workedCitation(
        C_PRODUCT,
        { tr: `Boru testi, D = ${tr}`, en: `Pipe test, D = ${en}` },
        {
          tr: `Boru testi plakayı yalnızca D > 25 mm ise kapsar (madde 5.3 a): plaka kaynakları ${plate ? 'kapsanır' : 'kapsanmaz'}`,
          en: `A pipe test covers plate only if D > 25 mm (clause 5.3 a): plate welds are ${plate ? 'covered' : 'not covered'}`,
        },
      );
    },
  };
}
