// Nozzles, manholes and small patches on the sheet: each bears its tag beside it.
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { Circle, TankDrawing } from '#model/tank/plates/tankLayout.ts';
import type { SheetBox } from '#model/tank/sheet/sheetLayout.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import { placeTag } from './labelPlaces.ts';
import { mm, Writing } from './Writing.tsx';

interface Named {
  id: string;
  tag: string;
}

/** The openings that can be drawn, each by the weld with that number, or else by its first one. */
export function openingsOn(
  { t, layout }: TankRuleModel,
  zone: TankDrawing,
  weld: number,
): (Named & { circle: Circle })[] {
  const welds = Map.groupBy(layout.seams, ({ opening }) => opening);
  return t.openings.flatMap(({ id, tag, zone: own }) => {
    const circles = own === zone ? (welds.get(id) ?? []).filter(({ circle }) => circle) : [];
    const { circle } = circles.find(({ seq }) => seq === weld) ?? circles[0] ?? {};
    return circle ? [{ id, tag, circle }] : [];
  });
}

/** On paper, with a circle around it. */
export interface Tagged extends Named {
  x: number;
  y: number;
  r: number;
  color?: string;
}

export const boxAround = ({ x, y, r }: Tagged): SheetBox => ({ x: x - r, y: y - r, w: 2 * r, h: 2 * r });

const SIZE = 2.2;
/** In mm, between a tag and what stands beside it. */
const APART = 0.4;

/** The tags keep clear of the given things, and of each other. */
export function Tags({ of, things }: { of: readonly Tagged[]; things: readonly SheetBox[] }) {
  const taken = things.map(({ x, y, w, h }) => ({ x: x - APART, y, w: w + 2 * APART, h }));
  return of.map(({ id, tag, x, y, r, color }) => {
    const place = placeTag(x, y, r, tag, SIZE, taken);
    const { box, leader } = place;
    taken.push(box);
    const ground = { x: mm(box.x - 0.3), y: mm(box.y - 0.15), width: mm(box.w + 0.6), height: mm(box.h + 0.3) };
    return (
      <g key={id}>
        {leader && (
          <path
            d={`M${mm(leader.x1)} ${mm(leader.y1)}L${mm(leader.x2)} ${mm(leader.y2)}`}
            stroke={PAPER_INK.opening}
            strokeWidth={0.15}
          />
        )}
        <rect {...ground} fill="#fff" fillOpacity={0.85} />
        <Writing x={place.x} y={place.y} text={tag} size={SIZE} weight={700} {...(color && { color })} />
      </g>
    );
  });
}
