// Reads the JSON of a record file of which nearly all is known: a save brings 20,000 welds, and one of them is another.
import { isRecord, type Stored } from '../read.ts';
import { recordText } from './documentText.ts';
import { collOf } from './recordKeys.ts';
import { CHILDREN, type CollectionSpec, SCHEMA, type SyncKind } from './schema.ts';
import type { RecordSet } from './split.ts';

/** So far on a known record is looked for, in characters: pictures may lie in between. */
const AHEAD = 1_000_000;
/** Known records that are not found, until the rest is read as it is. */
const FEW = 10;

/**
 * What JSON.parse gives; records that are written as the known ones are those themselves. A text that begins with a brace
 * and a name can't begin inside a string, which the quote would end: wherever it is found, it is a whole record.
 */
export function parseKnown(kind: SyncKind, text: string, known: RecordSet): unknown {
  const same: Stored[] = [];
  const rest: string[] = [];
  let end = 0;
  let missing = 0;
  for (const [rk, record] of known) {
    if (!LISTED.has(collOf(rk))) continue;
    const own = recordText(record);
    // Most follow the one before and its comma. Comparing a slice is several times faster than "startsWith".
    const isNext = text.slice(end + 1, end + 1 + own.length) === own;
    const at = end + (isNext ? 1 : text.slice(end, end + AHEAD).indexOf(own));
    if (at < end || !/^\{"\w/.test(own)) {
      if (++missing > FEW) break;
      continue;
    }
    rest.push(text.slice(end, at), `{"$same":${same.length}}`);
    same.push(record);
    end = at + own.length;
  }
  if (same.length === 0) return JSON.parse(text);
  rest.push(text.slice(end));
  const document: unknown = JSON.parse(rest.join(''));
  // One that stands where no record is expected has not come back.
  return putBack(SCHEMA[kind], document, same) === same.length ? document : JSON.parse(text);
}

/** The collections whose records lie in lists and hold no others. */
const LISTED: ReadonlySet<string> = new Set(
  [...CHILDREN.values()].flatMap((children) =>
    Object.values(children).flatMap(({ mode, spec }) => (mode === 'array' && !spec.children ? spec.coll : [])),
  ),
);

/** Answers how many there were. */
function putBack({ children = {} }: CollectionSpec, node: unknown, same: readonly Stored[]): number {
  let count = 0;
  for (const [name, { mode, spec }] of Object.entries(children)) {
    const list = isRecord(node) && mode === 'array' ? node[name] : undefined;
    if (!Array.isArray(list)) continue;
    for (const [place, element] of list.entries()) {
      const record = spec.children || !isRecord(element) ? undefined : same[Number(element.$same)];
      if (record) list[place] = record;
      count += record ? 1 : putBack(spec, element, same);
    }
  }
  return count;
}
