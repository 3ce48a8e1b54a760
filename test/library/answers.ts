// What the stand-in for a library server answers to a request for records: who may see and change them, and how they read.
import { type Collection, type Database, type Faults, InvalidRecord, type Rule, type Stored } from './Database.ts';
import { type Filter, FilterError, type Lookup, parseFilter } from './filter.ts';
import { ApiError, type Change, hooksOf } from './scripts.ts';

/**
 * Only `user` and `body` reach the rules. Paging, sorting, filters, `expand` and `fields` are read
 * from `query`.
 */
export interface Asked {
  query: URLSearchParams;
  body: Record<string, unknown>;
  /** Null for a guest. */
  user: Stored | null;
}

export const failed = (message: string, data: Faults = {}) => new ApiError(400, message, { ...data });
/**
 * `found` throws this both for an unknown id and for a record whose rule refuses, so the caller
 * can't tell the two apart.
 */
const missing = () => new ApiError(404, "The requested resource wasn't found.");

/**
 * Keyed by the text of the rule, so collections with the same rule share one parsed filter.
 * Nothing is ever removed, which is why the filter text of a request goes straight to
 * `parseFilter` instead.
 */
const filters = new Map<string, Filter>();
/** Rules are few, and asked for every record. */
function filterOf(rule: string): Filter {
  // A rule that can't be parsed throws before it is kept, so it throws again the next time.
  const filter = filters.get(rule) ?? parseFilter(rule);
  filters.set(rule, filter);
  return filter;
}

function page(records: readonly Stored[], query: URLSearchParams, show: (record: Stored) => object): object {
  // Missing, unreadable and zero all become page 1, and so does a negative number. Page 2 with 30
  // per page slices from 30 to 60; a page past the end has no items.
  const number = Math.max(1, Number(query.get('page')) || 1);
  const perPage = Math.min(1000, Number(query.get('perPage')) || 30);
  // Without the count both totals are -1, which can't be mistaken for an empty list.
  const isCounted = !['1', 'true'].includes(query.get('skipTotal') ?? '');
  return {
    page: number,
    perPage,
    totalItems: isCounted ? records.length : -1,
    totalPages: isCounted ? Math.ceil(records.length / perPage) : -1,
    items: records.slice((number - 1) * perPage, number * perPage).map(show),
  };
}

/** The records by some fields, each with "-" for the highest first. */
function sorted(records: Stored[], fields: string): Stored[] {
  const by = fields.split(',').filter(Boolean);
  // Sorts in place, so the caller has to hand over an array of its own, as `list` does. Records
  // that are equal in all fields keep the order they came in.
  return records.sort((a, b) => {
    for (const field of by) {
      // "-title" becomes "title" with -1, so a lower left value gives 1 and goes behind. A missing
      // value counts as an empty text.
      const [name, way] = field.startsWith('-') ? [field.slice(1), -1] : [field, 1];
      const [left, right] = [a[name] ?? '', b[name] ?? ''] as [string, string];
      if (left !== right) return left < right ? -way : way;
    }
    return 0;
  });
}

/** What an account asks of a password. */
function checkAccount({ password, passwordConfirm, oldPassword }: Record<string, unknown>, isNew: boolean): void {
  // A change that leaves the password alone needs neither a confirmation nor the old password.
  if (password === undefined) return;
  const faults: Faults = {};
  if (password !== passwordConfirm)
    faults.passwordConfirm = { code: 'validation_values_mismatch', message: "Values don't match." };
  if (!isNew && !oldPassword) faults.oldPassword = { code: 'validation_required', message: 'Cannot be blank.' };
  // The limit is in bytes and not in characters: 35 letters of two bytes make 70 and pass, 36 make
  // 72 and fail. A password that is only too long throws with no fault by field.
  if (Object.keys(faults).length > 0 || Buffer.byteLength(`${password}`) > 71) throw new InvalidRecord(faults);
}

