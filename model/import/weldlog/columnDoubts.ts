// Headers that mean one thing in most lists, and another in some: there the preview asks.
import type { Bilingual } from '#model/language.ts';
import { fold } from '#model/search.ts';
import type { ColumnDoubts } from '../adapter.ts';
import { rivalOf } from '../doubts.ts';
import type { ColumnMapping } from '../mapping.ts';
import type { ParsedTable } from '../table.ts';
import { scoreOf } from './weldFields.ts';

/** Of structural welds it is that of the leg or throat, and stands beside a length. */
const BARE_SIZE = /^(size|ebat|boyut)\b/;
const LENGTH = /\b(length|boy|boyu|uzunluk|uzunlugu)\b/;
const WHICH_SIZE: Bilingual = {
  tr: 'başlık hangi ölçü olduğunu söylemiyor; boru çapı sayıldı',
  en: 'the header doesn’t say which size it is; taken as the pipe’s',
};
const BARE_DAY = /^(tarih|date|tarih ?[/|\n] ?date|date ?[/|\n] ?tarih)$/;
const OF_EXAMINATION = /^(vt|ndt\w*|(R1\.)?\w+\.\w+)$/;
const WHICH_DAY: Bilingual = {
  tr: 'başlık hangi tarih olduğunu söylemiyor; kaynak tarihi sayıldı',
  en: 'the header doesn’t say which date it is; taken as the weld date',
};
const AS_LINE: Bilingual = {
  tr: 'kaynak numaraları bu sütunda yeniden başlıyor; çizim no sayıldı',
  en: 'weld numbers begin anew in this column; taken as the drawing no',
};

const OF_WELDS = /kaynak|weld|joint|seam|dikis|baglanti/;
const isNumber = (text: string) => text.length <= 20 && /\d/.test(text) && !/^\d+[.,]\d+$/.test(text);

/** A bare "Tarih" is that of the weld, unless it follows an examination or nothing else tells of welding. */
export function doubts(mapping: ColumnMapping, table: ParsedTable): ColumnDoubts {
  const { columns } = table;
  const columnOf = (field: string) => columns.findIndex(({ index }) => index === mapping[field]);
  const [day, line] = [columnOf('date'), columnOf('line')];
  const before = Object.keys(mapping).find((field) => day > 0 && mapping[field] === columns[day - 1]?.index) ?? '';
  const isOfWeld = ['welders', 'welderRoot', 'wps', 'process'].some((field) => mapping[field] !== undefined);
  const isBare = BARE_DAY.test(fold(columns[day]?.raw ?? ''));
  const sizes = fold(columns[columnOf('diameter')]?.raw ?? '');
  const isLong = columns.some(({ raw }) => LENGTH.test(fold(raw)));
  const isNamed = scoreOf(columns[line]?.raw ?? '', 'line') > 0;
  return {
    ...rivalOf('weldNo', OF_WELDS, isNumber, mapping, table),
    ...(isBare && (!isOfWeld || OF_EXAMINATION.test(before)) && { date: WHICH_DAY }),
    ...(BARE_SIZE.test(sizes) && isLong && { diameter: WHICH_SIZE }),
    ...(line >= 0 && !isNamed && { line: AS_LINE }),
  };
}
