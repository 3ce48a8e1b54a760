/*
 * Builds the context menu of an examination mark on the map. The map state holds the key and place
 * of the click; the mark itself is looked up in the rule model, and its status, kind and weld
 * decide which items appear. Picks go to the acts on marks or welds, or set the drawer in the map
 * state. For an RT spot film with a weld, a submenu also ties the film to a recorded result.
 */
import { Plus } from 'lucide-react';
import { citeLine } from '#model/tank/marks/clauses.ts';
import { MARK_KIND_LABEL, markKind } from '#model/tank/marks/markKind.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { weldsUnder, weldUnder } from '#model/tank/plan/markResults.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { markEntry } from '#model/tank/record/entries.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { ContextMenu } from '#ui/kit/actions/Menu.tsx';
import { MenuHeading, MenuItem, MenuSeparator, SubMenu } from '#ui/kit/actions/MenuItem.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { filmName } from '../../look/words.ts';
import { askPosition, bindInOrder, bindResult, dismiss, resetPosition, restoreMark } from '../acts/markActs.ts';
import { addToLog } from '../acts/weldActs.ts';
import { markOf, seamOf } from '../state/lookups.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import { MenuLine } from './MenuLine.tsx';
import { TEXTS } from './texts.ts';

/** What can be done with a film or another examination. */
export function MarkMenu({ model }: { model: TankRuleModel }) {
  const menu = useTankMap((state) => state.markMenu);
  const text = useTexts(TEXTS);
  // The mark is looked up anew at each render. If its key no longer leads to a mark, the menu gets
  // no place and no items, even though markMenu is still set.
  const mark = menu ? markOf(model, menu.key) : undefined;
  return (
    <ContextMenu enter at={mark ? menu : null} label={text.mark} onClose={() => showOnMap({ markMenu: null })}>
      {mark && <Items {...{ model, mark }} />}
    </ContextMenu>
  );
}

/** On which seam or segment it lies; of a film at a junction, on which two. */
function placeOf(model: TankRuleModel, { seam, seg, hSeam, junction }: PlannedMark): string {
  // Falls back to the key where no seam is found or its code is empty; without a key it gives
  // undefined.
  const codeOf = (key: string | undefined) => (key && seamOf(model, key)?.code) || key;
  if (!junction) return codeOf(seg ?? seam) ?? '';
  // For a junction, seam A with hSeam B gives 'A × B'. A segment, when there is one, stands in for
  // hSeam, and a missing part is dropped along with its cross.
  return [seam, seg ?? hSeam].map(codeOf).filter(Boolean).join(' × ');
}

function Items({ model, mark }: { model: TankRuleModel; mark: PlannedMark }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Undefined when editing is allowed, otherwise the text of what stands against it, handed to
  // items such as dismiss and restore.
  const reason = useAccess('tank').reason('edit');
  const { key, seam, method, filmId, status, source, moved } = mark;
  const kind = markKind(mark);
  // Without a weld under the mark there is no result to choose, and the last item offers to log
  // the seam instead of opening the drawer.
  const weld = weldUnder(model.links, mark);
  const what = `${method} ${MARK_KIND_LABEL[kind][language]}`;
  const cite = citeLine(source, language);
  return (
    <>
      <MenuHeading>
        {[placeOf(model, mark), what, filmId, SPOT_LABEL[status][language]].filter(Boolean).join(' · ')}
      </MenuHeading>
      {cite && <MenuLine>{cite}</MenuLine>}
      {status === 'dismissed' ? (
        <MenuItem reason={reason} onPick={() => restoreMark(key)}>
          {text.restore}
        </MenuItem>
      ) : (
        <MenuItem reason={reason} onPick={() => void dismiss(key)}>
          {text.dismiss}
        </MenuItem>
      )}
      {kind === 'spot' && (
        <MenuItem reason={reason} onPick={() => void askPosition(key)}>
          {text.setPosition}
        </MenuItem>
      )}
      {moved && (
        <MenuItem reason={reason} onPick={() => resetPosition(key)}>
          {text.resetPosition}
        </MenuItem>
      )}
      {method === 'RT' && mark.extent === 'spot' && weld && (
        <Results mark={key} chosen={markEntry(model.t, key).resultId} welds={weldsUnder(model.links, mark)} />
      )}
      <MenuSeparator />
      {weld ? (
        <MenuItem onPick={() => showOnMap({ drawer: weld.id })}>{text.enterResult}</MenuItem>
      ) : (
        <MenuItem icon={Plus} reason={reason} onPick={() => addToLog(seam)}>
          {text.addToLog}
        </MenuItem>
      )}
    </>
  );
}

interface ResultsProps {
  mark: string;
  /** The id of the result that a user has given to the film. */
  chosen: string | undefined;
  /** A film of a junction may be recorded with either of two. */
  welds: readonly WeldRecord[];
}

function Results({ mark, chosen, welds }: ResultsProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Only RT records are offered. The weld number leads a name just when there is more than one
  // weld, as the film names alone would not tell whose they are.
  const films = welds.flatMap(({ weldNo, ndt }) =>
    ndt
      .filter(({ method }) => method === 'RT')
      .map((film) => ({ id: film.id, name: (welds.length > 1 ? `${weldNo} · ` : '') + filmName(film, language) })),
  );
  // A chosen id that is no longer among these films gives no match, so the submenu shows the
  // automatic choice as checked.
  const own = films.find(({ id }) => id === chosen);
  return (
    <SubMenu label={own?.name ?? text.autoResult}>
      <MenuItem checked={!own} onPick={() => bindInOrder(mark)}>
        {text.autoResult}
      </MenuItem>
      {films.map(({ id, name }) => (
        <MenuItem key={id} checked={id === own?.id} onPick={() => bindResult(mark, id)}>
          {name}
        </MenuItem>
      ))}
    </SubMenu>
  );
}
