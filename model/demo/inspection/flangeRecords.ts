// A flange joint of the example: the flange and the gasket as they were received, and a flange in service with a scratch.
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { emptyNcr } from '#model/inspection/record/ncr.ts';
import { DEMO_PERSON_B } from '../firm.ts';
import { chk, defects, GEN, good, without } from './checkEntries.ts';
import type { Received } from './received.ts';

/**
 * A flange that passes. Measured values are strings with a decimal comma, as an inspector would
 * type them: thickness 37,4 against a nominal 36,6, and bolt circle 269,6 against 269,9. Checks
 * that were not made are entered through `without` rather than left out, and the test expects 0 as
 * the open count. `heats.a` ties the flange to the welds that name the same heat.
 */
export const receivedFlange = ({ day, heats }: Received): Partial<InspectionRecord> => ({
  id: 'mi_demo_flange',
  date: day(-9),
  family: 'flange',
  standardId: 'b16.5',
  context: { nps: '6', cls: '300', facing: 'RF', type: 'WN' },
  item: {
    description: 'WN RF flanş 6" Class 300 Sch 40',
    tag: 'FL-104',
    material: 'ASTM A105N',
    heatNo: heats.a,
    mtcNo: 'MTC-24-8812',
    mtcType: '3.1',
    supplier: 'Örnek Flanş San.',
    poNo: 'PO-2026-117',
    qty: '12',
    qtyAccepted: '12',
  },
  checks: [
    defects('face.shallow', { radial: '2,5', loc: 'saat 3' }, { radial: '1,2', loc: 'saat 8' }),
    chk('face.finish', { ra: '5' }),
    chk('face.serration', { gpi: '50' }),
    ...good('face.protrusion'),
    chk('dim.thk', { measured: '37,4', nominal: '36,6' }),
    chk('dim.rfod', { measured: '216,3', nominal: '216' }),
    chk('dim.bc', { measured: '269,6', nominal: '269,9' }),
    ...without('face.deep face.spacing dim.rfh dim.holes dim.conc dim.perp dim.wnod dim.wnid dim.hub'),
    ...GEN,
  ],
  note: 'Yüzeyde iki sığ çizik; Tablo 3 sınırları içinde.',
});

/**
 * Belongs to the flange above: the same day, order number, size and class, so keep those in step.
 * It names no heat, which is why `heats` is not taken from the argument.
 */
export const receivedGasket = ({ day }: Received): Partial<InspectionRecord> => ({
  id: 'mi_demo_gasket',
  date: day(-9),
  family: 'gasket',
  standardId: 'b16.20',
  context: { gtype: 'SW', flange: 'B16.5', nps: '6', cls: '300', metal: '316L', filler: 'FG' },
  item: {
    description: 'Spiral sargılı conta 6" Cl.300, 316L / grafit, iç halkalı',
    tag: 'GK-06-300',
    material: '316L / FG / CS',
    heatNo: '',
    mtcNo: 'CoC-5521',
    mtcType: '2.1',
    supplier: 'Örnek Conta Ltd.',
    poNo: 'PO-2026-117',
    qty: '24',
    qtyAccepted: '24',
  },
  checks: [
    chk('sw.thk', { measured: '4,5' }),
    chk('sw.inner', { has: 'yes' }),
    chk('sw.crthk', { measured: '3,1' }),
    ...good('sw.color sw.mark sw.build sw.visual'),
    ...without('sw.od sw.id sw.crod sw.irid sw.irthk'),
    ...GEN,
  ],
});

/**
 * Fails on `pcc.defect` alone. That check holds two defects, and the report is about the second: 7
 * / 12 gives the 0,58 in its description, while the first has only 2 / 12 ≈ 0,17. The description
 * is plain text, so it must be edited along with the values. No accepted quantity is given. The
 * report number takes the year of today, though the inspection lies four days back, and the due
 * day is three days ahead, so the report is still open whenever the demo is built.
 */
export const flangeInService = ({ day, year }: Received): Partial<InspectionRecord> => ({
  id: 'mi_demo_service',
  date: day(-4),
  family: 'flangeService',
  standardId: 'pcc-1',
  context: { gasket: 'soft', facing: 'RF', w: '12' },
  item: {
    description: 'Eşanjör E-104 giriş nozulu flanşı 8" Cl.300',
    tag: 'E-104-N1',
    material: 'ASTM A105',
    heatNo: '',
    mtcNo: '',
    mtcType: '',
    supplier: '',
    poNo: '',
    qty: '1',
  },
  checks: [
    defects(
      'pcc.defect',
      { kind: 'single', depth: '0,4', rd: '2', loc: 'saat 2' },
      { kind: 'scratch', depth: '0,3', rd: '7', loc: 'saat 9, radyal çizik' },
    ),
    chk('pcc.t1', { v: '0,12' }),
    chk('pcc.t2', { v: '0,08' }),
    ...good('pcc.dress'),
    ...without('pcc.pp'),
    ...good('gen.visual gen.bolting'),
  ],
  note: 'Saat 9 yönünde oturma yüzeyini radyal geçen çizik.',
  ncrNo: `NCR-${year}-014`,
  ncr: emptyNcr({
    description: 'Conta oturma yüzeyinde rd/w = 0,58 radyal çizik (0,3 mm) — Tablo D-3-1M sınırı 0,13 mm.',
    action: 'Yüzey yeniden işlenecek; işleme sonrası Ra ve düzlemsellik tekrar ölçülecek.',
    disposition: 'repair',
    responsible: DEMO_PERSON_B,
    due: day(3),
  }),
});
