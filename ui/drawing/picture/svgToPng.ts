import { MM_PER_INCH } from '#model/lengths.ts';
import { loadLogo } from './logo.ts';
import { withDensity } from './pngDensity.ts';
import type { RenderedSvg } from './renderSvg.ts';
import { encodePng, newSurface, openImage } from './surface.ts';
import { parse, serialize, setAttributes } from './svgDocument.ts';
import { drawWatermark, logoBox, stripHeight } from './watermark.ts';

export interface WatermarkOptions {
  /** In grey. */
  bw: boolean;
  /** The strip under the picture stays unpainted. */
  transparent: boolean;
}

/** In true size at that resolution. Texts come in the system's fonts: the page's own don't reach into a picture. */
export async function svgToPng(
  { svg, widthMm, heightMm }: RenderedSvg,
  dpi: number,
  watermark?: WatermarkOptions,
): Promise<Uint8Array<ArrayBuffer>> {
  const pixels = (mm: number) => Math.max(1, Math.round((mm / MM_PER_INCH) * dpi));
  const [width, height] = [pixels(widthMm), pixels(heightMm)];
  const picture = await openSvg(svg, width, height);
  const logo = watermark && (await loadLogo().catch(() => undefined)); // the picture is worth having without it
  const k = dpi / 150;
  const strip = logo ? stripHeight(logoBox(logo, width, k)) : 0;
  const surface = newSurface(width, height + strip);
  if (strip > 0 && !watermark?.transparent) {
    surface.fillStyle = '#ffffff';
    surface.fillRect(0, 0, width, height + strip);
  }
  surface.drawImage(picture, 0, 0, width, height);
  if (logo) drawWatermark(surface, logo, k, watermark?.bw === true);
  return withDensity(await encodePng(surface.canvas), dpi);
}

/** In whole pixels, which it fills to the last one: from a size in mm the edges would come out half transparent. */
async function openSvg(svg: string, width: number, height: number): Promise<HTMLImageElement> {
  const root = parse(svg);
  setAttributes(root, { width, height, preserveAspectRatio: 'none' });
  const url = URL.createObjectURL(new Blob([serialize(root)], { type: 'image/svg+xml' }));
  try {
    return await openImage(url);
  } catch (cause) {
    throw new Error('SVG görüntüye çevrilemedi', { cause });
  } finally {
    URL.revokeObjectURL(url);
  }
}
