import { useEffect, useRef } from 'react';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { rkProject } from '#ui/records/access/lanRecordKeys.ts';
import { DELETED, useLan } from '#ui/records/access/lanStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** When a colleague deletes the open project, another one takes its place, and may look just like it. */
export function useDeletedProject(open: WeldLogProject | undefined): void {
  const last = useRef(open);
  useEffect(() => {
    const before = last.current;
    last.current = open;
    if (!before || before.id === open?.id) return;
    const deletion = useLan.getState().remote.get(rkProject(before.id))?.get(DELETED);
    if (deletion) showToast(textsNow(TEXTS).deletedBy({ user: deletion.user, name: before.name }), true);
  }, [open]);
}
