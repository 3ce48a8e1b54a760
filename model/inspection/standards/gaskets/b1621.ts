/*
 * Describes ASME B16.21 as data: the context to select, the checks on flat gaskets, and the
 * tolerances that feed verdicts, help texts and the printed table alike. A dimensional check
 * passes its measured value to `judge`, which takes the nominal entered by the user or else the
 * one that `b1621Nominal` finds by flange, class, size and gasket type. The diameters need the
 * size first, because it selects the tolerance. The hole spacing has no table column and is
 * computed from the bolt circle. Thickness has no limit and ends in a manual verdict.
 */
import { type Bilingual, inBoth } from '#model/language.ts';
import { fixedText, fx } from '#model/rounding.ts';
import { byHand } from '../../check/byHand.ts';
import { type Cell, cellIn, UNKNOWN } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, opt, sel, T } from '../../check/inputs.ts';
import { inc, NO_NPS } from '../../check/missing.ts';
import { type PlusMinus, plusMinusText, tableNote, tolNom } from '../../check/nominal.ts';
import { npsValue, size } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, InputDef, PrintedTable, StandardDef, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { ASME_FLANGES } from './b1620Context.ts';
import { B1621_T4, B1621_T5, type HighClass } from './b1621Tables.ts';

// biome-ignore format: a list is read in rows
const B1621_NPS = [
  '1/4', '3/8', '1/2', '3/4', '1', '1 1/4', '1 1/2', '2', '2 1/2', '3', '3 1/2', '4', '5',
  '6', '8', '10', '12', '14', '16', '18', '20', '22', '24',
  '26', '28', '30', '32', '34', '36', '38', '40', '42', '44', '46',
  '48', '50', '52', '54', '56', '58', '60', '72', '84', '96',
];

/** Paragraph 4.2 has two columns: up to the one size, and from the other. */
const [LAST_SMALL, FIRST_LARGE] = [12, 14];

/** Paragraph 4.2, in mm. */
const TOLERANCES: Record<'od' | 'id' | 'bc' | 'holes', { small: PlusMinus; large: PlusMinus }> = {
  od: { small: [0, 1.5], large: [0, 3] },
  id: { small: [1.5, 1.5], large: [3, 3] },
  bc: { small: [1.5, 1.5], large: [1.5, 1.5] },
  holes: { small: [1, 1], large: [1, 1] },
};

/**
 * Built from the same numbers that judge, so a change in TOLERANCES shows up here too.
 */
const PARAGRAPH_4_2: PrintedTable = {
  heads: [T('Ölçü', 'Dimension'), `NPS ≤ ${LAST_SMALL} (mm)`, `NPS ≥ ${FIRST_LARGE} (mm)`],
  rows: (
    [
      [T('Dış çap', 'Outside diameter'), TOLERANCES.od],
      [T('İç çap', 'Inside diameter'), TOLERANCES.id],
      [T('Delik çemberi', 'Bolt circle'), TOLERANCES.bc],
      [T('Komşu delikler', 'Adjacent bolt holes'), TOLERANCES.holes],
    ] as const
  ).map(([what, { small, large }]) => [what, plusMinusText(small), plusMinusText(large)]),
};

/** "+0 / −1.5 mm", with the decimal that the paragraph prints. */
const told = ([plus, minus]: PlusMinus): Bilingual =>
  inBoth((lang) => {
    // Zero stays a bare 0, so [0, 1.5] reads "+0 / −1.5 mm"; equal sides such as [1.5, 1.5] take
    // the ± form instead.
    const [above, below] = [plus, minus].map((mm) => (mm === 0 ? '0' : fixedText(mm, lang, 1)));
    return plus === minus ? `±${above} mm` : `+${above} / −${below} mm`;
  });

/**
 * Puts both size columns into one phrase for the help texts of the two diameters, whose tolerances
 * depend on the size.
 */
const bySize = ({ small, large }: { small: PlusMinus; large: PlusMinus }): Bilingual =>
  inBoth((lang) => `NPS ≤ ${LAST_SMALL}: ${told(small)[lang]}; NPS ≥ ${FIRST_LARGE}: ${told(large)[lang]}`);

/**
 * Serves as `applies` too: the bolt-hole checks give 'na' for a ring.
 */
const isFF = ({ gtype }: Values): boolean => gtype === 'full';

/** Nothing without a size. */
function big({ nps }: Values): boolean | undefined {
  // A blank or unreadable size such as "1,5" gives NaN, which must stay apart from false: NaN >=
  // 14 is false and would silently pick the small column. NPS 12 gives false and 14 gives true;
  // the size list has nothing between them.
  const inches = npsValue(nps);
  return Number.isNaN(inches) ? undefined : inches >= FIRST_LARGE;
}

