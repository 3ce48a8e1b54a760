/*
 * Builds the definition under which A960 and A961 are offered as one standard with a shared
 * context and a shared list of checks. The user's choice of `spec`, `dim` and `t` forms the
 * context, and the checks made by `fittingChecks` are judged against it.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { fittingChecks } from './astmFittingChecks.ts';

/**
 * The option values 'a960' and 'a961' are the same strings that `fittingChecks` receives, so
 * rename them together. Both sets are in the list whatever is chosen, and a check of the other
 * specification answers 'na'. The defaults are A960 and B16.9, so only the wall `t` starts without
 * a value.
 */
export const ASTM_A960_A961: StandardDef = {
  id: 'astm-a960',
  code: 'ASTM A960 / A961',
  title: T(
    'Fitting, flanş, dövme parça ve vanalar için genel şartlar',
    'General requirements for fittings, flanges, forgings and valves',
  ),
  edition: 'A960/A960M-07 · A961/A961M-16a',
  regime: 'ASME',
  families: ['fitting', 'flange', 'forging', 'valve'],
  status: 'ready',
  pdf: 'ASTM A960.pdf',
  scope: T(
    'A960: A234, A403, A420, A758, A774, A815, A858, A860 · A961: A105, A181, A182, A350, A522, A694, A707, A727, A836 (dosya A961A961M-16a.pdf). Ölçü toleransları boyut standardında (B16.9, B16.11, B16.5 …).',
    'A960: A234, A403, A420, A758, A774, A815, A858, A860 · A961: A105, A181, A182, A350, A522, A694, A707, A727, A836 (file A961A961M-16a.pdf). Dimensional tolerances are in the dimensional standard (B16.9, B16.11, B16.5 …).',
  ),
  context: [
    sel(
      'spec',
      'Şartname',
      'Specification',
      [
        ['a960', 'A960-07 (dövme / boru fittingleri)', 'A960-07 (wrought piping fittings)'],
        ['a961', 'A961-16a (flanş, dövme fitting, vana)', 'A961-16a (flanges, forged fittings, valves)'],
      ],
      'a960',
    ),
    sel(
      'dim',
      'Boyut standardı (A960)',
      'Dimensional standard (A960)',
      [
        ['b169', 'ASME B16.9 / MSS-SP-43', 'ASME B16.9 / MSS-SP-43'],
        ['b1611', 'ASME B16.11 / MSS-SP-79', 'ASME B16.11 / MSS-SP-79'],
      ],
      'b169',
    ),
    mm('t', 'Belirtilen nominal et t', 'Specified nominal wall t'),
  ],
  checks: [
    ...fittingChecks('a960'),
    ...fittingChecks('a961'),
    ...generalChecks({ markingRef: 'A960 19 · A961 20', markingVerified: true }),
  ],
};
