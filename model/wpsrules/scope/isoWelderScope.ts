// ISO 9606-1: what the test of a welder qualifies.
import type { Bilingual } from '#model/language.ts';
import { C_WELD_TYPE, T9, T10 } from '#model/qualification/iso9606/clauses.ts';
import {
  depositRange,
  filletThicknessRange,
  pipeDiameterRange,
  productTypeCoverage,
} from '#model/qualification/iso9606/lengths.ts';
import { positionsQualified } from '#model/qualification/iso9606/positions.ts';
import { inputsInMm, isoRangeLine } from './isoLengths.ts';
import {
  codeList,
  isoItems,
  type LineMaker,
  linesOf,
  type ScopeInputs,
  type ScopeLine,
  textLine,
} from './scopeLine.ts';

/**
 * Parent thickness gives a line for fillet tests only; a butt test is measured by its deposited
 * metal in the next maker. For a fillet, t = 2 mm gives "2–4 mm".
 */
const base: LineMaker = ({ t, joint, imperial }) => {
  const range = joint === 'FW' ? filletThicknessRange(t) : null;
  return range && isoRangeLine('base', range, imperial, range.citation());
};

/**
 * Note "e" on the range brings in the rule about layers. With s = 15 mm and 2 layers the range
 * stays "≥ 3 mm", but the line becomes a warning.
 */
const deposit: LineMaker = ({ s, joint, process, layers, imperial }) => {
  const range = joint === 'BW' ? depositRange(s, process) : null;
  return (
    range &&
    isoRangeLine('deposit', range, imperial, range.citation(), range.notes.includes('e') ? layersNote(layers) : {})
  );
};

/** Thick test pieces need three layers. */
function layersNote(layers: number | undefined): Partial<ScopeLine> {
  // A number of layers that wasn't entered is not held against the test: the line then just states
  // the requirement, at severity info.
  if (layers === undefined || layers >= 3)
    return {
      note: {
        tr: 's ≥ 12 mm için test parçası en az 3 katman olmalıdır (dipnot e).',
        en: 'For s ≥ 12 mm the test piece needs at least 3 layers (footnote e).',
      },
    };
  // The severity here overrides the info that textLine sets by default. The range is left as it
  // is.
  return {
    note: {
      tr: `s ≥ 12 mm için test parçası en az 3 katman olmalıdır, ${layers} katman girildi. Katman sayısını artırın.`,
      en: `For s ≥ 12 mm the test piece needs at least 3 layers, ${layers} entered. Increase the number of layers.`,
    },
    severity: 'warning',
  };
}

const PLATES = {
  tr: 'Plaka kaynakları. Sabit boru D ≥ 500 mm, döner boru D ≥ 75 mm (PA, PB, PC, PD pozisyonlarında).',
  en: 'Plate welds. Fixed pipe D ≥ 500 mm, rotating pipe D ≥ 75 mm (in PA, PB, PC, PD).',
};

/**
 * Unlike the procedure's maker, this one has no level to look at: a null range leads straight to
 * the text for plates. For a pipe, D = 100 mm gives "≥ 50 mm".
 */
const diameter: LineMaker = ({ D, imperial }) => {
  const range = pipeDiameterRange(D);
  if (range === null) return textLine('diameter', PLATES, productTypeCoverage('plate').citation());
  const table = range.citation();
  // The product type is looked up with D as well, so this citation belongs to the entered pipe and
  // can't be a constant. Both citations go into the list, which replaces the single one.
  const products = productTypeCoverage('pipe', D).citation();
  return isoRangeLine('diameter', range, imperial, table, { citations: [table, products] });
};

/**
 * Keyed by the weld that was tested, so the text under FW speaks of butt welds and the one under
 * BW of fillet welds.
 */
const OTHER_WELDS: Readonly<Record<ScopeInputs['joint'], Bilingual>> = {
  FW: { tr: 'Köşe testi alın kaynağını kapsamaz', en: 'Fillet test does not qualify butt welds' },
  BW: {
    tr: 'Alın testi köşe kaynağını kapsamaz (ek köşe test parçası gerekir)',
    en: 'Butt test does not qualify fillet welds (supplementary fillet test piece required)',
  },
};

const fillet: LineMaker = ({ joint }) => textLine('fillet', OTHER_WELDS[joint], C_WELD_TYPE);

/**
 * The joint decides which positions are known. An unknown one gets a warning that quotes it and
 * names the table searched, so a typing error doesn't simply make the line vanish: "PX" in a
 * fillet test points to Table 10.
 */
const positions: LineMaker = ({ position, joint }) => {
  if (position === '') return null;
  const qualified = positionsQualified(position, joint);
  if (qualified)
    return textLine('positions', codeList(qualified.value), qualified.citation(), { items: isoItems(qualified.value) });
  const [table, number] = joint === 'FW' ? [T10, 10] : [T9, 9];
  const unknown = {
    tr: `"${position}" Tablo ${number}'da yok. ISO 6947 test pozisyonu girin (örneğin PA, PC, PF, H-L045).`,
    en: `"${position}" is not in Table ${number}. Enter an ISO 6947 test position (for example PA, PC, PF, H-L045).`,
  };
  return textLine('positions', unknown, table, { severity: 'warning' });
};

/**
 * There are no impact or test lines for a welder. As for a procedure, the lengths are converted
 * once, before the first maker runs.
 */
export const isoWelderScope = (inputs: ScopeInputs): ScopeLine[] =>
  linesOf([base, deposit, diameter, fillet, positions], inputsInMm(inputs));
