// The plan of a test weld: how many passes each side and each layer gets, and which side is welded first. The passes run
// from 1 in the order of welding, and one that already holds measurements is never dropped by a new plan.
import { edited } from '#model/change.ts';
import { passLayerIndex } from '#model/passes/grouping.ts';
import { fitCounts } from '#model/passes/passCounts.ts';
import {
  copiedPass,
  type FieldPass,
  inherits,
  isTyped,
  newPass,
  PASS_PARAM_KEYS,
  type PassTextKey,
  passSide,
  type Side,
  withSide,
} from './fieldPass.ts';
import type { FieldPlan, FieldSession } from './fieldSession.ts';
import { passHasOwnData, passNotStarted } from './passData.ts';

type Passes = readonly FieldPass[];

export const MAX_PASSES = 200; // a side

export const sideGrouping = ({ grouping, groupingB }: FieldPlan, side: Side): readonly number[] =>
  side === 'B' ? (groupingB ?? []) : grouping;

const withSideGrouping = (plan: FieldPlan, side: Side, grouping: number[]): FieldPlan =>
  side === 'B' ? { ...plan, groupingB: grouping } : { ...plan, grouping };

const isOn = (side: Side) => (pass: FieldPass) => passSide(pass) === side;
export const sideCount = (passes: Passes, side: Side): number => passes.filter(isOn(side)).length;
export const hasSideB = ({ passes }: Pick<FieldSession, 'passes'>): boolean => passes.some(isOn('B'));

/** The layer that the plan has for a side's pass, counted from 1; none beyond the plan. */
function plannedLayer(grouping: readonly number[], ordinal: number): number | undefined {
  const total = grouping.reduce((sum, count) => sum + count, 0);
  return ordinal < 1 || ordinal > total ? undefined : passLayerIndex(grouping, ordinal);
}

/** The joint has no pass that only stands ready, as long as it is neither planned nor welded. */
export function withoutOpenedPass(session: FieldSession): FieldSession {
  const { passes, plan } = session;
  const last = passes.at(-1);
  if (!last?.opened || passes.length === 1 || passHasOwnData(last)) return session;
  const side = passSide(last);
  if (plannedLayer(sideGrouping(plan, side), sideCount(passes, side)) !== undefined) return session;
  return { ...session, passes: passes.slice(0, -1), plan: { ...plan, passCount: passes.length - 1 } };
}

/** Puts each pass into the layer that its side's plan has for it; the last one takes what is too many. */
export function assignLayers(passes: Passes, plan: FieldPlan): FieldPass[] {
  const count = { A: 0, B: 0 };
  return passes.map((pass) => {
    const side = passSide(pass);
    const layer = passLayerIndex(sideGrouping(plan, side), ++count[side]);
    if (layer === pass.layerIdx) return pass;
    const { layerIdx: _, ...rest } = pass;
    return layer === undefined ? rest : { ...rest, layerIdx: layer };
  });
}

const renumber = (passes: Passes, plan: FieldPlan): FieldPass[] =>
  assignLayers(
    passes.map((pass, at) => (pass.number === at + 1 ? pass : { ...pass, number: at + 1 })),
    plan,
  );

const within = (value: number, low: number, high: number) => Math.min(high, Math.max(low, Math.round(value)));

/** The session with other passes: numbered, in their layers, with one of them active. */
function withPasses(session: FieldSession, passes: Passes, plan: FieldPlan, active = session.activePass): FieldSession {
  return {
    ...session,
    passes: renumber(passes, plan),
    plan: { ...plan, passCount: passes.length },
    activePass: within(active, 1, passes.length),
  };
}

/** Grows or shrinks one side. Shrinking stops at the first pass from the end that holds something of its own. */
function adjustSide(passes: Passes, side: Side, wanted: number, { inheritParams, plan }: FieldSession): FieldPass[] {
  const next = [...passes];
  const own = passes.filter(isOn(side));
  while (own.length > wanted) {
    const last = own.at(-1);
    if (!last || passHasOwnData(last, own.at(-2))) break;
    own.pop();
    next.splice(next.indexOf(last), 1);
  }
  const isFirst = (plan.order ?? 'AthenB').startsWith(side);
  while (own.length < wanted) {
    const last = own.at(-1);
    const added = withSide(newPass(0, inheritParams ? last : undefined), side);
    next.splice(last ? next.indexOf(last) + 1 : isFirst ? 0 : next.length, 0, added);
    own.push(added);
  }
  return next;
}

interface SidePlan {
  count: number;
  grouping: readonly number[];
}

/** Brings the session to a new plan, as far as what was measured allows. */
export function rebuildPlan(session: FieldSession, a: SidePlan, b?: SidePlan): FieldSession {
  const withB = adjustSide(session.passes, 'B', b ? within(b.count, 0, MAX_PASSES) : 0, session);
  const passes = adjustSide(withB, 'A', within(a.count, 1, MAX_PASSES), session);
  const { groupingB, ...plan } = { ...session.plan, grouping: [...a.grouping] };
  const kept = b ? [...b.grouping] : passes.some(isOn('B')) ? groupingB : undefined;
  return withPasses(session, passes, kept ? { ...plan, groupingB: kept } : plan);
}

