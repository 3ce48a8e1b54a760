import { FileDown, FileSpreadsheet, Table2 } from 'lucide-react';
import { usePrefs } from '#ui/drawing/state/preferencesStore.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useScopeState } from '#ui/findings/scopeState.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { PrintSetup } from '#ui/print/PrintSetup.tsx';
import { usePrintPrefs } from '#ui/print/printPrefs.ts';
import { useTexts } from '#ui/text/texts.ts';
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
            <JobButton size={28} icon={Table2} job={() => saveWpsCsv(doc, mode)}>
              {text.csv}
            </JobButton>
            <JobButton size={28} icon={FileSpreadsheet} job={() => saveWpsXlsx(doc, mode)}>
              {text.xlsx}
            </JobButton>
            <JobButton size={28} icon={FileDown} kind="primary" job={() => saveWpsPdf(doc, mode, scope, prefs)}>
              {text.pdf}
            </JobButton>
          </>
        }
      />
    </section>
  );
}
