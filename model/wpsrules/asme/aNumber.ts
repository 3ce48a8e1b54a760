// ASME IX, Table QW-442: the weld metal analysis group (A-Number) that the name of a ferrous filler stands for.
import { workedCitation } from '#model/citation.ts';
import { A_BY_ALLOY_SUFFIX, A_BY_ARC_WIRE, A_BY_STAINLESS, A_NUMBERS } from '#model/materials/aNumbers.ts';
import { oncePerText } from '#model/perRecord.ts';
import { QW404_5, QW442 } from '#model/qualification/asme/clauses.ts';
import { readSteelElectrode } from '#model/qualification/asme/coveredElectrode.ts';
import { FLUX } from '#model/qualification/asme/fillerSpecifications.ts';
import { fNumber, normCls } from '#model/qualification/asme/fNumber.ts';
import type { Cited } from '#model/qualification/citedRange.ts';

export interface ANumberMatch extends Cited {
  a: number;
  /** What it was read from: "308L", "-B2", "EM12K", "C-Mn". */
  basis: string;
}
type Found = Pick<ANumberMatch, 'a' | 'basis'>;

const MILD_STEEL: Found = { a: 1, basis: 'C-Mn' };
const named = (numbers: Readonly<Record<string, number>>, name: string, basis = name): Found | undefined => {
  const a = numbers[name];
  return a === undefined ? undefined : { a, basis };
};

const STAINLESS = /^(?:E[RCQ]?|R)(\d{3,4}[A-Z]*?)(?:-(?:15|16|17|26)|T\d-\d)?$/;
const WIRE = /^(?:ER\d{2,3}S|E\d{2,3}C|E\d{1,2}[01]T\d{0,2})-([A-Z0-9]+)$/;
const MILD_STEEL_WIRE = /^(?:ER70S|E70C|E\d[01]T\d{0,2})-\d/;
/** After the alloy come shielding gas, toughness and hydrogen: "NI1" in NI1MJH4. */
const ALLOY_OF_WIRE = /^(?!G)([A-Z]{1,2}\d{0,2}L?)(?:[CMJ]|H\d+)*$/;
const ARC_WIRE = RegExp(`^(?:${FLUX})?(E[A-Z]{1,2}\\d{1,2}[A-Z]?)(?:-|$)`);

function find(name: string): Found | undefined {
  const stainless = named(A_BY_STAINLESS, STAINLESS.exec(name)?.[1] ?? '');
  if (stainless) return stainless;

  const electrode = readSteelElectrode(name);
  if (electrode) {
    const { strength, type, m, alloy } = electrode;
    if (alloy !== undefined) return named(A_BY_ALLOY_SUFFIX, alloy, `-${alloy}`);
    if (m !== '' && strength >= 90) return { a: 12, basis: `E${strength}${type}${m}` };
    return strength <= 70 ? MILD_STEEL : undefined;
  }

  const suffix = WIRE.exec(name)?.[1];
  if (suffix !== undefined) {
    const alloy = ALLOY_OF_WIRE.exec(suffix)?.[1] ?? '';
    return named(A_BY_ALLOY_SUFFIX, alloy, `-${alloy}`) ?? (MILD_STEEL_WIRE.test(name) ? MILD_STEEL : undefined);
  }

  const wire = ARC_WIRE.exec(name)?.[1] ?? '';
  if (/^E[LM]\d/.test(wire)) return { a: 1, basis: wire };
  return named(A_BY_ARC_WIRE, wire) ?? (/^R(45|60|65)$/.test(name) ? { a: 1, basis: 'SFA-5.2' } : undefined);
}

/** None for other metals and for classifications that leave the analysis open ("E8018-G"). */
export const aNumberByClassification = oncePerText((classification): ANumberMatch | null => {
  const name = normCls(classification);
  if ((fNumber(name)?.f ?? 0) > 6) return null;
  // "E71T-1C/1M" is one wire under two gases; two fillers with different analyses stay open.
  const [found, ...others] = name.split('/').flatMap((part) => find(part) ?? []);
  if (found === undefined || others.some(({ a }) => a !== found.a)) return null;
  const { a, basis } = found;
  return {
    a,
    basis,
    citation: () => {
      const group = A_NUMBERS.find((row) => row.a === a);
      return workedCitation(
        QW442,
        { tr: `A-No ${a} (${group?.tr}) satırı`, en: `A-No. ${a} (${group?.name}) row` },
        {
          tr: `${name} sınıfının nominal bileşimi (${basis}) kaynak metali analiz grubu (A-No) ${a} ile eşleşir`,
          en: `The nominal composition of ${name} (${basis}) corresponds to weld metal analysis group (A-No.) ${a}`,
        },
        {
          tr: "Kesin A-No, QW-404.5'e göre kaynak metali analizinden belirlenir",
          en: 'Per QW-404.5 the definitive A-No. is determined from the weld metal analysis',
        },
      );
    },
  };
});

export interface ANumberCoverage extends Cited {
  covered: boolean;
}

/** Whether a procedure that was qualified with one A-Number may be welded with another. */
export function aNumberCovers(qualified: number, production: number): ANumberCoverage {
  const same = qualified === production;
  const swapped = !same && [1, 2].includes(qualified) && [1, 2].includes(production);
  const covered = same || swapped;
  return {
    covered,
    citation: () =>
      workedCitation(
        QW404_5,
        {
          tr: 'kaynak metali analiz grubu (A-No) değişimi',
          en: 'change of weld metal analysis group (A-No.)',
        },
        {
          tr: `Yeterlilik A-No ${qualified}, üretim A-No ${production}: ${covered ? 'kapsanır' : 'yeni yeterlilik gerekir'}`,
          en: `Qualified A-No. ${qualified}, production A-No. ${production}: ${covered ? 'covered' : 'requalification required'}`,
        },
        ...(swapped
          ? [{ tr: 'A-No 1 ile A-No 2 birbirini kapsar', en: 'A-No. 1 and A-No. 2 qualify each other' }]
          : []),
      ),
  };
}
