/*
 * Joins two pipe specifications into one standard with a single context. The 'spec' choice in that
 * context decides which checks hold: both sets from pipeChecks are in the list at all times, and
 * each set answers only for its own specification. The general checks follow them, with a marking
 * reference that names both documents.
 */
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, sel, T } from '../../check/inputs.ts';
import type { StandardDef } from '../../check/standardDef.ts';
import { pipeChecks } from './astmPipeChecks.ts';
import { A530_TABLES } from './astmPipeTables.ts';

/**
 * The context ids are the keys that the checks read, as in context.t, so renaming one here cuts a
 * check off from its value. The option values matter too: 'a999' has to match the string that
 * specOf looks for. The context's 'ordered' says how the wall was ordered; the length checks have
 * an input of the same name, but inputs and context are separate records, so the two do not clash.
 */
export const ASTM_A530_A999: StandardDef = {
  id: 'astm-a530',
  code: 'ASTM A530 / A999',
  title: T(
    'Karbon / alaşımlı ve paslanmaz borular için genel şartlar',
    'General requirements for carbon/alloy and stainless pipe',
  ),
  edition: 'A530/A530M-12 · A999/A999M-23',
  regime: 'ASME',
  families: ['pipe'],
  status: 'ready',
  pdf: 'ASTM A530.pdf',
  scope: T(
    'A530: A106, A381, A524, A660, A671, A672, A691 · A999: alaşımlı ve paslanmaz boru (dosya ASTM-A999-2023.pdf). Ürün standardı üstündür; yüzey kusuru sınırı ürün standardında.',
    'A530: A106, A381, A524, A660, A671, A672, A691 · A999: alloy and stainless pipe (file ASTM-A999-2023.pdf). The product spec prevails; surface imperfection limits are in the product spec.',
  ),
  context: [
    sel(
      'spec',
      'Şartname',
      'Specification',
      [
        ['a530', 'A530-12 (karbon / alaşımlı)', 'A530-12 (carbon / alloy)'],
        ['a999', 'A999-23 (alaşımlı / paslanmaz)', 'A999-23 (alloy / stainless)'],
      ],
      'a530',
    ),
    {
      id: 'nps',
      label: T('NPS', 'NPS'),
      kind: 'num',
      hint: T('Ör. 0,5 · 2,5 · 6 · 24', 'E.g. 0.5 · 2.5 · 6 · 24'),
    },
    mm('d', 'Dış çap D (sipariş)', 'Outside diameter D (ordered)'),
    mm('t', 'Et kalınlığı t (nominal / en az)', 'Wall thickness t (nominal / minimum)'),
    sel(
      'mfg',
      'İmalat',
      'Manufacture',
      [
        ['smls', 'Dikişsiz', 'Seamless'],
        ['weld', 'Kaynaklı (dolgusuz)', 'Welded without filler'],
        ['arc', 'Metal ark kaynaklı (dolgulu)', 'Metal-arc welded (with filler)'],
        ['forged', 'Dövme-delme', 'Forged & bored'],
        ['cast', 'Döküm', 'Cast'],
      ],
      'smls',
    ),
    sel(
      'ordered',
      'Et siparişi (A999)',
      'Wall ordered to (A999)',
      [
        ['nom', 'Nominal (ortalama) et', 'Nominal (average) wall'],
        ['min', 'En az et', 'Minimum wall'],
      ],
      'nom',
      { hint: T('A530’da yalnız nominal et.', 'A530: nominal wall only.') },
    ),
  ],
  checks: [
    ...pipeChecks('a530'),
    ...pipeChecks('a999'),
    ...generalChecks({ markingRef: 'A530 26 · A999 25', markingVerified: true }),
  ],
  tables: A530_TABLES,
};
