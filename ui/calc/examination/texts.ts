/*
 * Holds the Turkish and English wording for three examination tools: the ISO 5817 levels, the
 * acceptance criteria and the sampling of welds. The wording is grouped by tool, with the verdicts
 * accept and reject standing outside the groups. A component reads such a table with useTexts,
 * which gives it the wording to show, and then takes the group it needs. Both languages stand side
 * by side in each entry, so a limit, clause number or example quoted in a sentence has to be
 * changed in the two of them together.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Some entries depend on each other's wording. The sentence in unverifiedRows quotes the mark from
 * unverified word for word, so a new mark needs a new sentence, or the reader looks for a mark
 * that no row carries. The rejects entry starts with its own space and dash because it is added
 * straight after other text, and its {{count}} is a place to be filled in when the text is used;
 * the name in the braces must be the same in both languages.
 */
export const TEXTS = texts({
  judgement: {
    accept: { tr: 'KABUL', en: 'ACCEPT' },
    reject: { tr: 'RET', en: 'REJECT' },
  },
  levels: {
    title: { tr: 'ISO 5817 kalite seviyeleri — hızlı bakış', en: 'ISO 5817 quality levels — quick look' },
    manual: { tr: 'Görsel değerlendirme', en: 'Visual assessment' },
    imperfection: { tr: 'Kusur', en: 'Imperfection' },
    stringency: {
      tr: 'B en sıkı, D en gevşek seviyedir. Ürün standardının ya da şartnamenin istediği sütun geçerlidir; ör. EN 1090-2 EXC2 → C, EXC3 → B.',
      en: 'B is the most stringent level, D the least. The column required by the product standard or the specification applies; e.g. EN 1090-2 EXC2 → C, EXC3 → B.',
    },
  },
  acceptance: {
    title: { tr: 'Kabul kriterleri — ASME / API / AWS', en: 'Acceptance criteria — ASME / API / AWS' },
    manual: { tr: 'Görsel / tablo değerlendirmesi', en: 'Assess visually / per chart' },
    na: { tr: 'Bu kaynak tipinde kriter yok', en: 'No criterion for this weld type' },
    method: { tr: 'Yöntem', en: 'Method' },
    imperfection: { tr: 'Kusur', en: 'Imperfection' },
    limit: { tr: 'Sınır', en: 'Limit' },
    reference: { tr: 'Atıf', en: 'Reference' },
    page: { tr: 's.', en: 'p.' },
    unverified: { tr: 'doğrulanmadı', en: 'not verified' },
    unverifiedTip: {
      tr: 'Değer arşivdeki PDF ile karşılaştırılamadı',
      en: 'Value not checked against the archived PDF',
    },
    unverifiedRows: {
      tr: '"doğrulanmadı" işaretli satırlar arşivdeki standart metniyle karşılaştırılamadı; kullanmadan önce kontrol edin.',
      en: 'Rows marked "not verified" could not be checked against the archived standard; verify before use.',
    },
    abridged: {
      tr: "Kısaltılmış özet: şartname daha sıkı kriter isteyebilir. Toplam / dağılım koşulları (ör. 150 mm'de toplam boy, yuvarlak gösterge çizelgeleri) satır metninde verilir ve ayrıca kontrol edilir.",
      en: 'Abridged summary: the specification may require stricter criteria. Cumulative / distribution conditions (e.g. total length per 150 mm, rounded indication charts) are given in the row text and must be checked separately.',
    },
  },
  sampling: {
    title: { tr: 'Muayene oranı', en: 'Examination percentage' },
    pieces: { tr: 'adet', en: 'pcs' },
    welds: { tr: 'Muayene edilecek kaynak', en: 'Welds to examine' },
    length: { tr: 'Muayene edilecek uzunluk', en: 'Length to examine' },
    roundedUp: { tr: 'yukarı yuvarlandı', en: 'rounded up' },
    actual: { tr: 'Gerçekleşen oran', en: 'Actual percentage' },
    missing: {
      tr: 'Toplamı (kaynak sayısı tam sayı) ve 0–100 arası oranı girin.',
      en: 'Enter the total (whole number of welds) and a percentage 0–100.',
    },
    random: {
      tr: 'Örnek her kaynakçının işini kapsayacak biçimde lot içinden rastgele seçilir; seçim kaynakçıya önceden bildirilmez (B31.3 341.4.1(b)).',
      en: 'Select the sample at random within the lot so that each welder is represented, without disclosing the selection to the welder (B31.3 341.4.1(b)).',
    },
    progressive: { tr: 'Kademeli örnekleme (B31.3 341.3.4)', en: 'Progressive sampling (B31.3 341.3.4)' },
    rejects: { tr: ' — ret: {{count}}', en: ' — rejects: {{count}}' },
    extra: { tr: 'Toplam ek muayene', en: 'Total additional' },
    joints: { tr: 'kaynak', en: 'joints' },
    outcome: {
      accept: {
        tr: 'Lot kabul (retler onarılıp yeniden muayene edilir)',
        en: 'Lot accepted (defective joints repaired and re-examined)',
      },
      continue: { tr: 'Sonraki adımın sonucu bekleniyor', en: 'Awaiting result of the next step' },
      full: {
        tr: 'Lotun kalanı %100 muayene / değiştirme',
        en: 'Remaining lot: 100 % examination / replacement',
      },
    },
  },
});
