// The certificates of the example's welders: one that is confirmed in time, one that is due, one that has lapsed …
import { addMonths, minDay } from '#model/days.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import type { ContinuityEntry } from '#model/qualification/continuity.ts';
import { dayAdd, dayRel, demoId, monthRel } from '../calendar.ts';
import { DEMO_BODY, DEMO_MAIN_PROJECT, DEMO_PERSON, type WelderKey } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';

/**
 * Spread into every certificate below. `as const` keeps 'b' a literal type instead of widening it
 * to string.
 */
const ISSUED = { examiner: DEMO_PERSON, body: DEMO_BODY, revalidation: 'b' } as const;
const PLATE = { product: 'P', weld: 'BW' } as const;
/**
 * One test piece for both standards: ISO_PIPE and ASME_PIPE take their dimensions and WPS from
 * here.
 */
const PIPE = { product: 'T', weld: 'BW', thickness: 11, diameter: 168.3, wps: DEMO_WPS.pipeV.wps } as const;

/** A pipe whose root is welded by TIG and the rest with stick electrodes has a certificate for each. */
const ISO_PIPE = {
  ...ISSUED,
  ...PIPE,
  standard: 'ISO9606-1',
  position: 'H-L045',
  materialGroup: '1.1',
  fillerGroup: 'FM1',
  supplementaryFillet: true,
  backing: 'ss nb',
} as const;
/**
 * Names no fillerType, unlike BY_ELECTRODE; the first certificate of A adds its own.
 */
const BY_TIG = {
  process: '141',
  filler: 'ISO 636-A W 42 5 W3Si1 / ISO 2560-A E 42 4 B 42',
  shieldingGas: 'ISO 14175-I1 (Ar)',
};
const BY_ELECTRODE = { process: '111', fillerType: 'B', filler: 'ISO 2560-A E 42 4 B 42' };

/**
 * Has no fillerGroup, because the two certificates made from it differ there: '6' for GTAW and '4'
 * for SMAW.
 */
const ASME_PIPE = {
  ...ISSUED,
  ...PIPE,
  standard: 'ASME-IX',
  position: '6G',
  materialGroup: 'P-No.1',
  progression: 'up',
  tests: 'VT, 4 yan eğme (QW-462.2)',
} as const;

/**
 * The part of an entry that depends on the case. `logged` adds the id and the person who signs.
 */
type Use = Pick<ContinuityEntry, 'date' | 'kind' | 'project' | 'evidence'>;

/** The entries of a certificate's list, by its key and the number of the first one. */
const logged = (key: string, first: number, uses: readonly Use[]): ContinuityEntry[] =>
  uses.map(({ date, kind, ...where }, at) => ({
    id: demoId(`c-${key}`, first + at),
    date,
    kind,
    by: DEMO_PERSON,
    ...where,
  }));

/**
 * Half a year after the last day of a short month lies before the end of a longer one: who confirms on the same day of
 * every sixth month would be late there.
 */
function confirmed(testDate: string, days: readonly string[], project?: string): Use[] {
  // Carries the previous confirmation from one step to the next, beginning with the test. The days
  // must therefore be given from the earliest to the latest.
  let last = testDate;
  return days.map((day) => {
    // The earlier of the wanted day and the last possible one. After a confirmation on 28 February
    // the limit is 28 August, so a wanted 31 August becomes the 28th, and the next half year is
    // counted from there.
    last = minDay(day, addMonths(last, 6)) ?? day;
    // Without a project the key is left out, as for welder C.
    return { date: last, kind: 'confirm', ...(project && { project }) };
  });
}

