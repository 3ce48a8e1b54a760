/*
 * Lets the user set how courses, plates and seams are named: the scheme, the end that course
 * numbers start from, the side that segments are addressed by, and the code templates with their
 * examples. Two parts depend on the tank's state: an opened tank gets a note in place of the
 * scheme fields, and welds on horizontal segments put a note in place of the segment choice.
 * Template edits also pass through normalizeCodes before they are stored.
 */
import { changed } from '#model/change.ts';
import { DEFAULT_CODES, fmtCode, normalizeCodes, type TankCodes } from '#model/tank/record/codes.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { SchemeFields } from '../../numbering/SchemeFields.tsx';
import { SteadyInput } from '../../numbering/SteadyInput.tsx';
import { Choice } from '../parts/Choice.tsx';
import shared from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { CODE_TEMPLATES, type CodeTemplate } from './codeTemplates.ts';
import styles from './NumberingStep.module.css';
import { NUMBERING } from './texts.ts';

/**
 * Object.keys keeps the order of the entries, so the fields appear as CODE_TEMPLATES lists them.
 * The cast is needed because Object.keys returns plain strings.
 */
const TEMPLATES = Object.keys(CODE_TEMPLATES) as CodeTemplate[];
/**
 * Each label shows its width on the number 1: pad 3 reads "3 (001)". The values are strings for
 * the Select, and Codes turns the chosen one back with Number.
 */
const PADS = [1, 2, 3].map((pad) => ({ value: String(pad), label: `${pad} (${'1'.padStart(pad, '0')})` }));

/** How courses, plates and seams are named. */
export function NumberingStep({ tank, opened, edit }: StepProps) {
  const text = useTexts(NUMBERING);
  const patch = (change: Partial<TankDefinition>) => edit((now) => changed(now, change));
  // One seamData key that starts with 'HS:' and whose entry has a weldId is enough to lock the
  // segment choice; the course numbers stay open to change. hasSegmentWelds may be declared
  // further down, as it is first called during render, when the module has been evaluated.
  return (
    <>
      <div className={shared.group}>
        <h4>{text.scheme}</h4>
        {opened ? (
          <p className={shared.note}>{text.storedScheme}</p>
        ) : (
          <SchemeFields value={tank.scheme} base={tank} onChange={(scheme) => patch({ scheme })} />
        )}
      </div>
      <Choice
        title={text.courses}
        value={tank.numbering}
        options={[
          { value: 'bottom', label: text.fromBottom, hint: text.fromBottomHint },
          { value: 'top', label: text.fromTop, hint: text.fromTopHint },
        ]}
        onChange={(numbering) => patch({ numbering })}
      />
      {hasSegmentWelds(tank) ? (
        <div className={shared.group}>
          <h4>{text.segments}</h4>
          <p className={shared.note}>{text.weldedSegments}</p>
        </div>
      ) : (
        <Choice
          title={text.segments}
          value={tank.hSegRef}
          options={[
            { value: 'upper', label: text.upper, hint: text.upperHint },
            { value: 'lower', label: text.lower, hint: text.lowerHint },
          ]}
          onChange={(hSegRef) => patch({ hSegRef })}
        />
      )}
      <p className={shared.note}>{text.note}</p>
      <Codes codes={tank.codes} edit={edit} />
    </>
  );
}

/** Parted otherwise, their segments would lie elsewhere, and the welds and films with them. */
const hasSegmentWelds = (tank: TankDefinition) =>
  Object.keys(tank.seamData).some((key) => key.startsWith('HS:') && seamEntry(tank, key).weldId);

function Codes({ codes, edit }: { codes: TankCodes; edit: StepProps['edit'] }) {
  const text = useTexts(NUMBERING);
  const language = useLanguage();
  const { pad, closureSuffix } = codes;
  /** A template that was emptied is the default again. */
  const change = (changes: Partial<TankCodes>) =>
    edit((now) => ({ ...now, codes: normalizeCodes({ ...now.codes, ...changes }) }));
  // Built from the stored codes, so an example follows each edit of its template, the suffix or
  // the digits.
  const exampleOf = (name: CodeTemplate) => {
    const code = fmtCode(codes[name], CODE_TEMPLATES[name].example, pad);
    // The closure suffix concerns shell plates, so the other templates are done here.
    if (name !== 'plate') return code;
    // The second sample is plate 10 of course 1, which shows the padding on two digits: with pad 3
    // it is 010, with pad 2 it stays 10. The suffix is put after the finished code and is not part
    // of the template.
    return `${code} · ${text.closure} ${fmtCode(codes.plate, { c: 1, n: 10 }, pad)}${closureSuffix}`;
  };
  return (
    <div className={shared.fields}>
      {TEMPLATES.map((name) => (
        <Field
          key={name}
          label={
            <>
              {CODE_TEMPLATES[name][language]} <small className={styles.example}>→ {exampleOf(name)}</small>
            </>
          }
        >
          <SteadyInput
            value={codes[name]}
            placeholder={DEFAULT_CODES[name]}
            onType={(typed) => change({ [name]: typed })}
          />
        </Field>
      ))}
      <Field label={text.suffix}>
        <SteadyInput value={closureSuffix} onType={(typed) => change({ closureSuffix: typed })} />
      </Field>
      <Field label={text.pad}>
        <Select value={String(pad)} options={PADS} onChange={(chosen) => change({ pad: Number(chosen) })} />
      </Field>
    </div>
  );
}
