import { FileDown, FileSpreadsheet, Table2 } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import { usePrefs } from '../drawing/state/preferencesStore.ts';
import { useStore } from '../drawing/store.ts';
import { useScopeState } from '../findings/scopeState.ts';
import { Button } from '../kit/actions/Button.tsx';
import { PrintSetup } from '../print/PrintSetup.tsx';
import { usePrintPrefs } from '../print/printPrefs.ts';
import { useTexts } from '../text/texts.ts';
import { saveWpsCsv, saveWpsPdf, saveWpsXlsx } from './saveWps.tsx';
import { TEXTS } from './texts.ts';
import { WpsForm } from './WpsForm.tsx';
import styles from './WpsPage.module.css';

const PRINT = { id: 'wps', landscape: true } as const;

/** The procedure of the open drawing. */
export function WpsPage() {
  const text = useTexts(TEXTS);
  const doc = useStore((state) => state.doc);
  const preferred = usePrefs(({ prefs }) => prefs.wpsRowMode);
  const mode = doc.wps.rowMode ?? preferred;
  const scope = useScopeState();
  const [prefs, choosePrefs] = usePrintPrefs(PRINT, doc.settings.units);
  return (
    <section aria-label={text.page} className={styles.page}>
      <WpsForm
        {...{ doc, mode, scope }}
        tools={
          <>
            <PrintSetup size={28} prefs={prefs} onChange={choosePrefs} />
            <SaveButton icon={Table2} save={() => saveWpsCsv(doc, mode)}>
              {text.csv}
            </SaveButton>
            <SaveButton icon={FileSpreadsheet} save={() => saveWpsXlsx(doc, mode)}>
              {text.xlsx}
            </SaveButton>
            <SaveButton icon={FileDown} kind="primary" save={() => saveWpsPdf(doc, mode, scope, prefs)}>
              {text.pdf}
            </SaveButton>
          </>
        }
      />
    </section>
  );
}

interface SaveButtonProps extends ComponentProps<typeof Button> {
  save(): Promise<void>;
}

/** The dialog may stay open for long: meanwhile a second press does nothing. */
function SaveButton({ save, ...rest }: SaveButtonProps) {
  const [busy, setBusy] = useState(false);
  async function run() {
    setBusy(true);
    await save();
    setBusy(false);
  }
  return <Button size={28} busy={busy} onClick={run} {...rest} />;
}
