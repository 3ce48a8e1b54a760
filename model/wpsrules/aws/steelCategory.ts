// AWS D1.1: a guess at the steel category of Table 5.11. Only the user knows about D to G.
import { awsProcess } from '#model/qualification/codes/awsProcesses.ts';
import type { AwsCategory } from './preheat.ts';

/** "A 572" and "60|65" find "ASTM A572 Gr.65". A blank stands for any white space, also none. */
function steel(designation: string, grades?: string): RegExp {
  const grade = grades === undefined ? '' : ` (GR(ADE)?\\.?)? (${grades})`;
  return new RegExp(`${designation}${grade}(?!\\w)`.replaceAll(' ', '\\s*'), 'i');
}

/** The first that fits decides. */
// biome-ignore format: one line is one designation
const STEELS: readonly [category: 'A or B' | 'B' | 'C', designation: RegExp][] = [
  ['C',      steel('A 572', '60|65')],
  ['C',      steel('A 709', 'HPS 70W')],
  ['C',      steel('A 913', '70')],
  ['C',      steel('A 633', 'E')],
  ['B',      steel('A 572', '42|50|55')],
  ['B',      steel('A (588|992|529|537|1085)')],
  ['B',      steel('A 709', '50|50S|50W|HPS 50W')],
  ['A or B', steel('A (36|53|106|500|501|516)')],
  ['A or B', steel('A 709', '36')],
  ['A or B', steel('5L', 'B|X 42')],
];

/** The category that a steel like "ASTM A36" has. The filler counts only for covered electrodes. */
export function awsCategoryGuess(designation: string, process: string, filler = ''): AwsCategory | null {
  const category = STEELS.find(([, pattern]) => pattern.test(designation))?.[0];
  if (category !== 'A or B') return category ?? null;
  const column = awsProcess(process);
  if (column === null) return null;
  const lowHydrogen = column === 'SMAW' ? isLowHydrogenSmaw(filler) : true;
  if (lowHydrogen === null) return null;
  return lowHydrogen ? 'B' : 'A';
}

/** Whether a covered electrode is one of low hydrogen, by the last two digits of its name: E7018 is, E6013 is not. */
export function isLowHydrogenSmaw(filler: string): boolean | null {
  const covering = /E\s*\d{2,3}(\d\d)(?!\d)/i.exec(filler)?.[1];
  return covering === undefined ? null : ['15', '16', '18', '48'].includes(covering);
}
