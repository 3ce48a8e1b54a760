import { flushSync } from 'react-dom';

/** What changes of an entry that shows no text of its own. */
const ENTERED = ['value', 'aria-checked', 'aria-pressed'];

/** Whether somebody can see it: neither scrolled away nor covered. */
function isInSight(node: Node): boolean {
  const element = node instanceof Element ? node : node.parentElement;
  const { x = 0, y = 0, width = 0, height = 0 } = element?.getBoundingClientRect() ?? {};
  const there = document.elementFromPoint(x + width / 2, y + height / 2);
  return there !== null && element !== null && (element.contains(there) || there.contains(element));
}

/** What is new, or where a text was taken away: an emptied cell is as good as a written one. */
function placesOf({ type, target, addedNodes, removedNodes }: MutationRecord): Node | Node[] {
  const isEmptied = addedNodes.length === 0 && [...removedNodes].some((node) => node instanceof Text);
  return type === 'childList' && !isEmptied ? [...addedNodes] : target;
}

/** Makes a change of records, and tells whether anything on the screen is different now. */
export async function showsOnScreen(change: () => Promise<unknown>): Promise<boolean> {
  const places: Node[] = [];
  const note = (records: MutationRecord[]) => places.push(...records.flatMap(placesOf));
  const watch = new MutationObserver(note);
  watch.observe(document.body, { subtree: true, childList: true, characterData: true, attributeFilter: ENTERED });
  await change();
  flushSync(() => {}); // what the change has made of the page is there from here on
  note(watch.takeRecords());
  watch.disconnect();
  return places.some(isInSight);
}
