// The log of tanks as the target of an import. The welds of several often bear the same numbers: a column names the tank.
import type { Bilingual } from '#model/language.ts';
import { normKey } from '#model/search.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import type { ImportAdapter, ImportKey, RowValues } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import type { ImportField } from '../headers/importField.ts';
import type { WelderCell } from './welderStamps.ts';
import { READ_ONLY, WELDLOG_FIELDS } from './weldFields.ts';
import { type WeldLogContext, weldLogAdapter } from './weldLogAdapter.ts';

const LABEL: Bilingual = { tr: 'Birim / Tank', en: 'Unit / Tank' };
const [WELD_NO, ...OTHERS] = WELDLOG_FIELDS as [ImportField, ...ImportField[]];
const UNIT: ImportField = {
  ...{ key: 'unit', label: LABEL, aliases: ['tank', 'tank no', 'tank tag', 'tank etiketi'] },
  ...(WELD_NO.group && { group: WELD_NO.group }),
  hint: { tr: 'Projedeki bir tankın etiketi', en: 'The tag of a tank of the project' },
};
const FIELDS = [WELD_NO, UNIT, ...OTHERS];
const EXPORT_ONLY = READ_ONLY.filter(({ key }) => key !== UNIT.key);
const NO_TANK: Bilingual = { tr: 'projede bu etikette tank yok', en: 'no tank of the project has this tag' };

const BY_TANK: readonly [ImportKey, ...ImportKey[]] = [
  {
    id: 'tankLineWeld',
    label: { tr: 'Tank + hat + kaynak no', en: 'Tank + line + weld no' },
    fields: ['unit', 'line', 'weldNo'],
    relaxed: ['line'],
  },
  { id: 'tankWeld', label: { tr: 'Tank + kaynak no', en: 'Tank + weld no' }, fields: ['unit', 'weldNo'] },
];

type WeldLogAdapter = ImportAdapter<WeldRecord, WeldLogContext, WelderCell>;

/** A seam knows what kind of weld it has: where a list doesn't tell, the type is left to it. */
const ofTanks: WeldLogAdapter = {
  ...weldLogAdapter,
  create(values, context) {
    const weld = weldLogAdapter.create(values, context);
    return values.weldType === undefined ? { ...weld, weldType: '' } : weld;
  },
};

export function weldLogAdapterFor(project: WeldLogProject): WeldLogAdapter {
  const tanks = tanksOf(project);
  if (tanks.length < 2) return tanks.length === 0 ? weldLogAdapter : ofTanks;
  const named = (text: string) => tanks.find(({ tag }) => normKey(tag) === normKey(text));
  return {
    ...ofTanks,
    fields: FIELDS,
    exportOnly: EXPORT_ONLY,
    keys: [...BY_TANK, ...ofTanks.keys.filter(({ id }) => id !== 'spoolWeld')],
    keyText: (weld, field) =>
      field === UNIT.key ? (tankOfWeld(project, weld)?.tag ?? '') : ofTanks.keyText(weld, field),
    parse(field, cell, context, options) {
      if (field.key !== UNIT.key) return ofTanks.parse?.(field, cell, context, options);
      const tag = named(cellText(cell))?.tag;
      return tag === undefined ? { ok: false, error: NO_TANK } : { ok: true, value: tag, text: tag };
    },
    create({ unit, ...values }: RowValues<WelderCell>, context) {
      const weld = ofTanks.create(values, context);
      const tank = unit === undefined ? undefined : named(String(unit));
      return tank ? { ...weld, tankId: tank.id } : weld;
    },
  };
}
