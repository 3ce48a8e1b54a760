// What the back end has to tell about the records. A toast takes the place of the one before, so the notices wait for
// their turn, and one that had to give way comes again.
import { api } from '#bridge/api.ts';
import type { DataNotice } from '#bridge/data.ts';
import type { NoticeKey } from '#bridge/noticeTexts.ts';
import { KIND_NAMES } from '#bridge/records.ts';
import { systemWords } from '#bridge/systemWords.ts';
import type { Language } from '#model/language.ts';
import { ownMember } from '#model/read.ts';
import type { Toast } from '#ui/drawing/state/toast.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { stampText } from '#ui/text/clock.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { t } from '#ui/text/lookup.ts';

type Waiting = Pick<DataNotice, 'until'> & { text: string; error: boolean };
let waiting: readonly Waiting[] = [];
/** The toast of the first one. */
let shown: Toast | null = null;

/** Answers how to stop it. */
export function showDataNotices(): () => void {
  const stops = [
    useStore.subscribe(({ toast }, before) => {
      if (toast !== null || before.toast === null) return;
      if (before.toast === shown) waiting = waiting.slice(1);
      waiting = waiting.filter((notice) => !isDone(notice));
      showNext();
    }),
    api.data.onNotice(add),
  ];
  const earlier = api.data.takeNotices().catch((): DataNotice[] => []); // a plain browser has none
  void earlier.then((notices) => notices.forEach(add));
  return () => {
    for (const stop of stops) stop();
  };
}

/** Notices are seldom, and most runs never need the sentences in which the back end gives its reasons. */
async function add(notice: DataNotice): Promise<void> {
  const { toldText } = await import('#model/sync/toldText.ts');
  const text = textOf(notice, (said) => toldText(said)[currentLanguage()]);
  if (waiting.some((other) => other.text === text)) return;
  waiting = [...waiting, { text, error: notice.error === true, until: notice.until }];
  showNext();
}

/** While it waited for its turn, the user may have done what it asks for. */
function isDone({ until }: Waiting): boolean {
  const { status, conflicts } = useLan.getState();
  return until === 'sent' ? !status?.unsent : until === 'decided' && conflicts.length === 0;
}

function showNext(): void {
  const [notice] = waiting;
  const { toast } = useStore.getState();
  if (!notice || toast) return;
  showToast(notice.text, notice.error);
  shown = useStore.getState().toast;
}

function textOf({ text, key, params = {} }: DataNotice, inWords: (said: string) => string): string {
  if (!key) return inWords(text);
  const language = currentLanguage();
  const { msg, msgEn, kind, source } = params;
  const reason = (said: string) =>
    systemWords(said)?.[language] ?? (language === 'en' && msgEn ? String(msgEn) : inWords(said));
  const values = {
    ...params,
    ...(msg !== undefined && { msg: reason(String(msg)) }),
    ...(kind !== undefined && { kind: ownMember(KIND_NAMES, String(kind))?.[language] ?? kind }),
    ...(source !== undefined && { source: sourceText(String(source), language) }),
  };
  return t(`sys.notice.${key as NoticeKey}`, values, text);
}

/** The copy that has replaced a record file: "yedek 2026-03-05_17-05-33". */
const sourceText = (source: string, language: Language): string =>
  stampText(language === 'en' ? source.replace(/^yedek /, 'the backup of ') : source, language);
