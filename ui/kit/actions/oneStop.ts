// Many buttons that are one stop of the Tab key. The arrow keys lead from one to the next.

/** For the element around them. A stop that is gone gives way to the first button. */
export function oneStop(area: HTMLElement | null): (() => void) | undefined {
  if (!area) return undefined;
  const buttons = () => [...area.querySelectorAll('button')];
  let stop: HTMLElement | undefined;
  const stopAt = (next: HTMLElement | undefined) => {
    stop = next;
    for (const button of buttons()) button.tabIndex = button === next ? 0 : -1;
  };
  const settle = () => stopAt(stop && area.contains(stop) ? stop : buttons()[0]);
  const focused = ({ target }: FocusEvent) => target instanceof HTMLButtonElement && stopAt(target);
  function move(event: KeyboardEvent) {
    const all = buttons();
    const at = all.indexOf(event.target as HTMLButtonElement);
    const next = { ArrowUp: at - 1, ArrowLeft: at - 1, ArrowDown: at + 1, ArrowRight: at + 1, Home: 0, End: -1 }[
      event.key
    ];
    if (at < 0 || next === undefined) return;
    event.preventDefault();
    event.stopPropagation(); // a menu's button would open its menu
    all[event.key === 'End' ? all.length - 1 : next]?.focus();
  }
  settle();
  const changes = new MutationObserver(settle);
  changes.observe(area, { childList: true, subtree: true });
  area.addEventListener('focusin', focused);
  area.addEventListener('keydown', move);
  return () => {
    changes.disconnect();
    area.removeEventListener('focusin', focused);
    area.removeEventListener('keydown', move);
  };
}
