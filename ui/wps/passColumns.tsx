import type { ReactNode } from 'react';
import type { Language } from '#model/language.ts';
import { isInch } from '#model/lengths.ts';
import { tempFromInput, tempLabel, tempToInput } from '#model/temperatures.ts';
import { formatHeat, heatInputRows } from '#model/wps/heatInput.ts';
import { parseRange } from '#model/wps/typedNumbers.ts';
import { PROCESS_SUGGESTIONS, polaritiesFor } from '#model/wps/weldingLists.ts';
import type { Regime } from '#model/wps/wps.ts';
import { rowText } from '#model/wps/wpsRows.ts';
import { TABLE_HEAD, wpsUnitLabel } from '#model/wps/wpsRowTable.ts';
import { Cite } from '#ui/findings/Cite.tsx';
import { FindingBadge } from '#ui/findings/FindingBadge.tsx';
import { findingMark } from '#ui/findings/findingMark.ts';
import { headerCites } from '#ui/findings/headerCites.ts';
import { type FormColumn, headOf } from '#ui/kit/forms/FormTable.tsx';
import { CellSelect } from '#ui/records/fields/CellSelect.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { textsNow } from '#ui/text/texts.ts';
import type { FormTerms } from './fields/formTerms.ts';
import { setLineValue } from './passEdits.ts';
import type { PassLine, RowMode } from './passLines.ts';
import { TEXTS } from './texts.ts';
import styles from './WpsForm.module.css';

/** The columns in their order, each with its width in px on a sheet of 1412. */
const WIDTHS = {
  side: 48,
  layer: 105,
  process: 72,
  filler: 120,
  wireDia: 78,
  polarity: 104,
  transfer: 128,
  wireSpeed: 80,
  current: 93,
  voltage: 74,
  travel: 115,
  efficiency: 77,
  heat: 113,
  preheat: 70,
  interpass: 115,
};
/** In a narrow window they are as wide as their texts need. */
const NARROW: Partial<typeof WIDTHS> = {
  layer: 60,
  process: 66,
  filler: 70,
  wireDia: 56,
  polarity: 74,
  transfer: 62,
  wireSpeed: 68,
  current: 72,
  voltage: 58,
  travel: 66,
  efficiency: 66,
  heat: 82,
  preheat: 58,
  interpass: 70,
};
/** There, where these rules have a note beside every value, and longer names of processes and polarities. */
const NOTED: Partial<Record<Regime, Partial<typeof WIDTHS>>> = {
  ASME: { process: 74, filler: 110, polarity: 84, efficiency: 74 },
  AWS: { process: 74, efficiency: 74 },
};
/** In inches, diameters and speeds have more digits. */
const INCH: Partial<typeof WIDTHS> = { wireDia: 78, wireSpeed: 94, travel: 94, heat: 94 };
type Key = keyof typeof WIDTHS;
type Entry = Exclude<Key, 'side' | 'heat'>;

const TRANSFERS = ['D', 'S', 'G', 'P'];
const RANGES: readonly Key[] = ['wireSpeed', 'current', 'voltage', 'travel', 'efficiency', 'preheat', 'interpass'];
const TEMPERATURES: readonly Key[] = ['preheat', 'interpass'];
const isRange = (text: string) => text.trim() === '' || parseRange(text) !== null;

interface TableLook {
  mode: RowMode;
  /** Passes are welded from both sides. */
  sided: boolean;
  isNarrow: boolean;
  language: Language;
}

/** The same columns as long as these say the same: no row has to be drawn again. */
export function passColumns(
  { regime, units, edit }: FormTerms,
  { mode, sided, isNarrow, language }: TableLook,
): FormColumn<PassLine>[] {
  const widths = { ...WIDTHS, ...(isNarrow && { ...NARROW, ...NOTED[regime] }), ...(isInch(units) && INCH) };
  const text = textsNow(TEXTS).passes;
  const cites: Partial<Record<Key, ReactNode>> = {
    polarity: <Cite citations={headerCites(regime).polarity} />,
    heat: <Cite citations={headerCites(regime).heat} />,
  };

  function column(key: Key): FormColumn<PassLine> {
    const head = key === 'layer' ? text.layer : tempLabel(wpsUnitLabel(TABLE_HEAD[key][language], units), units);
    const common = { key, ...headOf(head), width: widths[key], cite: cites[key] };
    if (key === 'side') return { ...common, cell: ({ shown }) => <Side side={shown.side ?? 'A'} /> };
    if (key === 'heat') {
      const heat = ({ rows }: PassLine) => formatHeat(heatInputRows(rows, isInch(units), regime));
      return { ...common, computed: true, cell: heat };
    }
    return { ...common, names: key === 'layer', cell: (line, index) => entry(key, line, `${head} ${index + 1}`) };
  }

  function entry(member: Entry, { key, shown, findings }: PassLine, name: string) {
    const found = findings.filter(({ field }) => field === `rows.${member}`);
    const isTemperature = TEMPERATURES.includes(member);
    const stored = rowText(shown, member);
    const shared = { value: isTemperature ? tempToInput(stored, units) : stored, ...findingMark(found) };
    const take = (typed: string) =>
      edit(text.rowStep, ({ wps }) =>
        setLineValue(wps.rows, mode, key, member, isTemperature ? tempFromInput(typed, units) : typed),
      );
    const badge = found.length > 0 && <FindingBadge findings={found} />;
    if (member === 'polarity' || member === 'transfer')
      return (
        <CellSelect
          label={name}
          options={member === 'polarity' ? polaritiesFor(regime) : TRANSFERS}
          onChange={take}
          {...shared}
        >
          {badge}
        </CellSelect>
      );
    const isFixed = member === 'layer' && (mode === 'layer' || shown.pass !== undefined);
    return (
      <CommitInput
        aria-label={name}
        readOnly={isFixed}
        inputMode={member === 'wireDia' ? 'decimal' : undefined}
        suggestions={member === 'process' ? PROCESS_SUGGESTIONS : undefined}
        validate={RANGES.includes(member) ? isRange : undefined}
        invalidTitle={text.invalid}
        onCommit={take}
        {...shared}
      >
        {badge}
      </CommitInput>
    );
  }

  const keys = Object.keys(WIDTHS) as Key[];
  return keys.filter((key) => sided || key !== 'side').map(column);
}

function Side({ side }: { side: 'A' | 'B' }) {
  const { frontSide, backSide } = textsNow(TEXTS).passes;
  return (
    <span data-side={side} title={side === 'A' ? frontSide : backSide} className={styles.side}>
      {side}
    </span>
  );
}
