// ISO 9606-1: the processes, filler materials, backings and layer techniques that a test covers.
import { type Citation, workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { type CitedValue, tableRow } from '../citedRange.ts';
import { C_PROCESS, T3, T4, T5, T11, T12 } from './clauses.ts';
import { BACKING, COVERINGS, FILLER_GROUPS, PROCESS_GROUPS, WIRES } from './tables.ts';

/** The codes stand after the result, behind a colon. */
const covering = (value: readonly string[], clause: Citation, row: Bilingual, result: Bilingual): CitedValue => ({
  value,
  citation: () =>
    workedCitation(
      clause,
      row,
      inBoth((lang) => `${result[lang]}: ${value.join(', ')}`),
    ),
});

/** The processes that a test covers, by the number of its own; a name such as GTAW covers itself only. */
export function processCoverage(process: string): CitedValue {
  const tested = process.trim();
  return covering(
    PROCESS_GROUPS.get(tested) ?? [tested],
    C_PROCESS,
    { tr: `${tested} prosesiyle test`, en: `Test with process ${tested}` },
    { tr: 'Kapsanan prosesler', en: 'Processes qualified' },
  );
}

export function fillerGroupCoverage(group: string): CitedValue | null {
  const tested = group.trim().toUpperCase();
  const covered = FILLER_GROUPS.get(tested);
  if (covered === undefined) return null;
  return covering(
    covered,
    T3,
    { tr: `${tested} satırı`, en: `row ${tested}` },
    {
      tr: `${tested} dolgu grubuyla yapılan test şu grupları kapsar`,
      en: `A test with filler group ${tested} covers`,
    },
  );
}

/** The coverings that a test with a covered electrode (111) covers. */
export function coveringCoverage(type: string): CitedValue | null {
  const tested = type.trim().toUpperCase();
  const covered = COVERINGS.get(tested);
  if (covered === undefined) return null;
  return covering(
    covered,
    T4,
    { tr: `Örtü türü ${tested} satırı`, en: `covering type ${tested} row` },
    { tr: 'Kapsanan örtü türleri', en: 'Covering types qualified' },
  );
}

export function wireTypeCoverage(type: string): CitedValue | null {
  const tested = type.trim().toUpperCase();
  const covered = WIRES.get(tested);
  if (covered === undefined) return null;
  return covering(
    covered,
    T5,
    { tr: `Tel türü ${tested} satırı`, en: `wire type ${tested} row` },
    { tr: 'Kapsanan tel türleri', en: 'Wire types qualified' },
  );
}

/** "SS_NB" and "ss, nb" are read too. */
export function backingCoverage(code: string): CitedValue | null {
  const tested = code
    .replace(/[\s,_]+/g, ' ')
    .trim()
    .toLowerCase();
  const covered = BACKING.get(tested);
  if (covered === undefined) return null;
  return covering(covered, T11, tableRow(tested), {
    tr: 'Kapsanan altlık koşulları',
    en: 'Backing conditions qualified',
  });
}

const SINGLE_LAYER = { tr: 'tek katman (sl)', en: 'single layer (sl)' };
const MULTI_LAYER = { tr: 'çok katman (ml)', en: 'multi-layer (ml)' };

/** The layer techniques that a fillet weld test covers. */
export function layerTechnique(tested: string): CitedValue {
  const isMulti = tested === 'ml';
  const own = isMulti ? MULTI_LAYER : SINGLE_LAYER;
  return {
    value: isMulti ? ['sl', 'ml'] : ['sl'],
    citation: () => {
      const names = inBoth((lang) => (isMulti ? `${SINGLE_LAYER[lang]}, ${MULTI_LAYER[lang]}` : SINGLE_LAYER[lang]));
      return workedCitation(
        T12,
        { tr: `${own.tr} test satırı`, en: `${own.en} test row` },
        { tr: `Kapsanan katman teknikleri: ${names.tr}`, en: `Layer techniques qualified: ${names.en}` },
      );
    },
  };
}
