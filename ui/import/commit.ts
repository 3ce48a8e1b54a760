// The last step of every import: what is there is saved and backed up, the plan is made anew where records have changed
// meanwhile, and only what the store has taken counts as imported.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import { errText } from '#model/errText.ts';
import type { ImportPlan } from '#model/import/plan.ts';
import { planSummary } from '#model/import/planReport.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { serverElsewhere } from '#ui/records/access/lanStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { SCREEN_TEXTS } from './texts.ts';
import { withoutUndo } from './undoPromise.ts';

export interface ImportStore<Item> {
  /** Writes what is not saved yet. False when that failed. */
  flush(): Promise<boolean>;
  /** The records as they are now. Undefined when they can't be changed any more, which the user has been told. */
  records(): readonly Item[] | undefined;
  /** What was done, in one sentence. Undefined when it was refused, which the user has been told. */
  apply(plan: ImportPlan<Item>, summary: string): string | undefined;
  /** Whether Ctrl+Z takes it back where the user is then. */
  undoes: boolean;
}

/** True when the records have changed; else the preview stays. */
export async function commitImport<Item>(
  store: ImportStore<Item>,
  planFor: (records: readonly Item[]) => Promise<ImportPlan<Item>>,
): Promise<boolean> {
  const text = textsNow(SCREEN_TEXTS);
  const said = store.undoes ? (sentence: string) => sentence : withoutUndo;
  try {
    const backups = await backupFirst(store.flush);
    const question = { title: said(text.backupFailed), ok: text.goOn, cancel: text.cancel };
    if (backups === undefined && hasBridge() && !(await confirm(question))) return false;
    let records = store.records();
    let plan: ImportPlan<Item> | undefined;
    while (records && plan?.records !== records) {
      plan = await planFor(records);
      records = store.records();
    }
    if (!records || !plan) return false;
    if (plan.added + plan.updated === 0) {
      showToast(text.nothingLeft);
      return false;
    }
    const done = store.apply(plan, planSummary(plan, currentLanguage()));
    if (done === undefined) return false;
    const hasBackup = backups && !serverElsewhere(); // else that of other records
    showToast(said(done + (hasBackup ? text.backedUp : '') + text.undo));
    return true;
  } catch (error) {
    showToast(text.failed({ message: errText(error) }), true);
    return false;
  }
}

/** How many backups were made: none of the example. Undefined when that has failed. */
async function backupFirst(flush: () => Promise<boolean>): Promise<number | undefined> {
  if (!hasBridge()) return undefined; // a plain browser has no data folder
  try {
    return (await flush()) ? (await api.data.backupNow()).count : undefined;
  } catch {
    return undefined; // the user is asked
  }
}
