// ASME IX: what a welder's test covers. Lengths are in mm or in inches, those that come back too.
import { workedCitation } from '#model/citation.ts';
import { type Cited, type CitedRange, isPositive, type LengthRange, tableRow } from '../citedRange.ts';
import { QW452_1B, QW452_3, QW452_4, QW452_5 } from './clauses.ts';
import { lengthsIn, quantity, span } from './lengths.ts';

/** Deposited weld metal, by the thickness and the number of layers in the test weld. */
export function qw452WeldMetal(t: number | undefined, layers = 0, imperial = false): CitedRange | null {
  if (!isPositive(t)) return null;
  if (t >= lengthsIn(imperial).i12 && layers >= 3)
    return {
      min: 0,
      max: undefined,
      notes: ['3 layers'],
      citation: () => {
        const tested = quantity(t, imperial);
        return workedCitation(
          QW452_1B,
          tableRow('kaynatılacak en büyük kalınlık', 'maximum to be welded'),
          {
            tr: `t = ${tested.tr} değeri 1/2 in. (13 mm) veya daha fazla, katman sayısı ${layers} (en az 3)`,
            en: `t = ${tested.en} is 1/2 in. (13 mm) or more and the number of layers is ${layers} (at least 3)`,
          },
          {
            tr: 'Bu yüzden yığılan metal kalınlığı sınırsız',
            en: 'The deposited metal thickness is therefore unlimited',
          },
        );
      },
    };
  const max = 2 * t;
  return {
    min: 0,
    max,
    notes: [],
    citation: () => {
      const [tested, most] = [quantity(t, imperial), quantity(max, imperial)];
      return workedCitation(QW452_1B, tableRow('tümü: 2t', 'all: 2t'), {
        tr: `t = ${tested.tr} için yığılan metal kalınlığı en fazla ${most.tr}`,
        en: `For t = ${tested.en} the deposited metal thickness is at most ${most.en}`,
      });
    },
  };
}

/** Outside diameters, by that of the pipe in a groove weld test. */
export function qw452Diameter(D: number | undefined, imperial = false): CitedRange | null {
  if (!isPositive(D)) return null;
  const { i1, i278 } = lengthsIn(imperial);
  let [min, row] = [i278, '> 2 7/8 in. (73 mm)'];
  if (D <= i278) [min, row] = [i1, '1 – 2 7/8 in. (25 – 73 mm)'];
  if (D < i1) [min, row] = [D, '< 1 in. (25 mm)'];
  return {
    min,
    max: undefined,
    notes: [],
    citation: () => {
      const [tested, least] = [quantity(D, imperial), quantity(min, imperial)];
      return workedCitation(QW452_3, tableRow(row), {
        tr: `D = ${tested.tr} için çap kapsamı ${least.tr} ve üzeri, üst sınır yok`,
        en: `For D = ${tested.en} the diameter range is ${least.en} and over, no upper limit`,
      });
    },
  };
}

/** Outside diameters, by that of the pipe in a fillet weld test. Only for pipes under 2 7/8 in. (73 mm). */
export function qw452SmallFilletDiameter(D: number | undefined, imperial = false): CitedRange | null {
  const { i1, i278 } = lengthsIn(imperial);
  if (!isPositive(D) || D >= i278) return null;
  const [min, row] = D < i1 ? [D, '< 1 in. (25 mm)'] : [i1, '1 – < 2 7/8 in. (25 – 73 mm)'];
  return {
    min,
    max: undefined,
    notes: [],
    citation: () => {
      const [tested, least] = [quantity(D, imperial), quantity(min, imperial)];
      return workedCitation(
        QW452_4,
        tableRow(row),
        {
          tr: `D = ${tested.tr} için çap kapsamı ${least.tr} ve üzeri`,
          en: `For D = ${tested.en} the diameter range is ${least.en} and over`,
        },
        { tr: 'Kalınlık kapsamı tüm kalınlıklardır', en: 'All thicknesses are qualified' },
      );
    },
  };
}

export interface FilletTestCoverage extends Cited {
  baseThickness: LengthRange;
  /** None: all fillet sizes. */
  maxFilletSize: number | undefined;
  /** Outside. */
  minDiameter: number;
}

const DIAMETERS = {
  tr: 'Dış çap kapsamı 2 7/8 in. (73 mm) ve üzeri',
  en: 'The outside diameter range is 2 7/8 in. (73 mm) and over',
};

/** What a fillet weld test covers, by the thickness of its plate. */
export function qw452Fillet(T: number | undefined, imperial = false): FilletTestCoverage | null {
  if (!isPositive(T)) return null;
  const { i316, i278 } = lengthsIn(imperial);
  if (T >= i316)
    return {
      baseThickness: { min: 0, max: undefined },
      maxFilletSize: undefined,
      minDiameter: i278,
      citation: () => {
        const tested = quantity(T, imperial);
        return workedCitation(
          QW452_5,
          tableRow('T ≥ 3/16 in. (5 mm)'),
          {
            tr: `T = ${tested.tr} için tüm esas metal kalınlıkları ve köşe boyutları kapsanır`,
            en: `For T = ${tested.en} all base metal thicknesses and fillet sizes are qualified`,
          },
          DIAMETERS,
        );
      },
    };
  return {
    baseThickness: { min: T, max: 2 * T },
    maxFilletSize: T,
    minDiameter: i278,
    citation: () => {
      const [tested, range] = [quantity(T, imperial), span(T, 2 * T, imperial)];
      return workedCitation(
        QW452_5,
        tableRow('T < 3/16 in. (5 mm)'),
        {
          tr: `T = ${tested.tr} için esas metal kalınlık kapsamı ${range.tr}, en büyük köşe boyutu ${tested.tr}`,
          en: `For T = ${tested.en} the base metal thickness range is ${range.en}, maximum fillet size ${tested.en}`,
        },
        DIAMETERS,
      );
    },
  };
}
