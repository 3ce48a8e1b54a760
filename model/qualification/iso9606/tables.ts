// ISO 9606-1: which codes the code of a test covers.

/** Codes that cover the same share a row. */
const table = (...rows: readonly [tested: string, covered: string][]): ReadonlyMap<string, readonly string[]> =>
  new Map(rows.flatMap(([tested, covered]) => tested.split(', ').map((code) => [code, covered.split(', ')])));

/** Clause 5.2; any other process covers itself. */
export const PROCESS_GROUPS = table(
  ['135, 138', '135, 138'],
  ['121, 125', '121, 125'],
  ['141, 143, 145', '141, 142, 143, 145'],
);

/** Table 3. */
export const FILLER_GROUPS = table(
  ['FM1, FM2', 'FM1, FM2'],
  ['FM3', 'FM1, FM2, FM3'],
  ['FM4', 'FM1, FM2, FM3, FM4'],
  ['FM5', 'FM5'],
  ['FM6', 'FM5, FM6'],
);

/** Table 4: covered electrodes. */
export const COVERINGS = table(
  ['A, RA, RB, RC, RR, R', 'A, RA, RB, RC, RR, R'],
  ['B', 'A, RA, RB, RC, RR, R, B'],
  ['C', 'C'],
);

/** Table 5. */
export const WIRES = table(['S, M', 'S, M'], ['B', 'B, R, P, V, W, Y, Z'], ['R, P, V, W, Y, Z', 'R, P, V, W, Y, Z']);

/** Table 9. */
export const BUTT_POSITIONS = table(
  ['PA', 'PA'],
  ['PC', 'PA, PC'],
  ['PE', 'PA, PC, PE'],
  ['PF', 'PA, PF'],
  ['PH', 'PA, PE, PF'],
  ['PG', 'PG'],
  ['PJ', 'PA, PE, PG'],
  ['H-L045', 'PA, PC, PE, PF'],
  ['J-L045', 'PA, PC, PE, PG'],
);

/** Table 10. */
export const FILLET_POSITIONS = table(
  ['PA', 'PA'],
  ['PB', 'PA, PB'],
  ['PC', 'PA, PB, PC'],
  ['PD, PE', 'PA, PB, PC, PD, PE'],
  ['PF', 'PA, PB, PF'],
  ['PH', 'PA, PB, PC, PD, PE, PF'],
  ['PG', 'PG'],
  ['PJ', 'PA, PB, PD, PE, PG'],
);

/** Table 11. */
export const BACKING = table(
  ['ss nb', 'ss nb, ss mb, bs, ss gb, ss fb'],
  ['ss mb, bs', 'ss mb, bs'],
  ['ss gb', 'ss mb, bs, ss gb'],
  ['ci', 'ss mb, bs, ci'],
  ['ss fb', 'ss mb, bs, ss fb'],
);
