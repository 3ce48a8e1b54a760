/*
 * Holds the Turkish and English wording for choosing, previewing and applying a numbering scheme.
 * Components read it through useTexts and code outside rendering through textsNow, both by the
 * same keys. An entry with double braces is called with its values, so `codes({ count: 3 })` gives
 * "3 codes will change" in English; an entry without them is used as it stands.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Both languages of an entry need the same names in double braces, as callers pass one set of
 * values. Single braces, as in `tokens`, are shown literally: they are what the user types into a
 * template. The keys under `presets`, `orders` and `directions` are values of the scheme itself,
 * and those of the last two also make up the options of their selects, in this order. `skipped` is
 * set into `renamed` without a space before it, so it starts with its own comma: "5 weld numbers
 * renamed, 2 conflicts skipped".
 */
export const TEXTS = texts({
  title: { tr: 'Tank — numaralandırma şeması', en: 'Tank — numbering scheme' },
  scheme: { tr: 'Numaralandırma şeması', en: 'Numbering scheme' },
  presets: {
    course: { tr: 'Kuşak bazlı (V1-01, H1-07, T1-01)', en: 'Per course (V1-01, H1-07, T1-01)' },
    sequential: {
      tr: 'Sıralı — tüm tank (S-VW-1, S-HW-1, S-T-1)',
      en: 'Sequential — whole tank (S-VW-1, S-HW-1, S-T-1)',
    },
    custom: { tr: 'Özel şablon', en: 'Custom template' },
  },
  prefix: { tr: 'Ön ek', en: 'Prefix' },
  order: { tr: 'Kuşak sırası', en: 'Course order' },
  orders: {
    bottom: { tr: 'Alttan yukarı', en: 'Bottom up' },
    build: { tr: 'Yapım sırası', en: 'Build order' },
  },
  startAngle: { tr: 'Başlangıç açısı (°)', en: 'Start angle (°)' },
  direction: { tr: 'Yön', en: 'Direction' },
  directions: {
    cw: { tr: 'Saat yönü (üstten)', en: 'Clockwise (from above)' },
    ccw: { tr: 'Saat yönünün tersi', en: 'Counter-clockwise' },
  },
  plate: { tr: 'Gövde plakası şablonu', en: 'Shell plate template' },
  closureSuffix: { tr: 'Kapama soneki', en: 'Closure suffix' },
  junctionCodes: {
    tr: 'T-kesişimlere kendi kodu (kesişim filmi S-T-n/1)',
    en: 'Own codes for T-junctions (junction film S-T-n/1)',
  },
  template: { tr: 'Şablon — {{kind}}', en: 'Template — {{kind}}' },
  tokens: {
    tr: 'Yer tutucular: {prefix} ön ek, {kind} tür kısaltması, {course} kuşak no, {seq} tank boyunca sıra, {seqInCourse} kuşak içi sıra, {plate} plaka kodu, {angle} açı. Kodlar etikettir: kaynak / işaret / film bağları değişmez.',
    en: 'Tokens: {prefix}, {kind} abbreviation, {course} course no., {seq} tank-wide sequence, {seqInCourse} sequence in course, {plate} plate code, {angle} angle. Codes are labels: weld / mark / film links do not change.',
  },
  preview: { tr: 'Numaralandırma önizlemesi', en: 'Numbering preview' },
  example: { tr: 'Örnek', en: 'Example' },
  change: {
    open: { tr: 'Önizle ve uygula…', en: 'Preview and apply…' },
    codes: { tr: '{{count}} kod değişecek', en: '{{count}} codes will change' },
    overrides: { tr: 'Elle verilmiş kod: {{count}} (korunur)', en: 'Manual codes: {{count}} (kept)' },
    renames: { tr: 'Bağlı kaynak no güncellenecek: {{count}}', en: 'Linked weld numbers to rename: {{count}}' },
    conflicts: { tr: 'çakışma (atlanır): {{codes}}', en: 'conflicts (skipped): {{codes}}' },
    reset: {
      tr: 'Elle verilmiş kodları sıfırla (yalnız "uygula" seçeneğinde)',
      en: 'Reset manual codes (only with "apply")',
    },
    rename: {
      tr: 'Yeni şemayı uygula (Weld Log kaynak no’larını da güncelle)',
      en: 'Apply the new scheme (also rename Weld Log weld numbers)',
    },
    newOnly: { tr: 'Yalnız yeni dikişlerde kullan', en: 'Use for new seams only' },
    cancel: { tr: 'Vazgeç', en: 'Cancel' },
    renamed: {
      tr: 'Şema uygulandı: {{codes}} kod, {{welds}} kaynak no güncellendi{{skipped}} (geri al: Ctrl+Z).',
      en: 'Scheme applied: {{codes}} codes, {{welds}} weld numbers renamed{{skipped}} (undo: Ctrl+Z).',
    },
    skipped: { tr: ', {{count}} çakışma atlandı', en: ', {{count}} conflicts skipped' },
    pinned: {
      tr: 'Şema yalnız yeni dikişlerde kullanılacak; mevcut kodlar sabitlendi.',
      en: 'Scheme will apply to new seams only; existing codes were pinned.',
    },
  },
});
