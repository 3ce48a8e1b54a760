// Records from before a project could hold several tanks: its only tank lay under the project's own key.
import { isRecord, type Stored } from '#model/read.ts';
import { collOf, parseRk, rkOf } from './recordKeys.ts';
import { LEGACY_TANK_ID } from './split.ts';

export function migrateRk(rk: string): string {
  const { coll, key } = parseRk(rk);
  const [project = '', ...below] = key.split('/');
  if (coll === 'tank.def' && below.length === 0) return rkOf(coll, `${project}/${LEGACY_TANK_ID}`);
  if ((coll === 'tank.plate' || coll === 'tank.seam') && below.length < 2) {
    return rkOf(coll, [project, LEGACY_TANK_ID, ...below].join('/'));
  }
  return rk;
}

/** The very same data when it is of the present form. */
export function migrateData(coll: string, data: Stored): Stored {
  if (coll === 'tank.def' && !Object.hasOwn(data, 'id')) return { id: LEGACY_TANK_ID, ...data };
  if (coll !== 'wl.project' || !isRecord(data.tank) || data.tank.$sync !== 'one') return data;
  const members = Object.entries(data);
  const place = members.findIndex(([name]) => name === 'tank');
  const tanks: Stored = Object.hasOwn(data, 'tanks') ? {} : { tanks: { $sync: 'ids', ids: [LEGACY_TANK_ID] } };
  return {
    ...Object.fromEntries(members.slice(0, place)),
    ...tanks,
    tank: { $sync: 'mirror' },
    ...Object.fromEntries(members.slice(place + 1)),
  };
}

interface OpLike {
  rk: string;
  set?: Stored;
  base?: Stored;
}

/** The very same operation when it is of the present form. */
export function migrateOpLike<Op extends OpLike>(op: Op): Op {
  const rk = migrateRk(op.rk);
  const coll = collOf(rk);
  // An operation on a present key carries only what has changed: a missing id says nothing there.
  const migrate = (data: Stored | undefined) =>
    data && (coll === 'tank.def' && rk === op.rk ? data : migrateData(coll, data));
  const [set, base] = [migrate(op.set), migrate(op.base)];
  if (rk === op.rk && set === op.set && base === op.base) return op;
  return { ...op, rk, ...(set && { set }), ...(base && { base }) };
}
