import { PDFDocument } from '@cantoo/pdf-lib';
import { expect, test } from 'vitest';
import { joinPdfs } from './joinPdfs.ts';

async function pdf(title: string, ...widths: number[]): Promise<Buffer> {
  const made = await PDFDocument.create();
  made.setTitle(title);
  for (const width of widths) made.addPage([width, 100]);
  return Buffer.from(await made.save());
}

test('all pages follow each other under the title of the first piece', async () => {
  const pieces = [await pdf('Kaynak logu', 10, 20), await pdf('2', 30), await pdf('3', 40, 50)];
  const joined = await PDFDocument.load(await joinPdfs(pieces));
  expect(joined.getPages().map((page) => page.getWidth())).toEqual([10, 20, 30, 40, 50]);
  expect(joined.getTitle()).toBe('Kaynak logu');
});
