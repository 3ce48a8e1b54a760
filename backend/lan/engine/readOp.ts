// Changes come from outside: only what has the right form gets further.
import { isRecord } from '#model/read.ts';
import { migrateOpLike, migrateRk } from '#model/sync/migrate.ts';
import { isKeyOf, parseRk, ROOT_KEY } from '#model/sync/recordKeys.ts';
import { COLL_KIND } from '#model/sync/schema.ts';
import type { SyncOp } from '../protocol/ops.ts';

/** Records have some ten levels. With thousands of them no client could read what is new any more. */
const DEEPEST = 50;

const isTooDeep = (value: unknown, left = DEEPEST): boolean =>
  typeof value === 'object' &&
  value !== null &&
  (left === 0 || Object.values(value).some((one) => isTooDeep(one, left - 1)));

/** The change in its present form, or a sentence that says what is wrong. `isStored` knows the keys of the records. */
export function readOp(raw: unknown, isStored: (rk: string) => boolean): SyncOp | string {
  if (!isRecord(raw)) return 'Geçersiz işlem.';
  const { opId, rk, action, baseRev, set, unset, base } = raw;
  if (typeof opId !== 'string' || !/^[\w-]{8,80}$/.test(opId)) return 'Geçersiz opId.';
  if (typeof rk !== 'string' || rk.length > 600) return 'Geçersiz kayıt anahtarı.';
  const { coll, key } = parseRk(isStored(rk) ? rk : migrateRk(rk));
  if (!COLL_KIND.has(coll) || key === '') return 'Bilinmeyen koleksiyon.';
  const isRoot = coll.endsWith('.root');
  // Without its root a whole file would be gone.
  if (action !== 'put' && (action !== 'delete' || isRoot)) return 'Geçersiz eylem.';
  if (typeof baseRev !== 'number' || baseRev < 0) return 'Geçersiz baseRev.';
  if (action === 'put') {
    if (set !== undefined && !isRecord(set)) return 'Geçersiz alanlar.';
    if (unset !== undefined && !(Array.isArray(unset) && unset.every((name) => typeof name === 'string')))
      return 'Geçersiz silinen alanlar.';
    if (base !== undefined && !isRecord(base)) return 'Geçersiz taban.';
    if (isTooDeep(set) || isTooDeep(base)) return 'Geçersiz alanlar.';
  }
  if (isRoot && key !== ROOT_KEY) return `Kök kaydın anahtarı "${ROOT_KEY}" olmalı.`;
  if (!isStored(rk) && !isKeyOf(coll, key)) return 'Geçersiz kayıt anahtarı.';
  return migrateOpLike(raw as unknown as SyncOp);
}
