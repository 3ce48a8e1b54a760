import { readAsDataUrl } from '#ui/drawing/picture/dataUrl.ts';
import { openImage } from '#ui/drawing/picture/surface.ts';

/** In pixels: as large as a logo gets on a form. */
const [MAX_WIDTH, MAX_HEIGHT] = [480, 160];
/** The length of the data URL: every file of the project carries the logo along. */
const LONGEST = 270_000;

/** A logo as a data URL, shrunk to the size that forms show. Null when it stays too large. Fails when it is no picture. */
export async function loadLogo(file: File): Promise<string | null> {
  const image = await openImage(await readAsDataUrl(file));
  const width = image.naturalWidth || MAX_WIDTH; // an SVG may have no size of its own
  const height = image.naturalHeight || MAX_HEIGHT;
  const scale = Math.min(1, MAX_WIDTH / width, MAX_HEIGHT / height);
  const side = (length: number) => Math.max(1, Math.round(length * scale));
  const canvas = Object.assign(document.createElement('canvas'), { width: side(width), height: side(height) });
  const paper = canvas.getContext('2d');
  if (!paper) return null;
  paper.imageSmoothingQuality = 'high';
  paper.drawImage(image, 0, 0, canvas.width, canvas.height);
  const png = canvas.toDataURL('image/png');
  if (png.length <= LONGEST) return png;
  paper.globalCompositeOperation = 'destination-over'; // a JPEG would show what is transparent as black
  paper.fillStyle = 'white';
  paper.fillRect(0, 0, canvas.width, canvas.height);
  const jpeg = canvas.toDataURL('image/jpeg', 0.85);
  return jpeg.length <= LONGEST ? jpeg : null;
}
