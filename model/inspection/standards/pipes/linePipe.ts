/*
 * Puts together the definitions of API 5L and ISO 3183 Annex A from the same groups of checks. The
 * kind passed to `checks` decides which limits, citations and notes each check gets, while both
 * standards ask for the same context. General checks are added after those of line pipe, and the
 * drawn tables come along under the keys that the checks name in `figures`.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, NO_YES, sel, T } from '../../check/inputs.ts';
import type { CheckDef, InputDef, StandardDef } from '../../check/standardDef.ts';
import { API_5L_TABLES, ISO_3183_TABLES } from './linePipeDrawn.ts';
import { shapeChecks } from './linePipeShape.ts';
import { sizeChecks } from './linePipeSizes.ts';
import { surfaceChecks } from './linePipeSurface.ts';
import type { LinePipeKind } from './linePipeTables.ts';

/**
 * The ids are the keys by which the checks read the context, so renaming one here silently cuts
 * off the checks that use it.
 */
const CONTEXT: readonly InputDef[] = [
  sel(
    'ptype',
    'Boru tipi',
    'Pipe type',
    [
      ['SMLS', 'Dikişsiz (SMLS)', 'Seamless (SMLS)'],
      ['W', 'Kaynaklı', 'Welded'],
    ],
    'SMLS',
  ),
  sel(
    'weld',
    'Dikiş',
    'Seam',
    [
      ['none', 'Yok / dikişsiz', 'None / seamless'],
      ['SAW', 'SAW / COW', 'SAW / COW'],
      ['EW', 'EW / HFW / LW', 'EW / HFW / LW'],
    ],
    'none',
  ),
  mm('d', 'Dış çap D', 'Outside diameter D'),
  mm('t', 'Et kalınlığı t', 'Wall thickness t'),
  sel(
    'psl',
    'PSL',
    'PSL',
    [
      ['1', 'PSL 1', 'PSL 1'],
      ['2', 'PSL 2', 'PSL 2'],
    ],
    '2',
  ),
  sel('sour', 'Ekşi servis (Ek H)', 'Sour service (Annex H)', NO_YES, 'no'),
];

/** ISO 3183 has tables of its own, and takes the other clauses from API 5L. */
export const checks = (kind: LinePipeKind): CheckDef[] => [
  ...sizeChecks(kind),
  ...surfaceChecks(kind),
  ...shapeChecks(kind),
];

/**
 * With the kind `api`, clauses that pass through `taken` count as verified and carry no note on
 * the edition.
 */
export const API_5L: StandardDef = {
  id: 'api5l',
  code: 'API 5L',
  title: T(
    'Hat borusu — yüzey kusurları ve ölçü toleransları',
    'Line pipe — surface imperfections and dimensional tolerances',
  ),
  edition: '47th ed. (2026)',
  regime: 'ASME',
  families: ['pipe'],
  status: 'ready',
  pdf: '0086_API 5L/API 5L 2026_260804_083623.pdf',
  scope: T('Ek J (açık deniz) sınırları dahil değil', 'Annex J (offshore) limits not included'),
  context: CONTEXT,
  checks: [...checks('api'), ...generalChecks()],
  tables: API_5L_TABLES,
};

/**
 * With the kind `iso`, the same clauses are marked unverified and get that note, which fits the
 * status `partial`.
 */
export const ISO_3183: StandardDef = {
  id: 'iso3183',
  code: 'ISO 3183 Ek A',
  codeEn: 'ISO 3183 Annex A',
  title: T(
    'Hat borusu — Ek A: Avrupa kara gaz hatları (PSL 2)',
    'Line pipe — Annex A: European onshore gas pipelines (PSL 2)',
  ),
  edition: '2019',
  regime: 'EN',
  families: ['pipe'],
  status: 'partial',
  pdf: '0087_TS EN ISO 3183/BS EN ISO 3183-2019.pdf',
  scope: T(
    'Ek A tabloları doğrulandı; diğer maddeler API 5L 47. baskıdan (doğrulanmadı)',
    'Annex A tables verified; other clauses from API 5L 47th ed. (not verified)',
  ),
  context: CONTEXT,
  checks: [...checks('iso'), ...generalChecks()],
  tables: ISO_3183_TABLES,
};
