// The JSON of an answer. Most of a large one are records, whose bytes are known since they were written to the disk.
import { isRecord, type Stored } from '#model/read.ts';
import { JsonBytes } from '../protocol/JsonBytes.ts';

/** An answer has one of these lists at most. */
const LISTS = ['records', 'entries', 'results'];

const PART = 256 * 1024; // bytes

/**
 * What JSON.stringify gives, but for the order of members. Most answers have one part; a long one is on its way while its
 * next part is written.
 */
export function* jsonParts(body: unknown): Generator<Buffer> {
  const name = isRecord(body) ? LISTS.find((list) => Array.isArray(body[list])) : undefined;
  if (!name) {
    yield Buffer.from(JSON.stringify(body));
    return;
  }
  const { [name]: list, ...rest } = body as Stored;
  const json = new JsonBytes();
  json.text(`{"${name}":[`);
  for (const [place, one] of (list as unknown[]).entries()) {
    if (place > 0) json.text(',');
    writeRecord(one, json);
    if (json.size >= PART) yield json.take();
  }
  json.text(']');
  writeRest(rest, json);
  yield json.take();
}

/** A record with its state, or a result that has one. Whoever leaves out a member copies sooner than who takes the rest. */
function writeRecord(value: unknown, json: JsonBytes): void {
  if (isRecord(value) && isRecord(value.d)) {
    json.text('{"d":');
    json.record(value.d as Stored);
    writeRest({ ...value, d: undefined }, json);
  } else if (isRecord(value) && isRecord(value.record)) {
    json.text('{"record":');
    writeRecord(value.record, json);
    writeRest({ ...value, record: undefined }, json);
  } else json.text(JSON.stringify(value));
}

/** The members behind the first one, and the end. */
function writeRest(members: Stored, json: JsonBytes): void {
  const text = JSON.stringify(members);
  json.text(text === '{}' ? '}' : `,${text.slice(1)}`);
}
