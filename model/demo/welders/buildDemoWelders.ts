// The example's welders, each in a situation of its own, with a paper for every certificate.
import type { ExamPlanEntry } from '#model/qualification/exam.ts';
import { formatCardNo } from '#model/qualification/register/cardNumbers.ts';
import type { EmploymentEntry, FormerCard, WelderRecord } from '#model/qualification/welder.ts';
import type { WeldersFile } from '#model/qualification/weldersFile.ts';
import { dayAdd, dayRel, demoId, monthRel } from '../calendar.ts';
import { DEMO_COMPANY, DEMO_PERSON, WELDER, type WelderKey } from '../firm.ts';
import { DEMO_WPS } from '../procedures.ts';
import { demoCertificates } from './certificates.ts';
import { initialsAvatar } from './initialsAvatar.ts';
import { type StoredFile, withPaper } from './sampleCertificate.ts';

/**
 * What differs from one welder to the next. Ids, card numbers, the portrait and the certificates
 * are derived from it at the end of buildDemoWelders.
 */
interface Person {
  /**
   * Leads to the certificates and the stamp, and is part of the record's id.
   */
  key: WelderKey;
  name: string;
  /** The hue of the portrait. */
  hue: number;
  /** The year in the card's number. */
  cardYear?: number;
  cardIssued: string;
  cardHistory?: FormerCard[];
  employment: EmploymentEntry[];
  /**
   * Where an exam names a qualificationId, it repeats the demoId of a certificate in
   * certificates.ts, such as 'a1' or 'c1'; the two have to change together.
   */
  exams?: ExamPlanEntry[];
}

const EXAM = { place: 'Örnek atölye', examiner: DEMO_PERSON };
const joined = (date: string): EmploymentEntry[] => [{ date, kind: 'in' }];

/**
 * Every date is counted from `now`, so the situations stay the same on whatever day the example is
 * built. The certificates come first, because exam and card dates are taken from their test dates.
 */
export function buildDemoWelders(now: Date): { file: WeldersFile; attachments: StoredFile[] } {
  const year = now.getFullYear();
  const month = (months: number, days?: number) => monthRel(now, months, days);
  const certificates = demoCertificates(now);
  // The first certificate of a welder counts; those of A share one test date anyway.
  const testDateOf = (key: WelderKey) => certificates[key][0]?.testDate ?? '';

  // The order matters: place plus one is the number in idNo and cardNo. Somebody inserted in the
  // middle would shift the numbers of all who follow, so new people belong at the end.
  const people: Person[] = [
    {
      key: 'A',
      name: 'Kaynakçı A',
      hue: 205,
      cardIssued: month(-13),
      employment: joined(month(-15)),
      exams: [
        {
          id: demoId('e', 'a1'),
          date: testDateOf('A'),
          standard: 'ISO9606-1',
          status: 'passed',
          process: '141/111',
          position: 'H-L045',
          wps: DEMO_WPS.pipeV.wps,
          testPiece: 'T BW D168,3 t11',
          qualificationId: demoId('q', 'a1'),
          ...EXAM,
        },
      ],
    },
    {
      key: 'OV',
      name: DEMO_PERSON,
      hue: 150,
      cardIssued: month(-9),
      employment: joined(month(-11)),
    },
    {
      key: 'B',
      name: 'Kaynakçı B',
      hue: 30,
      cardIssued: dayAdd(testDateOf('B'), 10),
      employment: joined(month(-7)),
    },
    {
      key: 'C',
      name: 'Kaynakçı C',
      hue: 0,
      cardYear: year - 2,
      cardIssued: dayAdd(testDateOf('C'), 14),
      employment: joined(month(-27)),
      exams: [
        {
          id: demoId('e', 'c1'),
          date: dayRel(now, 21),
          standard: 'ISO9606-1',
          status: 'planned',
          process: '111',
          position: 'PF',
          wps: DEMO_WPS.doubleV.wps,
          testPiece: 'P BW t20',
          retest: true,
          qualificationId: demoId('q', 'c1'),
          notes: 'Süresi dolan sertifikanın yeniden sınavı',
          ...EXAM,
        },
      ],
    },
    {
      key: 'D',
      name: 'Kaynakçı D',
      hue: 280,
      cardIssued: month(-4, 3),
      employment: joined(month(-5)),
      exams: [
        {
          id: demoId('e', 'd1'),
          date: dayRel(now, 14),
          standard: 'AWS-D1.1',
          status: 'planned',
          process: 'FCAW',
          position: '4G',
          wps: DEMO_WPS.branch.wps,
          testPiece: 'P BW t25 (4G)',
          notes: 'Tavan pozisyonu kapsam genişletme',
          ...EXAM,
        },
      ],
    },
    {
      key: 'E',
      name: 'Kaynakçı E',
      hue: 95,
      cardIssued: month(-3),
      cardHistory: [{ cardNo: formatCardNo(year - 2, 2), issued: month(-30), until: month(-12), reason: 'rehired' }],
      employment: [
        ...joined(month(-30)),
        { date: month(-12), kind: 'out', note: 'Başka projeye geçti' },
        { date: month(-3), kind: 'in', note: 'Yeniden işe giriş — yeni kart numarası' },
      ],
    },
  ];

  // Filled while the welders are mapped below, hence in the order of the welders and of their
  // certificates.
  const attachments: StoredFile[] = [];
  const welders = people.map((person, at): WelderRecord => {
    // Whoever states no year has a card of the current one, and whoever states no exams gets an
    // empty list.
    const { key, name, hue, cardYear = year, cardIssued, cardHistory, employment, exams = [] } = person;
    const no = at + 1;
    // withPaper returns the certificate with a reference to its paper, together with the paper.
    // The first goes into the register, the second to the attachments, and the reference ties them
    // together.
    const papers = certificates[key].map((certificate) => withPaper(certificate, name));
    attachments.push(...papers.map(([, file]) => file));
    // A former card is spread in only where there is one, so the other records lack the key
    // altogether instead of holding undefined.
    return {
      id: demoId('w', key),
      stamp: WELDER[key],
      name,
      company: DEMO_COMPANY,
      idNo: `ÖRN-${String(no).padStart(4, '0')}`,
      photo: initialsAvatar(name, hue),
      cardNo: formatCardNo(cardYear, no),
      cardIssued,
      ...(cardHistory && { cardHistory }),
      employment,
      qualifications: papers.map(([certificate]) => certificate),
      exams,
    };
  });
  // The highest number given out per year. Two years ago that is 4, the card of C, who is fourth
  // in the list; the former card of E was number 2 of that year. In the current year it is 6, the
  // number of E, and the next card gets 7. With another person in the list the current year
  // follows by itself.
  return { file: { version: 1, welders, cardSeq: { [year - 2]: 4, [year]: people.length } }, attachments };
}
