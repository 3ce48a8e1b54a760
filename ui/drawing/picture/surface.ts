// Pictures as the page opens and paints them.
import { t } from '#ui/text/lookup.ts';

/** Answers when the picture is ready to be painted. */
export async function openImage(url: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
}

/** An empty surface of so many pixels. */
export function newSurface(width: number, height: number): CanvasRenderingContext2D {
  const surface = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d');
  if (!surface) throw new Error('Canvas bağlamı alınamadı');
  return surface;
}

export async function encodePng(canvas: HTMLCanvasElement): Promise<Uint8Array<ArrayBuffer>> {
  const png = new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'));
  // The browser encodes in the idle time between frames: while nothing moves on the page, it would wait for a second.
  let frame = requestAnimationFrame(function next() {
    frame = requestAnimationFrame(next);
  });
  const blob = await png;
  cancelAnimationFrame(frame);
  // Browsers have no picture of more than about 268 million pixels, nor of more than 65,535 on one side.
  if (!blob) throw Object.assign(new Error('PNG üretilemedi'), { reason: t('export.tooLarge') });
  return new Uint8Array(await blob.arrayBuffer());
}
