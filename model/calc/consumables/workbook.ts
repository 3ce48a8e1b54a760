// The weld list, the calculation on the screen, and how all of it is worked out, as a workbook.
import { type Bilingual, inLanguage, type Language, type Words } from '#model/language.ts';
import { fx, roundTo, typedText } from '#model/rounding.ts';
import { type Column, joined, sheetOf } from '#model/sheetTable.ts';
import type { CellValue, SheetModel } from '#model/workbook.ts';
import { type ConsumablesToolState, type Estimate, estimate } from './estimate.ts';
import { MATERIALS, processDef } from './fillerProcesses.ts';
import { hasBevelAngle, jointType } from './jointTypes.ts';
import { type ConsumablesListRow, totalsOf, unitCountText } from './listRow.ts';
import { CONSUMABLE_SOURCES, FORMULAS } from './sources.ts';
import { WORDS } from './words.ts';

/**
 * The total line shares the columns of the rows but has no section of its own, so area may be
 * undefined here.
 */
type Line = Omit<ConsumablesListRow, 'area'> & { area: number | undefined };

/** Each cost is in the currency that is chosen now: a row keeps none. */
export function consumablesSheets(
  rows: readonly ConsumablesListRow[],
  state: ConsumablesToolState,
  day: string,
  lang: Language,
): SheetModel[] {
  // The first sheet shows the rows as they were handed over, the second works out the current
  // state anew, and the third depends on the language alone.
  return [listSheet(rows, state.currency, day, lang), lastSheet(state, lang), formulaSheet(lang)];
}

function listSheet(rows: readonly ConsumablesListRow[], currency: string, day: string, lang: Language): SheetModel {
  const text = (key: keyof Line, { tr, en }: Bilingual, width: number): Column<Line> => [key, tr, en, width];
  // Builds a column whose heading carries the unit in both languages, while the cell keeps a real
  // number that a spreadsheet can add up.
  const number = (key: keyof Line, name: Bilingual, unit: Words, width: number, digits: number) => {
    const head = (language: Language) => withUnit(name, unit, language);
    // A null or undefined value becomes an empty cell instead of a 0. Rounding happens here only,
    // so the total is summed from the unrounded rows.
    const value = (line: Line) => (typeof line[key] === 'number' ? roundTo(line[key], digits) : undefined);
    return [key, head('tr'), head('en'), width, value, 'number'] satisfies Column<Line>;
  };
  // The cost is taken out of the sums because a total of 0 is to be shown as an empty cell, which
  // null gives, and not as a price of nothing.
  const { cost, ...sums } = totalsOf(rows);
  // The blanks stand before the sums, so a sum with the same key would win over them. The cost
  // comes last for the same reason.
  const total: Line = {
    id: 'total',
    label: WORDS.total[lang],
    ...{ process: '', joint: '', unitCount: '', area: undefined },
    ...sums,
    cost: cost || null,
  };
  return {
    ...sheetOf<Line>(
      {
        name: { tr: 'Kaynak listesi', en: 'Weld list' },
        columns: [
          text('label', WORDS.rowName, 30),
          text('process', WORDS.process, 9),
          text('joint', WORDS.jointType, 18),
          number('area', WORDS.section, 'mm²', 12, 1),
          number('length', WORDS.length, 'm', 15, 3),
          number('deposit', WORDS.deposit, 'kg', 12, 3),
          number('filler', WORDS.filler, 'kg', 14, 3),
          text('unitCount', WORDS.unitCount, 16),
          number('gasM3', WORDS.gas, 'm³', 12, 3),
          number('flux', WORDS.flux, 'kg', 12, 2),
          number('arcHours', WORDS.arcTime, WORDS.hours, 12, 2),
          number('manHours', WORDS.manHours, '', 12, 2),
          number('cost', WORDS.cost, currency, 12, 2),
        ],
        items: rows.length > 0 ? [...rows, total] : [],
        // Compared by identity, not by id, so the very object built above gets the tint. A copy of
        // it in items would lose the colour.
        fill: (line) => (line === total ? 'FFE6F2FB' : undefined),
      },
      lang,
    ),
    title: [
      { tr: 'Trivane — Sarf malzeme hesabı', en: 'Trivane — Consumables estimate' }[lang],
      day
        .split('-')
        .reverse()
        .join(lang === 'tr' ? '.' : '/'),
    ],
  };
}

/** "Kesit alanı (mm²)" */
function withUnit(name: Bilingual, unit: Words, lang: Language): string {
  // An empty unit, as man-hours have, leaves the bare name, so no empty brackets appear in the
  // heading.
  const shown = inLanguage(unit, lang);
  return shown ? `${name[lang]} (${shown})` : name[lang];
}

type Entry = readonly [name: string, value: CellValue];

