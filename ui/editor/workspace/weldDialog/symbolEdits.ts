// How the controls of the dialog change a weld symbol. What an edit leaves without content is not stored.
import { deepEqual } from '#model/deepEqual.ts';
import { SYMBOL_STANDARDS } from '#model/drawing/settings.ts';
import { withoutMissing } from '#model/read.ts';
import {
  defaultWeldSymbol,
  NDT_METHODS,
  type ReferenceLine,
  type WeldSide,
  type WeldSize,
  type WeldSymbol,
} from '#model/symbol/weldSymbol.ts';

/** Reference lines of one symbol, the one at the arrow included. */
export const MAX_LINES = 4;

const NO_WELD: ReferenceLine = { arrowSide: null, otherSide: null };

type Patch<Members> = { [Name in keyof Members]?: Members[Name] | undefined };

/** The record with the patch, without what has no value then; absent when nothing is left. */
function patched<Members extends object>(record: Members | undefined, patch: Patch<Members>): Members | undefined {
  const next = withoutMissing({ ...record, ...patch }) as Members;
  return Object.keys(next).length > 0 ? next : undefined;
}

/** The sizes that have a value; absent when there are none. */
export const stripSize = (size: WeldSize): WeldSize | undefined => patched(size, {});

export const withFields = (side: WeldSide, patch: Patch<WeldSide>): WeldSide => withoutMissing({ ...side, ...patch });
export const withSizes = (side: WeldSide, sizes: Patch<WeldSize>): WeldSide =>
  withFields(side, { size: stripSize({ ...side.size, ...sizes }) });

/** What nobody has changed since the symbol was new, such as its size, belongs to its fillet weld alone. */
export function withType(side: WeldSide | null, weldType: string): WeldSide {
  const isNew = SYMBOL_STANDARDS.some((standard) => deepEqual(side, defaultWeldSymbol(standard).arrowSide));
  return isNew ? { weldType } : { ...side, weldType };
}

/** All lines, the one at the arrow first. */
export const linesOf = (symbol: WeldSymbol): readonly ReferenceLine[] => [symbol, ...furtherLines(symbol)];
const furtherLines = ({ extraRefs }: WeldSymbol): readonly ReferenceLine[] =>
  Array.isArray(extraRefs) ? extraRefs.map((line) => line ?? NO_WELD) : [];

const withFurtherLines = (symbol: WeldSymbol, lines: ReferenceLine[]): WeldSymbol =>
  withoutMissing({ ...symbol, extraRefs: lines.length > 0 ? lines : undefined });

/** Lines count from 0, the one at the arrow. */
export function withSide(
  symbol: WeldSymbol,
  line: number,
  name: keyof ReferenceLine,
  side: WeldSide | null,
): WeldSymbol {
  if (line === 0) return { ...symbol, [name]: side };
  const lines = furtherLines(symbol);
  return withFurtherLines(
    symbol,
    lines.map((old, i) => (i === line - 1 ? { ...old, [name]: side } : old)),
  );
}
export const withNewLine = (symbol: WeldSymbol): WeldSymbol =>
  withFurtherLines(symbol, [...furtherLines(symbol), NO_WELD]);
export const withoutLine = (symbol: WeldSymbol, line: number): WeldSymbol =>
  withFurtherLines(symbol, furtherLines(symbol).toSpliced(line - 1, 1));

export const MODIFIERS = ['allAround', 'field', 'noSideSignificance', 'staggered'] as const;

export function withModifier(symbol: WeldSymbol, name: (typeof MODIFIERS)[number], isOn: boolean): WeldSymbol {
  return withoutMissing({ ...symbol, modifiers: patched(symbol.modifiers, { [name]: isOn || undefined }) });
}

export const BACKINGS = ['none', 'permanent', 'removed', 'spacer'] as const;
export type BackingChoice = (typeof BACKINGS)[number];

export function backingOf({ backing }: WeldSymbol): BackingChoice {
  if (!backing) return 'none';
  if (backing.kind === 'spacer') return 'spacer';
  return backing.removed ? 'removed' : 'permanent';
}
/** The material note stays for as long as there is any backing or spacer. */
export function withBacking(symbol: WeldSymbol, choice: BackingChoice): WeldSymbol {
  const kind = choice === 'spacer' ? 'spacer' : 'backing';
  const removed = choice === 'removed' || undefined;
  const backing = choice === 'none' ? undefined : withoutMissing({ kind, removed, material: symbol.backing?.material });
  return withoutMissing({ ...symbol, backing } as WeldSymbol);
}
export const withMaterial = (symbol: WeldSymbol, material: string | undefined): WeldSymbol =>
  symbol.backing ? { ...symbol, backing: withoutMissing({ ...symbol.backing, material }) } : symbol;

export type Ndt = NonNullable<WeldSymbol['ndt']>;
export const NDT_SIDES = ['arrow', 'other', 'both'] as const;

/** Without any method there is nothing to count or to measure either. */
export function withNdtFields(ndt: Ndt | undefined, patch: Patch<Ndt>): Ndt | undefined {
  const next = patched(ndt, patch);
  return next && NDT_SIDES.some((side) => next[side]?.length) ? next : undefined;
}
export function withMethod(
  ndt: Ndt | undefined,
  side: (typeof NDT_SIDES)[number],
  method: string,
  isOn: boolean,
): Ndt | undefined {
  const others = (ndt?.[side] ?? []).filter((other) => other !== method);
  const place = (name: string) => (NDT_METHODS as readonly string[]).indexOf(name);
  const methods = isOn ? [...others, method].sort((a, b) => place(a) - place(b)) : others;
  return withNdtFields(ndt, { [side]: methods.length > 0 ? methods : undefined });
}
export const withNdt = (symbol: WeldSymbol, ndt: Ndt | undefined): WeldSymbol =>
  ndt || symbol.ndt ? withoutMissing({ ...symbol, ndt }) : symbol;

export type Tail = NonNullable<WeldSymbol['tail']>;
export const withTail = (symbol: WeldSymbol, patch: Patch<Tail>): WeldSymbol =>
  withoutMissing({ ...symbol, tail: patched(symbol.tail, patch) });

/** What was typed, one item a line. */
export const itemsOf = (text: string): string[] =>
  text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter((line) => line !== '');
