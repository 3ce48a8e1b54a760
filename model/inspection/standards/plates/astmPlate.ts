/*
 * Declares one standard that covers two specifications, A20 for pressure vessel plate and A6 for
 * structural steel. The context fields describe the plate and are handed to every check along with
 * the measured values. Both groups of plate checks are always listed, followed by the general
 * ones; the `spec` field decides which group applies, and the other answers 'na'. The limits
 * themselves are worked out in the imported modules, so this object mainly holds the wording, the
 * choices and the order of the checks.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, NO_YES, sel, T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { plateChecks } from './astmPlateChecks.ts';
import { EDGE_TABLE } from './astmPlateEdges.ts';
import { A20_DRAWN } from './astmPlateTables.ts';

/**
 * The context ids and option keys, such as 'a6', 'wt' or 'k150p', are what the checks compare
 * against, so renaming one here means changing it there too. `unit` only picks the table: sizes
 * stay in mm. Thickness and width have no default, and a check that needs them stays incomplete
 * until they are entered. In `tables` the edge table comes after the spread, so it would win over
 * a drawn table with the same key.
 */
export const ASTM_A20_A6: StandardDef = {
  id: 'astm-a20',
  code: 'ASTM A20 / A6',
  title: T(
    'Basınçlı kap ve yapı çeliği levhaları için genel şartlar',
    'General requirements for pressure vessel and structural plates',
  ),
  edition: 'A20/A20M-19 · A6/A6M-01',
  regime: 'ASME',
  families: ['plate'],
  status: 'partial',
  pdf: 'ASTM A20.pdf',
  scope: T(
    'A6 dosyası 2001 baskısı (ASTM A6.pdf; sayfa etiketi basılı = fiziksel − 1): güncel baskıyla farklı olabilir. A6M SI tabloları, profil / çubuk ölçü tabloları ve HSLA düzlemsellik transkribe edilmedi.',
    'A6 file is the 2001 edition (ASTM A6.pdf; page label printed = physical − 1): may differ from the current edition. A6M SI tables, shape / bar dimensional tables and HSLA flatness not transcribed.',
  ),
  context: [
    sel(
      'spec',
      'Şartname',
      'Specification',
      [
        ['a20', 'A20-19 (basınçlı kap levhası)', 'A20-19 (pressure vessel plate)'],
        ['a6', 'A6-01 (yapı çeliği)', 'A6-01 (structural steel)'],
      ],
      'a20',
    ),
    sel(
      'product',
      'Ürün (A6)',
      'Product (A6)',
      [
        ['plate', 'Levha', 'Plate'],
        ['shape', 'Profil / palplanş', 'Shape / sheet piling'],
        ['bar', 'Çubuk', 'Bar'],
      ],
      'plate',
    ),
    sel(
      'unit',
      'Tablo birimi',
      'Table units',
      [
        ['si', 'SI (A20M / A6M)', 'SI (A20M / A6M)'],
        ['in', 'İnç (A20 / A6)', 'Inch (A20 / A6)'],
      ],
      'si',
      {
        hint: T(
          'SI: A20M Tablo A2.1 / A2.9 · inç: A20 Tablo A1.1 / A1.9 = A6 Tablo 1 / 13. Değerler her zaman mm girilir.',
          'SI: A20M Tables A2.1 / A2.9 · inch: A20 Tables A1.1 / A1.9 = A6 Tables 1 / 13. Values are always entered in mm.',
        ),
      },
    ),
    mm('t', 'Nominal kalınlık t', 'Nominal thickness t'),
    mm('w', 'Levha genişliği', 'Plate width'),
    sel(
      'ordered',
      'Levha siparişi (A6)',
      'Plate ordered (A6)',
      [
        ['thk', 'Kalınlığa göre', 'To thickness'],
        ['wt', 'Ağırlığa göre', 'To weight'],
      ],
      'thk',
    ),
    sel('hts', 'En az çekme dayanımı > 415 MPa (60 ksi)', 'Min specified tensile > 415 MPa (60 ksi)', NO_YES, 'no'),
    sel(
      'killed',
      'Çelik (A20 kenar tablosu)',
      'Steel (A20 edge table)',
      [
        [
          'semi',
          'Sakin olmayan (A285, A433, A442, A455), ≤ 50 mm',
          'Other than killed (A285, A433, A442, A455), ≤ 50 mm',
        ],
        ['k150', 'Sakinleştirilmiş, ≤ 150 mm', 'Killed, ≤ 150 mm'],
        ['k150p', 'Sakinleştirilmiş, > 150 mm', 'Killed, > 150 mm'],
      ],
      'k150',
    ),
  ],
  checks: [
    ...plateChecks('a20'),
    ...plateChecks('a6'),
    ...generalChecks({ markingRef: 'A20 13 · A6 18', markingVerified: true }),
  ],
  tables: { ...A20_DRAWN, 'a20-table-a2-14': EDGE_TABLE },
};
