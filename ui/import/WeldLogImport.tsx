/*
 * Runs the import wizard for the welds of one project and settles what becomes of stamps that
 * nobody knows. The preview works out the missing stamps and proposes a choice. On commit,
 * commitImport drives the store built here: it flushes, reads the current welds and applies the
 * plan, and apply works out stamps and choice once more from the stores as they are by then.
 * Welders created on the way are tied to the project's history step. The welder import can be
 * opened on top and feeds the same register that is watched here.
 */
import { Upload } from 'lucide-react';
import { useMemo, useState } from 'react';
import { changed } from '#model/change.ts';
import { applyPlan, type ImportPlan } from '#model/import/plan.ts';
import { minimalWelders } from '#model/import/welders/weldersAdapter.ts';
import { weldLogAdapterFor } from '#model/import/weldlog/tankWelds.ts';
import { collectWelderStamps, missingStamps } from '#model/import/weldlog/welderStamps.ts';
import { otherUnitIn } from '#model/import/weldlog/weldLogAdapter.ts';
import { stampOf, type WelderRecord } from '#model/qualification/welder.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { allows } from '#ui/records/access/rights.ts';
import { rightsFor } from '#ui/records/access/weldLogRights.ts';
import type { StepLink } from '#ui/records/store/SnapshotHistory.ts';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { flushWeldersSave, useWelders } from '#ui/records/weldersStore.ts';
import { activeProject, flushWeldLog, useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { textsNow, useTexts } from '#ui/text/texts.ts';
import { commitImport, type ImportStore } from './commit.ts';
import { ImportWizard } from './ImportWizard.tsx';
import type { ImportSession } from './session.ts';
import { SCREEN_TEXTS } from './texts.ts';
import { UnknownWelders, type WelderChoice } from './UnknownWelders.tsx';
import { WeldersImport } from './WeldersImport.tsx';

/**
 * Project codes are trimmed and put in capitals, so ' k1 ' counts as 'K1'. Empty entries are
 * dropped, or a blank would count as a known stamp.
 */
const knownStamps = (
  welders: readonly WelderRecord[],
  { welderList }: Pick<WeldLogProject, 'welderList'>,
): ReadonlySet<string> =>
  new Set([...welders.map(stampOf), ...welderList.map(({ code }) => code.trim().toUpperCase())].filter(Boolean));

interface WeldLogImportProps {
  project: WeldLogProject;
  onClose(): void;
}

/** Brings a list of welds into the open project. */
export function WeldLogImport({ project, onClose }: WeldLogImportProps) {
  const text = useTexts(SCREEN_TEXTS).welds;
  const language = useLanguage();
  useLoaded(useWelders);
  const welders = useWelders((state) => state.welders);
  // Undefined until the user picks, so that the proposal can still follow the list and the
  // register.
  const [chosen, setChosen] = useState<WelderChoice>();
  const [isImporting, setImporting] = useState(false);

  // Follows the register too: welders brought in while this wizard is open leave the missing
  // stamps at the next render.
  const known = useMemo(() => knownStamps(welders, project), [welders, project]);
  const context = useMemo(() => ({ ...makeCtx(project, language), knownWelders: known }), [project, language, known]);
  const shownTank = useWeldLog(({ filter }) => filter.tank);
  const adapter = useMemo(() => weldLogAdapterFor(project, shownTank), [project, shownTank]);
  // The default is the set of the last render; apply hands in one made from the stores at that
  // moment.
  const missingIn = ({ table, mapping }: ImportSession, plan: ImportPlan<WeldRecord>, stamps = known) =>
    missingStamps(table, mapping, plan, stamps);
  /** Many strangers are no slips of the pen: their list is missing. */
  function choiceFor({ table, mapping }: ImportSession, missing: number): WelderChoice {
    // The user's pick wins. Without one, an empty register or more than half of the stamps missing
    // proposes 'import': 6 of 10 give 'import', 5 of 10 give 'leave'. 'create' comes only from the
    // user.
    if (chosen) return chosen;
    return welders.length === 0 || missing > collectWelderStamps(table, mapping).length / 2 ? 'import' : 'leave';
  }

  const storeFor = (session: ImportSession): ImportStore<WeldRecord> => ({
    // Apply may change both stores, so both are written first. When the weld log fails, the
    // register is not tried.
    flush: async () => (await flushWeldLog()) && (await flushWeldersSave()),
    records() {
      // Read from the store and not from the prop: commitImport compares this array by identity
      // with the one the plan was made for, and plans again until they are the same.
      const now = activeProject(useWeldLog.getState());
      if (now?.id === project.id) return now.welds;
      showToast(textsNow(SCREEN_TEXTS).welds.gone, true);
      return undefined;
    },
    apply(plan, summary) {
      const now = activeProject(useWeldLog.getState());
      const welds = now && applyPlan(now.welds, plan);
      // The rights follow from comparing the project before and after the plan, and are asked
      // before anything is written.
      if (!welds || !rightsFor(now, { ...now, welds }).every((right) => allows(...right))) return undefined;
      // Planning is asynchronous, so the register may have grown since the preview. Stamps it
      // knows by now are not created again.
      const register = useWelders.getState().welders;
      const missing = missingIn(session, plan, knownStamps(register, now)).map(({ stamp }) => stamp);
      const fresh = choiceFor(session, missing.length) === 'create' ? minimalWelders(missing, register) : [];
      // Creating welders needs a right of its own. It is checked before the project changes, so a
      // refusal leaves both stores as they were.
      if (fresh.length > 0 && !allows('welders', 'add')) return undefined;
      // Filled only after the project has changed. Undo and redo read the variable when they run,
      // and so find the records that addLinked returned.
      let created: readonly WelderRecord[] = [];
      /** One undo takes back the welds and the welders that were made for them. */
      const link: StepLink | undefined =
        fresh.length === 0
          ? undefined
          : {
              undo: () => useWelders.getState().removeLinked(created.map(({ id }) => id)),
              redo: () => void useWelders.getState().addLinked(created),
            };
      // The welds go first: when the project refuses the change, no welder has been added yet.
      if (!useWeldLog.getState().mutateProject(now.id, (one) => changed(one, { welds }), link)) return undefined;
      if (link) created = useWelders.getState().addLinked(fresh);
      const { done, created: also } = textsNow(SCREEN_TEXTS).welds;
      // Counts what the register returned, not what was asked of it.
      return done({ summary }) + (created.length > 0 ? also({ count: created.length }) : '');
    },
    undoes: true,
  });
  const importWelders = () => setImporting(true);
  const unit = project.diameterUnit === 'in' ? text.inches : text.mm;

  return (
    <ImportWizard
      adapter={adapter}
      records={project.welds}
      context={context}
      targetName={text.target({ project: project.name })}
      intro={
        <>
          <p>{text.intro({ project: project.name, count: project.welds.length, unit })}</p>
          {welders.length === 0 && (
            <Note
              action={
                <Button size={24} icon={Upload} onClick={importWelders}>
                  {text.importWelders}
                </Button>
              }
            >
              {text.noWelders}
            </Note>
          )}
        </>
      }
      previewExtra={(plan, session) => {
        const missing = missingIn(session, plan);
        const choice = choiceFor(session, missing.length);
        // Undefined while no column is mapped to the diameter, and then there is no note about
        // units.
        const sizes = session.table.columns.find(({ index }) => index === session.mapping.diameter);
        const otherUnit = sizes && otherUnitIn(sizes.raw, project.diameterUnit);
        return (
          <>
            {otherUnit && (
              <Note tone="wait" lead={sizes.name}>
                {otherUnit[language]}
              </Note>
            )}
            {missing.length > 0 && (
              <UnknownWelders {...{ missing, choice }} onChoice={setChosen} onImport={importWelders} />
            )}
          </>
        );
      }}
      applyNote={text.note}
      undoes
      commit={(planFor, session) => commitImport(storeFor(session), planFor)}
      onClose={onClose}
    >
      {isImporting && <WeldersImport elsewhere onClose={() => setImporting(false)} />}
    </ImportWizard>
  );
}
