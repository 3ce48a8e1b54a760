// The shown view as a file or on the clipboard. Each export reads the drawing as it begins, and tells how it ended.
import { api } from '../../../bridge/api.ts';
import type { UserPrefs } from '../../../model/drawing/preferences.ts';
import { safeFileName } from '../../../model/fileName.ts';
import { t } from '../../text/lookup.ts';
import { useProjection } from '../scene/projectionStore.ts';
import { useStore } from '../store.ts';
import { renderCurrentSvg } from './currentSvg.ts';
import { currentLogoUrl } from './logo.ts';
import type { RenderedSvg } from './renderSvg.ts';
import { parse, serialize } from './svgDocument.ts';
import { applySvgTextMode } from './svgText.ts';
import { svgToPng } from './svgToPng.ts';
import { addSvgWatermark } from './watermark.ts';

export type ExportOptions = Pick<UserPrefs, 'dpi' | 'transparent' | 'watermark' | 'svgText'>;

interface Shot {
  picture: RenderedSvg;
  /** The drawing is in black and white, and so is the logo. */
  bw: boolean;
  /** For its file, without an ending. */
  name: string;
}

export const exportToFile = (kind: 'svg' | 'png', options: ExportOptions): Promise<void> =>
  exporting(options, async (shot) => {
    const data = kind === 'svg' ? await svgOf(shot, options) : await pngOf(shot, options);
    const saved = await api.saveExport({ data, defaultName: `${shot.name}.${kind}`, ext: kind });
    return saved && t('export.saved');
  });

export const copyToClipboard = (options: ExportOptions): Promise<void> =>
  exporting(options, async (shot) => {
    // Handed over while it is being made: by then the user may have gone on to the program that shall have it.
    const png = pngOf(shot, options).then((bytes) => new Blob([bytes], { type: 'image/png' }));
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': png })]);
    return t('export.copied');
  });

/** The work answers what to tell the user; null when there is nothing to tell. */
async function exporting({ transparent }: ExportOptions, work: (shot: Shot) => Promise<string | null>): Promise<void> {
  const { doc, lastEditView: view, showToast } = useStore.getState();
  try {
    const picture = renderCurrentSvg(doc, view, transparent);
    if (picture === null) return showToast(t('export.empty'), true);
    const { kind } = useProjection.getState();
    const name = safeFileName(`${doc.meta.title || t('bar.untitled')}-${kind === 'section' ? view : kind}`);
    const result = await work({ picture, bw: doc.settings.style === 'bw', name });
    if (result !== null) showToast(result);
  } catch {
    showToast(t('export.failed'), true);
  }
}

const wmOn = ({ watermark }: ExportOptions): boolean => watermark && currentLogoUrl() !== null;

async function svgOf({ picture, bw }: Shot, options: ExportOptions): Promise<Uint8Array> {
  const root = parse(picture.svg);
  if (wmOn(options)) await addSvgWatermark(root, bw);
  await applySvgTextMode(root, options.svgText);
  return new TextEncoder().encode(serialize(root));
}

const pngOf = ({ picture, bw }: Shot, options: ExportOptions) =>
  svgToPng(picture, options.dpi, wmOn(options) ? { bw, transparent: options.transparent } : undefined);
