/*
 * Declares EN 10253-2 as data: the questions to ask about a butt-welding fitting, where each is
 * cited, and which function judges the answer. A check pairs its input fields with an evaluate
 * function that receives the entered values and the context (D, T, manufacture, alloy) and returns
 * a verdict with its limit text. Most of the judging is in the rules module, which takes its
 * tolerances from the tables module. Several help texts are built from the same constants as the
 * verdicts, so a changed tolerance changes both. Points that cannot be measured here are left to
 * the user through byHand.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { deg, mm, NO_YES, sel, T } from '../../check/inputs.ts';
import { atMost } from '../../check/limits.ts';
import type { CheckDef, StandardDef } from '../../check/standardDef.ts';
import { aroundText, en, shareText, tr } from '../../check/told.ts';
import {
  BEVEL,
  bevel,
  formDimensions,
  INSIDE,
  imperfection,
  insideDiameter,
  isWelded,
  ovality,
  SHALLOW,
  SMALL_D,
  score,
  seamOffset,
  seamReinforcement,
  squareness,
  wallAtEnd,
} from './en10253Rules.ts';
import { EN10253_TABLES, LARGE_D, THICKER, THINNER } from './en10253Tables.ts';

/**
 * Shared by the citations of all checks written out in the list below, so the number is set once
 * for the whole standard. The general checks at the end of the definition do not go through it:
 * they are handed their marking page directly.
 */
const cite = citesBehind(2);
/**
 * Marks the two wall fields of the surface check that may stay blank. The rule behind them
 * compares remaining with minimum wall, and a blank field makes that comparison false, so leaving
 * either out skips the wall test and the depth alone decides.
 */
const optional = { optional: true };

/**
 * Taken from the range that the bevel rule judges by, so the help text cannot drift away from the
 * verdict. The order matters: the smaller angle comes first, as the rule spreads the same pair
 * into its lower and upper bound.
 */
const [LEAST_ANGLE, MOST_ANGLE] = BEVEL.angle;
/**
 * Tells the range as a nominal angle with deviations. The smallest angle serves as the nominal,
 * hence −0, and the plus side is the difference: 30 and 35 give "30° (−0 / +5°)".
 */
const BEVEL_ANGLE = `${LEAST_ANGLE}° (−0 / +${MOST_ANGLE - LEAST_ANGLE}°)`;

/**
 * The id of an input is the key under which its rule reads the value, so renaming one here without
 * the other leaves the rule with nothing to judge. The same holds for choices: the rules compare
 * with 'body', 'sharp' and 'yes', and any other choice takes the other branch. Where applies is
 * given, a context that fails it yields 'na' instead of a verdict, as for the two seam checks on
 * seamless fittings. The ids of the checks are also how the tests address them.
 */
