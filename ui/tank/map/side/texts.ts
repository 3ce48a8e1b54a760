import { texts } from '#ui/text/texts.ts';

/** Texts of the column beside the maps. */
export const TEXTS = texts({
  column: { tr: 'Kenar paneli', en: 'Side panel' },
  progress: {
    note: { tr: '(yapım sırası, uzunluk ağırlıklı)', en: '(build order, length-weighted)' },
    part: { tr: 'Kısım', en: 'Part' },
    erection: { tr: 'Montaj', en: 'Erection' },
    seams: { tr: 'Dikiş', en: 'Seams' },
    welded: { tr: 'Kaynak', en: 'Weld' },
    ndt: { tr: 'NDT', en: 'NDT' },
    accepted: { tr: 'Kabul', en: 'Acc.' },
    bottom: { tr: 'Taban', en: 'Bottom' },
    roof: { tr: 'Çatı', en: 'Roof' },
    lowest: { tr: ' (taban kuşağı)', en: ' (bottom)' },
    top: { tr: ' (üst)', en: ' (top)' },
    next: { tr: ' · sıradaki', en: ' · next' },
  },
  unplaced: {
    none: {
      tr: 'Tüm Weld Log kaynakları bir dikişe bağlı.',
      en: 'Every Weld Log weld is linked to a seam.',
    },
    note: {
      tr: 'Numarası bir dikiş koduyla eşleşmeyen kaynaklar. Haritada bir dikişin üstüne sürükleyip bırakın.',
      en: 'Welds whose number matches no seam code. Drag onto a seam in the map.',
    },
    tip: { tr: 'Sürükle: dikişe bağla · çift tık: ayrıntı', en: 'Drag: link to seam · double-click: details' },
    scheme: {
      tr: '{{count}} kaynak no "{{scheme}}" şemasına uyuyor; etkin şema farklı.',
      en: '{{count}} weld numbers match the "{{scheme}}" scheme; the active scheme differs.',
    },
    sequential: { tr: 'Sıralı ({{prefix}}VW-n …)', en: 'Sequential' },
    byCourse: { tr: 'Kuşak bazlı (V1-01 …)', en: 'Per course' },
    change: { tr: 'Şemayı değiştir (Proje ayarları)', en: 'Change scheme (Project settings)' },
  },
  parts: {
    insert: { tr: 'insert', en: 'insert' },
    door: { tr: 'kapı levhası', en: 'door sheet' },
    replacement: { tr: 'yenileme', en: 'replacement' },
    patch: { tr: 'yama plakası', en: 'patch plate' },
    weldRepair: { tr: 'kaynak dolgulu onarım', en: 'weld-deposit repair' },
    hasIssue: { tr: 'Yerleşim uyarısı var', en: 'Has a layout warning' },
  },
  openings: {
    none: { tr: 'Manhol / nozul yok.', en: 'No manholes / nozzles.' },
    add: { tr: 'Manhol / nozul ekle', en: 'Add manhole / nozzle' },
    manhole: { tr: 'Manhol', en: 'Manhole' },
    nozzle: { tr: 'Nozul', en: 'Nozzle' },
    elevation: { tr: 'kot {{mm}}', en: 'el. {{mm}}' },
    bottom: { tr: 'taban', en: 'bottom' },
    roof: { tr: 'çatı', en: 'roof' },
  },
  patches: { tr: 'Yamalar / insert plakalar', en: 'Patches / insert plates' },
  bottomPatches: { tr: 'Taban yamaları / onarımlar (API 653)', en: 'Bottom patches / repairs (API 653)' },
  issues: {
    tr: '({{warnings}} uyarı · {{infos}} bilgi)',
    en: '({{warnings}} warnings · {{infos}} info)',
  },
});
