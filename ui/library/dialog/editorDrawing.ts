// What the library's dialog does with the open drawing: takes it to be saved, notes where it was saved, and opens another
// one in its place.
import { type DrawingView, serializeDocument } from '#model/drawing/document.ts';
import { clamp } from '#model/geometry/geometry.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { roundTo } from '#model/rounding.ts';
import type { SymbolStandard } from '#model/symbol/weldSymbol.ts';
import { changeDrawing } from '#ui/drawing/changeDrawing.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { replaceDrawing } from '#ui/drawing/files/drawingFiles.ts';
import { type LibraryItem, openedDocument, refTo } from '#ui/drawing/files/openedDocument.ts';
import { renderViewSvg } from '#ui/drawing/picture/renderSvg.ts';
import { svgToPng } from '#ui/drawing/picture/svgToPng.ts';
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import { type CanvasSize, PX_PER_MM, type Viewport } from '#ui/drawing/state/viewport.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { appHeight } from '#ui/page/appHeight.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import type { DrawingMeta, LibraryStandard } from '../provider/records.ts';
import { SAVE_FORM } from '../texts/saveTexts.ts';

const TEXTS = texts({
  opened: { tr: 'Çizim kütüphaneden açıldı.', en: 'Drawing opened from the library.' },
  openFailed: { tr: 'Kütüphanedeki dosya açılamadı.', en: 'The file in the library could not be opened.' },
  saved: { tr: 'Kütüphaneye kaydedildi.', en: 'Saved to the library.' },
});

/** The open drawing as it was at one moment. */
export interface DrawingSnapshot {
  title: string;
  vnl: string;
  standard: LibraryStandard;
  tags: readonly string[];
  thumbPng?: Uint8Array<ArrayBuffer>;
  /** The editor's revision. */
  revision: number;
}

const STANDARDS: Record<SymbolStandard, LibraryStandard> = { ISO2553: 'ISO', 'AWSA2.4': 'AWS', AS: null };

export async function drawingSnapshot(): Promise<DrawingSnapshot> {
  const state = useStore.getState();
  const { doc, revision } = state;
  return {
    title: drawingName(state),
    vnl: serializeDocument(doc),
    standard: STANDARDS[doc.settings.standard],
    tags: doc.meta.tags,
    thumbPng: await thumbnail(state).catch(() => undefined), // the drawing is worth saving without it
    revision,
  };
}

/** The resolution of a thumbnail, and its longest side in px: a pipe of some metres would make a file of megabytes. */
const [DPI, LONGEST] = [72, 1200];

async function thumbnail({ doc, lastEditView }: EditorState): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const picture = renderViewSvg(doc, lastEditView, false);
  if (!picture) return undefined;
  const inches = Math.max(picture.widthMm, picture.heightMm) / MM_PER_INCH;
  return svgToPng(picture, Math.min(DPI, LONGEST / inches));
}

export interface StoredSave {
  meta: DrawingMeta;
  snapshot: DrawingSnapshot;
  /** It only waits for the server. */
  queued?: boolean;
  /** What became a drawing of its own has another document id than the one that it comes from. */
  docId?: string;
}

/** The open drawing is that item from now on. What was drawn meanwhile is still to be saved. */
export function linkSaved({ meta, snapshot, queued, docId }: StoredSave): void {
  const { revision, loadedRevision, setLibRef } = useStore.getState();
  if (snapshot.revision < loadedRevision) return; // another drawing was opened meanwhile
  changeDrawing('Kütüphane', (draft) => {
    if (draft.meta.title !== meta.title) draft.meta.title = meta.title;
    if (`${draft.meta.tags}` !== `${meta.tags}`) draft.meta.tags = [...meta.tags];
    if (docId) draft.id = docId;
  });
  if (revision === snapshot.revision) useStore.setState((state) => ({ savedRevision: state.revision }));
  setLibRef(refTo(meta));
  showToast(queued ? textsNow(SAVE_FORM).queued : textsNow(TEXTS).saved);
}

/** Answers when it is open, or when the user keeps the drawing that was. */
export async function openItem(item: LibraryItem): Promise<void> {
  const { setViewport } = useStore.getState();
  const text = textsNow(TEXTS);
  try {
    if (!(await replaceDrawing(async () => openedDocument(item)))) return;
    const frame = useStore.getState().doc.views[1];
    if ('template' in item) setViewport(fitFrameViewport(frame, { w: innerWidth, h: appHeight() }, PX_PER_MM));
    showToast(text.opened);
  } catch {
    showToast(text.openFailed, true);
  }
}

/** What the bars cover (px), at the left and the right alike. */
const MARGINS = { x: 110, top: 80, bottom: 90 };

/** The whole frame between the bars, as a round number of percent. */
export function fitFrameViewport(
  frame: DrawingView,
  screen: CanvasSize,
  pxPerMm: number,
  { x, top, bottom } = MARGINS,
): Viewport {
  const width = Math.max(100, screen.w - 2 * x) / (frame.w * pxPerMm);
  const height = Math.max(100, screen.h - top - bottom) / (frame.h * pxPerMm);
  const zoom = clamp(roundTo(Math.floor(Math.min(width, height) / 0.05) * 0.05, 2), 0.1, 2);
  return { zoom, cx: 0, cy: (bottom - top) / 2 / (pxPerMm * zoom) };
}
