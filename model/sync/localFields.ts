// Fields that each installation chooses for itself, such as the open project. They never take part in a merge.
import { isRecord, type Stored } from '#model/read.ts';
import { collOf } from './recordKeys.ts';
import { type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';

/** The local fields that the document holds. */
export const localFieldsOf = (kind: SyncKind, document: unknown): Stored => pickLocal(SCHEMA[kind], document);

export const pickLocal = ({ local = [] }: CollectionSpec, node: unknown): Stored =>
  isRecord(node)
    ? Object.fromEntries(local.filter((name) => Object.hasOwn(node, name)).map((name) => [name, node[name]]))
    : {};

/** Their names, when the record is the kind's root. */
export function localFieldsFor(kind: SyncKind | undefined, rk: string): readonly string[] {
  const { coll, local = [] } = kind ? SCHEMA[kind] : {};
  return collOf(rk) === coll ? local : [];
}
