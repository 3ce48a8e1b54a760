/*
 * Holds the Turkish and English wording for the dialogs about tank parts and for the plate panel,
 * one group for each. Components read a group through useTexts; code that runs outside rendering,
 * such as edit in useTankPart, uses textsNow. A text with a place in double braces is called with
 * an object that has a member of that name: removal with the tag N2 gives "Remove N2?" in English.
 * Some member names are also values in the code: tagProblem is noTag or tagUsed, and PartDialog
 * looks that word up in PART, so neither can be renamed on one side alone.
 */
import { texts } from '#ui/text/texts.ts';

/** Texts of all dialogs about a part of the tank. */
export const PART = texts({
  tag: { tr: 'Etiket', en: 'Tag' },
  tagUsed: { tr: 'Etiket kullanılıyor', en: 'Tag in use' },
  noTag: { tr: 'Etiket girin', en: 'Enter a tag' },
  noNumber: { tr: 'Geçerli bir sayı girin', en: 'Enter a valid number' },
  outside: { tr: 'Gövde dışında!', en: 'Outside the shell!' },
  seams: { tr: 'Dikişler', en: 'Seams' },
  remove: { tr: 'Kaldır', en: 'Remove' },
  removal: { tr: '{{tag}} kaldırılsın mı?', en: 'Remove {{tag}}?' },
  kept: {
    tr: 'Dikişlerine bağlı kaynaklar silinmez, yerleşmemiş listesine düşer.',
    en: 'Linked welds are kept as unplaced.',
  },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  save: { tr: 'Kaydet', en: 'Save' },
  tankGone: {
    tr: 'Bu tank artık projede yok; hiçbir şey kaydedilmedi.',
    en: 'This tank is no longer in the project; nothing was saved.',
  },
});

/**
 * The keys under types, zones and positions are the words a record holds, not mere labels:
 * newOpening starts with the type manhole or nozzle, the zone shell and the position mode angle,
 * and each is found here. The marks and tips share their three keys, so a new mark needs a tip
 * under the same name. There is no kept in this group, and PartDialog then falls back to the one
 * in PART when it asks about a removal. The order told in placeTip, save first and then drag, is
 * also that of goOn in PartDialog, which acts only after save returned true.
 */
