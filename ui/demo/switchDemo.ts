// Starts and ends the demo. Each time the page is loaded anew, on the other data. In a plain browser the example lies in
// the page's own storage.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { WelcomeChoice } from '#bridge/demo.ts';
import { demoKey } from '#model/demo/keys.ts';
import { errText } from '#model/errText.ts';
import { SYNC_KINDS } from '#model/sync/schema.ts';
import { cancelScheduled, flushScheduled, idle } from '#ui/archive/archiveQueue.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { confirmDiscard, saveFile } from '#ui/drawing/files/drawingFiles.ts';
import { flushSession } from '#ui/drawing/files/session.ts';
import { isDirty, useStore } from '#ui/drawing/store.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import {
  clearDemoStorage,
  DEMO_ACTIVE_KEY,
  DEMO_STARTED_KEY,
  ENDED_NOTICE_KEY,
  keepRaw,
  ONBOARDING_KEY,
  rawStorage,
} from '#ui/page/demoStorage.ts';
import { takeTyped } from '#ui/page/keys.ts';
import { recordAfterChoice } from '#ui/page/welcomeDecision.ts';
import { PAGE_KEY } from '#ui/records/store/recordChannel.ts';
import { flushRecords } from '#ui/records/store/recordStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { isOfDemo } from './demoFolder.ts';
import { useDemo } from './demoStore.ts';
import { TEXTS } from './texts.ts';

export async function startDemo(): Promise<void> {
  if (useDemo.getState().active) return;
  await change('start', async () => {
    await saveOwn();
    if (!(await confirmDirtyBeforeDemo())) return false;
    if (!hasBridge()) {
      await startInBrowser();
      return true;
    }
    await flushScheduled('wd:'); // as when the page is left
    const { already, localSeeds = {} } = await api.demo.start(currentLanguage());
    replaceSeeds(localSeeds);
    if (already) location.reload(); // else the back end does it
    return true;
  });
}

export async function endDemo(): Promise<void> {
  await change('end', async () => {
    takeTyped();
    if (!(await confirmOwnDrawing())) return false;
    if (!hasBridge()) {
      endInBrowser();
      return true;
    }
    cancelScheduled(''); // papers of the example
    await idle();
    await api.demo.end();
    replaceSeeds({});
    return true;
  });
}

/** One at a time. Unless it comes to an end, the page goes on as it was. */
async function change(way: 'start' | 'end', make: () => Promise<boolean>): Promise<void> {
  if (useDemo.getState().busy) return;
  useDemo.setState({ busy: true });
  try {
    if (await make()) return; // the page is about to go
  } catch (error) {
    notifyError(textsNow(TEXTS)[way].failed({ msg: errText(error) }));
  }
  useDemo.setState({ busy: false, confirmEnd: false });
}

/** Also what is just being typed. The demo starts only when all of it is sure to be there after its end. */
async function saveOwn(): Promise<void> {
  takeTyped();
  if (!(await flushRecords())) throw new Error(textsNow(TEXTS).start.notFlushed);
  if (hasBridge()) await flushSession();
}

/** Whether the demo may take the place of the open drawing. */
export async function confirmDirtyBeforeDemo(): Promise<boolean> {
  const state = useStore.getState();
  if (!isDirty(state)) return true;
  const text = textsNow(TEXTS);
  if (!hasBridge()) return confirm({ title: text.start.notKept, ok: text.start.continue, cancel: text.cancel });
  const answer = await api.askClose({
    title: 'Trivane',
    message: text.start.unsaved({ name: drawingName(state) }),
    detail: text.start.kept,
    buttons: [text.start.save, text.start.goOn, text.cancel],
  });
  if (answer !== 0) return answer === 1;
  if (!(await saveFile())) return false;
  await flushSession();
  return true;
}

/** The user's own drawing may be open meanwhile: it does not end with the demo, but its changes would. */
async function confirmOwnDrawing(): Promise<boolean> {
  const { filePath } = useStore.getState();
  if (!filePath || !hasBridge()) return true;
  const { root } = await api.demo.status();
  return (root !== null && isOfDemo(filePath, root)) || confirmDiscard();
}

/** In place of what an earlier demo has kept. */
function replaceSeeds(seeds: Record<string, string>): void {
  try {
    clearDemoStorage();
  } catch {
    return; // the storage is closed to us, and the forms begin empty
  }
  for (const [key, text] of Object.entries(seeds)) keepRaw(key, text);
}

/** There is no back end that remembers it. */
const rememberChoice = (choice: WelcomeChoice): void =>
  keepRaw(ONBOARDING_KEY, JSON.stringify(recordAfterChoice(choice, true)));

async function startInBrowser(): Promise<void> {
  const { buildDemoDataset } = await import('#model/demo/assembly/buildDemoDataset.ts');
  const { localSeeds, data, createdAt } = buildDemoDataset(undefined, { language: currentLanguage() });
  const storage = rawStorage();
  try {
    clearDemoStorage();
    for (const [key, text] of Object.entries(localSeeds)) storage.set(key, text);
    for (const kind of SYNC_KINDS) storage.set(demoKey(PAGE_KEY[kind]), data[kind]);
    storage.set(DEMO_STARTED_KEY, createdAt);
    storage.set(DEMO_ACTIVE_KEY, '1');
  } catch (error) {
    clearDemoStorage(); // half of it is none
    throw error;
  }
  rememberChoice('demo');
  location.reload();
}

function endInBrowser(): void {
  clearDemoStorage();
  rememberChoice('empty');
  keepRaw(ENDED_NOTICE_KEY, '1');
  location.reload();
}
