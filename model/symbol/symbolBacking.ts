// The backing or spacer drawn at the middle of a weld symbol.
import { newVec } from '#model/geometry/geometry.ts';
import { linePath } from '#model/geometry/svgPath.ts';
import { capHeight, type SymbolSheet } from './symbolItems.ts';
import type { SymbolSetting } from './symbolSetting.ts';
import type { SidePlace } from './symbolSide.ts';
import type { WeldSymbol } from './weldSymbol.ts';

/** How far a spacer reaches above and below the line. */
const SPACER = 1.2;
const letterSize = ({ fontSize }: SymbolSetting) => 0.75 * fontSize;
const backingHeight = (setting: SymbolSetting) => Math.max(2.6, capHeight(letterSize(setting)) + 1.2);

/** How much of its own side of the line it takes: a weld on that side stands beyond it. */
export function backingRoom(backing: WeldSymbol['backing'], setting: SymbolSetting): number {
  if (backing?.kind === 'spacer') return SPACER;
  return backing?.kind === 'backing' ? backingHeight(setting) : 0;
}

export function drawBacking(
  sheet: SymbolSheet,
  backing: WeldSymbol['backing'],
  centerX: number,
  { dir, base }: SidePlace,
  setting: SymbolSetting,
): void {
  const box = (top: number, bottom: number) => {
    const [left, right] = [centerX - 0.45 * setting.symbolSize, centerX + 0.45 * setting.symbolSize];
    const corners = [newVec(left, top), newVec(right, top), newVec(right, bottom), newVec(left, bottom)];
    sheet.path('backing', `${linePath(corners)} Z`);
  };
  if (backing?.kind === 'spacer') box(-SPACER, SPACER);
  if (backing?.kind !== 'backing') return;
  const fontSize = letterSize(setting);
  const height = backingHeight(setting);
  box(base, base + dir * height);
  const removed = setting.isIso ? 'MR' : 'R';
  const baseline = base + (dir * height) / 2 + capHeight(fontSize) / 2;
  sheet.text('backing', backing.removed ? removed : 'M', centerX, baseline, 'middle', fontSize);
}
