/*
 * Holds the Turkish and English wording of the wizard's steps, one table for each step, with
 * GENERAL also serving the option blocks of the two other standards. Components read a table with
 * useTexts, which gives strings in the current language, and functions for entries with {{…}}
 * placeholders, as in waiting({ count }). Groups such as standards or yields go through optionsOf,
 * which makes each key a value and each text its label, in the order written here. Both languages
 * of an entry need the same placeholders, because one call fills either.
 */
import { texts } from '#ui/text/texts.ts';

export const GENERAL = texts({
  tag: { tr: 'Tank etiketi', en: 'Tank tag' },
  tagTaken: { tr: 'Projede bu etikette bir tank daha var', en: 'Another tank of the project has this tag' },
  standard: { tr: 'Standart', en: 'Standard' },
  standards: {
    API650: { tr: 'API 650 (14. baskı, 2025)', en: 'API 650 (14th edition, 2025)' },
    EN14015: { tr: 'EN 14015:2004', en: 'EN 14015:2004' },
    API620: { tr: 'API 620 (12. baskı 2013, Ek 3 2021)', en: 'API 620 (12th edition 2013, Addendum 3 2021)' },
  },
  foundation: { tr: 'Temel', en: 'Foundation' },
  foundations: {
    ringwall: { tr: 'Betonarme ringwall', en: 'Concrete ringwall' },
    none: { tr: 'Ringwall yok', en: 'No ringwall' },
    slab: { tr: 'Radye (slab)', en: 'Concrete slab' },
  },
  efficiency: { tr: 'Birleşim verimi (Tablo 5-2)', en: 'Joint efficiency (Table 5-2)' },
  efficiencies: {
    spot: { tr: 'Spot radyografi (7.17)', en: 'Spot radiography (7.17)' },
    full: { tr: 'Tam radyografi (Not 3, 5.26.4)', en: 'Full radiography (Note 3, 5.26.4)' },
  },
  uniformBottom: {
    tr: 'Taban düzgün mesnetli (5.26.6 muaf)',
    en: 'Bottom uniformly supported (5.26.6 exempt)',
  },
  backingStrips: {
    tr: 'Kalıcı altlık şeritli birleşimler (7.17.1.3)',
    en: 'Joints with permanent backing strips (7.17.1.3)',
  },
  api620: {
    tr: 'API 620 kapsamı: yalnız silindirik gövde + düz taban modellenir. Çift eğrilikli / küresel çatı ve tabanlar, düğümlü yüzeyler, geçiş bölümleri (Şekil 5-9), Ek Q / R (düşük sıcaklık, çift cidar) ve 5.26.3 gerilme ölçütünün hesabı kapsam dışıdır (1¼ in. üstü plakalarda gerilme koşulu sağlanıyor varsayılır).',
    en: 'API 620 scope: cylindrical shell + flat bottom only. Double-curvature roofs/bottoms, noded surfaces, transition sections (Fig. 5-9), Annex Q/R and the 5.26.3 stress criterion are out of scope (stress condition assumed for plates over 1¼ in.).',
  },
  yield: { tr: 'Akma dayanımı', en: 'Yield strength' },
  yields: {
    lt355: { tr: '< 355 N/mm²', en: '< 355 N/mm²' },
    ge355: { tr: '≥ 355 N/mm²', en: '≥ 355 N/mm²' },
  },
  material: { tr: 'Gövde malzemesi', en: 'Shell material' },
  materials: {
    carbon: { tr: 'Karbon / C-Mn (Tablo 30)', en: 'Carbon / C-Mn (Table 30)' },
    stainless: { tr: 'Paslanmaz (Tablo 31)', en: 'Stainless (Table 31)' },
  },
  process: { tr: 'Kaynak yöntemi', en: 'Welding process' },
  processes: {
    manual: { tr: 'Elle', en: 'Manual' },
    semiauto: { tr: 'Yarı otomatik (> 20 mm UT zorunlu)', en: 'Semi-automatic (> 20 mm: UT mandatory)' },
  },
  preferUt: { tr: '"RT veya UT" satırlarında UT', en: 'UT where "RT or UT" is allowed' },
  repair: {
    tr: 'Mevcut tank — onarım / tadilat (API 653)',
    en: 'Existing tank — repair / alteration (API 653)',
  },
  reconstructed: {
    tr: 'Yeniden kurulan tank (12.2.1.4 / 12.2.1.5)',
    en: 'Reconstructed tank (12.2.1.4 / 12.2.1.5)',
  },
  repairNote: {
    tr: 'Onarım modunda tüm kuşaklar "kuruldu" sayılır ve mevcut dikişlere kural işareti üretilmez. Haritada dikişe sağ tık → köken (yeni–yeni / yeni–mevcut / onarılmış); kapı levhası, yenileme ve insert plakaları "Yama / insert" ile eklenir.',
    en: 'In repair mode all courses count as erected and existing seams get no rule marks. Right-click a seam → origin (new–new / new–existing / repaired); add door sheets, replacement and insert plates via "Patch / insert".',
  },
  method: { tr: 'Tanım yolu', en: 'Definition method' },
  fromDiameter: { tr: 'Çaptan / kapasiteden', en: 'From diameter / capacity' },
  fromDiameterHint: {
    tr: 'Çevre π·(D+t); katalog sac boylarıyla n tam plaka + tek kapama plakası',
    en: 'Circumference π·(D+t); n catalogue plates + one closure plate',
  },
  explicit: { tr: 'Açık tanım', en: 'Explicit' },
  explicitHint: {
    tr: 'Kuşak sayısı, yükseklik, kalınlık, plaka boyu ve adedi elle (saha verisi)',
    en: 'Course count, height, thickness, plate length and count entered (field data)',
  },
  build: { tr: 'Yapım yöntemi', en: 'Construction method' },
  classic: { tr: 'Klasik (alttan yukarı)', en: 'Classic (bottom-up)' },
  classicHint: {
    tr: 'Taban kuşağı önce; çatı en üst kuşak bitince',
    en: 'Bottom course first; roof after the top course',
  },
  jacking: { tr: 'Kaldırmalı / pistonlu (üstten aşağı)', en: 'Jacking (top-down)' },
  jackingHint: {
    tr: 'En üst kuşak önce kurulur, çatı erken eklenir, kuşaklar alta eklenir',
    en: 'Top course first, roof early, courses added beneath',
  },
  buildNote: {
    tr: 'Yapım yöntemi ilerleme sırasını ve “sıradaki kuşak”ı belirler; NDT kuralları yine fiziksel konuma göre uygulanır (ör. “en alt kuşak”).',
    en: 'The method sets progress order and “next course”; NDT rules still use the physical position (e.g. “lowest course”).',
  },
});

