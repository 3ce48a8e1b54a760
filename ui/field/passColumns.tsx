import type { ReactNode } from 'react';
import { passSide } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { isInch, withoutFractions } from '#model/lengths.ts';
import { tempFromInput, tempToInput } from '#model/temperatures.ts';
import { parseRange } from '#model/wps/typedNumbers.ts';
import { PROCESS_SUGGESTIONS } from '#model/wps/weldingLists.ts';
import { FindingBadge } from '#ui/findings/FindingBadge.tsx';
import { findingMark } from '#ui/findings/findingMark.ts';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { type FormColumn, headOf } from '#ui/kit/forms/FormTable.tsx';
import { useField } from '#ui/records/fieldStore.ts';
import { CellSelect } from '#ui/records/fields/CellSelect.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import type { InUse } from '#ui/text/texts.ts';
import { EfficiencyCell, HeatCell, TravelCell } from './FigureCells.tsx';
import { localizeUnits } from './localizeUnits.ts';
import { PassActions } from './PassActions.tsx';
import styles from './PassTable.module.css';
import type { PassLine } from './passLines.ts';
import type { PASS_TEXTS } from './passTexts.ts';
import { TimerCell } from './TimerCell.tsx';
import type { TEXTS } from './texts.ts';

/** The columns in their order, each as wide as its texts need it (px). With both sides they fill a window of 1440. */
const WIDTHS = {
  number: 32,
  side: 55,
  layer: 49,
  process: 51,
  filler: 58,
  wireDia: 44,
  polarity: 60,
  transfer: 54,
  current: 59,
  voltage: 46,
  wireSpeed: 48,
  lengthMm: 53,
  arcEnergyJ: 62,
  arcPowerW: 54,
  time: 145,
  travel: 49,
  preheat: 50,
  interpass: 60,
  efficiency: 30,
  heat: 46,
  findings: 47,
  actions: 84,
};
/** The width of the last column when its buttons bear words. */
const WORDS = 190;
type Key = keyof typeof WIDTHS;
/** What is typed or chosen. */
type Entry = Exclude<Key, 'number' | 'side' | 'layer' | 'time' | 'heat' | 'findings' | 'actions'>;

const FREE: readonly Entry[] = ['process', 'filler'];
const TEMPERATURES: readonly Entry[] = ['preheat', 'interpass'];
const CHOICES: Partial<Record<Entry, readonly string[]>> = {
  polarity: ['DC/+', 'DC/−', 'AC'],
  transfer: ['D', 'S', 'G', 'P'],
};
const isRange = (text: string) => text.trim() === '' || parseRange(text) !== null;
/** Electrodes are sold by fractions of an inch: "3/32". */
const isInchRange = (text: string) => isRange(withoutFractions(text));

interface TableLook extends Pick<FieldSession, 'id' | 'standard' | 'units'> {
  /** Passes are welded from both sides. */
  sided: boolean;
  /** The power source shows its energy or power. */
  waveform: boolean;
  /** There is room for words on buttons. */
  wide: boolean;
  text: InUse<typeof PASS_TEXTS>;
  common: InUse<typeof TEXTS>;
}

/** The same columns as long as these say the same: no row has to be drawn again. */
export function passColumns(look: TableLook): FormColumn<PassLine>[] {
  const { id, sided, waveform, wide, text, common, ...session } = look;
  const { passN, layerN } = common;
  const { units } = session;
  const heads = localizeUnits(text.cols, units);
  const { update, timer, setTimerMs, setPassSide, setPassValue } = useField.getState();

  const CELLS: Record<Exclude<Key, Entry>, (line: PassLine, name: string) => ReactNode> = {
    number: ({ pass: { number }, isActive }) => (
      <button
        type="button"
        aria-pressed={isActive}
        aria-label={`${text.makeActive}: ${passN({ n: number })}`}
        className={styles.number}
        {...tooltip(text.makeActive)}
        onClick={() => update(id, { activePass: number })}
      >
        {number}
      </button>
    ),
    side: ({ pass }, name) => (
      <span>
        <Segmented
          size={24}
          aria-label={name}
          options={(['A', 'B'] as const).map((value) => ({ value, label: value, title: text.sideTitle[value] }))}
          value={passSide(pass)}
          onChange={(side) => setPassSide(id, pass.number, side)}
        />
      </span>
    ),
    layer: ({ pass: { layerIdx } }) => (layerIdx === undefined ? '—' : layerN({ k: layerIdx + 1 })),
    time: ({ pass }) => (
      <TimerCell
        timer={pass.timer}
        label={passN({ n: pass.number })}
        onAction={(action) => timer(id, pass.number, action)}
        onSet={(ms) => setTimerMs(id, pass.number, ms)}
      />
    ),
    heat: ({ pass }) => <HeatCell session={session} pass={pass} />,
    findings: ({ findings }) => <FindingBadge findings={findings} />,
    actions: (line) => <PassActions session={id} line={line} wide={wide} />,
  };

  function entry(key: Entry, { pass, findings }: PassLine, name: string) {
    const isTemperature = TEMPERATURES.includes(key);
    const take = (typed: string) =>
      setPassValue(id, pass.number, key, isTemperature ? tempFromInput(typed, units) : typed);
    const mark = findingMark(findings.filter(({ field }) => field === `rows.${key}`));
    const options = CHOICES[key];
    if (options)
      return (
        <CellSelect
          label={name}
          options={options}
          value={pass[key]}
          onChange={take}
          {...(key === 'polarity' && mark)}
        />
      );
    const isFree = FREE.includes(key);
    const shared = {
      'aria-label': name,
      inputMode: isFree ? undefined : ('decimal' as const),
      suggestions: key === 'process' ? PROCESS_SUGGESTIONS : undefined,
      validate: isFree ? undefined : key === 'wireDia' && isInch(units) ? isInchRange : isRange,
      onCommit: take,
      waits: true, // half a text would go on to the later passes
      ...mark,
    };
    if (key === 'travel') return <TravelCell {...{ session, pass, ...shared }} />;
    if (key === 'efficiency') return <EfficiencyCell {...{ session, pass, ...shared }} />;
    return <CommitInput value={isTemperature ? tempToInput(pass[key], units) : pass[key]} {...shared} />;
  }

  function column(key: Key): FormColumn<PassLine> {
    const head = key === 'actions' ? '' : heads[key];
    const name = ({ pass }: PassLine) => `${head} · ${passN({ n: pass.number })}`;
    return {
      key,
      ...headOf(head),
      width: key === 'actions' && wide ? WORDS : WIDTHS[key],
      names: key === 'number',
      computed: key === 'layer' || key === 'heat',
      cell: (line) =>
        key in CELLS ? CELLS[key as keyof typeof CELLS](line, name(line)) : entry(key as Entry, line, name(line)),
    };
  }

  const isShown = (key: Key) =>
    key === 'side' ? sided : key === 'arcEnergyJ' || key === 'arcPowerW' ? waveform : true;
  return (Object.keys(WIDTHS) as Key[]).filter(isShown).map(column);
}
