// What the page works out from the model of a tank. It is kept with the model, which every change of the project makes anew.
import type { Language } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { exactText } from '#model/rounding.ts';
import { evalTolerance, TOL_LABEL, tolerancePoint } from '#model/tank/checks/tolerances.ts';
import { nextErectionCourse, nextSteps, roofAllowed } from '#model/tank/erection/erectionSteps.ts';
import { conflictKeys, findConflicts } from '#model/tank/links/codeConflicts.ts';
import { courseProgress } from '#model/tank/links/courseProgress.ts';
import { citeLine } from '#model/tank/marks/clauses.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { courseUnit } from '#model/tank/record/keys.ts';
import type { ToleranceRecord } from '#model/tank/record/seamEntry.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { TolMarker } from '../../drawing/inputs.ts';

/** The keys of all that share their codes. */
export const clashingKeys = oncePerVersion((layout: TankLayout) => conflictKeys(findConflicts(layout)));

/** In the order in which the parts are built. */
export const progressOf = oncePerVersion(({ t, layout, st }: TankRuleModel) => courseProgress(t, layout, st));

export const stepsOf = oncePerVersion(({ t, er }: TankRuleModel) => nextSteps(t, er));
export const nextCourse = ({ t, er }: TankRuleModel): number | undefined => nextErectionCourse(t, er);

/** All its vertical seams are welded, or somebody has said that it stands. */
export const canRoof = (model: TankRuleModel): boolean =>
  roofAllowed(model.t, progressOf(model)) || model.er.get(courseUnit(model.t.courses.length - 1))?.state === 'erected';

/** In px: so high that the whole ring can be read in a usual window. */
export const shellH = ({ shellHeight, shellLength }: TankLayout): number =>
  Math.max(280, Math.min(460, 90 + (shellHeight / Math.max(1, shellLength)) * 1050));

/** The drawings fit themselves into their places when it is another one. */
export const fitKeyOf = ({ t, layout }: TankRuleModel): string =>
  [t.diameter, t.courses.length, layout.shellLength].join('|');

const inBoth = oncePerVersion(({ t, layout }: TankRuleModel) => {
  const points = (language: Language) =>
    (t.tolerances ?? []).map((entry): TolMarker => {
      const { ok = null } = evalTolerance(t, layout, entry);
      return {
        id: entry.id,
        ...tolerancePoint(t, layout, entry),
        ok,
        label: toleranceText(t, layout, entry, language),
      };
    });
  return { tr: points('tr'), en: points('en') };
});
export const tolPoints = (model: TankRuleModel, language: Language): readonly TolMarker[] => inBoth(model)[language];

/** "Plumbness K2 90° 2021-05-14 — 12 mm / ±13 mm · OK (API 650 (2025) 7.5.2 a, s.177)" */
function toleranceText(
  tank: TankRuleModel['t'],
  layout: TankLayout,
  entry: ToleranceRecord,
  language: Language,
): string {
  const found = evalTolerance(tank, layout, entry);
  const { ok, limit } = found;
  const number = (value: number) => exactText(value, language);
  const what = [
    entry.kind && TOL_LABEL[entry.kind]?.[language],
    entry.course !== undefined && courseLabel(tank, entry.course, language),
    `${number(entry.angle)}°`,
    entry.date && formatDate(entry.date, language),
  ];
  const verdict = ok === undefined ? { tr: 'bilgi', en: 'info' }[language] : ok ? 'OK' : 'NOK';
  const most = limit === undefined ? '—' : `±${number(limit)}`;
  return `${what.filter(Boolean).join(' ')} — ${number(entry.value)} mm / ${most} mm · ${verdict} (${citeLine(found, language)})`;
}
