// ISO 15614-1: what the test of a procedure qualifies.
import { withDetail } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { isPositive } from '#model/qualification/citedRange.ts';
import { C_DIAMETER, C_JOINT_TYPE, T8 } from '../iso15614/clauses.ts';
import { positionsQualified } from '../iso15614/conditions.ts';
import { requiredTests } from '../iso15614/tests.ts';
import {
  buttRange,
  buttRangeNone,
  depositedMax,
  diameterRange,
  filletRange,
  level1ImpactMin,
} from '../iso15614/thickness.ts';
import { fromMm, inputsInMm, isoRangeLine } from './isoLengths.ts';
import {
  codeList,
  impactLine,
  isoItems,
  type LineMaker,
  linesOf,
  NO_RANGE,
  type ScopeInputs,
  type ScopeLine,
  testItem,
  textLine,
} from './scopeLine.ts';

const FILLET_LEVEL_1 = withDetail(
  T8,
  'Tablo 8 · Köşe kaynağı kalınlık kapsamı yalnızca Seviye 2 için verilir. Seviye 1 testi tüm köşe kaynağı boyutlarını kapsar.',
  'Table 8 · Fillet weld thickness ranges are given for Level 2 only. A Level 1 test covers all fillet weld sizes.',
);
const PIPE_COVERS_PLATE = withDetail(
  C_DIAMETER,
  'Madde 8.3.3 · Boru testi plaka kaynaklarını da kapsar.',
  'Clause 8.3.3 · A pipe test also covers plate welds.',
);

/**
 * Looked up in base by the last note of a butt range. The first entry is for a limit that was
 * really cut to 12 mm, hence the warning; "a" only tells what would happen, so it leaves the
 * severity at info.
 */
const FOOTNOTE_A: Readonly<Record<string, Partial<ScopeLine>>> = {
  'impact-not-tested-12': {
    note: {
      tr: 'Darbe şartı var ama darbe testi yapılmadı, bu yüzden üst sınır 12 mm (Tablo 7, dipnot a).',
      en: 'Impact is specified but not tested, so the upper limit is 12 mm (Table 7, footnote a).',
    },
    severity: 'warning',
  },
  a: {
    note: {
      tr: 'Darbe şartı olup darbe testi yapılmazsa üst sınır 12 mm olur (dipnot a).',
      en: 'If impact is specified but not tested, the upper limit is 12 mm (footnote a).',
    },
  },
};

/**
 * Without a positive thickness there is no line. A butt weld without a range still gets one, as a
 * warning, so that the user sees that the test qualifies nothing: t = 50 mm in a single run at
 * level 2 ends there.
 */
const base: LineMaker = (inputs) => {
  const { t, joint, level, multiRun, impactRequired, impactTested, imperial } = inputs;
  if (!isPositive(t)) return null;
  if (joint === 'FW') {
    // testedFillet is a const declared further down. That works because makers run only after the
    // module has loaded.
    const fillet = testedFillet(inputs);
    if (fillet) return isoRangeLine('base', fillet.material, imperial, fillet.citation());
    const notApplied = { tr: "Seviye 1'de Tablo 8 uygulanmaz", en: 'Table 8 does not apply at Level 1' };
    return textLine('base', notApplied, FILLET_LEVEL_1);
  }
  // Required but untested impact lowers the upper limit: at level 2 and multi-run, t = 10 mm gives
  // 3–12 mm instead of 3–20 mm.
  const range = buttRange(t, { level, multiRun, impactSpecifiedNotTested: impactRequired && !impactTested });
  if (range === null) return textLine('base', NO_RANGE, buttRangeNone(t)(), { severity: 'warning' });
  // A range without notes, or with another last note, finds no entry and so gets no extra text.
  return isoRangeLine('base', range, imperial, range.citation(), FOOTNOTE_A[range.notes.at(-1) ?? '']);
};

/** Table 8 limits fillet welds at level 2 only. */
const testedFillet = ({ t, a, multiRun, level }: ScopeInputs) => (level === 2 ? filletRange(t, a, multiRun) : null);

/**
 * Only a level 1 butt weld with required impact properties gets this line. The minimum comes in mm
 * and is turned back for display: t = 0.25 in is looked up as 6.35 mm and reads "min. 0.25 in".
 */
const impactMin: LineMaker = ({ t, joint, level, impactRequired, imperial }) => {
  if (!isPositive(t) || joint === 'FW' || level === 2 || !impactRequired) return null;
  const { min, citation } = level1ImpactMin(t);
  return impactLine(fromMm(min, imperial), imperial, citation());
};

