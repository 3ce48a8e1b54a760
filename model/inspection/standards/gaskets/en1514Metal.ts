// EN 1514-4: corrugated, flat or grooved metallic gaskets.
import { byHand } from '../../check/byHand.ts';
import { type Cell, cellIn, type SizeTable, UNKNOWN, unknownValue } from '../../check/cells.ts';
import { dnOf, needDn } from '../../check/dn.ts';
import { MEASURED, T } from '../../check/inputs.ts';
import { judged } from '../../check/limits.ts';
import { atLeast } from '../../check/minimum.ts';
import { notInTable } from '../../check/missing.ts';
import { nominalOnly, poTolInput } from '../../check/nominal.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { isPart } from './en1514Context.ts';

/**
 * The strings serve three ends: the column type of the table, the order of the cells after the
 * inside diameter in each row, and the PN list in the help of the range check. A new PN must go in
 * here, in heads and in the rows at the same position, or the cells shift against their columns.
 */
const OUTSIDE_PN = ['10', '16', '25', '40', '63', '100'] as const;

/** Tabelle 1: the smallest inside diameter, then the outside diameter for each PN, in mm. */
// biome-ignore format: one line is one printed row
export const EN1514_4_T1: SizeTable<number, 'id' | (typeof OUTSIDE_PN)[number]> = {
  heads: ['DN', T('İç çap (en az)', 'Inside diameter (min.)'), 'PN 10', 'PN 16', 'PN 25', 'PN 40', 'PN 63', 'PN 100'],
  columns: ['id', ...OUTSIDE_PN],
  rows: [
    [ 10,  18,   48,   48,   48,   48,   58,  58],
    [ 15,  22,   53,   53,   53,   53,   63,  63],
    [ 20,  27,   63,   63,   63,   63,   74,  74],
    [ 25,  34,   73,   73,   73,   73,   84,  84],
    [ 32,  43,   84,   84,   84,   84,   90,  90],
    [ 40,  49,   94,   94,   94,   94,  105, 105],
    [ 50,  61,  109,  109,  109,  109,  115, 121],
    [ 65,  77,  129,  129,  129,  129,  140, 146],
    [ 80,  89,  144,  144,  144,  144,  150, 156],
    [100, 115,  164,  164,  170,  170,  176, 183],
    [125, 141,  194,  194,  196,  196,  213, 220],
    [150, 169,  220,  220,  226,  226,  250, 260],
    [200, 220,  275,  275,  286,  293,  312, 327],
    [250, 273,  330,  331,  343,  355,  367, 394],
    [300, 324,  380,  386,  403,  420,  427, 461],
    [350, 356,  440,  446,  460,  477,  489, 515],
    [400, 407,  491,  498,  517,  549,  546, 575],
    [450, 458,  541,  558,  567,  574],
    [500, 508,  596,  620,  627,  631,  660, '?'],
    [600, 610,  698,  737,  734,  750,  768, '?'],
    [700, 712,  813,  807,  836, null,  883, 956],
    [800, 813,  920,  914,  945, null,  994],
    [900, 915, 1020, 1014, 1045, null, 1114],
  ],
};

/** Cells whose value falls as the PN rises. */
const T4_DOUBT: readonly (readonly [dn: number, pn: string])[] = [
  [400, '63'],
  [600, '25'],
  [700, '16'],
  [800, '16'],
  [900, '16'],
];
/**
 * Begins with a separator because outside appends it to whatever detail the outcome already
 * carries. DN 400 shows the case: 549 mm at PN 40, but only 546 mm at PN 63.
 */
const DOUBT4 = T(
  ' · Bu hücre basılı tabloda PN arttıkça azalıyor (taranmış nüsha); ikinci bir nüshayla doğrulanmalı.',
  ' · This cell decreases with increasing PN in the printed table (scanned copy); verify against a second copy.',
);

/**
 * Gives null for a PN without a column, such as 160, and also for a null cell, such as DN 700 at
 * PN 40. The range check tests for exactly this null.
 */
function outsideOf(context: Values): Cell {
  // The find yields a member of the literal list, so the loose string from the context becomes a
  // valid column name without a cast.
  const column = OUTSIDE_PN.find((pn) => pn === context.pn);
  return column ? cellIn(EN1514_4_T1, dnOf(context), column) : null;
}

/**
 * Judges against a minimum alone: at DN 100 the measured diameter has to reach 115 mm. PN plays no
 * part, because the table holds one inside diameter for each DN.
 */
function inside({ measured }: Values, context: Values): CheckOutcome {
  // Comes before the lookup so that a DN not yet given has its own outcome and is not reported as
  // absent from the table.
  const missing = needDn(context);
  if (missing) return missing;
  const min = cellIn(EN1514_4_T1, dnOf(context), 'id');
  if (min === null) return notInTable(T('DN tabloda yok.', 'DN not in the table.'));
  // An UNKNOWN cell has to leave here, since atLeast needs a number to compare with.
  return min === UNKNOWN ? unknownValue : atLeast(measured, min);
}