/**
 * note and question are read as one passage: the note ends in a colon and the question follows it
 * in bold. exceeds receives the excess as a positive number, whereas differs keeps its sign: with
 * 1447 mm missing and 1400 mm entered it shows −47, so a minus means shorter than computed. gap
 * stands alone, as ClosureStep hides differs and short once the answer is no. exceeds also quotes
 * the name of another step, “Shell and plates”, and has to follow if that step is renamed.
 */
export const CLOSURE = texts({
  note: {
    tr: 'Kapama boyu, çevreden (π·(D+t)) seçilen plaka boyları düşülerek kalan gerçek eksik ölçüdür; diğer plakalar uzatılmaz / kesilmez. Değeri sahadaki ölçüye göre değiştirebilirsiniz. Ardından her kuşak için yanıtlayın:',
    en: 'The closure length is the real missing length after the chosen plates (π·(D+t) − Σ L); other plates are never stretched or cut. Adjust to the field value if needed, then answer for each course:',
  },
  question: {
    tr: '“Bu ölçü sahada çevreyi tam kapatıyor mu?”',
    en: '“Does this length fully close the ring on site?”',
  },
  all: { tr: 'Tümüne Evet', en: 'Yes to all' },
  waiting: { tr: '{{count}} kuşak yanıt bekliyor', en: '{{count}} course(s) awaiting an answer' },
  exceeds: {
    tr: 'Plakalar çevreyi {{length}} mm aşıyor — “Gövde ve plakalar” adımında adedi azaltın.',
    en: 'Plates exceed the ring by {{length}} mm — reduce the count in step “Shell and plates”.',
  },
  exact: {
    tr: 'Plakalar çevreyi tam kapatıyor; kapama plakası yok.',
    en: 'Plates close the ring exactly; no closure plate.',
  },
  missing: { tr: 'hesaplanan eksik', en: 'computed missing' },
  length: { tr: 'Kapama boyu', en: 'Closure length' },
  closes: { tr: 'Sahada çevreyi tam kapatıyor mu?', en: 'Closes the ring on site?' },
  yes: { tr: 'Evet', en: 'Yes' },
  no: { tr: 'Hayır', en: 'No' },
  gap: {
    tr: 'Çizimde {{length}} mm “kapama eksik” boşluğu gösterilir; halka açık kalır (uyarı).',
    en: 'A {{length}} mm “closure missing” gap is shown; ring stays open (warning).',
  },
  differs: {
    tr: 'Girilen değer hesaptan {{length}} mm farklı — saha ölçüsü aynen çizilir.',
    en: 'Entered value differs by {{length}} mm — the field value is drawn as entered.',
  },
  short: { tr: 'Kısa kapama plakası (bilgi).', en: 'Short closure plate (info).' },
});

