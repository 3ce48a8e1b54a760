// The template that is wrapped round the main pipe, with its hole.
import { bboxOf, newVec } from '#model/geometry/geometry.ts';
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import { holeDevelopment } from '#model/joints/branch/patterns.ts';
import type { Language } from '#model/language.ts';
import { type Point, type SheetPrimitive, textAt, textBox } from './sheet.ts';
import { STR } from './sheetTexts.ts';

export interface HoleTemplate {
  prims: SheetPrimitive[];
  width: number;
  height: number;
}

/** With its heading at (x0, y0). */
export function holeTemplate(p: BranchParams, [x0, y0]: Point, lang: Language): HoleTemplate {
  const outline = holeDevelopment(p);
  // By the pipe's top line and the cross-section in which the axes meet, the template is laid on the pipe. The hole of an
  // oblique or offset branch may lie beside them.
  const { minX, minY, maxX, maxY } = bboxOf([...outline, newVec(0, 0)]);
  const frame = { x: x0, y: y0 + 5, wd: maxX - minX + 20, ht: maxY - minY + 10 };
  const [hx, hy] = [frame.x + 10 - minX, frame.y + 5 - minY];
  const right = frame.x + frame.wd;
  const name = textAt(right + 2, hy + 1, 2.4, STR.holeAxis[lang], { color: '#555' });
  const axis = { k: 'line', w: 0.15, dash: [4, 1, 1, 1], color: '#555' } as const;
  return {
    prims: [
      textAt(x0, y0 + 2, 3.2, STR.hole[lang], { bold: true }),
      { k: 'rect', ...frame, w: 0.2, color: '#888' },
      { k: 'poly', pts: outline.map(({ x, y }): Point => [hx + x, hy + y]), w: 0.5, closed: true },
      { ...axis, a: [frame.x, hy], b: [right, hy] },
      { ...axis, a: [hx, frame.y], b: [hx, frame.y + frame.ht] },
      name,
    ],
    width: textBox(name).maxX - x0,
    height: frame.ht + 16,
  };
}