/**
 * The zero minimum makes the line read "≤": t = 0.5 in and s = 0.25 in give "≤ 0.5 in". A null
 * from depositedMax, as for a fillet weld, drops the line.
 */
const deposit: LineMaker = ({ t, s, joint, imperial }) => {
  const deposited = joint === 'BW' ? depositedMax(t, s) : null;
  return deposited && isoRangeLine('deposit', { min: 0, max: deposited.max }, imperial, deposited.citation());
};

const PLATES = {
  tr: 'Plaka kaynakları. Boru: D > 500 mm ya da D > 150 mm ve PC (korniş), PF döner veya PA döner pozisyon.',
  en: 'Plate welds. Pipe: D > 500 mm, or D > 150 mm in PC (horizontal), PF rotated or PA rotated.',
};
const ANY_DIAMETER = {
  tr: "Seviye 1'de çap temel değişken değildir",
  en: 'Diameter is not an essential variable at Level 1',
};

/**
 * A missing diameter means a plate, which still gets a line because it covers some pipes. For a
 * pipe, a null range is shown as diameter not mattering at level 1. Otherwise D = 4 in at level 2
 * gives "≥ 2 in".
 */
const diameter: LineMaker = ({ D, level, imperial }) => {
  if (!isPositive(D)) return textLine('diameter', PLATES, C_DIAMETER);
  const range = diameterRange(D, level);
  if (range === null) return textLine('diameter', ANY_DIAMETER, C_DIAMETER);
  const table = range.citation();
  // The list replaces the single citation that textLine sets, since the extra members are spread
  // last. The table therefore has to be repeated in it.
  return isoRangeLine('diameter', range, imperial, table, { citations: [table, PIPE_COVERS_PLATE] });
};

const BUTT_COVERS_FILLET = {
  tr: 'Tam nüfuziyetli alın kaynağı, kısmi nüfuziyetli alın ve köşe kaynaklarını da kapsar',
  en: 'A full-penetration butt weld also covers partial-penetration butt and fillet welds',
};
const ANY_THROAT = { tr: 'Boğaz kalınlığı sınırsız (çok paso)', en: 'Throat thickness unrestricted (multi-run)' };

/**
 * A throat range goes first, then the unrestricted text for multi-run. A single run without a
 * throat gets no line, nor does a level 1 fillet test. With a = 5 mm in a single run, the line
 * reads "3.8–7.5 mm".
 */
const fillet: LineMaker = (inputs) => {
  if (inputs.joint === 'BW') return textLine('fillet', BUTT_COVERS_FILLET, C_JOINT_TYPE);
  const range = testedFillet(inputs);
  if (range?.throat) return isoRangeLine('fillet', range.throat, inputs.imperial, range.citation());
  return range && inputs.multiRun ? textLine('fillet', ANY_THROAT, range.citation()) : null;
};

const ALL_POSITIONS = {
  tr: 'Tüm pozisyonlar (düşey aşağı PG, PJ ve J-L045 hariç)',
  en: 'All positions (except vertical-down PG, PJ and J-L045)',
};

/**
 * Expects a trimmed, upper-case code, which scopeFromInputs provides. No position gives no line,
 * rather than a claim about all of them. Impact and hardness requirements count as one condition
 * for the lookup.
 */
const positions: LineMaker = ({ position, impactRequired, hardnessRequired }) => {
  if (position === '') return null;
  const { all, positions, citation } = positionsQualified(position, impactRequired || hardnessRequired);
  if (all) return textLine('positions', ALL_POSITIONS, citation());
  return textLine('positions', codeList(positions), citation(), { items: isoItems(positions) });
};

const TABLES: Readonly<Record<1 | 2, Bilingual>> = {
  1: { tr: 'Tablo 1 (Seviye 1)', en: 'Table 1 (Level 1)' },
  2: { tr: 'Tablo 2 (Seviye 2)', en: 'Table 2 (Level 2)' },
};

/**
 * buttOf matters for butt welds alone; a fillet weld is looked up as "FW" whatever it says. No
 * length is needed, so this line is there even for an otherwise empty form.
 */
const tests: LineMaker = ({ joint, buttOf = 'BW', level }) => {
  const { tests, citation } = requiredTests(joint === 'BW' ? buttOf : joint, level);
  return textLine('tests', TABLES[level], citation(), { items: tests.map(testItem) });
};

/**
 * The order of the makers is the order of the lines shown, and a maker that returns null leaves no
 * gap. The conversion comes first, so a new maker can compare its lengths with the tables directly
 * but has to convert its results back.
 */
export const isoProcedureScope = (inputs: ScopeInputs): ScopeLine[] =>
  linesOf([base, impactMin, deposit, diameter, fillet, positions, tests], inputsInMm(inputs));
