// The range of a certificate of ISO 9606-1.
import { inBoth } from '#model/language.ts';
import type { WeldKind } from '../certificate.ts';
import { type CitedValue, isPositive } from '../citedRange.ts';
import { isoPosList } from '../codes/positionNames.ts';
import { dualProcess } from '../codes/processCodes.ts';
import { C_WELD_TYPE } from '../iso9606/clauses.ts';
import {
  backingCoverage,
  coveringCoverage,
  fillerGroupCoverage,
  layerTechnique,
  processCoverage,
  wireTypeCoverage,
} from '../iso9606/codes.ts';
import { depositRange, filletThicknessRange, pipeDiameterRange, productTypeCoverage } from '../iso9606/lengths.ts';
import { combinedPositions, normPos, positionsQualified } from '../iso9606/positions.ts';
import { BUTT_POSITIONS, FILLET_POSITIONS } from '../iso9606/tables.ts';
import {
  depositOf,
  type RangeItem,
  type RangeRule,
  rangeBy,
  rangeItem,
  rangeValue,
  type TestedWeld,
  testedRange,
} from './qualifiedRange.ts';
import { splitPositions } from './requiredPositions.ts';

const isFillet = ({ weld }: TestedWeld) => weld === 'FW';
/**
 * The supplementary piece counts only beside a butt weld. On a fillet test the mark has no effect,
 * so the rules below can ask for this first or for isFillet first with the same outcome.
 */
const hasBoth = (certificate: TestedWeld) => !isFillet(certificate) && !!certificate.supplementaryFillet;

/**
 * One process may cover several, as 135 covers 138, so the value is a list and each entry is named
 * for the text.
 */
const process: RangeRule = (certificate) => {
  const { value, citation } = processCoverage(certificate.process);
  return {
    covers: { processes: value },
    items: () => [rangeItem('process', value.map(dualProcess).join(', '), { cited: citation() })],
  };
};

const PLATE = {
  tr: 'Plaka (P); döner boru D ≥ 75 mm (PA, PB, PC, PD), sabit boru D ≥ 500 mm',
  en: 'Plate (P); rotating pipe D ≥ 75 mm (PA, PB, PC, PD), fixed pipe D ≥ 500 mm',
};
const PIPE = { tr: 'Boru (T)', en: 'Pipe (T)' };
const PIPE_AND_PLATE = { tr: 'Boru (T) ve plaka (P)', en: 'Pipe (T) and plate (P)' };

/**
 * The citation is taken out and the rest is passed on as the covers just as it comes, so what
 * productTypeCoverage returns beside the citation must be fit for that. A diameter that is
 * missing, zero or negative is passed as undefined, and a pipe test without one doesn't cover
 * plate.
 */
const product: RangeRule = ({ product, diameter }) => {
  const isPipe = product === 'T';
  const { citation, ...covers } = productTypeCoverage(
    isPipe ? 'pipe' : 'plate',
    isPositive(diameter) ? diameter : undefined,
  );
  // A plate test has a fixed text. For a pipe the text depends on whether the covers include
  // plate.
  const value = !isPipe ? PLATE : covers.plate ? PIPE_AND_PLATE : PIPE;
  return { covers, items: () => [rangeItem('product', value, { cited: citation() })] };
};

const BOTH = {
  tr: 'Alın (BW) ve köşe (FW) — ek köşe test parçasıyla',
  en: 'Butt (BW) and fillet (FW) — with supplementary fillet test',
};
const BUTT = { tr: 'Alın (BW); köşe kaynağını kapsamaz', en: 'Butt (BW); does not qualify fillet welds' };
const FILLET = { tr: 'Köşe (FW); alın kaynağını kapsamaz', en: 'Fillet (FW); does not qualify butt welds' };

/**
 * The weld types are given only where the supplementary piece adds fillets. In the other two cases
 * the rule leaves them out and gives just the text.
 */
const weldType: RangeRule = (certificate) => {
  const both = hasBoth(certificate);
  const value = both ? BOTH : isFillet(certificate) ? FILLET : BUTT;
  return {
    covers: both ? { weldTypes: ['BW', 'FW'] } : {},
    items: () => [rangeItem('weld', value, { cited: C_WELD_TYPE })],
  };
};

