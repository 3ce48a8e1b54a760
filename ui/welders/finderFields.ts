// What a job asks of its welder.
import { readCode } from '../../model/qualification/codes/codeSystem.ts';
import { fillerOptions, readFNumber } from '../../model/qualification/codes/fillerCodes.ts';
import { normPosCode } from '../../model/qualification/codes/positionCodes.ts';
import { anyPositionOptions } from '../../model/qualification/codes/positionOptions.ts';
import { allProcessOptions, convertProcess } from '../../model/qualification/codes/processCodes.ts';
import type { QualificationRequirement } from '../../model/qualification/coverage/missingCoverage.ts';
import type { RecordField } from '../records/fields/recordField.ts';

export interface Job extends QualificationRequirement {
  id: string;
}
export const NEW_JOB: Job = { id: 'job', process: '135', weld: 'BW', product: 'P', position: 'PF', thickness: 10 };

const PROCESSES = allProcessOptions();
const POSITIONS = anyPositionOptions();
const fillers = ({ process }: Job) => [...fillerOptions('ISO9606-1', process), ...fillerOptions('ASME-IX', process)];

const ALL = 'all';
const STANDARDS = [
  { value: ALL, label: { tr: 'Tümü', en: 'All' } },
  { value: 'ISO', label: { tr: 'ISO', en: 'ISO' } },
  { value: 'ASME', label: { tr: 'ASME IX', en: 'ASME IX' } },
  { value: 'AWS', label: { tr: 'AWS D1.1', en: 'AWS D1.1' } },
];

export const JOB_FIELDS: readonly RecordField<Job>[] = [
  {
    kind: 'combo',
    member: 'process',
    label: { tr: 'Proses', en: 'Process' },
    optional: true,
    placeholder: '141 / GTAW',
    options: () => PROCESSES,
    change: (process = '') => ({ process }),
    read: (typed) => readCode(typed, PROCESSES, (code) => convertProcess(code.toUpperCase(), 'ISO')),
  },
  {
    kind: 'choice',
    member: 'weld',
    label: { tr: 'Kaynak türü', en: 'Weld type' },
    optional: true,
    options: [
      { value: 'BW', label: { tr: 'Alın / oluk (BW)', en: 'Butt / groove (BW)' } },
      { value: 'FW', label: { tr: 'Köşe (FW)', en: 'Fillet (FW)' } },
    ],
  },
  {
    kind: 'choice',
    member: 'product',
    label: { tr: 'Ürün', en: 'Product' },
    optional: true,
    options: [
      { value: 'P', label: { tr: 'Plaka', en: 'Plate' } },
      { value: 'T', label: { tr: 'Boru', en: 'Pipe' } },
    ],
  },
  {
    kind: 'combo',
    member: 'position',
    label: { tr: 'Pozisyon', en: 'Position' },
    optional: true,
    placeholder: 'PF / 3G / V',
    options: () => POSITIONS,
    read: (typed) => readCode(typed, POSITIONS, normPosCode),
  },
  { kind: 'number', member: 'thickness', label: { tr: 'Kalınlık (mm)', en: 'Thickness (mm)' }, min: 0 },
  { kind: 'number', member: 'diameter', label: { tr: 'Dış çap D (mm)', en: 'Outside dia. D (mm)' }, min: 0 },
  {
    kind: 'combo',
    member: 'fillerGroup',
    label: { tr: 'Dolgu grubu / F-No', en: 'Filler group / F-No' },
    optional: true,
    placeholder: 'FM1 / 6',
    options: fillers,
    read: (typed, job) => readCode(typed, fillers(job), (code) => `${readFNumber(code) ?? code.toUpperCase()}`),
  },
  {
    kind: 'choice',
    member: 'backing',
    label: { tr: 'Altlık', en: 'Backing' },
    optional: true,
    options: [
      { value: 'ss nb', label: { tr: 'Tek taraf, altlıksız (ss nb)', en: 'Single side, no backing (ss nb)' } },
      { value: 'ss mb', label: { tr: 'Tek taraf, altlıklı (ss mb)', en: 'Single side, backing (ss mb)' } },
      { value: 'bs', label: { tr: 'Çift taraf (bs)', en: 'Both sides (bs)' } },
    ],
  },
  {
    kind: 'choice',
    label: { tr: 'Standart', en: 'Standard' },
    options: STANDARDS,
    value: ({ standard }) => standard ?? ALL,
    change: (standard) => ({ standard: standard === ALL ? undefined : (standard as Job['standard']) }),
  },
];
