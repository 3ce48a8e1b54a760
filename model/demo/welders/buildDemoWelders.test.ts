/*
 * Checks the example's welders through the modules that work with them: alerts, validity, weld
 * checks, card numbers and the reader of the register. The first test rebuilds the register for
 * every day of two years, because all its dates are counted from the day it is built on. The
 * others take one evening in March, so that dates and numbers can be written out. The last one
 * compares the certificates with the PDFs that come beside the register.
 */
import { expect, test } from 'vitest';
import { dayStamp } from '#model/days.ts';
import { assignCardNos, nextCardNo } from '#model/qualification/register/cardNumbers.ts';
import { welderAlerts } from '#model/qualification/register/welderAlerts.ts';
import { qualificationStatus } from '#model/qualification/validity/qualificationStatus.ts';
import { readWelders } from '#model/qualification/weldersFile.ts';
import { welderIssues } from '#model/weldlog/alerts/welderChecks.ts';
import { buildDemoWeldLog } from '../weldlog/buildDemoWeldLog.ts';
import { buildDemoWelders } from './buildDemoWelders.ts';

/**
 * Months count from 0, so this is 15 March. At half past eleven at night, a day taken in UTC would
 * already be the 16th wherever local time is behind it by an hour.
 */
const MARCH = new Date(2026, 2, 15, 23, 30);

test('on every day four things need attention, and nothing else does', () => {
  // Deviations are collected, so that a failure lists all the days concerned and not just the
  // first.
  const others: string[] = [];
  // One Date is moved on in place; setDate rolls over the ends of months and years. The range has
  // 731 days, 29 February 2024 among them.
  for (let now = new Date(2024, 0, 1, 0, 30); now.getFullYear() < 2026; now.setDate(now.getDate() + 1)) {
    const today = dayStamp(now);
    const alerts = welderAlerts(buildDemoWelders(now).file.welders, today);
    const needed = alerts.map(({ kind, welderId }) => `${kind} ${welderId}`).join(', ');
    // The order of the alerts counts as well. Welder C appears twice: for the lapsed certificate
    // and for the new exam planned 21 days ahead.
    if (needed !== 'expired demo-w-C, confirmationDue demo-w-B, examSoon demo-w-D, examSoon demo-w-C')
      others.push(`${today}: ${needed}`);
  }
  expect(others).toEqual([]);
});

test('the certificates on a day in March, and how long they hold', () => {
  const { welders } = buildDemoWelders(MARCH).file;
  const rows = welders.flatMap(({ qualifications: all }) =>
    all.map((one) => {
      const { status, nextConfirmation, lapsedOn } = qualificationStatus(one, '2026-03-15', all);
      // The last column is the day of lapse if there is one, otherwise the day by which the next
      // confirmation is due.
      return `${one.certNo} ${one.process} ${one.testDate} ${status} ${lapsedOn ?? nextConfirmation}`;
    }),
  );
  // The last column follows from certificates.ts. Welder A was last confirmed on 2026-01-15, and
  // six months later is 2026-07-15. The last use by OV was six days ago, on 2026-03-09, which
  // gives 2026-09-09. C was last confirmed on 2025-07-15 and so lapsed on 2026-01-15.
  expect(rows).toEqual([
    'ISO-9606-ÖM-0101 141 2025-01-15 valid 2026-07-15',
    'ISO-9606-ÖM-0102 111 2025-01-15 valid 2026-07-15',
    'WPQ-ÖM-0201 GTAW 2025-05-15 valid 2026-09-09',
    'WPQ-ÖM-0202 SMAW 2025-05-15 valid 2026-09-09',
    'ISO-9606-ÖM-0301 135 2025-09-27 confirmationDue 2026-03-27',
    'ISO-9606-ÖM-0401 111 2024-01-15 expired 2026-01-15',
    'WPQR-ÖM-0501 FCAW 2025-11-15 valid 2026-08-23',
    'ISO-9606-ÖM-0601 141 2025-12-05 valid 2026-06-05',
    'ISO-9606-ÖM-0602 111 2025-12-05 valid 2026-06-05',
  ]);
});

test('of all who weld in the weld log, only the one whose certificate has lapsed may not', () => {
  const { welders } = buildDemoWelders(MARCH).file;
  const issues = buildDemoWeldLog(MARCH).projects.map((project) => [
    ...welderIssues(project, welders, '2026-03-15').values(),
  ]);
  // One set of codes per project, in the order of the projects: the second alone has a finding,
  // and of one kind.
  expect(issues.map((ofProject) => [...new Set(ofProject.flat().map(({ code }) => code))])).toEqual([[], ['K-04'], []]);
});

test('the register is taken as it is, and goes on with the next card', () => {
  const { file } = buildDemoWelders(MARCH);
  // toBe asks for the very same object, so the reader must have found nothing to convert.
  expect(readWelders(file)).toBe(file);
  expect(assignCardNos(file.welders, file.cardSeq, '2026-03-15').changed).toBe(0);
  // Six people are counted for the current year, hence 7.
  expect(nextCardNo(file.welders, file.cardSeq, '2026-03-15').cardNo).toBe('KK-2026-0007');
});

test('each certificate has its paper', () => {
  const { file, attachments } = buildDemoWelders(MARCH);
  const certificates = file.welders.flatMap(({ qualifications }) => qualifications);
  // Both lists are compared by position, so the papers must come in the order of welders and their
  // certificates.
  expect(certificates.map(({ attachment }) => [attachment?.ref, attachment?.size])).toEqual(
    attachments.map(({ ref, bytes }) => [ref, bytes.length]),
  );
  // One character per byte. The papers of A take places 0 and 1, those of OV 2 and 3, so `pipe` is
  // the first of OV and `plate` the one of B.
  const [, , pipe = '', , plate = ''] = attachments.map(({ bytes }) => String.fromCharCode(...bytes));
  expect(attachments[4]?.ref).toBe('welders/demo-att-q-b1/ISO-9606-ÖM-0301 - Sertifika (ORNEK).pdf');
  for (const line of ['Boru BW   t = 11 mm   D = 168.3 mm)', 'Dolgu: ER70S-2   Gaz: Ar 99,99 %'])
    expect(pipe).toContain(line);
  for (const line of ['(Kaynakci: Kaynakci B)', 'Levha BW   t = 10 mm)']) expect(plate).toContain(line);
});
