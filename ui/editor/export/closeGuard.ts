// The page's side of closing the window: nothing unsaved goes without a question.
import { api } from '../../../bridge/api.ts';
import { flushRecords } from '../../shell/recordStore.ts';
import { t } from '../../text/lookup.ts';
import { isDirty, useStore } from '../store.ts';
import { saveFile } from './drawingFiles.ts';
import { fileName } from './fileName.ts';
import { discardSession, flushSession, shortly } from './session.ts';

export function installCloseGuard(): () => void {
  let asking = false;
  return api.onCloseRequest(async () => {
    if (asking) return;
    asking = true;
    const ok = await mayClose().catch(() => false);
    asking = false;
    await api.closeReply(ok).catch(() => {}); // the window has gone
  });
}

async function mayClose(): Promise<boolean> {
  leaveField();
  await Promise.all([shortly(flushSession()), shortly(flushRecords())]);
  const state = useStore.getState();
  if (!isDirty(state)) return true;
  const name = state.doc.meta.title || fileName(state.filePath ?? '') || t('bar.untitled');
  const answer = await api.askClose({
    title: 'Trivane',
    message: t('sys.close.message', { name }),
    detail: t('sys.close.detail'),
    buttons: [t('sys.close.save'), t('sys.close.dontSave'), t('sys.close.cancel')],
  });
  if (answer === 0) {
    if (!(await saveFile())) return false;
    await shortly(flushSession());
    return true;
  }
  if (answer === 1) await shortly(discardSession());
  return answer === 1;
}

/** A field takes its entry over when the focus leaves it. */
function leaveField(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
