/*
 * Builds the context menu of a seam or of one segment of it. The click is kept in the map state as
 * a key with a place; the seam, its weld and its state are looked up in the rule model at each
 * render. The kind of the seam, a weld under the key and the settings of the tank decide which
 * items show. Picks hand the key, not the seam object, to the acts on marks, codes and welds, or
 * open the drawer with the id of the weld.
 */
import { Pencil, Plus, Unlink } from 'lucide-react';
import { Fragment } from 'react';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import { citeLine, clauseOf } from '#model/tank/marks/clauses.ts';
import { markTitle } from '#model/tank/marks/markText.ts';
import { ruleSourcesFor } from '#model/tank/marks/ruleSources.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import type { SeamOrigin } from '#model/tank/record/seamEntry.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { ContextMenu } from '#ui/kit/actions/Menu.tsx';
import { MenuHeading, MenuItem, MenuSeparator, SubMenu } from '#ui/kit/actions/MenuItem.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useSome } from '../../look/useSome.ts';
import { ORIGIN_LABEL } from '../../look/words.ts';
import { editCode, setOrigin } from '../acts/editActs.ts';
import { addManualMark, addRuleMark, posAt } from '../acts/markActs.ts';
import { addToLog, addToRequest, dropWeld, unlinkWeld } from '../acts/weldActs.ts';
import { seamOf, segParent, weldFor } from '../state/lookups.ts';
import { type OpenMenu, showOnMap, useTankMap } from '../state/mapState.ts';
import { askSegment } from './askSegment.ts';
import { Cited } from './MenuLine.tsx';
import { TEXTS } from './texts.ts';

/** What can be done with the seam or segment that was clicked. */
export function SeamMenu({ model }: { model: TankRuleModel }) {
  const menu = useTankMap((state) => state.menu);
  const text = useTexts(TEXTS);
  // A click on a junction sets menu as well, but this menu stays shut for it, as it does for a key
  // that leads to no seam.
  const seam = menu && !menu.junction ? seamOf(model, menu.key) : undefined;
  return (
    <ContextMenu enter at={seam ? menu : null} label={text.seamMenu} onClose={() => showOnMap({ menu: null })}>
      {menu && seam && <Items {...{ model, menu, seam }} />}
    </ContextMenu>
  );
}

