// What the passes of a ready-made procedure are welded with.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { PassSide } from '#model/drawing/objects.ts';
import { passRows } from '#model/drawing/passRows.ts';
import { newWpsRow, type WpsRow } from '#model/wps/wpsRows.ts';

export type RowValues = Partial<WpsRow>;

export const MAG = {
  process: '135',
  filler: 'G 42 4 M21 3Si1',
  wireDia: '1.2',
  polarity: 'DC+',
  gasFlow: '15-18',
} satisfies RowValues;

export const FCAW_MM = {
  process: 'FCAW',
  filler: 'E71T-1C',
  wireDia: '1.2',
  polarity: 'DCEP',
  gasFlow: '18-22',
} satisfies RowValues;

/** In A, V and cm/min. */
export const arc = (current: string, voltage: string, travel: string): RowValues => ({ current, voltage, travel });
/** The wire speed in m/min. */
export const wireArc = (wireSpeed: string, current: string, voltage: string, travel: string): RowValues => ({
  wireSpeed,
  ...arc(current, voltage, travel),
});

export const GTAW = (filler: string, wireDia: string, values: RowValues): RowValues => ({
  process: 'GTAW',
  filler,
  wireDia,
  polarity: 'DCEN',
  gasFlow: '8-12',
  ...values,
});
export const SMAW = (filler: string, wireDia: string, values: RowValues): RowValues => ({
  process: 'SMAW',
  filler,
  wireDia,
  polarity: 'DCEP',
  gasFlow: '',
  ...values,
});

export interface PassPlace {
  pass: number;
  /** 0 is the root layer of its side. */
  layer: number;
  side: PassSide;
}

/** One row for each pass number of the drawing, in place of all rows. */
export function fillRows(doc: DrawingDocument, valuesOf: (place: PassPlace) => RowValues): void {
  const labels = passRows(doc.objects, doc.settings.passPrefix);
  doc.wps.rows = labels.map(({ label, ...place }) => {
    const { pass, layerIdx = 0, side = 'A' } = place;
    return newWpsRow({ ...place, layer: label, ...valuesOf({ pass, layer: layerIdx, side }) });
  });
}
