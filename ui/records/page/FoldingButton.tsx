import type { LucideIcon } from 'lucide-react';
import { Button } from '#ui/kit/actions/Button.tsx';
import type { PressProps } from '#ui/kit/actions/Press.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useMedia } from '#ui/kit/tables/useMedia.ts';

interface FoldingButtonProps extends PressProps {
  icon: LucideIcon;
  label: string;
  /** What of the label stays beside the icon. */
  short?: string;
  /** Says more than the label. */
  tip?: string;
  /** Where the window is no wider, in px, its words make room. */
  below?: number;
  kind?: 'default' | 'quiet' | 'danger';
  size?: 32 | 28;
  busy?: boolean;
}

/** A button of second rank in a crowded row: name and tooltip stay when its words make room. */
export function FoldingButton({ label, short, tip, below = 1180, reason, ...rest }: FoldingButtonProps) {
  const isFolded = useMedia(`(width <= ${below}px)`);
  return (
    <Button
      data-folded={(isFolded && !short) || undefined}
      reason={reason}
      aria-label={label}
      {...tooltip(reason ?? tip ?? (isFolded ? label : undefined))}
      {...rest}
    >
      {isFolded ? short : label}
    </Button>
  );
}
