/*
 * Lays out the page of a tank: the shell drawing on its own, a splitter, then the plans of the
 * bottom and roof, with a side column that can fold into a rail. One set of view inputs, made from
 * the rule model, feeds the three drawings, so that they agree on what they show. Whether the side
 * is folded and the legend is open lives in the map state and is changed through arrange, so the
 * choice does not depend on these components staying mounted.
 */
import { List, PanelRightClose, PanelRightOpen } from 'lucide-react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { AccessGate } from '#ui/records/access/AccessGate.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { PlanView } from '../../drawing/PlanView.tsx';
import { ShellView } from '../../drawing/ShellView.tsx';
import { removeRoof } from '../acts/unitActs.ts';
import { LegendPanel } from '../legend/LegendPanel.tsx';
import { TEXTS as LEGEND } from '../legend/texts.ts';
import { SideColumn } from '../side/SideColumn.tsx';
import { SideRail } from '../side/SideRail.tsx';
import { arrange, useTankMap } from '../state/mapState.ts';
import { shellH } from '../state/tankFigures.ts';
import { useViewInputs } from '../useViewInputs.ts';
import { ClearFilter } from './ClearFilter.tsx';
import { DrawingPane } from './DrawingPane.tsx';
import styles from './MapPanes.module.css';
import { Splitter } from './Splitter.tsx';
import { TEXTS } from './texts.ts';

/** The drawings of the tank, and what is known of it beside them. Hidden, they stay as they are. */
export function MapPanes({ model, hidden }: { model: TankRuleModel; hidden: boolean }) {
  // The side column is merely hidden when folded, so it keeps its local state, while the rail
  // exists only then. For an open side, data-folded becomes undefined and not false, because React
  // would write "false" into the attribute and a selector for its mere presence would still match.
  const isFolded = useTankMap((state) => state.sideHidden);
  return (
    <AccessGate module="tank" hidden={hidden} data-folded={isFolded || undefined} className={styles.panes}>
      <div className={styles.maps}>
        <Maps model={model} />
      </div>
      <div hidden={isFolded} className={styles.side}>
        <SideColumn model={model} />
      </div>
      {isFolded && <SideRail />}
    </AccessGate>
  );
}

/**
 * Shared by both plans, so that they stand equally high; the height chosen for the shell does not
 * touch them.
 */
const PLAN = 380; // px

function Maps({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const legend = useTexts(LEGEND);
  const inputs = useViewInputs(model);
  const chosen = useTankMap((state) => state.shellHUser);
  const isFolded = useTankMap((state) => state.sideHidden);
  const hasLegend = useTankMap((state) => state.legendOpen);
  const { t, layout } = model;
  // A height that the user has chosen wins over the one worked out from the layout. The drawing
  // and the splitter must get the same number, or the splitter would start from a height that is
  // not on the screen.
  const height = chosen ?? shellH(layout);
  // Serves the button and the panel's own close alike: the panel is drawn only while the legend is
  // open, so from there it can only close it.
  const toggleLegend = () => arrange({ legendOpen: !hasLegend });
  // The roof pane appears only for a tank with a roof. It is given no full view, so DrawingPane
  // shows no full-screen button for it and does not pass its keys to fsKey.
  return (
    <>
      <div className={styles.shell}>
        <DrawingPane
          drawing="shell"
          full="shell"
          layout={layout}
          title={text.shell}
          note={text.shellNote}
          tools={
            <>
              <Btn
                size={24}
                icon={isFolded ? PanelRightOpen : PanelRightClose}
                label={text.side}
                onClick={() => arrange({ sideHidden: !isFolded })}
              />
              <Button size={24} icon={List} pressed={hasLegend} {...tooltip(legend.tip)} onClick={toggleLegend}>
                {legend.title}
              </Button>
              <ClearFilter />
            </>
          }
        >
          <ShellView {...inputs} height={height} />
        </DrawingPane>
        {hasLegend && <LegendPanel model={model} className={styles.legend} onClose={toggleLegend} />}
      </div>
      <Splitter height={height} />
      <div className={styles.plans}>
        <DrawingPane
          drawing="bottom"
          full="bottom"
          layout={layout}
          title={text.bottom}
          note={t.bottom.mode === 'fullLayout' ? text.wholeBottom : text.annularOnly}
        >
          <PlanView {...inputs} view="bottom" height={PLAN} />
        </DrawingPane>
        {t.roof && (
          <DrawingPane
            drawing="roof"
            layout={layout}
            title={text.roof}
            note={text.roofNote}
            end={
              <Button size={24} kind="danger" onClick={() => void removeRoof()}>
                {text.removeRoof}
              </Button>
            }
          >
            <PlanView {...inputs} view="roof" height={PLAN} />
          </DrawingPane>
        )}
      </div>
    </>
  );
}
