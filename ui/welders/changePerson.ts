import type { Change } from '#model/change.ts';
import { stampOf, type WelderRecord } from '#model/qualification/welder.ts';
import { followNames } from '#ui/records/followNames.ts';
import { useWelders } from '#ui/records/weldersStore.ts';

/** Changes what the register says of a welder. After another stamp it offers to correct the records that name the old one. */
export function changePerson(welder: WelderRecord, change: Change<WelderRecord>): boolean {
  const { welders, updateWelder } = useWelders.getState();
  const from = stampOf(welder);
  const to = stampOf({ ...welder, stamp: change.stamp ?? welder.stamp });
  const others = followNames('stamp', from, to);
  const isChanged = updateWelder(welder.id, change, others.link);
  // Where another welder bears one of the two, nobody can tell whom the records name.
  const isClear = !welders.some((one) => one.id !== welder.id && [from, to].includes(stampOf(one)));
  if (isChanged && isClear) void others.ask();
  return isChanged;
}
