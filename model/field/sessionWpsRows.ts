// A test weld as rows of a procedure: one for each of its passes.
import { type Change, changed } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { isInch, MM_PER_INCH, withoutFractions } from '#model/lengths.ts';
import { passLayerIndex } from '#model/passes/grouping.ts';
import { shortNumber } from '#model/rounding.ts';
import { FIGURES } from '#model/wps/chooseForm.ts';
import { normalizePolarity } from '#model/wps/processes.ts';
import { scaleNumbersInText } from '#model/wps/typedNumbers.ts';
import { expandLegacyRows, hasValues, newWpsRow, type RowTextName, rowText, type WpsRow } from '#model/wps/wpsRows.ts';
import { type FieldPass, passSide } from './fieldPass.ts';
import type { FieldSession } from './fieldSession.ts';
import { passHasOwnData, withoutInherited } from './passData.ts';
import { computePass, travelText } from './passFigures.ts';
import { sideGrouping } from './passPlan.ts';

/** The layer of each pass on its side, by the pass's number. */
export function sessionLayers({ passes, plan }: FieldSession): Map<number, number | undefined> {
  const count = { A: 0, B: 0 };
  return new Map(
    passes.map((pass) => {
      const side = passSide(pass);
      return [pass.number, passLayerIndex(sideGrouping(plan, side), ++count[side]) ?? pass.layerIdx];
    }),
  );
}

/** What a pass says about its row. A value that nobody knows is left out, so the row keeps its own. */
export function rowPatch(session: FieldSession, pass: FieldPass, now: number): Partial<Record<RowTextName, string>> {
  const { k, elapsedMs } = computePass(session, pass, now);
  const { process, filler, wireDia, polarity, transfer, wireSpeed, current, voltage, preheat, interpass } = pass;
  const { lengthMm, arcEnergyJ, arcPowerW } = pass;
  const values: Partial<Record<RowTextName, string>> = {
    ...{ process, filler, wireDia, polarity, transfer, wireSpeed, current, voltage, preheat, interpass },
    ...{ arcEnergyJ, arcPowerW },
    travel: travelText(session, pass, now),
    efficiency: shortNumber(k, 2),
    // Rows have it in mm, whatever the drawing's units.
    lengthMm: isInch(session.units) ? scaleNumbersInText(withoutFractions(lengthMm), MM_PER_INCH, 2) : lengthMm,
    timeSec: elapsedMs > 0 ? String(Math.round(elapsedMs / 1000)) : '',
  };
  return Object.fromEntries(
    Object.entries(values).flatMap(([name, text]) => (text.trim() === '' ? [] : [[name, text.trim()]])),
  );
}

interface WrittenRows {
  rows: readonly WpsRow[];
  created: number;
  updated: number;
}

type Measured = Partial<Record<RowTextName, string>>;
export type RowWriter = (row: WpsRow, measured: Measured) => WpsRow;

/** What the row lacks, and what the test has not written there yet. All of it when the pass was completed since then. */
function newsFor(row: WpsRow, measured: Measured, { completedAt }: FieldPass): Measured {
  const { fromTest } = row;
  if (!fromTest || fromTest.completedAt !== completedAt) return measured;
  const isNews = ([name, value]: [string, string]) =>
    value !== fromTest[name] || rowText(row, name as RowTextName).trim() === '';
  return Object.fromEntries(Object.entries(measured).filter(isNews));
}

/** Whether the row came with a pass of this test that is gone, and has no figures but those that were measured then. */
const isOfDeletedPass = (row: WpsRow, { id, passes }: FieldSession): boolean =>
  row.fromTest?.test === id &&
  passes.every(({ number }) => number !== row.pass) &&
  FIGURES.every((name) => ['', row.fromTest?.[name]].includes(rowText(row, name)));

/** Without what this test has written there and says no more: another pass may have had the number. */
function withoutWithdrawn(row: WpsRow, measured: Measured, { id }: FieldSession): WpsRow {
  const { fromTest } = row;
  if (fromTest?.test !== id) return row;
  const isWithdrawn = (name: string) =>
    measured[name as RowTextName] !== fromTest[name] && rowText(row, name as RowTextName) === fromTest[name];
  const withdrawn = Object.keys(fromTest).filter(isWithdrawn);
  const isKnown = Object.keys(measured).length > 0;
  return changed(row, {
    ...Object.fromEntries(withdrawn.map((name) => [name, ''])),
    fromTest: isKnown ? fromTest : undefined,
  });
}

