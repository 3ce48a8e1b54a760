/*
 * Runs the import wizard with the welder register as its target. The register store supplies the
 * records, and commitImport flushes it, plans against its current state and applies the plan
 * within the store's own update. When opened from another import, only the promise of undo
 * changes, in the note as well as in the store.
 */
import { useState } from 'react';
import { dayStamp } from '#model/days.ts';
import { applyPlan } from '#model/import/plan.ts';
import { weldersAdapter } from '#model/import/welders/weldersAdapter.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { flushWeldersSave, useWelders } from '#ui/records/weldersStore.ts';
import { textsNow, useTexts } from '#ui/text/texts.ts';
import { commitImport, type ImportStore } from './commit.ts';
import { ImportWizard } from './ImportWizard.tsx';
import { SCREEN_TEXTS } from './texts.ts';
import { withoutUndo } from './undoPromise.ts';

interface WeldersImportProps {
  /** Opened from another page's import, whose Ctrl+Z is not the register's. */
  elsewhere?: boolean;
  onClose(): void;
}

/** Brings a list of welders and certificates into the register. */
export function WeldersImport({ elsewhere = false, onClose }: WeldersImportProps) {
  const text = useTexts(SCREEN_TEXTS).welders;
  useLoaded(useWelders);
  const welders = useWelders((state) => state.welders);
  // The day is taken once, when the wizard opens, so the context stays the same object across
  // renders and does not change at midnight.
  const [context] = useState(() => ({ today: dayStamp() }));
  const store: ImportStore<WelderRecord> = {
    flush: flushWeldersSave,
    // Read at each call, since commitImport asks again after planning to see whether the array is
    // still the same.
    records: () => useWelders.getState().welders,
    // Where applyPlan yields nothing, the updater hands back the same array, so the register is
    // not replaced by undefined.
    apply: (plan, summary) =>
      useWelders.getState().applyImport((now) => applyPlan(now, plan) ?? now)
        ? textsNow(SCREEN_TEXTS).welders.done({ summary })
        : undefined,
    undoes: !elsewhere,
  };
  return (
    <ImportWizard
      adapter={weldersAdapter}
      records={welders}
      context={context}
      intro={<p>{text.intro({ count: welders.length })}</p>}
      applyNote={elsewhere ? withoutUndo(text.note) : text.note}
      undoes={!elsewhere}
      commit={(planFor) => commitImport(store, planFor)}
      onClose={onClose}
    />
  );
}