export function answersOf(database: Database) {
  const store = hooksOf(database);

  /** Whether a rule lets this record through. */
  function allows(
    rule: string,
    record: Record<string, unknown>,
    { user, body }: Pick<Asked, 'user' | 'body'>,
  ): boolean {
    const lookup: Lookup = (name) => {
      const [, of, field = '', isset] = /^@request\.(auth|body)\.(\w+)(:isset)?$/.exec(name) ?? [];
      if (of === undefined) return record[name];
      const values = of === 'auth' ? user : body;
      // "owner+" adds to the owner.
      return isset ? Object.keys(values ?? {}).some((key) => key.replace(/[+-]$/, '') === field) : values?.[field];
    };
    return filterOf(rule)(lookup);
  }

  /** Fails where only administrators may, in the panel. */
  function ruleOf(collection: Collection, rule: Rule): string {
    // Null and an empty rule are opposites: null stops the request with 403, while an empty text
    // parses to a filter that lets everyone through.
    const text = collection[rule];
    if (text === null) throw new ApiError(403, 'Only superusers can perform this action.');
    return text;
  }

  // The record is looked up before the rule is read, so an unknown id gives 404 even where the
  // rule is null.
  function found(collection: Collection, id: string, rule: Rule, asked: Asked): Stored {
    const record = database.records(collection.name).get(id);
    if (!record || !allows(ruleOf(collection, rule), record, asked)) throw missing();
    return record;
  }

  /** The record as this user may read it, with what the request wants of it and of the records that it names. */
  function shown(
    collection: Collection,
    record: Stored,
    asked: Asked,
    expand = asked.query.get('expand') ?? '',
  ): object {
    // Hidden fields are left out altogether, while a password field that isn't hidden keeps its
    // name and shows an empty text.
    const names = collection.fields.filter(({ hidden }) => !hidden).map(({ name }) => name);
    const secrets = collection.fields.flatMap(({ name, type }) => (type === 'password' ? name : []));
    // An account's email is shown to others only when its `emailVisibility` is set, and to the
    // account itself in either case.
    const isPrivate = collection.type === 'auth' && !record.emailVisibility && record.id !== asked.user?.id;
    const values = Object.fromEntries(
      names
        .filter((name) => !(isPrivate && name === 'email'))
        .map((name) => [name, secrets.includes(name) ? '' : record[name]]),
    );
    const whole = { collectionId: collection.id, collectionName: collection.name, id: record.id, ...values };
    const related = Object.fromEntries(
      expand.split(',').flatMap((path) => {
        // "author.team" expands `author` and hands "team" to the next call. With nothing deeper
        // that call gets an empty text and not undefined, or its default would apply the request's
        // whole `expand` to each related record again.
        const [name = '', ...deeper] = path.split('.');
        const field = collection.fields.find((field) => field.name === name);
        const target = database.collection(field?.collectionId ?? '');
        if (!target) return [];
        // One id, a list of ids and no value all become a flat list, and ids without a record drop
        // out. A null `viewRule` is tested before `allows`, so such records are left out quietly
        // instead of failing the whole answer.
        const records = [record[name] ?? []]
          .flat()
          .flatMap((id) => database.records(target.name).get(`${id}`) ?? [])
          .filter((other) => target.viewRule !== null && allows(target.viewRule, other, asked))
          .map((other) => shown(target, other, asked, deeper.join('.')));
        if (records.length === 0) return [];
        // The field decides the shape and not the number found: with a `maxSelect` above 1 even a
        // single record comes as a list.
        return [[name, (field?.maxSelect ?? 1) > 1 ? records : records[0]]];
      }),
    );
    return Object.keys(related).length > 0 ? { ...whole, expand: related } : whole;
  }

  // Compares whole names at the top level only, so related records stay only if "expand" itself is
  // asked for.
  function picked(record: object, { query }: Asked): object {
    const fields = query.get('fields')?.split(',');
    return fields ? Object.fromEntries(Object.entries(record).filter(([name]) => fields.includes(name))) : record;
  }

  /** What requests may set. */
  const settable = ({ fields, type }: Collection, body: Record<string, unknown>) => {
    // Values for hidden fields are dropped without an error. The password of an account is the
    // exception, since it has to be settable though nobody may read it.
    const hidden = fields.filter(({ name, hidden }) => hidden && !(type === 'auth' && name === 'password'));
    return Object.fromEntries(Object.entries(body).filter(([name]) => !hidden.some((field) => field.name === name)));
  };

  // The account is checked before `store` runs, so a refused password writes nothing. An
  // `InvalidRecord` from either step becomes a 400 with its faults by field; other errors pass
  // unchanged.
  function changed(change: Change, isNew: boolean, asked: Asked): object {
    const text = `Failed to ${isNew ? 'create' : 'update'} record.`;
    try {
      if (change.collection.type === 'auth') checkAccount(change.body, isNew);
      return picked(shown(change.collection, store(change, isNew), asked), asked);
    } catch (error) {
      throw error instanceof InvalidRecord ? failed(text, error.faults) : error;
    }
  }

  return {
    shown,
    list(collection: Collection, asked: Asked): object {
      const rule = ruleOf(collection, 'listRule');
      const { query } = asked;
      // Requests may filter and sort only by these names, otherwise the value of a hidden field
      // could be found out by trying filters. Rules aren't bound by this list.
      const names = ['id', ...collection.fields.flatMap(({ name, hidden }) => (hidden ? [] : name))];
      try {
        const wanted = parseFilter(query.get('filter') ?? '');
        const sort = query.get('sort') ?? '';
        if (!sort.split(',').every((field) => !field || names.includes(field.replace(/^-/, ''))))
          throw new FilterError('It is sorted by an unknown field');
        // The rule comes first, so the request's filter runs only on records that the user may
        // list.
        const items = [...database.records(collection.name).values()].filter(
          (record) =>
            allows(rule, record, asked) &&
            wanted((name) => {
              if (!names.includes(name)) throw new FilterError(`There is no field "${name}"`);
              return record[name];
            }),
        );
        return page(sorted(items, sort), query, (record) => picked(shown(collection, record, asked), asked));
      } catch (error) {
        throw error instanceof FilterError ? failed('Something went wrong while processing your request.') : error;
      }
    },
    view: (collection: Collection, id: string, asked: Asked): object =>
      picked(shown(collection, found(collection, id, 'viewRule', asked), asked), asked),
    // There is no stored record yet, so the body stands in for it when the rule is asked. A
    // refusal is a 400 here, not the 404 of `found`.
    create(collection: Collection, asked: Asked): object {
      const rule = ruleOf(collection, 'createRule');
      // The rule looks at the record as it would be.
      if (!allows(rule, asked.body, asked)) throw failed('Failed to create record.');
      return changed(
        { collection, values: settable(collection, asked.body), body: asked.body, user: asked.user },
        true,
        asked,
      );
    },
    update(collection: Collection, id: string, asked: Asked): object {
      found(collection, id, 'updateRule', asked);
      // The id comes last, so an id in the body can't direct the change to another record.
      return changed(
        { collection, values: { ...settable(collection, asked.body), id }, body: asked.body, user: asked.user },
        false,
        asked,
      );
    },
    remove(collection: Collection, id: string, asked: Asked): void {
      found(collection, id, 'deleteRule', asked);
      database.remove(collection.name, id);
    },
  };
}
