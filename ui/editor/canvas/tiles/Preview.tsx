import { createDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { bboxOf, inflate, newVec, unionBBox } from '#model/geometry/geometry.ts';
import { oncePerSources } from '#model/perRecord.ts';
import { SceneDefs } from '#ui/drawing/scene/definitions.ts';
import { Scene2 } from '#ui/drawing/scene/scene.ts';
import { THEMES } from '#ui/drawing/scene/theme.ts';

interface PreviewProps {
  /** A frozen object or list is drawn once, however often it is shown. */
  objects: DrawingObject | readonly DrawingObject[];
  /** In pixels; the height is the same unless it is given. */
  size?: number;
  height?: number;
}

/** A small picture of objects, as the first view shows them. */
export function Preview({ objects, size = 64, height = size }: PreviewProps) {
  const { viewBox, markup } = picture(objects, [size, height], () => draw(objects, size, height));
  return (
    <svg
      aria-hidden
      width={size}
      height={height}
      viewBox={viewBox}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the scene escapes every text of the drawing
      dangerouslySetInnerHTML={{ __html: markup }}
    />
  );
}

interface Picture {
  viewBox: string;
  markup: string;
}
const picture = oncePerSources<DrawingObject | readonly DrawingObject[], Picture>();

const PAPER = createDocument();
const NOTHING = bboxOf([newVec(-5, -5), newVec(5, 5)]);

function draw(given: DrawingObject | readonly DrawingObject[], width: number, height: number): Picture {
  const objects = Array.isArray(given) ? [...given] : [given as DrawingObject];
  const boxes = objects
    .filter(isPart)
    .map(partBBox)
    .filter(({ minX, maxX }) => minX <= maxX);
  const content = boxes.length > 0 ? boxes.reduce(unionBBox) : NOTHING;
  const side = Math.max(content.maxX - content.minX, content.maxY - content.minY);
  const { minX, minY, maxX, maxY } = inflate(content, 0.12 * side + 1.5);
  const [w, h] = [maxX - minX, maxY - minY];
  // Lines of nearly a pixel: in the drawing's own width they would be too pale to see.
  const theme = { ...THEMES.default, lineW: 0.8 * Math.max(w / width, h / height) };
  const prefix = `pv-${objects[0]?.id ?? 'empty'}`;
  const doc = { ...PAPER, objects };
  return { viewBox: `${minX} ${minY} ${w} ${h}`, markup: SceneDefs(prefix, theme) + Scene2(doc, 1, prefix, theme) };
}
