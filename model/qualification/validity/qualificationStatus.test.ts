/*
 * Checks the status of certificates day by day, from short texts such as "confirm 2024-05-01" that
 * are turned into continuity entries. Unless a case says otherwise the test date is 2024-01-10, so
 * the first confirmation falls on 2024-07-10. The tables run through check, which joins the flags
 * and the due date into one string. The later tests cover certificates that share a process,
 * suspended and incomplete ones, the wording, the due dates and the worst status of a welder.
 */
import { expect, test } from 'vitest';
import { emptyQualification, type QualificationRecord } from '../certificate.ts';
import { continuityEntry } from '../continuity.ts';
import { emptyWelder } from '../welder.ts';
import { nextDueDates, qualificationStatus, welderStatus } from './qualificationStatus.ts';

/** "confirm 2024-05-01, revalidation/a 2024-09-01" */
const entries = (text: string) =>
  text.split(', ').flatMap((entry) => {
    // The date group takes any text, so that "confirm soon" reaches the code under test as a bad
    // date. An entry that doesn't match at all, like the empty string, is dropped.
    const [, kind, method, date] = /^(\w+)(?:\/(\w))? (.+)$/.exec(entry) ?? [];
    // The method key is left out when none is written, so that the certificate's own method
    // applies.
    return kind ? continuityEntry.make({ kind: kind as 'use', date, ...(method && { method: method as 'a' }) }) : [];
  });

/**
 * The extra fields are spread last and override the defaults, the process and the test date
 * included.
 */
const certificate = (standard: string, continuity = '', more: Partial<QualificationRecord> = {}) =>
  emptyQualification({
    standard: standard as 'ISO9606-1',
    testDate: '2024-01-10',
    continuity: entries(continuity),
    ...(!standard.startsWith('ISO') && { process: 'GTAW' }),
    ...more,
  });

interface Case {
  /**
   * ISO9606-1 when left out.
   */
  standard?: string;
  /** Method of revalidation. */
  by?: 'a' | 'b' | 'c';
  entries?: string;
  on: string;
  /** The flags, then the day that counts. */
  is: string;
  /**
   * Checked only where it is given; a case without it says nothing about the expiry.
   */
  expiry?: string;
}

// Six months from 2024-01-10 end on 2024-07-10, and the reminder starts on 2024-06-10. The last
// day still holds. A confirmation on 2024-05-01 counts from its own day, to 2024-11-01, but not
// yet when the status is asked for 2024-04-30.
test.each<Case>([
  { on: '2024-06-09', is: 'valid 2024-07-10', expiry: '2026-01-10' },
  { on: '2024-06-10', is: 'confirmationDue 2024-07-10' },
  { on: '2024-07-10', is: 'confirmationDue 2024-07-10' },
  { on: '2024-07-11', is: 'confirmationOverdue 2024-07-10' },
  { on: '2024-07-20', entries: 'confirm 2024-07-15', is: 'confirmationOverdue 2024-07-10' },
  { on: '2024-08-01', entries: 'confirm 2024-05-01', is: 'valid 2024-11-01' },
  { on: '2024-08-01', entries: 'use 2024-05-01', is: 'confirmationOverdue 2024-07-10' },
  { on: '2024-04-30', entries: 'confirm 2024-05-01', is: 'valid 2024-07-10' },
  { on: '2024-08-01', entries: 'confirm 2024-13-01, confirm soon', is: 'confirmationOverdue 2024-07-10' },
  // Entered later, but the earlier day counts first.
  { on: '2024-12-01', entries: 'confirm 2024-10-15, confirm 2024-05-01', is: 'valid 2025-04-15' },
  // Only a new test mends a broken chain.
  { on: '2024-10-01', entries: 'revalidation/b 2024-09-01', is: 'confirmationOverdue 2024-07-10' },
  { on: '2024-10-01', entries: 'revalidation/a 2024-09-01', is: 'valid 2025-03-01', expiry: '2026-09-01' },
])('ISO 9606-1: %j', check);

