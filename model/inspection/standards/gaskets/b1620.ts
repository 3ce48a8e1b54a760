/*
 * Assembles ASME B16.20 for metallic gaskets from the check lists of the spiral-wound, ring-joint,
 * jacketed and grooved families, followed by the general checks. One context serves all of them,
 * and a check that doesn't fit the chosen gasket type can answer na, as gm.core does for the
 * default type. The two printed tables are built from the same material lists that fill the
 * context's choices.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { CONTEXT } from './b1620Context.ts';
import { TABLE_RJ_3_2_1, TABLE_SW_3_1 } from './b1620Materials.ts';
import { gmChecks, jaChecks } from './metalGaskets.ts';
import { rjChecks } from './ringJoint.ts';
import { swChecks } from './spiralWound.ts';

export const ASME_B16_20: StandardDef = {
  id: 'b16.20',
  code: 'ASME B16.20',
  title: T(
    'Boru flanşları için metal contalar (halka, spiral sargılı, gömlekli, yivli)',
    'Metallic gaskets for pipe flanges (ring-joint, spiral-wound, jacketed, grooved)',
  ),
  edition: '2017',
  regime: 'ASME',
  families: ['gasket'],
  status: 'ready',
  pdf: 'ASME B16.20-2017.pdf',
  scope: T(
    'Ölçü toleransları, iç halka kuralı, renk kodu, RJ sertliği',
    'Dimensional tolerances, inner ring rule, colour code, RJ hardness',
  ),
  context: CONTEXT,
  checks: [
    ...swChecks,
    ...rjChecks,
    ...jaChecks,
    ...gmChecks,
    ...generalChecks({ markingRef: 'SW-4 / RJ-4 / JA-5 / GM-4', markingPage: 29, markingVerified: true }),
  ],
  tables: { 'b1620-table-sw-3-1': TABLE_SW_3_1, 'b1620-table-rj-3-2-1': TABLE_RJ_3_2_1 },
};
