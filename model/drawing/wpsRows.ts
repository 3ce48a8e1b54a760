// The pass table of the welding procedure, kept in step with the passes of the drawing.

export interface WpsRow {
  id: string;
  /** The pass label, or a label of the user's own. */
  layer: string;
  /** Number of the drawing's pass; absent for a free row. */
  pass?: number;
  layerIdx?: number;
  side?: 'B';
  process: string;
  filler: string;
  wireDia: string;
  polarity: string;
  transfer: string;
  wireSpeed: string;
  current: string;
  voltage: string;
  travel: string;
  efficiency: string;
  preheat?: string;
  interpass?: string;
  gasFlow?: string;
  timeSec?: string;
  /** Always millimetres. */
  lengthMm?: string;
  arcEnergyJ?: string;
  arcPowerW?: string;
}
