// The welds of the storage tank. Their numbers are the codes of its seams, which is how each finds its place on the map.
import { type NdtMethod, newWeld, type WeldRecord, type WeldType } from '#model/weldlog/record/weld.ts';
import { demoId } from '../calendar.ts';
import { WELDER, type WelderKey } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';
import type { DayAt } from './examinationDays.ts';
import { looked } from './visualExaminations.ts';

const PROCESS: Partial<Record<WelderKey, string>> = { C: '111', D: '136' };

type Row = [
  weldNo: string,
  place: string,
  day: number,
  welder: WelderKey | '',
  t: number,
  type: WeldType,
  ndt?: NdtMethod,
];

// biome-ignore format: a table is read by columns
const ROWS: readonly Row[] = [
  ['V1-01',  'Gövde K1',         -9, 'B', 16, 'BW'],
  ['V1-02',  'Gövde K1',         -9, 'B', 16, 'BW'],
  ['V1-03',  'Gövde K1',         -8, 'B', 16, 'BW', 'RT'],
  ['V1-04',  'Gövde K1',         -8, 'B', 16, 'BW'],
  ['V1-05',  'Gövde K1',         -7, 'B', 16, 'BW'],
  ['V1-06',  'Gövde K1',         -7, 'B', 16, 'BW', 'RT'],
  ['V2-01',  'Gövde K2',         -6, 'B', 14, 'BW'],
  ['V2-02',  'Gövde K2',         -6, 'D', 14, 'BW'],
  ['V2-03',  'Gövde K2',         -5, 'B', 14, 'BW', 'RT'],
  ['V2-04',  'Gövde K2',         -5, 'D', 14, 'BW'],
  ['A-01',   'Annular',          -4, 'C',  8, 'BW'],
  ['A-02',   'Annular',          -4, 'C',  8, 'BW', 'RT'],
  ['A-03',   'Annular',          -3, 'C',  8, 'BW'],
  ['SB',     'Gövde–taban',      -3, 'D', 16, 'FW', 'MT'],
  ['N-M1-2', 'M1',               -2, 'D', 10, 'FW', 'MT'],
  ['V1-07',  'Gövde K1',         -4, 'B', 16, 'BW'],
  ['V1-08',  'Gövde K1',         -4, 'B', 16, 'BW'],
  ['V1-09',  'Gövde K1',         -3, 'B', 16, 'BW', 'RT'],
  ['V1-10',  'Gövde K1',          0, 'B', 16, 'BW'],
  ['H1',     'Gövde K1/K2',      -2, 'D', 14, 'BW', 'RT'],
  ['V2-05',  'Gövde K2',         -1, 'B', 14, 'BW'],
  ['V2-06',  'Gövde K2',          0, 'B', 14, 'BW'],
  ['A-04',   'Annular',          -6, 'C',  8, 'BW'],
  ['A-05',   'Annular',          -6, 'C',  8, 'BW'],
  ['N-M1-1', 'M1',               -3, 'B', 16, 'BW'],
  ['B-01',   'Taban',            -7, 'D',  6, 'FW', 'VB'],
  ['B-02',   'Taban',            -7, 'D',  6, 'FW', 'VB'],
  ['B-03',   'Taban',            -6, 'D',  6, 'FW', 'VB'],
  ['B-04',   'Taban',            -5, 'D',  6, 'FW', 'VB'],
  ['V3-02',  'Gövde K3',         -1, 'B', 12, 'BW'],
  ['V3-03',  'Gövde K3',          0, '',  12, 'BW'],
  ['H2',     'Gövde K2/K3',       0, 'D', 12, 'BW'],
  ['T-16',   'Merdiven braketi', -2, 'D',  8, 'FW'],
];

/** Welded today, and not looked at yet. */
const STILL_HOT = ['V1-10', 'V2-06'];

export const tankWelds = (day: DayAt): WeldRecord[] =>
  ROWS.map(([weldNo, place, madeOn, welder, thickness, weldType, ndt]) => {
    const drawing = weldType === 'FW' ? 'tFillet' : thickness === 16 ? 'singleV' : 'doubleV';
    const weld = newWeld({
      id: demoId('wt', weldNo),
      weldNo,
      line: `T-01 ${place}`,
      date: day(madeOn),
      wps: DEMO_WPS[drawing].wps,
      welders: welder && WELDER[welder],
      thickness,
      material: 'S355J2+N',
      weldType,
      process: (welder && PROCESS[welder]) || '135',
      ndtRequired: ndt ? [ndt] : [],
      ndtPercent: ndt ? 100 : null,
      note: welder === 'C' ? 'Kaynakçı sertifikası kontrol edilecek' : '',
    });
    return STILL_HOT.includes(weldNo) ? weld : looked(weld);
  });
