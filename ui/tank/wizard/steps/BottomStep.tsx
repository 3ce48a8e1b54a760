/*
 * Renders the wizard step for the tank bottom: a choice between the full plate layout and the
 * annular ring alone, number fields for ring and plates, then a preview and the matching issues.
 * Edits pass through nested updaters: ring and plate merge into their own part of the bottom,
 * change merges that part into the tank, and edit receives a function of the current tank. The
 * step holds no state of its own.
 */
import type { TankBottom } from '#model/tank/record/bottom.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { Choice } from '../parts/Choice.tsx';
import { IssueList } from '../parts/IssueList.tsx';
import { Num } from '../parts/Num.tsx';
import { Preview } from '../parts/Preview.tsx';
import styles from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { useCatalog } from '../parts/useCatalog.ts';
import { BOTTOM } from './texts.ts';

/**
 * Limits the issue list of this step to this kind. Declared outside the component, so that each
 * render passes the same array.
 */
const KINDS = ['annularWidth'];

/** The annular ring, and the plates within it. */
export function BottomStep({ tank, edit }: StepProps) {
  const text = useTexts(BOTTOM);
  const { widths, lengths, thicknesses } = useCatalog(tank);
  const { mode, annular, plates } = tank.bottom;
  // Takes a function, so that nested parts are merged from the bottom that edit hands over and not
  // from the rendered one. Built from rendered values, a second edit before the next render could
  // undo the first.
  const change = (changes: (bottom: TankBottom) => Partial<TankBottom>) =>
    edit((now) => ({ ...now, bottom: { ...now.bottom, ...changes(now.bottom) } }));
  // The current ring is spread first; a bare { width } would drop count, projection and thickness.
  const ring = (changes: Partial<TankBottom['annular']>) =>
    change((bottom) => ({ annular: { ...bottom.annular, ...changes } }));
  // Switching the mode leaves these values in the tank, so they show again on return to
  // fullLayout.
  const plate = (changes: Partial<TankBottom['plates']>) =>
    change((bottom) => ({ plates: { ...bottom.plates, ...changes } }));
  // The ring count is rounded, then held at 3 or more: 7.6 is stored as 8, and 2.4 becomes 2 and
  // is stored as 3.
  return (
    <>
      <Choice
        untitled
        title={text.title}
        value={mode}
        options={[
          { value: 'fullLayout', label: text.fullLayout, hint: text.fullLayoutHint },
          { value: 'annularOnly', label: text.annularOnly, hint: text.annularOnlyHint },
        ]}
        onChange={(chosen) => change(() => ({ mode: chosen }))}
      />
      <div className={styles.fields}>
        <Field label={text.count}>
          <Num
            measure="count"
            value={annular.count}
            onChange={(count) => ring({ count: Math.max(3, Math.round(count)) })}
          />
        </Field>
        <Field label={text.width}>
          <Num measure="plate" positive value={annular.width} onChange={(width) => ring({ width })} />
        </Field>
        <Field label={text.projection}>
          <Num measure="plate" value={annular.projection} onChange={(projection) => ring({ projection })} />
        </Field>
        <Field label={text.thickness}>
          <Num positive value={annular.thickness} sizes={thicknesses} onChange={(thickness) => ring({ thickness })} />
        </Field>
        {mode === 'fullLayout' && (
          <>
            <Field label={text.plateWidth}>
              <Num
                measure="plate"
                positive
                value={plates.width}
                sizes={widths}
                onChange={(width) => plate({ width })}
              />
            </Field>
            <Field label={text.plateLength}>
              <Num
                measure="plate"
                positive
                value={plates.length}
                sizes={lengths}
                onChange={(length) => plate({ length })}
              />
            </Field>
            <Field label={text.plateThickness}>
              <Num
                positive
                value={plates.thickness}
                sizes={thicknesses}
                onChange={(thickness) => plate({ thickness })}
              />
            </Field>
            <Field label={text.lap}>
              <Num measure="plate" value={plates.lap} onChange={(lap) => plate({ lap })} />
            </Field>
          </>
        )}
      </div>
      <Preview tank={tank} view="bottom" />
      <IssueList tank={tank} kinds={KINDS} />
      <p className={styles.note}>{text.note}</p>
    </>
  );
}
