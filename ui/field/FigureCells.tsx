// The cells of the pass table that follow from the others, and from the stopwatch while it runs.
import type { FieldPass } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { computePass } from '#model/field/passFigures.ts';
import { isInch } from '#model/lengths.ts';
import { shortNumber } from '#model/rounding.ts';
import { efficiencyFor } from '#model/wps/processes.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useNow } from './Elapsed.tsx';
import styles from './PassTable.module.css';
import { PASS_TEXTS } from './passTexts.ts';

interface Measured {
  session: Pick<FieldSession, 'standard' | 'units'>;
  pass: FieldPass;
}
type EntryProps = Measured & Omit<Parameters<typeof CommitInput>[0], 'value'>;

/** The cell of the speed. As long as nobody types one, that of length and time stands there. */
export function TravelCell({ session, pass, ...rest }: EntryProps) {
  const text = useTexts(PASS_TEXTS);
  const { travel, travelDerived } = computePass(session, pass, useNow(pass.timer));
  const derived = travelDerived && travel !== null && pass.travel.trim() === '';
  return (
    <CommitInput
      value={pass.travel}
      placeholder={derived ? shortNumber(travel, isInch(session.units) ? 2 : 1) : undefined}
      title={derived ? text.derived : undefined}
      {...rest}
    />
  );
}

/** Only ISO knows an efficiency; that of the process holds unless one is typed. */
export function EfficiencyCell({ session, pass, ...rest }: EntryProps) {
  const text = useTexts(PASS_TEXTS);
  if (session.standard !== 'ISO') return <span title={text.kAsme}>1</span>;
  const ofProcess = shortNumber(efficiencyFor(pass.process), 2);
  return <CommitInput value={pass.efficiency} placeholder={ofProcess} title={text.kAuto} {...rest} />;
}

export function HeatCell({ session, pass }: Measured) {
  const text = useTexts(PASS_TEXTS);
  const { heat, heatMeasured } = computePass(session, pass, useNow(pass.timer));
  if (heat === null) return null;
  return (
    <span title={heatMeasured ? text.heatMeasured : undefined} className={styles.heat}>
      {shortNumber(heat, 2)}
      {heatMeasured && <sup>J</sup>}
    </span>
  );
}
