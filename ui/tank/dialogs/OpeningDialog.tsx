/*
 * Lets the user enter an opening in the shell or another zone of the tank, with its size, place,
 * pad and marks. The edited part lives in useTankPart, and each field sends back only the members
 * it changes. Around the fields the dialog shows what follows from them: the course in which the
 * opening lies, the names of its welds and, for the shell, the spacing findings of a trial layout.
 * The place around the tank is left to OpeningPlaceFields, which returns a complete new `pos`.
 */
import { Move } from 'lucide-react';
import { useMemo } from 'react';
import { exactText } from '#model/rounding.ts';
import { buildLayout } from '#model/tank/layout/buildLayout.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { courseAt } from '#model/tank/plates/openingWelds.ts';
import type { LayoutIssue } from '#model/tank/plates/tankLayout.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { TankOpening } from '#model/tank/record/opening.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../wizard/parts/LiveNumber.tsx';
import { optionsOf } from '../wizard/steps/optionsOf.ts';
import { Findings } from './Findings.tsx';
import { NECK_SIZES } from './newParts.ts';
import { OpeningPlaceFields } from './OpeningPlaceFields.tsx';
import styles from './PartDialog.module.css';
import { PartDialog } from './PartDialog.tsx';
import { TagField } from './TagField.tsx';
import { OPENING, PART } from './texts.ts';
import { useLastRead } from './useLastRead.ts';
import { useTankPart, withPart } from './useTankPart.ts';

interface OpeningDialogProps {
  project: TankView;
  /** The id of the opening that is to be changed. Without one it is a new one. */
  id?: string | undefined;
  /** Lets the user drag the saved opening to its place. */
  onPlace?: ((id: string) => void) | undefined;
  onClose(): void;
}

/**
 * These names serve three times: as members of the opening and as keys of the labels and the tips.
 * A new mark needs all three.
 */
const MARKS = ['lowType', 'onSeamAccepted', 'pwht'] as const;

/** A manhole, a nozzle or another opening of the tank that the view shows. */
export function OpeningDialog({ project, id, onPlace, onClose }: OpeningDialogProps) {
  const text = useTexts(OPENING);
  const shared = useTexts(PART);
  const language = useLanguage();
  const { tank } = project;
  const opened = useTankPart(project, 'openings', id);
  const { part: opening, patch, isBad, number } = opened;
  const { tag, type, zone, elevation, pos, padDia } = opening;
  // Undefined when no course lies at that elevation.
  const course = courseAt(layoutOf(tank).courses, elevation);
  // Only an opening in the shell can miss the courses. In the other zones the same member holds a
  // radius, as the label of its field shows.
  const isOutside = zone === 'shell' && !course;

  // Takes the opening into another zone and replaces the members that would mean something else
  // there.
  function move(next: TankOpening['zone']) {
    // Choosing the current zone again must not throw away the typed elevation and place.
    if (next === zone) return;
    // An angle is kept, while a place beside a seam turns into angle 0. The elevation is a height
    // in the shell and a radius elsewhere, so the old number cannot be taken along: the shell
    // starts at 900, the others halfway between centre and shell. A diameter of 10000 gives 2500.
    patch({
      zone: next,
      pos: { mode: 'angle', angle: pos.mode === 'angle' ? pos.angle : 0 },
      elevation: next === 'shell' ? 900 : Math.round(tank.diameter / 4),
    });
  }
  // Several fields turn "nothing" into a value of its own. A pad of 0 or less is stored as null,
  // which shows as 0 and removes the pad welds from the list below. A weld size of 0 or less
  // becomes undefined, and the thickness of the course stands as placeholder. NaN is not `<= 0`,
  // so it is passed on and not mistaken for "none". An unticked mark is stored as undefined, not
  // false. The roof can be chosen only if the tank has one.
  return (
    <PartDialog
      opened={opened}
      text={text}
      goOn={onPlace && { icon: Move, label: text.place, tip: text.placeTip, act: () => onPlace(opening.id) }}
      onClose={onClose}
    >
      <div className={styles.fields}>
        <TagField opened={opened} />
        <Field label={text.type}>
          <Select value={type} options={optionsOf(text.types)} onChange={(next) => patch({ type: next })} />
        </Field>
        <Field label={text.zone}>
          <Segmented
            full
            radio
            value={zone}
            options={optionsOf(text.zones).map((one) => ({ ...one, disabled: one.value === 'roof' && !tank.roof }))}
            onChange={move}
          />
        </Field>
        <Field label={text.size}>
          <LiveNumber measure="neck" sizes={NECK_SIZES} {...number('size')} />
        </Field>
        <Field
          label={zone === 'shell' ? text.elevation : text.radius}
          note={zone === 'shell' && course && text.course(course)}
          error={isBad('elevation') ? shared.noNumber : isOutside ? shared.outside : ''}
        >
          <LiveNumber measure="length" {...number('elevation')} />
        </Field>
        <Field label={text.pad}>
          <LiveNumber
            measure="plate"
            {...number('padDia')}
            value={padDia ?? 0}
            onChange={(next) => patch({ padDia: next <= 0 ? null : next })}
          />
        </Field>
        <Field label={text.weldSize} title={text.weldSizeTip}>
          <LiveNumber
            {...number('weldSize')}
            placeholder={course && exactText(course.thickness, language)}
            onChange={(next) => patch({ weldSize: next <= 0 ? undefined : next })}
          />
        </Field>
      </div>
      <OpeningPlaceFields tank={tank} opening={opening} course={course} onChange={(next) => patch({ pos: next })} />
      <div className={styles.checks}>
        {MARKS.map((name) => (
          <Check
            key={name}
            checked={opening[name] ?? false}
            title={text.tips[name]}
            onChange={(on) => patch({ [name]: on || undefined })}
          >
            {text.marks[name]}
          </Check>
        ))}
      </div>
      <Seams tag={tag} hasPad={padDia !== null} />
      {zone === 'shell' && <Spacing tank={tank} opening={opened.isSound ? opening : undefined} />}
    </PartDialog>
  );
}