/**
 * The diameters are in mm, but `holes` is a count. Null means that the tables offer no nominal for
 * this gasket.
 */
interface Nominal {
  id: Cell;
  od: Cell;
  bc: Cell;
  holes: Cell;
}
/**
 * Base for partial results: a ring spreads it and overwrites only `id` and `od`, so its bolt
 * circle and hole count stay null.
 */
const NONE: Nominal = { id: null, od: null, bc: null, holes: null };
/**
 * These classes double as column names of Table 5.
 */
const HIGH_CLASSES: readonly HighClass[] = ['300', '400', '600', '900'];

/** What the tables say; an unknown value counts as none, because the check then asks for it. */
export function b1621Nominal(context: Values): Nominal {
  const { flange, cls, nps = '' } = context;
  // A flange that isn't set counts as B16.5. For any other standard there is no table here, so the
  // nominal has to be entered.
  if (flange && flange !== 'B16.5') return NONE;
  if (cls === '150') {
    // Class 150 keeps both gasket types in one table. At NPS 4 the tests expect an outside
    // diameter of 175 mm for the ring but 229 mm for full face, which also gets its bolt circle of
    // 190.5 mm and its hole count.
    const cell = (column: (typeof B1621_T4.columns)[number]) => cellIn(B1621_T4, nps, column);
    return isFF(context)
      ? { id: cell('id'), od: cell('full'), bc: cell('bc'), holes: cell('holes') }
      : { ...NONE, id: cell('id'), od: cell('ring') };
  }
  // Searching the typed list turns free text into a valid column name. Classes such as 25 or 150LW
  // find nothing and end without a nominal, as does full face in these higher classes.
  const column = HIGH_CLASSES.find((known) => known === cls);
  if (!column || isFF(context)) return NONE;
  // One inside diameter column serves all four classes; only the outside diameter depends on the
  // class.
  return { ...NONE, id: cellIn(B1621_T5, nps, 'id'), od: cellIn(B1621_T5, nps, column) };
}

/** The nominal value that was entered, else that of the table. */
function judge(
  values: Values,
  fromTable: Cell,
  [plus, minus]: PlusMinus,
  note: (nominal: number) => CheckOutcome['detail'],
) {
  // An entered value wins over the table, so a flange outside B16.5 can still be judged. Nominal
  // 100 and measured 99 with the tolerance [0, 1.5] give the range 98.5 … 100 mm and a deviation
  // of −1 mm.
  const entered = size(values.nominal);
  if (!Number.isNaN(entered)) return tolNom(values.measured, entered, plus, minus);
  // With no nominal from either source the outcome stays incomplete and asks for one, rather than
  // failing the gasket.
  if (fromTable === null || fromTable === UNKNOWN)
    return inc(
      T(
        'Nominal değeri girin (B16.5 dışı flanş veya tabloda yok).',
        'Enter the nominal (non-B16.5 flange or not in table).',
      ),
    );
  const detail = note(fromTable);
  // The note replaces the detail from `tolNom`, so that the reader learns where the nominal came
  // from. If the note is empty, nothing is spread and the first detail stays.
  return { ...tolNom(values.measured, fromTable, plus, minus), ...(detail && { detail }) };
}

/**
 * One key picks both the nominal and its tolerance, which keeps the two in step. For NPS 16 the
 * large column applies, so an outside diameter may be up to 3 mm below its nominal but not above
 * it.
 */
const diameter =
  (which: 'od' | 'id') =>
  (values: Values, context: Values): CheckOutcome => {
    const isBig = big(context);
    // The size is required even when a nominal was entered, since without it the tolerance column
    // is open.
    if (isBig === undefined) return inc(NO_NPS);
    return judge(values, b1621Nominal(context)[which], TOLERANCES[which][isBig ? 'large' : 'small'], tableNote);
  };

/** The straight line from one hole to the next. */
function holeSpacing(values: Values, context: Values): CheckOutcome {
  // The size matters here only for finding the nominal: both tolerance columns hold ±1 mm, so
  // there is no need to ask for it first.
  const { bc, holes } = b1621Nominal(context);
  // A count of 0 would make the angle infinite and the sine NaN, which `judge` would take for a
  // real nominal. Null makes it ask for the value instead.
  const isKnown = typeof bc === 'number' && typeof holes === 'number' && holes > 0;
  // Neighbouring holes are 360°/n apart, and a chord is the diameter times the sine of half its
  // angle. With 190.5 mm and 8 holes that is 190.5 · 0.3827 = 72.9 mm, so a measured 73.9 mm still
  // passes.
  const chord = isKnown ? bc * Math.sin(Math.PI / holes) : null;
  return judge(values, chord, TOLERANCES.holes.small, (nominal) => {
    const formula = `(BC · sin(180°/${holes}))`;
    // Only the text is rounded; the limits use the full chord.
    return T(`Nominal ${fx(nominal, 2, 'tr')} mm ${formula}`, `Nominal ${fx(nominal, 2, 'en')} mm ${formula}`);
  });
}

