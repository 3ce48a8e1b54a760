// The writer stretches pictures from cell to cell. A picture has its own size, whatever the columns' widths.
import { BlobReader, BlobWriter, configure, TextReader, TextWriter, ZipReader, ZipWriter } from '@zip.js/zip.js';

const DRAWING = /^xl\/drawings\/drawing\d+\.xml$/;
const STRETCHED =
  /<xdr:twoCellAnchor[^>]*>(<xdr:from>.*?<\/xdr:from>)<xdr:to>.*?<\/xdr:to>(.*?<a:ext (cx="\d+" cy="\d+")\/>.*?)<\/xdr:twoCellAnchor>/gs;

export async function keepPictureSizes(workbook: Uint8Array): Promise<Uint8Array> {
  configure({ useWebWorkers: false }); // this runs in one
  const from = new ZipReader(new BlobReader(new Blob([workbook as Uint8Array<ArrayBuffer>])));
  const to = new ZipWriter(new BlobWriter(), { extendedTimestamp: false });
  for (const entry of await from.getEntries()) {
    if (entry.directory) continue;
    if (DRAWING.test(entry.filename)) {
      const text = await entry.getData(new TextWriter());
      const sized = text.replace(STRETCHED, '<xdr:oneCellAnchor>$1<xdr:ext $3/>$2</xdr:oneCellAnchor>');
      await to.add(entry.filename, new TextReader(sized));
    } else await to.add(entry.filename, new BlobReader(await entry.getData(new BlobWriter())));
  }
  return new Uint8Array(await (await to.close()).arrayBuffer());
}
