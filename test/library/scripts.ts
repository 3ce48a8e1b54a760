// Runs what administrators copy to their library server, as that server does: the migration that describes the
// collections, and the hooks.
import { readdirSync, readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { type Collection, type Database, type Field, type Stored, UploadedFile } from './Database.ts';

const SERVER = new URL('../../server/', import.meta.url);

/** What every account has besides the fields that the description adds. */
const ACCOUNT: Field[] = [
  { name: 'email', type: 'email', required: true },
  { name: 'emailVisibility', type: 'bool' },
  { name: 'password', type: 'text', min: 8, required: true, hidden: true },
  { name: 'created', type: 'autodate' },
  { name: 'updated', type: 'autodate', onUpdate: true },
];
const ACCOUNT_INDEX = "CREATE UNIQUE INDEX `idx_email` ON `users` (`email`) WHERE `email` != ''";

export function describedCollections(): Collection[] {
  const collections: Collection[] = [];
  const app = { importCollections: (more: Collection[]) => collections.push(...structuredClone(more)) };
  for (const name of readdirSync(new URL('pb_migrations', SERVER)))
    runInContext(read(`pb_migrations/${name}`), createContext({ migrate: (up: (on: typeof app) => void) => up(app) }));
  for (const collection of collections) {
    if (collection.type !== 'auth') continue;
    collection.fields.push(...ACCOUNT);
    collection.indexes?.push(ACCOUNT_INDEX);
  }
  return collections;
}

const read = (file: string) => readFileSync(new URL(file, SERVER), 'utf8');

/** An answer that is a refusal. */
export class ApiError {
  readonly status: number;
  readonly message: string;
  readonly data: Record<string, unknown>;
  constructor(status: number, message = '', data: Record<string, unknown> = {}) {
    this.status = status;
    this.message = message;
    this.data = data;
  }
}

/** An error that a hook throws. Only the ValidationErrors among its data arrive. */
class HookError extends ApiError {
  constructor(status: number, message?: string, data: Record<string, unknown> = {}) {
    const arriving = Object.entries(data).filter(([, value]) => value instanceof ValidationError);
    super(status, message, Object.fromEntries(arriving));
  }
}

class NotFoundError extends ApiError {
  constructor() {
    super(404, "The requested resource wasn't found.");
  }
}

/** Its message becomes a sentence, whatever it is. */
class ValidationError {
  readonly code: string;
  readonly message: string;
  constructor(code: string, message: string) {
    this.code = code;
    this.message = /[.!?]$/.test(message) ? message : `${message}.`;
  }
}

/** A record as hooks see it. */
class HookRecord {
  readonly values: Record<string, unknown>;
  readonly #of: Collection;
  readonly #stored: Record<string, unknown>;
  constructor(of: Collection, values: Record<string, unknown> = {}, stored = values) {
    this.#of = of;
    this.values = values;
    this.#stored = stored;
  }
  get id() {
    return `${this.values.id ?? ''}`;
  }
  collection = () => this.#of;
  getString = (name: string) => `${this.values[name] ?? ''}`;
  getInt = (name: string) => Number(this.values[name]) || 0;
  set = (name: string, value: unknown) => {
    this.values[name] = value;
  };
  /** The record as it was stored before this change. */
  original = () => new HookRecord(this.#of, this.#stored);
  /** A password, of which only the hash is kept: it can be compared with a text, not read. */
  getRaw = (name: string) => ({ validate: (text: unknown) => text === this.values[name] });
  getUnsavedFiles = (name: string) => [this.values[name]].filter((value) => value instanceof UploadedFile);
}

export interface Change {
  collection: Collection;
  /** What the request gives the record; hooks may change it. */
  values: Record<string, unknown>;
  body: Record<string, unknown>;
  user: Stored | null;
}
type Handler = (event: object) => void;

/** Stores a change as the hooks want it. */
export function hooksOf(database: Database): (change: Change, isNew: boolean) => Stored {
  const handlers = { create: new Map<string, string[]>(), update: new Map<string, string[]>() };
  const on = (kind: keyof typeof handlers) => (handler: Handler, collection: string) =>
    handlers[kind].set(collection, [...(handlers[kind].get(collection) ?? []), `${handler}`]);
  for (const name of readdirSync(new URL('pb_hooks', SERVER)).filter((name) => name.endsWith('.pb.js')))
    runInContext(
      read(`pb_hooks/${name}`),
      createContext({ onRecordCreateRequest: on('create'), onRecordUpdateRequest: on('update'), routerAdd() {} }),
    );

  const collectionOf = (name: string) => {
    const collection = database.collection(name);
    if (!collection) throw new Error(`There is no collection "${name}"`);
    return collection;
  };
  const app = {
    runInTransaction: (job: (inside: object) => void) => database.transaction(() => job(app)),
    findCollectionByNameOrId: collectionOf,
    findRecordById: (name: string, id: string) =>
      new HookRecord(collectionOf(name), { ...database.records(name).get(id) }),
    findRecordsByFilter(name: string, filter: string, sort: string, limit: number, _: number, values: { id: string }) {
      const field = /^(\w+) = \{:id\}$/.exec(filter)?.[1] ?? '';
      const by = sort.slice(1);
      const found = [...database.records(name).values()].filter((record) => record[field] === values.id);
      found.sort((a, b) => Number(b[by]) - Number(a[by]));
      return found.slice(0, limit).map((record) => new HookRecord(collectionOf(name), record));
    },
    save: (record: HookRecord) => void database.save(record.collection(), record.values, true),
  };

  return ({ collection, values, body, user }, isNew) => {
    let stored: Stored | undefined;
    const record = new HookRecord(collection, values, database.records(collection.name).get(`${values.id}`));
    const rest = [...(handlers[isNew ? 'create' : 'update'].get(collection.name) ?? [])];
    const event = {
      app,
      record,
      auth: user && new HookRecord(collectionOf('users'), user),
      requestInfo: () => ({ body }),
      next() {
        const handler = rest.shift();
        if (handler) alone(handler)(event);
        else stored = database.save(collection, values, isNew);
        record.set('id', stored?.id);
      },
    };
    event.next();
    if (!stored) throw new Error('A hook has not passed the request on');
    return stored;
  };
}

/** A handler in a world of its own, which has nothing of the file that it stands in. */
function alone(source: string): Handler {
  const world = createContext({
    ApiError: HookError,
    NotFoundError,
    ValidationError,
    Record: HookRecord,
    __hooks: 'pb_hooks',
  });
  world.require = (file: string) =>
    runInContext(`(() => { const module = {}; ${read(file)}; return module.exports; })()`, world);
  return runInContext(`(${source})`, world);
}
