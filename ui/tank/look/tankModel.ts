// The rule model, as the screens of a tank take it. It is kept as long as the project stays what it is.
import { useMemo } from 'react';
import { type TankRuleModel, tankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { ProjectView } from '#model/weldlog/tankViews.ts';

/** The model of the tank that the view shows; null without one. */
export const computeTankModel = (view: ProjectView): TankRuleModel | null => tankRuleModel(view) ?? null;

export const useTankModel = (view: ProjectView): TankRuleModel | null => useMemo(() => computeTankModel(view), [view]);
