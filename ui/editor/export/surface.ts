// Pictures as the page opens and paints them.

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
