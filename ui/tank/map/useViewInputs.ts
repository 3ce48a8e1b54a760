/*
 * Gathers the tank's model, the map's state and the handlers into one object for the drawings.
 * Each value is picked from the store by itself, so a change of something else there, such as the
 * hover, does not renew the object.
 */
import { useMemo } from 'react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { useLanguage } from '#ui/text/language.ts';
import type { TankViewInputs } from '../drawing/inputs.ts';
import { junctionH, markH, openingH, plateH, seamH } from './acts/handlers.ts';
import { useTankMap } from './state/mapState.ts';
import { clashingKeys, fitKeyOf, tolPoints } from './state/tankFigures.ts';

/** What all drawings of the map are given. The very same as long as nothing of it changes. */
export function useViewInputs(model: TankRuleModel): TankViewInputs {
  const language = useLanguage();
  const focus = useTankMap((state) => state.focus);
  const filter = useTankMap((state) => state.mapFilter);
  const showMarks = useTankMap((state) => state.showMarks);
  const highlight = useTankMap(({ placing }) => placing ?? undefined);
  // Whatever the object is built from must be among the dependencies, or the drawings would keep
  // an old value.
  return useMemo(() => {
    const { t, layout, st, active, er, plan } = model;
    const tolerances = tolPoints(model, language);
    return {
      ...{ t, layout, st, active, er, plan, filter, showMarks, seamH, plateH, markH, junctionH },
      focus: focus ?? undefined,
      conflicts: clashingKeys(layout),
      fitKey: fitKeyOf(model),
      openingH: { ...openingH, highlight },
      tolPoints: tolerances,
      // Searches the same markers that the drawings were given, so the toast speaks the language
      // of this object.
      onTol(id) {
        const point = tolerances.find((one) => one.id === id);
        if (point) showToast(point.label);
      },
    };
  }, [model, language, focus, filter, showMarks, highlight]);
}
