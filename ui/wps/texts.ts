import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  page: { tr: 'Kaynak Prosedür Şartnamesi (WPS)', en: 'Welding Procedure Specification (WPS)' },
  /** What stands after the " · " is the standard of the form. */
  titles: {
    'iso-wps': {
      tr: 'Kaynak Prosedür Şartnamesi (WPS) · EN ISO 15609-1',
      en: 'Welding Procedure Specification (WPS) · EN ISO 15609-1',
    },
    'iso-wpqr': {
      tr: 'Kaynak Prosedürü Onay Kaydı (WPQR) · EN ISO 15614-1',
      en: 'Welding Procedure Qualification Record (WPQR) · EN ISO 15614-1',
    },
    'asme-wps': {
      tr: 'Welding Procedure Specification (WPS) · ASME IX QW-482',
      en: 'Welding Procedure Specification (WPS) · ASME IX QW-482',
    },
    'asme-pqr': {
      tr: 'Procedure Qualification Record (PQR) · ASME IX QW-483',
      en: 'Procedure Qualification Record (PQR) · ASME IX QW-483',
    },
    'aws-wps': { tr: 'WPS · AWS D1.1 Ek J', en: 'WPS · AWS D1.1 Annex J' },
    'aws-pqr': { tr: 'PQR · AWS D1.1 Ek J', en: 'PQR · AWS D1.1 Annex J' },
  },
  pdf: { tr: 'PDF olarak kaydet', en: 'Save as PDF' },
  csv: { tr: 'Tabloyu CSV kaydet', en: 'Save table as CSV' },
  xlsx: { tr: 'Excel kaydet', en: 'Save Excel' },
  saved: { tr: 'Kaydedildi', en: 'Saved' },
  failed: { tr: 'Kaydedilemedi', en: 'Could not save' },
  header: {
    step: { tr: 'WPS başlığı', en: 'WPS header' },
    template: { tr: 'Form şablonu', en: 'Form template' },
    custom: { tr: 'Özel kod: {{code}}', en: 'Custom code: {{code}}' },
    rangesStay: {
      tr: 'Aralıklar ve sınırlar WPS’te kalır; buraya ölçülen değerleri girin.',
      en: 'Ranges and limits stay on the WPS; enter what was measured here.',
    },
    standard: { tr: 'Yeterlilik standardı', en: 'Qualification standard' },
    automatic: { tr: 'Otomatik (sembol standardından)', en: 'Automatic (from symbol standard)' },
  },
  drawings: {
    joint: { tr: 'Kaynak ağzı hazırlığı', en: 'Joint preparation' },
    passes: { tr: 'Paso sırası', en: 'Pass sequence' },
    empty: { tr: 'Bu görünümde çizim yok', en: 'No drawing in this view' },
  },
  joint: {
    step: { tr: 'WPS bağlantı', en: 'WPS joint' },
    qualificationStep: { tr: 'WPS yeterlilik', en: 'WPS qualification' },
    title: { tr: 'Bağlantı parametreleri', en: 'Joint parameters' },
    type: { tr: 'Bağlantı türü', en: 'Joint type' },
    weldType: { tr: 'Kaynak tipi', en: 'Weld type' },
    position: { tr: 'Pozisyon', en: 'Position' },
    positionHint: { tr: 'örn. PA', en: 'e.g. PA' },
    branchBanner: {
      tr: 'Çizimde dal (kurt ağzı) birleşimi var. Bağlantı türü "Dal bağlantısı (branch) / T-Y" olsun mu? (ISO 15614-1 Tablo 2/9 dal satırları, AWS D1.1 Madde 10 T-, Y-, K-bağlantıları)',
      en: 'The drawing contains a branch (fish-mouth) connection. Set the joint type to "Branch connection / T-Y"? (ISO 15614-1 Table 2/9 branch rows, AWS D1.1 Clause 10 T-, Y-, K-connections)',
    },
    useBranch: { tr: 'Dal bağlantısı yap', en: 'Use branch connection' },
  },
  size: {
    step: { tr: 'WPS boyut', en: 'WPS size' },
    title: { tr: 'Kaynak boyutu', en: 'Weld size' },
    note: { tr: 'Not', en: 'Note' },
    invalid: {
      tr: 'Sayı, aralık (3-5) veya karşılaştırma (<3, ≥3) girin',
      en: 'Enter a number, a range (3-5) or a comparison (<3, ≥3)',
    },
    suggestions: { tr: 'Öneri', en: 'Suggestions' },
  },
  passes: {
    rowStep: { tr: 'WPS satırı', en: 'WPS row' },
    rowsStep: { tr: 'WPS satırları', en: 'WPS rows' },
    title: { tr: 'Kaynak parametreleri', en: 'Welding parameters' },
    table: { tr: 'Kaynak parametreleri tablosu', en: 'Welding parameters table' },
    create: { tr: 'Pasolardan satır oluştur', en: 'Create rows from passes' },
    view: { tr: 'Satır görünümü', en: 'Row view' },
    perPass: { tr: 'Paso bazında', en: 'Per pass' },
    perPassHint: {
      tr: 'Her paso ayrı satır: PQR için gerçek değerler',
      en: 'One row per pass: actual values for the PQR',
    },
    perLayer: { tr: 'Katman bazında', en: 'Per layer' },
    perLayerHint: {
      tr: 'Aynı katmandaki pasolar tek satırda: değerler min–maks aralığı olarak birleşir',
      en: 'Passes of the same layer in one row: values merged as min–max range',
    },
    legacyBanner: {
      tr: 'Bu tabloda grup satırları var (ör. 2–3). Her pasoyu ayrı izlemek için paso bazına dönüştürülsün mü?',
      en: 'This table has grouped rows (e.g. 2–3). Convert to one row per pass to track each pass?',
    },
    convert: { tr: 'Paso bazına dönüştür', en: 'Convert to per pass' },
    rowsBanner: {
      tr: 'Çizimde {{count}} paso var, satırları oluşturmak ister misin?',
      en: 'The drawing has {{count}} passes. Create the rows?',
    },
    createRows: { tr: 'Satırları oluştur', en: 'Create rows' },
    layer: { tr: 'Katman / Paso', en: 'Layer / Pass' },
    frontSide: { tr: 'A — ön / birinci taraf', en: 'A — front / first side' },
    backSide: { tr: 'B — arka / ikinci taraf', en: 'B — back / second side' },
    invalid: {
      tr: 'Sayı veya aralık girin (örn. 130-150)',
      en: 'Enter a number or a range (e.g. 130-150)',
    },
    none: { tr: 'Henüz satır yok.', en: 'No rows yet.' },
  },
  materials: {
    step: { tr: 'WPS malzeme', en: 'WPS material' },
    title: { tr: 'Esas malzemeler', en: 'Parent materials' },
    table: { tr: 'Esas malzemeler tablosu', en: 'Parent materials table' },
    add: { tr: 'Malzeme', en: 'Material' },
    none: { tr: 'Henüz malzeme yok.', en: 'No materials yet.' },
  },
  pqrRef: {
    title: { tr: 'PQR referansı (kayıtlı test değerleri)', en: 'PQR reference (recorded test values)' },
    hint: {
      tr: 'Destekleyen PQR / WPQR değerleri: kural motoru temel değişken sapmasını bunlara göre denetler.',
      en: 'Values of the supporting PQR / WPQR: the rule engine checks essential variable deviations against them.',
    },
    copy: { tr: 'PQR kaydından aktar', en: 'Copy from PQR record' },
  },
  duplicate: { tr: 'Kopyala', en: 'Duplicate' },
  delete: { tr: 'Sil', en: 'Delete' },
});
