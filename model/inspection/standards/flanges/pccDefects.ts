// ASME PCC-1, Appendix D: how deep a defect of the gasket seating surface may be.
import { bandOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { T } from '../../check/inputs.ts';
import { judged, SLACK } from '../../check/limits.ts';
import { inc } from '../../check/missing.ts';
import { mmText, size } from '../../check/numbers.ts';
import type { CheckOutcome, PrintedTable, Values } from '../../check/standardDef.ts';

const HARD = { name: T('sert', 'hard'), head: T('Sert yüzlü conta (mm)', 'Hard-faced gasket (mm)') };
const SOFT = { name: T('yumuşak', 'soft'), head: T('Yumuşak yüzlü conta (mm)', 'Soft-faced gasket (mm)') };
export const GASKET_HEADS = [HARD.head, SOFT.head];

/** Which column of the tables holds. */
export const hardCol = ({ gasket, facing }: Values): boolean => gasket !== 'soft' || facing === 'RTJ';

/** Table D-3-1M, by rd / w: depths in mm. Null: no defect is allowed. */
// biome-ignore format: one line is one printed row
const DEPTHS = [
  { upTo: 0.25,     extent: 'rd < w/4',       hard: 0.76, soft: 1.27 },
  { upTo: 0.5,      extent: 'w/4 < rd < w/2', hard: 0.25, soft: 0.76 },
  { upTo: 0.75,     extent: 'w/2 < rd < 3w/4', hard: null, soft: 0.13 },
  { upTo: Infinity, extent: 'rd > 3w/4',      hard: null, soft: null },
] as const;

const NOT_ALLOWED = T('izin verilmez', 'not allowed');

export const TABLE_D_3_1M: PrintedTable = {
  heads: [T('Radyal izdüşüm', 'Radial projection'), ...GASKET_HEADS],
  rows: DEPTHS.map(({ extent, hard, soft }) => [extent, hard ?? NOT_ALLOWED, soft ?? NOT_ALLOWED]),
};

/** A sum of measured extents may lie a hair below its bound: then the stricter row holds. */
const depthRow = (rd: number, w: number) => bandOf(DEPTHS, rd / w + SLACK, 'excluded');

/** Null where the table allows no defect. */
export const pccAllowedDepth = (rd: number, w: number, hard: boolean): number | null =>
  depthRow(rd, w)?.[hard ? 'hard' : 'soft'] ?? null;

interface Extent {
  /** NaN as long as it isn't known. */
  rd: number;
  note?: Bilingual;
}

/** How far one defect reaches across the seating surface. Scattered pits that lie close together count as one. */
export function pccRd(row: Values): Extent {
  const single = { rd: size(row.rd) };
  if (row.kind !== 'scattered') return single;
  const pieces = (row.rdi ?? '').split(/[;\s]+/).filter((piece) => piece !== '');
  const pits = pieces.map(size).filter((pit) => pit !== 0);
  if (pits.length === 0) return single;
  // A pit that can't be read would be missing in the sum, and make the verdict milder.
  if (pits.some(Number.isNaN)) return { rd: Number.NaN };
  const largest = Math.max(...pits);
  if (size(row.gap) > largest) {
    const rdi = inBoth((lang) => fx(largest, 2, lang));
    return {
      rd: largest,
      note: T(`aralık d > rdi: ayrı (en büyük rdi = ${rdi.tr})`, `spacing d > rdi: separate (largest rdi = ${rdi.en})`),
    };
  }
  const rd = pits.reduce((sum, pit) => sum + pit, 0);
  return { rd, note: inBoth((lang) => `rd = Σ rdi = ${fx(rd, 2, lang)} mm`) };
}

/** One row of defects. */
export function judgeDefect(row: Values, context: Values): CheckOutcome {
  const w = n(context.w);
  if (!(w > 0)) return inc(T('Bağlamda oturma genişliği w girin.', 'Enter seating width w in the context.'));
  const { rd, note } = pccRd(row);
  if (Number.isNaN(rd))
    return inc(T('rd girin (dağınık oyukta rdi listesi).', 'Enter rd (rdi list for scattered pits).'));

  const hard = hardCol(context);
  const allowed = pccAllowedDepth(rd, w, hard);
  const detail = inBoth((lang) => {
    const extent = `${depthRow(rd, w)?.extent} (rd/w = ${fx(rd / w, 2, lang)})`;
    return [...(note ? [note[lang]] : []), extent, (hard ? HARD : SOFT).name[lang]].join(' · ');
  });
  if (allowed === null) return { verdict: 'nok', limit: NOT_ALLOWED, detail };
  const limit = inBoth((lang) => `${lang === 'tr' ? 'derinlik' : 'depth'} < ${mmText(allowed, lang)}`);
  const depth = size(row.depth);
  return { verdict: Number.isNaN(depth) ? 'incomplete' : judged(depth < allowed), limit, detail };
}
