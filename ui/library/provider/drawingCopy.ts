import { newUuid } from '#model/randomId.ts';
import { isRecord } from '#model/read.ts';
import { jsonOf } from './jsonOf.ts';

/** The text of a copy. It has an id of its own: what belongs to the original, such as its field tests, finds it by that. */
export function copiedText(vnl: string, id = newUuid()): string {
  const doc = jsonOf(vnl);
  return isRecord(doc) ? JSON.stringify({ ...doc, id }, null, 2) : vnl; // no drawing: whoever opens it is told
}
