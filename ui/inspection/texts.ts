/*
 * Holds the wording of the inspection page in three groups: the page with its list, the table of
 * non-conformance reports and the overview of standards. They are separate constants, so a
 * component can load just the group that it shows. Some keys occur in more than one group with
 * different wording, such as item and pending elsewhere in the inspection texts, so a change in
 * one place doesn't carry over to the others.
 */
import { texts } from '#ui/text/texts.ts';

/** Texts of the page around the list, the reports on what does not conform, and the standards. */
export const TEXTS = texts({
  tab: { tr: 'Malzeme muayene', en: 'Material inspection' },
  nokCount: { tr: 'NOK {{count}}', en: 'NOK {{count}}' },
  view: { tr: 'Görünüm', en: 'View' },
  records: { tr: 'Kayıtlar', en: 'Records' },
  ncr: { tr: 'NCR', en: 'NCR' },
  ncrTip: { tr: 'Uygunsuzluk raporları', en: 'Non-conformance reports' },
  standards: { tr: 'Standartlar', en: 'Standards' },
  add: { tr: 'Yeni muayene', en: 'New inspection' },
  addTip: { tr: 'Parça türü seçerek başla', en: 'Start with an item type' },
  search: { tr: 'Ara: no, heat, malzeme, PO…', en: 'Search: no., heat, material, PO…' },
  family: { tr: 'Parça türü', en: 'Item type' },
  allFamilies: { tr: 'Tüm parça türleri', en: 'All item types' },
  result: { tr: 'Sonuç', en: 'Result' },
  allResults: { tr: 'Tüm sonuçlar', en: 'All results' },
  excel: { tr: 'Excel', en: 'Excel' },
  excelTip: { tr: 'Görünen kayıtları Excel’e aktar', en: 'Export the visible records to Excel' },
  welcome: {
    title: { tr: 'Malzeme muayenesine başlayın', en: 'Start a material inspection' },
    text: {
      tr: 'Parça türünü seçin; standart, kabul sınırları ve kontrol listesi kendiliğinden gelir.',
      en: 'Pick the item type; the standard, acceptance limits and checklist follow automatically.',
    },
  },
  list: {
    no: { tr: 'Muayene no', en: 'Inspection no.' },
    item: { tr: 'Malzeme', en: 'Item' },
    marks: { tr: 'Parti / NCR', en: 'Lot / NCR' },
    result: { tr: 'Sonuç', en: 'Result' },
    heat: { tr: 'Heat {{heat}}', en: 'Heat {{heat}}' },
    none: { tr: 'Henüz kayıt yok', en: 'No records yet' },
    noMatch: { tr: 'Süzgece uyan kayıt yok', en: 'No records match the filter' },
  },
});

/**
 * The text for none quotes the tab name that EDITOR_TEXTS.result gives, in both languages;
 * renaming the tab means changing it here as well. The keys under dispositions are codes, not
 * wording, and the hyphens in use-as-is are why that one is quoted. The three filter labels take
 * their own count: 3 gives "Open (3)".
 */
export const NCR_TEXTS = texts({
  state: { tr: 'Durum', en: 'Status' },
  open: { tr: 'Açık ({{count}})', en: 'Open ({{count}})' },
  closed: { tr: 'Kapalı ({{count}})', en: 'Closed ({{count}})' },
  all: { tr: 'Tümü ({{count}})', en: 'All ({{count}})' },
  none: {
    tr: 'Bu durumda NCR yok. NOK kayıtta “Sonuç ve ekler” sekmesinden NCR açılır.',
    en: 'No NCRs in this state. Open an NCR from the “Result & attachments” tab of a NOK record.',
  },
  ncr: { tr: 'NCR', en: 'NCR' },
  inspection: { tr: 'Muayene', en: 'Inspection' },
  item: { tr: 'Malzeme / heat', en: 'Item / heat' },
  description: { tr: 'Uygunsuzluk', en: 'Non-conformance' },
  disposition: { tr: 'Karar', en: 'Disposition' },
  responsible: { tr: 'Sorumlu', en: 'Responsible' },
  due: { tr: 'Hedef', en: 'Due' },
  dispositions: {
    return: { tr: 'İade', en: 'Return' },
    repair: { tr: 'Tamir', en: 'Repair' },
    'use-as-is': { tr: 'Olduğu gibi', en: 'Use as is' },
    scrap: { tr: 'Hurda', en: 'Scrap' },
  },
});

/**
 * ASME and EN are spelled like the two regimes that changeFamily accepts, so a regime can serve as
 * the key of its heading. The automatic text opens with a space because it continues checks: 12
 * and 7 give "12 checks (7 automatic)". As a separate text it can be dropped where no check is
 * automatic.
 */
export const STANDARD_TEXTS = texts({
  pending: {
    tr: '{{count}} standardın PDF’i bekleniyor. Bu standartlarla kayıt açılabilir; kontroller elle işaretlenir. PDF eklenince sayısal kabul sınırları ve atıflar gelir.',
    en: '{{count}} standards are waiting for their PDF. Records can be created; checks are marked manually. Numeric limits and references come once the PDF is added.',
  },
  ASME: { tr: 'ASME / ASTM / API / MSS', en: 'ASME / ASTM / API / MSS' },
  EN: { tr: 'EN / ISO', en: 'EN / ISO' },
  checks: { tr: '{{count}} kontrol', en: '{{count}} checks' },
  automatic: { tr: ' ({{count}} otomatik)', en: ' ({{count}} automatic)' },
});
