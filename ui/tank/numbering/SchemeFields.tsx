/*
 * Edits a numbering scheme next to a small sample tank that is numbered by it. The scheme is not
 * kept here: it comes in as `value`, every accepted edit goes out as a whole new scheme through
 * onChange, and the caller has to pass it back in. The drawing and the example codes are both made
 * from one sample, so they agree with each other. The detailed entries appear only for presets
 * other than 'course', and the templates only for 'custom'.
 */
import { type ReactNode, useMemo } from 'react';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { DEFAULT_TEMPLATE, SCHEME_KIND_LABEL } from '#model/tank/numbering/schemeTemplate.ts';
import {
  type NumberingScheme,
  normalizeScheme,
  type SchemeKind,
  SEQUENTIAL_DEFAULT,
} from '#model/tank/record/scheme.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { LiveNumber } from '../wizard/parts/LiveNumber.tsx';
import { Codes } from './Codes.tsx';
import { MiniPreview } from './MiniPreview.tsx';
import { examplesOf, previewTank } from './previewTank.ts';
import styles from './SchemeFields.module.css';
import { SteadyInput } from './SteadyInput.tsx';
import { TEXTS } from './texts.ts';

/**
 * The order of the label record is the order of the entries on screen.
 */
const KINDS = Object.keys(SCHEME_KIND_LABEL) as SchemeKind[];
const PRESETS = ['course', 'sequential', 'custom'] as const;

/** The scheme of a tank that has none: its own code templates apply. */
export const BY_COURSE: NumberingScheme = { ...SEQUENTIAL_DEFAULT, preset: 'course' };

interface SchemeFieldsProps {
  /**
   * Undefined for a tank without a scheme. BY_COURSE is then shown in its place, but it is not
   * reported through onChange until something is chosen.
   */
  value: NumberingScheme | undefined;
  /** The sample is numbered like this tank where the scheme says nothing. */
  base?: TankDefinition;
  onChange(scheme: NumberingScheme): void;
}

/** How a tank is numbered, with a sample that follows every key. */
export function SchemeFields({ value, base, onChange }: SchemeFieldsProps) {
  const text = useTexts(TEXTS);
  const scheme = value ?? BY_COURSE;
  const isByCourse = scheme.preset === 'course';
  // A course scheme is passed on as undefined, which leaves the sample to the code templates of
  // `base`. The memo goes by identity; BY_COURSE is one constant object, so a missing value does
  // not rebuild the sample at every render.
  const sample = useMemo(() => previewTank(isByCourse ? undefined : scheme, base), [isByCourse, scheme, base]);

  /** What a course scheme holds besides is out of sight: another one begins with the defaults. */
  function choose(preset: NumberingScheme['preset']) {
    // From 'sequential' with prefix "X" to 'custom', the "X" stays. From 'custom' to 'course' it
    // is still carried along, but going on from there to 'sequential' starts from
    // SEQUENTIAL_DEFAULT and drops it.
    const next = preset === 'course' || !isByCourse ? scheme : SEQUENTIAL_DEFAULT;
    onChange({ ...next, preset });
  }
  return (
    <div className={styles.scheme}>
      <Segmented
        radio
        size={28}
        aria-label={text.scheme}
        value={scheme.preset}
        options={PRESETS.map((preset) => ({ value: preset, label: text.presets[preset] }))}
        onChange={choose}
      />
      {!isByCourse && <Entries scheme={scheme} onChange={onChange} />}
      {!isByCourse && <p className={styles.note}>{text.tokens}</p>}
      <MiniPreview tank={sample} />
      <p className={styles.note}>
        {text.example}: <Codes groups={examplesOf(layoutOf(sample))} />
      </p>
    </div>
  );
}

/**
 * Every entry ends in change(), which is the one way out to onChange. The start angle is held back
 * before that while it is not a number.
 */
function Entries({ scheme, onChange }: { scheme: NumberingScheme; onChange(scheme: NumberingScheme): void }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // The merge is shallow, so nested records must be passed whole: `{ abbr: { [kind]: typed } }`
  // alone would lose the abbreviations of the other kinds.
  const change = (changes: Partial<NumberingScheme>) => {
    const next = normalizeScheme({ ...scheme, ...changes });
    // An edit that normalizeScheme turns down is dropped and the last scheme stays. The text box
    // still shows what was typed until it is left, then goes back to the scheme's value.
    if (next) onChange(next);
  };
  // A plain function that returns elements, not a component: a component defined in here would be
  // a new type at each render, and its box would lose focus at every key. The key is needed where
  // entries come out of KINDS.map.
  const entry = (label: string, value: string, onType: (typed: string) => void, more = {}): ReactNode => (
    <Field key={label} label={label}>
      <SteadyInput size={28} value={value} onType={onType} {...more} />
    </Field>
  );
  // The options are the keys of `labels` in their order, so the record of texts also decides what
  // can be chosen. Object.keys returns plain strings, hence the cast.
  const choice = <Value extends string>(
    label: string,
    value: Value,
    labels: Readonly<Record<Value, string>>,
    onChoose: (chosen: Value) => void,
  ): ReactNode => (
    <Field label={label}>
      <Select
        size={28}
        value={value}
        options={(Object.keys(labels) as Value[]).map((one) => ({ value: one, label: labels[one] }))}
        onChange={onChoose}
      />
    </Field>
  );
  // `templates` may be absent. With the empty default each kind reads as undefined, and its box is
  // blank with DEFAULT_TEMPLATE as placeholder.
  const { prefix, abbr, order, startAngle, direction, plate, closureSuffix, junctionCodes, templates = {} } = scheme;
  return (
    <>
      <div className={styles.fields}>
        {entry(text.prefix, prefix, (typed) => change({ prefix: typed }))}
        {KINDS.map((kind) =>
          entry(SCHEME_KIND_LABEL[kind][language], abbr[kind], (typed) => change({ abbr: { ...abbr, [kind]: typed } })),
        )}
        {choice(text.order, order, text.orders, (chosen) => change({ order: chosen }))}
        <Field label={text.startAngle}>
          <LiveNumber
            size={28}
            value={startAngle}
            onChange={(angle) => Number.isNaN(angle) || change({ startAngle: angle })}
          />
        </Field>
        {choice(text.direction, direction, text.directions, (chosen) => change({ direction: chosen }))}
        {entry(text.plate, plate, (typed) => change({ plate: typed }))}
        {entry(text.closureSuffix, closureSuffix, (typed) => change({ closureSuffix: typed }))}
      </div>
      <Check checked={junctionCodes} onChange={(on) => change({ junctionCodes: on })}>
        {text.junctionCodes}
      </Check>
      {scheme.preset === 'custom' && (
        <div className={styles.fields}>
          {KINDS.map((kind) =>
            entry(
              text.template({ kind: SCHEME_KIND_LABEL[kind][language] }),
              templates[kind] ?? '',
              (typed) => change({ templates: { ...templates, [kind]: typed } }),
              { placeholder: DEFAULT_TEMPLATE },
            ),
          )}
        </div>
      )}
    </>
  );
}
