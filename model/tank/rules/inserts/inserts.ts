// What openings on seams, and plates that are let into the shell, bring to a tank of any standard.
import { shellOpenings } from '../../checks/openingSites.ts';
import { citeApi650, cites } from '../../marks/clauses.ts';
import type { RuleModule } from '../ruleContext.ts';
import { insertPlate } from './insertPlates.ts';
import { openingOnSeams } from './openingsOnSeams.ts';

/**
 * Openings come first, then plates. An opening that was not accepted on its seam brings nothing.
 */
export const inserts: RuleModule = (context) => {
  const { t, layout, active, add } = context;
  for (const site of shellOpenings(t, layout.courses, layout.seams))
    if (site.o.onSeamAccepted) openingOnSeams(context, site);

  // Seams that are no patch sides, or are inactive, gather under undefined, where no patch looks
  // them up.
  const sides = Map.groupBy(layout.seams, ({ kind, key, patch }) =>
    kind === 'P' && active.has(key) ? patch : undefined,
  );
  const visual = t.api653?.enabled
    ? cites.api653('12.1.1.5', 93, 'yeni kaynak tam boy görsel muayene')
    : citeApi650('vtButt', 'alın kaynağı görsel muayene %100');
  for (const patch of t.patches ?? []) {
    // A patch without active sides gets no marks. Patches of any kind have their sides examined
    // visually; radiographs are for inserts.
    const own = sides.get(patch.id) ?? [];
    for (const side of own) add(side, `auto:p:${side.key}:VT`, 'VT', 'full', 'vt', visual);
    if (patch.kind === 'insert') insertPlate(context, patch, own);
  }
};
