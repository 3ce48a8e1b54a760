// What the example's pipework received besides: three samples of a lot of pipes, one of them too thin, a valve's casting,
// and a certificate of the wrong type.
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { emptyNcr } from '#model/inspection/record/ncr.ts';
import { nextLotId } from '#model/inspection/record/numbers.ts';
import { DEMO_PERSON, DEMO_PERSON_B } from '../firm.ts';
import { chk, GEN, good, without } from './checkEntries.ts';
import type { Received } from './received.ts';

/**
 * One pipe of the lot; the samples differ only in their number and wall. `nextLotId` gets an empty
 * list on purpose of the result: each call returns the same first id, and that is what joins the
 * three records into one lot. The tag puts a fixed 0 before the sample, so it suits single digits:
 * 3 gives BR-06-03.
 */
const pipeSample = ({ day, heats }: Received, sample: number, wall: string): Partial<InspectionRecord> => ({
  id: `mi_demo_pipe${sample}`,
  date: day(-7),
  family: 'pipe',
  standardId: 'api5l',
  context: { ptype: 'SMLS', weld: 'none', d: '168,3', t: '7,11', psl: '2', sour: 'no' },
  item: {
    description: 'Dikişsiz boru 6" Sch 40, 12 m',
    tag: `BR-06-0${sample}`,
    material: 'API 5L X52 PSL 2',
    heatNo: heats.b,
    mtcNo: 'MTC-PIPE-3301',
    mtcType: '3.1',
    supplier: 'Örnek Boru A.Ş.',
    poNo: 'PO-2026-121',
    qty: '40',
  },
  lot: { id: nextLotId([], day(0)), size: '40', sample },
  checks: [
    chk('pipe.od', { measured: '168,9', loc: 'body' }),
    chk('pipe.oor', { dmax: '169,2', dmin: '168,1', loc: 'body' }),
    chk('pipe.wall', { measured: wall }),
    ...good('pipe.arcburn'),
    chk('pipe.lam', { len: '0' }),
    ...good('pipe.dent pipe.flat pipe.hardspot pipe.other'),
    ...without('pipe.straight pipe.square pipe.bevel'),
    ...GEN,
  ],
});

/**
 * The limit is 7,11 less 12,5 %, or 6,22 mm. Samples 1 and 2, at 7,05 and 6,98, lie above it;
 * sample 3, at 6,10, lies below and fails on `pipe.wall`. Its report is added over the common
 * sample and is already closed, so nothing about it remains to be done.
 */
export const pipeLot = (received: Received): Partial<InspectionRecord>[] => [
  pipeSample(received, 1, '7,05'),
  pipeSample(received, 2, '6,98'),
  {
    ...pipeSample(received, 3, '6,10'),
    note: 'Numune 3: et kalınlığı eksi toleransın altında.',
    ncrNo: `NCR-${received.year}-011`,
    ncr: emptyNcr({
      status: 'closed',
      description: 'BR-06-03 et kalınlığı 6,10 mm < 7,11 − %12,5 (6,22 mm).',
      action: 'Boru tedarikçiye iade edildi; partinin kalanı %100 UT et kalınlığı ölçümüyle kabul edildi.',
      disposition: 'return',
      responsible: DEMO_PERSON,
      due: received.day(-3),
      closedAt: received.day(-2),
      closedBy: DEMO_PERSON,
    }),
  },
];

/**
 * Each numeral becomes the end of a check id, from `sp55.I` to `sp55.XII`, so the spelling must
 * match the standard's ids.
 */
const DISCONTINUITIES = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI', 'XII'];

/**
 * Types III and VI were seen and found acceptable ('acc'), the other ten were not seen, and the
 * casting passes. No `context` is given here, unlike in the other records.
 */
export const valveCasting = ({ day, heats }: Received): Partial<InspectionRecord> => ({
  id: 'mi_demo_casting',
  date: day(-2),
  family: 'casting',
  standardId: 'mss-sp55',
  item: {
    description: 'Sürgülü vana gövdesi 8" Cl.300 (döküm)',
    tag: 'V-208',
    material: 'ASTM A216 WCB',
    heatNo: heats.c,
    mtcNo: 'MTC-V-7781',
    mtcType: '3.1',
    supplier: 'Örnek Vana San.',
    poNo: 'PO-2026-130',
    qty: '2',
    qtyAccepted: '2',
  },
  checks: [
    ...DISCONTINUITIES.map((type) => chk(`sp55.${type}`, { obs: type === 'III' || type === 'VI' ? 'acc' : 'none' })),
    ...good('sp55.area sp55.cond'),
    ...GEN,
  ],
});

/**
 * The order asks for 3.1 and a 2.2 came, so `doc.type` fails while the rest is good. The received
 * type stands both in `item.mtcType` and in the check; keep them equal. Only `gen.po` is taken
 * from the general checks, so `GEN` is not spread. The report sets no status and relies on the one
 * that `emptyNcr` gives, which the test expects to read as open.
 */
export const wrongCertificate = ({ day, year, heats }: Received): Partial<InspectionRecord> => ({
  id: 'mi_demo_doc',
  date: day(-1),
  family: 'document',
  standardId: 'en10204',
  context: { required: '3.1' },
  item: {
    description: 'Dirsek 90° LR 6" Sch 40 sertifikası',
    tag: 'EL-06',
    material: 'ASTM A234 WPB',
    heatNo: heats.c,
    mtcNo: 'TR-2291',
    mtcType: '2.2',
    supplier: 'Örnek Fitting Ltd.',
    poNo: 'PO-2026-121',
    qty: '30',
  },
  checks: [chk('doc.type', { received: '2.2' }), ...good('doc.validated doc.results doc.trace gen.po')],
  ncrNo: `NCR-${year}-015`,
  ncr: emptyNcr({
    description: 'Siparişte EN 10204 3.1 istendi, tedarikçi 2.2 test raporu gönderdi.',
    action: 'Tedarikçiden 3.1 belge istendi; gelene kadar malzeme karantinada.',
    responsible: DEMO_PERSON_B,
    due: day(5),
  }),
});
