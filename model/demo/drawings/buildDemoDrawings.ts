/*
 * Builds the records of the example's drawings as of a given day: each key picks a builder that
 * describes one joint, and demoDrawing turns that description into a finished document.
 */
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_DRAWING_KEYS, type DemoDrawingKey } from '../procedures.ts';
import { branch } from './branch.ts';
import { type DemoJoint, demoDrawing } from './demoDrawing.ts';
import { doubleV } from './doubleV.ts';
import { elbowFlange } from './elbowFlange.ts';
import { pipeV } from './pipeV.ts';
import { singleV } from './singleV.ts';
import { socket } from './socket.ts';
import { tFillet } from './tFillet.ts';

/** Each call makes records of its own: a drawing may be changed. */
const BUILDERS: Readonly<Record<DemoDrawingKey, () => DemoJoint>> = {
  singleV,
  doubleV,
  tFillet,
  pipeV,
  elbowFlange,
  branch,
  socket,
};

/**
 * The order of DEMO_DRAWING_KEYS is kept, and demoDrawing also counts the files by it.
 */
export const buildDemoDrawings = (now: Date): DemoDrawing[] =>
  DEMO_DRAWING_KEYS.map((key) => demoDrawing(BUILDERS[key](), now));
