// The plates and openings that were let into a tank. Each entry opens its dialog.
import { TriangleAlert } from 'lucide-react';
import { exactText } from '#model/rounding.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { seamByKey } from '#model/tank/plates/layoutIndex.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { TankOpening } from '#model/tank/record/opening.ts';
import type { BottomPatch, ShellPatch } from '#model/tank/record/patches.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { goto, showOnMap } from '../state/mapState.ts';
import { ItemList } from './ItemList.tsx';
import styles from './SideColumn.module.css';
import { TEXTS } from './texts.ts';

interface PartListProps {
  model: TankRuleModel;
  label: string;
}

/**
 * Leaves out false and empty parts, so that no separator stands alone: 'a', false, 'b' become 'a ·
 * b'.
 */
const joined = (parts: readonly (string | false)[]) => parts.filter(Boolean).join(' · ');

/** Numbers as the page writes them, and the words of the lists. */
function useWords() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const mm = (value: number) => exactText(value, language);
  // A circle is told by w alone, its h is not read: w 600 gives Ø600, while another shape of 600
  // by 400 gives 600×400.
  const size = ({ shape, w, h }: Pick<ShellPatch | BottomPatch, 'shape' | 'w' | 'h'>) =>
    shape === 'circle' ? `Ø${mm(w)}` : `${mm(w)}×${mm(h)}`;
  return { text, mm, size };
}

/**
 * Patches of the shell. Focus on an entry moves the map to the plate of the patch, a click opens
 * its dialog by the id. A tank without the patches field gives an empty list.
 */
export function PatchList({ model, label }: PartListProps) {
  const { text, mm, size } = useWords();
  const items = (model.t.patches ?? []).map((patch) => {
    const { id, tag, kind, thickness, angle, elevation } = patch;
    const place = `${mm(angle)}° / ${mm(elevation)}`;
    return {
      id,
      onClick: () => showOnMap({ patchDlg: id }),
      onLook: () => goto(tankKey.patchPlate(id)),
      children: (
        <>
          <b>{tag}</b> {joined([text.parts[kind], size(patch), `t ${mm(thickness)}`, place])}
        </>
      ),
    };
  });
  return <ItemList label={label} items={items} />;
}

export function BottomPatchList({ model, label }: PartListProps) {
  const { text, mm, size } = useWords();
  // Keys of everything that an issue other than info names. A patch gets the triangle if the key
  // of its seam is among them, so an issue that names only other keys leaves it unmarked.
  const doubted = new Set(model.layout.issues.flatMap(({ severity, keys }) => (severity === 'info' ? [] : keys)));
  const items = (model.t.bottomPatches ?? []).map((patch) => {
    const { id, tag, kind, thickness, angle, radius } = patch;
    const seam = tankKey.bottomPatchSeam(id);
    const place = `${mm(angle)}° / R${mm(radius)}`;
    return {
      id,
      onClick: () => showOnMap({ bpDlg: id }),
      onLook: () => goto(seam),
      children: (
        <>
          <b>{tag}</b>
          <span className={styles.grows}>{joined([text.parts[kind], size(patch), `t ${mm(thickness)}`, place])}</span>
          {doubted.has(seam) && <TriangleAlert size={14} className={styles.warning} aria-label={text.parts.hasIssue} />}
        </>
      ),
    };
  });
  return <ItemList label={label} items={items} />;
}

export function OpeningList({ model, label }: PartListProps) {
  const { text, mm } = useWords();
  const { openings } = model.t;
  const seams = seamByKey(model.layout);
  // What is left in zones holds the words for places, so a zone other than shell is looked up by
  // its own name; a new zone needs a text of that name.
  const { manhole, nozzle, none, ...zones } = text.openings;
  const placeOf = ({ zone, elevation }: TankOpening) =>
    zone === 'shell' ? zones.elevation({ mm: mm(elevation) }) : zones[zone];
  // An opening is placed by an angle, or by a distance from a seam. If the layout has no seam of
  // that key, a question mark takes the place of its code, as in "? +250".
  const positionOf = ({ pos }: TankOpening) =>
    pos.mode === 'angle' ? `${mm(pos.angle)}°` : `${seams.get(pos.seamKey)?.code ?? '?'} +${mm(pos.distance)}`;
  // Has to come after useWords, since React needs the same hooks called on every render, with or
  // without openings.
  if (openings.length === 0) return <p className={styles.note}>{none}</p>;
  const items = openings.map((opening) => {
    const { id, tag, type, size, padDia } = opening;
    // The layout may lack this seam; then focus on the entry leaves the map where it is, while a
    // click still opens the dialog.
    const weld = tankKey.openingWeld(id, 1);
    return {
      id,
      onClick: () => showOnMap({ opening: id }),
      onLook: () => seams.has(weld) && goto(weld),
      children: (
        <>
          <b>{tag}</b>{' '}
          {joined([
            `${type === 'manhole' ? manhole : nozzle} Ø${mm(size)}`,
            placeOf(opening),
            positionOf(opening),
            padDia !== null && `pad Ø${mm(padDia)}`,
          ])}
        </>
      ),
    };
  });
  return <ItemList label={label} items={items} />;
}
