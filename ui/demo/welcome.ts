// Greets newcomers, and keeps what they have chosen.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { OnboardingRecord, WelcomeChoice } from '#bridge/demo.ts';
import { NOTICE_TEXTS } from '#bridge/noticeTexts.ts';
import { DEMO_LS_PREFIX } from '#model/demo/keys.ts';
import { isRecord } from '#model/read.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { demoBoot, ENDED_NOTICE_KEY, ONBOARDING_KEY, rawStorage } from '#ui/page/demoStorage.ts';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';
import { recordAfterChoice, welcomeDecision } from '#ui/page/welcomeDecision.ts';
import { LANG_KEY } from '#ui/text/langKey.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { useDemo } from './demoStore.ts';
import { startDemo } from './switchDemo.ts';

/** Once for each page load. */
export async function initWelcome(): Promise<void> {
  tellEnd();
  if (demoBoot.active) return;
  const known = hasBridge() ? await api.demo.status().catch(() => null) : inBrowser();
  if (!known || known.active) return;
  const { onboarding: record, existingUser } = known;
  const welcome = welcomeDecision({ ready: true, demoActive: false, record, existingUser });
  if (welcome.show) useDemo.setState({ welcome });
}

/** Where a back end has ended the demo, it tells so itself. */
function tellEnd(): void {
  try {
    if (!rawStorage().get(ENDED_NOTICE_KEY)) return;
    rawStorage().remove(ENDED_NOTICE_KEY);
    showToast(NOTICE_TEXTS.demoEnded[currentLanguage()]);
  } catch {
    // There is no storage.
  }
}

const inBrowser = () => ({ active: false, onboarding: readBrowserRecord(), existingUser: browserExistingUser() });

export function readBrowserRecord(): OnboardingRecord | null {
  const record = readStored(ONBOARDING_KEY);
  return isRecord(record) ? (record as unknown as OnboardingRecord) : null;
}

/** They say nothing about work that was done here. */
const SILENT = [LANG_KEY, ONBOARDING_KEY, ENDED_NOTICE_KEY];

export function browserExistingUser(): boolean {
  try {
    return rawStorage()
      .keys()
      .some((key) => key.startsWith('vnl.') && !key.startsWith(DEMO_LS_PREFIX) && !SILENT.includes(key));
  } catch {
    return false;
  }
}

/** The greeting stays until the example is there. */
export async function chooseWelcome(choice: WelcomeChoice, dontShow: boolean): Promise<void> {
  if (choice === 'demo') {
    await startDemo();
    if (!useDemo.getState().busy) useDemo.setState({ welcome: null }); // it was not started
    return;
  }
  useDemo.setState({ welcome: null });
  const record = recordAfterChoice(choice, dontShow);
  if (hasBridge())
    await api.demo.setOnboarding(choice, record.done).catch(() => {}); // the question comes again
  else writeStored(ONBOARDING_KEY, record);
}
