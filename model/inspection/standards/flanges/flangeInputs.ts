// What ASME flanges are described by.
import { mm, T } from '../../check/inputs.ts';
import type { InputDef, InputOption } from '../../check/standardDef.ts';

/**
 * The id is what the code compares; the label is only what the user reads.
 */
const option = (id: string, tr: string, en: string): InputOption => ({ id, label: T(tr, en) });

/**
 * The face checks and the ring-joint groove compare a context's facing with these ids as plain
 * strings. Renaming one here raises no type error there, but the checks would quietly stop
 * applying or fall into another branch.
 */
export const FACINGS = [
  option('RF', 'Yükseltilmiş yüz (RF)', 'Raised face (RF)'),
  option('FF', 'Düz yüz (FF)', 'Flat face (FF)'),
  option('LMF', 'Büyük erkek / dişi', 'Large male / female'),
  option('SMF', 'Küçük erkek / dişi', 'Small male / female'),
  option('TG', 'Dil / oluk (T&G)', 'Tongue & groove'),
  option('RTJ', 'Halka contalı (RTJ)', 'Ring joint (RTJ)'),
];

/**
 * `isWN` looks for 'WN' among these to decide whether the hub check applies. The other ids have no
 * rule attached in the shared dimension checks.
 */
export const TYPES = [
  option('WN', 'Kaynak boyunlu (WN)', 'Welding neck (WN)'),
  option('SO', 'Geçme (SO)', 'Slip-on (SO)'),
  option('LJ', 'Serbest (LJ)', 'Lapped (LJ)'),
  option('SW', 'Soket kaynaklı (SW)', 'Socket weld (SW)'),
  option('THD', 'Dişli (THD)', 'Threaded (THD)'),
  option('BL', 'Kör (BL)', 'Blind (BL)'),
];

/** The options with the given ids. */
export const only = (options: readonly InputOption[], ...ids: readonly string[]): InputOption[] =>
  options.filter(({ id }) => ids.includes(id));

/** A measured value and its nominal one. */
export const tolInputs = (tr: string, en: string): InputDef[] => [
  mm('measured', `Ölçülen ${tr}`, `Measured ${en}`),
  mm('nominal', `Nominal ${tr}`, `Nominal ${en}`),
];
