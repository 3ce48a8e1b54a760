import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { type DrawingContent, drawingContent } from './drawingContent.ts';
import { type PageLayout, type PageRequest, pageLayout } from './paper.ts';

interface PlacedDrawing {
  layout: PageLayout;
  content: DrawingContent;
}

/** The shown view on its sheet. Null when it shows nothing. */
export function placeDrawing(
  doc: DrawingDocument,
  view: ViewNumber,
  request: Omit<PageRequest, 'drawW' | 'drawH'>,
): PlacedDrawing | null {
  const place = (smaller?: number): PlacedDrawing | null => {
    let scale = request.scale === 'fit' ? Number.POSITIVE_INFINITY : request.scale;
    for (;;) {
      const content = drawingContent(doc, view, scale, smaller);
      if (!content) return null;
      const size = { drawW: content.w, drawH: content.h };
      const fitted = pageLayout({ ...request, ...size }).scale;
      if (fitted >= scale) return { layout: pageLayout({ ...request, scale, ...size }), content };
      // The smaller the scale, the more room the texts take beside the parts: this one may still be too large for them.
      scale = fitted;
    }
  };
  const placed = place();
  // A text may be too long for any sheet. Then it shrinks with the parts.
  return placed && request.scale === 'fit' && !placed.layout.fits ? place(1) : placed;
}
