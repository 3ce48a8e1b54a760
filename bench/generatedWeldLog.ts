// A comprehensive weld log: a tenth of its welds was rejected, and half of those repaired. Every weld was in a request.
import { addDays } from '#model/days.ts';
import { type NdtRequest, newRequest, newRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtMethod, type NdtResult, newWeld, type Verdict, type WeldRecord } from '#model/weldlog/record/weld.ts';

const FIRST_DAY = '2025-01-06';
const A_DAY = 40; // welds and rows of requests
const MATERIALS = ['P235GH', 'A106 Gr.B', '1.4404'];

const result = (id: string, method: NdtMethod, cycle: number, verdict: Verdict, day: string): NdtResult => ({
  ...{ id, method, cycle, result: verdict, date: day, company: 'Ölçüm NDT', operator: 'A. Yılmaz' },
  ...(method !== 'VT' && { reportNo: `${method}-${id}`, requestNo: `NDT-${day}-01`, requestDate: day }),
  ...(verdict === 'reject' && { defects: '2011', location: '120–180 mm' }),
});

function generatedWeld(at: number): WeldRecord {
  const day = addDays(FIRST_DAY, Math.floor(at / A_DAY));
  const isRejected = at % 10 === 3;
  const isRepaired = isRejected && at % 20 === 3;
  return newWeld({
    id: `w${at}`,
    weldNo: `W-${String(at + 1).padStart(5, '0')}`,
    line: `6"-P-${1000 + (at % 400)}-A1`,
    spool: `SP-${at % 1600}`,
    date: day,
    wps: `WPS-${at % 12}`,
    welders: `K-${at % 60}, K-${(at + 7) % 60}`,
    diameter: [2, 4, 6, 8.5][at % 4] ?? null,
    thickness: 7.11,
    material: MATERIALS[at % 3] ?? '',
    ndtRequired: ['RT'],
    ndtPercent: 10,
    ndt: [
      result(`a${at}`, 'VT', 0, 'accept', day),
      ...(at % 5 === 4 ? [] : [result(`b${at}`, 'RT', 0, isRejected ? 'reject' : 'accept', day)]),
      ...(isRepaired ? [result(`c${at}`, 'VT', 1, 'accept', day), result(`d${at}`, 'RT', 1, 'accept', day)] : []),
    ],
    repairs: isRepaired ? [{ id: `r${at}`, cycle: 1, date: day, wps: 'WPS-R1', defects: '2011' }] : [],
    note: at % 7 === 0 ? 'Kök paso argonla kaynatıldı' : '',
    ...{ area: 'Ünite 2', system: 'Besleme suyu', testPackage: `TP-${at % 90}`, lineClass: 'A1', shopField: 'S' },
    ...{ process: '141+111', heat1: `H${at % 900}`, heat2: `H${(at + 1) % 900}`, filler: 'ER70S-6', preheat: '20' },
  });
}

function generatedRequest(at: number, welds: number): NdtRequest {
  const day = addDays(FIRST_DAY, at);
  const items = Array.from({ length: A_DAY }, (_, row) => {
    const weld = (at * A_DAY + row) % welds;
    const answer = { done: 'yes', result: weld % 10 === 3 ? 'reject' : 'accept', reportNo: `RT-b${weld}` } as const;
    return newRequestItem({ id: `i${at}-${row}`, weldId: `w${weld}`, ...(weld % 5 !== 4 && answer) });
  });
  return newRequest({ id: `q${at}`, no: `NDT-${day}-01`, date: day, items });
}

export const generatedWeldLog = (welds = 20_000, rows = 24_000): WeldLogProject =>
  newProject('Ünite 2', {
    ...{ id: 'p1', mode: 'full', client: 'ACME', discipline: 'Borulama' },
    welds: Array.from({ length: welds }, (_, at) => generatedWeld(at)),
    requests: Array.from({ length: rows / A_DAY }, (_, at) => generatedRequest(at, welds)),
  });
