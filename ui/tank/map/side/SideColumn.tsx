/*
 * Stacks the sections of the side column and feeds them from the one model. Sections with an entry
 * in SIDE_PANELS take their id, icon and title from it; the two for patches bring their own and
 * are drawn only when the tank has such patches. The layout checks likewise appear only when there
 * are issues, while the openings stay even when empty, since their button adds the first one. What
 * the user picks goes through the map state: goto moves the focus, showOnMap opens a dialog.
 */
import { Layers, Plus } from 'lucide-react';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { RuleSummary } from '../../dashboard/RuleSummary.tsx';
import { goto, showOnMap } from '../state/mapState.ts';
import { TolerancePanel } from '../tolerances/TolerancePanel.tsx';
import { CourseProgress } from './CourseProgress.tsx';
import { LayoutChecks } from './LayoutChecks.tsx';
import { BottomPatchList, OpeningList, PatchList } from './PartLists.tsx';
import styles from './SideColumn.module.css';
import { SidePanel } from './SidePanel.tsx';
import { SIDE_PANELS, type SidePanelId } from './sidePanels.ts';
import { TEXTS } from './texts.ts';
import { UnplacedWelds } from './UnplacedWelds.tsx';

/** What is known of the tank beside its maps, in sections that fold away. */
export function SideColumn({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { t, layout, links } = model;
  // Both kinds of patches may be missing from the tank; the empty defaults let the counts below do
  // without a check.
  const { patches = [], bottomPatches = [], openings } = t;
  // The id is also the key by which SidePanel finds whether its section is open: head('tol') gives
  // the id tol, the ruler icon and the title in the language of the page.
  const head = (id: SidePanelId) => ({ id, icon: SIDE_PANELS[id].icon, title: SIDE_PANELS[id].label[language] });
  const infos = layout.issues.filter(({ severity }) => severity === 'info');
  // Whatever isn't info counts as a warning, so the two lists together hold each issue once. They
  // are joined again with the warnings first: info, warning, info are listed as warning, info,
  // info and counted as 1 and 2.
  const warnings = layout.issues.filter(({ severity }) => severity !== 'info');
  const label = {
    openings: SIDE_PANELS.openings.label[language],
    checks: SIDE_PANELS.checks.label[language],
  };
  return (
    <>
      <SidePanel {...head('progress')}>
        <p className={styles.note}>{text.progress.note}</p>
        <CourseProgress model={model} />
      </SidePanel>
      <SidePanel {...head('rules')}>
        <RuleSummary compact model={model} onFocus={goto} />
      </SidePanel>
      <SidePanel {...head('unplaced')} note={`(${links.unplaced.length})`}>
        <UnplacedWelds model={model} />
      </SidePanel>
      <SidePanel {...head('tol')}>
        <TolerancePanel model={model} />
      </SidePanel>
      {patches.length > 0 && (
        <SidePanel id="patches" icon={Layers} title={text.patches} note={`(${patches.length})`}>
          <PatchList model={model} label={text.patches} />
        </SidePanel>
      )}
      {bottomPatches.length > 0 && (
        <SidePanel id="bpatches" icon={Layers} title={text.bottomPatches} note={`(${bottomPatches.length})`}>
          <BottomPatchList model={model} label={text.bottomPatches} />
        </SidePanel>
      )}
      <SidePanel
        {...head('openings')}
        note={`(${openings.length})`}
        tools={<Btn size={24} icon={Plus} label={text.openings.add} onClick={() => showOnMap({ opening: 'new' })} />}
      >
        <OpeningList model={model} label={label.openings} />
      </SidePanel>
      {layout.issues.length > 0 && (
        <SidePanel {...head('checks')} note={text.issues({ warnings: warnings.length, infos: infos.length })}>
          <LayoutChecks label={label.checks} issues={[...warnings, ...infos]} />
        </SidePanel>
      )}
    </>
  );
}
