// The JSON text of a record file. The text of every record is kept as long as the record is: of 20,000 welds a save
// writes only those that have changed.
import { isRecord, type Stored } from '../read.ts';
import { type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';

/** Records are replaced, never changed in place. */
const texts = new WeakMap<Stored, string>();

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
    const kept = texts.get(node);
    out.push(kept ?? JSON.stringify(node));
    if (kept !== undefined) return;
    texts.set(node, out.at(-1) ?? '');
    yield;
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
