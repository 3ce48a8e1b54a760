// The request form, cell by cell on a grid of 19 columns, A to S: the same for the workbook and for paper. It speaks both
// languages at once.
import { joined } from '#model/sheetTable.ts';
import type { RequestForm, RequestFormRow } from '#model/weldlog/requests/requestForms.ts';

/** How a cell looks: `box` and `sign` are high ones, to be filled in by hand or with several lines. */
export type CellLook = 'value' | 'label' | 'title' | 'number' | 'job' | 'boxLabel' | 'box' | 'sign';

/** In the words of a spreadsheet: "E1:N3". */
export type HeadCell = readonly [range: string, look: CellLook, text: string];

/** The area of the left logo. The right one stands inside the title. */
export const LOGO_AREA = 'A1:D4';
export const TITLE_AREA = 'E1:N3';

/** In reading order. */
// biome-ignore format: one line is one cell
export const headCells = (form: RequestForm): readonly HeadCell[] => [
  [LOGO_AREA, 'value',    ''],
  [TITLE_AREA, 'title',   'NDT TALEP FORMU / NDT Request Form'],
  ['O1:P1',   'label',    'Sözleşme No / Contract No'],
  ['Q1:S1',   'value',    form.contractNo],
  ['O2:P2',   'label',    'Talep Tarihi / Request Date'],
  ['Q2:S2',   'value',    form.requestDate],
  ['O3:P3',   'label',    'İşin Gerçekleşeceği Tarih / Performing Date'],
  ['Q3:S3',   'value',    form.performDate],
  ['E4:N4',   'number',   joined('   ·   ', form.requestNo, form.ndtCompany)],
  ['O4:P4',   'label',    'Talep No / Request No'],
  ['Q4:S4',   'value',    form.requestNo],
  ['A5:B5',   'label',    'Müşteri / Client'],
  ['C5:H5',   'value',    form.client],
  ['I5:J5',   'label',    'Talep Eden / Requested by'],
  ['K5:L5',   'value',    form.requester],
  ['M5:O6',   'label',    'NDT İşinin Tanımı / Job Description'],
  ['P5:S6',   'job',      form.jobDescription],
  ['A6:B6',   'label',    'Adres / Address'],
  ['C6:H6',   'value',    form.address],
  ['I6:J6',   'label',    'NDT Firması / NDT Company'],
  ['K6:L6',   'value',    form.ndtCompany],
  ['A7:B7',   'label',    'Proje Tanımı / Project Ident.'],
  ['C7:H7',   'value',    form.projectIdent],
  ['I7:J7',   'label',    'Muayene Kapsamı / Test scope'],
  ['K7:L7',   'value',    form.testScope],
  ['M7:O7',   'label',    'Test Kodu\\Std\\Şart. / Test Code\\Std\\Spec.'],
  ['P7:S7',   'value',    form.testStd],
  ['A8:B8',   'label',    'Parça Tanımı/Seri no / Ident./Serial no'],
  ['C8:H8',   'value',    form.partIdent],
  ['I8:J8',   'label',    'Proje Test Oranı / Test Percentage'],
  ['K8:L8',   'value',    form.testPercentage],
  ['M8:O8',   'label',    'Değerlen. Kodu\\Std\\Şart. / Evaluation Code\\Std\\Spec'],
  ['P8:S8',   'value',    form.evalStd],
  ['A9:H9',   'boxLabel', 'Notlar / Notes'],
  ['I9:L9',   'boxLabel', 'Açıklamalar / Remarks'],
  ['M9:O9',   'boxLabel', form.approvalLabel],
  ['P9:S9',   'boxLabel', form.reviewedLabel],
  ['A10:H13', 'box',      form.notes],
  ['I10:L13', 'box',      form.remarks],
  ['M10:O13', 'sign',     ''],
  ['P10:S13', 'sign',     ''],
];

interface ItemColumn {
  member: Exclude<keyof RequestFormRow, 'itemId'>;
  head: string;
  /** What the workbook says in place of it, where there is more room. */
  sheetHead?: string;
  /** Stands above the heads of several columns. */
  group?: string;
  centred?: boolean;
}

const ITEM = { group: 'Tanımlamalar / Description' };
const MATERIAL = { group: 'Malzeme Bilgileri / Material Information' };
const FILLER = 'Dolgu Malzemesi / Filler Material (Ferritik - Paslanmaz)';

/** The columns of the table of welds: from A on, one column of the grid each. The last one takes the rest, M to S. */
// biome-ignore format: one line is one column
export const ITEM_COLUMNS: readonly ItemColumn[] = [
  { member: 'no',                        head: 'No', centred: true },
  { member: 'drawing',      ...ITEM,     head: 'Resim no / Drawing no' },
  { member: 'weldNo',       ...ITEM,     head: 'Kaynak No Weld Nr / Malzeme-Poz No' },
  { member: 'welder',       ...ITEM,     head: "Kaynakçı Kodu / Welder's Code" },
  { member: 'process',      ...ITEM,     head: 'Kaynak Yöntemi / Welding Process' },
  { member: 'geometry',     ...ITEM,     head: 'Kaynak Birleşimi / Geometry of the Weld' },
  { member: 'baseMaterial', ...MATERIAL, head: 'Ana Malzeme / Base Material' },
  { member: 'filler',       ...MATERIAL, head: 'Dolgu Malzemesi / Filler Material', sheetHead: FILLER },
  { member: 'size',         ...MATERIAL, head: 'Çap / Uzunluk (Dia./Length)', centred: true },
  { member: 'thickness',    ...MATERIAL, head: 'Kalınlık (mm)', sheetHead: 'Kalınlık (mm) / Thickness', centred: true },
  { member: 'heatTreat',    ...MATERIAL, head: 'Isıl İşlem Durumu / Heat Treatment', centred: true },
  { member: 'count',                     head: 'Adet / Number', centred: true },
  { member: 'other',                     head: 'Diğer Bilgiler / Other Informations' },
];

/** Places from 0, and how many columns and rows the range takes. */
export interface Place {
  column: number;
  row: number;
  columns: number;
  rows: number;
}

export function placeOf(range: string): Place {
  const [from = '', to = from] = range.split(':');
  const columnOf = (cell: string) => cell.charCodeAt(0) - 65;
  const rowOf = (cell: string) => Number(cell.slice(1)) - 1;
  const [column, row] = [columnOf(from), rowOf(from)];
  return { column, row, columns: columnOf(to) - column + 1, rows: rowOf(to) - row + 1 };
}
