/*
 * Renders the further questions that API 620 and EN 14015 bring, each block editing its own
 * optional record of the tank. Both work alike: they read the record with defaults filled in, and
 * on a change merge it into the current record, or into a starting one if the tank has none.
 * Showing a default does not write it. EN_DEFAULTS is exported so that GeneralStep can start a
 * tank from the same values when that standard is chosen.
 */
import { type Change, changed } from '#model/change.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { refText } from '#model/weldlog/code/codeCitations.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { optionsOf } from './optionsOf.ts';
import { GENERAL } from './texts.ts';

type Options = Pick<StepProps, 'tank' | 'edit'>;
/**
 * The records may be absent on a tank; NonNullable gives the type of one that is there.
 */
type Of620 = NonNullable<TankDefinition['api620']>;
type OfEn = NonNullable<TankDefinition['en14015']>;

/**
 * preferUt is left out and reads as false.
 */
export const EN_DEFAULTS: OfEn = { yield: 'lt355', material: 'carbon', process: 'manual' };

/** What API 620 asks of a tank besides. */
export function Api620Options({ tank, edit }: Options) {
  const text = useTexts(GENERAL);
  const language = useLanguage();
  // A missing uniformBottom reads as ticked, a missing backingStrips as unticked. This is why
  // their handlers differ: an unticked uniformBottom has to be stored as false, or it would read
  // as true again, while backingStrips can go back to undefined.
  const { efficiency = 'spot', uniformBottom = true, backingStrips = false } = tank.api620 ?? {};
  // Ticking the backing strips on a tank without api620 gives { efficiency: 'spot', backingStrips:
  // true }; uniformBottom stays unset and still reads as true.
  const change = (changes: Change<Of620>) =>
    edit((now) => ({ ...now, api620: changed(now.api620 ?? { efficiency: 'spot' }, changes) }));
  return (
    <div className={styles.group}>
      <div className={styles.fields}>
        <Field label={text.efficiency} title={refText('API 620 Tablo 5-2, 5.26.4, 7.17', language)}>
          <Select
            value={efficiency}
            options={optionsOf(text.efficiencies)}
            onChange={(chosen) => change({ efficiency: chosen })}
          />
        </Field>
      </div>
      <div className={styles.checks}>
        <Check checked={uniformBottom} title="API 620 5.26.6" onChange={(on) => change({ uniformBottom: on })}>
          {text.uniformBottom}
        </Check>
        <Check
          checked={backingStrips}
          title="API 620 7.17.1.3"
          onChange={(on) => change({ backingStrips: on || undefined })}
        >
          {text.backingStrips}
        </Check>
      </div>
      <p className={styles.note}>{text.api620}</p>
    </div>
  );
}

/** What EN 14015 asks of a tank besides. */
export function En14015Options({ tank, edit }: Options) {
  const text = useTexts(GENERAL);
  const language = useLanguage();
  // The tank's values are spread last and win over the defaults: { process: 'semiauto' } reads as
  // lt355, carbon, semiauto. yield gets another name because modules are strict code, where it is
  // a reserved word.
  const { yield: strength, material, process, preferUt = false } = { ...EN_DEFAULTS, ...tank.en14015 };
  // Merges as the reading above does, so an edit also writes the defaults that the record lacks.
  const change = (changes: Change<OfEn>) =>
    edit((now) => ({ ...now, en14015: changed({ ...EN_DEFAULTS, ...now.en14015 }, changes) }));
  return (
    <div className={styles.group}>
      <div className={styles.fields}>
        <Field label={text.yield} title={refText('EN 14015 Tablo 29 d, Tablo 30, 19.9.1', language)}>
          <Select value={strength} options={optionsOf(text.yields)} onChange={(chosen) => change({ yield: chosen })} />
        </Field>
        <Field label={text.material} title={refText('EN 14015 Tablo 30 / 31', language)}>
          <Select
            value={material}
            options={optionsOf(text.materials)}
            onChange={(chosen) => change({ material: chosen })}
          />
        </Field>
        <Field label={text.process} title={refText('EN 14015 Tablo 30 not 4', language)}>
          <Select
            value={process}
            options={optionsOf(text.processes)}
            onChange={(chosen) => change({ process: chosen })}
          />
        </Field>
      </div>
      <div className={styles.checks}>
        <Check checked={preferUt} onChange={(on) => change({ preferUt: on || undefined })}>
          {text.preferUt}
        </Check>
      </div>
    </div>
  );
}
