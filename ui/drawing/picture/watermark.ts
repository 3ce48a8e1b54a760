// The company's logo on a picture: pale, in the lower right corner, in a strip that the picture gets for it.
import { MM_PER_INCH } from '#model/lengths.ts';
import { plainNumber } from '#model/rounding.ts';
import { loadLogo } from './logo.ts';
import { newSurface } from './surface.ts';
import { newElement, setAttributes } from './svgDocument.ts';

const OPACITY = 0.22;

interface LogoBox {
  w: number;
  h: number;
  /** To the edges of the strip. */
  margin: number;
}

/** In pixels. k is 1 at 150 dpi and grows with the resolution. */
export const logoWidth = (pictureWidth: number, k: number): number =>
  Math.round(Math.min(180 * k, Math.max(60 * k, 0.14 * pictureWidth), 0.22 * pictureWidth));

type Size = Pick<HTMLImageElement, 'naturalWidth' | 'naturalHeight'>;

export function logoBox({ naturalWidth, naturalHeight }: Size, pictureWidth: number, k: number): LogoBox {
  const w = logoWidth(pictureWidth, k);
  return { w, h: Math.round((w * naturalHeight) / naturalWidth), margin: Math.round(8 * k) };
}

export const stripHeight = ({ h, margin }: LogoBox): number => h + 2 * margin;

export function drawWatermark(surface: CanvasRenderingContext2D, logo: HTMLImageElement, k: number, bw: boolean): void {
  const { width, height } = surface.canvas;
  const { w, h, margin } = logoBox(logo, width, k);
  surface.save();
  surface.globalAlpha = OPACITY;
  if (bw) surface.filter = 'grayscale(1)';
  surface.drawImage(logo, width - w - margin, height - h - margin, w, h);
  surface.restore();
}

/** Adds the watermark as large as in a picture of 150 dpi. */
export async function addSvgWatermark(root: Element, bw: boolean): Promise<void> {
  const logo = await loadLogo();
  const [x = 0, y = 0, width = 0, height = 0] = root.getAttribute('viewBox')?.split(' ').map(Number) ?? [];
  const pixel = MM_PER_INCH / 150;
  const w = logoWidth(width / pixel, 1) * pixel;
  const box = { w, h: (w * logo.naturalHeight) / logo.naturalWidth, margin: 8 * pixel };
  const whole = height + stripHeight(box);
  setAttributes(root, {
    viewBox: [x, y, width, whole].map(plainNumber).join(' '),
    height: `${plainNumber(whole)}mm`,
  });
  const ground = root.querySelector(':scope > rect'); // none under a transparent picture
  if (ground) setAttributes(ground, { height: whole });
  const image = newElement('image');
  setAttributes(image, {
    href: bw ? greyUrl(logo) : logo.src,
    x: x + width - w - box.margin,
    y: y + whole - box.h - box.margin,
    width: w,
    height: box.h,
    opacity: OPACITY,
  });
  root.append(image);
}

/** A filter in the file would do it as well, but few programs know filters. */
function greyUrl(logo: HTMLImageElement): string {
  const surface = newSurface(logo.naturalWidth, logo.naturalHeight);
  surface.filter = 'grayscale(1)';
  surface.drawImage(logo, 0, 0);
  return surface.canvas.toDataURL();
}
