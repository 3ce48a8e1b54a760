/*
 * Builds the checks that A530 and A999 ask of a pipe, from a common pattern with the specification
 * as its parameter. pipeChecks is the way in: it joins the size checks, those found in one
 * specification only and the paper checks, then limits them all to a context with the same
 * specification. The entered values and the context go on to the functions in astmPipeSizes.ts,
 * which work out most of the numeric limits. Help texts take many of their figures from the
 * imported constants, so that text and verdict change together. Ids start with the specification,
 * because both sets end up in one list.
 */
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import { atMost, tolerance } from '../../check/limits.ts';
import { need } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import { onlyWhen } from '../../check/outcome.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { en, shareText, tr } from '../../check/told.ts';
import { APPROVAL_INPUTS, approvalRepair } from '../../check/weldRepair.ts';
import {
  CLAUSES,
  isForgedOrCast,
  LONGER,
  MOST_BENT,
  outsideDiameter,
  type PipeSpec,
  pipeLength,
  STRAIGHTEDGE,
  straightness,
  THIN_OVALITY,
  THIN_WALL,
  WEIGHT,
  wallThickness,
  weight,
  weightText,
} from './astmPipeSizes.ts';
import { BELOW_AVERAGE } from './astmPipeTables.ts';

/**
 * Serves both specifications, so the clause text has to name the document itself, as in 'A530 10,
 * Table 1'. The clause may be a plain string or, as for the surface check, a text in two
 * languages.
 */
const pg = citesBehind(0);
/**
 * For inputs that may stay blank. Several inputs share this one object, so it must not be changed
 * in place.
 */
const optional = { optional: true };

/**
 * Whatever is not exactly 'a999', a missing value included, counts as A530. That agrees with the
 * default of the 'spec' choice, so an untouched context gets the A530 checks.
 */
const specOf = ({ spec }: Values): PipeSpec => (spec === 'a999' ? 'a999' : 'a530');

/** The deepest that does no harm: so many mm, or this share of the wall if that is more. */
const HARMLESS = { mm: 0.1, share: 0.125 };

/** Marks that a non-destructive test shows, but that harm nothing. */
function harmlessMark({ depth }: Values, context: Values): CheckOutcome {
  // The limit depends on the wall, which belongs to the pipe and so comes from the context, not
  // from the inputs of this check.
  const wall = size(context.t);
  // Without a wall there is no share to compare with, so the check stops here and asks for t
  // before any limit is worked out.
  const missing = need(wall, 'Bağlamda t girin.', 'Enter t in the context.');
  if (missing) return missing;
  // Shows both candidates and not just the winner, so the reader can see where the limit comes
  // from: for a 10 mm wall, "greater of (0.1 mm; 12.5 % × 10 mm)".
  const detail = inBoth((lang) => {
    const limits = `(${fx(HARMLESS.mm, 1, lang)} mm; ${shareText(HARMLESS.share)[lang]} × ${fx(wall, 2, lang)} mm)`;
    return lang === 'tr' ? `büyüğü ${limits}` : `greater of ${limits}`;
  });
  // For a 10 mm wall the limit is max(0.1, 1.25) = 1.25 mm. The comparison is strict: 1.24 passes
  // and 1.25 itself does not. The fixed 0.1 mm takes over only for walls under 0.8 mm. The detail
  // stands after the spread, so it replaces any detail that atMost gives.
  return { ...atMost(depth, Math.max(HARMLESS.mm, HARMLESS.share * wall), { strict: true }), detail };
}

/**
 * BELOW_AVERAGE is in percent while shareText takes a fraction, hence the division.
 */
const MINUS = shareText(BELOW_AVERAGE / 100);
/**
 * The part of the nominal wall that must remain. At 12.5 % it is 0.875, so a 10 mm wall may go
 * down to 8.75 mm. It is used in the help text; the verdict comes from wallThickness.
 */
const LEAST_WALL = 1 - BELOW_AVERAGE / 100;

