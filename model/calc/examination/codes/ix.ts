// ASME IX, qualification tests of welders and procedures.
import { T } from '#model/inspection/check/inputs.ts';
import type { AcceptanceCode, AcceptanceDefect } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { byT, elong3 } from '../limitRules.ts';
import { ALIGNED } from './viii1.ts';

/**
 * The size limit grows with the thickness until the cap takes over at t = 15, where 0.2 · 15 = 3.
 * So t = 2 allows 0.4 mm, and t = 20 allows 3 mm instead of 4. The rule is given once in words for
 * each language and once as a function of t, and the two have to agree.
 */
const rounded = byT('min(0,2·t; 3 mm)', 'min(0.2·t, 3 mm)', (t) => {
  // The thickness also decides which condition on number or distribution goes with the size. The
  // comparison is strict, so exactly 3 mm already refers to the figure. Each text begins with a
  // semicolon because it is joined directly to the formula.
  const spread =
    t < 3
      ? T("; t < 3 mm: 150 mm'de en fazla 12 gösterge", '; t < 3 mm: max 12 per 150 mm')
      : T('; dağılım: Şekil QW-191.1.2.2(b)(4)', '; distribution: Figure QW-191.1.2.2(b)(4)');
  // Only the size becomes a bound. The number of indications and their distribution stand in the
  // text for a person to check, so a size within the limit does not settle them.
  return MAX(Math.min(0.2 * t, 3), `min(0,2·t; 3)${spread.tr}`, `min(0.2·t, 3)${spread.en}`);
});

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'vt',          methods: ['VT'],       ref: 'QW-194',                            page: '26', name: T('Görsel — çatlak, eksik nüfuziyet / ergime', 'Visual — crack, incomplete penetration / fusion'),
    limit: NP('çatlak yok, tam nüfuziyet ve tam ergime', 'no cracks, complete penetration and fusion') },
  { id: 'rtCrack',     methods: ['RT', 'UT'], ref: 'QW-191.1.2.2(a)(1), QW-191.2.2(a)', page: '22', name: T('RT/UT — çatlak / ergime / nüfuziyet eksikliği', 'RT/UT — crack / incomplete fusion / penetration'),
    limit: NP() },
  { id: 'rtElong',     methods: ['RT', 'UT'], ref: 'QW-191.1.2.2(a)(2), QW-191.2.2(b)', page: '22', name: T('RT/UT — uzun gösterge (boy)', 'RT/UT — elongated indication (length)'),
    limit: elong3 },
  { id: 'rtGroup',     methods: ['RT'],       ref: 'QW-191.1.2.2(a)(3)',                page: '22', name: T('RT — sıralı göstergeler (toplam boy, 12t)', 'RT — aligned indications (aggregate in 12t)'),
    limit: ALIGNED },
  { id: 'rtRounded',   methods: ['RT'],       ref: 'QW-191.1.2.2(b)(2)',                page: '22', name: T('RT — yuvarlak gösterge (boyut)', 'RT — rounded indication (size)'),
    limit: rounded },
  { id: 'bend',        methods: ['MECH'],     ref: 'QW-163(a)',                         page: '19', name: T('Eğme — açık süreksizlik (dış bükey yüzey)', 'Bend — open discontinuity (convex surface)'),
    limit: MAX(3, 'kaynak ve ITAB, her yönde; köşe çatlakları IF/cüruf kaynaklı değilse sayılmaz', 'weld and HAZ, any direction; corner cracks ignored unless from LOF/slag') },
  { id: 'bendOverlay', methods: ['MECH'],     ref: 'QW-163(b)',                         page: '19', name: T('Eğme — korozyona dayanıklı kaplama', 'Bend — corrosion-resistant overlay'),
    limit: MAX(1.5, 'kaplama yüzeyi; ara yüzeyde ≤ 3 mm', 'overlay surface; ≤ 3 mm along interface') },
  { id: 'macro',       methods: ['MECH'],     ref: 'QW-184',                            page: '21', name: T('Makro (performans) — doğrusal gösterge', 'Macro (performance) — linear indication'),
    limit: MAX(0.8, 'ergime eksikliği ve çatlak yok; iç/dış bükeylik ≤ 1,5 mm', 'no incomplete fusion or cracks; concavity/convexity ≤ 1.5 mm') },
  { id: 'tensile',     methods: ['MECH'],     ref: 'QW-153.1',                          page: '18', name: T('Çekme dayanımı', 'Tensile strength'),
    limit: TXT('≥ esas metal en düşük belirtilen çekme dayanımı (QW/QB-422); esas metalden koparsa %5 altına kadar kabul', '≥ base metal minimum specified tensile (QW/QB-422); if broken in base metal, up to 5 % below accepted') },
];

/**
 * The thickness is the only dimension asked for, and there are no options. A defect's limit is
 * either a fixed one, such as the 3 mm of the bend test, which holds without t, or a rule that
 * needs t, such as the rounded indication. The aligned indications use the rule from the Section
 * VIII module, so a change there changes this code as well. The id is what findCode compares, and
 * the defect ids must differ from each other within the code.
 */
export const IX: AcceptanceCode = {
  id: 'ix',
  label: T('ASME IX — kaynakçı / yöntem testi', 'ASME IX — welder / procedure test'),
  source: {
    title: 'ASME BPVC Section IX (2025)',
    ref: 'QW-153, QW-163, QW-184, QW-191, QW-194',
    note: T(
      't: takviye hariç kaynak kalınlığı (ince parça). Takviye, kalifiye edilen kalınlığa sayılmaz.',
      't is the weld thickness without reinforcement (the thinner member). Reinforcement does not count toward the qualified thickness.',
    ),
  },
  inputs: ['t'],
  options: [],
  defects: DEFECTS,
};