/**
 * Each entry lies within six months of the one before. The last carries the chain to 2026-05-20,
 * beyond the expiry of 2026-01-10, so that only the renewal is left to be due.
 */
const KEPT_UP = 'confirm 2024-07-01, confirm 2024-12-20, confirm 2025-06-10, confirm 2025-11-20';

// By b, a revalidation under ISO 9606-1 must fall between 2025-07-10 and 2026-01-10. ISO 14732 has
// no such window: 2024-06-01 is accepted and moves 2027-01-10 to 2030-01-10. A retest on
// 2026-01-05 counts from that day, 36 months to 2029-01-05.
test.each<Case>([
  { on: '2025-11-30', entries: KEPT_UP, is: 'renewalDue 2026-01-10', expiry: '2026-01-10' },
  { on: '2026-01-10', entries: KEPT_UP, is: 'renewalDue 2026-01-10' },
  { on: '2026-01-11', entries: KEPT_UP, is: 'expired 2026-01-10' },
  {
    on: '2025-11-25',
    entries: 'confirm 2024-07-01, confirm 2024-12-20, confirm 2025-06-10',
    is: 'confirmationDue renewalDue 2025-12-10',
  },
  // The tested welds must come from the last six months before the expiry.
  { on: '2024-02-01', entries: 'revalidation 2025-08-01', is: 'valid 2024-07-10', expiry: '2028-01-10' },
  { on: '2024-02-01', entries: 'revalidation 2025-06-01', is: 'valid 2024-07-10', expiry: '2026-01-10' },
  { on: '2024-02-01', entries: 'revalidation 2026-01-11', is: 'valid 2024-07-10', expiry: '2026-01-10' },
  { by: 'a', on: '2024-02-01', entries: 'revalidation 2026-01-05', is: 'valid 2024-07-10', expiry: '2029-01-05' },
  { by: 'c', on: '2030-01-01', entries: 'revalidation/a 2029-12-01', is: 'valid 2030-06-01' },
  { standard: 'ISO9606-2', by: 'c', on: '2024-02-01', is: 'valid 2024-07-10', expiry: '2026-01-10' },
  {
    standard: 'ISO14732',
    on: '2024-02-01',
    entries: 'revalidation 2024-06-01',
    is: 'valid 2024-07-10',
    expiry: '2030-01-10',
  },
  { standard: 'ISO14732', by: 'a', on: '2024-02-01', is: 'valid 2024-07-10', expiry: '2030-01-10' },
  { standard: 'EN287-1', on: '2024-02-01', is: 'valid 2024-07-10' },
])('the ISO family: %j', check);

// Here a plain use extends the chain as well as a confirmation does. After the lapse on 2024-07-10
// a use on 2024-09-01 comes too late, while a revalidation on that day starts a new chain to
// 2025-03-01.
test.each<Case>([
  { on: '2025-03-15', entries: 'use 2024-05-01, confirm 2024-10-15', is: 'valid 2025-04-15' },
  { on: '2025-04-15', entries: 'use 2024-05-01, use 2024-10-15', is: 'confirmationDue 2025-04-15' },
  { on: '2025-04-16', entries: 'use 2024-05-01, use 2024-10-15', is: 'expired 2025-04-15' },
  { on: '2024-09-02', entries: 'use 2024-09-01', is: 'expired 2024-07-10' },
  { on: '2024-09-02', entries: 'revalidation 2024-09-01', is: 'valid 2025-03-01' },
])('ASME IX: %j', (it) => check({ standard: 'ASME-IX', ...it }));

/**
 * A function declaration, because the tables above use it before this line and a const would not
 * be set yet.
 */
function check({ standard = 'ISO9606-1', by = 'b', entries, on, is, expiry }: Case) {
  const checked = certificate(standard, entries, { revalidation: by });
  // The same object is passed as certificate and as sibling, so the list is taken as it is.
  const validity = qualificationStatus(checked, on, [checked]);
  expect([...validity.flags, validity.dueDate].join(' ')).toBe(is);
  expect(validity.status).toBe(validity.flags[0]);
  if (expiry) expect(validity.expiry).toBe(expiry);
}

