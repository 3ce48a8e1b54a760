// The record of a procedure as sheets of texts, for the workbook and the CSV file.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import type { Bilingual, Language } from '#model/language.ts';
import type { Units } from '#model/lengths.ts';
import type { SheetModel } from '#model/workbook.ts';
import { formTemplate, isPqrForm, templateInfo } from '#model/wps/formTemplates.ts';
import type { WpsMaterial } from '#model/wps/wps.ts';
import { wpsRowsTable, wpsUnitLabel } from '#model/wps/wpsRowTable.ts';
import { formNumber } from './formHeader.ts';
import { pqrTestsSheet } from './pqrTestsSheet.ts';

type Sheet = SheetModel<Record<string, string>>;

/**
 * The order of the sheets matters to the CSV, which writes no name above the first one. The mode
 * and the pass prefix affect the pass table alone.
 */
export function wpsExportSheets(
  doc: Pick<DrawingDocument, 'pqr' | 'settings' | 'wps'>,
  mode: 'pass' | 'layer',
  lang: Language,
): Sheet[] {
  const { wps, pqr, settings } = doc;
  const { units, passPrefix } = settings;
  // Decided by the header, not by the presence of a PQR record: a document can carry one and still
  // be exported without it.
  const isPqr = isPqrForm(wps.header);
  const passes = wpsRowsTable(wps.rows, units, mode, passPrefix, lang, regimeFor(doc));
  return [
    { name: { tr: 'Paso tablosu', en: 'Pass table' }[lang], ...passes },
    materialsSheet(wps.materials, units, lang),
    formSheet(doc, isPqr, lang),
    ...(isPqr && pqr ? [pqrTestsSheet(pqr, lang)] : []),
  ];
}

/**
 * Keys serve both as column keys and as field names of the material, and their order is the order
 * of the columns. The [mm] in a label is exchanged for the unit of the drawing when the sheet is
 * built.
 */
export const MATERIAL_HEAD = {
  designation: { tr: 'Gösterim', en: 'Designation' },
  group: { tr: 'Malzeme grubu / P-No', en: 'Material group / P-No.' },
  reMax: { tr: 'Re max [MPa]', en: 'Re max [MPa]' },
  product: { tr: 'Yarı mamul', en: 'Product form' },
  thickness: { tr: 'Kalınlık [mm]', en: 'Thickness [mm]' },
  diameter: { tr: 'Çap [mm]', en: 'Diameter [mm]' },
  note: { tr: 'Not', en: 'Note' },
} satisfies Partial<Record<keyof WpsMaterial, Bilingual>>;

/**
 * Values go out as typed, with no conversion: "3/8" stays "3/8" under a header in inches. A field
 * without an entry in the head gets no column.
 */
const materialsSheet = (materials: readonly WpsMaterial[], units: Units, lang: Language): Sheet => ({
  name: { tr: 'Esas malzemeler', en: 'Parent materials' }[lang],
  columns: Object.entries(MATERIAL_HEAD).map(([key, head]) => ({ key, header: wpsUnitLabel(head[lang], units) })),
  rows: materials.map((material) => ({ ...material })),
});

const SECTION_NAMES = {
  header: { tr: 'Başlık', en: 'Header' },
  qualification: { tr: 'Yeterlilik', en: 'Qualification' },
  joint: { tr: 'Bağlantı', en: 'Joint' },
  gas: { tr: 'Gaz', en: 'Gas' },
  filler: { tr: 'İlave metal', en: 'Filler metal' },
  tungsten: { tr: 'Tungsten', en: 'Tungsten' },
  technique: { tr: 'Teknik', en: 'Technique' },
  thermal: { tr: 'Ön tav / pasolar arası', en: 'Preheat / interpass' },
  pwht: { tr: 'PWHT', en: 'PWHT' },
  pqrRef: { tr: 'PQR referansı', en: 'PQR reference' },
  pqr: { tr: 'PQR', en: 'PQR' },
};
/**
 * Taken from the names, so a section cannot be listed before it has a name in both languages.
 */
type Section = keyof typeof SECTION_NAMES;

/** Every filled field of the form under the name that the record gives it. */
function formSheet(doc: Pick<DrawingDocument, 'pqr' | 'settings' | 'wps'>, isPqr: boolean, lang: Language): Sheet {
  const { wps, pqr } = doc;
  const { qualificationStandard } = wps;
  // Drops the id, blank texts, undefined, and whatever is an object, which covers null and lists
  // as well. False and 0 are kept, since their texts are not empty. The field name stays
  // untranslated, and the CSV relies on it to tell a number from a name such as a revision.
  const filled = (section: Section, record: object | undefined) =>
    Object.entries(record ?? {})
      .filter(([name, value]) => name !== 'id' && typeof value !== 'object' && String(value ?? '').trim() !== '')
      .map(([field, value]) => ({ section: SECTION_NAMES[section][lang], field, value: String(value) }));
  // The label of the form comes from a call of its own, because in one record it would be
  // overwritten by the typed template. The number follows the spread header so that it replaces
  // the typed one; the qualification is spread last, so its own fields win over the regime worked
  // out here.
  return {
    name: { tr: 'Form bilgileri', en: 'Form data' }[lang],
    columns: [
      { key: 'section', header: { tr: 'Bölüm', en: 'Section' }[lang] },
      { key: 'field', header: { tr: 'Alan', en: 'Field' }[lang] },
      { key: 'value', header: { tr: 'Değer', en: 'Value' }[lang] },
    ],
    rows: [
      ...filled('header', { template: templateInfo(formTemplate(wps.header.template))?.label }),
      ...filled('header', { ...wps.header, number: formNumber(doc) }),
      ...filled('qualification', { qualificationStandard, regime: regimeFor(doc), ...wps.qualification }),
      ...SECTIONS.flatMap((section) => filled(section, wps[section])),
      ...(isPqr ? filled('pqr', pqr) : []),
    ],
  };
}

/**
 * The order here is the order of the rows. Header, qualification and PQR are left out because the
 * form sheet adds them itself, with derived values or under a condition. A section that the record
 * does not have gives no rows.
 */
const SECTIONS = ['joint', 'gas', 'filler', 'tungsten', 'technique', 'thermal', 'pwht', 'pqrRef'] as const;