/** How much smaller than specified a bore may be, in mm. */
const SMALLER_BORE = 1.6;

/**
 * The five checks that both specifications share. In here ofA530 picks only the citation and the
 * figure; a limit that differs between the two comes from the function that is given spec. For
 * A999 the spread of false adds nothing, so its checks have no figures key. Straightness and
 * inside diameter are judged alike for both and do not get spec.
 */
const sizeChecks = (spec: PipeSpec, ofA530: boolean): CheckDef[] => [
  {
    id: `${spec}.wall`,
    label: T('Et kalınlığı', 'Wall thickness'),
    help: T(
      tr`Eksi tolerans ${MINUS}: en az et tm = ${LEAST_WALL} × tn. Dövme-delme boru +${CLAUSES.forged.plus} / −${CLAUSES.forged.minus} mm, döküm boru +${CLAUSES.cast.plus} / −${CLAUSES.cast.minus} mm. Artı tolerans kaynak bölgesini sınırlamaz. A999 Tablo X1.1’de baskı hataları var; tm bu yüzden hesaplanır.`,
      en`Minus ${MINUS}: minimum wall tm = ${LEAST_WALL} × tn. Forged & bored pipe +${CLAUSES.forged.plus} / −${CLAUSES.forged.minus} mm, cast pipe +${CLAUSES.cast.plus} / −${CLAUSES.cast.minus} mm. The plus tolerance does not limit the weld area. A999 Table X1.1 has misprints, so tm is computed.`,
    ),
    inputs: [
      mm('measured', 'Ölçülen et (en ince)', 'Measured wall (thinnest)'),
      mm('max', 'Ölçülen et (en kalın)', 'Measured wall (thickest)', optional),
    ],
    cite: ofA530 ? pg('A530 10, Table 1', 3) : pg('A999 9, Table 1 / Table 2', 3),
    verified: true,
    ...(ofA530 && { figures: ['a530-table-1'] }),
    // Passes spec on because the same pipe can have other limits: with a 10 mm wall on NPS 6, A530
    // allows 8.75 to 11.5 mm, while A999 ordered to minimum wall allows 10 to 12.75 mm.
    evaluate: (values, context) => wallThickness(spec, values, context),
  },
  {
    id: `${spec}.od`,
    label: T('Dış çap (ovallik dahil)', 'Outside diameter (including ovality)'),
    help: T(
      tr`Tolerans ovalliği de kapsar: ölçülen her çap aralıkta olmalı. İnce etli boruda (t ≤ ${shareText(THIN_WALL)} D) ortalama çap aralıkta, ovallik ≤ ${shareText(THIN_OVALITY)} D olmalı.`,
      en`The tolerance includes ovality: every measured diameter must be within the range. Thin-wall pipe (t ≤ ${shareText(THIN_WALL)} D): mean diameter within the range, ovality ≤ ${shareText(THIN_OVALITY)} D.`,
    ),
    inputs: [
      mm('measured', 'Ölçülen çap', 'Measured diameter', optional),
      mm('dmax', 'En büyük çap (aynı kesit)', 'Max diameter (same section)', optional),
      mm('dmin', 'En küçük çap (aynı kesit)', 'Min diameter (same section)', optional),
    ],
    cite: ofA530 ? pg('A530 12, Table 2', 3) : pg('A999 11, Table 3', 4),
    verified: true,
    ...(ofA530 && { figures: ['a530-table-2'] }),
    // The three diameters are optional because the wall decides which are needed. At D = 100 and t
    // = 3.1 one measured diameter will do; at t = 3, exactly 3 %, the pipe is thin-walled and
    // needs the largest and the smallest. With 101 and 99.5 the mean is 100.25 mm and the ovality
    // 1.5 mm.
    evaluate: (values, context) => outsideDiameter(spec, values, context),
  },
  {
    id: `${spec}.id`,
    label: T('İç çap (dövme-delme / döküm)', 'Inside diameter (forged & bored / cast)'),
    help: T(
      tr`Belirtilen iç çapa göre +0 / −${SMALLER_BORE} mm.`,
      en`+0 / −${SMALLER_BORE} mm from the specified inside diameter.`,
    ),
    inputs: [mm('measured', 'Ölçülen iç çap', 'Measured ID'), mm('nominal', 'Belirtilen iç çap', 'Specified ID')],
    cite: ofA530 ? pg('A530 11.1', 3) : pg('A999 10.1', 4),
    verified: true,
    applies: isForgedOrCast,
    // The two numbers are the plus and the minus side, in that order. A bore specified as 100 mm
    // may measure from 98.4 to 100 mm, both ends included at least on the low side, and swapping
    // them would let it grow instead. Both sizes are inputs, so the context is not needed here.
    evaluate: (values) => tolerance(values, 'measured', 'nominal', 0, SMALLER_BORE),
  },
  {
    id: `${spec}.len`,
    label: T('Boy (kesin kesim boyu)', 'Length (definite cut length)'),
    help: T(
      `Kesin kesim boyunda +${LONGER.usual} / −0 mm; dövme-delme ve döküm boruda +${LONGER.forgedOrCast} / −0 mm. Eklenmiş boru (jointer) veya çevresel kaynak, anlaşma yoksa kabul edilmez.`,
      `Definite cut length +${LONGER.usual} / −0 mm; forged & bored and cast pipe +${LONGER.forgedOrCast} / −0 mm. Jointers or girth welds not permitted unless agreed.`,
    ),
    inputs: [
      sel(
        'kind',
        'Boy tipi',
        'Length type',
        [
          ['definite', 'Kesin kesim', 'Definite cut'],
          ['random', 'Rastgele', 'Random'],
        ],
        'definite',
      ),
      mm('measured', 'Ölçülen boy', 'Measured length'),
      mm('ordered', 'Sipariş boyu', 'Ordered length'),
    ],
    cite: ofA530 ? pg('A530 13', 3) : pg('A999 12', 4),
    verified: true,
    // The answer turns on three things. 8006 mm against an order of 8000 passes under A530 but is
    // left to the inspector under A999; a cast pipe of 8004 mm fails, having the tighter
    // allowance; and a random length has no ordered size to compare with, so it is judged by hand.
    evaluate: (values, context) => pipeLength(spec, values, context),
  },
  {
    id: `${spec}.straight`,
    label: T('Doğrusallık', 'Straightness'),
    help: T(
      tr`Metal ark kaynaklı boruda ${STRAIGHTEDGE} mm’de ≤ ${MOST_BENT} mm; daha kısa boruda orantılı. Diğer borular makul derecede düz olmalı.`,
      en`Metal-arc welded pipe ≤ ${MOST_BENT} mm in ${STRAIGHTEDGE} mm; in proportion for shorter pipe. Other pipe reasonably straight.`,
    ),
    inputs: [
      mm('dev', 'En büyük sapma', 'Max deviation'),
      mm(
        'span',
        `Cetvel / boru boyu (boş = ${STRAIGHTEDGE})`,
        `Straightedge / pipe length (blank = ${STRAIGHTEDGE})`,
        optional,
      ),
    ],
    cite: ofA530 ? pg('A530 16', 4) : pg('A999 15', 4),
    verified: true,
    evaluate: straightness,
  },
];

