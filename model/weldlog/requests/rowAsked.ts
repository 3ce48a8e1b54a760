import { sharedUid } from '#model/uid.ts';
import { type NdtRequest, type NdtRequestItem, newRequestItem } from '../record/ndtRequest.ts';

type Asked = Pick<NdtRequestItem, 'weldId' | 'method' | 'cycle'> &
  Partial<Pick<NdtRequestItem, 'carriedFrom' | 'note'>>;

/**
 * A new row. Two people who ask for the same film at the same moment make one; what is asked for once more is another. A row whose
 * method was corrected keeps the id that it was made with.
 */
export function rowAsked(
  { id, items, removals }: NdtRequest,
  { weldId, method, cycle, carriedFrom, note }: Asked,
  known: readonly string[],
): NdtRequestItem {
  const idOf = (count: number) => sharedUid('i', JSON.stringify([id, removals, weldId, method, cycle, known, count]));
  let count = items.filter((one) => one.weldId === weldId && one.method === method).length;
  let own = idOf(count);
  while (items.some((one) => one.id === own)) own = idOf(++count);
  return newRequestItem({
    ...{ id: own, weldId, method, cycle, known },
    ...(carriedFrom && { carriedFrom }),
    ...(note && { note }),
  });
}
