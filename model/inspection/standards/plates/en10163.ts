/*
 * Joins the checks, the general checks and the tables for surface condition into one definition,
 * and declares the context they share. Plates and sections go through the same checks; `product`
 * tells the rules which limits to use.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { en10163Checks } from './en10163Checks.ts';
import { EN10163_TABLES } from './en10163Tables.ts';

/**
 * `cls` is the one choice list without a default, because the right one depends on the product: A
 * for a plate, C for a section. A fixed default would be wrong for one of them. `ed1` matters for
 * the remaining thickness before welding: with e = 10 mm the 2004 edition asks for 7 mm and the
 * 1991 edition for 8 mm.
 */
export const EN_10163: StandardDef = {
  id: 'en10163',
  code: 'EN 10163-1/2/3',
  title: T(
    'Sıcak haddelenmiş levha, geniş lama ve profillerde yüzey durumu',
    'Surface condition of hot-rolled plates, wide flats and sections',
  ),
  edition: '-1:2004, -2/-3:1991',
  regime: 'EN',
  families: ['plate'],
  status: 'ready',
  pdf: 'EN/TAHRIBATSIZ MUAYENELER/GÖRSEL TEST/EN 10163-2.pdf',
  scope: T(
    'Bölüm 2/3 için 2004 baskıları klasörde yok; tablolar 1991 baskısından',
    'Parts 2/3 2004 editions not in the folder; tables from 1991',
  ),
  context: [
    sel(
      'product',
      'Ürün',
      'Product',
      [
        ['plate', 'Levha / geniş lama (Bölüm 2)', 'Plate / wide flat (Part 2)'],
        ['section', 'Profil (Bölüm 3)', 'Section (Part 3)'],
      ],
      'plate',
    ),
    sel(
      'cls',
      'Sınıf',
      'Class',
      [
        ['A', 'A (levha)', 'A (plate)'],
        ['B', 'B (levha)', 'B (plate)'],
        ['C', 'C (profil)', 'C (section)'],
        ['D', 'D (profil)', 'D (section)'],
      ],
      undefined,
      {
        hint: T(
          'Levha: A (en az kalınlık altına inilebilir) / B (inilemez); profil: C (genel) / D (özel). Belirtilmezse A / C.',
          'Plate: A (may go below minimum thickness) / B (may not); section: C (general) / D (special). Default A / C.',
        ),
      },
    ),
    sel(
      'sub',
      'Alt sınıf',
      'Subclass',
      [
        ['1', '1 — kaynakla tamir serbest', '1 — weld repair permitted'],
        ['2', '2 — anlaşmayla', '2 — by agreement'],
        ['3', '3 — kaynak yasak', '3 — no welding'],
      ],
      '1',
    ),
    mm('e', 'Nominal kalınlık e', 'Nominal thickness e'),
    sel(
      'ed1',
      'Bölüm 1 baskısı',
      'Part 1 edition',
      [
        ['2004', '2004', '2004'],
        ['1991', '1991', '1991'],
      ],
      '2004',
    ),
  ],
  checks: [...en10163Checks, ...generalChecks()],
  tables: EN10163_TABLES,
};
