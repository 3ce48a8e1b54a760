// The small pictures of the ready-made joints, drawn once and kept until the page is loaded again.
import type { Language } from '#model/language.ts';
import { buildBuiltinTemplate } from '#model/templates/builtin/catalogue.ts';
import { renderViewSvg } from '#ui/drawing/picture/renderSvg.ts';
import { focusRegion } from './focusRegion.ts';

/** Weld symbols have words, so each language has its own. */
const thumbs = { tr: new Map<string, string | null>(), en: new Map<string, string | null>() };

/** Undefined as long as it was not drawn. */
export const cachedBuiltinThumb = (id: string, language: Language): string | null | undefined =>
  thumbs[language].get(id);

/**
 * The template as an address of a picture; null when it can't be drawn. It takes up to a tenth of a second the first
 * time.
 */
export function builtinThumb(id: string, language: Language): string | null {
  const known = cachedBuiltinThumb(id, language);
  if (known !== undefined) return known;
  const drawn = draw(id, language);
  thumbs[language].set(id, drawn);
  return drawn;
}

function draw(id: string, language: Language): string | null {
  try {
    const doc = buildBuiltinTemplate(id, language);
    doc.objects = doc.objects.filter(({ type }) => type !== 'text');
    const picture = renderViewSvg(doc, 2, false, focusRegion(doc));
    return picture && `data:image/svg+xml;charset=utf-8,${encodeURIComponent(picture.svg)}`;
  } catch {
    return null; // the card shows its placeholder
  }
}
