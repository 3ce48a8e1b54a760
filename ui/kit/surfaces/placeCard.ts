// Where a hover card stands: beside or below the point it is about, and always whole in the window.

/** In px of the window. */
export interface HoverAnchor {
  x: number;
  y: number;
  side: 'right' | 'below';
}

interface Size {
  width: number;
  height: number;
}

const AWAY = 18;
const EDGE = 8;

export function placeCard({ x, y, side }: HoverAnchor, card: Size, within: Size): { left: number; top: number } {
  const lastLeft = within.width - card.width - EDGE;
  const lastTop = within.height - card.height - EDGE;
  if (side === 'right') {
    const left = x + AWAY > lastLeft ? x - AWAY - card.width : x + AWAY;
    return { left, top: Math.min(lastTop, Math.max(EDGE, y - 40)) };
  }
  const top = y + AWAY > lastTop ? y - AWAY - card.height : y + AWAY;
  return { left: Math.min(lastLeft, Math.max(EDGE, x - card.width / 2)), top: Math.max(EDGE, top) };
}
