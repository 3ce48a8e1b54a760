// The records and files of the stand-in for a library server, kept in memory.

export interface Field {
  name: string;
  type:
    | 'text'
    | 'password'
    | 'email'
    | 'url'
    | 'number'
    | 'bool'
    | 'date'
    | 'autodate'
    | 'json'
    | 'select'
    | 'relation'
    | 'file';
  required?: boolean;
  hidden?: boolean;
  /**
   * Fewest characters of a text or password. An empty value is judged by required alone.
   */
  min?: number;
  /** Characters. */
  max?: number;
  /**
   * Tested on texts only, and it may match anywhere, so a pattern for the whole value needs its
   * own ^ and $.
   */
  pattern?: string;
  /** Bytes. */
  maxSize?: number;
  /**
   * With 1, which is also the default, a select or relation is kept as one string, otherwise as a
   * list.
   */
  maxSelect?: number;
  values?: string[];
  mimeTypes?: string[];
  collectionId?: string;
  /**
   * Decides what happens to the record that holds the relation when the one it names is removed:
   * it goes as well, or only loses the name.
   */
  cascadeDelete?: boolean;
  /**
   * Sets an autodate again at each save, not just at the first.
   */
  onUpdate?: boolean;
}

/** A rule is a filter. Null lets nobody in but administrators in the panel. */
export type Rule = 'listRule' | 'viewRule' | 'createRule' | 'updateRule' | 'deleteRule';
export interface Collection extends Record<Rule, string | null> {
  id: string;
  name: string;
  type: 'base' | 'auth';
  fields: Field[];
  indexes?: string[];
}

export type Stored = Record<string, unknown> & { id: string };
export type Faults = Record<string, { code: string; message: string }>;

/** What a record can't be, by field. */
export class InvalidRecord extends Error {
  readonly faults: Faults;
  constructor(faults: Faults) {
    super('Invalid record');
    this.faults = faults;
  }
}

/**
 * Checked like any other field, though no collection has to list it. Ids from newId always fit the
 * pattern.
 */
const ID: Field = { name: 'id', type: 'text', required: true, pattern: '^[a-z0-9]{15}$' };
const NOT_UNIQUE = { code: 'validation_not_unique', message: 'Value must be unique.' };
/** The largest file, in bytes, whose field names no other limit. */
const FILE_MAX = 5 * 1024 * 1024;

export class Database {
  readonly collections = new Map<string, Collection>();
  /** The files by "collection/record/name". */
  readonly files = new Map<string, Uint8Array<ArrayBuffer>>();
  /**
   * A failed transaction puts other maps in here, so a table got from records() must not be kept
   * beyond it.
   */
  #tables = new Map<string, Map<string, Stored>>();
  #time = 0;

  add(collection: Collection): void {
    this.collections.set(collection.name, collection);
    this.#tables.set(collection.name, new Map());
  }

  /**
   * A name goes before an id, so relations may point to their collection by either.
   */
  collection(nameOrId: string): Collection | undefined {
    return this.collections.get(nameOrId) ?? [...this.collections.values()].find(({ id }) => id === nameOrId);
  }

  records(name: string): Map<string, Stored> {
    const table = this.#tables.get(name);
    if (!table) throw new Error(`There is no collection "${name}"`);
    return table;
  }

