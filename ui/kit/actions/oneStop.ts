// Many buttons that are one stop of the Tab key. The arrow keys lead from one to the next. Each of these functions is for
// the `ref` of the element around the buttons.

const ROW: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };
const COLUMN: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };

export const oneStop = (area: HTMLElement | null) => keepOneStop(area, { ...ROW, ...COLUMN });
/** Keeps one stop for Tab in a row or a column, whose ends meet. */
export const rowStop = (area: HTMLElement | null) => keepOneStop(area, ROW, true);
export const columnStop = (area: HTMLElement | null) => keepOneStop(area, COLUMN, true);

/** A stop that is gone gives way to the first button. */
function keepOneStop(area: HTMLElement | null, steps: Record<string, number>, round = false): (() => void) | undefined {
  if (!area) return undefined;
  const buttons = () => [...area.querySelectorAll<HTMLElement>('button:not([role], :disabled)')]; // others have their own keys
  let stop: HTMLElement | undefined;
  const stopAt = (next: HTMLElement | undefined) => {
    stop = next;
    for (const button of buttons()) button.tabIndex = button === next ? 0 : -1;
  };
  const settle = () => stopAt(buttons().find((button) => button === stop) ?? buttons()[0]);
  const focused = ({ target }: FocusEvent) => stopAt(buttons().find((button) => button === target) ?? stop);
  function move(event: KeyboardEvent) {
    const all = buttons();
    const at = all.indexOf(event.target as HTMLElement);
    const next = { Home: 0, End: all.length - 1 }[event.key] ?? at + (steps[event.key] ?? Number.NaN);
    if (at < 0 || Number.isNaN(next) || event.shiftKey || event.ctrlKey || event.altKey || event.metaKey) return;
    event.preventDefault();
    event.stopPropagation(); // a menu's button would open its menu
    all[round ? (next + all.length) % all.length : next]?.focus();
  }
  settle();
  const changes = new MutationObserver(settle);
  changes.observe(area, { childList: true, subtree: true, attributeFilter: ['disabled'] });
  area.addEventListener('focusin', focused);
  area.addEventListener('keydown', move);
  return () => {
    changes.disconnect();
    area.removeEventListener('focusin', focused);
    area.removeEventListener('keydown', move);
  };
}