const at = citesBehind(11);
/**
 * The same key stands under `tables` in ASME_B16_21, so the two have to change together.
 */
const FIGURES = ['b1621-para-4-2'];
const maybe = { optional: true };
/**
 * `judge` reads the entries under the ids `measured` and `nominal`, so the inputs passed here must
 * keep those ids.
 */
const inputs = (measured: InputDef, nominal: InputDef) => [measured, nominal];

const checks: CheckDef[] = [
  {
    id: 'b1621.od',
    label: T('Conta dış çapı', 'Gasket outside diameter'),
    help: T(
      tr`${bySize(TOLERANCES.od)}. Nominal boşsa B16.5 için Tablo 4 (Class 150 halka / tam yüz) veya Tablo 5 (Class 300–900 halka) kullanılır.`,
      en`${bySize(TOLERANCES.od)}. If nominal is blank, B16.5 uses Table 4 (Class 150 ring / full face) or Table 5 (Class 300–900 ring).`,
    ),
    inputs: inputs(
      mm('measured', 'Ölçülen OD', 'Measured OD'),
      mm('nominal', 'Nominal OD (boşsa tablo)', 'Nominal OD (blank → table)', maybe),
    ),
    cite: at('4.2, Tables 4–5', 13),
    verified: true,
    figures: FIGURES,
    evaluate: diameter('od'),
  },
  {
    id: 'b1621.id',
    label: T('Conta iç çapı', 'Gasket inside diameter'),
    help: inBoth((lang) => `${bySize(TOLERANCES.id)[lang]}.`),
    inputs: inputs(
      mm('measured', 'Ölçülen ID', 'Measured ID'),
      mm('nominal', 'Nominal ID (boşsa tablo)', 'Nominal ID (blank → table)', maybe),
    ),
    cite: at('4.2, Tables 4–5', 13),
    verified: true,
    figures: FIGURES,
    evaluate: diameter('id'),
  },
  {
    id: 'b1621.bc',
    label: T('Tam yüz conta: delik çemberi çapı', 'Full-face gasket: bolt-circle diameter'),
    help: T(tr`Tüm boyutlarda ${told(TOLERANCES.bc.small)}.`, en`${told(TOLERANCES.bc.small)} for all sizes.`),
    inputs: inputs(
      mm('measured', 'Ölçülen delik çemberi', 'Measured bolt circle'),
      mm('nominal', 'Nominal (boşsa tablo)', 'Nominal (blank → table)', maybe),
    ),
    cite: at('4.2', 13),
    verified: true,
    figures: FIGURES,
    applies: isFF,
    // The bolt circle has one tolerance for all sizes, so an entered nominal is enough and a
    // missing size doesn't stop the check.
    evaluate: (values, context) => judge(values, b1621Nominal(context).bc, TOLERANCES.bc.small, tableNote),
  },
  {
    id: 'b1621.holes',
    label: T(
      'Tam yüz conta: komşu delikler merkez mesafesi',
      'Full-face gasket: center-to-center of adjacent bolt holes',
    ),
    help: T(
      tr`Tüm boyutlarda ${told(TOLERANCES.holes.small)}. Nominal boşsa delik çemberi ve delik sayısından (BC · sin(180°/n)) hesaplanır.`,
      en`${told(TOLERANCES.holes.small)} for all sizes. If nominal is blank it is computed from the bolt circle and number of holes (BC · sin(180°/n)).`,
    ),
    inputs: inputs(
      mm('measured', 'Ölçülen mesafe', 'Measured distance'),
      mm('nominal', 'Nominal (boşsa hesap)', 'Nominal (blank → computed)', maybe),
    ),
    cite: at('4.2', 13),
    verified: true,
    figures: FIGURES,
    applies: isFF,
    evaluate: holeSpacing,
  },
  {
    id: 'b1621.thk',
    label: T('Conta kalınlığı', 'Gasket thickness'),
    help: T(
      'B16.21-2016 kalınlık toleransı ve standart kalınlık VERMEZ; kalınlık kullanıcının seçimidir (4.1). Sipariş / conta malzemesi şartnamesine göre elle karar verin.',
      'B16.21-2016 gives NO thickness tolerance and no standard thicknesses; thickness is the user’s choice (4.1). Decide manually per PO / gasket material specification.',
    ),
    inputs: inputs(
      mm('measured', 'Ölçülen kalınlık', 'Measured thickness'),
      mm('ordered', 'Sipariş kalınlığı', 'Ordered thickness', maybe),
    ),
    cite: at('4.1', 13),
    verified: true,
    // The entries don't influence the verdict: measured 3 and ordered 3 still give 'manual', as
    // there is no limit to compare with.
    evaluate: () => ({ verdict: 'manual', limit: T('standartta tolerans yok', 'no tolerance in the standard') }),
  },
  byHand(
    'b1621.hole',
    T('Tam yüz conta: delik çapı ve sayısı siparişe uygun', 'Full-face gasket: bolt-hole diameter and count per order'),
    at('4.2', 13),
    {
      applies: isFF,
      figures: FIGURES,
      help: T(
        'Delik çapı için B16.21 tolerans vermez; tablolar delik çapını yalnız inç verir.',
        'B16.21 gives no bolt-hole diameter tolerance; the tables list hole diameters in inches only.',
      ),
    },
  ),
  byHand(
    'b1621.matmark',
    T(
      'Conta malzemesi üzerinde malzeme üreticisi ve malzeme tanımı',
      'Gasket material marked with material manufacturer and designation',
    ),
    at('5.1', 13),
    { help: T('Alıcı aksini belirtmedikçe (5.1).', 'Unless the purchaser specifies otherwise (5.1).') },
  ),
  byHand(
    'b1621.mark',
    T(
      'Paket / conta etiketi: NPS, sınıf, conta üreticisi, malzeme, kalınlık, "ASME B16.21"',
      'Package / gasket tag: NPS, class, gasket manufacturer, material, thickness, "ASME B16.21"',
    ),
    at('5.2', 13),
    { help: T('DN isteğe bağlı eklenebilir (5.2).', 'DN may optionally be added (5.2).') },
  ),
];

