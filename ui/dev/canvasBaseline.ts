// For measurements of the canvas: its baseline is a page that has nothing but the same shapes, and changes them as directly
// as the browser allows.
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { useStore } from '#ui/drawing/store.ts';

export const openText = (text: string): void => useStore.getState().loadDocument(parseDocument(text), null);

/** One undoable step. */
export const shiftPart = (id: string): void =>
  useStore.getState().exec('', ({ objects }) => {
    const part = objects.find((object) => object.id === id);
    if (part && 'x' in part) part.x += 5;
  });

/** Puts a copy of the drawn picture in the place of the whole page. Its steps are those of moving the part. */
export function showBarePicture(part: string) {
  const drawn = document.querySelector('.canvas svg')?.parentElement;
  if (!drawn) throw new Error('There is no picture.');
  const [picture, root] = inOneSvg(drawn);
  shiftPart(part);
  const changes = differences(root, inOneSvg(drawn)[1]);
  const sheet = document.createElement('div');
  sheet.style.cssText = 'position: fixed; inset: 0; user-select: none';
  document.body.replaceChildren(picture, sheet);

  const { transform } = picture.style;
  const markup = root.innerHTML;
  let [held, shapes]: [Element[], Element[]] = [[], []];
  let zoom = 1;
  sheet.addEventListener('pointermove', ({ buttons, clientX: x, clientY: y }) => {
    if (buttons === 4) picture.style.transform = `translate(${x}px, ${y}px) ${transform}`;
    if (buttons === 1) for (const shape of held) shape.setAttribute('transform', `translate(${x / 10} ${y / 10})`);
  });
  sheet.addEventListener('wheel', ({ deltaY }) => {
    zoom *= Math.exp(-deltaY / 700);
    picture.style.transform = `${transform} scale(${zoom})`;
  });
  let isBefore = true;
  const step = () => {
    isBefore = !isBefore;
    for (const { at, name, before, after } of changes) shapes[at]?.setAttribute(name, isBefore ? before : after);
  };
  return {
    clear: () => root.replaceChildren(),
    open: () => {
      root.innerHTML = markup;
    },
    /** These shapes follow the pointer from now on. */
    hold: (ids: readonly string[]) => {
      held = ids.flatMap((id) => root.querySelector(`[data-id="${id}"]`) ?? []);
      shapes = [...root.querySelectorAll('*')];
    },
    undo: step,
    redo: step,
  };
}

/** A copy of the picture in a single SVG. */
function inOneSvg(drawn: Element): [picture: HTMLElement, root: Element] {
  const picture = drawn.cloneNode(true) as HTMLElement;
  const [root, ...planes] = picture.children;
  if (!root) throw new Error('The picture is empty.');
  for (const plane of planes) {
    root.append(...plane.children);
    plane.remove();
  }
  return [picture, root];
}

/** What to write so that the first picture looks as the second, which is built alike. */
function differences(first: Element, second: Element) {
  const others = second.querySelectorAll('*');
  return [...first.querySelectorAll('*')].flatMap((element, at) =>
    element.getAttributeNames().flatMap((name) => {
      const [before, after] = [element.getAttribute(name) ?? '', others[at]?.getAttribute(name) ?? ''];
      return before === after ? [] : [{ at, name, before, after }];
    }),
  );
}
