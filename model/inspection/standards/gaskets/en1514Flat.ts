// EN 1514-1: non-metallic flat gaskets. The standard gives their sizes, but no tolerances.
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { byHand } from '../../check/byHand.ts';
import { byId, type Cell, rowFor } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { dnOf, needDn } from '../../check/dn.ts';
import { MEASURED, mm, T } from '../../check/inputs.ts';
import { judged, SLACK } from '../../check/limits.ts';
import { nominalOnly, poTolInput } from '../../check/nominal.ts';
import type { CheckDef, CheckOutcome, Values } from '../../check/standardDef.ts';
import { isPart, typeCode } from './en1514Context.ts';
import {
  C1,
  DUCTILE_FULL_FACE,
  EN1514_1_DIMS,
  EN1514_1_RANGE,
  EN1514_1_T10,
  EN1514_1_THK,
  type FlatColumn,
} from './en1514FlatTables.ts';

/** The PN whose table holds the value that this one leaves out. */
export function en1514_1Ref(pn: string, dn: number, key: FlatColumn): string | undefined {
  // Comes first because PN 2.5 refers to PN 6 for each column, the spigot and tongue ones
  // included.
  if (pn === '2.5') return dn <= 1000 ? '6' : undefined;
  // Spigot and tongue sizes follow rules of their own. Up to DN 600 the PN 40 table serves PN 10,
  // 16 and 25; from DN 700 to 1000 PN 10 and 16 use PN 25. So TG at PN 16 and DN 800 refers to
  // '25'.
  if (key === 'sr' || key === 'tgid' || key === 'tgod') {
    if (pn !== '10' && pn !== '16' && pn !== '25') return undefined;
    if (dn <= 600) return '40';
    return pn !== '25' && dn >= 700 && dn <= 1000 ? '25' : undefined;
  }
  if (pn === '25') return dn <= 150 ? '40' : undefined;
  if (pn !== '10' && pn !== '16') return undefined;
  if (dn <= 80) return '40';
  // PN 10 shares the inside and IBC diameters with PN 16 up to DN 200, but the full-face size and
  // bolt holes only up to DN 150. At DN 200 the `ibc` column refers to '16', while `holes` has no
  // referral.
  const last = key === 'id' || key === 'ibc' ? 200 : 150;
  return pn === '10' && dn <= last ? '16' : undefined;
}

/**
 * By the rules above, a referral ends after one step. The limit guards against endless recursion
 * should a change ever make two PN refer to each other.
 */
const MOST_REFERRALS = 3;

export function en1514_1Dim(pn: string, dn: number, key: FlatColumn, depth = 0): Cell {
  // A DN without a row in this PN's table has no value, and no other table is tried. Only an empty
  // cell in an existing row is referred.
  const row = rowFor(EN1514_1_DIMS.get(pn) ?? [], dn);
  if (!row) return null;
  // Each row starts with its DN, so a value sits one place after its position in C1. The order of
  // C1 must match that of the rows.
  const cell = row[C1.indexOf(key) + 1] ?? null;
  // Lets an unknown cell through as well, so that a gap in the program isn't filled with the size
  // of another PN.
  if (cell !== null) return cell;
  const other = en1514_1Ref(pn, dn, key);
  return other === undefined || depth >= MOST_REFERRALS ? null : en1514_1Dim(other, dn, key, depth + 1);
}

/**
 * TG is absent because `e1Nominal` falls back to the tongue column for it.
 */
const OUTSIDE_COLUMN: Partial<Record<string, FlatColumn>> = { FF: 'ff', IBC: 'ibc', SR: 'sr' };

/** The inside or outside diameter. Gaskets for ductile iron pipes have some of their own. */
export function e1Nominal(context: Values, what: 'id' | 'od'): Cell {
  const { pn = '', pipe } = context;
  const dn = dnOf(context);
  const type = typeCode(context);
  const isDuctileAt = (...pns: readonly string[]) => pipe === 'ductile' && pns.includes(pn);
  if (what === 'id') {
    // Settled before the pipe is looked at, so a ductile pipe doesn't change the inside diameter
    // of a TG gasket.
    if (type === 'TG') return en1514_1Dim(pn, dn, 'tgid');
    // Ductile sizes exist for PN 10 to 40 only. At PN 63 the tests expect the usual 407 mm for DN
    // 400, while PN 16 gives 420 mm. A DN that the ductile table lacks also falls back to the
    // usual one.
    const own = isDuctileAt('10', '16', '25', '40') ? EN1514_1_T10.get(dn) : undefined;
    return own ?? en1514_1Dim(pn, dn, 'id');
  }
  // For the outside diameter only full face at PN 10 or 16 differs, such as 455 mm at PN 16 and DN
  // 300.
  const own = type === 'FF' && isDuctileAt('10', '16') ? DUCTILE_FULL_FACE.get(dn) : undefined;
  return own ?? en1514_1Dim(pn, dn, OUTSIDE_COLUMN[type] ?? 'tgod');
}

