/*
 * Draws the card for one planned mark: its place, method and status, the basis for it, its result
 * and, if it was dismissed, who did that and why. The mark brings most of what is told; the model
 * adds the layout that turns a key into a code, the plan in which a parent mark is looked up, and
 * the tank whose standard may decide the cover at a junction. `MarkCard` puts the card together
 * and leaves the sentence about that cover to `coverLine`. Nothing is kept or changed here.
 */
import type { Language } from '#model/language.ts';
import { exactText } from '#model/rounding.ts';
import { filmReason } from '#model/tank/dashboard/filmTexts.ts';
import { citeLine } from '#model/tank/marks/clauses.ts';
import { junctionCover } from '#model/tank/marks/junctionCover.ts';
import { MARK_KIND_LABEL, markKind } from '#model/tank/marks/markKind.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import { fmtDate, sourceLine } from '#model/tank/marks/markText.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { seamOrSegment } from '#model/tank/numbering/segments.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { verdictTone } from '#model/weldlog/tones.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { SPOT_COLOR, SPOT_STROKE } from '../look/markLook.ts';
import { filmName } from '../look/words.ts';
import { Pill } from './Pill.tsx';
import { TEXTS, type Texts } from './texts.ts';

/** What a film or another examination is for and how it came out, for a `HoverCard`. */
export function MarkCard({ model, mark }: { model: TankRuleModel; mark: PlannedMark }) {
  const text = useTexts(TEXTS).mark;
  const language = useLanguage();
  const { method, status, seam, seg, junction, filmId, extent, pos, film, welders = [] } = mark;
  const { source, moved, parent, result, dismissInfo } = mark;
  const kind = markKind(mark);
  // At a junction the seam is named even if the mark has a segment; elsewhere the segment goes
  // first and the seam stands in for a missing one. If the layout knows neither, the heading shows
  // this key itself.
  const place = (!junction && seg) || seam;
  // Undefined if there is no parent or the plan no longer holds it. The card then falls back from
  // the film's number to the bare key.
  const rejected = model.plan.marks.find(({ key }) => key === parent);
  // Parts that don't apply are false, undefined or empty here and are filtered out before joining.
  // The position is compared with undefined, so a film at 0 still tells where it lies.
  const about = [
    filmReason({ mark }, language),
    filmId && text.film({ film: filmId }),
    extent === 'spot' && pos !== undefined && text.position({ position: exactText(pos, language) }),
    film && !junction && text.filmLength({ length: exactText(film, language) }),
    welders.length > 0 && text.welders({ codes: welders.join(' + ') }),
  ];
  return (
    <>
      <h3>
        {seamOrSegment(model.layout, place)?.code ?? place} · {method} {MARK_KIND_LABEL[kind][language]}
        <Pill color={SPOT_COLOR[status]} edge={SPOT_STROKE[status]}>
          {SPOT_LABEL[status][language]}
        </Pill>
      </h3>
      <p data-tone="muted">{about.filter(Boolean).join(' · ')}</p>
      <h4>{text.basis}</h4>
      <blockquote>{sourceLine(source, language)}</blockquote>
      {moved && <blockquote>{text.moved}</blockquote>}
      {junction && <blockquote>{coverLine(model.t, mark, text, language)}</blockquote>}
      {parent && <blockquote>{text.parent({ mark: rejected?.filmId ?? parent })}</blockquote>}
      {result && (
        <>
          <h4>{text.result}</h4>
          <p data-tone={verdictTone(result.result)}>{filmName(result, language)}</p>
        </>
      )}
      {status === 'dismissed' && dismissInfo && (
        <>
          <h4>{text.dismissed}</h4>
          <p data-tone="wait">
            {[dismissInfo.reason, dismissInfo.by, fmtDate(dismissInfo.at, language)].filter(Boolean).join(' · ')}
          </p>
        </>
      )}
      <small>{text.hints[kind]}</small>
    </>
  );
}

/**
 * From the name of a standard as a mark's source writes it to the key that `junctionCover` takes.
 * A name that is not listed here is taken as API650 below.
 */
const BY_NAME: Readonly<Record<string, TankDefinition['standard']>> = { 'EN 14015': 'EN14015', 'API 620': 'API620' };

/** How far the film at a junction reaches. One that a user has added goes by the standard of its tank. */
function coverLine(
  { standard }: TankDefinition,
  { source: by, orient, cover }: PlannedMark,
  text: Texts['mark'],
  language: Language,
): string {
  // A source that names a standard decides by that name, whatever the tank is built to: 'EN 14015'
  // gives EN14015. Only a source without one goes by the tank.
  const known = junctionCover({ standard: by.standard ? (BY_NAME[by.standard] ?? 'API650') : standard }, orient);
  // The mark's own cover goes before the one of the rule. The clause that is cited comes from the
  // rule in both cases, so `known` is needed even then.
  const { h, v } = cover ?? known;
  return text.cover({
    h: exactText(h, language),
    v: exactText(v, language),
    cite: citeLine(known.source, language),
  });
}
