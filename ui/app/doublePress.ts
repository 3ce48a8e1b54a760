// Some people double-click everything. Their second press does not fall on what the first one has brought under the
// pointer, nor take back what that has done: what has opened stays open.

/** Pictures tell double clicks from single ones by themselves, and in a text one marks a word. */
const CONTROL = 'a, button, label, td, th, [role=checkbox], [role=radio], [role=option], [role^=menuitem]';
const TEXT = 'input, textarea';
/** Makes a whole record. Rows are added as fast as somebody clicks. */
const ONCE = '[data-once]';
/** Not the order of a column: two quick presses turn it round. */
const STATES = ['aria-label', 'aria-expanded', 'aria-pressed', 'aria-checked', 'aria-selected', 'data-step'];

/** What a press on it would mean now. */
function meaningOf(control: Element): string {
  const box = control.querySelector('[aria-checked], [aria-expanded]') ?? control;
  return [control.matches('button') && control.textContent, ...STATES.map((state) => box.getAttribute(state))].join();
}

export function installDoublePress(): void {
  let first: { control: Element; meaning: string } | undefined;
  let isStray = false;
  function look(event: MouseEvent): void {
    const { type, detail, target, button } = event;
    if (type === 'mousedown' && target instanceof Element) {
      const control = button === 0 && !target.matches(TEXT) ? target.closest(CONTROL) : null;
      if (detail === 1) first = control ? { control, meaning: meaningOf(control) } : undefined;
      isStray = detail > 1 && first !== undefined && !isMeant(first, target);
    }
    if (!isStray || detail < 2) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }
  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) addEventListener(type, look, true);
}

const isMeant = ({ control, meaning }: { control: Element; meaning: string }, target: Element): boolean =>
  control.contains(target) && !control.matches(ONCE) && meaningOf(control) === meaning;
