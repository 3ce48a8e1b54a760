/*
 * Builds two lists of check definitions, one for plates ordered to A20 and one for the plates,
 * shapes and bars of A6, and hands out the one that fits the specification asked for. Each literal
 * entry joins bilingual text, input fields and a citation to an evaluator from a sibling module;
 * the evaluator gets the entered values, keyed by the input ids, and the context of the order.
 * Help texts take many of their limits from the constants the evaluators judge by. THICKNESS and
 * FLATNESS are halves shared by both lists, completed with an id, a citation and an evaluator
 * bound to its specification.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, NO_YES, pct, sel, T } from '../../check/inputs.ts';
import { onlyWhen } from '../../check/outcome.ts';
import type { CheckDef, Values } from '../../check/standardDef.ts';
import { en, shareText, tr } from '../../check/told.ts';
import { APPROVAL_INPUTS, approvalRepair, REPAIR_DONE } from '../../check/weldRepair.ts';
import { limitsText, limitText, type PlateSpec, plSpec, UNDER } from './astmPlateContext.ts';
import { edgeDiscontinuity, SHORT } from './astmPlateEdges.ts';
import { conditioning, groundPlate, LOSS, repairLimits, SHAPES, WELDED } from './astmPlateRepair.ts';
import {
  ELSEWHERE,
  FLAT_BY_LENGTH as FLAT,
  MEDIUM_SHARE,
  plateFlatness,
  plateThickness,
  SHAPE_WEIGHT,
  STRONGER,
  shapeWeight,
} from './astmPlateSizes.ts';

/**
 * Citations of A20 go through this helper and those of A6 through `pg6`. The two differ only in
 * the number handed to citesBehind, so an entry copied from one list to the other needs its helper
 * swapped along with its clause and page.
 */
const pg = citesBehind(0);
const pg6 = citesBehind(1);
/**
 * Passed as the last argument of inputs that not every order needs. In a6.repair, for example,
 * `tbase` is read for shapes alone and falls back on t when blank, and `a131` counts only once
 * shapes and bars have been dealt with. The one object is shared by all those inputs, so it must
 * not be changed in place.
 */
const optional = { optional: true };

/**
 * WELDED holds the area in percent but its thickness limits as fractions, and shareText is given
 * fractions throughout these texts. The 2 is therefore divided to 0.02 here, whereas WELDED.plate,
 * 0.3, goes in as it is. repairLimits compares the entered area with the undivided 2, because that
 * input is in percent too.
 */
const AREA = shareText(WELDED.area / 100);
/**
 * Divided by 100 for the same reason as AREA. The label and the help of a6.weight both quote this
 * text, so the two show the same tolerance after a change of SHAPE_WEIGHT.
 */
const OFF_WEIGHT = shareText(SHAPE_WEIGHT / 100);
/**
 * The nested pattern takes the first entry of each limit, the one in mm: `thin` is 10 and `thick`
 * is 50. The grinding help shows only these, while conditioning switches to 3/8 in and 2 in when
 * the order is in inches.
 */
const [[thin], [thick]] = [SHAPES.thin, SHAPES.thick];
/**
 * Writes the three grinding depths as "1/32, 1/16, 1/8" by turning each inch value over: 1 /
 * (1/32) gives 32. This works only for fractions with 1 on top; 3/8 would come out as
 * 1/2.6666666666666665, so a depth of that sort needs another way of writing it. The order must
 * stay first, second, third, since the help lists the mm depths in that order ahead of the
 * brackets.
 */
const IN_INCHES = [SHAPES.first, SHAPES.second, SHAPES.third].map(([, inch]) => `1/${1 / inch}`).join(', ');

/**
 * True for whatever is ordered to A20, and under A6 for a plate or for a product left blank.
 * plSpec reads anything but 'a6' as A20, so a missing specification counts as a plate as well. The
 * evaluators of a6.grind and a6.repair treat a blank product the same way, by falling through to
 * their plate rules. Keep them in step: a6.dims uses the negation of this test to pick up what the
 * plate checks leave out.
 */
const isPlateProduct = (context: Values) =>
  plSpec(context) === 'a20' || !context.product || context.product === 'plate';

