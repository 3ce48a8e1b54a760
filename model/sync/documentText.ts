// The JSON text of a record file. The text of every record is kept as long as the record is: of 20,000 welds a save
// writes only those that have changed.
import { isRecord, type Stored } from '#model/read.ts';
import { type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';
import { split } from './split.ts';

/** Records are replaced, never changed in place. */
const texts = new WeakMap<Stored, string>();

/** The text of a single record. */
function recordText(record: Stored): string {
  let text = texts.get(record);
  if (text === undefined) {
    text = JSON.stringify(record);
    texts.set(record, text);
  }
  return text;
}

/**
 * The text of an edited record. Empty members that a reader has only added stay away until somebody fills them in: else one
 * typed field would write them over what a colleague has just entered. Others belong to what the user saw, such as a day or
 * a unit that the next reading may work out differently.
 */
export function editedText(record: Stored, old: Stored | undefined): string {
  const oldText = old && texts.get(old);
  if (old && oldText !== undefined && !texts.has(record)) {
    const stored = JSON.parse(oldText);
    const members = Object.entries(record).filter(
      ([name, value]) => Object.hasOwn(stored, name) || value !== old[name] || !isEmpty(value),
    );
    texts.set(record, JSON.stringify(Object.fromEntries(members)));
  }
  return recordText(record);
}

const isEmpty = (value: unknown): boolean =>
  value === '' || value === null || (typeof value === 'object' && Object.keys(value).length === 0);

/**
 * Records that a reader has only completed are written as they were stored, until somebody edits them: else the first who
 * saves anything would change them all. `read` is what the reader has made of the stored document. False when it has
 * dropped records, or added some.
 */
export function writeAsStored(kind: SyncKind, stored: Stored, read: object): boolean {
  const lists = Object.keys(SCHEMA[kind].children ?? {});
  if (lists.every((name) => stored[name] === (read as Stored)[name])) return true;
  const [before, after] = [split(kind, stored), split(kind, read)];
  let known = 0;
  for (const [rk, record] of after) {
    const old = before.get(rk);
    if (old) known++;
    if (old && old !== record) texts.set(record, JSON.stringify(old));
  }
  return known === before.size && known === after.size;
}

/** The text that JSON.stringify gives. It can be interrupted after each record that had to be written anew. */
export const documentText = (kind: SyncKind, document: object): Generator<void, string> =>
  textOf(document, SCHEMA[kind]);

/** The same for any other file. The collections name what is a record in it. */
export function* textOf(document: object, spec: CollectionSpec): Generator<void, string> {
  const pieces: string[] = [];
  yield* writeNode(document, spec, pieces);
  return pieces.join('');
}

function* writeNode(node: unknown, spec: CollectionSpec, out: string[]): Generator<void, void> {
  if (!isRecord(node)) out.push(JSON.stringify(node) ?? 'null');
  else if (spec.children) {
    const children = new Map(Object.entries(spec.children));
    yield* writeMembers(node, out, function* (name, value) {
      const child = children.get(name);
      if (child?.mode === 'array' && Array.isArray(value)) {
        for (const [place, element] of value.entries()) {
          out.push(place === 0 ? '[' : ',');
          yield* writeNode(element, child.spec, out);
        }
        out.push(value.length === 0 ? '[]' : ']');
      } else if (child?.mode === 'map' && isRecord(value)) {
        yield* writeMembers(value, out, (_, part) => writeNode(part, child.spec, out));
      } else if (child && isRecord(value)) yield* writeNode(value, child.spec, out);
      else out.push(JSON.stringify(value));
    });
  } else {
    const isKept = texts.has(node);
    out.push(recordText(node));
    if (!isKept) yield;
  }
}

function* writeMembers(
  node: Stored,
  out: string[],
  write: (name: string, value: unknown) => Generator<void, void>,
): Generator<void, void> {
  let before = '{';
  for (const [name, value] of Object.entries(node)) {
    if (value === undefined) continue;
    out.push(before, JSON.stringify(name), ':');
    yield* write(name, value);
    before = ',';
  }
  out.push(before === '{' ? '{}' : '}');
}
