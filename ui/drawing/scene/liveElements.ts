// Scene markup as elements of the page. What moves there must be cheap for the browser: to replace an element costs it a
// look at the whole picture, and so does every transform in it, for each frame in which anything changes.

/** The elements that the markup describes, in an element of their own. */
export function newElements(markup: string): SVGGElement {
  const holder = document.createElementNS('http://www.w3.org/2000/svg', 'g');
  holder.innerHTML = markup;
  if (CSS.supports('writing-mode', 'sideways-lr')) {
    for (const text of holder.querySelectorAll('text[transform$="rotate(-90)"]')) standUp(text);
  }
  return holder;
}

/** Writes an upright text without a transform. Files keep theirs: few other programs can write upwards. */
function standUp(text: Element): void {
  standAt(text, text.getAttribute('transform') ?? '');
  text.removeAttribute('transform');
  text.setAttribute('style', 'writing-mode: sideways-lr');
  for (const index of text.children) {
    index.setAttribute('dx', index.getAttribute('dy') ?? '');
    index.removeAttribute('dy');
  }
}

/** Puts an upright text where the transform has it. False for one that turns otherwise. */
function standAt(text: Element, transform: string): boolean {
  const [all, x = '', y = ''] = /^translate\((\S+) (\S+)\) rotate\(-90\)$/.exec(transform) ?? [];
  if (all === undefined) return false;
  text.setAttribute('x', x);
  text.setAttribute('y', y);
  return true;
}

/** Changes the element into the likeness of another one. False when they are built differently: then it is spoilt. */
export function adapt(element: Element, model: Element): boolean {
  if (element.tagName !== model.tagName || element.childNodes.length !== model.childNodes.length) return false;
  const names = model.getAttributeNames(); // the attributes themselves would each become an object
  for (const name of names) {
    const value = model.getAttribute(name) ?? '';
    if (element.getAttribute(name) !== value) element.setAttribute(name, value);
  }
  const own = element.getAttributeNames();
  if (own.length > names.length) for (const name of own) if (!names.includes(name)) element.removeAttribute(name);
  let [child, other] = [element.firstChild, model.firstChild];
  while (child && other) {
    if (child instanceof Element && other instanceof Element) {
      if (!adapt(child, other)) return false;
    } else if (child.nodeType !== other.nodeType) return false;
    else if (child.nodeValue !== other.nodeValue) child.nodeValue = other.nodeValue;
    [child, other] = [child.nextSibling, other.nextSibling];
  }
  return true;
}

/**
 * Writes into the element what its new markup says otherwise than the old one. False when that is more than attributes:
 * then it has to be adapted. Saves the browser's parser, which takes most of the time of a small change.
 */
export function rewrite(element: Element, before: string, after: string): boolean {
  // Every second piece is a value, those between tell its element and its name.
  const [old, now] = [before.split('"'), after.split('"')];
  if (old.length !== now.length || now.some((piece, i) => i % 2 === 0 && piece !== old[i])) return false;
  const elements = [element, ...element.querySelectorAll('*')];
  let at = -1;
  for (let i = 1; i < now.length; i += 2) {
    const [between = '', value = ''] = [now[i - 1], now[i]];
    at += between.split('<').length - 1 - (between.split('</').length - 1);
    if (value === old[i]) continue;
    const name = between.slice(between.lastIndexOf(' ') + 1, -1);
    const target = elements[at];
    if (!target || value.includes('&')) return false; // an escape would have to be read
    if (name !== 'transform') target.setAttribute(name, value);
    else if (target.hasAttribute(name) || !standAt(target, value)) return false; // an upright text stands without it
  }
  return true;
}
