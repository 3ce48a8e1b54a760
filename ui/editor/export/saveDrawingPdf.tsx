// Prints a drawing's sheet into a PDF file of exactly its size.
import { api } from '#bridge/api.ts';
import { safeFileName } from '#model/fileName.ts';
import { told } from '#ui/feedback/told.ts';
import { printSheet } from '#ui/print/print.ts';
import { t } from '#ui/text/lookup.ts';
import type { DrawingContent } from './drawingContent.ts';
import { PageSvg } from './PageSvg.tsx';
import { type Orientation, type PageLayout, type Paper, scaleLabel } from './paper.ts';
import type { TitleBlockInfo } from './TitleBlock.tsx';

export interface DrawingSheet {
  layout: PageLayout;
  content: DrawingContent;
  info: TitleBlockInfo;
  paper: Paper;
  orientation: Orientation;
}

/** Asks for the file, and tells how it ended. */
export async function saveDrawingPdf({ paper, orientation, ...page }: DrawingSheet): Promise<void> {
  const { pageW, pageH, scale } = page.layout;
  const sheet = (
    <>
      <style>{`@page{size:${pageW}mm ${pageH}mm;margin:0}.dpdf-page{display:block}`}</style>
      <PageSvg {...page} />
    </>
  );
  const name = safeFileName(`${page.info.title}-${scaleLabel(scale).replace(':', '-')}-${paper}`);
  const file = { defaultName: `${name}.pdf`, landscape: orientation === 'landscape', pageSize: paper, cssPage: true };
  await told(() => printSheet(sheet, () => api.printPdf(file)), t('export.saved'), t('export.failed'));
}
