import { CircleAlert, CircleCheck, CircleMinus, Info, type LucideIcon, TriangleAlert } from 'lucide-react';

/**
 * What a colour says. A text, an icon or a shape has to say the same. `tone.module.css` has a class of each name that
 * sets the colours: `--tone` fills, `--tone-ink` writes, `--tone-tint` and `--tone-wash` lie under text, `--tone-line`
 * is an edge.
 */
export type Tone = 'ok' | 'wait' | 'bad' | 'off' | 'info';

export const toneIcon: Record<Tone, LucideIcon> = {
  ok: CircleCheck,
  wait: TriangleAlert,
  bad: CircleAlert,
  off: CircleMinus,
  info: Info,
};
