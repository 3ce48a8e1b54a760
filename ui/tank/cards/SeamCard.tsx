/*
 * Draws the card of a seam or segment in a short or a full form. `SeamCard` reads state, weld and
 * badge from the model's status entry, builds the heading and the list of examinations once, and
 * uses both in either form. The full form adds the weld with its welders, results and approvals,
 * and the plates the seam joins. `Held` tells why a weld stands otherwise than its own results
 * would have it, and `Plates` resolves the plate keys of the seam. The card only reads what it is
 * given.
 */
import { exactText, wholeText } from '#model/rounding.ts';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import { wholeSeam } from '#model/tank/record/keys.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { StatusGate } from '#model/weldlog/status/tankGates.ts';
import { STATUS_LABEL } from '#model/weldlog/status/weldStatus.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { BADGE_COLOR, colorOf } from '../look/seamLook.ts';
import { NdtSources } from './NdtSources.tsx';
import { Pill } from './Pill.tsx';
import { TEXTS } from './texts.ts';
import { WelderLines } from './WelderLines.tsx';
import { WeldLines } from './WeldLines.tsx';
import type { WelderCheckInfo } from './welderCheck.ts';

interface SeamCardProps {
  /** The view of the tank. */
  project: WeldLogProject;
  model: TankRuleModel;
  /** Or a segment, seen as one. */
  seam: LayoutSeam;
  /**
   * Used in the full form only, for the lines about the welders.
   */
  welders: WelderCheckInfo;
  /** Another seam bears its code. */
  isClash: boolean;
  /** The drawing is far away: only the most important. */
  compact: boolean;
  /** It shows above the model, where less can be done with a seam. */
  in3d?: boolean | undefined;
}

/** How a seam stands, for a `HoverCard`. */
export function SeamCard({ project, model, seam, welders, isClash, compact, in3d }: SeamCardProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { st, active, gates } = model;
  const { key, code, thickness, length } = seam;
  // Whether a seam is active is recorded for whole seams, so a segment has to ask by the key of
  // its seam.
  const whole = wholeSeam(key);
  // A segment without a weld of its own is welded with its seam, and drawn like it.
  const status = st.get(key) ?? st.get(whole);
  // Without an entry the seam counts as pending and has no weld. The entry may be that of the
  // whole seam, and then `weld` is the seam's weld, while marks and plates still follow the
  // segment in `seam`.
  const { state = 'pending', weldStatus = 'ndtPending', weld, repaired, cycle, badge } = status ?? {};
  // Gates are kept by the id of the weld. One is told only where its status differs from its base,
  // that is, where the rules have changed the outcome.
  const gate = weld && gates.get(weld.id);
  // Made before the forms part, as both show it; `compact` decides how much it tells.
  const ndt = <NdtSources {...{ project, model, seam, weld, compact }} />;
  const sizes = [`t=${exactText(thickness, language)} mm`, `${wholeText(length, language)} mm`];
  // Shared by both forms. The repair badge shows its cycle, and a missing or zero cycle leaves a
  // bare "R". The reasons of a gate are cut to two in the short form and four in the full one.
  const head = (
    <>
      <h3>
        {code}
        <Pill color={colorOf(status)}>{weld ? STATUS_LABEL[weldStatus][language] : text.pending}</Pill>
        {weld && repaired && <Pill color={BADGE_COLOR.repaired}>R{cycle || ''}</Pill>}
        {badge && <Pill color={BADGE_COLOR.approval}>{badge}</Pill>}
      </h3>
      <p data-tone="muted">{[MAP_STATE_LABEL[state][language], ...sizes].join(' · ')}</p>
      {isClash && <p data-tone="bad">⚠ {text.clash}</p>}
      {gate && gate.status !== gate.base && <Held gate={gate} most={compact ? 2 : 4} />}
      {!active.has(whole) && <p data-tone="wait">{text.notActive}</p>}
    </>
  );
  // The short form puts the weld in one line and names its number only if it differs from the code
  // of the seam. Missing welders or a missing date become a dash.
  if (compact)
    return (
      <>
        {head}
        {weld && (
          <p>
            {weld.weldNo !== code && `${weld.weldNo} · `}
            {weld.welders || '—'} · {formatDate(weld.date, language) || '—'}
          </p>
        )}
        {ndt}
        <small>{text.short}</small>
      </>
    );
  return (
    <>
      {head}
      {weld ? (
        <WeldLines {...{ project, weld, weldStatus, code }}>
          <WelderLines weld={weld} info={welders} />
        </WeldLines>
      ) : (
        <>
          <h4>{text.weld}</h4>
          <p>{text.noWeld}</p>
        </>
      )}
      {ndt}
      <Plates {...{ model, seam }} />
      <small>{text[in3d ? 'hints3d' : 'hints'][weld ? 'weld' : 'add']}</small>
    </>
  );
}

/** The rules hold back a weld that its own results would accept. */
function Held({ gate: { status, base, reasons }, most }: { gate: StatusGate; most: number }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // With five reasons and `most` at 2, two are written out and " +3" follows.
  const shown = reasons.slice(0, most).map((reason) => reason[language]);
  const more = reasons.length - shown.length;
  return (
    <p data-tone={status === 'repairRequired' ? 'bad' : 'wait'}>
      ⚠ {text.held({ base: STATUS_LABEL[base][language] })} {shown.join(' · ')}
      {more > 0 && ` +${more}`}
    </p>
  );
}

/** So many are told one by one. */
const PLATES = 4;

/**
 * The plates that the seam joins, with size and heat. Up to four are listed one by one; more are
 * summed up, so that six plates of which five have a heat number give a count of 6 and 5 known.
 */
function Plates({ model: { layout }, seam }: { model: TankRuleModel; seam: LayoutSeam }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // A key that the layout doesn't hold adds nothing to the list, so the count below is of plates
  // found and not of keys.
  const plates = seam.plates.flatMap((key) => plateByKey(layout).get(key) ?? []);
  if (plates.length === 0) return null;
  const known = plates.filter(({ heatNo }) => heatNo).length;
  return (
    <>
      <h4>{text.plates}</h4>
      {plates.length > PLATES ? (
        <p>{text.manyPlates({ count: plates.length, known })}</p>
      ) : (
        plates.map(({ key, code, length, width, thickness, heatNo }) => (
          <p key={key}>
            {code} · {[length, width, thickness].map((size) => exactText(size, language)).join('×')} ·{' '}
            {heatNo ? `heat ${heatNo}` : <span data-tone="wait">{text.noHeat}</span>}
          </p>
        ))
      )}
    </>
  );
}