function lastSheet(state: ConsumablesToolState, lang: Language): SheetModel {
  // Section, length and result can each be missing while the input is incomplete. The entries
  // below then show a dash, and the sheet is still written with what was typed.
  const now = estimate(state);
  const { section, length, result } = now;
  const { u, currency } = state;
  const process = processDef(state.proc);
  const joint = jointType(state.joint);
  const material = MATERIALS.find(({ id }) => id === state.mat)?.name[lang] ?? '';
  // The same typed angle is named after what it measures in this joint. An unknown joint falls
  // back to the groove angle.
  const angle = joint && hasBevelAngle(joint) ? WORDS.bevelAngle : WORDS.grooveAngle;
  // Undefined turns into a dash, but a 0 stays a 0. The list sheet leaves such a cell empty
  // instead.
  const number = (name: Bilingual, unit: Words, value: number | undefined, digits: number): Entry => [
    withUnit(name, unit, lang),
    value === undefined ? '—' : roundTo(value, digits),
  ];
  // Decides two things together: the joint's name gives way to the words for a drawn area, and
  // thickness, gap, root face and angle show dashes. The cap is still shown as typed, since it
  // doesn't pass through ofGroove.
  const isDrawn = state.areaSrc === 'drawing';
  const typed = (text: string) => typedText(text, lang);
  /** What is typed for the groove does not count while its area is taken from the drawing. */
  const ofGroove = (text: string, unit: string) => (isDrawn ? '—' : typed(text) + unit);
  // The order here is the order on the sheet: first what was put in, then a line with a dash, then
  // the results. Efficiency is held as a fraction, so 0.65 shows as 65 with one decimal, and it
  // falls back to the value of the process when there is no result. Waste is typed in percent
  // already and isn't multiplied.
  const entries: Entry[] = [
    [WORDS.process[lang], process.name[lang]],
    [{ tr: 'Malzeme', en: 'Material' }[lang], `${material} (${typed(state.density)} g/cm³)`],
    [WORDS.jointType[lang], isDrawn ? WORDS.drawnArea[lang] : joint?.name[lang]],
    [WORDS.thickness[lang], ofGroove(state.t, ` ${u}`)],
    [WORDS.gap[lang], ofGroove(state.gap, ` ${u}`)],
    [WORDS.rootFace[lang], ofGroove(state.rf, ` ${u}`)],
    [angle[lang], ofGroove(state.angle, '°')],
    [WORDS.cap[lang], `${typed(state.cap)} ${u}`],
    [WORDS.lengths[lang], lengthEntry(state, now, lang)],
    [WORDS.efficiency[lang], `${fx((result?.efficiency ?? process.efficiency) * 100, 1, lang)} %`],
    [WORDS.waste[lang], `${typed(state.waste)} %`],
    ['—', ''],
    number(WORDS.section, 'mm²', section?.total, 1),
    number(WORDS.length, 'm', length, 3),
    number(WORDS.deposit, 'kg', result?.deposit, 3),
    number(WORDS.filler, 'kg', result?.filler, 3),
    [WORDS.unitCount[lang], result ? unitCountText(result, lang) : '—'],
    number(WORDS.gas, 'm³', result?.gasM3, 3),
    number(WORDS.flux, 'kg', result?.flux, 2),
    number(WORDS.arcTime, WORDS.hours, result?.arcHours, 2),
    number(WORDS.manHours, '', result?.manHours, 2),
    number(WORDS.cost, currency, result?.cost?.total, 2),
  ];
  return sheetOf(
    {
      name: { tr: 'Son hesap', en: 'Last calculation' },
      columns: [
        ['name', 'Girdi / sonuç', 'Input / result', 34, ([name]) => name],
        ['value', 'Değer', 'Value', 44, ([, value]) => value],
      ],
      items: entries,
    },
    lang,
  );
}

/** The length of the welds as it was typed. */
function lengthEntry(state: ConsumablesToolState, { pipe, od }: Estimate, lang: Language): string {
  const typed = (text: string) => typedText(text, lang);
  // Each way of giving the length has its own fields, and only those of the chosen one are shown.
  // Whatever is left in the others stays out of the sheet.
  switch (state.lenMode) {
    case 'plate':
      return `${typed(state.plateLen)} m × ${state.plateCount}`;
    case 'branch':
      return `${WORDS.branch[lang]}: ${typed(state.branchSeam)} ${state.u} × ${state.branchCount}`;
    case 'tank':
      return `D ${typed(state.tankD)} m, H ${typed(state.tankH)} m, ${typed(state.tankW)}×${typed(state.tankL)} m`;
    default:
      // Pipes are the default case. The outside diameter comes from the estimate, in mm whatever
      // unit is chosen, and size and schedule precede it only when the estimate names a pipe.
      return `${pipe ? `NPS ${pipe.nps} Sch ${pipe.schedule}, ` : ''}OD ${fx(od, 1, lang)} mm × ${state.pipeCount}`;
  }
}

/**
 * Formulas and sources share two columns. A formula is a tuple of one, so its note is undefined.
 */
const formulaSheet = (lang: Language): SheetModel =>
  sheetOf<readonly [text: string, note?: string | undefined]>(
    {
      name: { tr: 'Formüller', en: 'Formulas' },
      columns: [
        ['text', 'Formül / kaynak', 'Formula / source', 60, ([text]) => text],
        ['note', 'Açıklama', 'Note', 90, ([, note]) => note],
      ],
      items: [
        ...FORMULAS.map((formula) => [formula[lang]] as const),
        ...CONSUMABLE_SOURCES.map(({ title, ref, note }) => {
          // A reference is either one text for both languages or an object with a text for each.
          const place = typeof ref === 'object' ? ref[lang] : ref;
          return [joined(' · ', title, place), note?.[lang]] as const;
        }),
      ],
    },
    lang,
  );