function Items({ model, menu, seam }: { model: TankRuleModel; menu: OpenMenu; seam: LayoutSeam }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Undefined when editing is allowed. Adding to the request needs more: a reason from the access
  // comes first, then addFirst if there is no weld yet.
  const reason = useAccess('tank').reason('edit');
  const { t, st, links } = model;
  const { key, x, y, at } = menu;
  const { code, kind } = seam;
  // The key of the seam that a segment is part of, or undefined if the key is no segment. The item
  // for a whole segment shows only with it.
  const whole = segParent(model, key);
  const weld = weldFor(model, key);
  const { unplaced } = links;
  // May be undefined, and then the spot item names no position. A position of 1234.6 reads '@ 1235
  // mm'; the rounding is for the label alone, as the act gets the place of the click.
  const position = posAt(model, key, at);
  // A segment without a state of its own takes that of its whole seam; if neither has one, it
  // counts as pending.
  const { state = 'pending' } = st.get(key) ?? st.get(whole ?? '') ?? {};
  // For a segment coded H1-2 on a seam H1, one item for full RT names H1-2 and the other H1, and
  // the last argument tells the act that the whole seam is meant. On a plain seam just the second
  // shows, with the seam's own code. Editing a segment code also starts from the whole seam, so
  // that the user can pick among all its segments.
  return (
    <>
      <MenuHeading>
        {code} · {MAP_STATE_LABEL[state][language]}
      </MenuHeading>
      {weld ? (
        <MenuItem onPick={() => showOnMap({ drawer: weld.id })}>{text.details}</MenuItem>
      ) : (
        <MenuItem icon={Plus} reason={reason} onPick={() => addToLog(key)}>
          {text.addToLog}
        </MenuItem>
      )}
      <MenuItem reason={reason ?? (weld ? undefined : text.addFirst)} onPick={() => void addToRequest(key)}>
        {text.addToRequest}
      </MenuItem>
      <MenuSeparator />
      {ruleSourcesFor(t)
        .filter(({ kinds }) => kinds.includes(kind))
        .map(({ id, label, source, ...mark }) => (
          <MenuItem key={id} title={citeLine(source, language)} reason={reason} onPick={() => addRuleMark(key, id, at)}>
            {text.mark}: {markTitle(mark, language)} — {label[language]} <Cited>({clauseOf(source, language)})</Cited>
          </MenuItem>
        ))}
      {(kind === 'V' || kind === 'H') && (
        <MenuItem reason={reason} onPick={() => void addManualMark(key, 'spot', at)}>
          {text.spot({ code })}
          {position !== undefined && ` @ ${Math.round(position)} mm`}
        </MenuItem>
      )}
      {whole && (
        <MenuItem reason={reason} onPick={() => void addManualMark(key, 'full')}>
          {text.wholeSegment({ code })}
        </MenuItem>
      )}
      <MenuItem reason={reason} onPick={() => void addManualMark(key, 'full', undefined, true)}>
        {text.wholeSeam({ code: (whole && seamOf(model, whole)?.code) ?? code })}
      </MenuItem>
      <MenuSeparator />
      <MenuItem icon={Pencil} reason={reason} onPick={() => editCode('seam', key, x, y)}>
        {text.editCode}
      </MenuItem>
      {kind === 'H' && (
        <MenuItem icon={Pencil} reason={reason} onPick={() => void askSegment(whole ?? key, x, y)}>
          {text.editSegment}
        </MenuItem>
      )}
      {t.api653?.enabled && kind !== 'P' && <Origins tank={t} seam={key} reason={reason} />}
      {weld && (
        <MenuItem icon={Unlink} reason={reason} onPick={() => unlinkWeld(key)}>
          {text.unlink}
        </MenuItem>
      )}
      {unplaced.length > 0 && <Unplaced welds={unplaced} seam={key} />}
    </>
  );
}

/** Welds that lie on no seam: a log from before the tank has thousands. */
function Unplaced({ welds, seam }: { welds: readonly WeldRecord[]; seam: string }) {
  const text = useTexts(TEXTS);
  // Just a part of the welds is drawn at first; the scroll handler belongs on the submenu, since
  // scrolling there is what lets useSome bring more.
  const { some, onScroll } = useSome(welds);
  return (
    <SubMenu label={text.link} onScroll={onScroll}>
      {some.map(({ id, weldNo, line }) => (
        <MenuItem key={id} onPick={() => void dropWeld(seam, id)}>
          {[weldNo, line].filter(Boolean).join(' · ')}
        </MenuItem>
      ))}
    </SubMenu>
  );
}

interface OriginsProps {
  tank: TankRuleModel['t'];
  seam: string;
  reason: string | undefined;
}

/** Where the seam of a repaired tank comes from. */
function Origins({ tank, seam, reason }: OriginsProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // A seam without a recorded origin counts as existing, and the heading and the filled dot show
  // it so.
  const { origin = 'existing' } = seamEntry(tank, seam);
  return (
    <Fragment>
      <MenuSeparator />
      <MenuHeading>
        API 653 — {text.origin}: {ORIGIN_LABEL[origin][language]}
      </MenuHeading>
      {(Object.keys(ORIGIN_LABEL) as SeamOrigin[]).map((one) => (
        <MenuItem key={one} reason={reason} onPick={() => setOrigin(seam, one)}>
          {one === origin ? '● ' : '○ '}
          {ORIGIN_LABEL[one][language]}
        </MenuItem>
      ))}
      <MenuSeparator />
    </Fragment>
  );
}
