import { FileDown } from 'lucide-react';
import { type CSSProperties, useMemo, useState } from 'react';
import { titleBlockDay } from '#model/days.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { useLogo } from '#ui/drawing/picture/logo.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { defaultPaper } from '#ui/print/printPrefs.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './DrawingPdfDialog.module.css';
import { DrawingPdfOptions } from './DrawingPdfOptions.tsx';
import { useDrawingPdf } from './drawingPdfStore.ts';
import { PageSvg } from './PageSvg.tsx';
import { type PageLayout, scaleLabel } from './paper.ts';
import { placeDrawing } from './placeDrawing.ts';
import { type DrawingSheet, saveDrawingPdf } from './saveDrawingPdf.tsx';

/** Puts the shown view onto a sheet with a title block, true to scale. */
export function DrawingPdfDialog() {
  return useDrawingPdf(({ open }) => open) && <OpenDialog />;
}

function OpenDialog() {
  const t = useLookup();
  const { setOpen, prefs } = useDrawingPdf();
  const doc = useStore((state) => state.doc);
  const sheet = useSheet(doc);
  const [isSaving, setSaving] = useState(false);
  async function save() {
    if (!sheet) return;
    setSaving(true);
    await saveDrawingPdf(sheet);
    setSaving(false);
  }
  return (
    <Dialog
      open
      tall
      flush
      width={1100}
      title={t('export.pdfTitle')}
      closeLabel={t('export.cancel')}
      aside={
        <Button kind="primary" icon={FileDown} disabled={!sheet} busy={isSaving} onClick={save}>
          {t('export.savePdf')}
        </Button>
      }
      onClose={() => setOpen(false)}
    >
      <div className={styles.body}>
        <DrawingPdfOptions
          paper={prefs.paper || defaultPaper(doc.settings.units)}
          drawing={doc.id}
          drawingNo={numberOf(doc)}
          layout={sheet?.layout}
        />
        <div className={styles.sheet}>
          {sheet && (
            <div className={styles.preview} style={{ '--shape': shapeOf(sheet.layout) } as CSSProperties}>
              <PageSvg {...sheet} screen />
            </div>
          )}
        </div>
      </div>
    </Dialog>
  );
}

const shapeOf = ({ pageW, pageH }: PageLayout): number => pageW / pageH;

/** What a drawing is called that has no number of its own. */
const numberOf = ({ id }: DrawingDocument): string => id.slice(0, 8).toUpperCase();

const STD_LABEL: Partial<Record<string, string>> = { ISO2553: 'ISO 2553', 'AWSA2.4': 'AWS A2.4', AS: 'AS 1101.3' };
const UNIT_LABEL: Partial<Record<string, string>> = { inFrac: 'in (frac.)' };

/** The sheet as it would be printed now; undefined when the view shows nothing. */
function useSheet(doc: DrawingDocument): DrawingSheet | undefined {
  const t = useLookup();
  const language = useLanguage();
  const view = useStore((state) => state.lastEditView);
  const logo = useLogo(({ url }) => url);
  const { prefs, drawingNos } = useDrawingPdf();
  const name = useStore(drawingName);
  const { standard, units } = doc.settings;
  const { orientation, scale, drawnBy, company } = prefs;
  const paper = prefs.paper || defaultPaper(units);
  const placed = useMemo(
    () => placeDrawing(doc, view, { paper, orientation, scale }),
    [doc, view, paper, orientation, scale],
  );
  if (!placed) return undefined;
  const { layout, content } = placed;
  const info = {
    title: name,
    drawingNo: drawingNos.get(doc.id) || numberOf(doc),
    drawnBy,
    company,
    date: titleBlockDay(language),
    standard: STD_LABEL[standard] ?? standard,
    units: UNIT_LABEL[units] ?? units,
    paper: `${paper} ${t(`export.${orientation}`)}`,
    scale: scaleLabel(layout.scale),
    logo,
  };
  return { layout, content, info, paper, orientation };
}
