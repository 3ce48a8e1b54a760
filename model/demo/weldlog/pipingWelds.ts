// The welds of the piping project: four a day, on four lines.
import { newWeld, type WeldRecord, type WeldType } from '#model/weldlog/record/weld.ts';
import { demoId } from '../calendar.ts';
import { DEMO_PERSON, WELDER } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';
import type { DayAt } from './examinationDays.ts';
import { rng } from './random.ts';
import { looked } from './visualExaminations.ts';

/** `last`: the number of its last weld. */
const LINES = [
  { last: 14, line: '6"-P-1001-A1A', diameter: 6, thickness: 10.97 },
  { last: 26, line: '6"-P-1002-A1A', diameter: 6, thickness: 10.97 },
  { last: 34, line: '4"-P-1003-A1A', diameter: 4, thickness: 8.56 },
  { last: 40, line: '3"-P-1004-A1A', diameter: 3, thickness: 7.62 },
];

const WPS: Partial<Record<WeldType, string>> = { SW: DEMO_WPS.socket.wps, BR: DEMO_WPS.elbowFlange.wps };

/** Radiographed besides every fifth weld. */
const MORE_FILMS = [12, 33];

/** Four welds a day. One was made before its turn: five days ago it was already examined. */
const daysSince = (no: number) => (no === 35 ? 5 : 10 - Math.floor((no - 1) / 4));

const WELDERS = [WELDER.A, WELDER.OV, WELDER.E];

const weldType = (no: number, lineNo: number): WeldType => {
  if (lineNo === 4) return no % 2 === 1 ? 'SW' : 'BW';
  return no % 9 === 0 ? 'BR' : 'BW';
};

/** Who has made it, and how. */
export const weldedBy = (welder: string): Partial<WeldRecord> => ({
  welders: welder,
  welderRoot: welder,
  welderFill: welder,
  welderCap: welder,
  ...(welder === WELDER.OV
    ? { process: 'GTAW/SMAW', filler: 'ER70S-2 / E7018' }
    : { process: '141/111', filler: 'W3Si1 / E 42 4 B 42' }),
});

const two = (value: number) => String(value).padStart(2, '0');

export function pipingWelds(day: DayAt): WeldRecord[] {
  const draw = rng(20261010);
  const heat = (from: number) => `HN-${from + Math.floor(80 * draw())}`;
  return Array.from({ length: 40 }, (_, at) => {
    const no = at + 1;
    const lineAt = LINES.findIndex(({ last }) => no <= last);
    const { line = '', diameter = null, thickness = null } = LINES[lineAt] ?? {};
    const lineNo = lineAt + 1;
    const weldNo = `W-${String(no).padStart(3, '0')}`;
    const type = weldType(no, lineNo);
    const isFilmed = no % 5 === 0 || MORE_FILMS.includes(no);
    // The welder of a rejected weld needs enough others, so that two of them can be progressive samples.
    const welder = no === 7 ? WELDER.E : (WELDERS[(no + lineNo - 1) % 3] ?? '');
    const daysAgo = daysSince(no);
    const weld = newWeld({
      id: demoId('wp', weldNo),
      weldNo,
      line,
      spool: `SP-${two(lineNo)}-${two(Math.ceil(no / 4))}`,
      date: day(-daysAgo),
      wps: WPS[type] ?? DEMO_WPS.pipeV.wps,
      ...weldedBy(welder),
      diameter,
      thickness,
      material: 'A106 Gr.B',
      weldType: type,
      ndtRequired: type === 'BW' ? (isFilmed ? ['RT'] : []) : ['PT'],
      ndtPercent: 10,
      area: 'Ünite 100',
      system: 'Proses',
      testPackage: `TP-100-${two(Math.floor(at / 10) + 1)}`,
      lineClass: 'A1A',
      shopField: at % 3 === 0 ? 'F' : 'S',
      heat1: heat(4100),
      heat2: heat(4200),
      fillerBatch: `LOT-${daysAgo > 5 ? 'A' : 'B'}${10 + (at % 4)}`,
      preheat: '≥ 10 °C',
      interpass: '≤ 250 °C',
      pwhtRequired: 'no',
      hardnessRequired: 'no',
      pmiRequired: 'no',
      qcSign: daysAgo > 2 ? DEMO_PERSON : '',
    });
    return looked(weld);
  });
}
