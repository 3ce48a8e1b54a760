// Laminar discontinuities on the edges of plates, by ASTM A20.
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { SLACK } from '../../check/limits.ts';
import { mmText, size } from '../../check/numbers.ts';
import type { CheckOutcome, PrintedTable, Values } from '../../check/standardDef.ts';
import { inInches, type Limit, u } from './astmPlateContext.ts';

/** Table A2.14, in mm, and Table A1.14, in inches: how deep laminar discontinuities on an edge may reach. */
const EDGES = {
  semi: {
    steel: T('Sakin olmayan, ≤ 50 mm', 'Other than killed, ≤ 50 mm'),
    mm: { left: 3, ground: 6, cut: 6 },
    inch: { left: 1 / 8, ground: 1 / 4, cut: 1 / 4 },
  },
  k150: {
    steel: T('Sakinleştirilmiş, ≤ 150 mm', 'Killed, ≤ 150 mm'),
    mm: { left: 2, ground: 3, cut: 3 },
    inch: { left: 1 / 16, ground: 1 / 8, cut: 1 / 8 },
  },
  k150p: {
    steel: T('Sakinleştirilmiş, > 150 mm', 'Killed, > 150 mm'),
    mm: { left: 3, ground: 13, cut: 13 },
    inch: { left: 1 / 8, ground: 1 / 2, cut: 1 / 2 },
  },
};

/**
 * A blank choice means killed steel up to 150 mm. Any value other than the two killed ones ends up
 * in the `semi` row, which wrongSteel then allows only up to 50 mm or 2 in.
 */
const steelOf = ({ killed }: Values): keyof typeof EDGES => {
  if (!killed || killed === 'k150') return 'k150';
  return killed === 'k150p' ? 'k150p' : 'semi';
};

/** Each steel has its own row, for its own thicknesses. */
function wrongSteel(context: Values): Bilingual | undefined {
  const t = size(context.t);
  const inches = inInches(context);
  // Both sides are in mm: the bound is 150, or 6 × 25.4 = 152.4 for an order in inches. A plate of
  // 151 mm is thus thick by the SI table but not by the inch table. SLACK leaves a thickness right
  // at the bound in the lower row.
  const isThick = t > u(inches, 150, 6) + SLACK;
  switch (steelOf(context)) {
    case 'semi':
      if (t <= u(inches, 50, 2) + SLACK) return undefined;
      return T(
        '"Sakin olmayan" satırı 50 mm’ye (2 in) kadar geçerli: tablo dışı.',
        '"Other than killed" row applies up to 50 mm (2 in): outside the table.',
      );
    case 'k150':
      if (!isThick) return undefined;
      return T(
        'Kalınlık > 150 mm: bağlamda "sakinleştirilmiş > 150 mm" seçin.',
        'Thickness > 150 mm: select "killed > 150 mm" in the context.',
      );
    case 'k150p':
      if (isThick) return undefined;
      return T(
        'Kalınlık ≤ 150 mm: bağlamda "sakinleştirilmiş ≤ 150 mm" seçin.',
        'Thickness ≤ 150 mm: select "killed ≤ 150 mm" in the context.',
      );
  }
}

/**
 * Gives depths in mm whichever table applies. For `k150` the depth left alone is 2 in SI units and
 * 1/16 × 25.4 = 1.5875 for inches.
 */
export function a20EdgeRow(context: Values): { left: number; ground: number; cut: number } {
  const inches = inInches(context);
  const { mm, inch } = EDGES[steelOf(context)];
  return {
    left: u(inches, mm.left, inch.left),
    ground: u(inches, mm.ground, inch.ground),
    cut: u(inches, mm.cut, inch.cut),
  };
}

/** Shorter discontinuities aren't looked into. */
export const SHORT: Limit = [25, 1];

export function edgeDiscontinuity(values: Values, context: Values): CheckOutcome {
  // Without a thickness the row can't be checked, so the chosen one is trusted. The guard is
  // needed because NaN fails every comparison: wrongSteel would then reject `semi` and `k150p`.
  const wrong = Number.isNaN(size(context.t)) ? undefined : wrongSteel(context);
  if (wrong) return { verdict: 'manual', detail: wrong };
  const { left, ground, cut } = a20EdgeRow(context);
  const short = u(inInches(context), ...SHORT);
  const isCut = values.edge === 'fab';
  const limit = inBoth((lang) => {
    if (isCut) return `≤ ${mmText(cut, lang)}`;
    const [least, most, length] = [fx(left, 2, lang), fx(ground, 2, lang), fx(short, 1, lang)];
    return lang === 'tr'
      ? `≤ ${least} mm kabul · ${least}–${most} mm taşlanır (boy > ${length} mm)`
      : `≤ ${least} mm accept · ${least}–${most} mm grind out (length > ${length} mm)`;
  });
  const [depth, length] = [size(values.depth), size(values.len)];
  // Comes before the test for a missing depth, since a short discontinuity passes at any depth, on
  // either kind of edge. A blank length is NaN, fails this comparison and goes on.
  if (length <= short + SLACK) {
    const detail = inBoth((lang) => {
      const most = fx(short, 1, lang);
      return lang === 'tr'
        ? `Boy ≤ ${most} mm: kabul, araştırılmaz.`
        : `Length ≤ ${most} mm: acceptable, no exploration.`;
    });
    return { verdict: 'ok', limit, detail };
  }
  if (Number.isNaN(depth)) return { verdict: 'incomplete', limit };
  // Within this depth the length doesn't matter, so it isn't asked for.
  if (depth <= (isCut ? cut : left) + SLACK) return { verdict: 'ok', limit };
  if (isCut) {
    const detail = T('Alıcının takdiriyle red (9.3.6).', 'Rejection at the purchaser’s discretion (9.3.6).');
    return { verdict: 'nok', limit, detail };
  }
  if (Number.isNaN(length)) return { verdict: 'incomplete', limit, detail: T('Boyu girin.', 'Enter the length.') };
  // Example for `k150` in SI units, 40 mm long at a mill edge: a depth of 2 passes, 2.5 lies in
  // the grinding range up to 3 and is left to the inspector, who alone knows whether it was
  // removed, and 4 fails.
  if (depth <= ground + SLACK) {
    const detail = T(
      'Taşlanarak giderilmeli; giderildiyse OK işaretleyin.',
      'Remove by grinding; mark OK once removed.',
    );
    return { verdict: 'manual', limit, detail };
  }
  const detail = T(
    'Red veya anlaşmayla giderip kaynakla tamir (9.3.5).',
    'Reject, or by agreement remove and weld repair (9.3.5).',
  );
  return { verdict: 'nok', limit, detail };
}

/**
 * Built from the mm values alone. Each row must keep the order of `heads`.
 */
export const EDGE_TABLE: PrintedTable = {
  heads: [
    T('Çelik', 'Steel'),
    T('Her boyda kabul (mm)', 'Acceptable at any length (mm)'),
    T('Taşlanarak giderilir, en çok (mm)', 'Removed by grinding, up to (mm)'),
    T('İmalatta kesilen kenarda kabul (mm)', 'Acceptable on edges cut in fabrication (mm)'),
  ],
  rows: Object.values(EDGES).map(({ steel, mm: { left, ground, cut } }) => [steel, left, ground, cut]),
};
