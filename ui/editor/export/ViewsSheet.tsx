import { useMemo, useState } from 'react';
import { api } from '#bridge/api.ts';
import { safeFileName } from '#model/fileName.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import type { RenderedSvg } from '#ui/drawing/picture/renderSvg.ts';
import { parse, serialize, XML_HEAD } from '#ui/drawing/picture/svgDocument.ts';
import { applySvgTextMode } from '#ui/drawing/picture/svgText.ts';
import { svgToPng } from '#ui/drawing/picture/svgToPng.ts';
import { useProjection } from '#ui/drawing/scene/projectionStore.ts';
import { usePrefs } from '#ui/drawing/state/preferencesStore.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Spinner } from '#ui/kit/actions/Spinner.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { printSheet } from '#ui/print/print.ts';
import { withReason } from '#ui/text/failure.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { useIsoPicture } from './isoPicture.ts';
import styles from './ViewsSheet.module.css';
import { renderViewsSheetSvg } from './viewsSheet.ts';

/** All views of the joint on one page. */
export function ViewsSheet() {
  return useProjection(({ sheetOpen }) => sheetOpen) && <OpenSheet />;
}

const FORMS = ['pdf', 'png', 'svg'] as const;
type Form = (typeof FORMS)[number];

function OpenSheet() {
  const t = useLookup();
  const { setSheetOpen } = useProjection.getState();
  const title = useStore(drawingName);
  const render = useSheet(title);
  const sheet = useMemo(() => render?.('vs'), [render]);
  const [saving, setSaving] = useState<Form | null>(null);
  async function save(form: Form) {
    const defaultName = `${safeFileName(`${title}-gorunusler`)}.${form}`;
    setSaving(form);
    try {
      const copy = render?.('vs-print');
      const saved = copy && (form === 'pdf' ? await print(copy, defaultName) : await write(copy, form, defaultName));
      if (saved) showToast(t('export.saved'));
    } catch (error) {
      showToast(withReason(t('export.failed'), error), true);
    }
    setSaving(null);
  }
  const buttons = FORMS.map((form) => (
    <Button
      key={form}
      kind={form === 'pdf' ? 'primary' : 'default'}
      disabled={!sheet || (saving !== null && saving !== form)}
      busy={saving === form}
      onClick={() => save(form)}
    >
      {form.toUpperCase()}
    </Button>
  ));
  return (
    <Dialog
      open
      flush
      tall
      width={1100}
      title={t('zv.sheet')}
      closeLabel={t('shortcuts.close')}
      aside={buttons}
      onClose={() => setSheetOpen(false)}
    >
      {sheet && <Page sheet={sheet} />}
      {sheet === null && <p className={styles.empty}>{t('zv.empty')}</p>}
      {sheet === undefined && <Spinner />}
    </Dialog>
  );
}

/** Draws the sheet with the given prefix for its definitions; undefined until its 3D picture is there. */
function useSheet(title: string): ((prefix: string) => RenderedSvg | null) | undefined {
  const language = useLanguage();
  const doc = useStore((state) => state.doc);
  const view = useStore((state) => state.lastEditView);
  const hidden = useProjection((state) => state.hidden);
  const iso = useIsoPicture(doc);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the labels are in the page's language
  return useMemo(
    () => (iso === undefined ? undefined : (prefix) => renderViewsSheetSvg(doc, view, { hidden, iso, title, prefix })),
    [doc, view, hidden, iso, title, language],
  );
}

function Page({ sheet: { svg } }: { sheet: RenderedSvg }) {
  const markup = { __html: svg.slice(XML_HEAD.length) };
  // biome-ignore lint/security/noDangerouslySetInnerHtml: written by the drawing itself, with its texts escaped
  return <div className={styles.page} dangerouslySetInnerHTML={markup} />;
}

const print = (sheet: RenderedSvg, defaultName: string) =>
  printSheet(<Page sheet={sheet} />, () => api.printPdf({ defaultName, landscape: true }));

async function write(sheet: RenderedSvg, form: 'png' | 'svg', defaultName: string) {
  const { dpi, svgText } = usePrefs.getState().prefs;
  if (form === 'png') return api.saveExport({ data: await svgToPng(sheet, dpi), defaultName, ext: form });
  const root = parse(sheet.svg);
  await applySvgTextMode(root, svgText);
  return api.saveExport({ data: new TextEncoder().encode(serialize(root)), defaultName, ext: form });
}
