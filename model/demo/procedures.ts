// The drawings of the example and the procedures that they show.

/** In the order of their file names. */
export const DEMO_DRAWING_KEYS = ['singleV', 'doubleV', 'tFillet', 'pipeV', 'elbowFlange', 'branch', 'socket'] as const;
export type DemoDrawingKey = (typeof DEMO_DRAWING_KEYS)[number];

/** The one that lies open when the demo starts. */
export const DEMO_OPEN_DRAWING: DemoDrawingKey = 'singleV';

export const DEMO_WPS: Readonly<Record<DemoDrawingKey, { wps: string; pqr?: string }>> = {
  singleV: { wps: 'WPS-ÖM-001', pqr: 'PQR-ÖM-001' },
  doubleV: { wps: 'WPS-ÖM-002', pqr: 'PQR-ÖM-002' },
  tFillet: { wps: 'WPS-ÖM-003' },
  pipeV: { wps: 'WPS-ÖM-004', pqr: 'PQR-ÖM-004' },
  elbowFlange: { wps: 'WPS-ÖM-005' },
  branch: { wps: 'WPS-ÖM-006', pqr: 'PQR-ÖM-006' },
  socket: { wps: 'WPS-ÖM-007' },
};

/** "07 Soket kaynağı 1 inç (WPS-ÖM-007).velkor". */
export const fileOf = (number: number, name: string, key: DemoDrawingKey): string =>
  `${String(number).padStart(2, '0')} ${name} (${DEMO_WPS[key].wps}).velkor`;
