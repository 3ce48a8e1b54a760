// For measurements of the canvas: its floor is a page that has nothing but the same shapes, and moves them as directly as
// the browser allows.
import { parseDocument } from '../../model/drawing/parseDocument.ts';
import { useStore } from '../editor/store.ts';

export const openText = (text: string): void => useStore.getState().loadDocument(parseDocument(text), null);

/** Puts a copy of the drawn picture in the place of the whole page. */
export function showBarePicture() {
  const picture = document.querySelector('.canvas svg')?.parentElement?.cloneNode(true);
  const root = picture instanceof HTMLElement ? picture.querySelector('svg') : null;
  if (!(picture instanceof HTMLElement) || !root) throw new Error('There is no picture.');
  const sheet = document.createElement('div');
  sheet.style.cssText = 'position: fixed; inset: 0; user-select: none';
  document.body.replaceChildren(picture, sheet);

  const { transform } = picture.style;
  const markup = root.innerHTML;
  let held: Element[] = [];
  let [zoom, steps] = [1, 0];
  const move = (x: number, y: number) => {
    for (const shape of held) shape.setAttribute('transform', `translate(${x} ${y})`);
  };
  sheet.addEventListener('pointermove', ({ buttons, clientX, clientY }) => {
    if (buttons === 4) picture.style.transform = `translate(${clientX}px, ${clientY}px) ${transform}`;
    if (buttons === 1) move(clientX / 10, clientY / 10);
  });
  sheet.addEventListener('wheel', ({ deltaY }) => {
    zoom *= Math.exp(-deltaY / 700);
    picture.style.transform = `${transform} scale(${zoom})`;
  });
  const step = (by: number) => () => {
    steps += by;
    move(5 * steps, 0);
  };
  return {
    open: () => {
      root.innerHTML = markup;
    },
    /** These shapes are moved from now on. */
    hold: (ids: readonly string[]) => {
      held = ids.flatMap((id) => root.querySelector(`[data-id="${id}"]`) ?? []);
    },
    edit: step(1),
    undo: step(-1),
    redo: step(1),
  };
}
