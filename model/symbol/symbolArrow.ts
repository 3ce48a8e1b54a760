// The arrow of a weld symbol, and what stands at its junction with the reference line.
import { add, degToRad, mul, newVec, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import { linePath } from '#model/geometry/svgPath.ts';
import type { SymbolSheet } from './symbolItems.ts';
import type { SymbolSetting } from './symbolSetting.ts';
import type { WeldSymbol } from './weldSymbol.ts';

const HEAD_LENGTH = 3;
const HEAD_HALF_WIDTH = HEAD_LENGTH * Math.tan(degToRad(15));
const RING_RADIUS = 1.8;

export interface Arrow {
  /** On the reference line. */
  junction: Vec;
  tip: Vec;
  /** From the junction to the tip, of length 1. */
  direction: Vec;
}

export function arrowOf(referenceLength: number, setting: SymbolSetting): Arrow {
  const angle = degToRad(setting.arrowAngle);
  const direction = newVec(setting.arrowLeft ? -Math.cos(angle) : Math.cos(angle), Math.sin(angle));
  const junction = newVec(setting.arrowLeft ? 0 : referenceLength, 0);
  return { junction, tip: add(junction, mul(direction, setting.arrowLength)), direction };
}

export function drawArrow(
  sheet: SymbolSheet,
  { junction, tip, direction }: Arrow,
  modifiers: WeldSymbol['modifiers'],
  setting: SymbolSetting,
): void {
  sheet.line('arrow', junction, tip);
  const back = add(tip, mul(direction, -HEAD_LENGTH));
  const across = mul(perp(direction), HEAD_HALF_WIDTH);
  sheet.path('arrowhead', `${linePath([tip, add(back, across), sub(back, across)])} Z`, true);

  if (modifiers?.allAround) sheet.circle('all-around', junction, RING_RADIUS);
  if (modifiers?.field) {
    const foot = newVec(junction.x, modifiers.allAround ? -RING_RADIUS : 0);
    const top = add(foot, newVec(0, -5));
    sheet.line('field', foot, top);
    const flag = [top, add(top, newVec(setting.arrowLeft ? 3.5 : -3.5, 1.5)), add(top, newVec(0, 3))];
    sheet.path('field', `${linePath(flag, String)} Z`, true);
  }
}