export const en10253Checks: readonly CheckDef[] = [
  {
    id: 'ft.id',
    label: T('Uçlarda iç çap', 'Inside diameter at the welding ends'),
    help: T(
      tr`±${shareText(INSIDE.share)} veya ±${INSIDE.min} mm (büyüğü), en çok ±${INSIDE.max} mm. Seçenek 9 ile dış çapa uygulanır. Herhangi bir kesitte iç çap > %80 ID (te’de %70).`,
      en`±${shareText(INSIDE.share)} or ±${INSIDE.min} mm (greater), max ±${INSIDE.max} mm. With Option 9 it applies to the OD. In any section the internal diameter > 80 % ID (tees 70 %).`,
    ),
    inputs: [mm('measured', 'Ölçülen', 'Measured'), mm('nominal', 'Nominal', 'Nominal')],
    cite: cite('11.2.1', 41),
    verified: true,
    evaluate: insideDiameter,
  },
  {
    id: 'ft.oval',
    label: T('Ovallik', 'Ovality'),
    help: T(
      `Ov = 100 (Dmax − Dmin) / D. D ≤ ${SMALL_D} uçlarda çap toleransı içinde kalmalı.`,
      `Ov = 100 (Dmax − Dmin) / D. For D ≤ ${SMALL_D} the ends must stay within the diameter tolerance.`,
    ),
    inputs: [
      mm('dmax', 'En büyük çap', 'Max diameter'),
      mm('dmin', 'En küçük çap', 'Min diameter'),
      sel(
        'loc',
        'Konum',
        'Location',
        [
          ['end', 'Uç', 'End'],
          ['body', 'Dirsek gövdesi', 'Elbow body'],
        ],
        'end',
      ),
    ],
    cite: cite('11.2.1.3', 42),
    verified: true,
    evaluate: ovality,
  },
  {
    id: 'ft.wall',
    label: T('Uçlarda et kalınlığı', 'Wall thickness at the welding ends'),
    help: T(
      tr`Eksi tolerans gövdeye de uygulanır. D ≤ ${LARGE_D} için basılı tabloda T ≤ 4 ve T > 4 satırları tek değer çifti taşıyor (−${shareText(THINNER.usual.share)} / +${shareText(THICKER.share)}).`,
      en`The minus tolerance also applies to the body. For D ≤ ${LARGE_D} the printed table shows one value pair for both T ≤ 4 and T > 4 (−${shareText(THINNER.usual.share)} / +${shareText(THICKER.share)}).`,
    ),
    inputs: [mm('measured', 'Ölçülen (en ince)', 'Measured (thinnest)')],
    cite: cite('Table 18', 42),
    verified: true,
    figures: ['en10253-2-table-18'],
    evaluate: wallAtEnd,
  },
  {
    id: 'ft.dims',
    label: T('Merkez-uç ve form ölçüleri (Tablo 19)', 'Centre-to-end and form dimensions (Table 19)'),
    help: T(
      'F te merkez–uç, G redüksiyonlu te merkez–branşman, L redüksiyon boyu, W 90° dirsek, Z 45° dirsek, B / C dönüş dirseği, P dirsek düzlem dışılığı. Yalnız ölçtüklerinizi girin. "h" sütunu standartta tanımlı değil (büyük olasılıkla kep yüksekliği).',
      'F tee centre-to-end, G reducing tee centre-to-branch, L reducer length, W 90° elbow, Z 45° elbow, B / C return bend, P elbow out-of-plane. Enter only what you measure. Column "h" is not defined in the standard (probably cap height).',
    ),
    inputs: [
      mm('fglw', 'F/G/L/W (ölçülen)', 'F/G/L/W (measured)'),
      mm('fglw0', 'F/G/L/W (nominal)', 'F/G/L/W (nominal)'),
      mm('bz', 'B/Z (ölçülen)', 'B/Z (measured)'),
      mm('bz0', 'B/Z (nominal)', 'B/Z (nominal)'),
      mm('cc', 'C (ölçülen)', 'C (measured)'),
      mm('cc0', 'C (nominal)', 'C (nominal)'),
      mm('p', 'P düzlem dışılık', 'P out-of-plane'),
    ],
    cite: cite('Table 19', 43),
    verified: true,
    figures: ['en10253-2-table-19'],
    evaluate: formDimensions,
  },
  {
    id: 'ft.square',
    label: T('Uç diklik / açı sapması X', 'Off-angle / squareness X'),
    inputs: [mm('x', 'X', 'X')],
    cite: cite('11.2.4', 44),
    verified: true,
    figures: ['en10253-2-fig-9', 'en10253-2-table-19'],
    evaluate: squareness,
  },
  {
    id: 'ft.bevel',
    label: T('Kaynak ağzı', 'Weld bevel'),
    help: T(
      tr`T < ${BEVEL.from}: düz kesim veya hafif pah. ${BEVEL.from} ≤ T ≤ ${BEVEL.upTo}: ${BEVEL_ANGLE}, kök yüzü ${aroundText(BEVEL.root)} mm. T > ${BEVEL.upTo}: anlaşmaya göre. Zararlı çapak olmamalı.`,
      en`T < ${BEVEL.from}: square cut or slight chamfer. ${BEVEL.from} ≤ T ≤ ${BEVEL.upTo}: ${BEVEL_ANGLE}, root face ${aroundText(BEVEL.root)} mm. T > ${BEVEL.upTo}: as agreed. No harmful burrs.`,
    ),
    inputs: [deg('ang', 'Ağız açısı', 'Bevel angle'), mm('rf', 'Kök yüzü', 'Root face')],
    cite: cite('11.3', 45),
    verified: true,
    evaluate: bevel,
  },
  {
    id: 'ft.imperf',
    label: T('Yüzey kusurları', 'Surface imperfections'),
    help: T(
      tr`min(${shareText(SHALLOW.share)} T; ${SHALLOW.max} mm) (en az ${SHALLOW.min} mm) üstü derinlikler taşlanarak giderilir; taşlama sonrası et en az et kalınlığının altına inmemeli. Döverek düzeltme yok; kaynakla tamir yalnız anlaşmayla.`,
      en`Depths above min(${shareText(SHALLOW.share)} T; ${SHALLOW.max} mm) (at least ${SHALLOW.min} mm) are dressed by grinding; after dressing the wall stays ≥ minimum. No hammering; weld repair only by agreement.`,
    ),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      sel('dressed', 'Taşlanarak giderildi', 'Dressed out', NO_YES, 'no'),
      mm('rem', 'Kalan et (isteğe bağlı)', 'Remaining wall (optional)', optional),
      mm('tmin', 'En az et (isteğe bağlı)', 'Minimum wall (optional)', optional),
    ],
    cite: cite('10.7–10.9', 26),
    verified: true,
    evaluate: imperfection,
  },
  {
    id: 'ft.score',
    label: T('Çizik (score mark)', 'Score marks'),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      sel(
        'bottom',
        'Dip',
        'Bottom',
        [
          ['round', 'Yuvarlak', 'Rounded'],
          ['sharp', 'Keskin', 'Sharp'],
        ],
        'round',
      ),
    ],
    cite: cite('10.10', 26),
    verified: true,
    evaluate: score,
  },
  {
    id: 'ft.scale',
    label: T('Yapışık tufal kalınlığı', 'Adherent scale thickness'),
    inputs: [mm('v', 'Kalınlık', 'Thickness')],
    cite: cite('10.11', 26),
    verified: true,
    // Judged in place because it needs neither D nor T, so it can be answered with an empty
    // context. The limit of 0.8 mm is written only here; the label does not repeat it, and the
    // user reads it in the outcome.
    evaluate: ({ v }) => atMost(v, 0.8),
  },
  {
    id: 'ft.reinf',
    label: T('Dikiş kep yüksekliği (kaynaklı fitting)', 'Weld reinforcement (welded fittings)'),
    inputs: [mm('int', 'İç', 'Inside'), mm('ext', 'Dış', 'Outside')],
    cite: cite('Table 2', 17),
    verified: true,
    figures: ['en10253-2-table-2'],
    applies: isWelded,
    evaluate: seamReinforcement,
  },
  {
    id: 'ft.offset',
    label: T('Dikişte kenar kaçıklığı', 'Alignment offset of the seam'),
    inputs: [mm('v', 'Kaçıklık', 'Offset')],
    cite: cite('8.2.2.2', 17),
    verified: true,
    applies: isWelded,
    evaluate: seamOffset,
  },
  byHand(
    'ft.pmi',
    T('Alaşımlı çelikte her fittingde malzeme tanımlama', 'Material identification of each fitting (alloy steels)'),
    cite('Table 20, 14.10', 48),
    { applies: ({ alloy }) => alloy === 'yes' },
  ),
  byHand(
    'ft.doc',
    T('Muayene belgesi EN 10204 3.1 (Seçenek 13 ile 3.2)', 'Inspection document EN 10204 3.1 (3.2 with Option 13)'),
    cite('12.1–12.2', 46),
    {
      help: T(
        'Kaynaklı ve çubuktan imal fittinglerde başlangıç malzemesi belgesi eklenir; kaynaklıda WPQR, kaynakçı ve NDT personeli belgeleri.',
        'For welded and bar-made fittings the starting-material document is attached; for welded ones WPQR, welder and NDT operator approvals.',
      ),
    },
  ),
  byHand(
    'ft.mark',
    T('İşaretleme (EN2, çelik, döküm no, D × T …)', 'Marking (EN2, steel, cast no., D × T …)'),
    cite('15', 55),
    {
      help: T(
        'Üretici, ülke, "EN2" (tip A için "EN2A"), tip B ise "B", çelik adı / no, kaynaklıysa "W", artırılmış akma "Y", döküm no / kod, muayeneci damgası, D ve T. Kaynak bölgesine damga vurulmaz.',
        'Manufacturer, country, "EN2" ("EN2A" for type A), "B" for type B, steel name / number, "W" if welded, "Y" for increased yield, cast no. / code, inspector mark, D and T. Not stamped on the weld area.',
      ),
    },
  ),
];

