/*
 * Draws the bar above the full-window maps, where the user picks the view, filters and searches
 * the drawing, opens the side panel and legend, and leaves again. Apart from the view, which comes
 * in as a prop, what the controls show is read from the map store, and they write back through
 * setFs, arrange and showOnMap. Passing null to setFs closes the full view; a view name switches
 * it. The filters and the search are components of their own with their own subscriptions, so
 * typing a code changes nothing that the bar itself reads.
 */
import { List, Maximize, Minimize2, PanelRightClose, PanelRightOpen, Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { MAP_STATE_LABEL, MAP_STATES } from '#model/tank/links/seamStatus.ts';
import { MARK_KIND_LABEL, type MarkKind } from '#model/tank/marks/markKind.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogAlert } from '#model/weldlog/alerts/alert.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Alert } from '#ui/kit/states/Alert.tsx';
import { severityCounts } from '#ui/records/page/AlertToggle.tsx';
import { FoldingButton } from '#ui/records/page/FoldingButton.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { MapFilter } from '../../drawing/inputs.ts';
import { ErectionSteps } from '../head/ErectionSteps.tsx';
import { TEXTS as LEGEND } from '../legend/texts.ts';
import { arrange, FS_VIEWS, type FsView, setFs, showOnMap, useTankMap } from '../state/mapState.ts';
import styles from './FullBar.module.css';
import { findCode } from './findCode.ts';
import { TEXTS } from './texts.ts';

/**
 * Alert has its own names for tones, so an error is drawn as "bad" and a warning as "wait". The
 * keys are the severities that the bar loops over.
 */
const TONES = { error: 'bad', warn: 'wait', info: 'info' } as const;
/**
 * Object.keys is typed as plain strings, hence the cast. The kinds are offered in the order in
 * which the label table lists them.
 */
const KINDS = Object.keys(MARK_KIND_LABEL) as MarkKind[];

interface FullBarProps {
  model: TankRuleModel;
  alerts: readonly WeldLogAlert[];
  /**
   * One of the views, without null: the bar exists while the full view is open.
   */
  view: FsView;
}

/** What is shown of the tank, and the way back to its page. Where the window is narrow the left part scrolls. */
export function FullBar({ model, alerts, view }: FullBarProps) {
  const text = useTexts(TEXTS);
  const legend = useTexts(LEGEND);
  const hasSide = useTankMap((state) => state.fsSide);
  // FullScreen reads the same two flags to decide whether the legend and the side panel are drawn,
  // so the buttons here need no callback to it.
  const hasLegend = useTankMap((state) => state.fsLegend);
  // Counted per severity over the alerts passed in. A severity with a count of 0 gets no badge,
  // and a click on a badge closes the full view, since the alerts are listed on the page.
  const counts = severityCounts(alerts);
  return (
    <header className={styles.bar}>
      <div className={styles.tools}>
        <h2 className={styles.tag}>{model.t.tag}</h2>
        <Segmented<FsView>
          size={28}
          aria-label={text.view}
          value={view}
          options={FS_VIEWS.map((value) => ({ value, label: text.views[value] }))}
          onChange={setFs}
        />
        <ErectionSteps model={model} size={28} />
        <Filters />
        <CodeSearch model={model} />
      </div>
      {(['error', 'warn', 'info'] as const).map(
        (severity) =>
          counts[severity] > 0 && (
            <Alert key={severity} tone={TONES[severity]} title={text.alerts} onClick={() => setFs(null)}>
              {counts[severity]}
            </Alert>
          ),
      )}
      <FoldingButton
        size={28}
        icon={List}
        label={legend.title}
        pressed={hasLegend}
        onClick={() => arrange({ fsLegend: !hasLegend })}
      />
      <FoldingButton
        size={28}
        icon={hasSide ? PanelRightClose : PanelRightOpen}
        label={text.panel}
        tip={text.panelTip}
        pressed={hasSide}
        onClick={() => arrange({ fsSide: !hasSide })}
      />
      <Btn size={28} icon={Maximize} label={text.screen} onClick={() => void fillScreen()} />
      <FoldingButton size={28} icon={Minimize2} label={text.exit} tip={text.exitTip} onClick={() => setFs(null)} />
    </header>
  );
}

/**
 * Two selects over one filter object. Each puts "all" before the values of the model, and their
 * labels come from the model's tables in the current language rather than from the texts.
 */
function Filters() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const filter = useTankMap((state) => state.mapFilter);
  // The filter is stored as one object, so the other half has to be carried along. Choosing a kind
  // while the state is "all" stores that kind together with state "all"; without the spread the
  // state would be missing.
  const change = (next: Partial<MapFilter>) => showOnMap({ mapFilter: { ...filter, ...next } });
  return (
    <>
      <Select<MapFilter['state']>
        size={28}
        aria-label={text.states}
        className={styles.filter}
        value={filter.state}
        options={[
          { value: 'all', label: text.allStates },
          ...MAP_STATES.map((value) => ({ value, label: MAP_STATE_LABEL[value][language] })),
        ]}
        onChange={(state) => change({ state })}
      />
      <Select<MapFilter['kind']>
        size={28}
        aria-label={text.kinds}
        className={styles.filter}
        value={filter.kind}
        options={[
          { value: 'all', label: text.allKinds },
          ...KINDS.map((value) => ({ value, label: MARK_KIND_LABEL[value][language] })),
        ]}
        onChange={(kind) => change({ kind })}
      />
    </>
  );
}

function CodeSearch({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  // The typed text lives in the store, not in the component. Typing alone searches nothing; Enter
  // hands the text to findCode.
  const search = useTankMap((state) => state.search);
  const find = ({ key, nativeEvent }: KeyboardEvent) => {
    // While an input method is composing, Enter accepts the composed text and must not start a
    // search. React's own event does not carry isComposing, so it is read from the native one.
    if (key === 'Enter' && !nativeEvent.isComposing) findCode(model, search);
  };
  return (
    <Input
      size={28}
      type="search"
      icon={Search}
      className={styles.search}
      aria-label={text.find}
      placeholder={text.findHint}
      value={search}
      onChange={({ target }) => showOnMap({ search: target.value })}
      onKeyDown={find}
    />
  );
}

/** The whole screen instead of the window, or back. The system may refuse it. */
async function fillScreen(): Promise<void> {
  // Read from the document at the time of the click, because the user can also leave the browser's
  // full screen with a key, without this button.
  const isFull = document.fullscreenElement !== null;
  // Both calls return a promise, and the parentheses let one catch serve either. A refusal leaves
  // the window as it was and raises no unhandled rejection, which is why the button can drop the
  // promise with void.
  await (isFull ? document.exitFullscreen() : document.documentElement.requestFullscreen()).catch(() => {});
}