/**
 * Checks with no A999 counterpart, so their ids are written out. The weight limit changes with
 * NPS, and the size at the border takes the tighter one: against a calculated 100 kg, 96 kg fails
 * at NPS 12 and passes at NPS 14, while 96.5 kg passes at NPS 12. A weighed length of 0 gives
 * 'incomplete', since no weight can be calculated from it.
 */
const ONLY_A530: CheckDef[] = [
  {
    id: 'a530.weight',
    label: T('Ağırlık (hesaplanan ağırlığa göre)', 'Weight (against calculated weight)'),
    help: T(
      tr`NPS ${WEIGHT.upTo}’ye kadar ${weightText(WEIGHT.lighter.small)}, üstünde ${weightText(WEIGHT.lighter.large)}. NPS 4 ve altı partiler halinde tartılabilir.`,
      en`Up to NPS ${WEIGHT.upTo} ${weightText(WEIGHT.lighter.small)}, above ${weightText(WEIGHT.lighter.large)}. NPS 4 and smaller may be weighed in lots.`,
    ),
    inputs: [
      { id: 'mass', label: T('Tartılan kütle', 'Weighed mass'), kind: 'num', unit: 'kg' },
      { id: 'len', label: T('Tartılan toplam boy', 'Total weighed length'), kind: 'num', unit: 'm' },
    ],
    cite: pg('A530 9.1, 14.2', 3),
    verified: true,
    evaluate: weight,
  },
  byHand(
    'a530.surface',
    T('Yüzey kusurları: ürün standardına göre', 'Surface imperfections: per the product specification'),
    pg(T('A530 28.1.12 (devlet alımı)', 'A530 28.1.12 (government procurement)'), 7),
    {
      help: T(
        'A530’da genel yüzey maddesi yoktur; ürün standardı geçerlidir. Devlet alımında (28.1.12) et toleransı veya 0,005 in (hangisi büyükse) içinde giderilebilen izler zararlı sayılmaz.',
        'A530 has no general surface clause; the product spec governs. Government procurement (28.1.12): marks removable within the wall tolerance or 0.005 in, whichever is greater, are not injurious.',
      ),
    },
  ),
];

