// "#" and the library's id names a drawing: pasted into a comment or message, it opens the drawing.
import { showToast } from '#ui/feedback/toast.ts';
import { texts, textsNow } from '#ui/text/texts.ts';

export const formatRef = (id: string): string => `#${id}`;

const TEXTS = texts({
  copied: { tr: 'Kopyalandı: {{ref}}', en: 'Copied: {{ref}}' },
  copyFailed: { tr: 'Panoya kopyalanamadı.', en: 'Could not copy to clipboard.' },
});

/** Copies the drawing's name, and answers whether it did. `notify` tells the user. */
export async function copyDrawingRef(
  id: string,
  notify: (text: string, error?: boolean) => void = showToast,
): Promise<boolean> {
  const ref = formatRef(id);
  const copied = await navigator.clipboard.writeText(ref).then(
    () => true,
    () => legacyCopy(ref),
  );
  const { copied: done, copyFailed } = textsNow(TEXTS);
  notify(copied ? done({ ref }) : copyFailed, !copied);
  return copied;
}

/** The clipboard refuses a window that is just losing the focus; the page's own copy command doesn't. */
function legacyCopy(text: string): boolean {
  const focused = document.activeElement;
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  field.style.cssText = 'position: fixed; left: -9999px; opacity: 0';
  document.body.append(field);
  field.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    field.remove();
    if (focused instanceof HTMLElement) focused.focus();
  }
}
