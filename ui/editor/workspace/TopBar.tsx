import { Columns2 } from 'lucide-react';
import { useStore } from '#ui/drawing/store.ts';
import { Bar } from '#ui/kit/actions/Bar.tsx';
import { ViewSwitcher } from '#ui/kit/actions/ViewSwitcher.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import { keepFitting } from './fitBars.ts';
import { HubBar } from './HubBar.tsx';
import { MainBar } from './MainBar.tsx';
import { SelectionBar } from './SelectionBar.tsx';
import styles from './TopBar.module.css';
import { VIEWS } from './views.ts';
import { ZoomBar } from './ZoomBar.tsx';

/** The bars above every page. Between them the pointer reaches what lies below. */
export function TopBar() {
  return (
    // It begins as it mostly stays: the bars are not laid out twice for that.
    <header ref={keepFitting} data-fit="0" data-room="wide" className={styles.top}>
      <ViewBar />
      <div className={styles.middle}>
        <MainBar />
        <SelectionBar />
      </div>
      <div className={styles.right}>
        <HubBar />
        <ZoomBar />
      </div>
    </header>
  );
}

function ViewBar() {
  const t = useLookup();
  const view = useStore((state) => state.view);
  const setView = useStore((state) => state.setView);
  const views = VIEWS.map(({ view, name }, key) => {
    const label = t(`view.${name}`);
    const common = { value: `${view}` as const, label };
    return view === 'overview'
      ? { ...common, sign: Columns2, tip: `${label} (${key})` }
      : { ...common, sign: `${key}`, tip: `${key} · ${label}` };
  });
  return (
    <Bar label={t('sys.aria.views')}>
      <ViewSwitcher
        views={views}
        value={`${view}`}
        onChange={(value) => setView(VIEWS.find(({ view }) => `${view}` === value)?.view ?? 1)}
      />
    </Bar>
  );
}
