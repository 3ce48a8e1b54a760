// What the welder register costs, beside reading its text: each run has a register that nothing is known of yet.
import { addDays } from '../model/days.ts';
import { qualificationStatus } from '../model/qualification/qualificationStatus.ts';
import type { WelderRecord } from '../model/qualification/welder.ts';
import { readWelders } from '../model/qualification/weldersFile.ts';
import { generatedWelders } from './generatedWelders.ts';
import { median } from './median.ts';

const [WELDERS, RUNS] = [2000, 25];
const FIRST_TEST = '2024-01-10';
const TODAY = addDays(FIRST_TEST, 600);

const allStatuses = (welders: readonly WelderRecord[], today: string) => {
  for (const { qualifications } of welders)
    for (const certificate of qualifications) qualificationStatus(certificate, today, qualifications);
};

/** With how many times the floor each may take. */
const MEASURED: readonly [name: string, limit: number, work: (welders: readonly WelderRecord[]) => void][] = [
  ['status of all certificates', 1, (welders) => allStatuses(welders, TODAY)],
  ['the same on the next day', 1, (welders) => allStatuses(welders, addDays(TODAY, 1))],
];

export default function bench(): void {
  const text = JSON.stringify({ version: 1, welders: generatedWelders(WELDERS, FIRST_TEST), cardSeq: {} });
  const floor: number[] = [];
  const times = MEASURED.map((): number[] => []);
  for (let run = 0; run < RUNS; run++) {
    let stored: unknown;
    floor.push(timed(() => (stored = JSON.parse(text))));
    const { welders } = readWelders(stored);
    for (const [place, [, , work]] of MEASURED.entries()) times[place]?.push(timed(() => work(welders)));
  }
  const least = median(floor);
  console.log(`${WELDERS} welders, ms (median of ${RUNS}); JSON.parse of the register ${least.toFixed(0)}`);
  for (const [place, [name, limit]] of MEASURED.entries()) {
    const ms = median(times[place] ?? []);
    console.log(`  ${name.padEnd(28)}${ms.toFixed(0).padStart(5)}   ${(ms / least).toFixed(2)} of ${limit} times`);
  }
}

function timed(work: () => void): number {
  const begin = performance.now();
  work();
  return performance.now() - begin;
}
