/** How much a drawing tells of each thing: from 0, the least, to 2. */
export type LevelOfDetail = 0 | 1 | 2;

/** At so many pixels for each mm. */
export function lodOf(k: number): LevelOfDetail {
  const perMetre = 1000 * k;
  return perMetre < 8 ? 0 : perMetre < 28 ? 1 : 2;
}
