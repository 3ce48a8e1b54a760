// What a signed-in installation may ask of the server's records.
import { type CounterRequest, LOCK_ACTIONS, type LockAction } from '#bridge/lan.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import { type Action, type Module, moduleOfColl } from '#model/sync/modules.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import type { AuthContext } from '../accounts/Auth.ts';
import { can } from '../accounts/roles.ts';
import type { Engine, OpContext, SyncActor } from '../engine/Engine.ts';
import { HttpError } from '../protocol/errors.ts';

const MAX_OPS = 1000;
/** The changes of one record in a request: each may compare all that lies in it. */
const MAX_OF_ONE = 20;
/** Members in a change: each is merged by itself. */
const MAX_MEMBERS = 1000;
/**
 * The size of a page when the request names none, or one that is no number.
 */
const PAGE = 1000;
const MAX_PAGE = 2000;
const MAX_ID = 200; // characters

/**
 * What a route works with once the session is known. Rights are judged by the role in `context`;
 * `actor` is what the engine is told about who acts.
 */
export interface SignedRequest {
  engine: Engine;
  /** The session holds now. */
  context: AuthContext;
  actor: SyncActor;
  token: string | undefined;
  query: URLSearchParams;
  body: Stored;
}

/** Each answers the body. What they refuse is an `HttpError`. */
export const ROUTES: Readonly<Record<string, (request: SignedRequest) => unknown>> = {
  'POST /api/logout'({ engine, token }) {
    engine.auth.logout(token);
    return { ok: true };
  },
  'GET /api/me': ({ context }) => context.me,
  async 'POST /api/password'({ engine, context, body }) {
    // Whatever the change is rejected with becomes a 400 with its message, so the caller reads the
    // reason.
    await engine.auth.changePassword(context.user.id, textOf(body.old), textOf(body.new)).catch((error) => {
      throw new HttpError(400, error.message);
    });
    return { ok: true };
  },

  'GET /api/snapshot': ({ engine, context }) => engine.snapshot(context.role),
  async 'GET /api/changes'({ engine, context, query }) {
    // Odd values are bent into range, not refused: `since=x` starts at 0, `limit=9999` gives 2000,
    // `limit=0` gives 1, and `limit=abc` gives 1000.
    const since = Number(query.get('since'));
    const limit = Math.trunc(Number(query.get('limit') ?? PAGE));
    const size = Number.isNaN(limit) ? PAGE : Math.min(MAX_PAGE, Math.max(1, limit));
    const page = await engine.changes(Number.isFinite(since) ? since : 0, context.role, size);
    if (!page) throw new HttpError(410, 'Günlük bu noktadan eski; yeniden klonlayın.');
    return page;
  },
  'POST /api/ops': ({ engine, context, actor, body }) => takeOps(engine, body.ops, { actor, role: context.role }),
  async 'POST /api/alloc'({ engine, context, actor, body }) {
    // `counterOf` throws before the engine is called, so a refused request uses up no number.
    return { value: await engine.alloc(counterOf(body.counter, context), actor) };
  },
  'GET /api/history'({ engine, context, query }) {
    const rk = query.get('rk') ?? '';
    // The right is that of the module whose records the key names; there is none for history as
    // such.
    demand(context, moduleOfColl(collOf(rk)), 'view');
    return { entries: engine.history(rk) };
  },

  'POST /api/presence'({ engine, actor, body: { rk } }) {
    engine.setPresence(actor, typeof rk === 'string' ? rk : null);
    return { ok: true };
  },
  'POST /api/lock'({ engine, context, actor, body: { rk, action } }) {
    // Comes before the right, so an unknown action is a 400 whatever the role may do. To release
    // needs the same right as to acquire.
    if (!LOCK_ACTIONS.includes(action as LockAction)) throw new HttpError(400, 'Geçersiz kilit eylemi.');
    const record = textOf(rk);
    demand(context, moduleOfColl(collOf(record)), 'edit');
    return engine.softLock(actor, record, action as LockAction);
  },
};

async function takeOps(engine: Engine, ops: unknown, context: OpContext) {
  if (!Array.isArray(ops) || ops.length > MAX_OPS) {
    throw new HttpError(400, `En çok ${MAX_OPS} işlem gönderilebilir.`);
  }
  // After the check of the number, so at most 1000 changes are looked through here.
  if (isTooMuch(ops)) throw new HttpError(413, 'İstek çok büyük.');
  const results = await engine.applyOps(ops, context);
  // Read when the changes are done, so the number isn't from before them.
  return { results, seq: engine.currentSeq };
}

/** No client sends such changes. */
function isTooMuch(ops: readonly unknown[]): boolean {
  // What is no record isn't measured; `applyOps` still gets the whole list.
  const changes = ops.filter(isRecord);
  const parts = changes.flatMap(({ set, unset, base }) => [set, unset, base]);
  // `Object` turns a missing part into an empty one, which has no members. Twenty changes with the
  // same `rk` pass, the twenty-first is too much; changes without an `rk` count as one group.
  return (
    parts.some((part) => Object.keys(Object(part)).length > MAX_MEMBERS) ||
    [...Map.groupBy(changes, ({ rk }) => rk).values()].some(({ length }) => length > MAX_OF_ONE)
  );
}

/**
 * Returns only if the role has the right, so the lines after a call can rely on it.
 */
export function demand({ role }: AuthContext, module: Module, action: Action): void {
  if (!can(role, module, action)) throw new HttpError(403, 'Yetki yok.');
}

/** The right comes first: who may not add learns nothing else. */
function counterOf(raw: unknown, context: AuthContext): CounterRequest {
  // Without a record there is no kind to find the module by, so the answer is the one for a
  // missing right.
  if (!isRecord(raw)) throw new HttpError(403, 'Yetki yok.');
  const { kind, projectId, date } = raw;
  const isYearly = kind === 'card' || kind === 'insp' || kind === 'lot';
  // A card needs the right for welders, `insp` and `lot` the one for inspection; whatever else
  // comes is handled as an `ndtreq`.
  demand(context, kind === 'card' ? 'welders' : isYearly ? 'inspection' : 'weldlog', 'add');
  if (isYearly) {
    // As text, so that 2025 and "2025" give the same request.
    const year = textOf(raw.year);
    if (!/^\d{4}$/.test(year)) throw new HttpError(400, 'Geçersiz yıl.');
    return { kind, year };
  }
  // The server keeps a counter for every project that was named.
  if (
    typeof projectId !== 'string' ||
    projectId.length > MAX_ID ||
    typeof date !== 'string' ||
    !/^\d{4}-\d\d-\d\d$/.test(date)
  ) {
    throw new HttpError(400, 'Geçersiz talep sayacı.');
  }
  return { kind: 'ndtreq', projectId, date };
}
