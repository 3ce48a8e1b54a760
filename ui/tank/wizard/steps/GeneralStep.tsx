/*
 * Collects what kind of tank is defined and how it is built: tag, standard, foundation, repair
 * mode, definition method and construction method. Some choices decide what else is shown: API620
 * and EN14015 each bring their own block of options, and repair mode opens a further check box and
 * a note. Simple fields go through patch, which merges a partial into the current tank; the
 * standard and the repair mode call edit directly, because their result depends on what the tank
 * already holds.
 */
import { changed } from '#model/change.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { refText } from '#model/weldlog/code/codeCitations.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { withRepairMode } from '../definition/newTank.ts';
import { Choice } from '../parts/Choice.tsx';
import styles from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { optionsOf } from './optionsOf.ts';
import { Api620Options, EN_DEFAULTS, En14015Options } from './StandardOptions.tsx';
import { GENERAL } from './texts.ts';

/** What kind of tank it is, and how it is built. */
export function GeneralStep({ tank, edit, isTagTaken }: StepProps & { isTagTaken: boolean }) {
  const text = useTexts(GENERAL);
  const language = useLanguage();
  // A tank without a foundation shows as ringwall; this default is for display and is not written
  // until the user picks a value. A missing api653 reads as repair mode off.
  const { tag, standard, foundation = 'ringwall', api653, definedBy, build } = tank;
  // Fits changes whose new value comes from the control alone and needs nothing from the current
  // tank.
  const patch = (change: Partial<TankDefinition>) => edit((now) => changed(now, change));
  // Choosing EN14015 fills in EN_DEFAULTS if the tank has no en14015 yet; answers given earlier
  // are kept, also while another standard is chosen. Turning repair mode off sets the whole api653
  // to undefined, so the reconstructed mark goes with it. Unticking reconstructed writes {
  // enabled: true } with that key left out, not set to false. A tag that is already taken brings a
  // warning but is still written.
  return (
    <>
      <div className={styles.fields}>
        <Field label={text.tag}>
          <Input warn={isTagTaken} value={tag} onChange={({ target }) => patch({ tag: target.value })} />
        </Field>
        <Field wide label={text.standard}>
          <Select
            value={standard}
            options={optionsOf(text.standards)}
            onChange={(chosen) =>
              edit((now) => ({
                ...now,
                standard: chosen,
                ...(chosen === 'EN14015' && { en14015: now.en14015 ?? EN_DEFAULTS }),
              }))
            }
          />
        </Field>
        <Field label={text.foundation} title="API 650 7.5.5.2">
          <Select
            value={foundation}
            options={optionsOf(text.foundations)}
            onChange={(chosen) => patch({ foundation: chosen })}
          />
        </Field>
      </div>
      {isTagTaken && <Note tone="wait">{text.tagTaken}</Note>}
      {standard === 'API620' && <Api620Options {...{ tank, edit }} />}
      {standard === 'EN14015' && <En14015Options {...{ tank, edit }} />}
      <div className={styles.group}>
        <div className={styles.checks}>
          <Check
            checked={api653?.enabled ?? false}
            title={refText('API 653 (2014, Ek 2 2020) 12.1 / 12.2', language)}
            onChange={(on) => edit((now) => (on ? withRepairMode(now) : changed(now, { api653: undefined })))}
          >
            {text.repair}
          </Check>
          {api653?.enabled && (
            <Check
              checked={api653.reconstructed ?? false}
              onChange={(on) => patch({ api653: { enabled: true, ...(on && { reconstructed: true }) } })}
            >
              {text.reconstructed}
            </Check>
          )}
        </div>
        {api653?.enabled && <p className={styles.note}>{text.repairNote}</p>}
      </div>
      <Choice
        title={text.method}
        value={definedBy}
        options={[
          { value: 'fromDiameter', label: text.fromDiameter, hint: text.fromDiameterHint },
          { value: 'explicit', label: text.explicit, hint: text.explicitHint },
        ]}
        onChange={(chosen) => patch({ definedBy: chosen })}
      />
      <Choice
        title={text.build}
        value={build}
        options={[
          { value: 'classic', label: text.classic, hint: text.classicHint },
          { value: 'jacking', label: text.jacking, hint: text.jackingHint },
        ]}
        onChange={(chosen) => patch({ build: chosen })}
      />
      <p className={styles.note}>{text.buildNote}</p>
    </>
  );
}
