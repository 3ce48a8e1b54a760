/** The pages of all the files, one after the other. Title and settings for viewers are those of the first. */
export async function joinPdfs(pdfs: readonly Buffer[]): Promise<Buffer> {
  const [first = Buffer.alloc(0), ...rest] = pdfs;
  if (rest.length === 0) return first;
  const { PDFDocument } = await import('@cantoo/pdf-lib');
  const read = (pdf: Buffer) => PDFDocument.load(pdf, { updateMetadata: false });
  const joined = await read(first);
  for (const pdf of rest) {
    const next = await read(pdf);
    for (const page of await joined.copyPages(next, next.getPageIndices())) joined.addPage(page);
  }
  return Buffer.from(await joined.save());
}