/** "DC/−" doesn't take the place of the "DCEN" that a form of ASME IX has. */
function inOwnWords({ polarity }: WpsRow, measured: Measured): Measured {
  const tested = normalizePolarity(measured.polarity ?? '');
  return tested !== null && tested === normalizePolarity(polarity) ? { ...measured, polarity } : measured;
}

/**
 * The rows of a form with what the test says about them. A pass without a row gets one at its place. With `keepsCorrections`,
 * a value that was corrected in the row stays until the test gives another one. `ofProcedure` is how a procedure takes what was
 * measured, while the record of the test takes all of it.
 */
export function writeRows(
  stored: readonly WpsRow[],
  session: FieldSession,
  { prefix, now, keepsCorrections }: { prefix: string; now: number; keepsCorrections: boolean },
  ofProcedure?: RowWriter,
): WrittenRows {
  const write = ofProcedure ?? changed;
  const layers = sessionLayers(session);
  const rows = ofNamedPasses(stored, session, prefix);
  let [created, updated] = [0, 0];
  for (const pass of session.passes) {
    const { number, side } = pass;
    const layerIdx = layers.get(number);
    const place = rows.findIndex((row) => row.pass === number);
    const row = rows[place];
    // Who opens a pass again corrects it: what it took over from the one before was welded, too.
    const isOpenedAgain = pass.completedAt !== undefined && pass.completedAt === row?.fromTest?.completedAt;
    const isMeasured = isOpenedAgain || passHasOwnData(pass);
    const change: Change<WpsRow> = { side, ...(layerIdx !== undefined && { layerIdx }) };
    const measured = isMeasured ? rowPatch(session, isOpenedAgain ? pass : withoutInherited(pass), now) : {};
    const placed = changed(row ?? newWpsRow({ layer: prefix + number, pass: number }), change);
    const before = withoutWithdrawn(placed, measured, session);
    let next = before;
    if (isMeasured) {
      // What a procedure had planned for the pass outlives that.
      const isPlanned = ofProcedure && row && hasValues(row) && !row.fromTest?.test;
      const fromTest = { ...measured, completedAt: pass.completedAt, ...(!isPlanned && { test: session.id }) };
      next = write(before, inOwnWords(before, keepsCorrections ? newsFor(before, measured, pass) : measured));
      if (!deepEqual(next.fromTest, fromTest)) next = { ...next, fromTest };
    }
    if (row) {
      rows[place] = next;
      if (isMeasured) updated++;
    } else {
      rows.splice(placeOf(rows, number), 0, next);
      created++;
    }
  }
  const left = rows.filter((row) => !isOfDeletedPass(row, session));
  const isSame = left.length === stored.length && left.every((row, at) => row === stored[at]);
  return { rows: isSame ? stored : left, created, updated };
}

const NAMES_PASSES = /^(?:paso|pass|[ps])?\s*\d+(?:\s*[-–—,]\s*[ps]?\d+)*$/i;
/** The end of a range such as "2-n". */
const TO_THE_LAST = /[-–—]\s*n$/i;

/**
 * Rows that were typed before there were passes become those of the passes that they name. Where none has a name, they are
 * in the order of the passes. A row for a pass that the test doesn't know, or that has a row already, stays as it is.
 */
function ofNamedPasses(rows: readonly WpsRow[], { passes }: FieldSession, prefix: string): WpsRow[] {
  const left = new Set(passes.map(({ number }) => number));
  const last = Math.max(...left);
  for (const { pass } of rows) left.delete(pass ?? 0);
  const isNameless = rows.every(({ pass, layer }) => pass === undefined && layer.trim() === '');
  return rows.flatMap((row, at) => {
    const layer = isNameless ? `${at + 1}` : row.layer.trim().replace(TO_THE_LAST, `-${last}`);
    if (row.pass !== undefined || !NAMES_PASSES.test(layer)) return row;
    const named = expandLegacyRows([{ ...row, layer }], prefix);
    if (!named.every(({ pass = 0 }) => left.has(pass))) return row;
    for (const { pass = 0 } of named) left.delete(pass);
    return named;
  });
}

/** Before the next higher pass, else after the last pass; rows of no pass stay where they are. */
function placeOf(rows: readonly WpsRow[], number: number): number {
  const next = rows.findIndex(({ pass }) => pass !== undefined && pass > number);
  if (next >= 0) return next;
  const last = rows.findLastIndex(({ pass }) => pass !== undefined);
  return last < 0 ? rows.length : last + 1;
}
