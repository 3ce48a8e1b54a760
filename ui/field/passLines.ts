// The lines of the pass table.
import type { FieldPass } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import type { FindingsIndex } from '#model/wpsrules/findings/findingsIndex.ts';
import { passRowId } from '#model/wpsrules/input/sessionInput.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { sameFindings } from '#ui/findings/sameFindings.ts';

/** On the page, the button that starts or stops the pass that is being welded. */
export const ACTIVE_STOPWATCH = 'tr[data-active] [data-stopwatch]';

export interface PassLine {
  key: number;
  pass: FieldPass;
  findings: readonly Finding[];
  /** It is being welded. */
  isActive: boolean;
  /** The last one that is left stays. */
  isOnly: boolean;
}

const NONE: readonly Finding[] = [];

export function passLines(
  { passes, activePass }: FieldSession,
  keys: readonly number[],
  { all }: FindingsIndex,
): PassLine[] {
  const byRow = Map.groupBy(all, ({ rowId, passNumber }) => rowId ?? (passNumber && passRowId(passNumber)));
  return passes.map((pass, at) => ({
    key: keys[at] ?? at,
    pass,
    findings: byRow.get(passRowId(pass.number)) ?? NONE,
    isActive: pass.number === activePass,
    isOnly: passes.length === 1,
  }));
}

/** Whether the reader sees no difference, so that the line need not be drawn again. */
export const sameLine = (before: PassLine, after: PassLine): boolean =>
  before.pass === after.pass &&
  before.isActive === after.isActive &&
  before.isOnly === after.isOnly &&
  sameFindings(before.findings, after.findings);

export interface KeyedPasses {
  passes: readonly FieldPass[];
  keys: readonly number[];
}

/**
 * Passes have only numbers, and those change. A pass keeps its key all the same, so that what is being typed into it does
 * not turn up in another one: it is known by its stopwatch, which moves along with it, or else by its number.
 */
export function keyPasses(before: KeyedPasses, passes: readonly FieldPass[]): KeyedPasses {
  const known = before.passes.map((pass, at) => ({ ...pass, key: before.keys[at] ?? at }));
  const byTimer = new Map(known.map(({ timer, key }) => [timer, key]));
  const moved = new Set(passes.map(({ timer }) => byTimer.get(timer)));
  const byNumber = new Map(known.filter(({ key }) => !moved.has(key)).map(({ number, key }) => [number, key]));
  let last = Math.max(0, ...before.keys);
  return { passes, keys: passes.map(({ timer, number }) => byTimer.get(timer) ?? byNumber.get(number) ?? ++last) };
}