/**
 * "141" against the GTAW of the other certificate shows that both spellings count as one process.
 */
const AWS = { testDate: '2024-06-01', process: '141' };

// The last column is the due date of the ASME certificate, which alone would be 2024-07-10. A test
// on 2024-06-01 moves it to 2024-12-01 and a use on 2024-07-05 to 2025-01-05. The renewal on
// 2024-09-01 falls after the lapse and is written elsewhere, so it mends nothing.
test.each<[string, QualificationRecord, string]>([
  ['a test', certificate('AWS-D1.1', '', AWS), '2024-12-01'],
  ['a use', certificate('AWS-D1.1', 'use 2024-07-05', AWS), '2025-01-05'],
  [
    'a renewal there',
    certificate('AWS-D1.1', 'revalidation 2024-09-01', { ...AWS, testDate: '2023-01-01' }),
    '2024-07-10',
  ],
  ['a suspended test', certificate('AWS-D1.1', '', { ...AWS, suspended: true }), '2024-07-10'],
  [
    'a use under a suspended certificate',
    certificate('AWS-D1.1', 'use 2024-07-05', { ...AWS, suspended: true }),
    '2025-01-05',
  ],
  ['a test with another process', certificate('AWS-D1.1', '', { ...AWS, process: 'SMAW' }), '2024-07-10'],
  ['a test under ISO 9606-1', certificate('ISO9606-1', '', AWS), '2024-07-10'],
])('%s under another certificate', (_, other, until) => {
  const asme = certificate('ASME-IX');
  const dueDate = (siblings: QualificationRecord[]) => qualificationStatus(asme, '2024-10-01', siblings).dueDate;
  // The second list lacks the certificate itself; it has to be added, with the same result.
  expect([dueDate([other, asme]), dueDate([other])]).toEqual([until, until]);
});

test('a certificate is suspended before it is anything else, and incomplete before that', () => {
  // Every case below is suspended, so "incomplete" in the last two shows that a missing or future
  // test outranks suspension.
  const suspended = { suspended: true, suspendReason: 'hatalı kök' };
  const status = (standard: string, more: Partial<QualificationRecord>) => {
    const one = certificate(standard, '', { ...suspended, ...more });
    const { status, lapsedOn, nextConfirmation, dueDate, reason, citations } = qualificationStatus(one, '2030-01-01', [
      one,
    ]);
    return [status, lapsedOn, nextConfirmation, dueDate, reason().tr, citations().length];
  };
  // Though 2030 is long past the deadline, the ISO rules give no lapse day for a suspended
  // certificate; the ASME case below does.
  expect(status('ISO9606-1', {})).toEqual([
    'suspended',
    undefined,
    '2024-07-10',
    '2024-07-10',
    'Yeterlilik iptal / askıda: hatalı kök (9.4).',
    1,
  ]);
  expect(status('ASME-IX', { suspendReason: '' })).toEqual([
    'suspended',
    '2024-07-10',
    undefined,
    '2024-07-10',
    'Yeterlilik iptal / askıda.',
    1,
  ]);
  // The thirtieth of February is no real day and is treated like a date that was never entered.
  expect(status('ISO9606-1', { testDate: '2024-02-30' })).toEqual([
    'incomplete',
    undefined,
    undefined,
    undefined,
    'Test tarihi girilmemiş; geçerlilik hesaplanamıyor.',
    0,
  ]);
  // Later than the day asked for, 2030-01-01, so the certificate doesn't hold yet.
  expect(status('ISO9606-1', { testDate: '2042-01-10' })).toEqual([
    'incomplete',
    undefined,
    undefined,
    undefined,
    'Test tarihi 10.01.2042 henüz gelmedi; belge o günden önce geçerli değildir.',
    0,
  ]);
});

