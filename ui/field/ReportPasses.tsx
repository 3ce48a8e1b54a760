import type { ReactNode } from 'react';
import { formatDuration } from '#model/field/duration.ts';
import { type FieldPass, passSide } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { type PassFigures, travelText } from '#model/field/passFigures.ts';
import { hasSideB } from '#model/field/passPlan.ts';
import { shortNumber } from '#model/rounding.ts';
import { tempToInput } from '#model/temperatures.ts';
import { FormTable, headOf } from '#ui/kit/forms/FormTable.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './FieldReport.module.css';
import { localizeUnits } from './localizeUnits.ts';
import { PASS_TEXTS } from './passTexts.ts';
import { REPORT_TEXTS } from './reportTexts.ts';
import { TEXTS } from './texts.ts';

interface ReportLine extends PassFigures {
  pass: FieldPass;
}

/** Where a column needs more or less room than the others. */
const WIDTHS: Record<string, number> = {
  number: 36,
  side: 46,
  layer: 50,
  filler: 150,
  wireDia: 50,
  current: 74,
  time: 86,
  efficiency: 40,
};
const AS_TYPED = [
  'process',
  'filler',
  'wireDia',
  'polarity',
  'transfer',
  'current',
  'voltage',
  'wireSpeed',
  'lengthMm',
] as const;

interface ReportPassesProps {
  session: FieldSession;
  lines: readonly ReportLine[];
  /** The instant of the print. */
  now: number;
}

/** The passes on paper, a line each. */
export function ReportPasses({ session, lines, now }: ReportPassesProps) {
  const { units } = session;
  const text = useTexts(PASS_TEXTS);
  const { layerN } = useTexts(TEXTS);
  const { manual } = useTexts(REPORT_TEXTS);
  const heads = localizeUnits(text.cols, units);

  const cells: Partial<Record<keyof typeof heads, (line: ReportLine) => ReactNode>> = {
    number: ({ pass }) => pass.number,
    ...(hasSideB(session) && { side: ({ pass }) => passSide(pass) }),
    layer: ({ pass: { layerIdx } }) => layerIdx !== undefined && layerN({ k: layerIdx + 1 }),
    ...Object.fromEntries(AS_TYPED.map((key) => [key, ({ pass }: ReportLine) => pass[key]])),
    filler: ({ pass }) => <span className={styles.filler}>{pass.filler}</span>,
    time: ({ pass, elapsedMs }) => (
      <>
        {elapsedMs > 0 && formatDuration(elapsedMs, false)}
        {pass.timer.manual && <small title={text.manualTime}> ({manual})</small>}
      </>
    ),
    travel: ({ pass }) => travelText(session, pass, now),
    preheat: ({ pass }) => tempToInput(pass.preheat, units),
    interpass: ({ pass }) => tempToInput(pass.interpass, units),
    efficiency: ({ k }) => shortNumber(k, 2),
    heat: ({ heat }) => heat !== null && <b>{shortNumber(heat, 2)}</b>,
  };
  return (
    <FormTable
      label={text.passes}
      columns={Object.entries(cells).map(([key, cell]) => ({
        key,
        ...headOf(heads[key as keyof typeof heads]),
        width: WIDTHS[key] ?? 60,
        names: key === 'number',
        cell,
      }))}
      rows={lines}
      rowKey={({ pass }) => String(pass.number)}
      marks={({ pass }) => ({ 'data-side': hasSideB(session) ? passSide(pass) : undefined })}
      className={styles.passes}
    />
  );
}