/**
 * Here fullLayout and annularOnly are labels that BottomStep pairs by hand with the stored modes,
 * so these keys are not data, unlike the groups in GENERAL. Lengths carry their unit in the label
 * because the fields of that step are given none. The last four labels before the note belong to
 * the full layout and are hidden in the other mode; the note shows in both. It describes how the
 * plates are laid, with rows shifted by half a plate, so 5000 mm for plates of 10000 mm, and has
 * to follow if the layout changes.
 */
export const BOTTOM = texts({
  title: { tr: 'Taban', en: 'Bottom' },
  fullLayout: { tr: 'Tam plaka yerleşimi', en: 'Full plate layout' },
  fullLayoutHint: {
    tr: 'Annular halka + dikdörtgen plakalar + sketch (kenar) plakaları, gerçek ölçüler',
    en: 'Annular ring + rectangular + sketch plates, true sizes',
  },
  annularOnly: { tr: 'Yalnız annular', en: 'Annular only' },
  annularOnlyHint: {
    tr: 'Annular plakalar ve radyal dikişler; orta taban modellenmez',
    en: 'Annular plates and radial joints; centre not modelled',
  },
  count: { tr: 'Annular plaka sayısı', en: 'Annular plates' },
  width: { tr: 'Annular radyal genişlik (mm)', en: 'Annular radial width (mm)' },
  projection: { tr: 'Gövde dışı taşma (mm)', en: 'Projection outside shell (mm)' },
  thickness: { tr: 'Annular t (mm)', en: 'Annular t (mm)' },
  plateWidth: { tr: 'Taban plaka eni (mm)', en: 'Bottom plate width (mm)' },
  plateLength: { tr: 'Taban plaka boyu (mm)', en: 'Bottom plate length (mm)' },
  plateThickness: { tr: 'Taban t (mm)', en: 'Bottom t (mm)' },
  lap: { tr: 'Bindirme (mm)', en: 'Lap (mm)' },
  note: {
    tr: 'Sıralar yarım boy kaydırılır; daireyle kesişen kenar plakaları otomatik sketch (SK) olur. API 650 5.1.5.4 üç plaka bindirme ≥ 300 mm burada denetlenmez.',
    en: 'Rows are staggered by half a plate; plates crossing the circle become sketch (SK) plates. API 650 5.1.5.4 three-plate lap ≥ 300 mm is not checked here.',
  },
});

/**
 * The short nouns are set behind a number and stay lower case: 40 plates with 5 closing ones read
 * “40 shell plates (5 closure)”. lost is called with the whole result of lostData, so its
 * placeholders have to match the property names links and plates. It shows once their sum is above
 * 0, so one of them may read 0, as in 0 seams and 3 plate records. It also tells the user that
 * welds and data are kept, which the code that saves a tank has to honour. sound appears when the
 * layout has no issues.
 */
