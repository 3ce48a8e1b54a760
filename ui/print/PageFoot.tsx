import { texts, useTexts } from '#ui/text/texts.ts';

const TEXTS = texts({ page: { tr: 'Sayfa', en: 'Page' } });

/** At the foot of each page of a form: what it belongs to, should it come loose, and which page it is. */
export function PageFoot({ of }: { of: string }) {
  const { page } = useTexts(TEXTS);
  return <style>{footRule(of, page)}</style>;
}

/** Close below the form: printers don't reach the paper's edge. */
const BELOW = 'padding-top: 1.2mm; vertical-align: top';

export const footRule = (of: string, page: string): string => `@page {
  margin: 10mm;
  font: 7pt "Inter Variable", Arial, sans-serif;
  @bottom-left { content: "${escaped(of)}"; ${BELOW} }
  @bottom-right { content: "${page} " counter(page) " / " counter(pages); white-space: nowrap; ${BELOW} }
}`;

/** Within the quotes of a style sheet: what would end them, or the sheet itself, is written by its code. */
const escaped = (text: string) => text.replace(/["<\\\n\r\f]/g, (sign) => `\\${sign.charCodeAt(0).toString(16)} `);
