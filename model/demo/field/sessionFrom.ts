// A test weld as if it had been recorded at the arc: each pass was set to the middle of what the procedure allows.
import type { FieldPass } from '#model/field/fieldPass.ts';
import { type FieldHeader, type FieldSession, newSession } from '#model/field/fieldSession.ts';
import { rebuildPlan } from '#model/field/passPlan.ts';
import { newTimer } from '#model/field/passTimer.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { shortNumber } from '#model/rounding.ts';
import { sum } from '#model/templates/builtin/weldPasses.ts';
import { rangeMiddle } from '#model/wps/typedNumbers.ts';
import type { Regime } from '#model/wps/wps.ts';
import type { WpsRow } from '#model/wps/wpsRows.ts';
import { dayRel, stampOf } from '../calendar.ts';
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_MAIN_PROJECT } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';

export interface DemoTest {
  id: string;
  title: string;
  standard: Regime;
  /** From the day of the example. */
  day: number;
  /** So many passes are done. */
  welded: number;
  /** In the middle of the next one. */
  isPaused?: true;
  /** The length of the seam. */
  lengthMm: number;
  header: Partial<FieldHeader>;
}

const MINUTE = 60_000;
/** Between two passes. */
const BREAK = 6 * MINUTE;

export function sessionFrom(drawing: DemoDrawing, now: Date, test: DemoTest, path?: string): FieldSession {
  const { id, title, standard, welded, isPaused } = test;
  const day = dayRel(now, test.day);
  const start = stampOf(day, 9, 15);
  const { wps, meta, id: docId } = drawing.doc;
  const { grouping, groupingB = [] } = drawing;
  const side = (layers: readonly number[]) => ({ count: sum(layers), grouping: layers });
  const empty = newSession({ title, standard, now: new Date(start) });
  const session = rebuildPlan(empty, side(grouping), groupingB.length > 0 ? side(groupingB) : undefined);

  let time = Date.parse(start);
  const passes = session.passes.map((pass): FieldPass => {
    const row = rowFor(wps.rows, pass.number);
    const took = weldingTime(row, session.units === 'mm', test.lengthMm);
    const planned = { ...pass, ...withRow(row) };
    if (pass.number > welded + (isPaused ? 1 : 0)) return planned;

    const measured = { ...planned, ...measuredFor(row), preheat: preheatOf(wps.thermal?.preheatMin, pass.number) };
    if (pass.number > welded) {
      const timer = { ...newTimer(), accumulatedMs: Math.round(took * 0.55), laps: [Math.round(took * 0.3)] };
      return { ...measured, timer, note: 'Elektrot değişimi — duraklatıldı' };
    }
    time += took + BREAK;
    return {
      ...measured,
      interpass: pass.number > 1 ? String(120 + ((pass.number * 37) % 90)) : '',
      lengthMm: session.units === 'mm' ? shortNumber(test.lengthMm, 0) : shortNumber(test.lengthMm / MM_PER_INCH, 2),
      timer: { ...newTimer(), accumulatedMs: took },
      done: true,
      completedAt: new Date(time).toISOString(),
      note: pass.number === 1 ? 'Kök temiz; arka gaz kontrol edildi' : '',
    };
  });

  const { pqr = '', wps: wpsNo } = DEMO_WPS[drawing.key];
  return {
    ...session,
    id,
    updatedAt: new Date(time).toISOString(),
    binding:
      path === undefined ? { kind: 'doc', docId, title: meta.title } : { kind: 'file', path, title: meta.title, docId },
    activePass: Math.min(welded + 1, passes.length),
    header: {
      ...session.header,
      pqrNo: pqr,
      wpsNo,
      thicknessMm: wps.materials[0]?.thickness ?? '',
      preheatMin: wps.thermal?.preheatMin ?? '',
      interpassMax: wps.thermal?.interpassMax ?? '',
      project: DEMO_MAIN_PROJECT,
      date: day,
      ...test.header,
    },
    ...(wps.qualification && { qualification: { ...wps.qualification } }),
    passes,
  };
}

/** The row of the pass, else that of its place, else the last one. */
export const rowFor = (rows: readonly WpsRow[], pass: number): WpsRow | undefined =>
  rows.find((row) => row.pass === pass) ?? rows[pass - 1] ?? rows.at(-1);

/** The middle of a range; empty when there is no number. */
export function mid(range: string | undefined, digits = 0): string {
  const value = rangeMiddle(range);
  return value === null ? '' : shortNumber(value, digits);
}

/** What the procedure asks for, also of a pass that nobody has begun: it says nothing of what was measured. */
const withRow = (row: WpsRow | undefined) => ({
  process: row?.process ?? '',
  filler: row?.filler ?? '',
  wireDia: row?.wireDia ?? '',
  polarity: row?.polarity ?? '',
  transfer: row?.transfer ?? '',
  efficiency: row?.efficiency ?? '',
});

const measuredFor = (row: WpsRow | undefined) => ({
  current: mid(row?.current),
  voltage: mid(row?.voltage, 1),
  wireSpeed: mid(row?.wireSpeed, 1),
});

const preheatOf = (least: string | undefined, pass: number): string =>
  least ? shortNumber((rangeMiddle(least) ?? 20) + 5 + (pass % 3) * 4, 1) : '25';

/** In whole ms. Speeds are written in cm/min or in/min. */
function weldingTime(row: WpsRow | undefined, isMetric: boolean, lengthMm: number): number {
  const travel = rangeMiddle(row?.travel);
  const rate = isMetric ? (travel ?? 15) * 10 : (travel ?? 6) * MM_PER_INCH;
  return Math.round((lengthMm / rate) * MINUTE);
}
