// The example's test welds: one is done, one was put aside in the middle, and one near its end.
import type { FieldFile } from '#model/field/fieldSession.ts';
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_PERSON, WELDER } from '../firm.ts';
import type { DemoDrawingKey } from '../procedures.ts';
import { type DemoTest, sessionFrom } from './sessionFrom.ts';

/**
 * `welded` and `isPaused` decide how far each session has come. 'demo-field-2' has two passes
 * done, the third stopped at 55 % of its welding time, and the rest only planned. Its 528 mm is
 * the pipe's circumference: 6.625 in × 25.4 × π ≈ 528.7 mm. Header fields given here replace those
 * taken from the procedure, because `sessionFrom` spreads them last.
 */
const TESTS: readonly (DemoTest & { drawing: DemoDrawingKey })[] = [
  {
    id: 'demo-field-1',
    drawing: 'singleV',
    title: 'PQR-ÖM-001 — Tek V levha t10 (tamamlandı)',
    standard: 'ISO',
    day: -9,
    welded: 6,
    lengthMm: 300,
    header: {
      welder: `${WELDER.B} Kaynakçı B`,
      position: 'PA',
      jointType: 'BW — tek V (ISO 9692-1 1.3)',
      material: 'P265GH',
      group: '1.1',
    },
  },
  {
    id: 'demo-field-2',
    drawing: 'pipeV',
    title: 'PQR-ÖM-004 — Boru V 6" Sch 80 (devam ediyor)',
    standard: 'ASME',
    day: 0,
    welded: 2,
    isPaused: true,
    lengthMm: 528,
    header: {
      welder: `${WELDER.OV} ${DEMO_PERSON}`,
      position: '6G',
      jointType: 'Groove — single V',
      material: 'SA-106 Gr.B',
      group: 'P-No.1',
      diameter: '6.625',
    },
  },
  {
    id: 'demo-field-3',
    drawing: 'doubleV',
    title: 'PQR-ÖM-002 — Çift V (X) t20, A/B tarafları',
    standard: 'ISO',
    day: -1,
    welded: 8,
    isPaused: true,
    lengthMm: 300,
    header: {
      welder: `${WELDER.A} Kaynakçı A`,
      position: 'PA',
      jointType: 'BW — çift V (ISO 9692-1 2.5)',
      material: 'S355J2',
      group: '1.2',
    },
  },
];

/** With their folder, the drawings are found as files there; without, by their ids. */
export function buildDemoField(
  drawings: readonly DemoDrawing[],
  now: Date,
  folder?: (file: string) => string,
): FieldFile {
  // The key only serves to find the drawing, so it is split off and the rest goes on as a plain
  // `DemoTest`.
  const sessions = TESTS.map(({ drawing: key, ...test }) => {
    const drawing = drawings.find((one) => one.key === key);
    // A key without a drawing stops the whole build, so no session is left out silently.
    if (!drawing) throw new Error(`Demo çizimi yok: ${key}`);
    // Without `folder` the path is undefined, and `sessionFrom` then binds the session to the
    // document's id.
    return sessionFrom(drawing, now, test, folder?.(drawing.file));
  });
  // The active id has to be one of those in `TESTS`.
  return { version: 1, activeId: 'demo-field-2', sessions };
}
