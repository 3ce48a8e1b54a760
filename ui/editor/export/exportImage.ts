// The shown view as a file or on the clipboard. Each export reads the drawing as it begins, and tells how it ended.
import { api } from '#bridge/api.ts';
import type { UserPrefs } from '#model/drawing/preferences.ts';
import { safeFileName } from '#model/fileName.ts';
import type { BBox } from '#model/geometry/geometry.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { renderCurrentSvg } from '#ui/drawing/picture/currentSvg.ts';
import { currentLogoUrl, loadLogo } from '#ui/drawing/picture/logo.ts';
import type { RenderedSvg } from '#ui/drawing/picture/renderSvg.ts';
import { encodePng } from '#ui/drawing/picture/surface.ts';
import { parse, serialize } from '#ui/drawing/picture/svgDocument.ts';
import { applySvgTextMode } from '#ui/drawing/picture/svgText.ts';
import { svgToPng } from '#ui/drawing/picture/svgToPng.ts';
import { addSvgWatermark, drawWatermark } from '#ui/drawing/picture/watermark.ts';
import { useProjection } from '#ui/drawing/scene/projectionStore.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { withReason } from '#ui/text/failure.ts';
import { t } from '#ui/text/lookup.ts';

export type ExportOptions = Pick<UserPrefs, 'dpi' | 'transparent' | 'watermark' | 'svgText'>;

interface Shot {
  picture: RenderedSvg;
  /** The drawing is in black and white, and so is the logo. */
  bw: boolean;
  /** The name of its file, without an ending. */
  name: string;
}

export const exportToFile = (kind: 'svg' | 'png', options: ExportOptions): Promise<void> =>
  exporting(options, (shot) => (kind === 'svg' ? saveSvg(shot, options) : savePng(pngOf(shot, options), shot.name)));

/** Exactly the region, in mm of the drawing. */
export const exportRegionPng = (region: BBox, options: ExportOptions): Promise<void> =>
  exporting(options, (shot) => savePng(pngOf(shot, options), `${shot.name}-bolge`), region);

/** A picture of the 3D view. The logo lies on it, in no strip of its own. */
export async function exportCanvasRegionPng(picture: HTMLCanvasElement, options: ExportOptions): Promise<void> {
  const state = useStore.getState();
  const { doc } = state;
  try {
    const surface = picture.getContext('2d');
    if (wmOn(options) && surface) {
      const k = Math.max(1, picture.width / 1200);
      drawWatermark(surface, await loadLogo(), k, doc.settings.style === 'bw');
    }
    const told = await savePng(encodePng(picture), safeFileName(`${drawingName(state)}-3d`));
    if (told !== null) showToast(told);
  } catch (error) {
    showToast(withReason(t('export.failed'), error), true);
  }
}

export const copyToClipboard = (options: ExportOptions): Promise<void> =>
  exporting(options, async (shot) => {
    // Handed over while it is being made: by then the user may have gone on to the program that shall have it.
    const png = pngOf(shot, options).then((bytes) => new Blob([bytes], { type: 'image/png' }));
    // The clipboard's own error doesn't say why there is no picture.
    await Promise.all([png, navigator.clipboard.write([new ClipboardItem({ 'image/png': png })])]);
    return t('export.copied');
  });

/** The work answers what to tell the user; null when there is nothing to tell. */
async function exporting(
  { transparent }: ExportOptions,
  work: (shot: Shot) => Promise<string | null>,
  region?: BBox,
): Promise<void> {
  const state = useStore.getState();
  const { doc, lastEditView: view } = state;
  try {
    const picture = renderCurrentSvg(doc, view, transparent, region);
    if (picture === null) return showToast(t('export.empty'), true);
    const { kind } = useProjection.getState();
    const name = safeFileName(`${drawingName(state)}-${kind === 'section' ? view : kind}`);
    const result = await work({ picture, bw: doc.settings.style === 'bw', name });
    if (result !== null) showToast(result);
  } catch (error) {
    showToast(withReason(t('export.failed'), error), true);
  }
}

const wmOn = ({ watermark }: ExportOptions): boolean => watermark && currentLogoUrl() !== null;

async function saveSvg({ picture, bw, name }: Shot, options: ExportOptions): Promise<string | null> {
  const root = parse(picture.svg);
  if (wmOn(options)) await addSvgWatermark(root, bw);
  const mode = await applySvgTextMode(root, options.svgText);
  const data = new TextEncoder().encode(serialize(root));
  const saved = await api.saveExport({ data, defaultName: `${name}.svg`, ext: 'svg' });
  if (!saved || options.svgText !== 'paths' || mode === 'paths') return saved && t('export.saved');
  showToast(t('export.pathsFallback'), true);
  return null;
}

async function savePng(png: Promise<Uint8Array>, name: string): Promise<string | null> {
  const saved = await api.saveExport({ data: await png, defaultName: `${name}.png`, ext: 'png' });
  return saved && t('export.saved');
}

async function pngOf({ picture, bw }: Shot, options: ExportOptions): Promise<Uint8Array<ArrayBuffer>> {
  const { dpi, transparent } = options;
  const takesLong = picture.widthMm * picture.heightMm * (dpi / MM_PER_INCH) ** 2 > MANY_PIXELS;
  const end = takesLong ? await tellWork() : undefined;
  try {
    return await svgToPng(picture, dpi, wmOn(options) ? { bw, transparent } : undefined);
  } finally {
    end?.();
  }
}

/** They take the page a second or more. */
const MANY_PIXELS = 30_000_000;
const AT_MOST = 60_000; // ms

/** Shown before the page is busy with the picture. Answers what takes the notice back. */
async function tellWork(): Promise<() => void> {
  showToast(t('export.making'), false, AT_MOST);
  const { toast } = useStore.getState();
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
  return () => useStore.getState().toast === toast && useStore.setState({ toast: null });
}