/** Without their papers. */
export function demoCertificates(now: Date): Record<WelderKey, QualificationRecord[]> {
  // Months back from `now`, with an optional shift in days: on 15 March 2026, month(-6, 12) is 27
  // September 2025.
  const month = (months: number, days?: number) => monthRel(now, months, days);
  const day = (days: number) => dayRel(now, days);
  const project = DEMO_MAIN_PROJECT;

  // Test, first and second confirmation lie 14, 8 and 2 months back, six months apart, so the next
  // one is due in four months.
  const testA = month(-14);
  // Both certificates of A are confirmed on the same days; `logged` makes separate entries for
  // each from this one list.
  const confirmedA = confirmed(testA, [month(-8), month(-2)], project);
  const A = { ...ISO_PIPE, testDate: testA, issueDate: dayAdd(testA, 7), tests: 'VT, RT, eğme (4)' };

  // A test ten months ago, kept up by use instead of confirmation. The gaps are about five months
  // each, below the six that the validity allows, and the last use six days ago starts a new half
  // year.
  const OV = { ...ASME_PIPE, testDate: month(-10) };
  const usedByOV: Use[] = [
    { date: month(-5), kind: 'use', project, evidence: 'P-1001 kaynak W-003' },
    { date: day(-6), kind: 'use', project, evidence: 'P-1002 kaynak W-018' },
  ];

  // Confirmed 20, 14 and 8 months ago and not since, so the certificate ran out two months ago.
  // The planned exam of C and the expired alert rest on this.
  const testC = month(-26);
  // Three months and ten days old. The first confirmation is still almost three months away, which
  // is why the list may be empty.
  const E = { ...ISO_PIPE, testDate: month(-3, -10), tests: 'VT, RT', continuity: [] };

  // Record<WelderKey, …> makes the compiler ask for a list for every welder. The first certificate
  // in a list is the one whose test date buildDemoWelders uses for cards and exams. B was tested
  // six months ago less twelve days and has no entries, so a confirmation is due in twelve days. D
  // was tested four months ago and last welded 20 days ago.
  return {
    A: [
      {
        ...A,
        ...BY_TIG,
        id: demoId('q', 'a1'),
        certNo: 'ISO-9606-ÖM-0101',
        fillerType: 'S / B',
        continuity: logged('a1', 1, confirmedA),
      },
      {
        ...A,
        ...BY_ELECTRODE,
        id: demoId('q', 'a2'),
        certNo: 'ISO-9606-ÖM-0102',
        continuity: logged('a2', 0, confirmedA),
      },
    ],
    OV: [
      {
        ...OV,
        id: demoId('q', 'ov1'),
        certNo: 'WPQ-ÖM-0201',
        process: 'GTAW',
        fillerGroup: '6',
        filler: 'ER70S-2',
        shieldingGas: 'Ar 99,99 %',
        layers: 2,
        continuity: logged('ov1', 1, usedByOV),
      },
      {
        ...OV,
        id: demoId('q', 'ov2'),
        certNo: 'WPQ-ÖM-0202',
        process: 'SMAW',
        fillerGroup: '4',
        filler: 'E7018',
        layers: 3,
        continuity: logged('ov2', 0, usedByOV),
      },
    ],
    B: [
      {
        ...ISSUED,
        ...PLATE,
        id: demoId('q', 'b1'),
        standard: 'ISO9606-1',
        certNo: 'ISO-9606-ÖM-0301',
        testDate: month(-6, 12),
        wps: DEMO_WPS.singleV.wps,
        process: '135',
        position: 'PF',
        materialGroup: '1.2',
        fillerGroup: 'FM1',
        fillerType: 'S',
        filler: 'ISO 14341-A G 42 4 M21 3Si1',
        shieldingGas: 'ISO 14175-M21 (Ar + %18 CO2)',
        transfer: 'Kısa devre / sprey',
        thickness: 10,
        supplementaryFillet: true,
        backing: 'ss nb',
        tests: 'VT, RT, eğme (4)',
        continuity: [],
      },
    ],
    C: [
      {
        ...ISSUED,
        ...PLATE,
        id: demoId('q', 'c1'),
        standard: 'ISO9606-1',
        certNo: 'ISO-9606-ÖM-0401',
        testDate: testC,
        wps: DEMO_WPS.doubleV.wps,
        process: '111',
        position: 'PF',
        materialGroup: '1.2',
        fillerGroup: 'FM1',
        fillerType: 'B',
        filler: 'ISO 2560-A E 42 4 B 42 H5',
        thickness: 20,
        backing: 'bs',
        tests: 'VT, RT',
        continuity: logged('c1', 1, confirmed(testC, [month(-20), month(-14), month(-8)])),
      },
    ],
    D: [
      {
        ...ISSUED,
        ...PLATE,
        id: demoId('q', 'd1'),
        standard: 'AWS-D1.1',
        certNo: 'WPQR-ÖM-0501',
        testDate: month(-4),
        wps: DEMO_WPS.branch.wps,
        process: 'FCAW',
        position: '3G',
        materialGroup: 'Grup II',
        fillerGroup: '6',
        filler: 'E71T-1C',
        shieldingGas: '%100 CO2',
        thickness: 25,
        progression: 'up',
        tests: 'VT, 2 yan eğme',
        continuity: logged('d1', 1, [{ date: day(-20), kind: 'use', project, evidence: 'Tank T-01 çatı dikişleri' }]),
      },
    ],
    E: [
      { ...E, ...BY_TIG, id: demoId('q', 'e1'), certNo: 'ISO-9606-ÖM-0601' },
      { ...E, ...BY_ELECTRODE, id: demoId('q', 'e2'), certNo: 'ISO-9606-ÖM-0602' },
    ],
  };
}
