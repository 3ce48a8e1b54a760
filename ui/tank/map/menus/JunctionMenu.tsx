/*
 * Offers the context menu of a junction: the film coverage that applies there, the films already
 * planned, an item to add one, and the way to the welds of both seams. The junction comes from the
 * map state and is resolved against the model.
 */
import { Plus } from 'lucide-react';
import { citeLine, clauseOf } from '#model/tank/marks/clauses.ts';
import { junctionCover } from '#model/tank/marks/junctionCover.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import type { SeamJunction } from '#model/tank/numbering/junctions.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import { ContextMenu } from '#ui/kit/actions/Menu.tsx';
import { MenuHeading, MenuItem, MenuSeparator } from '#ui/kit/actions/MenuItem.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { addJunction } from '../acts/markActs.ts';
import { openOrAsk } from '../acts/weldActs.ts';
import { linkedOf, seamOf, weldFor, weldOf } from '../state/lookups.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import { Cited, MenuLine } from './MenuLine.tsx';
import { TEXTS } from './texts.ts';

/** What can be done where a vertical seam ends on a horizontal one. */
export function JunctionMenu({ model }: { model: TankRuleModel }) {
  const menu = useTankMap((state) => state.menu);
  const text = useTexts(TEXTS);
  // The menu state can be set without a junction, and its vertical seam may be missing from the
  // model. In both cases `at` becomes null and the menu stays shut.
  const junction = menu?.junction && seamOf(model, menu.junction.v) ? menu.junction : undefined;
  return (
    <ContextMenu enter at={junction ? menu : null} label={text.junction} onClose={() => showOnMap({ menu: null })}>
      {junction && <Items {...{ model, junction }} />}
    </ContextMenu>
  );
}

/** On the same half of the vertical seam. */
function filmsAt(model: TankRuleModel, { v, h, end }: SeamJunction): readonly PlannedMark[] {
  // A vertical seam can meet the same horizontal seam's films at either end, so position decides.
  // With a length of 2000 the half is 1000: a film at 1500, or at exactly 1000, belongs to the
  // top, one at 400 to the bottom. A film without a position counts as 0.
  const half = (seamByKey(model.layout).get(v)?.length ?? 0) / 2;
  return linkedOf(model, v).filter(
    ({ junction, hSeam, pos = 0 }) => junction && hSeam === h && pos >= half === (end === 'top'),
  );
}

function Items({ model, junction }: { model: TankRuleModel; junction: SeamJunction }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const reason = useAccess('tank').reason('edit');
  const { t } = model;
  // Without a segment of its own, the junction uses the whole horizontal seam.
  const { v, h, seg = h } = junction;
  const codeOf = (key: string) => seamOf(model, key)?.code ?? '';
  const films = filmsAt(model, junction);
  // Dismissed films and films with a parent are listed too, but they do not keep a new film from
  // being added.
  const hasFilm = films.some(({ status, parent }) => status !== 'dismissed' && !parent);
  const isEn = t.standard === 'EN14015';
  // `source` is split off for the citation, and the rest fills the slots of the coverage text.
  // Under EN14015 a fixed wording is shown instead of these figures.
  const { source, ...cover } = junctionCover(t, isEn ? 'h' : undefined);
  // When `weldFor` finds a weld for the segment but `weldOf` finds none, the horizontal seam's
  // code follows in brackets: "H2-3 (H2)" for a segment H2-3 of H2.
  const seamCode =
    seg !== h && weldFor(model, seg) && !weldOf(model, seg) ? `${codeOf(seg)} (${codeOf(h)})` : codeOf(seg);
  // A lack of access is named before an existing film as the reason for barring the new one. The
  // two last items read "in drawer" or "to log" depending on whether a weld is found.
  return (
    <>
      <MenuHeading>
        {text.junction} {codeOf(v)} × {codeOf(seg)}
      </MenuHeading>
      <MenuLine>
        {text.coverage}: {isEn ? text.coverEn : text.cover(cover)} — {citeLine(source, language)}
      </MenuLine>
      {films.map(({ key, filmId, status, auto, source: basis }) => (
        <MenuLine key={key}>
          {filmId ?? key} · {SPOT_LABEL[status][language]} · {auto ? clauseOf(basis, language) : text.manual}
        </MenuLine>
      ))}
      <MenuItem
        icon={Plus}
        reason={reason ?? (hasFilm ? text.hasFilm : undefined)}
        onPick={() => void addJunction(junction)}
      >
        {text.addJunction} {hasFilm && <Cited>{text.exists}</Cited>}
      </MenuItem>
      <MenuSeparator />
      <MenuItem onPick={() => openOrAsk(v)}>
        {(weldOf(model, v) ? text.inDrawer : text.toLog)({ code: codeOf(v) })}
      </MenuItem>
      <MenuItem onPick={() => openOrAsk(seg)}>
        {(weldFor(model, seg) ? text.inDrawer : text.toLog)({ code: seamCode })}
      </MenuItem>
    </>
  );
}