export const SUMMARY = texts({
  courses: { tr: 'kuşak', en: 'courses' },
  shellPlates: { tr: 'gövde plakası', en: 'shell plates' },
  closure: { tr: 'kapama', en: 'closure' },
  shellSeams: { tr: 'gövde dikişi', en: 'shell seams' },
  segments: { tr: 'yatay segment', en: 'h. segments' },
  bottomPlates: { tr: 'taban plakası', en: 'bottom plates' },
  bottomSeams: { tr: 'taban dikişi', en: 'bottom seams' },
  lost: {
    tr: '{{links}} bağlı dikiş ve {{plates}} plaka verisi yeni yerleşimde yok. Hiçbir kaynak silinmez: kaynaklar “yerleşmemiş” listesine düşer; plaka / dikiş verileri saklı kalır ve ölçüler geri alınırsa yeniden görünür.',
    en: '{{links}} linked seam(s) and {{plates}} plate record(s) are not in the new layout. No weld is deleted: welds move to “unplaced”; plate / seam data is kept and reappears if the layout is restored.',
  },
  sound: { tr: 'Yerleşim kontrollerinde uyarı yok.', en: 'No layout warnings.' },
  note: {
    tr: 'Kaydedince tanım bu Weld Log projesinde saklanır (yedek, arşiv ve geri al kapsamında).',
    en: 'On save the definition is stored in this Weld Log project (backup, archive and undo included).',
  },
});

/**
 * The single braces in note are shown to the user as they stand: {c} or {n} is what they type into
 * a template, unlike the double braces that texts fills. The list covers the value names used by
 * the examples in CODE_TEMPLATES: c, n, h, H, tag and k; a new one has to be explained here too.
 * The hints follow one seam through both choices: H1 lies between courses 1 and 2, so H1-07 takes
 * its 07 from plate T2-07 above it or T1-07 below it. closure labels the second plate sample,
 * suffix the field that changes it.
 */
export const NUMBERING = texts({
  scheme: { tr: 'Numaralandırma şeması', en: 'Numbering scheme' },
  storedScheme: {
    tr: 'Mevcut tankta şema Proje ayarları → Tank bölümünden "Önizle ve uygula" ile değiştirilir (kaynak no’ları ve bağlar korunarak).',
    en: 'For an existing tank change the scheme in Project settings → Tank with "Preview and apply" (weld numbers and links are kept).',
  },
  courses: { tr: 'Kuşak numaraları', en: 'Course numbers' },
  fromBottom: { tr: 'Alttan (1 = taban kuşağı)', en: 'From bottom (1 = bottom course)' },
  fromBottomHint: { tr: 'Yaygın pratik', en: 'Common practice' },
  fromTop: { tr: 'Üstten (1 = en üst kuşak)', en: 'From top (1 = top course)' },
  fromTopHint: { tr: 'Kaldırmalı yöntemde kurulum sırasıyla', en: 'Matches jacking build order' },
  segments: {
    tr: 'Yatay dikiş segment adresleri (H1-07 …)',
    en: 'Horizontal seam segment addresses (H1-07 …)',
  },
  weldedSegments: {
    tr: 'Segmentlere kaynak bağlı: adresleri artık değişmez.',
    en: 'Segments have welds: their addresses stay.',
  },
  upper: { tr: 'Üst kuşak plakalarına göre', en: 'By upper course plates' },
  upperHint: { tr: 'H1-07 = T2-07’nin alt kenarı', en: 'H1-07 = bottom edge of T2-07' },
  lower: { tr: 'Alt kuşak plakalarına göre', en: 'By lower course plates' },
  lowerHint: { tr: 'H1-07 = T1-07’nin üst kenarı', en: 'H1-07 = top edge of T1-07' },
  note: {
    tr: 'Yer tutucular: {c} kuşak, {n} sıra (sıfır dolgulu), {h} yatay dikiş no, {H} yatay dikiş kodu, {tag} açıklık etiketi, {k} açıklık dikiş no. Kodlar haritada tek tek de değiştirilebilir (çift tık / F2).',
    en: 'Placeholders: {c} course, {n} sequence (zero-padded), {h} horizontal no., {H} horizontal code, {tag} opening tag, {k} opening seam no. Codes can also be edited one by one in the map (double-click / F2).',
  },
  closure: { tr: 'kapama', en: 'closure' },
  suffix: { tr: 'Kapama soneki', en: 'Closure suffix' },
  pad: { tr: 'Sıra no basamak', en: 'Sequence digits' },
});
