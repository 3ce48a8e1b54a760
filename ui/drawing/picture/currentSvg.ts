// What the editor shows of a drawing, as an SVG file of its own.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import type { BBox } from '#model/geometry/geometry.ts';
import { useProjection } from '../scene/projectionStore.ts';
import { type RenderedSvg, renderProjectionSvg, renderViewSvg } from './renderSvg.ts';

/** With some room around it, or exactly the region. Null when there is nothing to show. */
export const renderCurrentSvg = (
  doc: DrawingDocument,
  view: ViewNumber,
  transparent: boolean,
  region?: BBox,
): RenderedSvg | null => {
  const { kind, hidden } = useProjection.getState();
  if (kind === 'section') return renderViewSvg(doc, view, transparent, region);
  return renderProjectionSvg(doc, kind, hidden, transparent, region);
};
