// The paper behind each certificate of the example: one page that nobody takes for a real one.
import { pdfFile } from '#model/pdf.ts';

/** The page has only the fonts that every reader brings along, without letters of their own: ASCII stands for all others. */
// biome-ignore format: read in pairs
export const TR_ASCII: Readonly<Record<string, string>> = {
  ç: 'c', ğ: 'g', ı: 'i', ö: 'o', ş: 's', ü: 'u',
  Ç: 'C', Ğ: 'G', İ: 'I', Ö: 'O', Ş: 'S', Ü: 'U',
  '–': '-', '—': '-', '×': 'x', '°': ' deg', '″': '"', '’': "'",
};

/** What stands between the parentheses of a PDF's string. */
export const pdfText = (text: string): string =>
  Array.from(text, (letter) => TR_ASCII[letter] ?? (letter < '\x80' ? letter : '?'))
    .join('')
    .replace(/[\\()]/g, '\\$&');

export interface SamplePage {
  title: string;
  lines: readonly string[];
  footer?: string;
}

const NOT_REAL = 'Bu belge Trivane demo veri setinin parcasidir; gercek bir sertifika degildir.';
const FONTS = '<< /Font << /F1 4 0 R /F2 5 0 R >> >>';

export function samplePdf({ title, lines, footer = NOT_REAL }: SamplePage): Uint8Array<ArrayBuffer> {
  const text = (font: string, x: number, y: number, shown: string) =>
    `BT /${font} Tf ${x} ${y} Td (${pdfText(shown)}) Tj ET`;
  const content = [
    'q 0.85 0.85 0.85 rg BT /F2 96 Tf 0.7071 0.7071 -0.7071 0.7071 150 260 Tm (ORNEK) Tj ET Q',
    'q 0.88 0.88 0.88 rg BT /F2 40 Tf 0.7071 0.7071 -0.7071 0.7071 250 230 Tm (SAMPLE - DEMO) Tj ET Q',
    '0.2 0.2 0.2 RG 1 w 40 40 515 762 re S',
    text('F2 18', 60, 770, title),
    '0.5 w 60 758 m 535 758 l S',
    ...lines.map((line, at) => text('F1 11', 60, 730 - 18 * at, line)),
    text('F1 9', 60, 60, footer),
  ].join('\n');
  const font = (name: string) => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  return pdfFile([
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources ${FONTS} /Contents 6 0 R >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
  ]);
}
