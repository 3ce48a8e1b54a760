import { expect, test } from 'vitest';
import { emptyQualification } from '../certificate.ts';
import { continuityEntry } from '../continuity.ts';
import { emptyExam } from '../exam.ts';
import { emptyWelder, type WelderRecord } from '../welder.ts';
import { alertCount, welderAlerts } from './welderAlerts.ts';

const TODAY = '2024-06-20';
const iso = (testDate: string) =>
  emptyQualification({ certNo: 'TR-7', testDate, process: '135', position: 'PF', revalidation: 'b' });
const alerts = (welder: Partial<WelderRecord>) =>
  welderAlerts([emptyWelder({ name: 'Ayşe', ...welder })], TODAY).map(({ kind, date, daysLeft, text }) => [
    `${kind} ${date} ${daysLeft}`,
    text().en,
  ]);

test('each flag of a certificate is an alert', () => {
  const days = ['2023-01-20', '2023-07-10', '2024-01-05'];
  const continuity = days.map((date) => continuityEntry.make({ date, kind: 'confirm' }));
  const keptUp = { ...iso('2022-08-01'), continuity };
  expect(alerts({ qualifications: [keptUp] })).toEqual([
    ['confirmationDue 2024-07-05 15', 'Ayşe: TR-7 (135 PF) — 6-monthly confirmation 2024-07-05 (15 days)'],
    ['renewalDue 2024-08-01 42', 'Ayşe: TR-7 (135 PF) — revalidation/retest 2024-08-01 (42 days)'],
  ]);
  const asme = emptyQualification({ standard: 'ASME-IX', process: 'GTAW', position: '6G', testDate: '2024-01-10' });
  expect(alerts({ name: '', stamp: 'K-7', qualifications: [asme] })).toEqual([
    ['confirmationDue 2024-07-10 20', 'K-7: ASME-IX (GTAW 6G) — continuity record 2024-07-10 (20 days)'],
  ]);
});

test.each([
  ['planned', '2024-06-30', 'examSoon 2024-06-30 10', 'Ayşe: ISO 9606-1 141 test on 2024-06-30, Gebze (10 days)'],
  ['planned', '2024-08-19', 'examSoon 2024-08-19 60', 'Ayşe: ISO 9606-1 141 test on 2024-08-19, Gebze (60 days)'],
  ['planned', '2024-08-20', undefined, undefined],
  ['planned', '2024-06-19', 'examAwaiting 2024-06-19 -1', 'Ayşe: ISO 9606-1 141 test (2024-06-19) result pending'],
  ['awaiting', '2024-12-01', 'examAwaiting 2024-12-01 164', 'Ayşe: ISO 9606-1 141 test (2024-12-01) result pending'],
  ['passed', '2024-06-30', undefined, undefined],
  ['planned', '', undefined, undefined],
] as const)('a test, %s on "%s"', (status, date, alert, text) => {
  const exams = [emptyExam({ status, date, process: '141', place: 'Gebze' })];
  expect(alerts({ exams })).toEqual(alert ? [[alert, text]] : []);
});

test('the most urgent kind comes first, then the earliest day; who has left raises nothing', () => {
  const exams = [emptyExam({ date: '2024-06-21' })];
  const welders = [
    emptyWelder({ exams, qualifications: [iso('2023-12-30'), iso('2023-11-01'), iso('2020-01-01')] }),
    emptyWelder({ inactive: true, qualifications: [iso('2020-01-01')] }),
    emptyWelder({ qualifications: [iso('2023-10-01'), iso('2024-05-01'), iso('')] }),
  ];
  expect(welderAlerts(welders, TODAY).map(({ kind, date }) => `${kind} ${date}`)).toEqual([
    'expired 2022-01-01',
    'confirmationOverdue 2024-04-01',
    'confirmationOverdue 2024-05-01',
    'confirmationDue 2024-06-30',
    'examSoon 2024-06-21',
  ]);
  expect(alertCount(welders, TODAY)).toBe(5);
});
