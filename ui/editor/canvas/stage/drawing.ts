// Keeps the picture of one view on the page as the stores have it, outside React: an edit costs what it changes, however
// large the drawing is.
import type { DrawingDocument, DrawingView } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { gridStepMm } from '#model/drawing/settings.ts';
import { newVec } from '#model/geometry/geometry.ts';
import { element } from '#model/markup.ts';
import { SceneDefs } from '#ui/drawing/scene/definitions.ts';
import { LiveScene } from '#ui/drawing/scene/LiveScene.ts';
import { type Theme, themeOf } from '#ui/drawing/scene/theme.ts';
import { useStore } from '#ui/drawing/store.ts';
import styles from './CanvasStage.module.css';
import { CanvasStage } from './CanvasStage.ts';
import { shownDoc, useCanvas } from './canvasStore.ts';
import { Marks } from './Marks.ts';
import { MovePreview } from './MovePreview.ts';
import { StillFills } from './StillFills.ts';

/** Shows the view in the host element until the returned function is called. */
export function followDrawing(host: Element, view: ViewNumber): () => void {
  const stage = new CanvasStage(host);
  const [picture, above] = [stage.newPicture(), stage.newPicture()];
  const [defs, ground, selected] = [group(picture), group(picture), group(above)];
  stage.keepLines(ground, selected);
  const marks = new Marks(group(selected));
  const scene = new LiveScene(() => group(stage.newPlane(picture)), 'main');
  const preview = new MovePreview(new StillFills(defs), scene, marks);
  let drawn: { doc?: DrawingDocument; selection?: readonly string[]; theme?: Theme; frame?: DrawingView } = {};

  const draw = () => {
    const doc = shownDoc();
    const { selection } = useStore.getState();
    if (doc === drawn.doc && selection === drawn.selection) return;
    const [theme, frame] = [themeOf(doc.settings.style), doc.views[view]];
    if (theme !== drawn.theme) defs.innerHTML = SceneDefs('main', theme);
    if (frame !== drawn.frame) ground.innerHTML = groundSvg(frame);
    if (doc !== drawn.doc) scene.draw(doc, view, theme);
    marks.draw(doc, selection, view);
    drawn = { doc, selection, theme, frame };
  };
  const place = () => {
    const { viewport, doc } = useStore.getState();
    const { w, h } = useCanvas.getState();
    stage.place(viewport, newVec(w, h), gridStepMm(doc.settings));
  };
  const measureAgain = () => {
    drawn = {};
    draw();
  };

  draw();
  place();
  const stops = [
    useStore.subscribe((now, before) => {
      if (now.doc !== before.doc) preview.end(); // it would bring back what the edit has changed
      draw();
      if (now.viewport !== before.viewport || now.doc.settings !== before.doc.settings) place();
    }),
    useCanvas.subscribe(({ w, h, drag }, before) => {
      if (w !== before.w || h !== before.h) place();
      if (drag === before.drag) return;
      if (drag?.kind === 'move') preview.show(drag.plan, drag.by);
      else preview.end();
      draw();
    }),
  ];
  document.fonts.addEventListener('loadingdone', measureAgain);
  return () => {
    for (const stop of stops) stop();
    document.fonts.removeEventListener('loadingdone', measureAgain);
    stage.remove();
  };
}

function group(parent: Element): SVGGElement {
  const own = document.createElementNS('http://www.w3.org/2000/svg', 'g');
  parent.append(own);
  return own;
}

/** The origin's cross and the frame of the view, centred on it. */
function groundSvg({ w, h }: DrawingView): string {
  const frame = { class: styles.frame, x: -w / 2, y: -h / 2, width: w, height: h };
  return element('path', { class: styles.cross, d: 'M-5 0H5M0-5V5' }) + element('rect', frame);
}
