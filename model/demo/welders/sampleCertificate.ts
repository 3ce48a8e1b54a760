/*
 * Turns a certificate into a one-page sample PDF and links the two. The facts are laid out as
 * lines of text and handed to samplePdf, and the resulting bytes give the size noted in the
 * attachment. Record and paper share one `ref`, by which the paper is found again.
 */
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { stampOf } from '../calendar.ts';
import type { DemoDataset } from '../dataset.ts';
import { DEMO_COMPANY } from '../firm.ts';
import { samplePdf } from './samplePdf.ts';

export type StoredFile = DemoDataset['attachments'][number];

/** The certificate with its paper attached, and the paper itself. */
export function withPaper(certificate: QualificationRecord, welder: string): [QualificationRecord, StoredFile] {
  const { id, certNo, testDate } = certificate;
  const name = `${certNo} - Sertifika (ORNEK).pdf`;
  // The paper's folder comes from the certificate's id: demo-q-b1 becomes welders/demo-att-q-b1/.
  // The file name keeps the letters of the number, such as Ö; only the text on the page is reduced
  // to ASCII.
  const ref = `welders/${id.replace('demo-', 'demo-att-')}/${name}`;
  const title = `Kaynakci Yeterlilik Sertifikasi - ${certNo}`;
  // The bytes must exist before the attachment, which states their length.
  const bytes = samplePdf({ title, lines: linesOf(certificate, welder) });
  const attachment = { ref, name, size: bytes.length, addedAt: stampOf(testDate, 15) };
  return [
    { ...certificate, attachment },
    { ref, bytes },
  ];
}

/**
 * Each inner list is one line on the paper, its parts three spaces apart: "Urun / kaynak: Boru BW
 * t = 11 mm   D = 168.3 mm". A plate has no diameter, and that part is then left out.
 */
function linesOf(certificate: QualificationRecord, welder: string): string[] {
  const { standard, process, position, product, weld, thickness, diameter } = certificate;
  // A dash stands where the certificate says nothing, so that no line reads "undefined".
  const { filler = '-', shieldingGas = '-', wps = '-', testDate, examiner, body = '-' } = certificate;
  const facts: string[][] = [
    [`Kaynakci: ${welder}`],
    [`Standart: ${standard}`, `Proses: ${process}`, `Pozisyon: ${position}`],
    [
      `Urun / kaynak: ${product === 'T' ? 'Boru' : 'Levha'} ${weld}`,
      `t = ${thickness ?? '-'} mm`,
      ...(diameter ? [`D = ${diameter} mm`] : []),
    ],
    [`Dolgu: ${filler}`, `Gaz: ${shieldingGas}`],
    [`WPS: ${wps}`, `Test tarihi: ${testDate}`],
    [`Sinav yetkilisi: ${examiner}`, `Kurulus: ${body}`],
    [`Firma: ${DEMO_COMPANY}`],
  ];
  return facts.map((line) => line.join('   '));
}
