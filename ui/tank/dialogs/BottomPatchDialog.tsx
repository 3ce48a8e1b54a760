/*
 * Lets the user enter a patch on the tank bottom and judges it while it is typed. useTankPart
 * supplies the edited part, the function that changes it and the props of the number fields;
 * PartDialog frames them. Once the entries are sound, the plate goes to Judged, which builds a
 * trial layout with it. From that layout come the answer whether it touches the critical zone and
 * the findings about its seam.
 */
import { useMemo } from 'react';
import { isInCriticalZone } from '#model/tank/checks/criticalZone.ts';
import { buildLayout } from '#model/tank/layout/buildLayout.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { BottomPatch } from '#model/tank/record/patches.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../wizard/parts/LiveNumber.tsx';
import { optionsOf } from '../wizard/steps/optionsOf.ts';
import { Findings } from './Findings.tsx';
import styles from './PartDialog.module.css';
import { PartDialog } from './PartDialog.tsx';
import type { PatchDialogProps } from './PatchDialog.tsx';
import { TagField } from './TagField.tsx';
import { BOTTOM_PATCH, PATCH } from './texts.ts';
import { useLastRead } from './useLastRead.ts';
import { useTankPart, withPart } from './useTankPart.ts';

/** A plate that is welded onto the bottom of an existing tank, or a repair by weld metal. */
export function BottomPatchDialog({ project, id, onClose }: PatchDialogProps) {
  const text = useTexts(BOTTOM_PATCH);
  const ofPatch = useTexts(PATCH);
  const { tank } = project;
  const opened = useTankPart(project, 'bottomPatches', id);
  const { part: plate, patch, number } = opened;
  const { kind, shape } = plate;
  // A circle needs one measure only: `w` is then labelled as the diameter and the field for `h` is
  // hidden. Changing the shape patches nothing but the shape, so the number in `w` stays and is
  // read in the new sense.
  const isRound = shape === 'circle';
  return (
    <PartDialog opened={opened} text={text} onClose={onClose}>
      <div data-wide className={styles.fields}>
        <TagField opened={opened} />
        <Field label={ofPatch.kind}>
          <Select value={kind} options={optionsOf(text.kinds)} onChange={(next) => patch({ kind: next })} />
        </Field>
        <Field label={ofPatch.shape}>
          <Select value={shape} options={optionsOf(text.shapes)} onChange={(next) => patch({ shape: next })} />
        </Field>
        <Field label={text.angle}>
          <LiveNumber {...number('angle')} />
        </Field>
        <Field label={text.radius} note={text.shellRadius({ radius: Math.round(tank.diameter / 2) })}>
          <LiveNumber measure="length" {...number('radius')} />
        </Field>
        <Field label={isRound ? ofPatch.diameter : text.along}>
          <LiveNumber measure="plate" {...number('w')} />
        </Field>
        {!isRound && (
          <Field label={text.radial}>
            <LiveNumber measure="plate" {...number('h')} />
          </Field>
        )}
        <Field label={ofPatch.thickness}>
          <LiveNumber {...number('thickness')} />
        </Field>
      </div>
      <Judged tank={tank} plate={opened.isSound ? plate : undefined} />
    </PartDialog>
  );
}

/**
 * Gets undefined for the plate while the entries are not sound.
 */
function Judged({ tank, plate }: { tank: TankDefinition; plate: BottomPatch | undefined }) {
  const text = useTexts(BOTTOM_PATCH);
  // Can still be undefined, so the tag below has a fallback and judge has an answer for a missing
  // plate.
  const shown = useLastRead(plate);
  // A whole layout is built for each judgement, so it is repeated only for another tank or plate.
  const { isCritical, findings } = useMemo(() => judge(tank, shown), [tank, shown]);
  // A repair by weld metal comes first: inside the critical zone it still gets the repair wording,
  // while the lead line says that the zone is critical.
  const more = shown?.kind === 'weldRepair' ? text.ndtRepair : isCritical ? text.ndtCritical : '';
  return (
    <Findings tag={shown?.tag ?? ''} lead={isCritical ? text.critical : text.notCritical} findings={findings}>
      <span className={styles.finding}>
        {text.ndt}
        {more}
      </span>
    </Findings>
  );
}

/**
 * Tries the plate out on a copy of the tank, so nothing has to be saved for the checks to run.
 * Without a plate the result is not critical and has no findings.
 */
function judge(tank: TankDefinition, plate: BottomPatch | undefined) {
  if (!plate) return { isCritical: false, findings: [] };
  const layout = buildLayout({ ...tank, bottomPatches: withPart(tank.bottomPatches ?? [], plate) });
  // The outline comes from the trial layout, so the zone check works with the polygon that was
  // laid out and not with the typed measures. If the layout has no such plate, it counts as not
  // critical.
  const outline = plateByKey(layout).get(tankKey.bottomPatchPlate(plate.id))?.poly;
  // Only issues that name the seam of this patch are kept; what the layout says of other parts
  // does not belong in this dialog.
  return {
    isCritical: outline !== undefined && isInCriticalZone(tank, outline),
    findings: layout.issues.filter(({ keys }) => keys.includes(tankKey.bottomPatchSeam(plate.id))),
  };
}
