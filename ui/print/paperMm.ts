import type { PageSize } from '../../bridge/exports.ts';

/** Width and height of the upright sheet, in mm. */
const UPRIGHT = {
  A4: [210, 297],
  A3: [297, 420],
  Letter: [215.9, 279.4],
  Tabloid: [279.4, 431.8],
} as const satisfies Partial<Record<PageSize, unknown>>;

export function paperMm(paper: keyof typeof UPRIGHT, landscape: boolean): readonly [width: number, height: number] {
  const [short, long] = UPRIGHT[paper];
  return landscape ? [long, short] : [short, long];
}
