// The page's side of closing the window: nothing unsaved goes without a question.
import { api } from '#bridge/api.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { saveFile } from '#ui/drawing/files/drawingFiles.ts';
import { discardSession, flushSession, shortly } from '#ui/drawing/files/session.ts';
import { isDirty, useStore } from '#ui/drawing/store.ts';
import { unstoredTexts } from '#ui/kit/entry/sharing.ts';
import { takeTyped } from '#ui/page/keys.ts';
import { lostText } from '#ui/records/access/lostText.ts';
import { flushRecords, leaveRecords } from '#ui/records/store/recordStore.ts';
import { useUnsaved } from '#ui/records/store/unsaved.ts';
import { currentLanguage, tx } from '#ui/text/language.ts';
import { t } from '#ui/text/lookup.ts';

export function installCloseGuard(): () => void {
  let asking = false;
  return api.onCloseRequest(async () => {
    if (asking) return;
    asking = true;
    const ok = await mayClose().catch(() => false);
    asking = false;
    if (ok) leaveRecords(); // a slow disk may have held back the latest
    await api.closeReply(ok).catch(() => {}); // the window has gone
  });
}

async function mayClose(): Promise<boolean> {
  takeTyped();
  const session = shortly(flushSession());
  if (!(await mayLeave(typed)) || !(await mayLeave(records))) return false;
  await session;
  const state = useStore.getState();
  if (!isDirty(state)) return true;
  const answer = await ask(t('sys.close.message', { name: drawingName(state) }));
  if (answer === 0) {
    if (!(await saveFile())) return false;
    await shortly(flushSession());
    return true;
  }
  if (answer === 1) await shortly(discardSession());
  return answer === 1;
}

/** Asks as long as something is not saved, unless the user gives it up. `unsaved` tries, and says what is not. */
async function mayLeave(unsaved: () => Promise<string>): Promise<boolean> {
  for (;;) {
    const reason = await unsaved();
    if (!reason) return true;
    const question = tx(currentLanguage(), 'Kapatmadan önce kaydedilsin mi?', 'Save before closing?');
    const answer = await ask(`${reason} ${question}`);
    if (answer !== 0) return answer === 1;
    if (unstoredTexts().some(({ isContested }) => isContested)) return false; // the page asks whose value stays
  }
}

/** What was typed while the server is away is stored as soon as it is back. */
const typed = async () => lostText(unstoredTexts());

/**
 * The disk may be full, or its folder out of reach. One that is only slow gets the rest after the window has gone, but what
 * it has refused before it may refuse again, and then nobody is left to be told.
 */
async function records(): Promise<string> {
  const isWritten = await shortly(flushRecords());
  if (isWritten ?? useUnsaved.getState().kinds.length === 0) return '';
  return tx(
    currentLanguage(),
    'Kayıtlardaki son değişiklikler kaydedilemedi; disk ve klasör iznini denetleyin.',
    'The latest changes to the records could not be saved; check disk and folder access.',
  );
}

const ask = (message: string): Promise<number> =>
  api.askClose({
    title: 'Trivane',
    message,
    detail: t('sys.close.detail'),
    buttons: [t('sys.close.save'), t('sys.close.dontSave'), t('sys.close.cancel')],
  });
