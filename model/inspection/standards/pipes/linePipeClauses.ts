// What the checks of line pipe have in common.
import type { Bilingual } from '#model/language.ts';
import { citesBehind } from '../../check/cite.ts';
import { T } from '../../check/inputs.ts';
import { need } from '../../check/missing.ts';
import type { CheckOutcome, Values } from '../../check/standardDef.ts';
import type { LinePipeKind } from './linePipeTables.ts';

export const api = citesBehind(8);
export const iso = citesBehind(6);

export const isWelded = ({ ptype }: Values) => ptype !== 'SMLS';
export const isSaw = ({ weld }: Values) => weld === 'SAW';

export const needSizes = (...sizes: number[]): CheckOutcome | undefined =>
  need(Math.min(...sizes), 'Bağlamda D ve t girin.', 'Enter D and t in the context.');

const OF_API = T(
  'ISO 3183:2019 API 5L 46. baskıya atıf yapar; değer 47. baskıdan.',
  'ISO 3183:2019 refers to API 5L 46th ed.; value from the 47th ed.',
);

/** A clause that ISO 3183 takes from API 5L, by an edition that wasn't compared. */
export function taken(kind: LinePipeKind, help?: Bilingual) {
  if (kind === 'api') return { verified: true, ...(help && { help }) };
  return { verified: false, help: help ? T(`${help.tr} ${OF_API.tr}`, `${help.en} ${OF_API.en}`) : OF_API };
}
