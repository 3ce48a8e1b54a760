// The tail of a weld symbol: process, procedure, quality and whatever else is written at the end of the line.
import { degToRad, newVec } from '#model/geometry/geometry.ts';
import { textOf } from '#model/read.ts';
import type { SymbolSheet } from './symbolItems.ts';
import { ndtInTail, textsOf } from './symbolNdt.ts';
import { type SymbolSetting, TEXT_GAP } from './symbolSetting.ts';
import type { WeldSymbol } from './weldSymbol.ts';
import { mapProcess } from './weldTypeMaps.ts';

const FORK_ANGLE = degToRad(40);
const LINE_PITCH = 1.25;

/** ISO writes everything in one line, the others one line for each piece. */
function tailLines({ tail, ndt, backing }: WeldSymbol, setting: SymbolSetting): string[] {
  const isGiven = (piece: string) => piece !== '';
  const pieces = [
    mapProcess(textOf(tail?.process), setting.standard),
    textOf(tail?.wpsRef),
    textOf(tail?.exc),
    ndtInTail(ndt, setting),
    textOf(backing?.material),
  ].filter(isGiven);
  const further = textsOf(tail?.text);
  if (!setting.isIso) return [...pieces, ...further];
  return [[...pieces, ...further].filter(isGiven).join('/')].filter(isGiven);
}

export function drawTail(sheet: SymbolSheet, symbol: WeldSymbol, referenceLength: number, setting: SymbolSetting) {
  const lines = tailLines(symbol, setting);
  if (lines.length === 0) return;
  const outwards = setting.arrowLeft ? 1 : -1;
  const start = newVec(setting.arrowLeft ? referenceLength : 0, 0);
  const endX = start.x + outwards * setting.tailArm * Math.cos(FORK_ANGLE);
  const spread = setting.tailArm * Math.sin(FORK_ANGLE);
  sheet.line('tail', start, newVec(endX, -spread));
  sheet.line('tail', start, newVec(endX, spread));

  const pitch = LINE_PITCH * setting.fontSize;
  for (const [i, line] of lines.entries()) {
    const y = (i - (lines.length - 1) / 2) * pitch + setting.capHeight / 2;
    sheet.text('tail-text', line, endX + outwards * TEXT_GAP, y, setting.arrowLeft ? 'start' : 'end');
  }
}
