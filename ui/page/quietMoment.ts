/** In ms: so long nobody has pressed a key or a button, and so long that is waited for. */
const [PAUSE, PATIENCE] = [1000, 20_000];

let lastPress = Number.NEGATIVE_INFINITY;
const pressed = () => {
  lastPress = performance.now();
};
for (const press of ['keydown', 'pointerdown', 'wheel'])
  globalThis.window?.addEventListener(press, pressed, { capture: true, passive: true });

/** Waits for a pause, for work that nobody waits for and that holds the page: someone who is typing would feel it. */
export async function quietMoment(): Promise<void> {
  const latest = performance.now() + PATIENCE;
  for (;;) {
    const now = performance.now();
    const wait = Math.min(lastPress + PAUSE, latest) - now;
    if (wait <= 0) return;
    await new Promise((resolve) => setTimeout(resolve, wait));
  }
}
