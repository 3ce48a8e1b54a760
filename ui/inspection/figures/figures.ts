// What stands in the place of the printed pages: a sketch, or the table by which the checks judge.
import type { ComponentType } from 'react';
import type { PrintedTable } from '#model/inspection/check/standardDef.ts';
import { STANDARDS } from '#model/inspection/registry.ts';
import { FlangeRadial } from './FlangeRadial.tsx';
import { PccDefects } from './PccDefects.tsx';
import { PccFlatness } from './PccFlatness.tsx';
import { PccRtj } from './PccRtj.tsx';
import { PlateIndications } from './PlateIndications.tsx';
import { RunGap } from './RunGap.tsx';
import { SocketEnd } from './SocketEnd.tsx';
import { SpiralGasket } from './SpiralGasket.tsx';
import { SquareEnd } from './SquareEnd.tsx';
import { WeldEnd } from './WeldEnd.tsx';
import { WeldEndEnvelope } from './WeldEndEnvelope.tsx';

export const FIGS: ReadonlyMap<string, ComponentType> = new Map([
  ['pcc-defects', PccDefects],
  ['pcc-flatness', PccFlatness],
  ['pcc-rtj', PccRtj],
  ['flange-radial', FlangeRadial],
  ['weld-end', WeldEnd],
  ['weld-end-envelope', WeldEndEnvelope],
  ['socket-end', SocketEnd],
  ['square-end', SquareEnd],
  ['run-gap', RunGap],
  ['spiral-gasket', SpiralGasket],
  ['plate-indications', PlateIndications],
]);

/** The sketches that tell what a printed figure does. */
const TOLD_BY = new Map([
  ['pcc22-fig-d2-1', 'pcc-flatness'],
  ['pcc22-fig-d2-2', 'pcc-flatness'],
  ['pcc22-fig-d3-1', 'pcc-defects'],
  ['pcc22-fig-d3-2', 'pcc-defects'],
  ['pcc22-fig-d4-1', 'pcc-rtj'],
  ['b1625-fig-3-1-1', 'weld-end'],
  ['b1625-fig-3-1-2', 'weld-end'],
  ['b1625-fig-3-2-1', 'weld-end'],
  ['b1625-fig-3-2-2', 'weld-end'],
  ['b1625-fig-3-2-3', 'weld-end'],
  ['b1625-fig-2-1', 'weld-end-envelope'],
  ['b169-fig-8-1', 'weld-end-envelope'],
  ['b1611-fig-2', 'socket-end'],
  ['en10253-2-fig-9', 'square-end'],
  ['sp97-fig-1', 'run-gap'],
  ['b1620-table-sw-2-1-1', 'spiral-gasket'],
  ['b1620-table-sw-2-1-1b', 'spiral-gasket'],
  ['en10160-fig-1', 'plate-indications'],
]);

export const TABLES: ReadonlyMap<string, PrintedTable> = new Map(
  STANDARDS.flatMap(({ tables = {} }) => Object.entries(tables)),
);

const standIn = (id: string) => TOLD_BY.get(id) ?? id;

/** Whether there is anything to show of a printed page; for many there isn't. */
export const hasFigure = (id: string): boolean => FIGS.has(standIn(id)) || TABLES.has(id);

/** The ids under which these figures are shown, each once. */
export const knownFigures = (ids: readonly string[] = []): string[] => [...new Set(ids.filter(hasFigure).map(standIn))];