function outside({ measured, tol }: Values, context: Values): CheckOutcome {
  const missing = needDn(context);
  if (missing) return missing;
  // The cell is passed on unsorted, so null and UNKNOWN reach nominalOnly too, whereas inside
  // deals with both itself. The tolerance comes from the user, as the table gives none.
  const out = nominalOnly(measured, outsideOf(context), tol, T('Dış çap', 'Outside diameter'));
  const dn = dnOf(context);
  // Both halves of a pair must match: DN 600 is doubted at PN 25 but not at PN 16. DN is compared
  // as a number and PN as a string, the way T4_DOUBT stores them.
  if (!T4_DOUBT.some(([size, pn]) => size === dn && pn === context.pn)) return out;
  const { tr, en } = out.detail ?? T('', '');
  // Only the detail grows. The verdict stays as nominalOnly set it, so a doubted cell adds a
  // warning without changing the result.
  return { ...out, detail: T(`${tr}${DOUBT4.tr}`, `${en}${DOUBT4.en}`) };
}

/**
 * The label shows a number two below the page passed in: page 6 is labelled "S. 4".
 */
const at = (ref: string, page: number) => ({ ref, page, label: `S. ${page - 2}` });
const TABLE = ['en1514-4-table-1'];
/**
 * Taken from the last row, so the rows must stay in ascending order of DN; at present this gives
 * 900. The 0 applies only if the table has no rows.
 */
const LARGEST_DN = EN1514_4_T1.rows.at(-1)?.[0] ?? 0;

const checks: CheckDef[] = [
  {
    id: 'e4.range',
    label: T('DN / PN EN 1514-4 Tabelle 1 kapsamında', 'DN / PN within EN 1514-4 Table 1'),
    help: T(
      `Cıvata deliksiz metal contalar, PN ${OUTSIDE_PN.join(' / ')}, DN ${LARGEST_DN}’e kadar.`,
      `Metallic gaskets without bolt holes, PN ${OUTSIDE_PN.join(' / ')}, up to DN ${LARGEST_DN}.`,
    ),
    inputs: [],
    cite: at('1514-4 1, Tabelle 1', 6),
    verified: true,
    figures: TABLE,
    // Any cell but null counts as tabulated, so an UNKNOWN one still lies within the range. DN 700
    // at PN 40 does not, and neither does a PN without a column.
    evaluate: (_, context) =>
      needDn(context) ?? {
        verdict: judged(outsideOf(context) !== null),
        limit: T('Tabelle 1’de DN / PN değeri olmalı', 'DN / PN must be tabulated in Table 1'),
      },
  },
  {
    id: 'e4.id',
    label: T('İç çap (EN 1514-4, en az)', 'Inside diameter (EN 1514-4, minimum)'),
    help: T(
      'Tabelle 1 iç çapı EN AZ değer olarak verir. Dış çap ve kalınlık için tolerans yoktur.',
      'Table 1 gives the inside diameter as a MINIMUM. No tolerance on OD and no thickness are given.',
    ),
    inputs: [MEASURED],
    cite: at('1514-4 7, Tabelle 1', 6),
    verified: true,
    figures: TABLE,
    evaluate: inside,
  },
  {
    id: 'e4.od',
    label: T(
      'Dış çap (SC: conta, CR: merkezleme halkası; nominal)',
      'Outside diameter (SC: gasket, CR: centring ring; nominal)',
    ),
    help: T(
      'EN 1514-4 dış çap için tolerans VERMEZ; sipariş / üretici toleransı girin.',
      'EN 1514-4 gives NO OD tolerance; enter the PO / manufacturer tolerance.',
    ),
    inputs: [MEASURED, poTolInput],
    cite: at('1514-4 7, Tabelle 1', 6),
    verified: true,
    figures: TABLE,
    evaluate: outside,
  },
  byHand(
    'e4.form',
    T('Form / yapım tipi siparişle uygun (SC / CR + A–E)', 'Form / design as ordered (SC / CR + A–E)'),
    at('1514-4 4.3, 5, 6', 5),
    {
      help: T(
        '/A oluklu halka dolgulu veya dolgulu metal gömlek; /B oluklu halka dolgusuz; /C dolgusu metal gömlekli düz conta; /D kammprofil (kaplamalı / kaplamasız); /E düz metal profil. SC = kendinden merkezli, CR = merkezleme halkalı. Flanş yüzeyi Form A (düz) veya B (çıkıntılı).',
        '/A corrugated ring with filler or metal jacket with filler; /B corrugated ring without filler; /C flat gasket, metal-jacketed filler; /D grooved (kammprofile) with or without facing; /E flat metal profile. SC = self-centring, CR = with centring ring. Flange facing Form A (flat) or B (raised).',
      ),
    },
  ),
  byHand(
    'e4.mark',
    T('İşaretleme (contada veya ambalajda)', 'Marking (individually or on packaging)'),
    at('1514-4 8', 7),
    {
      help: T(
        'a) EN 1514-4; b) form kodu (ör. SC/C); c) DN; d) PN (birden çok olabilir); e) malzeme(ler); f) üretici adı / işareti. Örnek: EN 1514-4, Form SC/C, DN 150, PN 63, XXX, AAA/BBB.',
        'a) EN 1514-4; b) form code (e.g. SC/C); c) DN; d) PN (several possible); e) material(s); f) manufacturer name / mark. Example: EN 1514-4, Form SC/C, DN 150, PN 63, XXX, AAA/BBB.',
      ),
    },
  ),
];

/**
 * The part test is set after the spread and so replaces an applies that a check brings along. A
 * check in this list that needs a condition of its own would have to have it joined here, as
 * e2Checks does.
 */
export const e4Checks = checks.map((check): CheckDef => ({ ...check, applies: isPart('4') }));
