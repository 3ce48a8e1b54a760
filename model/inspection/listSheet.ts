// The list of inspections as a sheet of a workbook.
import { dayToDate } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { type Column, joined, sheetOf } from '#model/sheetTable.ts';
import type { SheetModel } from '#model/workbook.ts';
import { familyLabel } from './families.ts';
import type { InspectionRecord } from './record/inspection.ts';
import { VERDICT_TEXT } from './record/verdictText.ts';
import { codeOf } from './registry.ts';
import { summaryOf } from './summary.ts';

const CLOSED = { tr: 'kapalı', en: 'closed' };
const OPEN = { tr: 'açık', en: 'open' };

/**
 * Empty without a number, whatever the NCR itself holds. With a number, only the status 'closed'
 * reads as closed; a missing NCR or another status reads as open. Number '7' with a closed NCR
 * gives '7 (closed)' in English.
 */
const ncrText = ({ ncr, ncrNo }: InspectionRecord, lang: Language) =>
  ncrNo ? `${ncrNo} (${(ncr?.status === 'closed' ? CLOSED : OPEN)[lang]})` : '';

// biome-ignore format: one line is one column
const COLUMNS: readonly Column<InspectionRecord>[] = [
  ['no',        'Muayene no',   'Inspection no.',  15],
  ['date',      'Tarih',        'Date',            12, ({ date }) => dayToDate(date) ?? date, 'date'],
  ['project',   'Proje',        'Project',         22, ({ mainProject, project }) => joined(' / ', mainProject, project)],
  ['family',    'Parça türü',   'Item type',       16, ({ family }, lang) => familyLabel(family)[lang]],
  ['std',       'Standart',     'Standard',        18, ({ standardId }, lang) => codeOf(standardId, lang)],
  ['desc',      'Tanım',        'Description',     28, ({ item }) => item.description],
  ['tag',       'Etiket',       'Tag',             14, ({ item }) => item.tag],
  ['material',  'Malzeme',      'Material',        16, ({ item }) => item.material],
  ['heat',      'Heat no',      'Heat no.',        14, ({ item }) => item.heatNo],
  ['mtc',       'Sertifika',    'Certificate',     16, ({ item }) => joined(' · ', item.mtcNo, item.mtcType)],
  ['supplier',  'Tedarikçi',    'Supplier',        18, ({ item }) => item.supplier],
  ['po',        'PO no',        'PO no.',          12, ({ item }) => item.poNo],
  ['qty',       'Adet',         'Qty',              8, ({ item }) => item.qty],
  ['acc',       'Kabul adet',   'Qty accepted',    10, ({ item }) => item.qtyAccepted ?? ''],
  ['lot',       'Parti',        'Lot',             14, ({ lot }) => (lot ? `${lot.id} #${lot.sample}` : '')],
  ['nok',       'NOK sayısı',   'NOK count',       10, (record) => summaryOf(record).nok, 'number'],
  ['result',    'Sonuç',        'Result',          10, (record, lang) => VERDICT_TEXT[summaryOf(record).final][lang]],
  ['ncr',       'NCR',          'NCR',             18, ncrText],
  ['inspector', 'Muayene eden', 'Inspector',       16],
  ['note',      'Not',          'Note',            30],
];

/**
 * Keyed by the final verdict of the summary. Conditional and open are listed with undefined, so
 * that each verdict has a key and these two rows stay without a fill.
 */
const FILL = { ok: 'FFE7F6EC', nok: 'FFFDE2E1', conditional: undefined, open: undefined };

/**
 * Gives one row for each record, in the order in which the caller passes them; nothing is sorted
 * or filtered here. The sheet name and columns are handed to sheetOf in both languages together
 * with lang, while the title is added afterwards and so has to pick its language itself. The day
 * goes into the title as the text it is, unlike the dates of the records, which are turned into
 * real dates where dayToDate can read them.
 */
export const inspectionSheet = (records: readonly InspectionRecord[], day: string, lang: Language): SheetModel => ({
  ...sheetOf(
    {
      name: { tr: 'Muayene listesi', en: 'Inspection list' },
      columns: COLUMNS,
      items: records,
      // Takes the same final verdict as the result column, so colour and word cannot disagree. The
      // NOK count has no say in it.
      fill: (record) => FILL[summaryOf(record).final],
    },
    lang,
  ),
  title: [`${{ tr: 'Malzeme muayene listesi', en: 'Material inspection list' }[lang]} · ${day}`],
});
