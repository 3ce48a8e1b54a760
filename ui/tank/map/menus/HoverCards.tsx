/*
 * Picks the card for the hovered seam, plate or mark and hangs it on the anchor kept in the map
 * state. That state holds only a kind and a key; the thing itself is looked up in the current
 * model.
 */
import type { ReactNode } from 'react';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import { HoverCard } from '#ui/kit/surfaces/HoverCard.tsx';
import { MarkCard } from '../../cards/MarkCard.tsx';
import { PlateCard } from '../../cards/PlateCard.tsx';
import { SeamCard } from '../../cards/SeamCard.tsx';
import { markOf, seamOf } from '../state/lookups.ts';
import { type Hovered, useTankMap } from '../state/mapState.ts';
import { clashingKeys } from '../state/tankFigures.ts';
import { useWelderInfo } from '../state/welderInfo.ts';
import type { MapOverlaysProps } from './MapOverlays.tsx';

/** Sums up what the pointer or the keyboard's focus rests on. */
export function HoverCards({ view, model, welders, issues }: Omit<MapOverlaysProps, 'WeldDrawer'>) {
  const hover = useTankMap((state) => state.hover);
  // Called even when nothing is hovered, because hooks must run in the same order on every render.
  const info = useWelderInfo(view, welders, issues);
  // A key that the model does not hold yields undefined, and then no card is drawn.
  const card = hover && cardOf(hover);
  return card && <HoverCard anchor={hover.anchor}>{card}</HoverCard>;

  function cardOf({ kind, key, anchor }: Hovered): ReactNode {
    if (kind === 'seam') {
      const seam = seamOf(model, key);
      const isClash = clashingKeys(model.layout).has(key);
      return (
        seam && (
          <SeamCard
            {...{ project: view, model, seam, isClash }}
            welders={info}
            compact={anchor.lod === 0}
            in3d={anchor.in3d}
          />
        )
      );
    }
    if (kind === 'plate') {
      const plate = plateByKey(model.layout).get(key);
      return plate && <PlateCard {...{ model, plate }} />;
    }
    // Whatever is neither a seam nor a plate is looked up as a mark.
    const mark = markOf(model, key);
    return mark && <MarkCard {...{ model, mark }} />;
  }
}
