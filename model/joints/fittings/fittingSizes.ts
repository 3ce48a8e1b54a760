// Sizes of pipe fittings in mm, as the drawings show them. A size that a table lacks is estimated from the pipe.
import { roundTo } from '#model/rounding.ts';
import { findPipe } from '../pipeSizes.ts';

const _ = undefined;

/** Rows by nominal pipe size. */
function byNps<Column extends string>(columns: Column[], rows: [nps: string, ...sizes: (number | undefined)[]][]) {
  return new Map(
    rows.map(([nps, ...sizes]) => {
      const row = Object.fromEntries(columns.map((column, i) => [column, sizes[i]]));
      return [nps, row as Partial<Record<Column, number>>];
    }),
  );
}

// After ASME B16.9: centre radius of long and short radius elbows, length of a reducer by its large end, length of a
// cap, centre to end of a tee.
// biome-ignore format: one line is one printed row
const BUTT_WELDED = byNps(['elbowLR', 'elbowSR', 'reducer', 'cap', 'tee'], [
  ['1/2',    38,   _,   _,  25,  25],
  ['3/4',    29,   _,  38,  25,  29],
  ['1',      38,  25,  51,  38,  38],
  ['1-1/4',  48,  32,  51,  38,  48],
  ['1-1/2',  57,  38,  64,  38,  57],
  ['2',      76,  51,  76,  38,  64],
  ['2-1/2',  95,  64,  89,  38,  76],
  ['3',     114,  76,  89,  51,  86],
  ['4',     152, 102, 102,  64, 105],
  ['5',     190, 127, 127,  76, 124],
  ['6',     229, 152, 140,  89, 143],
  ['8',     305, 203, 152, 102, 178],
  ['10',    381, 254, 178, 127, 216],
  ['12',    457, 305, 203, 152, 254],
  ['14',    533, 356, 330, 165, 279],
  ['16',    610, 406, 356, 178, 305],
  ['18',    686, 457, 381, 203, 343],
  ['20',    762, 508, 508, 229, 381],
  ['24',    914, 610, 508, 267, 432],
]);

// After ASME B16.5, class 150: outside diameter, thickness, hub diameter, length through the hub of a weld neck flange
// and of a slip-on or socket-weld flange.
// biome-ignore format: one line is one printed row
const FLANGE150 = byNps(['O', 'C', 'X', 'Y', 'Ys'], [
  ['1/2',    90,  9.6,  30,  46, 14],
  ['3/4',   100, 11.2,  38,  51, 14],
  ['1',     110, 12.7,  49,  54, 16],
  ['1-1/4', 115, 14.3,  59,  56, 19],
  ['1-1/2', 125, 15.9,  65,  60, 21],
  ['2',     150, 17.5,  78,  62, 24],
  ['2-1/2', 180, 20.7,  90,  68, 27],
  ['3',     190, 22.3, 108,  68, 29],
  ['4',     230, 22.3, 135,  75, 32],
  ['5',     255, 22.3, 164,  87, 35],
  ['6',     280, 23.9, 192,  87, 38],
  ['8',     345,   27, 246, 100, 43],
  ['10',    405, 28.6, 305, 100, 48],
  ['12',    485, 30.2, 365, 113, 54],
  ['14',    535, 33.4, 400, 125, 56],
  ['16',    595,   35, 457, 125, 62],
  ['18',    635, 38.1, 505, 138, 67],
  ['20',    700, 41.3, 559, 143, 71],
  ['24',    815, 46.1, 663, 151, 81],
]);

// After ASME B16.11, class 3000: depth and wall of the socket.
// biome-ignore format: one line is one printed row
const SOCKET = byNps(['J', 'C'], [
  ['1/2',   10,  4.65],
  ['3/4',   13,   4.9],
  ['1',     13,  5.69],
  ['1-1/4', 13,  6.07],
  ['1-1/2', 13,  6.35],
  ['2',     16,  6.93],
  ['2-1/2', 16,  8.76],
  ['3',     16,  9.52],
  ['4',     19, 10.69],
]);

/** The gap that is left at the bottom of a socket before welding: 1/16 inch. */
export const SOCKET_GAP = 1.6;
/** The weld end of ASME B16.25: its angle in degrees and its root face. */
export const B1625_ANGLE = 37.5;
export const B1625_ROOT = 1.6;

/** What stands for a schedule that the size lacks. */
const SCH_FALLBACK = ['STD', '40', '40S', '80', 'XS', '10', '10S', '5S'];

/** The diameter and wall of a pipe; none for an unknown size. */
export function pipeFor(nps: string, schedule: string): { od: number; t: number; sch: string } | undefined {
  const pipe = findPipe(nps);
  const sch = [schedule, ...SCH_FALLBACK].find((name) => pipe?.walls.has(name)) ?? schedule;
  const t = pipe?.walls.get(sch);
  return pipe && t !== undefined ? { od: pipe.od, t, sch } : undefined;
}

const whole = (length: number): number => roundTo(length, 0);

/** The inches of "2", "3/4" or "1-1/2". */
export function npsInch(text: string): number | undefined {
  const [, inches = 0, over, under] = /^(?:(\d+)-)?(\d+)\/(\d+)$/.exec(text.trim()) ?? [];
  const value = over ? Number(inches) + Number(over) / Number(under) : Number(text.trim() || NaN);
  return Number.isFinite(value) ? value : undefined;
}

/** The bend radius; the factor counts nominal diameters. */
export function elbowRadius(nps: string, factor: number, od: number): number {
  const is = (other: number) => Math.abs(factor - other) < 1e-6;
  const { elbowLR, elbowSR } = BUTT_WELDED.get(nps) ?? {};
  const printed = is(1.5) ? elbowLR : is(1) ? elbowSR : undefined;
  const inches = npsInch(nps);
  return printed ?? Math.max(od / 2 + 2, whole(factor * (inches === undefined ? od : 25.4 * inches)));
}

export const reducerLength = (nps: string, od: number): number =>
  BUTT_WELDED.get(nps)?.reducer ?? whole(Math.max(38, 0.9 * od));
export const capLength = (nps: string, od: number): number =>
  BUTT_WELDED.get(nps)?.cap ?? whole(Math.max(25, 0.45 * od));
export const teeLength = (nps: string, od: number): number =>
  BUTT_WELDED.get(nps)?.tee ?? whole(Math.max(25, 0.75 * od));

export function flangeDims(nps: string, od: number) {
  const {
    O = whole(2 * od + 30),
    C = roundTo(Math.max(10, 0.15 * od), 1),
    X = whole(1.25 * od),
    Y = whole(Math.max(45, 0.6 * od)),
    Ys = whole(Math.max(14, 0.25 * od)),
  } = FLANGE150.get(nps) ?? {};
  return { O, C, X, Y, Ys };
}

export function socketDims(nps: string, od: number, t: number) {
  const { J = whole(Math.max(10, 0.2 * od)), C = roundTo(Math.max(4, 1.25 * t), 1) } = SOCKET.get(nps) ?? {};
  return { J, C, bore: roundTo(od + Math.max(0.5, 0.012 * od), 1) };
}

/** The smallest fillet of a socket weld, by the wall of the pipe. */
export const socketFilletMin = (t: number): number => Math.max(3, 1.25 * t);

/** The fillets of a slip-on flange, by the walls of the pipe and of the hub. */
export const slipOnFillets = (t: number, hub: number) => ({ outer: Math.min(1.4 * t, hub), inner: Math.min(t, 6) });