/**
 * Two thicknesses are at work: that of the material, t, decides for fillets, and that of the
 * deposit, s, for butt welds. Mixing them up would give a plausible but wrong range.
 */
const thickness: RangeRule = (certificate) => {
  const { thickness, process } = certificate;
  const ofMaterial = filletThicknessRange(thickness);
  if (isFillet(certificate))
    return {
      covers: { filletThickness: ofMaterial },
      items: () => [
        rangeItem('thickness', testedRange(ofMaterial, 't', thickness), {
          label: { tr: 'Malzeme kalınlığı t', en: 'Material thickness t' },
          cited: ofMaterial?.citation(),
        }),
      ],
    };
  // With a deposit of 10 mm the tests get 3 to 20 mm: 20 is covered, 20.01 is not.
  const s = depositOf(certificate);
  const deposited = depositRange(s, process);
  // The supplementary piece covers fillets even if the material thickness gives no range; then 3
  // mm and over is taken and nothing is cited. Without the piece it is null, and the item below is
  // left out.
  const fillet = hasBoth(certificate) ? (ofMaterial ?? { min: 3 }) : null;
  return {
    covers: { grooveThickness: deposited, filletThickness: fillet },
    items: () => [
      rangeItem('thickness', testedRange(deposited, 's', s), {
        label: { tr: 'Yığılan metal kalınlığı s', en: 'Deposited thickness s' },
        cited: deposited?.citation(),
      }),
      ...(fillet ? [rangeItem('fillet', rangeValue(fillet), { cited: ofMaterial?.citation() })] : []),
    ],
  };
};

/**
 * A plate test adds nothing here: its limits for pipes are in the text of product. A pipe without
 * a usable diameter gives a null range, which is reported as not recorded and not as covering
 * everything.
 */
const diameter: RangeRule = ({ product, diameter: D }) => {
  if (product !== 'T') return { items: () => [] };
  const range = pipeDiameterRange(D);
  return {
    covers: { pipeDiameter: range },
    items: () => [rangeItem('diameter', testedRange(range, 'D', D), { cited: range?.citation() })],
  };
};

/** What a table doesn't know covers only itself, and no clause says so. */
type Codes = Pick<CitedValue, 'value'> & Partial<CitedValue>;

/**
 * The citation is called only if there is one, so codes that no table knows are listed without a
 * clause.
 */
const codesItem = (key: RangeItem['key'], { value, citation }: Codes): RangeItem =>
  rangeItem(key, value.join(', '), { cited: citation?.() });

/**
 * Nothing tested gives an empty list. Several positions are looked up together, since a
 * combination has a rule of its own. A single one is looked up in the table, PF giving PA and PF;
 * if it is not there, it covers only itself, in its normal spelling.
 */
function positionsOf(tested: readonly string[], weld: WeldKind): Codes {
  const [first] = tested;
  if (first === undefined) return { value: [] };
  return tested.length > 1
    ? combinedPositions(tested, weld)
    : (positionsQualified(first, weld) ?? { value: [normPos(first)] });
}

/**
 * Unlike codesItem it needs the language, because isoPosList writes the positions differently in
 * each.
 */
const positionsItem = (key: RangeItem['key'], { value, citation }: Codes): RangeItem =>
  rangeItem(
    key,
    inBoth((lang) => isoPosList(value, lang)),
    { cited: citation?.() },
  );

const FILLET_NOTE = {
  tr: 'Köşe pozisyonları ek köşe test parçasının aynı pozisyonda kaynatıldığı varsayımıyla Tablo 10’dan hesaplanmıştır.',
  en: 'Fillet positions assume the supplementary fillet test was welded in the same position (Table 10).',
};
const INCLINED_NOTE = {
  tr: 'Tablo 10’da 45° eğik boru için satır yoktur; ek köşe test parçası PB pozisyonunda kaynatılmış sayılmıştır.',
  en: 'Table 10 has no row for 45° inclined pipe; the supplementary fillet test counts as welded in PB.',
};

