/*
 * Lists the welds that the links of the model leave without a seam, and lets the user drag them
 * onto one. A drag carries the id of the weld; a double click or the keyboard opens its drawer
 * instead. Above the list, SchemeHint compares the scheme that detectScheme finds in the weld
 * numbers with the one in use and, if they differ, offers a way to the settings.
 */
import { activeScheme } from '#model/tank/numbering/applyScheme.ts';
import { detectScheme } from '#model/tank/numbering/detectScheme.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { WELD_DRAG } from '../../drawing/inputs.ts';
import { showOnMap } from '../state/mapState.ts';
import { ItemList } from './ItemList.tsx';
import styles from './SideColumn.module.css';
import { SIDE_PANELS } from './sidePanels.ts';
import { TEXTS } from './texts.ts';

/** Welds of the log that lie on no seam. They are dragged onto one. */
export function UnplacedWelds({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).unplaced;
  const language = useLanguage();
  const { unplaced } = model.links;
  if (unplaced.length === 0) return <p className={styles.note}>{text.none}</p>;
  return (
    <>
      <SchemeHint model={model} />
      <p className={styles.note}>{text.note}</p>
      <ItemList
        label={SIDE_PANELS.unplaced.label[language]}
        items={unplaced.map(({ id, weldNo, line, thickness }) => ({
          id,
          title: text.tip,
          draggable: true,
          onDragStart({ dataTransfer }) {
            // A drop target has to ask for the same WELD_DRAG type to get the id.
            dataTransfer.setData(WELD_DRAG, id);
            // With link alone allowed, a target that sets copy or move as its effect gets no drop.
            dataTransfer.effectAllowed = 'link';
          },
          // By a double click, or by the keyboard, whose click counts as none.
          onClick: ({ detail }) => detail !== 1 && showOnMap({ drawer: id }),
          children: (
            <>
              <b>{weldNo || '—'}</b>
              <span className={styles.grows}>{line}</span>
              {thickness && `t${thickness}`}
            </>
          ),
        }))}
      />
    </>
  );
}

/** The welds may have been numbered by another scheme than the tank's: then none of them finds its seam. */
function SchemeHint({ model: { t, links } }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).unplaced;
  const found = detectScheme(links.unplaced.map(({ weldNo }) => weldNo));
  // A tank with an active scheme counts as sequential, one without as course. So on a tank without
  // a scheme, course numbers give no hint and sequential ones do. Where nothing is detected, there
  // is no hint either.
  if (!found || found.preset === (activeScheme(t) ? 'sequential' : 'course')) return null;
  const scheme = found.preset === 'course' ? text.byCourse : text.sequential({ prefix: found.prefix ?? '' });
  return (
    <Note className={styles.hint}>
      {text.scheme({ count: found.matches, scheme })}{' '}
      <Button size={24} onClick={() => useWeldLog.getState().setView('settings')}>
        {text.change}
      </Button>
    </Note>
  );
}
