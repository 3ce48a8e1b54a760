// What is selected is drawn once more in the colour of the selection.
import { resolveDimension } from '../../../model/drawing/dimension.ts';
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import { type DrawingObject, isAnnotation, isPart } from '../../../model/drawing/objects.ts';
import { worldPolygon } from '../../../model/drawing/outline.ts';
import { element } from '../../../model/markup.ts';
import { AnnotationShape } from '../scene/annotation.ts';
import { DimensionShape } from '../scene/dimension.ts';
import { pointList } from '../scene/svg.ts';
import type { Theme } from '../scene/theme.ts';
import styles from './Stage.module.css';

/** Of a part only its outline. Empty for an object that has no place in the drawing. */
export function markSvg(doc: DrawingDocument, object: DrawingObject, theme: Theme): string {
  const { selection } = theme;
  try {
    if (isPart(object))
      return element('polygon', { class: styles.outline, points: pointList(worldPolygon(object)), stroke: selection });
    if (isAnnotation(object)) return AnnotationShape(doc, object, theme, selection);
    const drawing = resolveDimension(doc, object);
    return drawing ? DimensionShape(drawing, theme, selection) : '';
  } catch {
    return ''; // spoilt by a damaged file, and not in the picture either
  }
}