/**
 * The half that a20.thk and a6.thk have in common. Help stays out of it because the two
 * specifications differ in their tables for the upper tolerance, and each entry adds its own. The
 * spread copies only the top level, so both entries hold the very same `inputs` array and a change
 * to it shows in both. The option for a place away from the edge quotes ELSEWHERE, as both help
 * texts do, so the factor shown to the user has one source.
 */
const THICKNESS = {
  label: T('Levha kalınlığı', 'Plate thickness'),
  inputs: [
    mm('measured', 'Ölçülen kalınlık', 'Measured thickness'),
    sel(
      'loc',
      'Ölçüm yeri',
      'Location',
      [
        ['edge', 'Uzun kenardan 10–20 mm', '10–20 mm from the longitudinal edge'],
        ['other', tr`Başka yer (× ${ELSEWHERE})`, en`Elsewhere (× ${ELSEWHERE})`],
      ],
      'edge',
    ),
  ],
  verified: true,
  applies: isPlateProduct,
};

/**
 * Unlike THICKNESS this half brings its help along, since both lists give the same flatness rules
 * and the citation of a6.flat equates its table with A1.9 of A20. The bounds for short plates, the
 * share and the factor for stronger steel come from the constants of the sizes module. The 4000
 * mm, the 415 MPa and their counterparts in feet and ksi are plain text in both languages, so a
 * change to those must be made by hand, twice.
 */
const FLATNESS = {
  label: T('Düzlemsellik (karbon çeliği)', 'Flatness (carbon steel)'),
  help: T(
    tr`Levha yatay ve düz bir yüzeye konur. Boyda: 4000 mm’ye (12 ft) kadar levhada veya daha uzun levhanın herhangi 4000 mm’sinde; enine de aynı sınır. Uzun kenar < ${limitText(FLAT.short)}: her yönde ≤ ${limitText(FLAT.least)}; ${limitsText(FLAT.short, FLAT.medium)}: tablonun ${shareText(MEDIUM_SHARE)}’i, en az ${FLAT.least[0]} mm. Tablo en az çekme dayanımı ≤ 415 MPa (60 ksi) içindir; üstünde × ${STRONGER} (bu araç × ${STRONGER}’i tablo değerine uygular). HSLA / alaşımlı çelik: A1.12 / A2.12 (transkribe edilmedi).`,
    en`Plate lying horizontal on a flat surface. Along the length: plates up to 4000 mm (12 ft) or any 4000 mm of longer plates; same limit across the width. Longer dimension < ${limitText(FLAT.short)}: ≤ ${limitText(FLAT.least)} each direction; ${limitsText(FLAT.short, FLAT.medium)}: ${shareText(MEDIUM_SHARE)} of the table value, min ${FLAT.least[0]} mm. The table is for min specified TS ≤ 415 MPa (60 ksi); above that × ${STRONGER} (this tool applies × ${STRONGER} to the table value). HSLA / alloy steel: A1.12 / A2.12 (not transcribed).`,
  ),
  inputs: [
    mm('dev', 'En büyük sapma', 'Max deviation'),
    mm('len', 'Levhanın uzun kenarı', 'Longer plate dimension', optional),
  ],
  verified: true,
  applies: isPlateProduct,
};

/**
 * Offered by plateChecks on the condition that plSpec gives 'a20'. Under that condition
 * isPlateProduct is true whatever the product says, so the `applies` inherited from the shared
 * halves holds nothing back here, and the other entries do without one. Entries that spread a half
 * put it first: a key repeated after the spread wins, and one placed before it would be
 * overwritten.
 */
