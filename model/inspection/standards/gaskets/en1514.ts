/*
 * Joins the checks of the three EN 1514 parts, their shared context and the general checks into
 * one standard definition. The order of the spreads is the order of the checks, with the general
 * ones last.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { CONTEXT } from './en1514Context.ts';
import { e1Checks } from './en1514Flat.ts';
import { EN1514_4_T1, e4Checks } from './en1514Metal.ts';
import { e2Checks } from './en1514Spiral.ts';
import { EN1514_2_T1, TABLE_2_COLOURS } from './en1514SpiralTables.ts';

/**
 * All parts stay in one list whatever the gasket is; the selected type decides through `applies`
 * which of them count. A flat gasket, for example, is type '1-…' and keeps the e1 checks.
 */
export const en1514Checks = [...e1Checks, ...e2Checks, ...e4Checks];

/**
 * The keys under `tables` are plain strings by which a printed table is found, so renaming one
 * also affects whatever refers to it.
 */
export const EN_1514: StandardDef = {
  id: 'en1514',
  code: 'EN 1514-1/-2/-4',
  title: T(
    'PN flanş contaları: metal olmayan düz (-1), spiral sargılı (-2), oluklu / düz / kammprofil metal (-4)',
    'Gaskets for PN flanges: non-metallic flat (-1), spiral wound (-2), corrugated / flat / grooved metallic (-4)',
  ),
  edition: '1514-1:1997 · 1514-2:2005 · 1514-4:1997',
  regime: 'EN',
  families: ['gasket'],
  status: 'ready',
  pdf: 'EN 1514-2.pdf',
  scope: T(
    '1514-2: kalınlık / şerit / çıkıntı toleransları, iç halka kuralı, renk kodu. 1514-1 ve 1514-4: standartta ölçü toleransı YOK — yalnız nominal (1514-4 iç çap en az) ve işaretleme.',
    '1514-2: thickness / strip / protrusion tolerances, inner ring rule, colour code. 1514-1 and 1514-4: NO dimensional tolerances in the standard — nominal only (1514-4 ID minimum) and marking.',
  ),
  context: CONTEXT,
  checks: [
    ...en1514Checks,
    ...generalChecks({ markingRef: '1514-1 10 / 1514-2 8 / 1514-4 8', markingPage: 13, markingVerified: true }),
  ],
  tables: {
    'en1514-2-table-1': EN1514_2_T1,
    'en1514-2-table-2': TABLE_2_COLOURS,
    'en1514-4-table-1': EN1514_4_T1,
  },
};
