/** Width and height of the upright sheet, in mm. */
const UPRIGHT = {
  A4: [210, 297],
  A3: [297, 420],
  A2: [420, 594],
  Letter: [215.9, 279.4],
  Tabloid: [279.4, 431.8],
} as const;
export type Paper = keyof typeof UPRIGHT;

export function paperMm(paper: Paper, landscape: boolean): readonly [width: number, height: number] {
  const [short, long] = UPRIGHT[paper];
  return landscape ? [long, short] : [short, long];
}
