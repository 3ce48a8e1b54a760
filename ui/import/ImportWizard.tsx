import { FileSpreadsheet } from 'lucide-react';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import type { ImportAdapter } from '#model/import/adapter.ts';
import { missingRequired, suggestMapping } from '#model/import/mapping.ts';
import type { ImportPlan } from '#model/import/plan.ts';
import { planImport } from '#model/import/planImport.ts';
import { serializeMapping } from '#model/import/savedMapping.ts';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Steps } from '#ui/kit/states/Steps.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { unhurried } from '#ui/page/unhurried.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ImportWizard.module.css';
import { ImportFileError, readImportFile } from './importFile.ts';
import { saveMapping } from './savedMappings.ts';
import { changeMapping, type ImportSession, openLoaded, reachable, STEPS, sheetOf } from './session.ts';
import { FileStep } from './steps/FileStep.tsx';
import { MapStep } from './steps/MapStep.tsx';
import { PreviewStep } from './steps/PreviewStep.tsx';
import { TableStep } from './steps/TableStep.tsx';
import { TEXTS } from './texts.ts';
import { useKeptDrops } from './useKeptDrops.ts';
import { usePlan } from './usePlan.ts';

interface ImportWizardProps<Item extends object, Context, Own> {
  adapter: ImportAdapter<Item, Context, Own>;
  records: readonly Item[];
  context: Context;
  /** Its title in place of the adapter's. */
  targetName?: string;
  /** Stands below the choice of the file. */
  intro?: ReactNode;
  /** What the preview has to say besides the plan. */
  previewExtra?(plan: ImportPlan<Item>, session: ImportSession): ReactNode;
  applyNote: string;
  /** Whether Ctrl+Z takes the import back where the user is then. */
  undoes: boolean;
  /** Answers whether the records have changed. */
  commit(planFor: (records: readonly Item[]) => Promise<ImportPlan<Item>>, session: ImportSession): Promise<boolean>;
  onClose(): void;
  /** A dialog above this one. */
  children?: ReactNode;
}

type Failure = ImportFileError['code'] | 'noData';

