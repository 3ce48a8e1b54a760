// Welds name their welders by the stamp. After a correction in the register alone they would name nobody.
import type { Change } from '../../model/change.ts';
import { stampOf, type WelderRecord } from '../../model/qualification/welder.ts';
import { restamp, restampedIn } from '../../model/weldlog/edits/restamp.ts';
import { showToast } from '../feedback/toast.ts';
import { confirm } from '../kit/surfaces/confirm.ts';
import { nextTask } from '../page/unhurried.ts';
import { lanCan } from '../records/access/rights.ts';
import { useWelders } from '../records/weldersStore.ts';
import { useWeldLog } from '../records/weldLogStore.ts';
import { texts, textsNow } from '../text/texts.ts';

const TEXTS = texts({
  title: {
    tr: '{{from}} damgası Weld Log’da {{count}} kaynakta yazılı. Orada da {{to}} olsun mu?',
    en: 'The Weld Log names stamp {{from}} on {{count}} weld(s). Change it to {{to}} there, too?',
  },
  text: {
    tr: 'Damga yanlış yazılmışsa kaynaklarda da düzeltin. Kaynakçı yeni bir damga aldıysa eski kaynaklar eski damgasıyla kalır.',
    en: 'If the stamp was mistyped, correct the welds as well. If the welder was given a new stamp, earlier welds keep the old one.',
  },
  ok: { tr: 'Kaynaklarda da düzelt', en: 'Correct the welds, too' },
  cancel: { tr: 'Kaynaklar kalsın', en: 'Leave the welds' },
  done: {
    tr: '{{count}} kaynakta {{from}} → {{to}}. Ctrl+Z ikisini birlikte geri alır.',
    en: '{{from}} → {{to}} on {{count}} weld(s). Ctrl+Z takes both back.',
  },
});

/** Changes what the register says of a welder. After another stamp it offers to correct the welds, in the same undo step. */
export function changePerson(welder: WelderRecord, change: Change<WelderRecord>): boolean {
  const { welders, updateWelder } = useWelders.getState();
  const from = stampOf(welder);
  const to = stampOf({ ...welder, stamp: change.stamp ?? welder.stamp });
  let welds: ReadonlySet<string> = new Set();
  const isChanged = updateWelder(welder.id, change, {
    undo: () => void useWeldLog.getState().restamp(to, from, welds),
    redo: () => void useWeldLog.getState().restamp(from, to, welds),
  });
  // Where another welder bears one of the two, nobody can tell whose welds they are.
  const isClear = !welders.some((one) => one.id !== welder.id && [from, to].includes(stampOf(one)));
  if (isChanged && from !== to && from && to && isClear && lanCan('weldlog', 'edit'))
    void correctWelds(from, to).then((corrected) => {
      welds = corrected;
    });
  return isChanged;
}

/** Answers the ids of those that the user has let it correct. */
async function correctWelds(from: string, to: string): Promise<ReadonlySet<string>> {
  const none = new Set<string>();
  if (!(await useWeldLog.getState().load())) return none;
  await nextTask(); // the question gives the keyboard back to the field that it is just going to
  const { projects } = useWeldLog.getState();
  const count = restampedIn(projects, restamp(projects, from, to)).size;
  const { title, text, ok, cancel, done } = textsNow(TEXTS);
  const named = { from, to, count };
  if (count === 0 || !(await confirm({ title: title(named), text, ok, cancel, unasked: true }))) return none;
  showToast(done(named));
  return useWeldLog.getState().restamp(from, to);
}
