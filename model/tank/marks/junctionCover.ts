import type { MarkSource } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { cites } from './clauses.ts';

/** How far the film at a T-junction reaches, in millimetres. */
export interface JunctionCover {
  /** Along the horizontal seam, to each side. */
  h: number;
  /** Along the vertical seam. */
  v: number;
  source: MarkSource;
}

const EN_14015 = cites.en14015(
  'Tablo 30 not 3 / 19.9.1',
  103,
  '400 mm film, T filmlerinin %50’si yatay / %50’si düşey',
);
const API_620 = cites.api620('7.15.6.2', 129, 'kesişimin iki yanında 3 in.; yatayda ≥ 6 in., düşeyde ≥ 3 in.');
const API_650 = cites.api650(
  '8.1.2.2 b',
  179,
  'film düşey kaynağın ≥ 75 mm’sini ve kesişimin iki yanında ≥ 50 mm yatay kaynağı göstermeli',
);

/** To EN 14015 the film lies along one of the seams. */
export function junctionCover({ standard }: Pick<TankDefinition, 'standard'>, orient?: 'h' | 'v'): JunctionCover {
  if (standard === 'EN14015') return { h: orient === 'v' ? 0 : 200, v: orient === 'v' ? 400 : 0, source: EN_14015 };
  if (standard === 'API620') return { h: 76.2, v: 76.2, source: API_620 };
  return { h: 50, v: 75, source: API_650 };
}
