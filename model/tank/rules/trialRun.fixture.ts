// For tests: the marks that a part of the rules asks for on a tank all of whose seams are in fit-up.
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { buildLayout } from '../layout/buildLayout.ts';
import { resolveLinks } from '../links/resolveLinks.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';
import type { RuleModule } from './ruleContext.ts';
import { ruleRun } from './ruleRun.ts';

/** The welds by the codes of their seams. The tank may be given as it could be stored. */
export function trialRun(
  rules: RuleModule,
  tank: object,
  welds: Readonly<Record<string, Partial<WeldRecord>>> = {},
  isActive: (seam: string) => boolean = () => true,
) {
  const t = normalizeTank({ ...defaultTank({ courses: [trialCourse({})] }), ...tank }) as TankDefinition;
  const layout = buildLayout(t);
  const all = Object.entries(welds).map(([weldNo, weld]) =>
    newWeld({ id: weldNo, weldNo, date: '2025-01-01', ...weld }),
  );
  const active = new Set(layout.seams.map(({ key }) => key).filter(isActive));
  const links = resolveLinks(t, layout, all);
  const { context, drafts } = ruleRun({ t, layout, links, active });
  rules(context);
  return { context, links, drafts, pending: context.pending, layout };
}

/** Eight plates and no closure plate. */
export const trialCourse = (over: object) => ({
  ...{ height: 2400, thickness: 12, plateLength: 10000, plateCount: 8, closureLength: 0, startOffset: 0 },
  closure: 'closed' as const,
  ...over,
});

/** The key of each mark, with its method and place where it is a spot; those whose key holds the text. */
export const spotsOf = (drafts: readonly DraftMark[], part = ''): string[] =>
  drafts
    .filter(({ extent, key }) => extent === 'spot' && key.includes(part))
    .map(({ key, seam, method, pos }) => `${key} ${method} ${seam} ${pos}`);
export const wholesOf = (drafts: readonly DraftMark[], seam: string): string[] =>
  drafts
    .filter((mark) => mark.extent === 'full' && mark.seam === seam)
    .map(({ key, method, source }) => `${key} ${method} ${source.clause}`);