const A20_CHECKS: CheckDef[] = [
  {
    ...THICKNESS,
    id: 'a20.thk',
    help: T(
      tr`Alt tolerans ${limitText(UNDER)}; A20-19’da "%6" kuralı yoktur. Üst tolerans Tablo A2.1 (SI; listelenmeyen kalınlık → bir üst satır) veya A1.1 (inç), genişliğe göre. Uzun kenara 10–20 mm (3/8–3/4 in) mesafede ölçülür; başka yerde üst tolerans × ${ELSEWHERE} (0,1 mm / 0,01 in’e yuvarlanır). Siparişte "all over" istendiyse toplam aralık uygulanır.`,
      en`Under-tolerance ${limitText(UNDER)}; A20-19 has no "6 %" rule. Over-tolerance from Table A2.1 (SI; unlisted thickness → next higher row) or A1.1 (inch), by width. Measured 10–20 mm (3/8–3/4 in) from the longitudinal edge; elsewhere the over-tolerance × ${ELSEWHERE} (rounded to 0.1 mm / 0.01 in). If "all over" is specified the total range applies.`,
    ),
    cite: pg('A20 14, Table A2.1 / A1.1', 24),
    figures: ['a20-table-a2-1'],
    // plateThickness serves both specifications and takes the one meant as its first argument,
    // hence the wrapper. Evaluators that need only values and context, such as groundPlate, are
    // passed by name. The literal has to agree with the list the entry stands in, because nothing
    // here derives one from the other.
    evaluate: (values, context) => plateThickness('a20', values, context),
  },
  {
    ...FLATNESS,
    id: 'a20.flat',
    cite: pg('A20 Table A2.9 / A1.9', 27),
    figures: ['a20-table-a2-9'],
    // `values` carries `dev` and `len` as declared in FLATNESS, and `len` may be blank. The
    // specification is all that sets this call apart from that of a6.flat.
    evaluate: (values, context) => plateFlatness('a20', values, context),
  },
  {
    id: 'a20.surface',
    label: T(
      'Yüzey kusuru giderme (taşlama) sonrası kalan kalınlık',
      'Remaining thickness after removing surface imperfections (grinding)',
    ),
    help: T(
      'Levhada zararlı kusur olmamalı, işçilik düzgün. Sığ kusurlar sağlam metale kadar taşlanıp düzgün geçişle bitirilir; kalınlık izin verilen en az kalınlığın altına inmemeli. İnerse levha reddedilir; anlaşmayla kaynakla doldurulabilir (9.2.1.2). A20-19’da sayısal derinlik / alan sınırı yoktur.',
      'Plates free of injurious defects, workmanlike finish. Shallow imperfections ground to sound metal and well faired; thickness not below the minimum permitted. Otherwise the plate is rejected; by agreement it may be weld repaired (9.2.1.2). A20-19 has no numeric depth / area limit.',
    ),
    inputs: [mm('rem', 'Taşlanan yerde kalan kalınlık', 'Remaining thickness at the ground area')],
    cite: pg('A20 9.2', 6),
    verified: true,
    evaluate: groundPlate,
  },
  {
    id: 'a20.edge',
    label: T('Kenarda laminer süreksizlik', 'Laminar discontinuities on edges'),
    help: T(
      tr`≤ ${limitText(SHORT)} boyundaki laminer süreksizlik kabul, araştırılmaz. Aynı düzlemde (kalınlığın %5’i içinde) ve aralığı küçüğün boyundan az olan iki süreksizlik tek sayılır. Tablo sütunları: her boyda kabul derinliği; > ${SHORT[0]} mm boyda taşlanarak giderilecek derinlik aralığı; imalatta kesilen kenarda kabul. Daha büyüğü: red veya anlaşmayla kaynakla tamir (9.3.5); kesilen kenarda alıcının takdiriyle red (9.3.6).`,
      en`Laminar discontinuities ≤ ${limitText(SHORT)} long are acceptable without exploration. Two in the same plane (within 5 % of thickness) separated by less than the smaller one’s length count as continuous. Table columns: acceptable depth (any length); depth range to be removed by grinding (length > ${SHORT[0]} mm); acceptable on fabrication-cut edges. Larger: reject or weld repair by agreement (9.3.5); on cut edges rejection at the purchaser’s discretion (9.3.6).`,
    ),
    inputs: [
      mm('depth', 'Derinlik (kenardan içeri)', 'Depth (from the edge)'),
      mm('len', 'Boy', 'Length'),
      sel(
        'edge',
        'Kenar',
        'Edge',
        [
          ['mill', 'Teslim kenarı (haddehane)', 'As-delivered edge (mill)'],
          ['fab', 'İmalatta kesilen kenar', 'Edge cut in fabrication'],
        ],
        'mill',
      ),
    ],
    cite: pg('A20 9.3, Table A2.14 / A1.14', 29),
    verified: true,
    figures: ['a20-table-a2-14'],
    evaluate: edgeDiscontinuity,
  },
  {
    id: 'a20.repair',
    label: T('Kaynakla tamir (alıcı onayı)', 'Repair by welding (purchaser approval)'),
    help: T(
      'Yalnız alıcı onayıyla. Kaynaktan önce kusurun tamamen giderildiği doğrulanır. WPS ve kaynakçı ASME IX; kaynak metali A-no levha P-no’ya uygun (P-1’de A-1 veya A-2). Darbe testli levhada PQR kaynak, ITAB ve levha Charpy içerir. PQR levhaları ve tamirli levha alıcının belirttiği ısıl işlemi görür; tamir imalat koduna uymalı. A20-19’da derinlik ("1/3 t") veya alan sınırı yoktur.',
      'Only with purchaser approval. Complete removal verified before welding. WPS and welders to ASME IX; weld metal A-number matching the plate P-number (A-1 or A-2 on P-1). If the plate is impact tested, the PQR includes Charpy of weld, HAZ and plate. PQR plates and the repaired plate receive the purchaser’s specified heat treatment; the repair meets the construction code. A20-19 has no depth ("1/3 t") or area limit.',
    ),
    inputs: APPROVAL_INPUTS,
    cite: pg('A20 9.4', 6),
    verified: true,
    // Context is left out on purpose of the call: approval and the listed proofs decide, and no
    // limit here depends on thickness or product. The second argument names what has to be shown
    // besides the approval. APPROVAL_INPUTS comes from the same module as approvalRepair, so the
    // fields and the code that reads them belong together. Compare a6.repair, where repairLimits
    // measures area and depth against the thickness.
    evaluate: (values) =>
      approvalRepair(
        values,
        T(
          'giderme doğrulaması, ASME IX, A-no / P-no, Charpy (varsa), ısıl işlem.',
          'removal verified, ASME IX, A-no / P-no, Charpy (if any), heat treatment.',
        ),
      ),
  },
  byHand(
    'a20.mark',
    T(
      'İşaretleme (ASTM tanımı, G / MT, kalite, heat no, levha no, üretici)',
      'Marking (ASTM designation, G / MT, grade, heat no., plate ID, manufacturer)',
    ),
    pg('A20 13', 9),
    {
      help: T(
        'ASTM tanımı (yıl gerekmez); ısıl işlem gerekli ama yapılmadıysa "G", ısıl işlemciden "MT"; kalite / tip / sınıf; heat no; levha tanımı; üretici / işleyici. > 6 mm (1/4 in) levha çelik damga (boya istenmediyse), ≤ 6 mm boya veya düşük gerilmeli damga. > 1800 mm (72 in) levha en az 2 yerde, kenarlardan ≥ 300 mm; küçük levha merkez ile kenar arasında 1 yerde.',
        'ASTM designation (year not required); "G" if heat treatment is required but not done, "MT" by the heat treater; grade / type / class; heat no.; plate identifier; manufacturer / processor. Plates > 6 mm (1/4 in) die stamped (unless paint specified), ≤ 6 mm paint or low-stress stamps. Plates > 1800 mm (72 in): ≥ 2 places, ≥ 300 mm from edges; smaller: one place midway between centre and edge.',
      ),
    },
  ),
  byHand('a20.report', T('Test raporu', 'Test report'), pg('A20 19', 11), {
    help: T(
      'Tüm gerekli test sonuçları, heat no, test edilen levha no, nominal kalınlık, şartname yılı, uzama ve ölçü boyu, tüm ısıl işlemler (sıcaklık aralığı ve süre), levha / kupon hangisi ısıl işlem gördü, Charpy numune boyutu. Uygunluk sertifikası yalnız siparişte istenirse (19.5). Sonraki raporlara özgün üretici raporunun kopyası eklenir (19.9). İmza gerekmez.',
      'All required test results, heat no., tested plate ID, nominal thickness, spec year-date, elongation and gage length, all heat treatments (temperature ranges and times), whether plates, coupons or both were heat treated, Charpy specimen size. Certificate of compliance only if the PO asks (19.5). A copy of the original manufacturer’s report accompanies any later report (19.9). No signature needed.',
    ),
  }),
];