export const OPENING = texts({
  title: { tr: 'Açıklık {{tag}}', en: 'Opening {{tag}}' },
  add: { tr: 'Manhol / nozul ekle', en: 'Add manhole / nozzle' },
  type: { tr: 'Tip', en: 'Type' },
  types: {
    manhole: { tr: 'Manhol', en: 'Manhole' },
    nozzle: { tr: 'Nozul', en: 'Nozzle' },
    cleanout: { tr: 'Temizleme kapağı', en: 'Clean-out' },
    other: { tr: 'Diğer', en: 'Other' },
  },
  zone: { tr: 'Yer', en: 'Location' },
  zones: {
    shell: { tr: 'Gövde', en: 'Shell' },
    bottom: { tr: 'Taban', en: 'Bottom' },
    roof: { tr: 'Çatı', en: 'Roof' },
  },
  size: { tr: 'Boyun dış çapı (mm)', en: 'Neck OD (mm)' },
  elevation: { tr: 'Kot — tabandan merkez (mm)', en: 'Elevation — centre from bottom (mm)' },
  course: { tr: 'Kuşak {{no}}', en: 'Course {{no}}' },
  radius: { tr: 'Merkezden yarıçap (mm)', en: 'Radius from centre (mm)' },
  pad: { tr: 'Takviye (pad) dış çapı (mm, 0 = yok)', en: 'Reinforcing pad OD (mm, 0 = none)' },
  weldSize: { tr: 'Çevre kaynak boyutu W (mm)', en: 'Periphery weld size W (mm)' },
  weldSizeTip: {
    tr: 'Şekil 5.6 not 4: çevre kaynak boyutu (köşe kaynak bacağı / insert kalınlığı); boşsa kuşak kalınlığı',
    en: 'Fig. 5.6 note 4: periphery weld size; empty = course thickness',
  },
  marks: {
    lowType: {
      tr: 'Alçak tip (tombstone / insert tabana uzanır)',
      en: 'Low type (tombstone / insert extends to bottom)',
    },
    onSeamAccepted: {
      tr: 'Dikiş üzerinde — Alıcı / anlaşma kabulü',
      en: 'On a seam — Purchaser / agreement accepted',
    },
    pwht: { tr: 'Çevre kaynağı PWHT (gerilim giderme)', en: 'Periphery weld PWHT (stress relieved)' },
  },
  tips: {
    lowType: {
      tr: 'Şekil 5.6 ölçü D, Tablo 5.6a sütun 9 (API 650); 5.14.3 (API 620); 13.7.2 not (EN 14015)',
      en: 'Fig. 5.6 dim. D, Table 5.6a col. 9 (API 650); 5.14.3 (API 620); 13.7.2 note (EN 14015)',
    },
    onSeamAccepted: {
      tr: 'API 650 Şekil 5.6 not 6 / 5.7.3.4; EN 14015 13.7.2',
      en: 'API 650 Fig. 5.6 note 6 / 5.7.3.4; EN 14015 13.7.2',
    },
    pwht: { tr: 'API 650 5.7.3.2', en: 'API 650 5.7.3.2' },
  },
  position: { tr: 'Konum', en: 'Position' },
  positions: {
    angle: { tr: 'Açı (°)', en: 'Angle (°)' },
    seam: { tr: 'Düşey dikişten mesafe', en: 'Distance from a vertical seam' },
  },
  angle: { tr: 'Açı (0° = Kuzey, saat yönü)', en: 'Angle (0° = North, clockwise)' },
  seam: { tr: 'Referans dikiş', en: 'Reference seam' },
  distance: { tr: 'Mesafe (mm, saat yönü +)', en: 'Distance (mm, clockwise +)' },
  welds: {
    neck: { tr: 'boyun–gövde', en: 'neck–shell' },
    pad: { tr: 'pad–gövde', en: 'pad–shell' },
    padNeck: { tr: 'pad–boyun', en: 'pad–neck' },
  },
  spacing: {
    API650: {
      tr: 'Kaynak aralıkları — API 650 (2025) 5.7.3 / Şekil 5.6 (A–G, Tablo 5.6a)',
      en: 'Weld spacing — API 650 (2025) 5.7.3 / Fig. 5.6 (A–G, Table 5.6a)',
    },
    EN14015: { tr: 'Kaynak aralıkları — EN 14015:2004 13.7.2', en: 'Weld spacing — EN 14015:2004 13.7.2' },
    API620: {
      tr: 'Açıklık aralıkları — API 620 (2013 Ek 3 2021) 5.14.5 / 5.17 (dikişe asgari mesafe API 620’de tanımlı değil)',
      en: 'Opening spacing — API 620 5.14.5 / 5.17 (no seam distance rule in API 620)',
    },
  },
  spacingOk: {
    tr: 'Dikişlere ve diğer açıklıklara aralıklar uygun.',
    en: 'Spacing to seams and other openings is OK.',
  },
  place: { tr: 'Haritada konumlandır', en: 'Place on map' },
  placeTip: { tr: 'Kaydet ve haritada sürükleyerek yerleştir', en: 'Save and drag it into place on the map' },
});

/**
 * PatchDialog hands this whole group to PartDialog, which needs title and add at the top level.
 * The keys of kinds and shapes become the options of the two choices and are written to the patch
 * as they stand. The keys of rules must cover whatever ruleOf returns: three for inserts, and
 * circle and rect for the other kinds, so a new shape needs an entry in shapes and in rules. Both
 * diameter and width label the same member w. The values for course arrive already formatted for
 * the language: 2, 10 and 2400 read "Course 2 · t 10 mm · h 2400".
 */
