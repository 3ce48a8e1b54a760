/*
 * Builds the checks for fittings under two general specifications, A960 and A961, from one set of
 * definitions. The specification is fixed when the list is built and chooses the wording, inputs
 * and citations, while the measuring rules receive it with each entry. Measured checks hand their
 * values to those rules; the paper checks are settled by hand. Finally every check is tied to the
 * specification named in the context.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, NO_YES, pct, sel, T } from '../../check/inputs.ts';
import { onlyWhen } from '../../check/outcome.ts';
import type { CheckDef } from '../../check/standardDef.ts';
import { REPAIR_DONE } from '../../check/weldRepair.ts';
import {
  type FittingSpec,
  mechanicalMark,
  remainingWall,
  repairLimits,
  specOf,
  surfaceDiscontinuity,
} from './astmFittingRules.ts';

const cite = citesBehind(0);
/**
 * Marks inputs that can stay blank, because the rule has a fallback or asks for the value itself
 * when it needs it.
 */
const optional = { optional: true };

/**
 * Ids start with the specification, so `a960.disc` and `a961.disc` can stand in one standard
 * without clashing. `ofA960` must agree with `spec`: the first selects texts and inputs, the
 * second the limits, and a mismatch would show one specification while judging by the other.
 */
const measuredChecks = (spec: FittingSpec, ofA960: boolean): CheckDef[] => [
  {
    id: `${spec}.disc`,
    label: ofA960
      ? T('Yüzey süreksizliği derinliği', 'Depth of surface discontinuity')
      : T('Dikiş, katlanma, yırtık, kıymık (seams, laps, tears, slivers)', 'Seams, laps, tears, slivers'),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      mm('wact', 'O noktadaki gerçek et (B16.11 / A961)', 'Actual wall at the point (B16.11 / A961)', optional),
    ],
    cite: ofA960 ? cite('A960 15.3.1', 5) : cite('A961 15.5.1', 5),
    verified: true,
    // Needs the context because A960 may judge by the nominal wall `t` found there, depending on
    // `dim`. The actual wall is optional for that reason; when the rule does rest on it, a blank
    // entry brings back a request for it.
    evaluate: (values, context) => surfaceDiscontinuity(spec, values, context),
  },
  {
    id: `${spec}.marks`,
    label: ofA960
      ? T('Mekanik izler ve balık pulu (yüzey çatlakları)', 'Mechanical marks and fish scale (surface checks)')
      : T('Mekanik izler, aşınma, çukurlar', 'Mechanical marks, abrasions, pits'),
    inputs: [
      ...(ofA960
        ? [
            sel(
              'kind',
              'Tür',
              'Type',
              [
                ['mech', 'Mekanik iz', 'Mechanical mark'],
                ['fish', 'Balık pulu', 'Fish scale'],
              ],
              'mech',
            ),
          ]
        : []),
      mm('depth', 'Derinlik', 'Depth'),
    ],
    cite: ofA960 ? cite('A960 15.3.3–15.3.4', 5) : cite('A961 15.5.2', 5),
    verified: true,
    // No context is passed, since these limits are fixed depths and not shares of a wall. The
    // `kind` input exists only for A960, where fish scale has a tighter limit; under A961 it is
    // absent and the common limit holds.
    evaluate: (values) => mechanicalMark(spec, values),
  },
  {
    id: `${spec}.remain`,
    label: T('Giderme sonrası kalan et', 'Remaining wall after removal'),
    inputs: [
      mm('rem', 'Kalan et (en ince)', 'Remaining wall (thinnest)'),
      mm('tmin', 'Belirtilen en az et', 'Specified minimum wall', { optional: ofA960 }),
    ],
    cite: ofA960 ? cite('A960 15.3.2', 5) : cite('A961 15.5.3', 5),
    verified: true,
    // The specified minimum is optional only for A960, where the rule can derive one from the
    // nominal wall in the context. A961 has no such fallback, so there the input is required.
    evaluate: (values, context) => remainingWall(spec, values, context),
  },
  {
    id: `${spec}.repair`,
    label: T('Kaynakla tamir sınırları', 'Weld repair limits'),
    inputs: [
      REPAIR_DONE,
      pct('area', 'Tamir alanı (dış yüzeyin %si)', 'Repair area (% of external surface)', optional),
      mm('depth', 'Tamir derinliği', 'Repair depth', optional),
      mm('wall', 'Tamir yerinde bitmiş et (boş = t)', 'Finished wall at the repair (blank = t)', optional),
      ...(ofA960
        ? [
            sel(
              'approved',
              'Alıcı ön onayı (sınır aşılırsa)',
              'Prior purchaser approval (if limits exceeded)',
              NO_YES,
              undefined,
              optional,
            ),
          ]
        : []),
    ],
    cite: ofA960 ? cite('A960 16', 5) : cite('A961 16', 5),
    verified: true,
    // The approval input is offered only for A960, because under A961 no approval can lift the
    // limits. The finished wall may be blank, in which case the rule takes `t` from the context.
    evaluate: (values, context) => repairLimits(spec, values, context),
  },
];

