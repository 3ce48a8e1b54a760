/*
 * Draws the card of one plate: its size and material, its heat and certificate, how that heat was
 * received, and the state of the seams along it. The plate itself holds the first two; the seams
 * and their states are looked up in the tank's model. `Received` is a component of its own, so
 * that the inspection records are read only for a plate that has a heat number. Both lists are cut
 * at the same limit.
 */
import { inspectionsOfHeat } from '#model/inspection/heatUses.ts';
import { VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { exactText, wholeText } from '#model/rounding.ts';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutPlate } from '#model/tank/plates/tankLayout.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Pill } from './Pill.tsx';
import { StateSquare } from './StateSquare.tsx';
import { seamsAlong, statusAlong } from './seamsAlong.ts';
import { TEXTS } from './texts.ts';

/** The most seams that are listed, and the most inspections: a lot may have dozens of samples. */
const MOST = 8;

/** What a plate is, where it comes from and how its seams stand, for a `HoverCard`. */
export function PlateCard({ model, plate }: { model: TankRuleModel; plate: LayoutPlate }) {
  const text = useTexts(TEXTS).plate;
  const language = useLanguage();
  const { key, code, closure, custom, length, width, thickness, material, heatNo, certNo } = plate;
  // Cut before anything is drawn, so states are looked up for eight seams at most. With no seam
  // the heading is left out as well.
  const seams = seamsAlong(model, key).slice(0, MOST);
  return (
    <>
      <h3>
        {code}
        {closure && <Pill color="#c6d3e0">{text.closure}</Pill>}
        {custom && <Pill color="#e4e4e4">{text.custom}</Pill>}
      </h3>
      <p data-tone="muted">
        {wholeText(length, language)} × {wholeText(width, language)} × {exactText(thickness, language)} mm
        {material && ` · ${material}`}
      </p>
      <h4>{text.trace}</h4>
      <p>
        Heat: {heatNo || <span data-tone="wait">{text.noHeat}</span>}
        {certNo && ` · ${text.cert({ no: certNo })}`}
      </p>
      {heatNo && <Received heat={heatNo} />}
      {seams.length > 0 && <h4>{text.seams}</h4>}
      {seams.map((seam) => {
        // May be undefined for a seam without a state. The square is given that as it is, while
        // the label falls back to pending.
        const status = statusAlong(model, seam);
        return (
          <p key={seam.key}>
            <StateSquare status={status} /> {seam.code} · {MAP_STATE_LABEL[status?.state ?? 'pending'][language]}
          </p>
        );
      })}
      <small>{text.hint}</small>
    </>
  );
}

/** How the material of a heat was received. */
function Received({ heat }: { heat: string }) {
  const text = useTexts(TEXTS).plate;
  const language = useLanguage();
  // This hook and the two reads around it stand before the first return, since React needs the
  // same hooks in the same order on each render.
  const loaded = useLoaded(useInspection);
  const found = inspectionsOfHeat(
    useInspection((state) => state.records),
    heat,
  );
  // Until the records are loaded an empty list proves nothing, and the card would wrongly say that
  // the heat has no inspection.
  if (!loaded) return null;
  if (found.length === 0) return <p data-tone="muted">{text.noInspection}</p>;
  return (
    <>
      {found.slice(0, MOST).map((record) => {
        // 'nok' is shown as bad and 'ok' as good; any other verdict counts as waiting. Of eleven
        // records eight are judged here and the line below says +3.
        const verdict = summaryOf(record).final;
        return (
          <p key={record.id} data-tone={verdict === 'nok' ? 'bad' : verdict === 'ok' ? 'ok' : 'wait'}>
            {text.inspection({ no: record.no, verdict: VERDICT_TEXT[verdict][language] })}
          </p>
        );
      })}
      {found.length > MOST && <p data-tone="muted">+{found.length - MOST}</p>}
    </>
  );
}
