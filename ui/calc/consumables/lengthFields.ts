// What is entered for the length of the welds.
import type { ConsumablesToolState } from '#model/calc/consumables/estimate.ts';
import { pipeOf } from '#model/calc/consumables/estimate.ts';
import { WORDS } from '#model/calc/consumables/words.ts';
import { pipeFor } from '#model/joints/fittings/fittingSizes.ts';
import { findPipe, PIPE_SIZES, SCHEDULES } from '#model/joints/pipeSizes.ts';
import { I } from '#model/optionItem.ts';
import { type EntryField, lengthUnit } from './jointFields.ts';

/**
 * Makes a test on the state out of a mode id, so that a table row can name its mode in `shown`.
 * With `lenMode` at 'tank', by('tank') holds and the other three fail, which leaves only the tank
 * rows under the mode choice.
 */
const by =
  (mode: string) =>
  ({ lenMode }: ConsumablesToolState) =>
    lenMode === mode;
/**
 * These ids must equal those of the `lenMode` options in LENGTH_FIELDS. An option whose id is
 * changed there alone would show no rows of its own.
 */
const [isPlate, isPipe, isTank, isBranch] = [by('plate'), by('pipe'), by('tank'), by('branch')];
/**
 * Decides how a pipe's diameter is given: a size that findPipe knows gets the schedule list, and
 * one it doesn't know gets the typed outside diameter. The two rows exclude each other.
 */
const isSized = ({ nps }: ConsumablesToolState) => findPipe(nps) !== undefined;

/**
 * The id of the manual entry in the size list. It is also what changeSize stores when the choice
 * arrives without a value.
 */
const CUSTOM = 'custom';
/**
 * The NPS text is the stored id, and the DN appears only in the label: nps 2 with dn 50 reads 2″
 * (DN50). The manual entry comes last, after the sizes of the table.
 */
const SIZES = [...PIPE_SIZES.map(({ nps, dn }) => I(nps, `${nps}″ (DN${dn})`)), I(CUSTOM, 'Elle', 'Manual')];
/**
 * Only schedules for which the size has a wall are offered, in the order of SCHEDULES. For an
 * unknown size the optional chain gives undefined, so the filter drops everything and the list is
 * empty.
 */
const schedulesOf = ({ nps }: ConsumablesToolState) =>
  SCHEDULES.filter((schedule) => findPipe(nps)?.walls.has(schedule));
/** A schedule that the size lacks can't stay. */
const changeSize = (nps = CUSTOM, { sch }: ConsumablesToolState) => ({ nps, sch: pipeFor(nps, sch)?.sch ?? sch });

// biome-ignore format: a table is read by columns
export const LENGTH_FIELDS: readonly EntryField[] = [
  { kind: 'choice',   member: 'lenMode',     label: WORDS.lengths, span: 'full', joined: true, options: [
    I('plate', 'Plaka / düz dikiş', 'Plate / straight seam'), I('pipe', 'Boru', 'Pipe'), I('tank', 'Tank'), I('branch', WORDS.branch.tr, WORDS.branch.en)] },

  { kind: 'measured', member: 'plateLen',    label: { tr: 'Dikiş boyu', en: 'Seam length' }, unit: 'm', shown: isPlate },
  { kind: 'measured', member: 'plateCount',  label: { tr: 'Adet', en: 'Count' }, shown: isPlate },

  { kind: 'choice',   member: 'nps',         label: { tr: 'NPS', en: 'NPS' }, options: SIZES, shown: isPipe, change: changeSize },
  { kind: 'choice',   member: 'sch',         label: { tr: 'Schedule', en: 'Schedule' }, options: schedulesOf,
    // The selected entry is read from the pipe that pipeOf finds, not straight from the stored
    // `sch`, whereas a choice writes `sch` alone and leaves the size as it was.
    shown: (state) => isPipe(state) && isSized(state), value: (state) => pipeOf(state)?.schedule, change: (sch = '') => ({ sch }) },
  { kind: 'measured', member: 'od',          label: { tr: 'Dış çap', en: 'Outside dia.' }, unit: lengthUnit, shown: (state) => isPipe(state) && !isSized(state) },
  { kind: 'measured', member: 'pipeCount',   label: { tr: 'Kaynak sayısı', en: 'Number of welds' }, shown: isPipe },

  { kind: 'measured', member: 'tankD',       label: { tr: 'Çap D', en: 'Diameter D' }, unit: 'm', shown: isTank },
  { kind: 'measured', member: 'tankH',       label: { tr: 'Yükseklik H', en: 'Height H' }, unit: 'm', shown: isTank },
  { kind: 'measured', member: 'tankCount',   label: { tr: 'Tank adedi', en: 'Tanks' }, shown: isTank },
  { kind: 'measured', member: 'tankW',       label: { tr: 'Sac eni', en: 'Plate width' }, unit: 'm', shown: isTank },
  { kind: 'measured', member: 'tankL',       label: { tr: 'Sac boyu', en: 'Plate length' }, span: 'wide', unit: 'm', shown: isTank },
  { kind: 'flag',     member: 'tankBottom',  label: { tr: 'Taban', en: 'Bottom' }, shown: isTank, change: (on = false) => ({ tankBottom: on }) },
  { kind: 'flag',     member: 'tankRoof',    label: { tr: 'Çatı', en: 'Roof' }, shown: isTank, change: (on = false) => ({ tankRoof: on }) },
  { kind: 'measured', member: 'tankSlope',   label: { tr: 'Çatı eğimi', en: 'Roof slope' }, unit: '°', shown: (state) => isTank(state) && state.tankRoof },

  { kind: 'measured', member: 'branchSeam',  label: { tr: 'Kesişim eğrisi boyu', en: 'Intersection curve length' }, span: 'wide', unit: lengthUnit, shown: isBranch },
  { kind: 'measured', member: 'branchCount', label: { tr: 'Adet', en: 'Quantity' }, shown: isBranch },
];