/**
 * Requirements that rest on documents, markings or a look at the part instead of a measured
 * number. A960 gets three and A961 four, the extra one being cleaning and protection. The
 * certificates differ in substance: under A960 the marking itself counts as certification, while
 * A961 wants a test report and a certificate of compliance.
 */
const paperChecks = (spec: FittingSpec, ofA960: boolean): CheckDef[] => [
  byHand(
    `${spec}.repairndt`,
    T(
      'Tamir öncesi / sonrası MT / PT, WPS ve kaynakçı ASME IX',
      'MT / PT before / after repair, WPS and welders to ASME IX',
    ),
    ofA960 ? cite('A960 16.2', 5) : cite('A961 16', 6),
    {
      help: T(
        'MT ASTM E709 veya A275’e, PT E165’e göre. Tamir yeri taşlanarak düzeltilir ve MT / PT’de temiz çıkmalıdır. "RW" işareti yalnız ürün şartnamesi istiyorsa, "S71" işareti S71 uygulanıyorsa.',
        'MT to ASTM E709 or A275, PT to E165. The repair is ground smooth and clean in MT / PT. "RW" marking only when the product specification requires it, "S71" when S71 is invoked.',
      ),
    },
  ),
  ...(ofA960
    ? []
    : [
        byHand(
          'a961.clean',
          T(
            'Temizlik ve koruma (tufal yok, kaplama / pasivasyon)',
            'Cleaning and protection (no scale, coating / passivation)',
          ),
          cite('A961 15.2', 5),
          {
            help: T(
              'Tufal giderilmiş, yüzey kaplanmış veya pasive edilmiş olmalı.',
              'Scale removed, surface coated or passivated.',
            ),
          },
        ),
      ]),
  byHand(
    `${spec}.mark`,
    ofA960
      ? T(
          'İşaretleme (şartname, kalite / sınıf, heat no, ölçü, schedule)',
          'Marking (spec, grade / class, heat no., size, schedule)',
        )
      : T(
          'İşaretleme (şartname, kalite, sınıf, heat no, ölçü; MSS SP-25)',
          'Marking (spec, grade, class, heat no., size; MSS SP-25)',
        ),
    ofA960 ? cite('A960 19', 5) : cite('A961 20', 6),
    {
      help: T(
        'MSS SP-25’e göre: şartname, kalite / sınıf, heat no, ölçü; A960’ta schedule da.',
        'To MSS SP-25: specification, grade / class, heat no., size; for A960 also the schedule.',
      ),
    },
  ),
  ofA960
    ? byHand(
        'a960.cert',
        T(
          'Sertifikasyon (işaretleme = sertifika; istenirse test raporu)',
          'Certification (marking = certification; test report if required)',
        ),
        cite('A960 20', 6),
        {
          help: T(
            'İşaretleme sertifika sayılır; test raporu yalnız istenirse verilir.',
            'The marking is the certification; a test report only if required.',
          ),
        },
      )
    : byHand(
        'a961.cert',
        T('Test raporu VE uygunluk sertifikası', 'Test report AND certificate of compliance'),
        cite('A961 19', 6),
        {
          help: T(
            'İkisi de gerekir; tek belgede birleştirilebilir. İmza gerekmez, EDI geçerlidir.',
            'Both are required; one combined document is allowed. No signature needed, EDI valid.',
          ),
        },
      ),
];

/** Each check holds only for its own specification. */
export function fittingChecks(spec: FittingSpec): CheckDef[] {
  // Worked out once and passed to both builders, so they cannot disagree about the specification.
  const ofA960 = spec === 'a960';
  // `specOf` reads anything other than 'a961' as 'a960', so exactly one of the two lists holds for
  // a given context, even when the specification was left blank.
  return onlyWhen(
    (context) => specOf(context) === spec,
    [...measuredChecks(spec, ofA960), ...paperChecks(spec, ofA960)],
  );
}