export function setPassSide(session: FieldSession, number: number, side: Side): FieldSession {
  const moved = session.passes.find((pass) => pass.number === number);
  if (!moved || passSide(moved) === side) return session;
  const passes = session.passes.map((pass) => (pass === moved ? withSide(pass, side) : pass));
  const { grouping, groupingB } = session.plan;
  const [countA, countB] = [sideCount(passes, 'A'), sideCount(passes, 'B')];
  const fitted = (counts: readonly number[], total: number) =>
    counts.length === 0 || total === 0 ? [] : fitCounts(counts, total);
  const plan: FieldPlan = { ...session.plan, grouping: fitted(grouping, countA) };
  if (countB > 0 || groupingB) plan.groupingB = fitted(groupingB ?? [], countB);
  return { ...session, passes: assignLayers(passes, plan), plan };
}

export function setSideOrder(session: FieldSession, order: NonNullable<FieldPlan['order']>): FieldSession {
  const first = isOn(order === 'BthenA' ? 'B' : 'A');
  const passes = [...session.passes.filter(first), ...session.passes.filter((pass) => !first(pass))];
  const place = passes.findIndex(({ number }) => number === session.activePass);
  return withPasses(session, passes, { ...session.plan, order }, place < 0 ? session.activePass : place + 1);
}

/** One pass more or less in the layer of a side's pass. A layer that has none left is gone. */
function countedLayer(plan: FieldPlan, side: Side, ordinal: number, change: 1 | -1): FieldPlan {
  const grouping = [...sideGrouping(plan, side)];
  const layer = plannedLayer(grouping, ordinal);
  if (layer === undefined) return plan;
  grouping[layer] = (grouping[layer] ?? 0) + change;
  return withSideGrouping(
    plan,
    side,
    grouping.filter((count) => count > 0),
  );
}

export function removePass(session: FieldSession, number: number): FieldSession {
  const place = session.passes.findIndex((pass) => pass.number === number);
  const removed = session.passes[place];
  if (!removed || session.passes.length === 1) return session;
  const side = passSide(removed);
  const ordinal = sideCount(session.passes.slice(0, place + 1), side);
  const active = session.activePass - (session.activePass > place + 1 ? 1 : 0);
  const passes = session.passes.filter((pass) => pass !== removed);
  return withPasses(session, passes, countedLayer(session.plan, side, ordinal, -1), active);
}

/** The new pass joins side and layer of the one before it. */
function insertAt(session: FieldSession, after: number, pass: FieldPass): FieldSession {
  const at = within(after, 0, session.passes.length);
  const neighbour = session.passes[Math.max(0, at - 1)];
  const side = neighbour ? passSide(neighbour) : 'A';
  const ordinal = Math.max(1, sideCount(session.passes.slice(0, at), side));
  const active = session.activePass + (session.activePass > at ? 1 : 0);
  const passes = session.passes.toSpliced(at, 0, withSide(pass, side));
  return withPasses(session, passes, countedLayer(session.plan, side, ordinal, 1), active);
}

export function insertPass(session: FieldSession, after: number, inherit: boolean): FieldSession {
  const previous = session.passes.find(({ number }) => number === after);
  return insertAt(session, after, newPass(0, inherit ? previous : undefined));
}

/** With its parameters and note, without what was measured. */
export function duplicatePass(session: FieldSession, number: number): FieldSession {
  const source = session.passes.find((pass) => pass.number === number);
  if (!source) return session;
  return insertAt(session, number, copiedPass(source));
}

/**
 * A parameter is offered to the later passes too, where nobody has begun and nothing stands yet. They also follow when it
 * is typed once more, so that a slip needs mending only here.
 */
export function setPassValue(session: FieldSession, number: number, key: PassTextKey, value: string): FieldSession {
  const param = PASS_PARAM_KEYS.find((one) => one === key);
  const typedInto = session.passes.find((pass) => pass.number === number);
  const slip = typedInto && !inherits(typedInto, key) ? typedInto[key] : undefined;
  const takes = (pass: FieldPass) =>
    session.inheritParams &&
    isTyped(value) &&
    pass.number > number &&
    passNotStarted(pass) &&
    (!isTyped(pass[key]) || (inherits(pass, key) && pass[key] === slip));
  const passes = edited(session.passes, (pass) => {
    if (pass[key] === value) return pass;
    const others = pass.inherited.filter((one) => one !== key);
    if (pass.number === number) return { ...pass, [key]: value, inherited: others };
    return param && takes(pass) ? { ...pass, [key]: value, inherited: [...others, param] } : pass;
  });
  return passes === session.passes ? session : { ...session, passes: [...passes] };
}