/**
 * Lists the welds that the opening brings with it, each with its name.
 */
function Seams({ tag, hasPad }: { tag: string; hasPad: boolean }) {
  const text = useTexts(OPENING).welds;
  // The order matters, because the number in the name is the position in this list. Tag "M1" with
  // a pad gives N-M1-1 for the neck, N-M1-2 for the pad and N-M1-3 for pad to neck; without a pad
  // only N-M1-1 remains.
  const welds = hasPad ? [text.neck, text.pad, text.padNeck] : [text.neck];
  return (
    <p className={styles.line}>
      {useTexts(PART).seams}:{' '}
      {welds.map((weld, at) => (
        <span key={weld}>
          {at > 0 && ', '}
          <b>
            N-{tag}-{at + 1}
          </b>{' '}
          {weld}
        </span>
      ))}
      .
    </p>
  );
}

/**
 * Tells whether the opening keeps its distances, under a lead line chosen by the standard of the
 * tank. Its opening is undefined while the entries are not sound.
 */
function Spacing({ tank, opening }: { tank: TankDefinition; opening: TankOpening | undefined }) {
  const text = useTexts(OPENING);
  const shown = useLastRead(opening);
  // Each check lays out the whole tank, hence the memo. With nothing to check the list is empty.
  const findings = useMemo(() => (shown ? spacingOf(tank, shown) : []), [tank, shown]);
  return (
    <Findings tag={shown?.tag ?? ''} lead={text.spacing[tank.standard]} findings={findings}>
      {findings.length === 0 && text.spacingOk}
    </Findings>
  );
}

/**
 * Lays the tank out with the opening in place of its saved state or added to the others, and picks
 * the spacing issues that concern it. The tank itself is not changed.
 */
function spacingOf(tank: TankDefinition, opening: TankOpening): LayoutIssue[] {
  const { issues } = buildLayout({ ...tank, openings: withPart(tank.openings, opening) });
  // The same numbers 1 to 3 as in the weld names. All three keys are tried, with or without a pad.
  const welds = [1, 2, 3].map((no) => tankKey.openingWeld(opening.id, no));
  // One common key is enough, so an issue between two openings is found from the dialog of either,
  // provided it names a weld of both.
  return issues.filter(({ kind, keys }) => kind === 'openingSpacing' && keys.some((key) => welds.includes(key)));
}
