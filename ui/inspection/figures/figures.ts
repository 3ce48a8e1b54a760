// What stands in the place of the printed pages: a sketch, or the table by which the checks judge.
import type { ComponentType } from 'react';
import type { PrintedTable } from '#model/inspection/check/standardDef.ts';
import { STANDARDS } from '#model/inspection/registry.ts';
import { FlangeRadial } from './FlangeRadial.tsx';
import { PccDefects } from './PccDefects.tsx';
import { PccFlatness } from './PccFlatness.tsx';
import { PccRtj } from './PccRtj.tsx';

export const FIGS: ReadonlyMap<string, ComponentType> = new Map([
  ['pcc-defects', PccDefects],
  ['pcc-flatness', PccFlatness],
  ['pcc-rtj', PccRtj],
  ['flange-radial', FlangeRadial],
]);

/** The sketches that tell what a printed figure does. */
const TOLD_BY = new Map([
  ['pcc22-fig-d2-1', 'pcc-flatness'],
  ['pcc22-fig-d2-2', 'pcc-flatness'],
  ['pcc22-fig-d3-1', 'pcc-defects'],
  ['pcc22-fig-d3-2', 'pcc-defects'],
  ['pcc22-fig-d4-1', 'pcc-rtj'],
]);

export const TABLES: ReadonlyMap<string, PrintedTable> = new Map(
  STANDARDS.flatMap(({ tables = {} }) => Object.entries(tables)),
);

const standIn = (id: string) => TOLD_BY.get(id) ?? id;

/** Whether there is anything to show of a printed page; for many there isn't. */
export const hasFigure = (id: string): boolean => FIGS.has(standIn(id)) || TABLES.has(id);

/** The ids under which these figures are shown, each once. */
export const knownFigures = (ids: readonly string[] = []): string[] => [...new Set(ids.filter(hasFigure).map(standIn))];
