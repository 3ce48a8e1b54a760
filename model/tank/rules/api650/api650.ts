// What API 650 asks for on a tank that is built to it.
import type { SeamKind } from '../../plates/tankLayout.ts';
import { candidates, isNewWeld } from '../places.ts';
import type { RuleModule } from '../ruleContext.ts';
import { annularRules, fullExaminations } from './examinations.ts';
import { horizontalRules } from './horizontals.ts';
import { verticalRules } from './verticals.ts';

export const api650: RuleModule = (context) => {
  const seams = candidates(context);
  const ofKind = (wanted: SeamKind) => seams.filter(({ kind }) => kind === wanted);
  verticalRules(context, ofKind('V'));
  horizontalRules(context, ofKind('H'));
  // Taken from the layout rather than from the candidates, because inactive seams must still count
  // when the share of the ring is worked out.
  const ring = context.layout.seams.filter(({ kind }) => kind === 'A');
  // On an existing tank the old radial seams leave the ring first, so the share is that of the new
  // welds alone.
  annularRules(context, context.t.api653?.enabled ? ring.filter((seam) => isNewWeld(context, seam)) : ring);
  for (const seam of seams) fullExaminations(context, seam);
};
