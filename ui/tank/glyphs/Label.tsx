/*
 * Turns a list of writings into SVG texts and seam badges, placed in px. `Writings` tells the two
 * apart by the key an entry carries and spreads its fields into the memoised component. An entry
 * rebuilt with equal values is therefore not drawn anew.
 */
import { memo } from 'react';
import { Badge, RepairBadge } from '../look/Badge.tsx';
import { BADGE_COLOR } from '../look/seamLook.ts';
import { tenth } from './scale.ts';
import type { LabelProps, SeamBadgesProps, Writing } from './writing.ts';

export const Label = memo(function Label(props: LabelProps) {
  // `labelBox` in legible.ts assumes the same default size and anchor; if they differ, texts are
  // measured elsewhere than they stand.
  const { x, y, text, size = 10, weight = 600, color = '#2b333c', anchor = 'middle', halo = true } = props;
  return (
    <text
      x={tenth(x)}
      y={tenth(y)}
      fontSize={size}
      fontWeight={weight}
      fill={color}
      textAnchor={anchor}
      {...(halo && { stroke: '#fff', strokeWidth: 3, strokeLinejoin: 'round', paintOrder: 'stroke' })}
    >
      {text}
    </text>
  );
});

export const SeamBadges = memo(function SeamBadges({ x, y, repaired, approval, isSmall }: SeamBadgesProps) {
  // One dot stands for both, and a repair takes precedence in its colour.
  if (isSmall)
    return (
      <circle
        cx={x}
        cy={y}
        r={3}
        fill={BADGE_COLOR[repaired ? 'repaired' : 'approval']}
        stroke="#fff"
        strokeWidth={0.8}
      />
    );
  // Beside a repair the approval moves 20 px to the right, the width `legible` reserves for the
  // pair.
  return (
    <>
      {repaired && <RepairBadge x={x} y={y} />}
      {approval && <Badge x={repaired ? x + 20 : x} y={y} text={approval} color={BADGE_COLOR.approval} />}
    </>
  );
});

export const Writings = ({ of }: { of: readonly Writing[] }) =>
  of.map((writing) =>
    'label' in writing ? (
      <Label key={writing.id} {...writing.label} />
    ) : (
      <SeamBadges key={writing.id} {...writing.badges} />
    ),
  );