/** Brings a table in: the file, its table, its columns, and what all that will do to the records. */
export function ImportWizard<Item extends object, Context, Own>({
  adapter,
  records,
  context,
  targetName,
  intro,
  previewExtra,
  applyNote,
  undoes,
  commit,
  onClose,
  children,
}: ImportWizardProps<Item, Context, Own>) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const [session, setSession] = useState<ImportSession | null>(null);
  const [step, setStep] = useState(0);
  const [isReading, setReading] = useState(false);
  const [failure, setFailure] = useState<Failure>();
  const [isBusy, setBusy] = useState(false);
  const body = useRef<HTMLDivElement>(null);
  const first = () => firstIn(body.current);
  useKeptDrops();

  const last = reachable(session, adapter);
  const { table, mapping, keyId, options } = session ?? {};
  const input = useMemo(
    () => table && mapping && keyId && { adapter, records, table, mapping, keyId, context, options },
    [adapter, records, table, mapping, keyId, context, options],
  );
  const { plan, isOld, error } = usePlan((step === 3 && last === 3 && input) || undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a step that has just come takes the keyboard
  useEffect(() => first()?.focus(), [step]);
  const go = (next: number) => !isBusy && next <= last && setStep(next);

  async function loadFile(file: File) {
    setReading(true);
    setFailure(undefined);
    try {
      const opened = openLoaded(await readImportFile(file), adapter);
      if (!opened) return setFailure('noData');
      setSession(opened);
      setStep(1);
    } catch (error) {
      setFailure(error instanceof ImportFileError ? error.code : 'read');
    } finally {
      setReading(false);
    }
  }

  async function apply() {
    if (!session || !plan || isOld || isBusy) return;
    setBusy(true);
    const { table, mapping, keyId, settings, options, signature } = session;
    const planFor = async (now: readonly Item[]) =>
      now === plan.records
        ? plan
        : unhurried(planImport({ adapter, records: now, table, mapping, keyId, context, options }));
    const isDone = await commit(planFor, session).finally(() => setBusy(false));
    if (!isDone) return;
    saveMapping(adapter.id, signature, serializeMapping(mapping, table.columns, { keyId, settings, options }));
    onClose();
  }

  const missing = session ? missingRequired(adapter.fields, session.mapping) : [];
  const status = () => {
    if (step === 3) return applyNote;
    if (!session || step === 0) return '';
    if (step === 1 && last < 2) return <span className={styles.warning}>{text.foot.noData}</span>;
    if (step === 2 && last < 3) {
      const fields = missing.map(({ label }) => label[language]).join(', ');
      return (
        <span className={styles.warning}>{missing.length > 0 ? text.foot.required({ fields }) : text.foot.key}</span>
      );
    }
    const { columns, rows } = session.table;
    return step === 1 ? text.foot.size({ columns: columns.length, rows: rows.length }) : '';
  };
  const sheet = session && session.file.sheets.length > 1 ? ` · ${sheetOf(session).name}` : '';
  const change = (next: ImportSession) => setSession(next);
  const hasNews = plan !== undefined && plan.added + plan.updated > 0;

  return (
    <Dialog
      open
      tall
      flush
      width={1100}
      icon={<FileSpreadsheet size={20} strokeWidth={1.75} className={styles.icon} aria-hidden />}
      title={text.title({ target: targetName ?? adapter.title[language] })}
      note={session ? session.file.name + sheet : text.noFile}
      aside={
        <Steps
          aria-label={text.steps}
          steps={STEPS.map((name) => text.step[name])}
          current={step}
          reachable={isBusy ? -1 : last}
          onStep={go}
        />
      }
      closeLabel={text.close}
      initialFocus={first}
      status={<span aria-live="polite">{status()}</span>}
      footer={
        <>
          {/* By the step, a double click goes only one. */}
          {step > 0 && (
            <Button data-step={step} disabled={isBusy} onClick={() => go(step - 1)}>
              {text.foot.back}
            </Button>
          )}
          {step < 3 && (
            <Button data-step={step} kind="primary" disabled={step >= last} onClick={() => go(step + 1)}>
              {text.foot.next}
            </Button>
          )}
          {step === 3 && (
            <BusyButton
              kind="primary"
              busy={isBusy}
              disabled={!hasNews || isOld}
              label={hasNews ? text.foot.import(plan) : text.foot.nothing}
              busyLabel={text.foot.importing}
              onClick={apply}
            />
          )}
        </>
      }
      onClose={() => !isBusy && onClose()}
    >
      <div ref={body} className={styles.body} inert={isBusy}>
        {step === 0 && (
          <FileStep
            what={adapter.title[language]}
            {...{ isReading, intro, undoes }}
            loaded={session?.file.name}
            error={failure && text.file.failed[failure]}
            onPick={loadFile}
          />
        )}
        {step === 1 && session && <TableStep session={session} target={adapter} onChange={change} />}
        {step === 2 && session && (
          <MapStep
            {...{ adapter, context, session }}
            onMap={(mapping) => setSession(changeMapping(session, mapping, adapter))}
            onAuto={() => setSession(changeMapping(session, suggestMapping(session.table, adapter), adapter))}
            onOptions={(options) => setSession({ ...session, options })}
          />
        )}
        {step === 3 && session && (
          <PreviewStep
            {...{ adapter, session, plan, isOld, error, undoes }}
            extra={plan && previewExtra?.(plan, session)}
            onChange={change}
          />
        )}
      </div>
      {children}
    </Dialog>
  );
}

/** Where the keyboard begins in a step: of joined buttons, the chosen one. */
function firstIn(step: HTMLElement | null): HTMLElement | null {
  const first = step?.querySelector<HTMLElement>('[data-first]') ?? null;
  return first?.querySelector<HTMLElement>('[data-checked]') ?? first;
}
