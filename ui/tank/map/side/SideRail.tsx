/*
 * Draws a vertical bar with one button for each entry of SIDE_PANELS, in the order in which they
 * are written there, and passes the id of the pressed one to openPanel in the map state.
 */
import { Bar } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { openPanel } from '../state/mapState.ts';
import styles from './SideRail.module.css';
import { SIDE_PANELS } from './sidePanels.ts';
import { TEXTS } from './texts.ts';

/** Stands in for the folded side column. A press opens it at that section. */
export function SideRail() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  return (
    <Bar label={text.column} orientation="vertical" className={styles.rail}>
      {Object.entries(SIDE_PANELS).map(([id, { icon, label }]) => (
        <Btn key={id} icon={icon} label={label[language]} className={styles.button} onClick={() => openPanel(id)} />
      ))}
    </Bar>
  );
}
