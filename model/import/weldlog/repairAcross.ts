// The film of a junction is rejected on the record of one weld. What a list tells of its repair beside the other one is left out.
import { repairedThere } from '#model/weldlog/columns/cellTexts.ts';
import { repairedWith } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { NDT_METHODS, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { REPAIR_LABEL } from '#model/weldlog/status/basicLog.ts';
import type { Told } from '../adapter.ts';
import { asResults, hasFilm, toldIn, type WeldValues, withMethod } from './examinations.ts';
import { REPAIR_FIELDS } from './weldFields.ts';

interface Across {
  /** The number of the weld that has the reject. */
  weldNo: string;
  fields: readonly string[];
}

/** The films that accept the repair are left out, too: they show no other place of this weld. */
export function repairAcross(weld: WeldRecord, values: WeldValues, context: ColumnContext): Across | undefined {
  const told = REPAIR_FIELDS.flatMap(({ key }) => (values[key] ? key : []));
  const films = NDT_METHODS.filter((method) => method !== 'VT');
  const results = ['ndtResult', ...films.map((method) => `${method}.result`)];
  if ((!values.repair && told.length === 0) || results.some((field) => values[field] === 'reject')) return undefined;
  const weldNo = repairedWith(weld, String(values.repair || REPAIR_LABEL.done.tr), context);
  if (!weldNo) return undefined;
  const isNew = (method: (typeof films)[number]) => !hasFilm(weld, method, toldIn(values, method));
  const shown = films.flatMap((method) => {
    const fields = Object.keys(values).filter((field) => field.startsWith(`${method}.`));
    return fields.length > 0 && isNew(method) ? fields : [];
  });
  const fields = ['repair', 'ndtResult', ...told, ...shown].filter((field) => values[field] !== undefined);
  return { weldNo, fields };
}

export const withoutFields = (values: WeldValues, fields: readonly string[] = []): WeldValues =>
  fields.length === 0
    ? values
    : Object.fromEntries(Object.entries(values).filter(([field]) => !fields.includes(field)));

export function leftAcross(weld: WeldRecord, values: WeldValues, context: ColumnContext): Told[] {
  const { weldNo = '', fields = [] } = repairAcross(weld, withMethod(asResults(weld, values)), context) ?? {};
  return fields.map((field) => ({ field, error: repairedThere(weldNo), asks: true }));
}
