/*
 * Gathers the Turkish and English wording around an estimate of welding consumables: section
 * headings, messages for a drawing that lacks what is needed, result labels and the project list.
 * The terms under `word` come from the model, so the wording shared with the field tables is kept
 * in one place. The whole tree goes through texts() once, when the module loads. The nesting of
 * the keys is the path by which a component reaches a text.
 */
import { WORDS } from '#model/calc/consumables/words.ts';
import { texts } from '#ui/text/texts.ts';

/**
 * Some texts quote others and must change with them. `list.none` repeats the label of `list.add`
 * in both languages, and `noBranch` spells out a path through the palette, so it has to follow the
 * names used there. Keep `tr` and `en` in step for each entry. `part.gas` names the gas as a kind
 * of consumable, while `list.gas` carries the unit m³ as well, so the two can't stand in for each
 * other.
 */
export const TEXTS = texts({
  word: WORDS,
  defaults: { tr: 'Varsayılanlar', en: 'Defaults' },
  inputs: { tr: 'Girdiler', en: 'Inputs' },
  usage: { tr: 'Proses ve sarf', en: 'Process and consumables' },
  prices: { tr: 'Birim fiyatlar (opsiyonel)', en: 'Unit prices (optional)' },
  take: { tr: 'Açık çizimden al', en: 'Take from open drawing' },
  noGroove: {
    tr: 'Açık çizimde kaynak ağzı bulunamadı (iki parça arasında boşluk ya da çizilmiş paso gerekir).',
    en: 'No weld groove found in the open drawing (it needs a gap between two parts, or drawn passes).',
  },
  noBranch: {
    tr: 'Açık çizimde dal (kurt ağzı) birleşimi yok. Paletten Borular → Özel birleştirmeler → Dal birleşimi ekleyin.',
    en: 'The open drawing has no branch (fish-mouth) connection. Add one from the palette: Tubes and pipes → Special joints → Branch (fish-mouth).',
  },
  back: { tr: 'Parametrelere dön', en: 'Back to parameters' },
  wall: { tr: 'et', en: 'wall' },
  useWall: { tr: 'Et kalınlığını t yap', en: 'Use wall as t' },
  branchNote: {
    tr: 'Dikiş boyu = dal dış çapı ile ana boru dış yüzeyinin kesişim eğrisi (sayısal integral); kesit alanı dikiş boyunca ortalama.',
    en: 'Seam length = intersection curve of branch OD and main pipe OD (numerical integral); section area averaged along the seam.',
  },
  courses: { tr: 'kat', en: 'courses' },
  plates: { tr: 'sac/kat', en: 'plates/course' },
  seams: { tr: 'Dahil edilecek dikişler', en: 'Seams to include' },

  results: { tr: 'Sonuçlar', en: 'Results' },
  missing: {
    tr: 'Kesit alanı veya uzunluk hesaplanamadı; girdileri kontrol edin.',
    en: 'Cross-section or length could not be calculated; check the inputs.',
  },
  groove: { tr: 'ağız', en: 'groove' },
  reinforcement: { tr: 'takviye', en: 'reinforcement' },
  perMetre: { tr: 'Birim yığılan', en: 'Deposit per metre' },
  pieces: { tr: 'adet', en: 'pcs' },
  cylinders: { tr: 'tüp', en: 'cyl.' },
  part: {
    filler: { tr: 'Dolgu', en: 'Filler' },
    gas: { tr: 'Gaz', en: 'Gas' },
    flux: { tr: 'Toz', en: 'Flux' },
    labor: { tr: 'İşçilik', en: 'Labour' },
  },

  list: {
    title: { tr: 'Kaynak listesi (proje toplamı)', en: 'Weld list (project total)' },
    add: { tr: 'Listeye ekle', en: 'Add to list' },
    save: { tr: "Excel'e aktar", en: 'Export to Excel' },
    none: {
      tr: 'Henüz satır yok. Hesabı "Listeye ekle" ile kaydedin; farklı ağız/proses satırları toplanır.',
      en: 'No rows yet. Save the calculation with "Add to list"; rows with different joints/processes are totalled.',
    },
    gas: { tr: 'Gaz m³', en: 'Gas m³' },
    remove: { tr: 'Sil', en: 'Delete' },
    file: { tr: 'sarf-malzeme', en: 'consumables' },
    failed: { tr: 'Excel dosyası oluşturulamadı.', en: 'Could not create the Excel file.' },
  },
});
