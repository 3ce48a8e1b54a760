/*
 * Builds archive paths from a few small sample records and compares them with the whole expected
 * string, so a change to a folder name, a fallback or the cleaning of a segment shows up as a
 * changed path. The builders run while the table itself is being made, before a test starts, and
 * one that throws stops the file from loading. Later tables check which paths count as archive
 * paths and how a discipline is written. The last test collects the welders' stamps of a project.
 */
import { expect, test } from 'vitest';
import {
  daySummaryFile,
  fieldReportFile,
  inspectionReportFile,
  ndtReportFile,
  projectDir,
  projectJsonZipPath,
  projectZipName,
  requestFormFile,
  tankMapFile,
  welderCardFile,
  welderCertFile,
  welderDir,
  weldLogSnapshotFile,
} from './archivePaths.ts';
import { isArchiveRel } from './archiveRel.ts';
import { normalizeDiscipline } from './discipline.ts';
import { projectWelderStamps } from './welderCodes.ts';

/**
 * With no main project, the project's own name becomes the folder and its files need no prefix.
 */
const alone = { name: 'Tank 2', discipline: 'tank' };
/**
 * The blanks around the main project must be trimmed away. It differs from the name, so files in
 * the shared folder begin with "Tank 2 - ".
 */
const part = { ...alone, mainProject: ' Rafineri ' };
/**
 * The expected paths keep this date as a folder although there is no month 13, so the date is
 * judged by its form. The empty tag lets the description name the file.
 */
const inspection = { no: 'MM-2025-0001', date: '2024-13-45', item: { tag: '', description: 'Flanş 6" #150' } };
const session = (date: string, pqrNo = '', title = '') => ({ title, header: { date, pqrNo } });
const welder = { id: 'w1', stamp: ' K7 ', name: 'Ali Usta' };
const day = '2025-03-07';

// biome-ignore format: a table is read by columns
test.each([
  [weldLogSnapshotFile(part, day),                                  'Projeler/Rafineri/Tank/Weld Log/Tank 2 - Weld Log 2025-03-07.xlsx'],
  [weldLogSnapshotFile(alone, day),                                 'Projeler/Tank 2/Tank/Weld Log/Weld Log 2025-03-07.xlsx'],
  [projectDir({ name: '../..', discipline: '..' }),                 'Projeler/Proje/Borulama'],
  [projectDir({}),                                                  'Projeler/Proje/Borulama'],
  [requestFormFile(alone, { no: 'NDT/1', date: '7.3' }, 'pdf'),     'Projeler/Tank 2/Tank/NDT Talepleri/7.3/NDT-1 - Talep Formu.pdf'],
  [daySummaryFile(part, '', 'xlsx'),                                'Projeler/Rafineri/Tank/NDT Talepleri/tarihsiz/Tank 2 - tarihsiz - Saha Özeti.xlsx'],
  [ndtReportFile(alone, 'RT', 'R/1', 'film.PDF'),                   'Projeler/Tank 2/Tank/NDT Raporları/RT/R-1 - film.pdf'],
  [ndtReportFile(alone, 'RT', ' ', 'film.PDF'),                     'Projeler/Tank 2/Tank/NDT Raporları/RT/film.pdf'],
  [tankMapFile(alone, '', day),                                     'Projeler/Tank 2/Tank/Tank/Tank Kaynak haritası 2025-03-07.pdf'],
  [inspectionReportFile(inspection),                                'Malzeme Muayene/2024-13-45/MM-2025-0001 - Flanş 6- #150.pdf'],
  [inspectionReportFile({ ...inspection, project: 'Hat', no: '' }), 'Projeler/Hat/Borulama/Malzeme Muayene/2024-13-45/MM - Flanş 6- #150.pdf'],
  [welderDir({ id: 'w1' }),                                         'Kaynakçılar/w1'],
  [welderCertFile(welder, '', 'a.pdf'),                             'Kaynakçılar/K7 - Ali Usta/Sertifikalar/sertifika_a.pdf'],
  [welderCardFile(welder, day, 'summary'),                          'Kaynakçılar/K7 - Ali Usta/Kart/Yeterlilik özeti 2025-03-07.pdf'],
  [fieldReportFile(session('01/02.2025', 'PQR 1'), day),            'Saha PQR/2025-02-01 PQR 1/rapor.pdf'],
  [fieldReportFile(session('dün', '', 'Deneme'), day),              'Saha PQR/2025-03-07 Deneme/rapor.pdf'],
])('%s', (rel, expected) => {
  expect(rel).toBe(expected);
});

// The zip is named after the main project, while the JSON inside bears the sub-project's own name.
test('the names of a project zip', () => {
  expect(projectZipName(part, day)).toBe('Rafineri - Tank - 2025-03-07.zip');
  expect(projectJsonZipPath(part)).toBe('_veri/weldlog-Tank 2.json');
});

// biome-ignore format: a table is read by columns
test.each([
  ['Projeler/A',                          true],
  ['Projeler',                            false],
  ['Projeler//A',                         false],
  ['Projeler/../Veri/weldlog.json',       false],
  ['Projeler\\..\\Veri',                  false],
  ['Yedekler/2025-01-01',                 false],
  ['/Projeler/A',                         false],
  ['C:/Projeler/A',                       false],
  [`Projeler/${'a'.repeat(391)}`,         true],
  [`Projeler/${'a'.repeat(392)}`,         false],
  [['Projeler', 'A'],                     false],
])('a path of the archive: %s', (rel, expected) => {
  // "Projeler/" has 9 characters, so 391 more reach the limit of 400 and still pass, while 392
  // make 401 and fail.
  expect(isArchiveRel(rel)).toBe(expected);
});

// Turkish lower case turns "İ" into "i" and "I" into "ı", which is why " ÇELİK Yapı " finds its
// label. What is not text gets the default, and an unknown text of 80 characters is cut to 60.
test.each([
  ['structural', 'Çelik yapı'],
  [' ÇELİK Yapı ', 'Çelik yapı'],
  ['Structural STEEL', 'Çelik yapı'],
  ['', 'Borulama'],
  [7, 'Borulama'],
  ['x'.repeat(80), 'x'.repeat(60)],
])('the discipline %s', (raw, label) => {
  expect(normalizeDiscipline(raw)).toBe(label);
});

test('the welders of a project', () => {
  const welds = [{ welders: 'k1, K2/k3', welderCap: 'k4 + k1' }, { welderRoot: 5 }, null];
  // The order counts too: the welds come first, field by field, then the project's own list. "k1"
  // stands in two fields and is kept once, the number 5 becomes text, and neither null nor a
  // welder without a code adds a stamp.
  expect([...projectWelderStamps({ welds, welderList: [{ code: 'k9' }, {}] })]).toEqual([
    'K1',
    'K2',
    'K3',
    'K4',
    '5',
    'K9',
  ]);
});