/**
 * The help text and harmlessMark both read HARMLESS, so a new limit is entered there once. Depth
 * is the only input; the wall has to be in the context already.
 */
const ONLY_A999: CheckDef[] = [
  {
    id: 'a999.marks',
    label: T(
      'NDT göstergesi veren görsel izler (çizik, ezik, doğrultma izi …)',
      'NDE signals from visual-type marks (scratches, dings, straightener marks …)',
    ),
    help: T(
      tr`Derinlik ${HARMLESS.mm} mm ile etin ${shareText(HARMLESS.share)}’inden büyük olanın altındaysa kabul.`,
      en`Acceptable if shallower than the greater of ${HARMLESS.mm} mm and ${shareText(HARMLESS.share)} of the wall.`,
    ),
    inputs: [mm('depth', 'Derinlik', 'Depth')],
    cite: pg('A999 21.3.10.3', 7),
    verified: true,
    evaluate: harmlessMark,
  },
];

/**
 * Repair, certificate and marking, in that order. Just one of the two certificate checks is built,
 * because they differ in substance: under A530 a report is due only if the order asks for it,
 * under A999 the certificate and the report are always due.
 */
const paperChecks = (spec: PipeSpec, ofA530: boolean): CheckDef[] => [
  {
    id: `${spec}.repair`,
    label: T('Kaynakla tamir', 'Repair by welding'),
    help: T(
      'Yalnız alıcı onayıyla. WPS ve kaynakçılar ASME IX’a göre; tamirli boru "WR" ile işaretlenir. Sayısal derinlik veya alan sınırı yoktur.',
      'Only with purchaser approval. WPS and welders to ASME IX; repaired pipe is marked "WR". No numeric depth or area limits.',
    ),
    inputs: APPROVAL_INPUTS,
    cite: ofA530 ? pg('A530 17', 4) : pg('A999 16', 4),
    verified: true,
    // Only the list of things still to check depends on the specification: hydrostatic test for
    // A530, NDE for A999. The verdict follows the answers: no repair is 'ok', a repair with the
    // approval left open is 'incomplete', a refused one is 'nok', and an approved one is 'manual'
    // with this list in the detail, since those points cannot be judged from the inputs.
    evaluate: (values) =>
      approvalRepair(
        values,
        ofA530
          ? T(
              'WR işareti, ısıl işlem, hidrostatik test, ASME IX.',
              'WR marking, heat treatment, hydrostatic test, ASME IX.',
            )
          : T('WR işareti, ısıl işlem, NDT, ASME IX.', 'WR marking, heat treatment, NDE, ASME IX.'),
      ),
  },
  ofA530
    ? byHand(
        'a530.cert',
        T('Test raporu (siparişte istendiyse)', 'Test report (if required by the PO)'),
        pg('A530 23', 5),
        {
          help: T(
            'Rapor yalnız siparişte istendiyse verilir. İçerik: heat no, döküm ve ürün analizi, çekme, çekme şeridi ölçü genişliği, eğme, yassıltma, hidrostatik test basıncı, elektrikli NDT yöntemi, darbe. Tarihli olmalı; imza gerekmez, EDI geçerlidir. Hidrostatik test yapılmadıysa "Not hydrostatically tested" ve "NH" yazılır (23.5).',
            'A report only if the PO asks. Contents: heat no., heat and product analysis, tensile, strip gage width, bend, flattening, hydrotest pressure, electric NDE method, impact. Dated; no signature needed, EDI valid. "Not hydrostatically tested" and "NH" when not hydrotested (23.5).',
          ),
        },
      )
    : byHand(
        'a999.cert',
        T('Uygunluk sertifikası ve test raporu', 'Certificate of compliance and test report'),
        pg('A999 24', 8),
        {
          help: T(
            'Uygunluk sertifikası (24.1) ve test raporu (24.2) her zaman gerekir. İçerik: heat no, döküm ve ürün analizi, çekme, çekme şeridi ölçü genişliği, eğme, yassıltma, hidrostatik test basıncı, elektrikli NDT yöntemi, darbe. Tarihli olmalı; imza gerekmez, EDI geçerlidir.',
            'Certificate of compliance (24.1) and test report (24.2) always required. Contents: heat no., heat and product analysis, tensile, strip gage width, bend, flattening, hydrotest pressure, electric NDE method, impact. Dated; no signature needed, EDI valid.',
          ),
        },
      ),
  byHand(
    `${spec}.mark`,
    T('İşaretleme (üretici, şartname no, kalite; WR / X-Y-Z)', 'Marking (manufacturer, spec no., grade; WR / X-Y-Z)'),
    ofA530 ? pg('A530 26', 6) : pg('A999 25', 8),
    {
      help: T(
        'Üretici, şartname no (yılsız), kalite; uçtan yaklaşık 300 mm (12 in) içeriden başlar. NPS < 2 veya boy < 1 m: etiket. Tamirli boru "WR"; tamamlanmamış şartlar X / Y / Z. Östenitik boruda mürekkep Zn, Pb, Cu içermez.',
        'Manufacturer, spec no. without year, grade, from about 300 mm (12 in) from the end. Tags for NPS < 2 or length < 1 m. "WR" for repaired pipe; X / Y / Z for incomplete requirements. Ink free of Zn, Pb, Cu on austenitic pipe.',
      ),
    },
  ),
];

/** Each check holds only for its own specification. */
export function pipeChecks(spec: PipeSpec): CheckDef[] {
  // Worked out once and handed down, so the builders do not each compare the string.
  const ofA530 = spec === 'a530';
  // Calling this for both specifications gives two sets whose ids do not meet, such as 'a530.wall'
  // and 'a999.wall'.
  const own = [...sizeChecks(spec, ofA530), ...(ofA530 ? ONLY_A530 : ONLY_A999), ...paperChecks(spec, ofA530)];
  // The test runs on each judgement, not when the list is built, so changing the specification in
  // a record switches the sets: 'a530.wall' answers 'na' once the context says 'a999'. A condition
  // that a check already has still counts; 'a530.id' stays 'na' for a seamless pipe even under
  // A530.
  return onlyWhen((context) => specOf(context) === spec, own);
}
