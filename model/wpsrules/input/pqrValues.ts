// The tested values that a procedure names as its qualification. Files of any age and origin are read, so a value may
// stand under several names and as text, number or choice.
import { withoutFractions } from '#model/lengths.ts';
import { ISO15608_GROUPS } from '#model/materials/iso15608Groups.ts';
import { isFiniteNumber, isRecord, oneOf, recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import { fold } from '#model/search.ts';
import { holdingTemperature, joinedTexts } from '#model/wps/pqrFromWps.ts';
import { normalizePolarity, type Polarity } from '#model/wps/processes.ts';
import { firstNumber, firstRange, numbersIn } from '#model/wps/typedNumbers.ts';
import type { Regime, WpsRecord } from '#model/wps/wps.ts';
import { type PqrValues, PWHT_IDS, type RuleRow, rowFromWps } from '../ruleInput.ts';

const asText = (value: unknown): string | undefined => textOf(value).trim() || undefined;
const asNumber = (value: unknown): number | undefined =>
  isFiniteNumber(value) ? value : (firstNumber(withoutFractions(textOf(value))) ?? undefined);

/** The number of a filler or analysis group: 6 of "F-6" and of "F-No. 6". */
export function groupNumber(value: unknown): number | undefined {
  const digits = /\d+/.exec(textOf(value))?.[0];
  return digits === undefined ? undefined : Number(digits);
}

/** "6 / 4" or "F6 + F4"; nothing where there is only one. */
function severalNumbers(value: unknown): number[] | undefined {
  const numbers = textOf(value)
    .split(/[/,;+&]/)
    .flatMap((one) => groupNumber(one) ?? [])
    .filter((number) => number < 100); // "E7018" may stand beside them
  const groups = [...new Set(numbers)];
  return groups.length > 1 ? groups : undefined;
}

/** The lowest and the highest number of a text such as "0,8 – 1,6 kJ/mm". */
function span(value: unknown): [low: number, high: number] | undefined {
  const numbers = isFiniteNumber(value) ? [value] : numbersIn(textOf(value));
  return numbers.length === 0 ? undefined : [Math.min(...numbers), Math.max(...numbers)];
}

function asFlag(value: unknown): boolean | undefined {
  if (typeof value === 'boolean') return value;
  const typed = asText(value);
  return typed === undefined ? undefined : /^(yes|evet|var|true|1|with(?!out))/i.test(typed);
}

const NO_TREATMENT = ['yok', 'no', 'none', 'hayir', '-', '–', '—'];

function heatTreatment(value: unknown): PqrValues['pwht'] {
  if (typeof value === 'boolean') return { applied: value };
  if (isRecord(value)) {
    const temperature = asNumber(value.temperature ?? value.temp);
    const applied = asFlag(value.applied) ?? temperature !== undefined;
    return withoutMissing({ applied, condition: oneOf(value.condition, PWHT_IDS, undefined), temperature });
  }
  const typed = asText(value);
  if (typed === undefined) return undefined;
  return withoutMissing({ applied: !NO_TREATMENT.includes(fold(typed)), temperature: holdingTemperature(typed) });
}

/** "5.49 / 22.3" of a pipe in a flange. */
function severalLengths(value: unknown): number[] | undefined {
  const lengths = joinedTexts(textOf(value)).flatMap((one) => asNumber(one) ?? []);
  return lengths.length > 1 ? lengths : undefined;
}

const P_NUMBERS_APART = /\s+[/+&]\s+|\s*[/+&]\s*(?=P)/i;
const GROUPS_APART = /\s*[/+&]\s*/;
const GROUP = /^\d{1,2}(\s*[.-]\s*\d{1,2})?$/;

/** One field holds the groups of both test materials: "1.2 / 8.1", "P1 / P8". But "8 / 1" is the one group 8.1. */
function testedGroups(text: string, regime: Regime): string[] {
  const groups = text.split(regime === 'ASME' ? P_NUMBERS_APART : GROUPS_APART);
  const isSubGroup = ISO15608_GROUPS.some(({ value }) => value === groups.join('.'));
  const isPair = groups.length === 2 && (regime === 'ASME' || (!isSubGroup && groups.every((one) => GROUP.test(one))));
  return isPair ? groups : [text];
}

/** Tests with several polarities name them all, joined: a row may have any of them. */
export const testedPolarities = (text: string | undefined): Polarity[] => [
  ...new Set(joinedTexts(text ?? '').flatMap((one) => normalizePolarity(one) ?? [])),
];

/** The tested values; nothing when the procedure names none. */
export function pqrFromWps({ pqrRef, rows }: Pick<WpsRecord, 'pqrRef' | 'rows'>, regime: Regime = 'ISO') {
  if (!isRecord(pqrRef)) return undefined;
  const stored: Stored = pqrRef;
  /** The first of some names under which something stands. */
  const of = (...names: string[]) =>
    names.map((name) => stored[name]).find((value) => value !== undefined && value !== null && value !== '');

  const heat = span(of('heatInput', 'heat'));
  const group = asText(
    regime === 'ASME' ? of('groupA', 'pNo', 'pNumber', 'group') : of('groupA', 'group', 'pNo', 'pNumber'),
  );
  const [groupA, groupB] = testedGroups(group ?? '', regime);
  const values: PqrValues = withoutMissing({
    process: asText(of('process', 'processes')),
    polarity: asText(of('polarity', 'currentType')),
    heatInputMin: asNumber(of('heatInputMin')) ?? heat?.[0],
    heatInputMax: asNumber(of('heatInputMax')) ?? heat?.[1],
    preheat: asNumber(of('preheat', 'preheatMin')),
    interpass: firstRange(textOf(of('interpass', 'interpassMax')))?.max,
    pwht: heatTreatment(of('pwht')),
    filler: asText(of('filler', 'fillerClass', 'fillerMetal')),
    fNo: groupNumber(of('fNo', 'fNumber')),
    fNos: severalNumbers(of('fNo', 'fNumber')),
    aNo: groupNumber(of('aNo', 'aNumber')),
    thickness: asNumber(of('thickness')),
    thicknesses: severalLengths(of('thickness')),
    diameter: asNumber(of('diameter')),
    groupA: groupA || undefined,
    groupB: asText(of('groupB', 'pNoB')) ?? groupB,
    gas: asText(of('gas', 'shieldingGas')),
    backingGas: asText(of('backingGas', 'rootGas')),
    transfer: asText(of('transfer')),
    backing: asFlag(of('backing')),
    layers: oneOf(of('layers'), ['single', 'multi'] as const, undefined),
    electrodes: oneOf(of('electrodes'), ['single', 'multiple'] as const, undefined),
  });
  if (values.heatInputMax !== undefined && pqrRef.heatBasis) values.heatBasis = pqrRef.heatBasis;
  const tested = testedRows(stored, values, rows);
  if (tested) values.rows = tested;
  return Object.keys(values).length === 0 ? undefined : values;
}

const ROW_VALUES = ['current', 'voltage', 'travel', 'wireSpeed', 'wireDia'] as const;

/** The rows of the test, or its single values as one row for each of the procedure. */
function testedRows(stored: Stored, pqr: PqrValues, rows: WpsRecord['rows']): RuleRow[] | undefined {
  if (Array.isArray(stored.rows))
    return recordsOf(stored.rows).map((row, at) => rowFromWps({ id: `pqr-${at + 1}`, layer: `${at + 1}`, ...row }));
  const values = Object.fromEntries(ROW_VALUES.map((name) => [name, asText(stored[name])]));
  if (Object.keys(withoutMissing(values)).length === 0) return undefined;
  return rows.map(({ layer, pass, process, polarity }, at) => {
    const own = normalizePolarity(polarity);
    return rowFromWps({
      id: `pqr-${at + 1}`,
      layer,
      pass,
      process: pqr.process ?? process,
      filler: pqr.filler,
      polarity: joinedTexts(pqr.polarity ?? '').find((one) => normalizePolarity(one) === own) ?? pqr.polarity,
      transfer: pqr.transfer,
      ...values,
    });
  });
}
