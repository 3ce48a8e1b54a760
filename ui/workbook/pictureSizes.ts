// The writer stretches pictures from one cell to another, and knows no places within a cell. Here each gets its own place and
// size, whatever the columns' widths, and keeps its proportions inside of them.
import { BlobReader, BlobWriter, configure, TextReader, TextWriter, ZipReader, ZipWriter } from '@zip.js/zip.js';
import type { WriteSheet } from 'hucre/xlsx';

const DRAWING = /^xl\/drawings\/drawing(\d+)\.xml$/;
const STRETCHED =
  /<xdr:twoCellAnchor[^>]*>(<xdr:from>.*?<\/xdr:from>)<xdr:to>.*?<\/xdr:to>(.*?)<a:stretch>(.*?<a:ext (cx="\d+" cy="\d+")\/>.*?)<\/xdr:twoCellAnchor>/gs;
const WITHIN_CELL = /<xdr:(col|row)>(\d+)(\.\d+)<\/xdr:\1><xdr:\1Off>0</g;

export async function keepPictureSizes(workbook: Uint8Array, sheets: readonly WriteSheet[]): Promise<Uint8Array> {
  configure({ useWebWorkers: false }); // this code runs in a web worker already
  const withPictures = sheets.filter(({ images = [] }) => images.length > 0);
  const from = new ZipReader(new BlobReader(new Blob([workbook as Uint8Array<ArrayBuffer>])));
  const to = new ZipWriter(new BlobWriter(), { extendedTimestamp: false });
  for (const entry of await from.getEntries()) {
    if (entry.directory) continue;
    const sheet = withPictures[Number(DRAWING.exec(entry.filename)?.[1]) - 1];
    if (sheet) {
      const drawing = await entry.getData(new TextWriter());
      await to.add(entry.filename, new TextReader(placed(drawing, sheet, await marginsOf(sheet))));
    } else await to.add(entry.filename, new BlobReader(await entry.getData(new BlobWriter())));
  }
  return new Uint8Array(await (await to.close()).arrayBuffer());
}

function placed(drawing: string, sheet: WriteSheet, margins: readonly string[]): string {
  let picture = 0;
  return drawing
    .replace(STRETCHED, (_, corner, before, after, size) => {
      const margin = margins[picture++] ?? '';
      return `<xdr:oneCellAnchor>${corner}<xdr:ext ${size}/>${before}${margin}<a:stretch>${after}</xdr:oneCellAnchor>`;
    })
    .replace(WITHIN_CELL, (_, side, cell, part) => {
      const inset = Math.round(Number(part) * (side === 'col' ? widthOf(sheet, cell) : heightOf(sheet, cell)));
      return `<xdr:${side}>${cell}</xdr:${side}><xdr:${side}Off>${inset}<`;
    });
}

// In the units of drawings, of which a pixel has 9525 and a point 12700.
const widthOf = ({ columns }: WriteSheet, column: number) => ((columns?.[column]?.width ?? 8.43) * 7 + 5) * 9525;
const heightOf = ({ rowDefs }: WriteSheet, row: number) => (rowDefs?.get(Number(row))?.height ?? 15) * 12_700;

/** How much of its area each picture leaves free at the sides, or above and below: a cut that is wider than the picture. */
const marginsOf = ({ images = [] }: WriteSheet): Promise<string[]> =>
  Promise.all(
    images.map(async ({ data, width = 0, height = 0 }) => {
      const picture = await createImageBitmap(new Blob([data as Uint8Array<ArrayBuffer>])).catch(() => null); // a broken one
      if (!picture || width * height === 0) return '';
      const flatness = width / height / (picture.width / picture.height);
      const free = (times: number) => -Math.round((Math.max(1, times) - 1) * 50_000);
      const [side, edge] = [free(flatness), free(1 / flatness)];
      return `<a:srcRect l="${side}" t="${edge}" r="${side}" b="${edge}"/>`;
    }),
  );
