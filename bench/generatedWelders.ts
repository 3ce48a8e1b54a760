// A register of welders: each with a photo of 8 kB and four certificates with eight entries.
import { addDays, addMonths } from '#model/days.ts';
import { emptyQualification, type QualificationRecord } from '#model/qualification/certificate.ts';
import { continuityEntry } from '#model/qualification/continuity.ts';
import { emptyWelder, type WelderRecord } from '#model/qualification/welder.ts';

const PHOTO = `data:image/jpeg;base64,${'/9j4AAQS'.repeat(1000)}`;

// biome-ignore format: one line is one certificate
const CERTIFICATES: readonly Partial<QualificationRecord>[] = [
  { standard: 'ISO9606-1', process: '135',  product: 'P', position: 'PF',     fillerGroup: 'FM1', deposit: 10 },
  { standard: 'ISO9606-1', process: '141',  product: 'T', position: 'H-L045', fillerGroup: 'FM5', deposit: 5, diameter: 60.3 },
  { standard: 'ASME-IX',   process: 'GTAW', product: 'T', position: '6G',     fillerGroup: '6',   deposit: 8, diameter: 114.3 },
  { standard: 'AWS-D1.1',  process: 'GTAW', product: 'P', position: '3G+4G',  thickness: 25 },
];
/** Months from one entry to the next. With the longest the certificates have lapsed. */
const PACES = [3, 4, 5, 7];

/** Their tests were made in the half year from that day on. */
export const generatedWelders = (count: number, firstTest: string): WelderRecord[] =>
  Array.from({ length: count }, (_, welder) =>
    emptyWelder({
      id: `w${welder}`,
      stamp: `K-${welder}`,
      name: `Kaynakçı ${welder}`,
      photo: PHOTO,
      qualifications: CERTIFICATES.map((certificate, place) => {
        const testDate = addDays(firstTest, (welder + 40 * place) % 180);
        return emptyQualification({
          ...certificate,
          id: `q${welder}-${place}`,
          certNo: `TR-${welder}-${place}`,
          testDate,
          continuity: Array.from({ length: 8 }, (_, entry) =>
            continuityEntry.make({
              id: `c${welder}-${place}-${entry}`,
              date: addMonths(testDate, (entry + 1) * (PACES[welder % PACES.length] ?? 0)),
              kind: certificate.standard === 'ISO9606-1' ? 'confirm' : 'use',
              by: 'Ayşe Yılmaz',
              project: 'P-2025-014',
            }),
          ),
        });
      }),
    }),
  );