/**
 * Joins the checks, the context they share and the printed tables. The rules read the context by
 * the ids given here: mfg, d, t and alloy. D and T have no default, so checks that depend on them
 * mostly answer 'incomplete' with a hint until they are entered. Manufacture starts as seamless,
 * which switches the seam checks off and gives the wall the usual minus tolerance. The keys of the
 * tables are the names that checks list under figures. Section 15 and page 55 for the marking
 * stand both here and in ft.mark, so change them together.
 */
export const EN_10253_2: StandardDef = {
  id: 'en10253-2',
  code: 'EN 10253-2',
  title: T(
    'Alın kaynaklı boru ekleme parçaları — alaşımsız ve ferritik alaşımlı, özel muayeneli',
    'Butt-welding pipe fittings — non-alloy and ferritic alloy steels, specific inspection',
  ),
  edition: '2007 (TS EN 10253-2:2008)',
  regime: 'EN',
  families: ['fitting'],
  status: 'ready',
  pdf: 'EN/BORU/EN 10253.2-2007.pdf',
  context: [
    sel(
      'kind',
      'Fitting',
      'Fitting',
      [
        ['elbow90', '90° dirsek', '90° elbow'],
        ['elbow45', '45° dirsek', '45° elbow'],
        ['return', 'Dönüş dirseği', 'Return bend'],
        ['tee', 'Te', 'Tee'],
        ['reducer', 'Redüksiyon', 'Reducer'],
        ['cap', 'Kep', 'Cap'],
      ],
      'elbow90',
    ),
    sel(
      'mfg',
      'İmalat',
      'Manufacture',
      [
        ['seamless', 'Dikişsiz', 'Seamless'],
        ['welded', 'Kaynaklı', 'Welded'],
      ],
      'seamless',
    ),
    mm('d', 'Dış çap D', 'Outside diameter D'),
    mm('t', 'Et kalınlığı T', 'Wall thickness T'),
    sel('alloy', 'Alaşımlı çelik', 'Alloy steel', NO_YES, 'no'),
  ],
  checks: [...en10253Checks, ...generalChecks({ markingRef: '15', markingPage: 55, markingVerified: true })],
  tables: EN10253_TABLES,
};