  /** No two changes have the same time: it tells whether somebody was quicker. */
  now(): string {
    // Moves on by at least a millisecond: two calls at 1000 give 1000 and 1001.
    this.#time = Math.max(Date.now(), this.#time + 1);
    return new Date(this.#time).toISOString().replace('T', ' ');
  }

  /** All that is stored meanwhile, or nothing of it. */
  transaction(job: () => void): void {
    const before = new Map([...this.#tables].map(([name, table]) => [name, new Map(table)]));
    try {
      // The job has to be synchronous, as only what it throws before returning brings the old
      // tables back.
      job();
    } catch (error) {
      this.#tables = before;
      throw error;
    }
  }

  /**
   * Builds the new record beside the old one and gathers the faults of all fields and indexes
   * before it throws. The table is only touched at the end, so a refused record leaves it as it
   * was.
   */
  save({ name, fields, indexes = [] }: Collection, values: Record<string, unknown>, isNew: boolean): Stored {
    const table = this.records(name);
    const faults: Faults = {};
    const record: Stored = { ...(isNew ? {} : table.get(`${values.id}`)), id: `${values.id || newId()}` };
    const idFault = this.#faultOf(ID, undefined, record.id);
    if (idFault) faults.id = idFault;
    else if (isNew && table.has(record.id)) faults.id = NOT_UNIQUE;
    // Only declared fields are taken over; other values are ignored, and an autodate can't be set
    // by the sender.
    for (const field of fields) {
      if (field.type === 'autodate') {
        if (isNew || field.onUpdate) record[field.name] = this.now();
        continue;
      }
      if (field.name in values) record[field.name] = this.#prepared(field, values[field.name], `${name}/${record.id}`);
      else if (isNew) record[field.name] = this.#prepared(field, undefined, '');
      // Gets the given value as well, since a file has by now been reduced to its stored name and
      // shows neither size nor content.
      const fault = this.#faultOf(field, values[field.name], record[field.name]);
      if (fault) faults[field.name] = fault;
    }
    // Only unique indexes with their columns in backticks count. Any other gives no columns and so
    // no fault.
    for (const [, columns = ''] of indexes.map((index) => /^CREATE UNIQUE INDEX .*? \((.*?)\)/.exec(index) ?? [])) {
      const names = [...columns.matchAll(/`(\w+)`/g)].map(([, column = '']) => column);
      // JSON keeps the columns apart: "ab" with "c" differs from "a" with "bc".
      const key = (other: Stored) => JSON.stringify(names.map((column) => other[column] ?? ''));
      const isTaken = [...table.values()].some((other) => other.id !== record.id && key(other) === key(record));
      // Records whose columns are all blank don't clash with each other. Otherwise each column of
      // the index gets the fault.
      if (names.some((column) => record[column]) && isTaken) for (const column of names) faults[column] = NOT_UNIQUE;
    }
    if (Object.keys(faults).length > 0) throw new InvalidRecord(faults);
    table.set(record.id, record);
    return record;
  }

  /** What belongs to it goes, too; other records only lose its name. */
  remove(name: string, id: string): void {
    // Deleted before its relations are followed, so records that cascade to each other in a circle
    // don't go on for ever.
    this.records(name).delete(id);
    for (const other of this.collections.values())
      for (const { name: field, type, collectionId, cascadeDelete } of other.fields) {
        if (type !== 'relation' || this.collection(collectionId ?? '')?.name !== name) continue;
        // Goes through a copy, as a cascade may take records out of this same table.
        for (const record of [...this.records(other.name).values()]) {
          const ids = record[field];
          if (![ids].flat().includes(id)) continue;
          if (cascadeDelete) this.remove(other.name, record.id);
          else record[field] = Array.isArray(ids) ? ids.filter((one) => one !== id) : '';
        }
      }
  }

  /** The value as the field keeps it. Files are stored on the way, each under a new name. */
  #prepared({ type, maxSelect = 1 }: Field, value: unknown, place: string): unknown {
    const text = typeof value === 'string' ? value : `${value ?? ''}`;
    switch (type) {
      case 'number':
        return Number(value) || 0;
      case 'bool':
        return value === true || text === 'true';
      case 'json':
        return jsonOf(value);
      case 'date':
        // '2024-05-01' becomes '2024-05-01 00:00:00.000Z', the form that now() gives; an empty
        // text stays empty.
        return text && new Date(text).toISOString().replace('T', ' ');
      case 'file':
        // Anything but an upload is kept as text: the name of a file already stored, or '' for
        // none.
        return value instanceof UploadedFile ? this.#stored(value, place) : text;
      case 'relation':
      case 'select':
        // Null gives an empty list, a single value a list of one, and duplicates are dropped.
        return maxSelect === 1 ? text : [...new Set([value ?? []].flat())];
      default:
        return text;
    }
  }

  #stored({ name, bytes }: UploadedFile, place: string): string {
    const dot = name.lastIndexOf('.');
    // 'my plan.pdf' becomes 'my_plan_', ten random characters and '.pdf', so two uploads of the
    // same name don't replace each other.
    const stored = `${name.slice(0, dot).replace(/\W/g, '_')}_${newId().slice(0, 10)}${name.slice(dot)}`;
    this.files.set(`${place}/${stored}`, bytes);
    return stored;
  }

  #faultOf(field: Field, given: unknown, value: unknown): { code: string; message: string } | null {
    const { type, min = 0, max = 5000, maxSize = FILE_MAX, maxSelect = 1 } = field;
    const isEmpty = value === '' || (Array.isArray(value) && value.length === 0);
    // Only '' and an empty list count as empty: 0 and false satisfy a required field. An optional
    // empty value skips the checks below.
    if (isEmpty) return field.required ? { code: 'validation_required', message: 'Cannot be blank.' } : null;
    const wrong = (code: string, message: string) => ({ code: `validation_${code}`, message });
    // A max of 0 stands for the default of 5000, not for no characters at all.
    if (type === 'text' && `${value}`.length > (max || 5000))
      return wrong('max_text_constraint', `Must be no more than ${max} character(s).`);
    if ((type === 'text' || type === 'password') && `${value}`.length < min)
      return wrong('min_text_constraint', `Must be at least ${min} character(s).`);
    if (type === 'text' && field.pattern && !new RegExp(field.pattern).test(`${value}`))
      return wrong('invalid_format', 'Invalid value format.');
    if (type === 'email' && !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(`${value}`))
      return wrong('is_email', 'Must be a valid email address.');
    if (type === 'select' && ![value].flat().every((one) => field.values?.includes(`${one}`)))
      return wrong('invalid_value', 'Invalid value.');
    if (type === 'relation') {
      const ids = [value].flat().map(String);
      const table = this.records(this.collection(field.collectionId ?? '')?.name ?? '');
      if (ids.length > maxSelect) return wrong('too_many_values', `Select no more than ${maxSelect}.`);
      // The records named must already be stored, so they have to be saved before the one that
      // points to them.
      if (!ids.every((id) => table.has(id)))
        return wrong('missing_rel_records', 'Failed to find all relation records with the provided ids.');
    }
    // Looks at new uploads only; the name of a file kept from before has no bytes to check.
    if (given instanceof UploadedFile) {
      if (given.bytes.length > maxSize) return wrong('file_size_limit', `The maximum allowed file size is ${maxSize}.`);
      if (field.mimeTypes && !field.mimeTypes.includes(kindOf(given.bytes)))
        return wrong('invalid_mime_type', 'The file type is not allowed.');
    }
    return null;
  }
}

export class UploadedFile {
  readonly name: string;
  readonly bytes: Uint8Array<ArrayBuffer>;
  constructor(name: string, bytes: Uint8Array<ArrayBuffer>) {
    this.name = name;
    this.bytes = bytes;
  }
}

/**
 * Each character is a digit from 0 to 9 or a letter from a to z, one of 36.
 */
export const newId = (): string =>
  Array.from({ length: 15 }, () => Math.floor(Math.random() * 36).toString(36)).join('');

function jsonOf(value: unknown): unknown {
  // A text is parsed if it is JSON and kept as it is if not; a missing value becomes null.
  if (typeof value !== 'string') return value ?? null;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

/** What a file is, by its bytes: its name and its sender may say anything. */
function kindOf(bytes: Uint8Array): string {
  // latin1 turns each byte into one character, so signatures can be compared as text. Twelve bytes
  // reach to the end of the longest, RIFF, four bytes of size and WEBP.
  const start = Buffer.from(bytes.subarray(0, 12)).toString('latin1');
  if (start.startsWith('\x89PNG')) return 'image/png';
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  // The s flag lets the dots match any size bytes, even one that reads as a line break.
  return /^RIFF.{4}WEBP$/s.test(start) ? 'image/webp' : 'application/octet-stream';
}
