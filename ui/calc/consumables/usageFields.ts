// What is entered for a process and its consumables. An empty box shows the value that holds meanwhile.
import { type ConsumablesToolState, estimate, usualRate } from '#model/calc/consumables/estimate.ts';
import { type FillerProcess, processDef, SMAW_RATE } from '#model/calc/consumables/fillerProcesses.ts';
import { WORDS } from '#model/calc/consumables/words.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { I } from '#model/optionItem.ts';
import { exactText, numText, shortNumber } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import type { EntryField } from './jointFields.ts';

/**
 * Lifts a question about a process to one about the state, by looking up the process that `proc`
 * names. Since the answer may be of any type, the same helper serves `shown` with a boolean and
 * `placeholder` or `tip` with a text.
 */
const ofProcess =
  <Value>(told: (process: FillerProcess) => Value) =>
  ({ proc }: ConsumablesToolState) =>
    told(processDef(proc));
/**
 * Stick electrodes are described by diameter, length and weight, so this test shows those three
 * rows together.
 */
const isElectrode = ofProcess(({ form }) => form === 'electrode');
/**
 * The exact opposite of isElectrode: the pack size is asked for just when the electrode rows are
 * hidden.
 */
const isPacked = ofProcess(({ form }) => form !== 'electrode');
/**
 * Used for the flux ratio here and for the flux price in PRICE_FIELDS, so both rows come and go
 * together.
 */
const hasFlux = ofProcess(({ form }) => form === 'sawWire');
/**
 * A usual flow of 0 marks a process without gas, so no separate flag is needed. The flow, the
 * cylinder content and the gas price all hang on this test.
 */
const hasGas = ofProcess(({ gasFlow }) => gasFlow > 0);

/**
 * Processes hold their shares as fractions while the boxes are in %: 0.65 becomes 65, and a range
 * of 0.6 to 0.65 reads 60–65 % in the tip.
 */
const percent = (share: number) => shortNumber(share * 100, 0);
/**
 * For a text that reads alike in both languages. It suits whole percentages, which have no decimal
 * mark; a number with decimals needs a text for each language.
 */
const same = (text: string): Bilingual => ({ tr: text, en: text });
/**
 * Runs the whole estimate to get one mass in grams, so the weight suggested in the empty box is
 * the one the estimate itself arrives at. Without a result the mass counts as 0.
 */
const electrodeMass = (state: ConsumablesToolState) => shortNumber(estimate(state).result?.electrodeMassG ?? 0, 0);
/**
 * The Turkish spelling is the stored id in either language, so 3.2 is kept as 3,2 and only the
 * label changes. The `value` of the `eDia` row must pass through this function too, or it would
 * match no option. An entry that n can't turn into a number other than 0 selects 3.2 there.
 */
const diaText = (dia: number) => exactText(dia, 'tr');
const DIAMETERS = [...SMAW_RATE.keys()].map((dia) =>
  I(diaText(dia), `${diaText(dia)} mm`, `${exactText(dia, 'en')} mm`),
);

// biome-ignore format: a table is read by columns
export const USAGE_FIELDS: readonly EntryField[] = [
  { kind: 'measured', member: 'eff',   label: WORDS.efficiency, unit: '%', placeholder: ofProcess(({ efficiency }) => percent(efficiency)),
    tip: ofProcess(({ range }) => same(`${range.map(percent).join('–')} %`)) },
  { kind: 'measured', member: 'waste', label: WORDS.waste, unit: '%' },
  { kind: 'measured', member: 'rate',  label: { tr: 'Yığma hızı', en: 'Deposition rate' }, unit: 'kg/h', placeholder: (state) => inBoth((lang) => numText(usualRate(state), lang, 1)) },
  { kind: 'measured', member: 'of',    label: { tr: 'Operatör faktörü', en: 'Operator factor' }, unit: '%', placeholder: ofProcess(({ operatorFactor }) => percent(operatorFactor)) },

  { kind: 'choice',   member: 'eDia',  label: { tr: 'Elektrot çapı', en: 'Electrode dia.' }, options: DIAMETERS, shown: isElectrode, value: ({ eDia }) => diaText(n(eDia) || 3.2), change: (eDia = '') => ({ eDia }) },
  { kind: 'measured', member: 'eLen',  label: { tr: 'Elektrot boyu', en: 'Electrode length' }, unit: 'mm', shown: isElectrode },
  { kind: 'measured', member: 'eMass', label: { tr: 'Elektrot ağırlığı', en: 'Electrode weight' }, unit: 'g', shown: isElectrode, placeholder: (state) => electrodeMass(state) || '',
    tip: { tr: 'Boş: çekirdek tel × 1,35 (örtü)', en: 'Empty: core wire × 1.35 (coating)' } },

  { kind: 'measured', member: 'gas',   label: { tr: 'Gaz debisi', en: 'Gas flow' }, unit: { tr: 'L/dk', en: 'L/min' }, shown: hasGas, placeholder: ofProcess(({ gasFlow }) => String(gasFlow)) },
  { kind: 'measured', member: 'cyl',   label: { tr: 'Tüp içeriği', en: 'Cylinder content' }, unit: 'm³', shown: hasGas },
  { kind: 'measured', member: 'flux',  label: { tr: 'Toz / tel oranı', en: 'Flux / wire ratio' }, shown: hasFlux, tip: { tr: '1,0–1,5', en: '1.0–1.5' } },
  { kind: 'measured', member: 'pack',  label: WORDS.pack, unit: 'kg', shown: isPacked, placeholder: ofProcess(({ packKg }) => String(packKg)) },
];

/**
 * The unit of a price is a function of the state, so the price rows follow the currency as soon as
 * another one is chosen.
 */
const currency = (state: ConsumablesToolState) => state.currency;

// biome-ignore format: a table is read by columns
export const PRICE_FIELDS: readonly EntryField[] = [
  { kind: 'measured', member: 'pFiller',  label: { tr: 'Dolgu /kg', en: 'Filler /kg' }, unit: currency },
  { kind: 'measured', member: 'pGas',     label: { tr: 'Gaz /m³', en: 'Gas /m³' }, unit: currency, shown: hasGas },
  { kind: 'measured', member: 'pFlux',    label: { tr: 'Toz /kg', en: 'Flux /kg' }, unit: currency, shown: hasFlux },
  { kind: 'measured', member: 'pLabor',   label: { tr: 'İşçilik /saat', en: 'Labour /h' }, unit: currency },
  { kind: 'choice',   member: 'currency', label: { tr: 'Para birimi', en: 'Currency' }, options: ['₺', '€', '$'] },
];
