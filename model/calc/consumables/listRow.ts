// One calculation in the list of a project: its results as they were when it was added.
import type { Language } from '#model/language.ts';
import { idBy, list, numberOr, type Reader, type RecordOf, record, text } from '#model/record.ts';
import { fx } from '#model/rounding.ts';
import { uid } from '#model/uid.ts';
import { type ConsumablesResult, computeConsumables } from './consumables.ts';
import { STEEL_DENSITY } from './fillerProcesses.ts';
import { jointType } from './jointTypes.ts';
import { type JointSection, type SectionAreaResult, sectionArea } from './sectionArea.ts';

const amount = numberOr(0);

const row = record({
  id: idBy(() => uid('r')),
  label: text,
  /** ISO 4063 number. */
  process: text,
  /** Its name, in the language of that moment. */
  joint: text,
  /** mm². */
  area: amount,
  /** m. */
  length: amount,
  /** kg, as filler and flux. */
  deposit: amount,
  filler: amount,
  /** Electrodes or packs, as a text. */
  unitCount: text,
  gasM3: amount,
  flux: amount,
  arcHours: amount,
  manHours: amount,
  /** Null without prices. */
  cost: numberOr(null),
});
export interface ConsumablesListRow extends RecordOf<typeof row> {}

/** The stored list; anything in it that is no row is left out. */
export const readRows: Reader<ConsumablesListRow[]> = list(row);

/** "547 adet", or "2 × 15 kg". */
export function unitCountText({ electrodes, packs, packKg }: ConsumablesResult, language: Language): string {
  const whole = (value: number) => fx(value, 0, language);
  if (electrodes !== null) return `${whole(electrodes)} ${language === 'tr' ? 'adet' : 'pcs'}`;
  return `${whole(packs)} × ${whole(packKg)} kg`;
}

interface Calculated {
  label: string;
  process: string;
  /** Id of the joint type. */
  joint: string;
  length: number;
  section: SectionAreaResult;
  result: ConsumablesResult;
}

export function newRow({ label, process, joint, length, section, result }: Calculated, language: Language) {
  const { deposit, filler, gasM3, flux, arcHours, manHours, cost } = result;
  return row.make({
    label,
    process,
    joint: jointType(joint)?.name[language] ?? joint,
    area: section.total,
    length,
    ...{ deposit, filler, gasM3, flux, arcHours, manHours },
    unitCount: unitCountText(result, language),
    cost: cost?.total ?? null,
  });
}

interface RowDescription {
  label: string;
  process: string;
  section: JointSection;
  /** m. */
  length: number;
  gasFlow?: number;
  electrodeDia?: number;
}

/** An example of such a row, from a joint in carbon steel. None when the joint has no section or no length. */
export function listRow(description: RowDescription, position: number): ConsumablesListRow | undefined {
  const { label, process, length, gasFlow, electrodeDia } = description;
  const section = sectionArea(description.section);
  const result =
    section &&
    computeConsumables({
      process,
      area: section.total,
      length,
      density: STEEL_DENSITY,
      gasFlow,
      electrodeDia,
      electrodeLen: electrodeDia && 350,
    });
  if (!section || !result) return undefined;
  const { joint } = description.section;
  return { ...newRow({ label, process, joint, length, section, result }, 'tr'), id: `demo-row-${position + 1}` };
}

const SUMMED = ['length', 'deposit', 'filler', 'gasM3', 'flux', 'arcHours', 'manHours', 'cost'] as const;

export type ListTotals = Record<(typeof SUMMED)[number], number>;

export const totalsOf = (rows: readonly ConsumablesListRow[]): ListTotals =>
  Object.fromEntries(SUMMED.map((name) => [name, rows.reduce((sum, row) => sum + (row[name] ?? 0), 0)])) as ListTotals;
