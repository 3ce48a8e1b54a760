// Long documents are printed by a browser of their own: the window would stand still for as long as it prints.
import { api } from '#bridge/api.ts';
import type { SavedExport } from '#bridge/exports.ts';
import { showProgress } from './longWork.ts';
import type { FormFile } from './print.ts';

interface Apart {
  /** The rule for the paper. */
  rule: string;
  /** The number of its pages, where that is known before. */
  count?: number;
}

/** Hands over the markup of one piece, and its number of pages. False once the user has ended the print. */
type Send = (place: number, html: string, pages?: number) => Promise<boolean>;

/** Asks where to save the document, and shows how far it is. Null when the user cancelled or ended it. */
export async function printApart(
  file: FormFile,
  { rule, ...pages }: Apart,
  sendAll: (send: Send) => Promise<unknown>,
): Promise<SavedExport | null> {
  const print = await api.longPrint.begin({ ...file, document: emptyDocument(file.defaultName, rule) });
  if (print === null) return null;
  let isEnded = false;
  const breakOff = () => {
    isEnded = true;
    api.longPrint.end({ print, save: false }).catch(() => {}); // it has ended by itself
  };
  const progress = showProgress({ unit: 'pages', ...pages, end: breakOff });
  try {
    await sendAll(async (place, html, sent = 0) => {
      if (isEnded) return false;
      await api.longPrint.piece({ print, place, html });
      progress.add(sent);
      return true;
    });
    return isEnded ? null : await api.longPrint.end({ print, save: true });
  } catch (cause) {
    if (isEnded) return null;
    breakOff();
    throw cause;
  } finally {
    progress.over();
  }
}

/** With the styles that the application has loaded. On a screen it would be laid out once more than it needs to be. */
export function emptyDocument(title: string, rule: string): string {
  const { lang } = document.documentElement;
  const page = document.implementation.createHTMLDocument(title.replace(/\.pdf$/i, ''));
  page.documentElement.lang = lang;
  page.head.append(
    ...Array.from(document.head.querySelectorAll('link[rel="stylesheet"], style'), (style) => style.cloneNode(true)),
    Object.assign(page.createElement('style'), { textContent: `${rule} @media screen { body { display: none } }` }),
  );
  return `<!doctype html>${page.documentElement.outerHTML}`;
}
