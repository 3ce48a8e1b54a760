/*
 * Lets the user choose paper and content of the tank sheet, with a live preview, and starts the
 * printing. The options are the one state: the sheet layout is derived from them, and the preview,
 * the page's proportions and the info line follow from that layout. The preview is drawn from a
 * deferred copy, so the controls respond while a large sheet is still being drawn. Each choice is
 * also saved, and loaded again when the dialog next opens.
 */
import { FileDown, Printer } from 'lucide-react';
import { useDeferredValue, useMemo, useState } from 'react';
import { ERECTION_LABEL, unitLabel } from '#model/tank/erection/erectionUnits.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { sheetInfo, sheetLayoutFor } from '#model/tank/sheet/sheetLayout.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { loadOpts, saveOpts, type TankPrintOptions } from './printOptions.ts';
import { printTank } from './printTank.tsx';
import styles from './TankPrintDialog.module.css';
import { TankSheetSvg } from './TankSheet.tsx';
import { TEXTS } from './texts.ts';

/**
 * Closing is left to the owner, as the dialog is open for as long as it is rendered.
 */
interface TankPrintDialogProps {
  model: TankRuleModel;
  /** The view of the tank's project. */
  project: WeldLogProject;
  onClose(): void;
}

/** The tank as it will be on paper, and how that is to be. */
export function TankPrintDialog({ model, project, onClose }: TankPrintDialogProps) {
  const text = useTexts(TEXTS).dialog;
  const language = useLanguage();
  // Passed uncalled, so that the saved options are read on the first render only.
  const [options, setOptions] = useState(loadOpts);
  // The memo keeps this object the same until model or options change. A new object on each render
  // would make the deferred value below start over every time.
  const chosen = useMemo(
    () => ({ sheet: sheetLayoutFor(model, options), withThickness: options.thk }),
    [model, options],
  );
  const { sheet } = chosen;
  // Null on the first render: the dialog opens with an empty page and the sheet follows.
  const drawn = useDeferredValue(chosen, null); // the sheet of a large tank takes a while
  // Merges one change into the options, so the others stay as they are, and saves the full set at
  // once.
  function choose(change: Partial<TankPrintOptions>): void {
    const next = { ...options, ...change };
    setOptions(next);
    saveOpts(next);
  }
  // One part per entry of the erection record, its name followed by its state in lower case; they
  // end the info line under the options.
  const units = [...model.er].map(([unit, { state }]) => {
    const erection = ERECTION_LABEL[state][language].toLocaleLowerCase(language);
    return `${unitLabel(model.t, unit, language)} ${erection}`;
  });
  // The paper is excluded because it is not a yes or no. The name picks both the option and its
  // text, so each such option needs a text of the same name.
  const check = (name: Exclude<keyof TankPrintOptions, 'paper'>, hint?: string) => (
    <div>
      <Check checked={options[name]} onChange={(isOn) => choose({ [name]: isOn })}>
        {text[name]}
      </Check>
      {hint && <p className={styles.hint}>{hint}</p>}
    </div>
  );
  // The print job takes the current options rather than the deferred sheet, so it follows the
  // latest choice even while the preview lags behind. The page's proportions likewise change at
  // once.
  return (
    <Dialog
      open
      tall
      flush
      width={1100}
      icon={<Printer size={17} strokeWidth={1.75} aria-hidden />}
      title={text.title}
      closeLabel={text.close}
      footer={
        <JobButton kind="primary" icon={FileDown} job={() => printTank(model, project, options)}>
          {text.save}
        </JobButton>
      }
      onClose={onClose}
    >
      <div className={styles.body}>
        <div className={styles.options}>
          <Field label={text.paper}>
            <Segmented
              full
              size={28}
              aria-label={text.paper}
              value={options.paper}
              options={[
                { value: 'A3', label: `A3 ${text.landscape}` },
                { value: 'A2', label: `A2 ${text.landscape}` },
              ]}
              onChange={(paper) => choose({ paper })}
            />
          </Field>
          {check('compress', text.compressHint)}
          {check('split', text.splitHint)}
          {check('thk')}
          {check('films')}
          {check('tol')}
          <p className={styles.hint}>
            {[...sheetInfo(sheet, language).split(' · '), ...units].map((part, at) => (
              <span key={part}>
                {at > 0 && ' · '}
                <span className={styles.part}>{part}</span>
              </span>
            ))}
          </p>
        </div>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
        <div tabIndex={0} className={styles.desk}>
          <div className={styles.paper} style={{ aspectRatio: `${sheet.pageW} / ${sheet.pageH}` }}>
            {drawn && <TankSheetSvg {...{ model, project }} {...drawn} preview />}
          </div>
        </div>
      </div>
    </Dialog>
  );
}
