// What is entered for the heat input of a run, as it was typed.
import { heatOfRun } from '#model/calc/heatOfRun.ts';
import { inBoth } from '#model/language.ts';
import { I } from '#model/optionItem.ts';
import { typedText } from '#model/rounding.ts';
import { PROCESSES } from '#model/wps/processes.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

/**
 * The entries stay strings, so a half-typed number or a decimal comma is kept as it was written.
 * Speed, length and time are all held whichever mode is on; the mode only decides which of them
 * are shown.
 */
export const NEW_RUN = {
  id: 'heat',
  /** ISO 4063 number. */
  proc: '135',
  regime: 'ISO',
  U: '24',
  I: '220',
  /** "time": the speed follows from length and time. "speed": it is typed. */
  mode: 'time',
  v: '300',
  len: '250',
  sec: '60',
  /** Empty: that of the process. */
  k: '',
};
/**
 * Taken from the starting values, so mode and regime are plain strings here: the compiler doesn't
 * notice a misspelt 'speed' or 'ISO'.
 */
export type RunEntries = typeof NEW_RUN;

/**
 * Whatever isn't 'speed' counts as timed. HeatTool makes the same comparison before it shows the
 * derived speed, so the two have to change together.
 */
const isTimed = ({ mode }: RunEntries) => mode !== 'speed';

// biome-ignore format: a table is read by columns
export const RUN_FIELDS: readonly RecordField<RunEntries>[] = [
  { kind: 'choice',   member: 'proc',   label: { tr: 'Proses (ISO 4063)', en: 'Process (ISO 4063)' }, span: 'full',
    options: PROCESSES.map(({ iso, aws, name }) => I(iso, `${iso} ${aws} — ${name.tr}`, `${iso} ${aws} — ${name.en}`)) },
  { kind: 'choice',   member: 'regime', label: { tr: 'Standart', en: 'Standard' }, span: 'full', joined: true,
    options: [I('ISO', 'ISO / EN (k)'), I('ASME', 'ASME / AWS')] },
  { kind: 'measured', member: 'U',      label: { tr: 'Gerilim U', en: 'Voltage U' }, unit: 'V' },
  { kind: 'measured', member: 'I',      label: { tr: 'Akım I', en: 'Current I' }, unit: 'A' },
  { kind: 'measured', member: 'k',      label: { tr: 'Verim k', en: 'Efficiency k' },
    // The placeholder is seen only while k is empty, and it shows the k that heatOfRun then uses.
    // Without the fallback to an empty text, a run that gives no result would show the word
    // "undefined".
    shown: ({ regime }) => regime === 'ISO', placeholder: (run) => inBoth((lang) => typedText(String(heatOfRun(run)?.k ?? ''), lang)) },
  { kind: 'choice',   member: 'mode',   label: { tr: 'İlerleme', en: 'Travel' }, span: 'full', joined: true,
    options: [I('time', 'Boy + süre (sahada ölçülen)', 'Length + time (measured)'), I('speed', 'İlerleme hızı', 'Travel speed')] },
  { kind: 'measured', member: 'v',      label: { tr: 'İlerleme hızı v', en: 'Travel speed v' }, unit: { tr: 'mm/dk', en: 'mm/min' }, shown: (run) => !isTimed(run) },
  { kind: 'measured', member: 'len',    label: { tr: 'Paso boyu', en: 'Run length' }, unit: 'mm', shown: isTimed },
  { kind: 'measured', member: 'sec',    label: { tr: 'Ark süresi', en: 'Arc time' }, unit: 's', shown: isTimed },
];
