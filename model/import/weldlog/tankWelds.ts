// The log of tanks as the target of an import. The welds of several often bear the same numbers: a column names the tank.
import type { Bilingual } from '#model/language.ts';
import { normKey } from '#model/search.ts';
import { weldOnSeam } from '#model/tank/links/weldOnSeam.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankById, tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import type { ImportAdapter, ImportKey, RowValues } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import type { ImportField } from '../headers/importField.ts';
import type { WelderCell } from './welderStamps.ts';
import { READ_ONLY, WELDLOG_FIELDS } from './weldFields.ts';
import { type WeldLogContext, weldLogAdapter } from './weldLogAdapter.ts';

const LABEL: Bilingual = { tr: 'Birim / Tank', en: 'Unit / Tank' };
const [WELD_NO, ...OTHERS] = WELDLOG_FIELDS as [ImportField, ...ImportField[]];
const UNIT: ImportField = {
  ...{ key: 'unit', label: LABEL },
  aliases: ['tank', 'tank no', 'tank tag', 'tank etiketi', 'tank name', 'tank adı', 'birim', 'birim no'],
  ...(WELD_NO.group && { group: WELD_NO.group }),
  hint: { tr: 'Projedeki bir tankın etiketi', en: 'The tag of a tank of the project' },
};
const FIELDS = [WELD_NO, UNIT, ...OTHERS];
const EXPORT_ONLY = READ_ONLY.filter(({ key }) => key !== UNIT.key);
const NO_TANK: Bilingual = { tr: 'projede bu etikette tank yok', en: 'no tank of the project has this tag' };

const OTHER_LINE: Bilingual = {
  tr: 'hat kayıttakinden farklı; tankın bu numaralı dikişinin kaynağı sayıldı',
  en: 'the log has another line; taken as the weld on the tank’s seam with this number',
};
const takenFor = (tag: string): Bilingual => ({
  tr: `tank listede yok; ${tag} sayıldı`,
  en: `the list doesn’t name the tank; taken as ${tag}`,
});

const BY_TANK: readonly [ImportKey, ...ImportKey[]] = [
  {
    id: 'tankLineWeld',
    label: { tr: 'Tank + hat + kaynak no', en: 'Tank + line + weld no' },
    fields: ['unit', 'line', 'weldNo'],
    relaxed: ['line'],
  },
  { id: 'tankWeld', label: { tr: 'Tank + kaynak no', en: 'Tank + weld no' }, fields: ['unit', 'weldNo'] },
];

/** Where a list names no tank, its new welds belong to the shown one, if the log shows one alone. */
export function weldLogAdapterFor(
  project: WeldLogProject,
  shownTank?: string,
): ImportAdapter<WeldRecord, WeldLogContext, WelderCell> {
  const tanks = tanksOf(project);
  if (tanks.length < 2) return weldLogAdapter;
  const named = (text: string) => tanks.find(({ tag }) => normKey(tag) === normKey(text));
  /** A weld of a tank that is gone. It counts with the first one, whose own weld may bear the same number. */
  const isLeft = ({ unplaced }: WeldRecord) => unplaced !== undefined && !named(unplaced);
  return {
    ...weldLogAdapter,
    fields: FIELDS,
    exportOnly: EXPORT_ONLY,
    keys: [
      ...BY_TANK,
      ...weldLogAdapter.keys.flatMap((key) => (key.id === 'spoolWeld' ? [] : { ...key, unless: UNIT.key })),
    ],
    keyText: (weld, field) =>
      field === UNIT.key ? (tankOfWeld(project, weld)?.tag ?? '') : weldLogAdapter.keyText(weld, field),
    parse(field, cell, context, options) {
      if (field.key !== UNIT.key) return weldLogAdapter.parse?.(field, cell, context, options);
      const tag = named(cellText(cell))?.tag;
      return tag === undefined ? { ok: false, error: NO_TANK } : { ok: true, value: tag, text: tag };
    },
    /**
     * The number may be the code of a seam, whose weld got another one because a weld of another tank bears it. Where a row names
     * no tank, it may mean that one, too, unless its line tells.
     */
    meant({ unit, line, weldNo = '' }, found) {
      const coded = (of: readonly TankDefinition[]) =>
        of.flatMap(({ id: tankId }) => weldOnSeam(project, { tankId, weldNo }) ?? []);
      if (unit !== undefined) {
        const own = found.filter((weld) => !isLeft(weld) || (line && weldNoKey(line) === weldNoKey(weld.line)));
        return own.length > 0 ? own : coded(tanks.filter((tank) => tank === named(unit)));
      }
      const known = new Set(found.map((weld) => tankOfWeld(project, weld)));
      const all = [...found, ...coded(tanks.filter((tank) => !known.has(tank)))];
      const onLine = line ? all.filter((weld) => weldNoKey(weld.line) === weldNoKey(line)) : [];
      if (onLine.length > 0) return onLine;
      const shown = tankById(project, shownTank);
      if (shown) return all.filter((weld) => tankOfWeld(project, weld) === shown);
      return found.length > 0 ? all : [];
    },
    create({ unit, ...values }: RowValues<WelderCell>, context) {
      const weld = weldLogAdapter.create(values, context);
      const tank = unit === undefined ? tankById(project, shownTank) : named(String(unit));
      return tank ? { ...weld, tankId: tank.id } : weld;
    },
    linker(welds, context, rows) {
      const link = weldLogAdapter.linker?.(welds, context, rows);
      return (weld, row) => {
        const linked = link?.(weld, row) ?? { record: weld };
        const { unit, line } = row.values;
        const tag = row.isNew && unit === undefined && tankOfWeld(project, weld)?.tag;
        const isOnOther = line && weldNoKey(String(line)) !== weldNoKey(linked.record.line);
        const ofTank = [
          ...(tag ? [{ field: UNIT.key, error: takenFor(tag) }] : []),
          ...(isOnOther ? [{ field: 'line', error: OTHER_LINE }] : []),
        ];
        return { ...linked, assumed: ofTank };
      };
    },
  };
}
