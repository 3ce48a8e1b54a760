import { sharedUid } from '#model/uid.ts';
import { type NdtRequest, type NdtRequestItem, newRequestItem } from '../record/ndtRequest.ts';

type Asked = Pick<NdtRequestItem, 'weldId' | 'method' | 'cycle'> &
  Partial<Pick<NdtRequestItem, 'carriedFrom' | 'note'>>;

/** A new row. Two people who ask for the same film at the same moment make one; what is asked for once more is another. */
export function rowAsked(
  { id, items, removals }: NdtRequest,
  { weldId, method, cycle, carriedFrom, note }: Asked,
  known: readonly string[],
): NdtRequestItem {
  const count = items.filter((one) => one.weldId === weldId && one.method === method).length;
  const film = [id, removals, weldId, method, cycle, known, count];
  return newRequestItem({
    ...{ id: sharedUid('i', JSON.stringify(film)), weldId, method, cycle, known },
    ...(carriedFrom && { carriedFrom }),
    ...(note && { note }),
  });
}
