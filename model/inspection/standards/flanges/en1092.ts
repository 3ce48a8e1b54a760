/*
 * Turns the EN 1092-1 tables into checks and bundles them as a standard definition. The context
 * supplies DN, flange type, facing and bolt size; these decide whether a check applies and which
 * tolerance it takes, while the entered values are compared with that tolerance. Some bands are
 * read by DN and others by the nominal dimension itself. Limits come from the same constants that
 * the printed tables are built from, so verdict and table agree.
 */
import { bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { dnOf, NO_DN } from '../../check/dn.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { deg, MEASURED, mm, NOMINAL, num, sel, T } from '../../check/inputs.ts';
import { atMost, between, combine, tolerance } from '../../check/limits.ts';
import { type PlusMinus, tolNom, within, withinBy } from '../../check/nominal.ts';
import type { CheckDef, CheckOutcome, StandardDef, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { CONTEXT, hasFacing, isType } from './en1092Context.ts';
import {
  BORE,
  ECCENTRICITY,
  FACE_HEIGHT,
  FACING_DIAMETER,
  FINISH,
  HEIGHTS,
  HOLES,
  HUB,
  NECK,
  OUTSIDE,
  OUTSIDE_INTEGRAL,
  PARALLELISM,
  TABLE_2,
  TABLE_14,
  TABLE_14_CONTINUED,
  THICKNESS_BOTH,
  THICKNESS_FRONT,
} from './en1092Tables.ts';

const at = citesBehind(3);
/**
 * Table 14 is printed in two parts, so checks citing it show both. The ids must equal the keys
 * under tables in EN_1092_1.
 */
const TABLE_14_FIGURES = ['en1092-table-14', 'en1092-table-14b'];

/** Reads the nominal value of the dimension itself. */
const nominalOf = (_: Values, { nominal }: Values) => n(nominal);

/**
 * Built from the list in FINISH, so moving a facing to the other group there changes the verdict
 * and the printed table at once.
 */
const isSmooth = hasFacing(...FINISH.smooth.facings);

/**
 * Judges Ra and Rz separately and merges them. Either may be left blank: Ra 12.5 alone passes on a
 * B1 face, and Rz 60 alone fails with Rz named as the culprit. The limit text lists both ranges
 * even then.
 */
function finish({ ra, rz }: Values, context: Values): CheckOutcome {
  // Every facing outside the smooth list is judged as rough.
  const limits = isSmooth(context) ? FINISH.smooth : FINISH.rough;
  return combine([
    { name: 'Ra', out: between(ra, ...limits.ra, 'µm') },
    { name: 'Rz', out: between(rz, ...limits.rz, 'µm') },
  ]);
}

/**
 * Runs all three heights whatever the facing is and relies on blank ones not spoiling the result,
 * so the user enters just what was measured. The facing only decides which f3 tolerance is used.
 */
function heights(values: Values, context: Values): CheckOutcome {
  // The measured value is stored under the name and its nominal under the name plus 0, such as f3
  // and f30. The inputs of f.tg build their keys the same way, and the two must stay in step.
  const height = (name: string, [plus, minus]: PlusMinus) => ({
    name,
    out: tolerance(values, name, `${name}0`, plus, minus),
  });
  // An O-ring groove has the tighter f3: 5.3 on a nominal 5 is 0.3 over, which fails on H with
  // +0.2 but passes on D with +0.5.
  return combine([
    height('f2', HEIGHTS.f2),
    height('f3', hasFacing('H')(context) ? HEIGHTS.f3H : HEIGHTS.f3),
    height('f4', HEIGHTS.f4),
  ]);
}

/** "+0.5 / 0" */
const told = (height: keyof typeof HEIGHTS): Bilingual => {
  const [plus, minus] = HEIGHTS[height];
  // The minus sign is dropped at zero, so that the text reads 0 and not −0.
  return inBoth((lang) => `+${fx(plus, 2, lang)} / ${minus === 0 ? '' : '−'}${fx(minus, 2, lang)}`);
};

/**
 * Serves both the bolt circle and the hole spacing. Any bolt other than big, an unset one
 * included, gets the tighter ±1: 101.5 on 100 passes for big bolts and fails otherwise.
 */
const boltHoles = (values: Values, { bolt }: Values): CheckOutcome =>
  within(...(bolt === 'big' ? HOLES.big : HOLES.small))(values);

/**
 * DN is typed in and may be missing, so the checks banded by DN pass NO_DN as the outcome for when
 * no band is found; f.od then reports incomplete and asks for DN. Checks banded by the nominal
 * dimension work without DN. Where applies turns a check down, the verdict is na, as for f.f1 on
 * facing A.
 */
export const en1092Checks: CheckDef[] = [
  {
    id: 'f.finish',
    label: T('Conta yüzeyi pürüzlülüğü (Ra / Rz)', 'Jointing face finish (Ra / Rz)'),
    help: T(
      'Yüzey, referans numunelerle görsel / dokunsal karşılaştırmayla değerlendirilir (parça üzerinde cihazla ölçüm şartı yok). A, B1, E, F: takım ucu yarıçapı ≥ 1,0 mm.',
      'Faces are judged by visual / tactile comparison with reference specimens (no instrument measurement on the part). A, B1, E, F: tool nose radius ≥ 1.0 mm.',
    ),
    inputs: [num('µm')('ra', 'Ra', 'Ra', { optional: true }), num('µm')('rz', 'Rz', 'Rz', { optional: true })],
    cite: at('Table 2', 20),
    verified: true,
    figures: ['en1092-table-2'],
    evaluate: finish,
  },
  {
    id: 'f.od',
    label: T('Flanş dış çapı D', 'Flange outside diameter D'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 45),
    verified: true,
    figures: TABLE_14_FIGURES,
    // Type 21 is banded by the nominal D itself and the other types by DN. Nominal 800 on type 21
    // allows ±6 with no DN given, while DN 200 on another type allows ±3.
    evaluate: (values, context) =>
      isType('21')(context)
        ? withinBy(nominalOf, OUTSIDE_INTEGRAL.bands)(values, context)
        : withinBy(dnOf, OUTSIDE.bands, NO_DN)(values, context),
  },
  {
    id: 'f.thk',
    label: T('Flanş kalınlığı C', 'Flange thickness C'),
    inputs: [
      MEASURED,
      NOMINAL,
      sel(
        'mach',
        'İşleme',
        'Machining',
        [
          ['both', 'İki yüz işlenmiş', 'Both faces machined'],
          ['front', 'Yalnız ön yüz / işlenmemiş (02, 04)', 'Front face only / unmachined (02, 04)'],
        ],
        'both',
      ),
    ],
    cite: at('Table 14', 45),
    verified: true,
    figures: TABLE_14_FIGURES,
    // Anything but front uses the tighter set for two machined faces. The nominal picks the band
    // in either set: 19.5 on 18 fails at ±1, 20 on 18.5 passes at ±1.5, and 67 on 60 passes for
    // front at +7 / −2.
    evaluate: (values, context) =>
      withinBy(nominalOf, (values.mach === 'front' ? THICKNESS_FRONT : THICKNESS_BOTH).bands)(values, context),
  },
  {
    id: 'f.d1',
    label: T('Conta yüzeyi çapı d1', 'Facing diameter d1'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    // Written as an exclusion, so a facing added later gets this check unless it is excluded here
    // too.
    applies: (context) => !hasFacing('A')(context),
    evaluate: withinBy(dnOf, FACING_DIAMETER.bands, NO_DN),
  },
  {
    id: 'f.f1',
    label: T(`Yükseltilmiş yüz yüksekliği f1 (${FACE_HEIGHT} mm)`, `Raised face height f1 (${FACE_HEIGHT} mm)`),
    inputs: [MEASURED],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    applies: hasFacing('B1', 'B2', 'D', 'F', 'G'),
    // The nominal is the fixed 2 mm and the tolerance +0 / −1, so 1 to 2 mm passes and 2.1 mm
    // fails.
    evaluate: ({ measured }) => tolNom(measured, FACE_HEIGHT, ...HEIGHTS.f1),
  },
  {
    id: 'f.tg',
    label: T('Dil / oluk / erkek-dişi yükseklikleri (f2, f3, f4)', 'Tongue / groove / spigot heights (f2, f3, f4)'),
    help: T(
      tr`f2 (C, E, G) ${told('f2')}; f3 (D, F) ${told('f3')}, (H) ${told('f3H')}; f4 (H) ${told('f4')}. Yalnız ölçtüğünüz boyutları girin.`,
      en`f2 (C, E, G) ${told('f2')}; f3 (D, F) ${told('f3')}, (H) ${told('f3H')}; f4 (H) ${told('f4')}. Enter only what you measure.`,
    ),
    inputs: ['f2', 'f3', 'f4'].flatMap((f) => [
      mm(f, `${f} (ölçülen)`, `${f} (measured)`),
      mm(`${f}0`, `${f} (nominal)`, `${f} (nominal)`),
    ]),
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    applies: hasFacing('C', 'D', 'E', 'F', 'G', 'H'),
    evaluate: heights,
  },
  {
    id: 'f.k',
    label: T('Cıvata delik çemberi K', 'Bolt circle K'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    evaluate: boltHoles,
  },
  {
    id: 'f.holes',
    label: T('Komşu cıvata delikleri merkez mesafesi', 'Centre-to-centre of adjacent bolt holes'),
    help: T(
      'EN 1092-1:2001 cıvata deliği çapı için tolerans vermez.',
      'EN 1092-1:2001 gives no tolerance on bolt-hole diameter.',
    ),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    evaluate: boltHoles,
  },
  {
    id: 'f.ecc',
    label: T('İşlenmiş yüzey çaplarının eksen kaçıklığı', 'Eccentricity of machined facing diameters'),
    inputs: [mm('measured', 'Ölçülen kaçıklık', 'Measured eccentricity')],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    // The bands hold a single maximum and not a plus and minus pair, so the lookup is done by hand
    // here instead of through withinBy. DN 100 allows 1 mm, DN 125 allows 2 mm.
    evaluate: ({ measured }, context) => {
      const band = bandOf(ECCENTRICITY.bands, dnOf(context));
      // The last band reaches Infinity, so finding none means that there is no usable DN, not that
      // the flange is too large.
      return band ? atMost(measured, band.value) : NO_DN;
    },
  },
  {
    id: 'f.parallel',
    label: T(
      'Cıvata oturma yüzeyi – conta yüzeyi paralelliği',
      'Parallelism of bolting bearing surface to jointing face',
    ),
    inputs: [
      deg('deg', 'Sapma', 'Deviation'),
      sel(
        'mach',
        'Oturma yüzeyi',
        'Bearing surface',
        [
          ['m', 'İşlenmiş', 'Machined'],
          ['u', 'İşlenmemiş', 'Unmachined'],
        ],
        'm',
      ),
    ],
    cite: at('Table 14', 46),
    verified: true,
    figures: TABLE_14_FIGURES,
    // The value is renamed to off because deg is also the imported builder used for the input
    // above. A deviation of 1.5° fails on a machined surface and would pass on an unmachined one,
    // where up to 2° is allowed.
    evaluate: ({ deg: off, mach }) =>
      atMost(off, mach === 'u' ? PARALLELISM.unmachined : PARALLELISM.machined, { unit: '°' }),
  },
  {
    id: 'f.bore',
    label: T('Delik çapı B (tip 01, 02, 04, 12, 32)', 'Bore B (types 01, 02, 04, 12, 32)'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 45),
    verified: true,
    figures: TABLE_14_FIGURES,
    applies: isType('01', '02', '04', '12', '32'),
    evaluate: withinBy(dnOf, BORE.bands, NO_DN),
  },
  {
    id: 'f.neck',
    label: T('Boyun dış çapı A (tip 11, 21, 34)', 'Neck outside diameter A (types 11, 21, 34)'),
    help: T(
      'Kaynak ucunda flanş et kalınlığı boru etinden az olmamalı ve en çok 3 mm kalın olmalı (Ek A Not 3, tavsiye).',
      'At the weld end the flange wall should be ≥ the pipe wall and at most 3 mm thicker (Annex A Note 3, recommendation).',
    ),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 45),
    verified: true,
    figures: TABLE_14_FIGURES,
    applies: isType('11', '21', '34'),
    evaluate: withinBy(dnOf, NECK.bands, NO_DN),
  },
  {
    id: 'f.hub',
    label: T('Boyun boyu H (tip 11, 12, 13)', 'Length through hub H (types 11, 12, 13)'),
    inputs: [MEASURED, NOMINAL],
    cite: at('Table 14', 45),
    verified: true,
    figures: TABLE_14_FIGURES,
    applies: isType('11', '12', '13'),
    evaluate: withinBy(dnOf, HUB.bands, NO_DN),
  },
  byHand(
    'f.facing',
    T('Conta yüzeyinde çizik, ezik, çapak yok', 'No scratches, dents or burrs on the jointing face'),
    { ref: '—' },
    {
      help: T(
        'EN 1092-1:2001 yüzey kusuru için sayısal sınır vermez; şartname veya ASME PCC-1 Ek D kullanılabilir.',
        'EN 1092-1:2001 gives no numeric limits for facing defects; use the specification or ASME PCC-1 Appendix D.',
      ),
      figures: ['en1092-fig-3', 'en1092-fig-4'],
    },
  ),
];

/**
 * The keys under tables are the ids that the checks list in figures; rename them on both sides or
 * the link is lost.
 */
export const EN_1092_1: StandardDef = {
  id: 'en1092-1',
  code: 'EN 1092-1',
  title: T('Çelik flanşlar (PN)', 'Steel flanges (PN designated)'),
  edition: '2001 (BS EN 1092-1:2002)',
  regime: 'EN',
  families: ['flange'],
  status: 'ready',
  pdf: 'BS EN 1092-1-2002.pdf',
  scope: T(
    'Yüzey pürüzlülüğü ve Tablo 14 toleransları; daha yeni baskılar (2007 / 2018) klasörde yok',
    'Facing finish and Table 14 tolerances; newer editions (2007 / 2018) not in the folder',
  ),
  context: CONTEXT,
  checks: [...en1092Checks, ...generalChecks({ markingRef: '5.10', markingPage: 15, markingVerified: true })],
  tables: { 'en1092-table-2': TABLE_2, 'en1092-table-14': TABLE_14, 'en1092-table-14b': TABLE_14_CONTINUED },
};