export const PATCH = texts({
  title: { tr: 'Yama / insert {{tag}}', en: 'Patch / insert {{tag}}' },
  add: { tr: 'Yama / insert plaka ekle', en: 'Add patch / insert plate' },
  kind: { tr: 'Tür', en: 'Kind' },
  kinds: {
    insert: { tr: 'Insert plaka (açıklık takviyesi)', en: 'Insert plate (opening reinforcement)' },
    door: { tr: 'Kapı levhası (door sheet, API 653)', en: 'Door sheet (API 653)' },
    replacement: { tr: 'Yenileme plakası (API 653)', en: 'Replacement plate (API 653)' },
  },
  shape: { tr: 'Biçim', en: 'Shape' },
  shapes: { rect: { tr: 'Dikdörtgen', en: 'Rectangular' }, circle: { tr: 'Daire', en: 'Circular' } },
  angle: { tr: 'Merkez açısı (°)', en: 'Centre angle (°)' },
  elevation: { tr: 'Merkez kotu (mm)', en: 'Centre elevation (mm)' },
  course: {
    tr: 'Kuşak {{no}} · t {{thickness}} mm · h {{height}}',
    en: 'Course {{no}} · t {{thickness}} mm · h {{height}}',
  },
  diameter: { tr: 'Çap (mm)', en: 'Diameter (mm)' },
  width: { tr: 'Genişlik (mm)', en: 'Width (mm)' },
  height: { tr: 'Yükseklik (mm)', en: 'Height (mm)' },
  courseHeight: { tr: 'Kuşak yüksekliği', en: 'Course height' },
  thickness: { tr: 'Kalınlık (mm)', en: 'Thickness (mm)' },
  hasOpening: { tr: 'Açıklık içerir', en: 'Contains an opening' },
  rules: {
    insert653: {
      tr: 'API 653 12.2.1.8 (s.97): insert–gövde alın kaynakları tam RT.',
      en: 'API 653 12.2.1.8 (p.97): insert-to-shell butt welds fully radiographed.',
    },
    insertFull: {
      tr: 'API 650 8.1.2.2 e (s.181): kuşak yüksekliğinde insert — komşu kuşak kuralları.',
      en: 'API 650 8.1.2.2 e (p.181): full-height insert — adjacent course rules.',
    },
    insert: {
      tr: 'API 650 8.1.2.2 d (s.179): açıklıklı, kuşaktan kısa insert çevresi tam RT.',
      en: 'API 650 8.1.2.2 d (p.179): periphery of a short insert with openings fully radiographed.',
    },
    circle: {
      tr: 'API 653 12.2.1.6.1 (s.96): en az 1 film; t > 1 in. tam RT.',
      en: 'API 653 12.2.1.6.1 (p.96): at least 1 film; t > 1 in. full RT.',
    },
    rect: {
      tr: 'API 653 12.2.1.6.2 (s.97): ≥ 1 düşey, ≥ 1 yatay, her köşede 1 film; t > 1 in. düşeyler tam RT; mevcut dikiş kesişimleri RT (12.2.1.6).',
      en: 'API 653 12.2.1.6.2 (p.97): ≥ 1 vertical, ≥ 1 horizontal, one per corner; t > 1 in. verticals full RT; junctions with existing welds RT (12.2.1.6).',
    },
  },
});

