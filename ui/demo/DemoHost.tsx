import { useEffect, useLayoutEffect } from 'react';
import { afterFirstFrame, loadedLater, onDemand } from '#ui/page/onDemand.tsx';
import { useDemo } from './demoStore.ts';
import { loadReportsLine } from './reportsLine.ts';

const DemoBanner = loadedLater(async () => (await import('./DemoBanner.tsx')).DemoBanner);
const Welcome = onDemand(
  useDemo,
  ({ welcome }) => welcome !== null,
  async () => {
    // Together: a line that came later would move the buttons away from under the pointer.
    const [{ Welcome }, Reports] = await Promise.all([import('./Welcome.tsx'), loadReportsLine()]);
    return () => <Welcome Reports={Reports} />;
  },
);

/** The greeting of newcomers, and all that shows that a demo runs. */
export function DemoHost() {
  const active = useDemo((state) => state.active);
  useEffect(() => void greet(), []);
  useLayoutEffect(() => (active ? markWindow() : undefined), [active]);
  return active ? <DemoBanner /> : <Welcome />;
}

async function greet(): Promise<void> {
  await afterFirstFrame();
  const { initWelcome } = await import('./welcome.ts');
  await initWelcome();
}

const MARK = ' (Demo)';

/** Makes room for the strip, and keeps the window's title saying that this is the demo. Answers how to end that. */
function markWindow(): () => void {
  const page = document.documentElement;
  const mark = () => {
    if (!document.title.endsWith(MARK)) document.title = `${document.title || 'Trivane'}${MARK}`;
  };
  const titles = new MutationObserver(mark);
  titles.observe(document.head, { childList: true, subtree: true, characterData: true });
  page.classList.add('demo-on');
  mark();
  return () => {
    titles.disconnect();
    page.classList.remove('demo-on');
  };
}