function range(_: Values, context: Values): CheckOutcome {
  const missing = needDn(context);
  if (missing) return missing;
  const type = typeCode(context);
  const pn = context.pn ?? '';
  // A PN and type that have no row together are not covered by the standard, so the check fails
  // outright: TG at PN 6 is 'nok' for any DN.
  const row = EN1514_1_RANGE.find((entry) => entry.pn === pn && entry.type === type);
  if (!row) {
    const shown = pn || '—';
    const limit = T(`PN ${shown} için ${type} tipi tabloda yok`, `Type ${type} not tabulated for PN ${shown}`);
    return { verdict: 'nok', limit };
  }
  const [from, to] = row.dn;
  const dn = dnOf(context);
  // Both ends belong to the range: with DN 10 – 400, 400 passes and 450 fails.
  return { verdict: judged(from <= dn && dn <= to), limit: inBoth(() => `DN ${from} – ${to}`) };
}

/**
 * PN is stored as text and has to become a number before the maximum is taken. The results feed
 * the help text of `e1.range`, which so follows the table.
 */
const HIGHEST_PN = Math.max(...EN1514_1_RANGE.map(({ pn }) => Number(pn)));
/** Where Table 1 ends, and for which types of gaskets it has the highest PN. */
const LARGEST = {
  pn: HIGHEST_PN,
  dn: Math.max(...EN1514_1_RANGE.map(({ dn: [, to] }) => to)),
  types: EN1514_1_RANGE.filter(({ pn }) => Number(pn) === HIGHEST_PN)
    .map(({ type }) => type)
    .join(', '),
};

function outside({ measured, tol }: Values, context: Values): CheckOutcome {
  const missing = needDn(context);
  if (missing) return missing;
  const out = nominalOnly(measured, e1Nominal(context, 'od'), tol, T('Dış çap', 'Outside diameter'));
  const dn = dnOf(context);
  // The bolt holes come from the usual tables even for a ductile pipe: PN 16 at DN 300 shows the
  // ductile 455 mm beside 12 holes Ø26 on 410 mm.
  const [holes, holeD, bc] = (['holes', 'holeD', 'bc'] as const).map((key) => en1514_1Dim(context.pn ?? '', dn, key));
  const { limit } = out;
  // Without a nominal there is no limit to extend, and the bolt holes are shown only for full face
  // and only as a complete set.
  if (!limit || typeCode(context) !== 'FF' || holes === null || holeD === null || bc === null) return out;
  // Only the text of the limit grows; the verdict from `nominalOnly` stands.
  return {
    ...out,
    limit: T(
      `${limit.tr} · ${holes} delik Ø${holeD}, bölüm dairesi ${bc} mm`,
      `${limit.en} · ${holes} holes Ø${holeD}, bolt circle ${bc} mm`,
    ),
  };
}

/** The preferred thicknesses inform, they don't judge. */
function thickness({ measured, nominal, tol }: Values, { mat1 }: Values): CheckOutcome {
  // The nominal is the ordered thickness, not a table value, so a blank entry is passed on as
  // null.
  const ordered = n(nominal);
  const out = nominalOnly(measured, Number.isNaN(ordered) ? null : ordered, tol, T('Kalınlık', 'Thickness'));
  const material = byId(EN1514_1_THK, mat1);
  if (!material) return out;
  // Compares with a small slack, because decimals such as 0.4 aren't exact as floating point
  // numbers. A blank order counts as listed, so that it isn't reported as missing from the list.
  const isListed = Number.isNaN(ordered) || material.preferred.some((value) => Math.abs(value - ordered) < SLACK);
  const detail = inBoth((lang) => {
    const list = material.preferred.map((value) => fx(value, 2, lang)).join(' / ');
    const [preferred, unlisted] =
      lang === 'tr' ? ['tercih', ' (sipariş değeri listede değil)'] : ['preferred', ' (ordered value not in list)'];
    const told = `${preferred}: ${list} mm${isListed ? '' : unlisted}`;
    return out.detail ? `${out.detail[lang]} · ${told}` : told;
  });
  // The verdict is kept as it was: an ordered 2.5 mm graphite gasket gets the remark that it isn't
  // in the list, but stays 'manual'.
  return { ...out, detail };
}

const at = citesBehind(4);