export const BOTTOM_PATCH = texts({
  title: { tr: 'Taban yaması {{tag}}', en: 'Bottom patch {{tag}}' },
  add: { tr: 'Taban yaması / onarım ekle (API 653)', en: 'Add bottom patch / repair (API 653)' },
  kinds: {
    patch: { tr: 'Kaynakla eklenen yama plakası (9.11.1)', en: 'Welded-on patch plate (9.11.1)' },
    weldRepair: { tr: 'Kaynak dolgulu onarım alanı (12.1.7.3)', en: 'Weld-deposit repair area (12.1.7.3)' },
  },
  shapes: {
    rect: { tr: 'Dikdörtgen (köşeler yuvarlatılmış)', en: 'Rectangular (rounded corners)' },
    circle: { tr: 'Daire', en: 'Circular' },
    tombstone: { tr: 'Tombstone (gövdeye uzanır)', en: 'Tombstone (extends to shell)' },
  },
  angle: { tr: 'Açı (°)', en: 'Angle (°)' },
  radius: { tr: 'Merkezden yarıçap (mm)', en: 'Radius from centre (mm)' },
  shellRadius: { tr: 'Gövde iç yarıçapı {{radius}} mm', en: 'Shell inside radius {{radius}} mm' },
  along: { tr: 'Gövdeye paralel boyut (mm)', en: 'Dimension parallel to shell (mm)' },
  radial: { tr: 'Radyal boyut (mm)', en: 'Radial dimension (mm)' },
  critical: {
    tr: 'Kritik bölgede (API 653 3.10, s.16: gövde iç kenarından 3 in.)',
    en: 'In the critical zone (API 653 3.10, p.16: within 3 in. of the shell)',
  },
  notCritical: { tr: 'Kritik bölge dışında', en: 'Outside the critical zone' },
  ndt: {
    tr: 'NDT: VT + vakum kutusu / iz gazı (12.1.7.1, s.95)',
    en: 'NDT: VT + vacuum box / tracer gas (12.1.7.1, p.95)',
  },
  ndtRepair: { tr: '; MT / PT (12.1.7.3)', en: '; MT / PT (12.1.7.3)' },
  ndtCritical: {
    tr: '; kök ve son paso MT / PT (12.1.7.2)',
    en: '; root and final pass MT / PT (12.1.7.2)',
  },
  kept: {
    tr: 'Bağlı kaynaklar silinmez, yerleşmemiş listesine düşer.',
    en: 'Linked welds are kept as unplaced.',
  },
});

/**
 * The names code, heatNo, certNo and material are those of the plate's entry, since field in
 * PlatePanel looks up its label by the member it edits. The keys of zones are matched with the
 * zone of the plate in the layout. The English closure is in lower case because it follows the
 * zone after a dot, as in "Roof · closure plate". While custom appears only for plates marked so,
 * heatNote is always shown and describes enterHeat: a weld with X as its first heat and no second
 * one keeps X and takes the new heat as its second.
 */
export const PLATE = texts({
  zones: {
    shell: { tr: 'Gövde', en: 'Shell' },
    annular: { tr: 'Annular', en: 'Annular' },
    bottom: { tr: 'Taban', en: 'Bottom' },
    sketch: { tr: 'Taban (sketch)', en: 'Bottom (sketch)' },
    roof: { tr: 'Çatı', en: 'Roof' },
    patch: { tr: 'Yama / insert plaka', en: 'Patch / insert plate' },
    bpatch: { tr: 'Taban yaması', en: 'Bottom patch' },
  },
  closure: { tr: 'kapama plakası', en: 'closure plate' },
  close: { tr: 'Kapat', en: 'Close' },
  plate: { tr: 'Plaka', en: 'Plate' },
  code: { tr: 'Kod', en: 'Code' },
  size: { tr: 'Ölçü (boy × en × t)', en: 'Size (L × W × t)' },
  heatNo: { tr: 'Heat no', en: 'Heat no.' },
  certNo: { tr: 'Sertifika no', en: 'Certificate no.' },
  material: { tr: 'Malzeme', en: 'Material' },
  custom: {
    tr: 'Katalog dışı ölçü — sahadaki gerçek ölçü olarak aynen çizildi.',
    en: 'Not in catalogue — drawn as entered (field size).',
  },
  heatNote: {
    tr: 'Heat girilince bu plakaya bağlı kaynakların boş “Isı no” alanları otomatik doldurulur (dolu olanlar değişmez).',
    en: 'Entering a heat no. fills the empty heat fields of welds on this plate (filled ones are kept).',
  },
  seams: { tr: 'Plakanın dikişleri', en: 'Seams of this plate' },
});
