// A register of many welders: each with a photo and four certificates, kept up by eight entries each.
import { addMonths } from '../model/days.ts';
import { emptyQualification, type QualificationRecord } from '../model/qualification/certificate.ts';
import { continuityEntry } from '../model/qualification/continuity.ts';
import { emptyWelder, type WelderRecord } from '../model/qualification/welder.ts';

/** Every fourth welder let the certificates lapse. */
const ENTRY_EVERY = [3, 4, 5, 7]; // months
const PHOTO = `data:image/jpeg;base64,${'/9j4AAQS'.repeat(1000)}`;

// biome-ignore format: one line is one certificate
const CERTIFICATES: readonly Partial<QualificationRecord>[] = [
  { standard: 'ISO9606-1', process: '135',  position: 'PF',     deposit: 10, product: 'P' },
  { standard: 'ISO9606-1', process: '141',  position: 'H-L045', deposit: 5,  product: 'T', diameter: 60.3 },
  { standard: 'ASME-IX',   process: 'GTAW', position: '6G',     deposit: 8,  product: 'T', diameter: 114.3, fillerGroup: '6' },
  { standard: 'AWS-D1.1',  process: 'GTAW', position: '3G+4G',  thickness: 25, product: 'P' },
];

export const generatedWelders = (count: number, testDate: string): WelderRecord[] =>
  Array.from({ length: count }, (_, welder) =>
    emptyWelder({
      id: `w${welder}`,
      stamp: `K-${welder}`,
      name: `Kaynakçı ${welder}`,
      photo: PHOTO,
      qualifications: CERTIFICATES.map((certificate, place) =>
        emptyQualification({
          ...certificate,
          id: `q${welder}-${place}`,
          certNo: `TR-${welder}-${place}`,
          testDate,
          continuity: Array.from({ length: 8 }, (_, entry) =>
            continuityEntry.make({
              id: `c${welder}-${place}-${entry}`,
              date: addMonths(testDate, (entry + 1) * (ENTRY_EVERY[welder % 4] ?? 0)),
              kind: certificate.standard === 'ISO9606-1' ? 'confirm' : 'use',
              by: 'Ayşe Yılmaz',
              project: 'P-2025-014',
            }),
          ),
        }),
      ),
    }),
  );