const checks: CheckDef[] = [
  {
    id: 'e1.range',
    label: T('Tip / DN / PN EN 1514-1 Tablo 1 kapsamında', 'Type / DN / PN within EN 1514-1 Table 1'),
    help: T(
      `EN 1514-1 en çok PN ${LARGEST.pn} ve DN ${LARGEST.dn}’e kadardır; PN 100 yoktur. PN ${LARGEST.pn}’te yalnız ${LARGEST.types}.`,
      `EN 1514-1 covers up to PN ${LARGEST.pn} and DN ${LARGEST.dn}; no PN 100. PN ${LARGEST.pn}: ${LARGEST.types} only.`,
    ),
    inputs: [],
    cite: at('1514-1 1, Table 1', 10),
    verified: true,
    evaluate: range,
  },
  {
    id: 'e1.id',
    label: T('İç çap (EN 1514-1, nominal)', 'Inside diameter (EN 1514-1, nominal)'),
    help: T(
      'EN 1514-1:1997 iç çap, dış çap ve kalınlık için TOLERANS VERMEZ; tolerans sipariş / üretici verisinden gelir. Metal ek parçalı contada iç çap ek parçanın içinden ölçülür (8.2). TG tipinde TG iç çapı kullanılır.',
      'EN 1514-1:1997 gives NO tolerance for ID, OD or thickness; take it from the PO / manufacturer data. With an inner metallic insert, ID is measured to the inside of the insert (8.2). For TG the TG inside diameter is used.',
    ),
    inputs: [MEASURED, poTolInput],
    cite: at('1514-1 Tables 3–10, 8.2', 12),
    verified: true,
    // `needDn` returns an outcome only when DN is missing; otherwise the diameter is looked up and
    // judged.
    evaluate: ({ measured, tol }, context) =>
      needDn(context) ?? nominalOnly(measured, e1Nominal(context, 'id'), tol, T('İç çap', 'Inside diameter')),
  },
  {
    id: 'e1.od',
    label: T(
      'Dış çap (EN 1514-1, tipe göre: FF / IBC / SR / TG)',
      'Outside diameter (EN 1514-1, by type: FF / IBC / SR / TG)',
    ),
    help: T(
      'Standartta tolerans yok. FF tipinde ayrıca delik sayısı, delik çapı ve bölüm dairesi Tablo 3–9’dan karşılaştırılır.',
      'No tolerance in the standard. For FF also compare number of holes, hole diameter and bolt circle with Tables 3–9.',
    ),
    inputs: [MEASURED, poTolInput],
    cite: at('1514-1 Tables 3–9', 12),
    verified: true,
    evaluate: outside,
  },
  {
    id: 'e1.thk',
    label: T(
      'Kalınlık (sipariş edilen; Tablo 2 tercih edilen değerler)',
      'Thickness (as ordered; Table 2 preferred values)',
    ),
    help: T(
      'Tablo 2 yalnız TERCİH EDİLEN kalınlıkları listeler; tolerans yoktur. Büyük çaplarda / metal ek parçada > 6,4 mm gerekebilir.',
      'Table 2 lists PREFERRED thicknesses only; no tolerance. > 6.4 mm may be required for large diameters / metallic insert.',
    ),
    inputs: [MEASURED, mm('nominal', 'Sipariş edilen', 'Ordered'), poTolInput],
    cite: at('1514-1 Table 2', 11),
    verified: true,
    evaluate: thickness,
  },
  byHand(
    'e1.mark',
    T('İşaretleme (contada veya ambalajda)', 'Marking (on each gasket or packaging)'),
    at('1514-1 10', 18),
    {
      help: T(
        'a) EN 1514-1; b) yalnız EN 545 / 598 / 969 sünek boru için ise "S"; c) tip (FF / IBC / TG / SR); d) DN; e) PN (birden çok olabilir); f) kalınlık; g) malzeme(ler); h) üretici adı / markası. Örnek: EN 1514-1, Type IBC, DN 300, PN 10, 2 mm, expanded graphite, AAA/BBB.',
        'a) EN 1514-1; b) "S" if only for EN 545 / 598 / 969 ductile pipes; c) type (FF / IBC / TG / SR); d) DN; e) PN (several possible); f) thickness; g) material(s); h) manufacturer name / trademark. Example: EN 1514-1, Type IBC, DN 300, PN 10, 2 mm, expanded graphite, AAA/BBB.',
      ),
    },
  ),
];

/**
 * Adds the condition for part 1 to the whole list at once, so a new check above needs no `applies`
 * of its own, and one set there would be overwritten.
 */
export const e1Checks = checks.map((check): CheckDef => ({ ...check, applies: isPart('1') }));
