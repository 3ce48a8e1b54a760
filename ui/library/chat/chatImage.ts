// Pictures for the chat: chosen, pasted, or taken of the open drawing.
import { MM_PER_INCH } from '#model/lengths.ts';
import { renderViewSvg } from '#ui/drawing/picture/renderSvg.ts';
import { svgToPng } from '#ui/drawing/picture/svgToPng.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { textsNow } from '#ui/text/texts.ts';
import { CHAT_IMAGE_MAX, CHAT_IMAGE_TYPES } from '../provider/chatInput.ts';
import { COMPOSER } from './texts.ts';

/** Whether it may be sent. The user hears why not. */
export function isSound({ type, size }: Blob): boolean {
  const fault = !CHAT_IMAGE_TYPES.includes(type) ? 'PNG, JPEG, WEBP' : size > CHAT_IMAGE_MAX ? '5 MB' : null;
  if (fault) showToast(fault, true);
  return fault === null;
}

/** The second one for a picture that is too large with the first. */
const RESOLUTIONS = [110, 60];
/** Px. A surface has its limits, and a pipe may be metres long. */
const LONGEST = 8000;

/** What the editor has shown last; null when the user has heard why there is none. */
export async function pictureOfDrawing(): Promise<Blob | null> {
  const { doc, lastEditView } = useStore.getState();
  const text = textsNow(COMPOSER);
  try {
    const picture = renderViewSvg(doc, lastEditView, false);
    if (!picture) {
      showToast(text.emptyDrawing, true);
      return null;
    }
    const inches = Math.max(picture.widthMm, picture.heightMm) / MM_PER_INCH;
    let image = new Blob();
    for (const dpi of RESOLUTIONS) {
      image = new Blob([await svgToPng(picture, Math.min(dpi, LONGEST / inches))], { type: 'image/png' });
      if (image.size <= CHAT_IMAGE_MAX) break;
    }
    return isSound(image) ? image : null;
  } catch {
    showToast(text.screenshotFailed, true);
    return null;
  }
}
