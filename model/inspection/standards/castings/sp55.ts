/*
 * Turns a table of twelve surface irregularity types for steel castings into the visual checks of
 * one standard. Each row passes through a single builder, which picks one of two ways to judge:
 * comparison with a photo series, or outright refusal of anything visible. Both ways ask for one
 * choice, stored under `obs`, and share one evaluator that looks that choice up in a list of
 * accepted ids. The finished checks stand between two that are settled by hand and the general
 * ones.
 */
import { type Bilingual, inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { sel, T } from '../../check/inputs.ts';
import { judged } from '../../check/limits.ts';
import type { CheckCite, CheckDef, InputDef, StandardDef, Values } from '../../check/standardDef.ts';

/**
 * Builds both languages from the same comparator names, so the names themselves are never
 * translated. Each name gets its own suffix before joining: 'CTI G2' and 'H4' give "CTI G2 or
 * better / H4 or better" in English.
 */
const orBetter = (...comparators: readonly string[]): Bilingual =>
  inBoth((lang) => comparators.map((name) => `${name} ${lang === 'tr' ? 'veya daha iyi' : 'or better'}`).join(' / '));
/**
 * Stands in the `cti` field of types II, V and VI. It has to be a real text and not a blank field,
 * because a row without `cti` is judged as accepting nothing, while these types do have acceptable
 * photos.
 */
const NO_EXAMPLE = T('CTI örneği yok — SP-55 fotoğrafları', 'No CTI example — use SP-55 photos');

interface Irregularity {
  /**
   * Roman numeral of the type. It goes into the check id, the label, the citation and, in lower
   * case, the figure id, so changing it changes all four.
   */
  k: string;
  name: Bilingual;
  /** The same level on the CTI comparators. Without one nothing is acceptable. */
  cti?: Bilingual;
  page: number;
}

/** Table 1, with the page of each photo plate in Annex B. */
// biome-ignore format: one line is one printed row
const SP55_TYPES: readonly Irregularity[] = [
  { k: 'I', name: T('Sıcak yırtık ve çatlaklar', 'Hot tears and cracks'), page: 11 },
  { k: 'II', name: T('Çekinti (büzülme boşluğu)', 'Shrinkage'), cti: NO_EXAMPLE, page: 12 },
  { k: 'III', name: T('Kum kalıntıları', 'Sand inclusions'), cti: orBetter('CTI B2'), page: 13 },
  { k: 'IV', name: T('Gaz gözenekliliği', 'Gas porosity'), cti: orBetter('CTI C2'), page: 14 },
  { k: 'V', name: T('Damarlanma (veining)', 'Veining'), cti: NO_EXAMPLE, page: 15 },
  { k: 'VI', name: T('Fare kuyruğu (rat tail)', 'Rat tails'), cti: NO_EXAMPLE, page: 16 },
  { k: 'VII', name: T('Kırışıklık, bindirme, katlanma, soğuk birleşme', 'Wrinkles, laps, folds and cold shuts'), cti: orBetter('CTI D2'), page: 17 },
  { k: 'VIII', name: T('Kesme izleri', 'Cutting marks'), cti: orBetter('CTI G2', 'H4'), page: 18 },
  { k: 'IX', name: T('Kabuklanma (scab)', 'Scabs'), cti: orBetter('CTI E1'), page: 19 },
  { k: 'X', name: T('Maça desteği (chaplet) izleri', 'Chaplets'), cti: orBetter('CTI F2'), page: 20 },
  { k: 'XI', name: T('Kaynak tamir bölgeleri', 'Weld repair areas'), cti: orBetter('CTI J3'), page: 21 },
  { k: 'XII', name: T('Yüzey pürüzlülüğü', 'Surface roughness'), cti: orBetter('CTI A3'), page: 22 },
];

/**
 * Ids of the `COMPARISON` options that pass; 'rej' is left out on purpose. The two lists are tied
 * only by these strings, so an option renamed there but not here would no longer be accepted.
 */
const ACCEPTED = ['none', 'acc', 'lt'];

/**
 * Cites a photo plate. The page is that of the plate in Annex B, even though the reference text
 * also names the table and the clause.
 */
const plate = (ref: string, page: number): CheckCite => ({ ref, page, label: 'Annex B' });

/** Judges the choice that was made, once there is one. */
const byChoice =
  (accepted: readonly string[], limit: Bilingual): CheckDef['evaluate'] =>
  ({ obs }: Values) => ({ verdict: obs ? judged(accepted.includes(obs)) : 'incomplete', limit });

/**
 * The part of a check that differs for a type without an acceptable level, here type I. Only
 * 'none' passes and 'present' does not; with no choice made the verdict stays incomplete, but the
 * limit is still shown.
 */
const NOTHING_ACCEPTED: Pick<CheckDef, 'help' | 'inputs' | 'evaluate'> = {
  help: T(
    'Görünür yüzey çatlağı veya sıcak yırtık kabul edilmez. Bu tipin "kabul" fotoğrafları (a, b) çatlak / yırtık göstermez.',
    'Visible surface cracks or hot tears are not acceptable. The "acceptable" photos (a, b) of this type show no tears or cracks.',
  ),
  inputs: [
    sel('obs', 'Gözlenen', 'Observed', [
      ['none', 'Çatlak / sıcak yırtık yok', 'No crack / hot tear'],
      ['present', 'Görünür çatlak veya sıcak yırtık var', 'Visible crack or hot tear present'],
    ]),
  ],
  evaluate: byChoice(['none'], T('Hiçbiri kabul edilmez', 'None acceptable')),
};

/**
 * One input object shared by the eleven types that have a `cti` text, so an edit here changes all
 * of them. The options run from no irregularity to the worst. The third covers what lies between
 * photo b and photo c, which is still accepted because only reaching a non-acceptable photo fails.
 */
const COMPARISON: InputDef = sel('obs', 'Fotoğraf serisiyle karşılaştırma', 'Comparison with the photo series', [
  ['none', 'Bu tipte düzensizlik yok', 'No irregularity of this type'],
  ['acc', 'Kabul fotoğrafları (a / b) kadar veya daha hafif', 'As or less pronounced than acceptable photos (a / b)'],
  [
    'lt',
    'b’den belirgin ama ret fotoğraflarından (c) daha hafif',
    'More than b but less pronounced than the non-acceptable photos (c)',
  ],
  [
    'rej',
    'Ret fotoğrafı (c / d / e) kadar veya daha belirgin',
    'As or more pronounced than a non-acceptable photo (c / d / e)',
  ],
]);

/**
 * The counterpart of `NOTHING_ACCEPTED` for types with a photo series. It is a function because
 * the help names the type and both the help and the limit quote its comparator. The verdict does
 * not depend on `cti`: that text is only shown, and the choice alone decides.
 */
const comparedWithPhotos = (k: string, cti: Bilingual): Pick<CheckDef, 'help' | 'inputs' | 'evaluate'> => ({
  help: T(
    `Yüzeyi yalnız Tip ${k} fotoğraf serisiyle karşılaştırın (fotoğraflardaki başka düzensizlikler dikkate alınmaz). a, b = kabul; c, d, e = ret. Ret fotoğraflarından daha hafif olan düzensizlik kabul edilir. Tablo 1 karşılığı: ${cti.tr} (MSS yorumu; CTI karşılaştırıcıları kendi başına kabul seviyesi tanımlamaz).`,
    `Compare the surface only with the Type ${k} photo series (other irregularities in the photos are ignored). a, b = acceptable; c, d, e = non-acceptable. Irregularities less pronounced than the non-acceptable photos are accepted. Table 1 equivalent: ${cti.en} (MSS interpretation; the CTI comparators do not themselves define acceptance levels).`,
  ),
  inputs: [COMPARISON],
  evaluate: byChoice(
    ACCEPTED,
    T(
      `Ret fotoğraflarından (c, d, e) daha hafif · ${cti.tr}`,
      `Less pronounced than non-acceptable photos (c, d, e) · ${cti.en}`,
    ),
  ),
});

const sp55Check = ({ k, name, cti, page }: Irregularity): CheckDef => ({
  id: `sp55.${k}`,
  label: T(`Tip ${k} — ${name.tr}`, `Type ${k} — ${name.en}`),
  cite: plate(`Table 1, ${cti ? '3.1' : '4.1 a)'}, Annex B Type ${k}`, page),
  verified: true,
  figures: [`sp55-type-${k.toLowerCase()}`],
  ...(cti ? comparedWithPhotos(k, cti) : NOTHING_ACCEPTED),
});

/**
 * The context is empty because no check built here reads anything beyond its own `obs`. Area and
 * inspection conditions come first, since they set how the surface is looked at before the types
 * are compared in table order.
 */
export const MSS_SP55: StandardDef = {
  id: 'mss-sp55',
  code: 'MSS SP-55',
  title: T(
    'Vana, flanş, fitting çelik dökümlerinde yüzey düzensizlikleri — görsel yöntem (referans fotoğraflar)',
    'Steel castings for valves, flanges, fittings — visual method for surface irregularities (reference photographs)',
  ),
  edition: '2011 (ANSI/MSS SP-55-2011)',
  regime: 'ASME',
  families: ['casting', 'valve'],
  status: 'ready',
  pdf: 'MSS-SP-55.pdf',
  scope: T(
    'ASTM A216, A217, A351, A352, A389, A487, A744 dökümleri; 12 tip × 5 fotoğraf. Sayısal sınır, aydınlatma ve bakış mesafesi standartta YOK.',
    'ASTM A216, A217, A351, A352, A389, A487, A744 castings; 12 types × 5 photos. No numeric limits, lighting or viewing distance in the standard.',
  ),
  context: [],
  checks: [
    byHand(
      'sp55.area',
      T(
        'Değerlendirme alanı: herhangi bir 100 mm × 125 mm (4 in × 5 in) bölge',
        'Evaluation area: any 100 mm × 125 mm (4 in × 5 in) area',
      ),
      citesBehind(4)('2.2, 3.1, 3.2', 5),
      {
        help: T(
          'Kılavuz, boyut etkisini azaltmak için herhangi bir 100 × 125 mm alana uygulanır; her tip yalnız kendi fotoğraf serisiyle karşılaştırılır. Fotoğraflar gerçek boyuttadır; resmi karşılaştırma için MSS basılı nüshası esastır.',
          'The guide applies to any 100 × 125 mm area to minimise size effect; each type is judged only against its own photo series. Photos are actual size; the MSS printed copy is the official rendering.',
        ),
      },
    ),
    byHand(
      'sp55.cond',
      T(
        'Muayene koşulu (aydınlatma, mesafe) siparişte / başka belgede tanımlı',
        'Inspection conditions (lighting, distance) defined in PO / other document',
      ),
      { ref: '—' },
      {
        help: T(
          'SP-55 aydınlatma şiddeti veya bakış mesafesi VERMEZ. Koşul sipariş, MSS SP-112 vb. belgeden alınmalı; kayıt notuna yazın.',
          'SP-55 gives NO illumination or viewing distance. Take conditions from the PO, MSS SP-112 etc.; record them in the note.',
        ),
      },
    ),
    ...SP55_TYPES.map(sp55Check),
    ...generalChecks(),
  ],
};