/**
 * The option ids are the exact strings that the functions above compare, such as 'full' in `isFF`
 * or '150' in `b1621Nominal`; a renamed id would quietly lose its table. The defaults, an NPS 4
 * ring in Class 150 on a B16.5 flange, lead to Table 4.
 */
export const ASME_B16_21: StandardDef = {
  id: 'b16.21',
  code: 'ASME B16.21',
  title: T('Boru flanşları için metal olmayan düz contalar', 'Nonmetallic flat gaskets for pipe flanges'),
  edition: '2016',
  regime: 'ASME',
  families: ['gasket'],
  status: 'ready',
  pdf: 'ASME B16.21.pdf',
  scope: T(
    '4.2 ölçü toleransları ve işaretleme. B16.21’de kalınlık toleransı, delik çapı toleransı ve görsel / işçilik kabul kriteri YOKTUR. B16.5 flanşlarında nominal ölçüler Tablo 4 / 5’ten alınır.',
    '4.2 dimensional tolerances and marking. B16.21 has NO thickness tolerance, bolt-hole tolerance or visual / workmanship criteria. For B16.5 flanges the nominal dimensions come from Tables 4 / 5.',
  ),
  context: [
    sel('nps', 'NPS', 'NPS', opt('NPS', B1621_NPS), '4'),
    sel(
      'cls',
      'Sınıf',
      'Class',
      opt('Class', ['25', '75', '125', '150', '150LW', '250', '300', '400', '600', '900']),
      '150',
    ),
    sel(
      'gtype',
      'Conta tipi',
      'Gasket type',
      [
        ['ring', 'Düz halka (cıvata içi)', 'Flat ring (inside bolts)'],
        ['full', 'Tam yüz (delikli)', 'Full face (with holes)'],
      ],
      'ring',
    ),
    sel(
      'flange',
      'Flanş standardı',
      'Flange standard',
      [
        ...ASME_FLANGES,
        { id: 'B16.1', label: 'ASME B16.1 (dökme demir / cast iron)' },
        { id: 'B16.24', label: 'ASME B16.24 (bakır alaşımı / copper alloy)' },
        { id: 'SP-51', label: 'MSS SP-51' },
      ],
      'B16.5',
    ),
  ],
  checks: [...checks, ...generalChecks({ markingRef: 'Section 5', markingPage: 13, markingVerified: true })],
  tables: { 'b1621-para-4-2': PARAGRAPH_4_2 },
};
