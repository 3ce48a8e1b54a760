// A test weld as it is recorded at the arc: what is welded, the plan of its passes, and what each pass took.
import { dayStamp } from '#model/days.ts';
import type { Units } from '#model/lengths.ts';
import { newUuid } from '#model/randomId.ts';
import { isFiniteNumber, isRecord, recordsOf } from '#model/read.ts';
import { choice, closedRecord, distinct, flagOr, type Reader, type RecordOf, record, text } from '#model/record.ts';
import type { Regime, WpsQualification } from '#model/wps/wps.ts';
import { type FieldPass, newPass, normalizePasses } from './fieldPass.ts';

/** The drawing that a test is written into. */
export type FieldBinding =
  /** It was open, and lies nowhere yet: only while it is open can it be written to. */
  | { kind: 'doc'; docId: string; title: string }
  | { kind: 'file'; path: string; title: string; docId?: string }
  | { kind: 'library'; id: string; title: string; docId?: string };

export function normalizeBinding(stored: unknown): FieldBinding | null {
  if (!isRecord(stored)) return null;
  const { kind, docId, path, id } = stored;
  const title = text(stored.title);
  const known = typeof docId === 'string' ? { docId } : {};
  if (kind === 'doc') return typeof docId === 'string' ? { kind, docId, title } : null;
  if (kind === 'file') return typeof path === 'string' ? { kind, path, title, ...known } : null;
  return kind === 'library' && typeof id === 'string' ? { kind, id, title, ...known } : null;
}

const FLAGS = ['impactRequired', 'impactTested', 'hardnessRequired', 'pwht'] as const;

/** Nothing when nothing was chosen. */
export function normalizeQualification(stored: unknown): WpsQualification | undefined {
  if (!isRecord(stored)) return undefined;
  const chosen: WpsQualification = {};
  if (stored.level === 1 || stored.level === 2) chosen.level = stored.level;
  for (const flag of FLAGS) if (typeof stored[flag] === 'boolean') chosen[flag] = stored[flag];
  return Object.keys(chosen).length > 0 ? chosen : undefined;
}

/** Thickness and diameter in the session's length unit, temperatures in °C. */
const header = closedRecord({
  pqrNo: text,
  wpsNo: text,
  welder: text,
  material: text,
  group: text,
  thicknessMm: text,
  /** Empty for a plate. */
  diameter: text,
  jointType: text,
  position: text,
  preheatMin: text,
  interpassMax: text,
  project: text,
  date: text,
});
export interface FieldHeader extends RecordOf<typeof header> {}

/** Passes of each layer, the first layer first. */
const grouping: Reader<number[]> = (stored) =>
  Array.isArray(stored) ? stored.filter((count) => Number.isInteger(count) && count > 0) : [];

const plan = record({
  /** The passes of both sides together. */
  passCount: (stored) => (isFiniteNumber(stored) ? stored : 1),
  /** Empty: there is no plan by layers. */
  grouping,
  /** Present once side B was planned. */
  groupingB: (stored) => (Array.isArray(stored) ? grouping(stored) : undefined),
  /** Side A is welded first, unless it says otherwise. */
  order: choice(['AthenB', 'BthenA'], undefined),
});
export interface FieldPlan extends RecordOf<typeof plan> {}

const now = () => new Date().toISOString();
const instant: Reader<string> = (stored) => (typeof stored === 'string' ? stored : now());

const session = record({
  id: text,
  title: text,
  createdAt: instant,
  updatedAt: instant,
  /** The rules that the test is welded under. */
  standard: choice(['ISO', 'ASME', 'AWS'], 'ISO') as Reader<Regime>,
  units: choice(['mm', 'in', 'inFrac'], null) as Reader<Units | null>,
  binding: normalizeBinding,
  /** Writes itself into its drawing whenever a pass is completed. */
  autoApply: flagOr(true),
  /** A new pass begins with the parameters of the one before it. */
  inheritParams: flagOr(true),
  /** The number of the pass that is being welded. */
  activePass: (stored) => (isFiniteNumber(stored) && stored >= 1 ? Math.round(stored) : 1),
  plan,
  header,
  qualification: normalizeQualification,
  /** The power source shapes the wave, so that energy or power is read from it. */
  waveform: (stored) => (stored === true ? true : undefined),
  passes: (stored): FieldPass[] =>
    Array.isArray(stored) && stored.length > 0 ? normalizePasses(stored) : [newPass(1)],
});
export interface FieldSession extends Omit<RecordOf<typeof session>, 'units'> {
  units: Units;
}

export const defaultUnits = (standard: Regime): Units => (standard === 'ISO' ? 'mm' : 'inFrac');

interface NewSession {
  title?: string;
  standard?: Regime;
  passCount?: number;
  inheritParams?: boolean;
  now?: Date;
}

export function newSession({
  standard = 'ISO',
  passCount = 1,
  now = new Date(),
  ...given
}: NewSession = {}): FieldSession {
  const passes = [newPass(1)];
  while (passes.length < passCount) passes.push(newPass(passes.length + 1, passes.at(-1)));
  const stamp = now.toISOString();
  return session.make({
    id: newUuid(),
    ...given,
    createdAt: stamp,
    updatedAt: stamp,
    standard,
    units: defaultUnits(standard),
    plan: { passCount: passes.length, grouping: [] },
    header: header.make({ date: dayStamp(now) }),
    passes,
  }) as FieldSession;
}

/** Null for what has no id. */
export function normalizeSession(stored: unknown): FieldSession | null {
  if (!isRecord(stored) || typeof stored.id !== 'string') return null;
  const read = session(stored);
  const count = read.passes.length;
  return {
    ...read,
    units: read.units ?? defaultUnits(read.standard),
    activePass: Math.min(read.activePass, count),
    plan: read.plan.passCount === count ? read.plan : { ...read.plan, passCount: count },
  };
}

export interface FieldFile {
  version: 1;
  /** The session that the page shows; null only when there is none. */
  activeId: string | null;
  /** In the order of their creation. */
  sessions: FieldSession[];
}

const readSessions = distinct((stored) => recordsOf(stored).flatMap((one) => normalizeSession(one) ?? []));

/** Reads a stored file and never throws. */
export function readField(stored: unknown): FieldFile {
  const file = isRecord(stored) ? stored : {};
  const sessions = readSessions(file.sessions);
  return { ...file, version: 1, ...withActiveSession({ activeId: text(file.activeId), sessions }) };
}

/** The open session is one of the list, else the first one. */
export const withActiveSession = <File extends Pick<FieldFile, 'activeId' | 'sessions'>>(file: File): File => {
  if (file.sessions.some(({ id }) => id === file.activeId)) return file;
  const activeId = file.sessions[0]?.id ?? null;
  return activeId === file.activeId ? file : { ...file, activeId };
};
