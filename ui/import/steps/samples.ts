// How the cells of a column are read for a field: the first values, and how many can't be read.
import { useEffect, useMemo, useState } from 'react';
import type { ImportAdapter } from '#model/import/adapter.ts';
import { cellText, isBlankValue } from '#model/import/cells/cellText.ts';
import type { ParseOptions } from '#model/import/cells/parse.ts';
import type { ImportField } from '#model/import/headers/importField.ts';
import { parseCell } from '#model/import/readRows.ts';
import { columnOf, type ParsedRow, type ParsedTable } from '#model/import/table.ts';
import type { Bilingual } from '#model/language.ts';
import { atOnce, unhurried } from '#ui/page/unhurried.ts';

export interface Sample {
  raw: string;
  /** The value as it is read, or why it can't be. */
  read?: string;
  error?: Bilingual;
}
export interface Samples {
  first: readonly Sample[];
  invalid: number;
}

export interface SampleSource<Item extends object, Context, Own> {
  adapter: Pick<ImportAdapter<Item, Context, Own>, 'parse'>;
  context: Context;
  table: ParsedTable;
  options: ParseOptions;
}

const SHOWN = 3;

function* samplesOf<Item extends object, Context, Own>(
  { adapter, context, table, options }: SampleSource<Item, Context, Own>,
  rows: readonly ParsedRow[],
  field: ImportField,
  column: number,
): Generator<void, Samples> {
  const first = new Map<string, Sample>();
  const terms = { ...options, column: columnOf(table, column) };
  let invalid = 0;
  for (const [at, { cells }] of rows.entries()) {
    const cell = cells[column];
    if (isBlankValue(cell)) continue;
    const read = parseCell(adapter, field, cell, context, terms);
    if (!read.ok) invalid++;
    const raw = cellText(cell);
    if (first.size < SHOWN && !first.has(raw))
      first.set(raw, { raw, ...(read.ok ? { read: read.text } : { error: read.error }) });
    if (at % 32 === 0) yield;
  }
  return { first: [...first.values()], invalid };
}

/** Samples by the table, then by what decides how it is read. */
const known = new WeakMap<ParsedTable, Map<string, { context: unknown; samples: Samples }>>();

/** So many rows are read at once; the others follow beside the page. */
const AT_ONCE = 50;

export function useSamples<Item extends object, Context, Own>(
  source: SampleSource<Item, Context, Own>,
  field: ImportField,
  column: number,
): Samples {
  const { table, context, options } = source;
  const key = [field.key, column, options.dateOrder].join(' ');
  const kept = known.get(table)?.get(key);
  const [, showAll] = useState<Samples>();
  const all = kept?.context === context ? kept.samples : undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says all of the field and the options
  const early = useMemo(
    () => atOnce(samplesOf(source, table.rows.slice(0, AT_ONCE), field, column)),
    [table, context, key],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above
  useEffect(() => {
    if (all || table.rows.length <= AT_ONCE) return;
    let isOver = false;
    void unhurried(samplesOf(source, table.rows, field, column)).then((samples) => {
      const ofTable = known.get(table) ?? new Map();
      known.set(table, ofTable.set(key, { context, samples }));
      if (!isOver) showAll(samples);
    });
    return () => {
      isOver = true;
    };
  }, [table, context, key, all]);
  return all ?? early;
}
