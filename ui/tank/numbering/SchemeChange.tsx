/*
 * Shows what another numbering scheme would do to a tank's codes, and applies it on request. The
 * figures on screen come from comparing the tank's present layout with one built under the new
 * scheme, and nothing is stored for that. Applying goes through the weld log store: its callback
 * makes the next tank and welds, and counts on the side what became different, for the toast.
 * Preview and application find the weld behind a seam through the same lookup.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { buildLayout } from '#model/tank/layout/buildLayout.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import {
  applySchemeChange,
  type LinkOf,
  previewSchemeChange,
  type SchemeChangePreview,
} from '#model/tank/numbering/schemeChange.ts';
import type { NumberingScheme } from '#model/tank/record/scheme.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Codes } from './Codes.tsx';
import styles from './SchemeChange.module.css';
import { TEXTS } from './texts.ts';

/** So many are told one by one. */
const [CODES, CONFLICTS] = [6, 5];

interface SchemeChangeProps {
  project: TankView;
  scheme: NumberingScheme;
  /**
   * Gets true once the store has taken the change and false on cancel. A refused change does not
   * call it, so the section stays open.
   */
  onClose(isApplied: boolean): void;
}

/** What another scheme would change, and the ways to apply it. */
export function SchemeChange({ project, scheme, onClose }: SchemeChangeProps) {
  const text = useTexts(TEXTS).change;
  const access = useAccess('tank').props('edit');
  // Only apply() reads this. The preview is worked out without it, so ticking the box leaves the
  // counts as they are.
  const [resetCodes, setResetCodes] = useState(false);
  // The large tank is laid out anew after the letter that was typed.
  const shown = useDeferredValue(scheme);
  // While someone types, `shown` may lag behind `scheme`, and the last preview stays until the new
  // layout is ready. Both inputs are compared by identity, so a new view of the tank also works it
  // out again.
  const preview = useMemo(() => previewOf(project, shown), [project, shown]);

  function apply(mode: 'rename' | 'newOnly') {
    // Takes `scheme`, not the deferred `shown`: what is applied is the latest entry, even if the
    // figures have not caught up.
    const done = applyScheme(project, scheme, mode, resetCodes);
    if (!done) return; // the store has told why
    onClose(true);
    const { codes, welds, skipped: count } = done;
    // The phrase brings its own comma, as it is set right behind the weld count. With 2 skipped it
    // reads ", 2 conflicts skipped"; with none it has to be empty.
    const skipped = count > 0 ? text.skipped({ count }) : '';
    showToast(mode === 'rename' ? text.renamed({ codes, welds, skipped }) : text.pinned);
  }
  const { changed, overrides, renames, conflicts } = preview;
  const taken = conflicts.slice(0, CONFLICTS).map(({ to }) => to);
  return (
    <section ref={comeIntoSight} className={styles.change} aria-label={text.open}>
      <p>
        <b>{text.codes({ count: changed.length })}</b>
      </p>
      {changed.length > 0 && (
        <p>
          <Codes groups={changed.slice(0, CODES).map(({ from, to }) => `${from} → ${to}`)} />
          {changed.length > CODES && ' …'}
        </p>
      )}
      <p>
        {text.overrides({ count: overrides })} · {text.renames({ count: renames.length })}
        {taken.length > 0 && (
          <>
            {' · '}
            <span className={styles.conflicts}>{text.conflicts({ codes: taken.join(', ') })}</span>
          </>
        )}
      </p>
      <Check checked={resetCodes} onChange={setResetCodes}>
        {text.reset}
      </Check>
      <div className={styles.acts}>
        <Button kind="primary" onClick={() => apply('rename')} {...access}>
          {text.rename}
        </Button>
        <Button onClick={() => apply('newOnly')} {...access}>
          {text.newOnly}
        </Button>
        <Button kind="quiet" onClick={() => onClose(false)}>
          {text.cancel}
        </Button>
      </div>
    </section>
  );
}

/**
 * Works out the links once and returns a lookup by seam key, so that asking for many seams does
 * not repeat the work. A seam without an entry gives undefined.
 */
function linkIn(view: TankView): LinkOf {
  const { bySeam } = linksOf(view, view.tank);
  return (key) => bySeam.get(key)?.id;
}

/**
 * Both layouts are of the same tank and differ in the scheme alone. The second is built from a
 * copy, which leaves the tank in the view as it was.
 */
function previewOf(view: TankView, scheme: NumberingScheme): SchemeChangePreview {
  const { tank, welds } = view;
  return previewSchemeChange(layoutOf(tank), buildLayout({ ...tank, scheme }), tank, welds, linkIn(view));
}

/** How many codes and weld numbers are others now, and how many kept theirs. Undefined: the change was refused. */
function applyScheme(
  { id, tank }: TankView,
  scheme: NumberingScheme,
  mode: 'rename' | 'newOnly',
  resetCodes: boolean,
): { codes: number; welds: number; skipped: number } | undefined {
  // Filled from inside the callback, since changeTank itself only tells whether the change was
  // taken. This relies on the callback having run before changeTank returns.
  let done = { codes: 0, welds: 0, skipped: 0 };
  // Only the ids come from the rendered view. The change starts from the view that the store
  // passes in, not from what was last drawn.
  const isTaken = useWeldLog.getState().changeTank(id, tank.id, (view) => {
    const before = layoutOf(view.tank);
    const linkOf = linkIn(view);
    const next = applySchemeChange(view, { scheme, mode, before, buildLayout, linkOf, resetCodes });
    // Compares the codes before with those the tank really got, so codes that stayed the same do
    // not count. The weld list is empty because only `changed` is read here.
    const { changed } = previewSchemeChange(before, layoutOf(next.tank), next.tank, [], linkOf);
    // Counts by identity: a weld is renamed if another object stands at its place. So
    // applySchemeChange must keep the order and hand back untouched welds as the same objects.
    const renamed = next.welds.filter((weld, at) => weld !== view.welds[at]);
    done = { codes: changed.length, welds: renamed.length, skipped: next.skipped.length };
    return { ...view, tank: next.tank, welds: next.welds };
  });
  return isTaken ? done : undefined;
}