test('the reasons tell days and rules in both languages', () => {
  const reason = (on: string, standard = 'ISO9606-1', more: Partial<QualificationRecord> = {}) => {
    const one = certificate(standard, '', more);
    return qualificationStatus(one, on, [one]).reason();
  };
  expect(reason('2024-06-20')).toEqual({
    tr: 'Sonraki 6 aylık onay 10.07.2024 (20 gün); 9.3 b) son 6 ayın 2 kaynağının RT/UT/tahribatlı testi son günü 10.01.2026 (569 gün).',
    en: 'Next 6-monthly confirmation 2024-07-10 (20 days); 9.3 b) RT/UT/destructive test of 2 welds from the last 6 months due 2026-01-10 (569 days).',
  });
  expect(reason('2024-06-20', 'ISO9606-1', { revalidation: 'c' }).en).toBe(
    'Next 6-monthly confirmation 2024-07-10 (20 days); 9.3 c) quality system (ISO 3834-2/-3): no expiry date.',
  );
  expect(reason('2024-08-01').tr).toBe(
    '6 aylık onay 10.07.2024 tarihine kadar yapılmadı; belge geçersiz (9.1, 9.2). Geç yapılan onay geçerliliği geri getirmez.',
  );
  // The chain broke back in 2024, but the expiry is reported because it is checked first.
  expect(reason('2027-08-01', 'ISO9606-1', { revalidation: 'a' }).en).toBe(
    'Certificate expired on 2027-01-10 (9.3 a) retest not performed). Requalification required.',
  );
  expect(reason('2024-06-20', 'ASME-IX').en).toBe(
    'Process use must be recorded by 2024-07-10 to maintain continuity (20 days).',
  );
  expect(reason('2024-08-01', 'AWS-D1.1').tr).toBe(
    'Proseste 6 aydan uzun çalışılmadı; yeterlilik 10.07.2024 tarihinde sona erdi (6.2.3.1). Yeniden test gerekir (6.25.1.3).',
  );
});

test('the citation ends with the days of the certificate; other standards have only a basis', () => {
  const shown = (standard: string) => {
    const one = certificate(standard);
    const { citations, basis } = qualificationStatus(one, '2024-02-01', [one]);
    // Takes what follows the general clause text. Where there is no citation the basis is shown,
    // and EN287-1 has neither.
    return citations()[0]?.detail.en.split(' This certificate: ')[1] ?? basis?.en;
  };
  expect(['ISO9606-1', 'ASME-IX', 'ISO9606-4', 'EN287-1'].map(shown)).toEqual([
    'test 2024-01-10, next confirmation 2024-07-10, expiry 2026-01-10 (9.3 b) RT/UT/destructive test of 2 welds from the last 6 months).',
    'continuity chain runs to 2024-07-10.',
    'ISO 9606-4 clause 9 (2 years, 6-monthly confirmation)',
    undefined,
  ]);
});

// The window opens six months before the expiry. Since toEqual skips undefined fields, a day
// missing from these objects must be undefined in the result.
test.each([
  ['ISO9606-1', 'a', { retest: '2027-01-10', expiry: '2027-01-10' }],
  ['ISO9606-1', 'b', { verification: '2026-01-10', evidenceWindowStart: '2025-07-10', expiry: '2026-01-10' }],
  ['ISO9606-1', 'c', {}],
  ['ASME-IX', 'b', {}],
] as const)('what is due of %s by method %s', (standard, revalidation, days) => {
  const one = certificate(standard, '', { revalidation });
  expect(nextDueDates(one, '2024-02-01', [one])).toEqual({ confirmation: '2024-07-10', ...days });
});

// An empty list is incomplete. On 2024-09-01 the ASME certificate has lapsed without use, and
// "expired" outranks the overdue ISO one.
test('a welder is as good as the worst certificate', () => {
  const status = (...qualifications: QualificationRecord[]) =>
    welderStatus(emptyWelder({ qualifications }), '2024-09-01');
  const valid = certificate('ISO9606-1', 'confirm 2024-07-01');
  const overdue = certificate('ISO9606-1');
  expect(status()).toBe('incomplete');
  expect(status(valid, certificate('ISO9606-1', '', { suspended: true }))).toBe('suspended');
  expect(status(valid, overdue, certificate('ASME-IX'))).toBe('expired');
});