/**
 * Here the product matters. Thickness and flatness are for plates, a6.weight for shapes, and
 * a6.dims for what isn't a plate. a6.grind and a6.repair have no `applies` because their
 * evaluators branch on the product themselves, which is why fields meant for only one product are
 * optional there. With a bar, for example, a6.dims applies while thickness, flatness and weight
 * don't, and a6.grind asks for a judgement by hand. A new product therefore needs a look at both
 * the `applies` tests and those evaluators.
 */
const A6_CHECKS: CheckDef[] = [
  {
    ...THICKNESS,
    id: 'a6.thk',
    help: T(
      tr`Kalınlığa göre sipariş edilen levha (≤ 15 in): alt tolerans ${UNDER[1]} in (${UNDER[0]} mm), üst tolerans Tablo 1’den (genişliğe göre; A20 Tablo A1.1 ile aynı). Uzun kenara 10–20 mm (3/8–3/4 in) mesafede ölçülür; başka yerde üst tolerans × ${ELSEWHERE}. A6M SI Tablo A1.1 transkribe edilmedi: SI seçiliyse yalnız alt sınır değerlendirilir. Ağırlığa göre sipariş: Tablo 2 (parti ağırlığı).`,
      en`Plate ordered to thickness (≤ 15 in): under-tolerance ${UNDER[1]} in (${UNDER[0]} mm), over-tolerance from Table 1 (by width; identical to A20 Table A1.1). Measured 10–20 mm (3/8–3/4 in) from the longitudinal edge; elsewhere the over-tolerance × ${ELSEWHERE}. A6M SI Table A1.1 not transcribed: with SI only the lower limit is evaluated. Ordered to weight: Table 2 (lot weight).`,
    ),
    cite: pg6('A6 12.2, Table 1', 17),
    // The argument is the only difference from the call in a20.thk, yet the help promises another
    // result: in SI units A6 has just its lower limit judged, as its SI table isn't transcribed.
    // Passing 'a20' here would ask for the rules of the other specification.
    evaluate: (values, context) => plateThickness('a6', values, context),
  },
  {
    ...FLATNESS,
    id: 'a6.flat',
    cite: pg6('A6 Table 13 (= A20 Table A1.9)', 20),
    // Same evaluator and same fields as a20.flat, told which specification is meant. This entry
    // names no figure, whereas a20.flat points to the SI table of A20.
    evaluate: (values, context) => plateFlatness('a6', values, context),
  },
  {
    id: 'a6.grind',
    label: T('Taşlama ile düzeltme', 'Conditioning by grinding'),
    help: T(
      tr`Levha, kalınlığa göre sipariş: izin verilen en az kalınlığın altına inilmez. Ağırlığa göre sipariş: kalınlık azalması ≤ nominalin ${shareText(LOSS.share)}’si, en çok ${limitText(LOSS.most)}. Profil / çubuk-ölçülü profil / palplanş: haddelenmiş yüzeyin altına taşlama t < ${thin} mm → ${SHAPES.first[0]} mm; ${thin}–${thick} mm dahil → ${SHAPES.second[0]} mm; > ${thick} mm → ${SHAPES.third[0]} mm (${IN_INCHES} in). Çubuk: kesit izin verilen ölçü sapmalarının dışına çıkmaz. Her durumda düzgün geçiş, ani kontur değişimi yok.`,
      en`Plate ordered to thickness: not below the permissible minimum thickness. Ordered to weight: thickness reduction ≤ ${shareText(LOSS.share)} of nominal, never more than ${limitText(LOSS.most)}. Shapes / bar-size shapes / sheet piling: grinding below the rolled surface t < ${thin} mm → ${SHAPES.first[0]} mm; ${thin}–${thick} mm incl → ${SHAPES.second[0]} mm; > ${thick} mm → ${SHAPES.third[0]} mm (${IN_INCHES} in). Bars: section within the permitted dimensional variations. Always well faired, no abrupt contour change.`,
    ),
    inputs: [
      mm('rem', 'Kalan kalınlık (levha)', 'Remaining thickness (plate)', optional),
      mm('depth', 'Taşlama derinliği (profil)', 'Grinding depth (shape)', optional),
    ],
    cite: pg6('A6 9.2–9.4', 9),
    verified: true,
    evaluate: conditioning,
  },
  {
    id: 'a6.repair',
    label: T('Kaynakla tamir sınırları', 'Weld repair limits'),
    help: T(
      tr`Levha yüzeyi: yontulan / taşlanan alan düzeltilen yüzeyin ≤ ${AREA}’si, kaynak öncesi kalınlık azalması ≤ nominalin ${shareText(WELDED.plate)}’u (A131 gemi levhası ${shareText(WELDED.shipPlate)}). Levha kenarı: kenardan içeri çukur ≤ küçüğü (t; ${WELDED.plateEdge[0]} mm). Profil: alan ≤ toplam yüzeyin ${AREA}’si, derinlik ≤ küçüğü (${shareText(WELDED.shape)} t; ${WELDED.shapeDepth[0]} mm); L / I / U / Z kanat uçları, T gövde ve uçları: uçtan içeri ≤ küçüğü (çukur tabanındaki kalınlık; ${WELDED.toe[0]} mm). Palplanş kilit dolgusu ≤ ${AREA} yüzey. Çubuk: alan ≤ ${AREA}, kesit / kalınlık azalması ≤ nominalin ${shareText(WELDED.bar)}’i; lama kenarı ≤ küçüğü (t; ${WELDED.toe[0]} mm).`,
      en`Plate surface: chipped / ground area ≤ ${AREA} of the surface conditioned, thickness reduction before welding ≤ ${shareText(WELDED.plate)} of nominal (A131 ship plate ${shareText(WELDED.shipPlate)}). Plate edges: depression from the edge ≤ the lesser of t and ${WELDED.plateEdge[0]} mm. Shapes: area ≤ ${AREA} of total surface, depth ≤ the lesser of ${shareText(WELDED.shape)} t and ${WELDED.shapeDepth[0]} mm; toes of angles / beams / channels / zees, stems and toes of tees: from the toe ≤ the lesser of the thickness at the base and ${WELDED.toe[0]} mm. Sheet-piling interlock build-up ≤ ${AREA} of surface. Bars: area ≤ ${AREA}, section / thickness reduction ≤ ${shareText(WELDED.bar)} of nominal; flat-bar edges ≤ the lesser of t and ${WELDED.toe[0]} mm.`,
    ),
    inputs: [
      REPAIR_DONE,
      pct('area', 'Tamir alanı (yüzeyin %si)', 'Repair area (% of surface)', optional),
      mm('red', 'Kalınlık azalması / çukur derinliği', 'Thickness reduction / depression depth', optional),
      mm('edge', 'Kenar / uç çukuru (kenardan içeri)', 'Edge / toe depression (from the edge)', optional),
      mm(
        'tbase',
        'Çukur tabanındaki kalınlık (profil ucu; boş = t)',
        'Thickness at the base (shape toe; blank = t)',
        optional,
      ),
      sel('a131', 'A131 gemi levhası', 'A131 ship plate', NO_YES, 'no', optional),
    ],
    cite: pg6('A6 9.2–9.4', 9),
    verified: true,
    evaluate: repairLimits,
  },
  byHand(
    'a6.repairproc',
    T('Tamir kaynağı yöntemi ve muayenesi', 'Repair welding procedure and inspection'),
    pg6('A6 9.5', 9),
    {
      help: T(
        'SMAW (düşük hidrojenli), GMAW, FCAW veya SAW; sarf AWS A5.x; kaynakçı AWS D1.1 veya ASME IX. Kaynak yüzeyden ≥ 2 mm (1/16 in) taşırılıp düz taşlanır; çatlak, gözenek, ergime eksikliği, yanma oluğu yok. Alıcı onayı genelde gerekmez (siparişte istenirse WPS onayı / CVN). TS ≥ 690 MPa (100 ksi): kaynak öncesi MT / PT, haddehane ısıl işleminden sonra veya kaynaktan ≥ 48 saat sonra muayene, tamir yeri parça üzerinde işaretlenir.',
        'SMAW (low hydrogen), GMAW, FCAW or SAW; AWS A5.x consumables; welders to AWS D1.1 or ASME IX. Weld stands ≥ 2 mm (1/16 in) proud, then ground flush; no cracks, porosity, lack of fusion, undercut. Purchaser approval not generally required (WPS approval / CVN if the PO says). TS ≥ 690 MPa (100 ksi): MT / PT before welding, inspection after mill heat treatment or ≥ 48 h after welding, repair location marked on the piece.',
      ),
    },
  ),
  {
    id: 'a6.weight',
    label: T(
      tr`Profil ağırlığı / kesit alanı (±${OFF_WEIGHT})`,
      en`Shape weight / cross-section area (±${OFF_WEIGHT})`,
    ),
    help: T(
      tr`Yapı ölçülü profillerde (bir boyutu ≥ 75 mm) alan veya ağırlık teorik / belirtilen değerin ±${OFF_WEIGHT}’i içinde. Palplanş: ağırlık ±${OFF_WEIGHT}, boy −0 / +125 mm. Kesit ölçü toleransları Tablo 16–18 (transkribe edilmedi).`,
      en`Structural-size shapes (one dimension ≥ 75 mm): area or weight within ±${OFF_WEIGHT} of theoretical / specified. Sheet piling: weight ±${OFF_WEIGHT}, length −0 / +125 mm. Cross-section tolerances in Tables 16–18 (not transcribed).`,
    ),
    inputs: [
      { id: 'mass', label: T('Tartılan kütle', 'Weighed mass'), kind: 'num', unit: 'kg' },
      { id: 'theo', label: T('Teorik kütle', 'Theoretical mass'), kind: 'num', unit: 'kg' },
    ],
    cite: pg6('A6 12.3.3, 12.4', 13),
    verified: true,
    // Asks for the exact word, so a blank product doesn't count: it is taken for a plate
    // everywhere else. Bars stay out too, as the tolerance quoted in the help is for
    // structural-size shapes and sheet piling.
    applies: ({ product }) => product === 'shape',
    evaluate: shapeWeight,
  },
  byHand(
    'a6.dims',
    T('Profil / çubuk ölçü toleransları (Tablo 16–31)', 'Shape / bar dimensional tolerances (Tables 16–31)'),
    pg6('A6 Tables 16–31 (index)', 8),
    {
      help: T(
        'Profil kesiti Tablo 16 (W, HP, S, M, C, MC), 17 (L, Z), 18 (T); boy 19 / 22; uç diklik 20 / 23; doğrusallık 21 / 24; yarım T 25; çubuk 26–31. Bu tablolar transkribe edilmedi: PDF’ten kontrol edin.',
        'Shape cross-section Table 16 (W, HP, S, M, C, MC), 17 (L, Z), 18 (T); length 19 / 22; end out-of-square 20 / 23; straightness 21 / 24; split tees 25; bars 26–31. These tables are not transcribed: check against the PDF.',
      ),
      verified: false,
      // The opposite of the test in THICKNESS and FLATNESS, so for any A6 order either those two
      // apply or this one does. A bar gives false from isPlateProduct and so true here; a blank
      // product gives true there and false here.
      applies: (context) => !isPlateProduct(context),
    },
  ),
  byHand(
    'a6.mark',
    T(
      'İşaretleme (ASTM tanımı, kalite, heat no, ölçü, üretici; renk kodu)',
      'Marking (ASTM designation, grade, heat no., size, manufacturer; colour code)',
    ),
    pg6('A6 18', 15),
    {
      help: T(
        'Levha: ASTM tanımı, G / MT, kalite, heat no, ölçü ve kalınlık, istenirse renk işareti, üretici. Profil: heat no, kesit ölçüsü, boy, haddehane kimliği, kabartma marka, ASTM tanımı ve kalite (parça veya demet etiketi). Renk kodu (18.6) ör. A572 Gr 50 yeşil + sarı, A992 yeşil + siyah, A588 mavi + sarı, A514 kırmızı.',
        'Plates: ASTM designation, G / MT, grade, heat no., size and thickness, colour marking if specified, manufacturer. Shapes: heat no., section size, length, mill ID, raised-letter brand, ASTM designation and grade (piece or bundle tag). Colour code (18.6) e.g. A572 Gr 50 green + yellow, A992 green + black, A588 blue + yellow, A514 red.',
      ),
    },
  ),
  byHand('a6.report', T('Test raporu (her döküm için)', 'Test report (each heat)'), pg6('A6 14', 14), {
    help: T(
      'Her döküm için: şartname (yıl ve kalite), heat no ve döküm analizi, nominal ölçüler, iki çekme testi (tek parçada bir), uzama ve ölçü boyu, ısıl işlemler, istenirse tane büyüklüğü. Özgün üretici raporunun kopyası verilir (14.7).',
      'For each heat: spec (year and grade), heat no. and heat analysis, nominal sizes, two tension tests (one for a single piece), elongation and gage length, heat treatments, grain size if required. A copy of the original manufacturer’s report is furnished (14.7).',
    ),
  }),
];

/** Each check holds only for its own specification. */
export const plateChecks = (spec: PlateSpec): CheckDef[] =>
  onlyWhen((context) => plSpec(context) === spec, spec === 'a6' ? A6_CHECKS : A20_CHECKS);