/** H-L045 and J-L045: butt welds only. */
const isInclined = (position: string) =>
  BUTT_POSITIONS.has(normPos(position)) && !FILLET_POSITIONS.has(normPos(position));

/**
 * The position field may hold several positions, so it is split first. Each list is then worked
 * out for its own weld kind, as the same position can cover different ones for butt and fillet
 * welds.
 */
const positions: RangeRule = (certificate) => {
  const tested = splitPositions(certificate.position);
  if (isFillet(certificate)) {
    const fillets = positionsOf(tested, 'FW');
    return { covers: { filletPositions: fillets.value }, items: () => [positionsItem('positions', fillets)] };
  }
  const grooves = positionsOf(tested, 'BW');
  if (!hasBoth(certificate))
    return { covers: { groovePositions: grooves.value }, items: () => [positionsItem('positions', grooves)] };
  // An inclined position has no row for fillets, so it is replaced by PB before the lookup. The
  // set removes doubles: H-L045 together with PB leaves one PB, which is then looked up as a
  // single test and not as a combination.
  const ofPiece = new Set(tested.map((position) => (isInclined(position) ? 'PB' : position)));
  const fillets = positionsOf([...ofPiece], 'FW');
  // One inclined position among those tested is enough for the note on PB; otherwise the note says
  // that the same position was assumed.
  return {
    covers: { groovePositions: grooves.value, filletPositions: fillets.value },
    items: () => [positionsItem('positions', grooves), positionsItem('filletPositions', fillets)],
    notes: [tested.some(isInclined) ? INCLINED_NOTE : FILLET_NOTE],
  };
};

/**
 * Written in capitals before the lookup, so fm1 finds FM1. A group without a table entry covers
 * itself alone, and a blank one gives neither item nor covers.
 */
const fillerGroup: RangeRule = ({ fillerGroup }) => {
  const group = fillerGroup?.trim().toUpperCase();
  if (!group) return { items: () => [] };
  const codes = fillerGroupCoverage(group) ?? { value: [group] };
  return { covers: { fillerGroups: codes.value }, items: () => [codesItem('filler', codes)] };
};

/**
 * Covered electrodes and wires have tables of their own. The pattern takes in 114, 125 and 131 to
 * 138; for another process, such as 141, there is no table and the result is null.
 */
function fillerTypeCoverage(process: string, type: string): CitedValue | null {
  if (process === '111') return coveringCoverage(type);
  return /^(114|125|13[1-8])$/.test(process) ? wireTypeCoverage(type) : null;
}

/**
 * Where no table applies the covers are null, though the type is still shown as written. This
 * differs from fillerGroup, where an unknown value covers itself. The process is trimmed because
 * the lookup compares it whole.
 */
const fillerType: RangeRule = ({ process, fillerType: type }) => {
  if (!type?.trim()) return { items: () => [] };
  const found = fillerTypeCoverage(process.trim(), type);
  return {
    covers: { fillerTypes: found?.value ?? null },
    items: () => [codesItem('fillerType', found ?? { value: [type] })],
  };
};

/**
 * Backing is left out for fillet tests. For a butt weld a known code can cover more than itself,
 * bs covering ss mb as well; an unknown one covers only itself.
 */
const backing: RangeRule = (certificate) => {
  const code = certificate.backing?.trim();
  if (!code || isFillet(certificate)) return { items: () => [] };
  const codes = backingCoverage(code) ?? { value: [code] };
  return { covers: { backing: codes.value }, items: () => [codesItem('backing', codes)] };
};

/**
 * For the reader only, and only on fillet tests: no covers are given, so the layer technique takes
 * no part in what these covers decide.
 */
const layers: RangeRule = (certificate) => ({
  items: () =>
    certificate.layerTechnique && isFillet(certificate)
      ? [codesItem('layers', layerTechnique(certificate.layerTechnique))]
      : [],
});

/**
 * Each rule is skipped in effect by returning no items when it doesn't apply, so one list serves
 * plate and pipe, butt and fillet.
 */
export const isoRange = rangeBy(
  'ISO',
  process,
  product,
  weldType,
  thickness,
  diameter,
  positions,
  fillerGroup,
  fillerType,
  backing,
  layers,
);
