import type { DrawingDocument } from '#model/drawing/document.ts';
import { withNumber, withNumberInWords } from '#model/writtenNames.ts';
import { followNames } from '#ui/records/followNames.ts';
import type { FormTerms } from './fields/formTerms.ts';

/**
 * Gives the procedure another number. What names it in the drawing follows in the same step; the records of the site follow
 * when the user wishes.
 */
export function correctNumber({ edit }: FormTerms, label: string, from: string, to: string): void {
  const others = followNames('wps', from, to);
  const isChanged = edit(label, (draft) => renumber(draft, from, to), { link: others.link });
  if (isChanged) void others.ask();
}

function renumber({ wps, pqr, meta, objects }: DrawingDocument, from: string, to: string): void {
  wps.header.number = to;
  if (from === '' || to === '') return;
  meta.title = withNumberInWords(meta.title, from, to);
  for (const object of objects) {
    const tail = object.type === 'weld' ? object.symbol.tail : undefined;
    if (tail?.wpsRef) tail.wpsRef = withNumber(tail.wpsRef, from, to);
  }
  // A record with its verdict names the procedure by which the coupon was welded.
  if (pqr?.result === null) pqr.wpsRef = withNumber(pqr.wpsRef, from, to);
}
