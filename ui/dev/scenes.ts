// Drawings on the page without the editor around them, for tests and measurements.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { History } from '#model/drawing/history.ts';
import { isPart, type ViewNumber } from '#model/drawing/objects.ts';
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { moveObjects } from '#model/edit/move.ts';
import { SceneDefs } from '#ui/drawing/scene/definitions.ts';
import { LiveScene } from '#ui/drawing/scene/LiveScene.ts';
import { themeOf } from '#ui/drawing/scene/theme.ts';
import { costs } from './costs.ts';

const theme = themeOf('default');

/** A stage as the canvas has one, in place of the whole page. The answer lays one more plane for objects on it. */
function newStage(): () => SVGGElement {
  const size = 'width: 14000px; height: 12000px';
  document.body.innerHTML = `<div style="position: fixed; inset: 0; overflow: hidden">
    <div id="stage" style="contain: strict; will-change: transform; ${size}">
      <svg style="position: absolute; ${size}" viewBox="-60 -60 1867 1600">${SceneDefs('main', theme)}</svg>
    </div></div>`;
  const stage = document.querySelector('#stage') as Element;
  return () => {
    const plane = stage.firstElementChild?.cloneNode() as Element;
    stage.append(plane);
    return plane.appendChild(document.createElementNS('http://www.w3.org/2000/svg', 'g'));
  };
}

/** A picture of its own: draws whatever it is given into the same scene, and answers what it has drawn by then. */
export function newPicture() {
  const planes: Element[] = [];
  const newPlane = newStage();
  const scene = new LiveScene(() => planes[planes.push(newPlane()) - 1] as Element, 'main');
  return (doc: DrawingDocument, view: ViewNumber): Element => {
    scene.draw(doc, view, themeOf(doc.settings.style));
    const all = document.createElement('div');
    all.append(...planes.flatMap((plane) => [...(plane.cloneNode(true) as Element).children]));
    return all;
  };
}

/**
 * Opening a drawing, moving one part and back, moving fifty and back: by the scene, and in a page that has nothing but
 * the same shapes.
 */
export async function measureScene(text: string): Promise<{ scene: number[]; bare: number[] }> {
  const history = new History(parseDocument(text));
  const ids = history.present.objects.filter(isPart).map(({ id }) => id);
  const live = new LiveScene(newStage(), 'main');
  const draw = () => live.draw(history.present, 1, theme);
  const move = (count: number) => () => {
    history.exec('', (doc) => moveObjects(doc, new Set(ids.slice(0, count)), 5, 0));
    draw();
  };
  const undo = () => {
    history.undo();
    draw();
  };
  const scene = await costs([draw, move(1), undo, move(50), undo]);

  const markup = [...document.querySelectorAll('#stage svg:not(:first-child) > g')]
    .map(({ innerHTML }) => innerHTML)
    .join('');
  const bareRoot = newStage()();
  const shift = (count: number, by: number) => () => {
    for (const shape of [...bareRoot.children].slice(0, count)) shape.setAttribute('transform', `translate(${by})`);
  };
  const open = () => {
    bareRoot.innerHTML = markup;
  };
  return { scene, bare: await costs([open, shift(1, 5), shift(1, 0), shift(50, 5), shift(50, 0)]) };
}
