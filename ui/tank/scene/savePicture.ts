/*
 * Encodes a finished canvas as PNG and passes it to the bridge under a safe file name. The
 * encoding is begun before `save` runs and awaited inside it, so a failed encoding makes `save`
 * fail too.
 */
import { api } from '#bridge/api.ts';
import { safeFileName } from '#model/fileName.ts';
import { encodePng } from '#ui/drawing/picture/surface.ts';
import { told } from '#ui/feedback/told.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** Saves a PNG where the user wants it. */
export function savePicture(picture: HTMLCanvasElement, tag: string): Promise<void> {
  const text = textsNow(TEXTS);
  const png = encodePng(picture);
  const defaultName = `${safeFileName(tag, 'tank')}-3B.png`;
  const save = async () => api.saveExport({ data: await png, defaultName, ext: 'png' });
  return told(save, text.pngSaved, text.pngFailed);
}
