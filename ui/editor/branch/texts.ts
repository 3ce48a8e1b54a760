import { texts } from '#ui/text/texts.ts';

/** The editor of branch connections, then the dialog of their cutting template. */
export const TEXTS = texts({
  title: { tr: 'Dal birleşimi (kurt ağzı)', en: 'Branch connection (fish-mouth)' },
  choice: {
    view: { tr: 'Kesit', en: 'Section' },
    fit: { tr: 'Tip', en: 'Type' },
    prep: { tr: 'Ağız', en: 'Preparation' },
    cutRef: { tr: 'Kesim yarıçapı', en: 'Cut radius' },
  },
  option: {
    long: { tr: 'Boyuna', en: 'Longitudinal' },
    side: { tr: 'Yan', en: 'Side' },
    setOn: { tr: 'Oturtma', en: 'Set-on' },
    setIn: { tr: 'Geçirme', en: 'Set-in' },
    fillet: { tr: 'Köşe', en: 'Fillet' },
    cjp: { tr: 'CJP', en: 'CJP' },
    pjp: { tr: 'PJP', en: 'PJP' },
    inner: { tr: 'İç', en: 'Inner' },
    mean: { tr: 'Orta', en: 'Mean' },
    outer: { tr: 'Dış', en: 'Outer' },
  },
  hint: {
    fit: {
      tr: 'Oturtma: dal ana borunun dış yüzeyine oturur, delik = dal iç çapı. Geçirme: dal ana borunun içine girer, delik = dal dış çapı + 2g.',
      en: 'Set-on: the branch sits on the main pipe OD, hole = branch ID. Set-in: the branch enters the main pipe, hole = branch OD + 2g.',
    },
    cutRef: {
      tr: 'Şablon dış yüzeye sarılır. Dış (varsayılan): uç yüzü ana boru yüzeyine uyar (kurt ağzı makinesi / delik testere). İç / orta: radyal elle kesimde et kalınlığı düzeltmesi.',
      en: 'The template wraps the outside. Outer (default): the end face conforms to the main pipe (notcher / hole saw). Inner / mean: wall correction for a radial hand cut.',
    },
  },
  size: {
    D: { tr: 'Ana boru OD D', en: 'Main OD D' },
    T: { tr: 'Ana boru et T', en: 'Main wall T' },
    d: { tr: 'Dal OD d', en: 'Branch OD d' },
    t: { tr: 'Dal et t', en: 'Branch wall t' },
    theta: { tr: 'Dal açısı θ', en: 'Branch angle θ' },
    e: { tr: 'Kaçıklık e', en: 'Offset e' },
    gap: { tr: 'Kök aralığı g', en: 'Root gap g' },
    Lb: { tr: 'Dal boyu', en: 'Branch length' },
    a: { tr: 'Boğaz a', en: 'Throat a' },
    rootFace: { tr: 'Kök yüzü c', en: 'Root face c' },
    groove: { tr: 'Ağız açısı φ', en: 'Groove angle φ' },
    count: { tr: 'Adet', en: 'Quantity' },
  },
  localGroove: {
    tr: "φ yerel Ψ'ye göre (AWS D1.1 Tablo 10.7)",
    en: 'φ from local Ψ (AWS D1.1 Table 10.7)',
  },
  fill: { tr: 'Kesitte kaynak dikişini göster', en: 'Show weld in section' },
  warning: {
    eClamped: {
      tr: 'Kaçıklık sınırlandı: |e| ≤ (D − d)/2 (geçirmede Ri − d/2 − g).',
      en: 'Offset limited: |e| ≤ (D − d)/2 (set-in: Ri − d/2 − g).',
    },
    setInTooBig: {
      tr: 'Geçirme için dal ana boru iç çapına sığmıyor; d küçültüldü.',
      en: 'The branch does not fit inside the main pipe for set-in; d was reduced.',
    },
    dClamped: {
      tr: 'Dal çapı ana boru çapına sınırlandı.',
      en: 'Branch diameter limited to the main pipe diameter.',
    },
  },

  results: { tr: 'Hesap', en: 'Results' },
  result: {
    seamOuter: { tr: 'Dikiş boyu (dış)', en: 'Seam length (outer)' },
    seamRoot: { tr: 'Kök çizgisi', en: 'Root line' },
    depth: { tr: 'Kurt ağzı derinliği', en: 'Cope depth' },
    areaAvg: { tr: 'Ort. kaynak kesiti', en: 'Avg. weld section' },
  },
  zone: {
    heel: { tr: 'Topuk', en: 'Heel' },
    sideA: { tr: 'Yan', en: 'Side' },
    toe: { tr: 'Burun', en: 'Toe' },
  },
  detail: { tr: '{{psi}}° · Detay {{detail}}', en: '{{psi}}° · Detail {{detail}}' },
  notPrequalified: { tr: '(ön onaylı değil)', en: '(not prequalified)' },

  takeOff: {
    tr: 'Araçlar → Sarf malzeme → Uzunluk: "Dal birleşimi" → Açık çizimden al.',
    en: 'Tools → Consumables → Length: "Branch connection" → Take from open drawing.',
  },
  open: { tr: 'Kurt ağzı şablonu…', en: 'Fish-mouth template…' },
  template: { tr: 'Kurt ağzı şablonu', en: 'Fish-mouth template' },
  paper: { tr: 'Kağıt', en: 'Paper' },
  step: { tr: 'φ aralığı', en: 'φ step' },
  hole: { tr: 'Ana boru delik şablonu', en: 'Main pipe hole template' },
  landscape: { tr: '{{n}} sayfa (yatay), 1:1', en: '{{n}} page(s) (landscape), 1:1' },
  portrait: { tr: '{{n}} sayfa (dikey), 1:1', en: '{{n}} page(s) (portrait), 1:1' },
  print: {
    tr: 'Yazdırırken %100 ölçek seçin; 100 mm kontrol çizgisini cetvelle doğrulayın. · Makine ayarı: θ, e ve bant/freze çapı = {{cutter}}',
    en: 'Print at 100 % scale; verify the 100 mm check bar with a ruler. · Machine setup: θ, e and band/mill diameter = {{cutter}}',
  },
  cutter: {
    setOn: { tr: 'ana boru OD', en: 'main pipe OD' },
    setIn: { tr: 'ana boru iç çapı (D − 2T)', en: 'main pipe ID (D − 2T)' },
  },
  save: {
    pdf: { tr: 'PDF kaydet', en: 'Save PDF' },
    svg: { tr: 'SVG', en: 'SVG' },
    png: { tr: 'PNG (254 dpi)', en: 'PNG (254 dpi)' },
  },
  close: { tr: 'Kapat', en: 'Close' },
  desktopOnly: {
    tr: 'Kaydetme yalnızca masaüstü uygulamasında',
    en: 'Saving is available in the desktop app only',
  },
  saved: { tr: 'Kaydedildi', en: 'Saved' },
  failed: { tr: 'Kaydedilemedi', en: 'Could not save' },
});
