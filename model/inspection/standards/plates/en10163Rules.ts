// What EN 10163 makes of discontinuities, of grinding and of welding.
import { bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { atMost, combine, digitsBeside, judged, SLACK } from '../../check/limits.ts';
import { need, notInTable } from '../../check/missing.ts';
import { size } from '../../check/numbers.ts';
import { rangeText } from '../../check/ranges.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import { NO_REPAIR } from '../../check/weldRepair.ts';
import { EN10163_2_T1, EN10163_2_T2, EN10163_2_T3, EN10163_3_T3, en10163SectionDepth } from './en10163Tables.ts';

const isPlate = ({ product }: Values) => product !== 'section';
/** Any class may be chosen for any product; without a choice the usual one of the product holds. */
const classOf = (context: Values): string => context.cls || (isPlate(context) ? 'A' : 'C');

const DOUBT = T(
  ' · Bu satır basılı tabloda sırayı bozuyor (EN 10163-3:1991); 2004 baskısıyla doğrulanmalı.',
  ' · This row breaks the printed sequence (EN 10163-3:1991); verify against the 2004 edition.',
);

const withDoubt = (detail: Bilingual, context: Values): Bilingual => {
  const e = size(context.e);
  const isDoubtful = !isPlate(context) && 20 <= e && e < 40;
  return isDoubtful ? inBoth((lang) => detail[lang] + DOUBT[lang]) : detail;
};

const needE = (e: number): CheckOutcome | undefined =>
  need(e, 'Bağlamda nominal kalınlık e girin.', 'Enter nominal thickness e in the context.');

const OUTSIDE = notInTable(T('Kalınlık tablo dışında.', 'Thickness outside the table.'));

export function discontinuity(values: Values, context: Values): CheckOutcome {
  const e = size(context.e);
  const missing = needE(e);
  if (missing) return missing;
  return isPlate(context) ? plateDepth(values, e) : sectionDepth(values, e, context);
}

/** Between Tables 1 and 2: the share of the surface that may be left as it is, in %. */
export const LEFT_AREA = 5;

function plateDepth(values: Values, e: number): CheckOutcome {
  const [first, second] = [bandOf(EN10163_2_T1, e)?.value, bandOf(EN10163_2_T2, e)?.value];
  if (first === undefined || second === undefined) {
    return notInTable(T('Kalınlık 3–250 mm dışında: özel anlaşma.', 'Thickness outside 3–250 mm: special agreement.'));
  }
  const limit = inBoth((lang) => {
    const [most, left] = [fx(first, 1, lang), fx(second, 1, lang)];
    return lang === 'tr'
      ? `Tablo 1 ≤ ${most} mm · Tablo 2 ≤ ${left} mm (alan ≤ %${LEFT_AREA})`
      : `Table 1 ≤ ${most} mm · Table 2 ≤ ${left} mm (area ≤ ${LEFT_AREA} %)`;
  });
  const [depth, area] = [size(values.depth), size(values.area)];
  if (Number.isNaN(depth)) return { verdict: 'incomplete', limit };
  if (depth <= first + SLACK) {
    const detail = T('Kusur değil (imperfection): sayı sınırsız kabul.', 'Imperfection: accepted whatever the number.');
    return { verdict: 'ok', limit, detail };
  }
  if (depth > second + SLACK) {
    const detail = T('Tablo 2 aşıldı: kusur (defect), tamir edilir.', 'Table 2 exceeded: defect, repair.');
    return { verdict: 'nok', limit, detail };
  }
  if (Number.isNaN(area)) {
    const detail = T(
      'Tablo 1–2 arasında: etkilenen alan toplamını (%) girin.',
      'Between Tables 1–2: enter the affected area total (%).',
    );
    return { verdict: 'incomplete', limit, detail };
  }
  if (area <= LEFT_AREA + SLACK) {
    const detail = T(
      'Tamirsiz bırakılabilir; en az kalınlığın altındaki alan ≤ %2 olmalı.',
      'May be left unrepaired; area below minimum thickness ≤ 2 %.',
    );
    return { verdict: 'ok', limit, detail };
  }
  const detail = T(
    `Etkilenen alan > %${LEFT_AREA}: kusur (defect), tamir edilir.`,
    `Affected area > ${LEFT_AREA} %: defect, repair.`,
  );
  return { verdict: 'nok', limit, detail };
}

function sectionDepth({ depth }: Values, e: number, context: Values): CheckOutcome {
  const cls = classOf(context) === 'D' ? 'D' : 'C';
  const most = en10163SectionDepth(cls, e);
  if (most === undefined) return OUTSIDE;
  const out = atMost(depth, most);
  const found = out.verdict === 'nok' ? T('tamir edilir', 'repair') : T('kabul', 'accepted');
  return { ...out, detail: withDoubt(T(`Sınıf ${cls} · ${found.tr}`, `Class ${cls} · ${found.en}`), context) };
}

export function belowMinimum(values: Values, context: Values): CheckOutcome {
  const area = size(values.area);
  const isUnknown = Number.isNaN(area);
  if (classOf(context) === 'B') {
    if (isUnknown) return { verdict: 'incomplete' };
    return { verdict: judged(area === 0), limit: T('izin verilmez (Sınıf B)', 'not allowed (Class B)') };
  }
  if (!isPlate(context)) return atMost(values.area, areaLimit(context), { unit: '%' });
  const limit = T(
    '≤ %15 (Tablo 1 kusurları) · ≤ %2 (Tablo 1–2 arası)',
    '≤ 15 % (Table 1 imperfections) · ≤ 2 % (between Tables 1–2)',
  );
  if (isUnknown) return { verdict: 'incomplete', limit };
  if (area <= 2 + SLACK) return { verdict: 'ok', limit };
  if (area > 15 + SLACK) return { verdict: 'nok', limit };
  const detail = T(
    '%2–15 arası: yalnız Tablo 1 sınırındaki kusurlardan kaynaklanıyorsa kabul.',
    '2–15 %: acceptable only if caused by Table 1 imperfections.',
  );
  return { verdict: 'manual', limit, detail };
}

/** The largest area of a section, in %, by its class. */
export const SECTION_AREA = { C: 15, D: 2 };
const areaLimit = (context: Values) => SECTION_AREA[classOf(context) === 'D' ? 'D' : 'C'];

/** Below the minimum thickness: of a plate, in %; and one area of a plate that is larger than `large`, in m². */
export const GROUND = { area: 2, large: 12.5, single: 0.25 };
/** Welded areas of a plate: in m², and as a share if that is more. */
export const WELDED = { area: 0.125, share: 0.02 };
/** What must be left of the nominal thickness before welding, in %, by the edition of Part 1. */
export const REMAINING = { 2004: 70, 1991: 80 };

/** With a third decimal: 0.125 m² isn't 0.13. */
const squareMetres = (value: string | undefined, most: number): CheckOutcome => ({
  ...atMost(value, most, { unit: 'm²' }),
  limit: inBoth((lang) => `≤ ${fx(most, 3, lang)} m²`),
});

export function grinding({ below, area, single, prod }: Values, context: Values): CheckOutcome {
  const e = size(context.e);
  const missing = needE(e);
  if (missing) return missing;
  if (classOf(context) === 'B') {
    const limit = T('en az kalınlığın altına inilemez (Sınıf B)', 'not below minimum thickness (Class B)');
    return { ...atMost(below, 0), limit };
  }
  const row = bandOf(isPlate(context) ? EN10163_2_T3 : EN10163_3_T3, e);
  if (!row) return OUTSIDE;
  const out = combine([
    { name: T('derinlik', 'depth'), out: atMost(below, row.value) },
    { name: T('alan', 'area'), out: atMost(area, isPlate(context) ? GROUND.area : areaLimit(context), { unit: '%' }) },
    ...(isPlate(context) && size(prod) > GROUND.large
      ? [{ name: T('tek alan', 'single area'), out: squareMetres(single, GROUND.single) }]
      : []),
  ]);
  const { from, upTo } = row;
  const range = rangeText('e', { from, upTo, bound: 'excluded' });
  return { ...out, detail: withDoubt(T(`${range.tr} mm`, `${range.en} mm`), context) };
}

export function welding(values: Values, context: Values): CheckOutcome {
  if (values.done !== 'yes') return NO_REPAIR;
  if (context.sub === '3') {
    const limit = T('alt sınıf 3: kaynakla tamir yasak', 'subclass 3: weld repair not allowed');
    return { verdict: 'nok', limit };
  }
  if (context.sub === '2') {
    const limit = T('alt sınıf 2: sipariş anlaşmasına göre', 'subclass 2: per order agreement');
    return { verdict: 'manual', limit };
  }
  if (!isPlate(context)) return atMost(values.pct, areaLimit(context), { unit: '%' });
  const inspected = size(values.prod);
  const total = Number.isNaN(inspected) ? WELDED.area : Math.max(WELDED.area, WELDED.share * inspected);
  return combine([
    { name: T('tek alan', 'single area'), out: squareMetres(values.single, WELDED.area) },
    { name: T('toplam', 'total'), out: squareMetres(values.total, total) },
  ]);
}

export function remaining({ rem }: Values, context: Values): CheckOutcome {
  const e = size(context.e);
  const missing = needE(e);
  if (missing) return missing;
  const share = REMAINING[context.ed1 === '1991' ? 1991 : 2004];
  const least = (share * e) / 100;
  const left = size(rem);
  const digits = digitsBeside(left, least);
  const limit = inBoth((lang) => {
    const text = fx(least, digits, lang);
    return lang === 'tr' ? `≥ ${text} mm (%${share} × e)` : `≥ ${text} mm (${share} % × e)`;
  });
  return { verdict: Number.isNaN(left) ? 'incomplete' : judged(left >= least - SLACK), limit };
}
