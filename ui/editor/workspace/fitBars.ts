// The bars make room step by step, so that they never overlap or leave the window. What each step gives up is written
// in TopBar.module.css.

const FIT_MAX = 6;

/** Pixels between two bars, and how far one may stand out before it counts. */
const LEAST_GAP = 6;
const SLACK = 0.5;

function fits(top: HTMLElement): boolean {
  const room = top.getBoundingClientRect();
  const bars = [...top.children].map((bar) => bar.getBoundingClientRect());
  return bars.every(({ left, right }, i) => {
    const next = bars[i + 1];
    return left >= room.left - SLACK && right <= room.right + SLACK && (!next || right + LEAST_GAP <= next.left);
  });
}

/** Takes the first step at which the bars fit. It begins anew every time, so that they grow back with the window. */
function makeRoom(top: HTMLElement): void {
  for (let level = 0; level <= FIT_MAX; level++) {
    top.dataset.fit = `${level}`;
    top.dataset.room = level < 2 ? 'wide' : level < 5 ? 'digits' : 'least'; // for the view switcher
    if (level < FIT_MAX && fits(top)) return;
  }
}

/** The `ref` of the element around the bars: keeps them fitting for as long as it is there. */
export function keepFitting(top: HTMLElement | null): (() => void) | undefined {
  if (!top) return;
  let frame = 0;
  const fitSoon = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(() => makeRoom(top));
  };
  const window = new ResizeObserver(() => makeRoom(top));
  window.observe(top);
  // What is hidden now may have become short enough to show, and no size tells of that.
  const contents = new MutationObserver((changes) => {
    // The zoom changes with every frame of a gesture, and its place is wide enough for all of its values.
    if (changes.some(({ target }) => !target.parentElement?.matches('[data-steady]'))) fitSoon();
  });
  contents.observe(top, { childList: true, characterData: true, subtree: true });
  document.fonts.addEventListener('loadingdone', fitSoon); // asking for "ready" would lay out the page at once
  return () => {
    window.disconnect();
    contents.disconnect();
    document.fonts.removeEventListener('loadingdone', fitSoon);
    cancelAnimationFrame(frame);
  };
}
