// The stamps of welders as lists write them: several in one cell, and sometimes what each of them has welded.
import { oncePerText } from '#model/perRecord.ts';
import { cellText, isBlankValue } from '../cells/cellText.ts';
import { looksLikeName } from '../cells/stamps.ts';
import type { ColumnMapping } from '../mapping.ts';
import type { ImportPlan } from '../plan.ts';
import type { ParsedTable } from '../table.ts';

/** Stamps are parted by "/". */
export interface WelderCell {
  list: string;
  /** Only of a cell that names what each has welded. */
  root?: string;
  fill?: string;
  cap?: string;
}

const LETTERS = 'A-ZÇĞİÖŞÜ';
/** W12-W15 are two stamps, W-12 is one. */
const BETWEEN_STAMPS = new RegExp(`(?<![${LETTERS}])([${LETTERS}]+\\d+)\\s*-\\s*(?=[${LETTERS}]+\\d)`, 'g');

/** In capitals. */
export const splitStamps = (text: string): string[] =>
  text
    .toUpperCase()
    .replace(BETWEEN_STAMPS, '$1/')
    .split(/[,;/+&|\s]+/)
    .filter((stamp) => /[\p{L}\d]/u.test(stamp));

export const joinStamps = (stamps: readonly string[]): string => [...new Set(stamps)].join('/');

const ROLE_OF: Readonly<Record<string, 'root' | 'fill' | 'cap'>> = {
  ...{ kök: 'root', kok: 'root', root: 'root' },
  ...{ sıcak: 'fill', sicak: 'fill', hot: 'fill', dolgu: 'fill', fill: 'fill' },
  ...{ kapak: 'cap', cap: 'cap' },
};
const ROLE = Object.keys(ROLE_OF).join('|');
const STAMP = '[^\\s:=,;/+&]+';
/** "Kök: W12, W13" up to the next label. */
const LABELLED = new RegExp(`(${ROLE})\\s*[:=]\\s*(${STAMP}(?:\\s*[,/+&]+\\s*(?!(?:${ROLE})\\s*[:=])${STAMP})*)`, 'gi');

/** "K1 (kök), K2 (kapak)" */
const REMARK = /\([^()]*\)/g;
const NAME = /\p{L}{2,}\.?(?:,? \p{L}{3,})+/gu;

/** Without what else stands there: a remark, or the name beside a stamp, "Ali Yurdan (K7)". */
function stampsOnly(text: string): string {
  const nameless = text.replace(NAME, ' ');
  const [bare, inside] = [nameless.replace(REMARK, ' '), (text.match(REMARK) ?? []).join(' ').replace(/[()]/g, ' ')];
  const hasNumber = (part: string) => /\d/.test(part);
  if (hasNumber(bare)) return bare;
  return hasNumber(inside) ? inside : text.replace(REMARK, ' ').trim() || text;
}

export function parseWelderCell(text: string): WelderCell {
  const roles = { root: [] as string[], fill: [] as string[], cap: [] as string[] };
  for (const [, label = '', stamps = ''] of text.matchAll(LABELLED))
    roles[ROLE_OF[label.toLowerCase()] ?? 'fill'].push(...splitStamps(stamps));
  const named = Object.entries(roles).filter(([, stamps]) => stamps.length > 0);
  if (named.length === 0) return { list: joinStamps(splitStamps(stampsOnly(text))) };
  return {
    list: joinStamps(named.flatMap(([, stamps]) => stamps)),
    ...Object.fromEntries(named.map(([role, stamps]) => [role, joinStamps(stamps)])),
  };
}

/** "Yok" under the welder. */
export const isNobody = (text: string): boolean => /^(?:yok|hay[ıi]r|no)$/i.test(text);

export const WELDER_FIELDS_WL: readonly string[] = ['welders', 'welderRoot', 'welderFill', 'welderCap', 'R1.welders'];

export interface WelderStampUse {
  stamp: string;
  /** The numbers of its rows. */
  rows: readonly number[];
}

/** All stamps of a table, in the order in which they first come. A name is none. */
export function collectWelderStamps({ rows }: Pick<ParsedTable, 'rows'>, mapping: ColumnMapping): WelderStampUse[] {
  const columns = WELDER_FIELDS_WL.flatMap((field) => mapping[field] ?? []);
  const stampsIn = oncePerText((text) =>
    looksLikeName(text) || isNobody(text) ? [] : parseWelderCell(text).list.split('/').filter(Boolean),
  );
  const uses = new Map<string, Set<number>>();
  for (const { rowNo, cells } of rows)
    for (const column of columns) {
      const text = cellText(cells[column]);
      if (isBlankValue(text)) continue;
      for (const stamp of stampsIn(text)) uses.set(stamp, (uses.get(stamp) ?? new Set()).add(rowNo));
    }
  return [...uses].map(([stamp, rows]) => ({ stamp, rows: [...rows] }));
}

const unknownWelderStamps = (uses: readonly WelderStampUse[], known: ReadonlySet<string>): readonly WelderStampUse[] =>
  uses.filter(({ stamp }) => !known.has(stamp));

/** The stamps that the register lacks, in the rows that the plan takes. */
export function missingStamps(
  { rows }: Pick<ParsedTable, 'rows'>,
  mapping: ColumnMapping,
  { skipped }: Pick<ImportPlan<unknown>, 'skipped'>,
  known: ReadonlySet<string>,
): readonly WelderStampUse[] {
  const left = new Set(skipped.map(({ rowNo }) => rowNo));
  const taken = rows.filter(({ rowNo }) => !left.has(rowNo));
  return unknownWelderStamps(collectWelderStamps({ rows: taken }, mapping), known);
}
