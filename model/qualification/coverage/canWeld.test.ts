/*
 * Checks what speaks against a welder for a given weld, which certificate speaks for the welder,
 * how several welders are ranked, and how the result reads in a weld log. Most cases build a
 * certificate from the defaults of emptyQualification plus a small patch, put it into a welder and
 * compare the English reasons from canWeld word for word. The real range rules of ISO, ASME and
 * AWS run underneath, so a changed text or limit there fails here. An empty list of reasons means
 * that the welder may make the weld. The days are fixed, so the outcome doesn't depend on the
 * clock.
 */
import { expect, test } from 'vitest';
import { emptyQualification, type QualificationRecord } from '../certificate.ts';
import { emptyWelder, welderIndex } from '../welder.ts';
import { canWeld, eligibleWelders } from './canWeld.ts';
import type { QualificationRequirement } from './missingCoverage.ts';
import { issueText, processesOf } from './welderIssue.ts';

/**
 * The default day lies within six months of the test, so a certificate without a confirmation is
 * still valid and only the range can be lacking.
 */
const TESTED = '2025-03-03';
const TODAY = '2025-06-02';

type Patch = Partial<QualificationRecord>;
/**
 * The patch is spread last, so a case can replace the test date as well.
 */
const certificate = (patch: Patch) => emptyQualification({ testDate: TESTED, ...patch });
/**
 * The welder has this one certificate, so the reasons are those of that certificate and no choice
 * between several gets in the way. The process is blank unless a case asks for one, which adds no
 * reason. Each reason is a function and has to be called for its text.
 */
const lacking = (patch: Patch, required: Partial<QualificationRequirement>, today = TODAY) =>
  canWeld(emptyWelder({ qualifications: [certificate(patch)] }), { process: '', ...required }, today).missing.map(
    (item) => item().en,
  );

/**
 * The diameter sets the limit in the case of too small a pipe: half of 114.3 is 57.15, so 57.1
 * falls just below it.
 */
const PIPE: Patch = { product: 'T', diameter: 114.3, position: 'PH' };
/**
 * The pipe of 5G turned into 6G: only the position changes, so differences between the two come
 * from the position alone.
 */
const SIX_G: Patch = { ...PIPE, position: 'H-L045' };
/**
 * Tested in 2G, which gives F and H; cases that need V replace the position by 3G.
 */
const ASME: Patch = { standard: 'ASME-IX', process: 'GTAW', position: '2G', deposit: 20 };

// biome-ignore format: one line is one test
test.each<[string, Patch, Partial<QualificationRequirement>, ...string[]]>([
  ['nothing asked for',             {},                         {}],
  ['another family',                {},                         { standard: 'ASME' }, 'Different standard (ISO 9606-1).'],
  ['any standard of ISO',           { standard: 'ISO14732' },   { standard: 'ISO' }],
  ['a process by its other name',   {},                         { process: 'mag' }],
  ['another process',               {},                         { process: '141' }, 'Process 141 not qualified (range: 135, 138).'],
  ['a fillet weld',                 {},                         { weld: 'FW' }, 'Fillet welds (FW) not qualified.'],
  ['one reason for fillet welds',   { deposit: 10 },            { weld: 'FW', thickness: 30, position: 'PD' }, 'Fillet welds (FW) not qualified.'],
  ['6G with a fillet piece',        { ...SIX_G, supplementaryFillet: true }, { weld: 'FW', position: 'PB' }],
  ['an unknown diameter',           { product: 'T' },           { product: 'P' }, 'Plate welds not qualified (pipe test D ≤ 25 mm).'],
  ['no range of diameters',         { product: 'T' },           { product: 'T', diameter: 60 }, 'Pipe diameter range not recorded.'],
  ['too small a pipe',              PIPE,                       { product: 'T', diameter: 57.1 }, 'Pipe diameter D = 57.1 mm outside range (57.15 mm and over).'],
  ['a turned pipe on a plate test', {},                         { product: 'T', diameter: 100, position: 'PA' }],
  ['a fixed pipe on a plate test',  {},                         { product: 'T', diameter: 100 }, 'A plate test does not qualify pipe D = 100 mm (rotating PA/PB/PC/PD D ≥ 75 mm, fixed D ≥ 500 mm; clause 5.3).'],
  ['the thickest',                  { deposit: 10 },            { thickness: 20 }],
  ['too thick',                     { deposit: 10 },            { thickness: 20.01 }, 'Thickness 20.01 mm outside range (3–20 mm).'],
  ['no thickness tested',           {},                         { thickness: 5 }, 'Thickness range not available (no thickness on certificate).'],
  ['too thin a plate of AWS D1.1',  { standard: 'AWS-D1.1', position: '1G', thickness: 6 }, { thickness: 5 }, 'No thickness range follows from the thickness on the certificate.'],
  ['up is not down',                { position: 'PF' },         { position: 'PG' }, 'Position PG not qualified (range: PA, PF).'],
  ['V of a test up',                { position: 'PF' },         { position: 'V' }],
  ['V of a test down',              { position: 'PG', progression: 'down' }, { position: 'v (3G ↓)' }],
  ['no such position',              {},                         { position: 'yan' }, 'Position "yan" not recognised.'],
  ['6G covers 5G',                  SIX_G,                      { position: '5G' }],
  ['6G up does not cover 5G down',  SIX_G,                      { position: 'PJ' }, 'Position PJ not qualified (range: PA, PC, PE, PF, H-L045).'],
  ['5G does not cover 6G',          PIPE,                       { position: '6G' }, 'Position H-L045 not qualified (range: PA, PE, PF, PH).'],
  ['a group of fillers',            { fillerGroup: 'FM1' },     { fillerGroup: 'fm3' }, 'Filler group FM3 not qualified (range: FM1, FM2).'],
  ['no group of fillers',           ASME,                       { fillerGroup: 'FM1' }, 'Filler group not recorded.'],
  ['an F-Number under ISO',         { fillerGroup: 'FM1' },     { fillerGroup: '6' }],
  ['the tested F-Number',           { ...ASME, fillerGroup: '4', backing: 'bs' }, { fillerGroup: 'F-No. 4' }],
  ['only with a backing',           { ...ASME, fillerGroup: '4', backing: 'bs' }, { fillerGroup: 'F3', backing: 'ss nb' }, 'F-No. 3 without backing not qualified.'],
  ['a backing',                     { backing: 'bs' },          { backing: 'SS NB' }, 'Backing "ss nb" not qualified (range: ss mb, bs).'],
  ['letters',                       ASME,                       { position: 'OH/F' }, 'Position O not qualified (range: F, H).'],
  ['all positions',                 ASME,                       { position: 'tümü' }, 'Position V, O not qualified (range: F, H).'],
  ['a small pipe of ASME IX',       { ...ASME, position: '3G' }, { product: 'T', diameter: 500, position: 'V' }, 'Position V not qualified (range: F).'],
  ['a large pipe of ASME IX',       { ...ASME, position: '3G' }, { product: 'T', diameter: 700, position: 'V' }],
])('%s', (_, tested, required, ...missing) => {
  // Whatever follows the third column is expected in this order. A row without any text expects an
  // empty list, that is, full coverage.
  expect(lacking(tested, required)).toEqual(missing);
});

// Both edges of validity: the day before the test, then the last day on which the confirmation was
// due, which still counts, and the day after it. The row with a day alone expects no reason.
test.each([
  ['2025-03-02', 'Certificate did not exist on this date (test date 2025-03-03).'],
  ['2025-09-03'],
  [
    '2025-09-04',
    'Certificate not valid: The 6-monthly confirmation was not made by 2025-09-03; certificate invalid (9.1, 9.2). A late confirmation does not restore validity.',
  ],
])('on %s', (today, ...missing) => {
  // Certificate and requirement are both left at their defaults, so the day is the only thing that
  // can give a reason.
  expect(lacking({}, {}, today)).toEqual(missing);
});

test('of the certificates for the process the one that lacks least speaks for the welder, the first of equals', () => {
  // Each certificate gets its place in the list as its number, so the expected "1" is the second
  // one. The result is whether the welder may weld, the certificate chosen and how many reasons
  // remain.
  const names = (...certificates: Patch[]) => {
    const qualifications = certificates.map((patch, at) => certificate({ certNo: `${at}`, ...patch }));
    const { ok, best, missing } = canWeld(emptyWelder({ qualifications }), { process: '141', weld: 'BW' }, TODAY);
    return [ok, best?.qualification.certNo, missing.length];
  };
  // Suspended, so it lacks validity although it is for the process asked for.
  const revoked: Patch = { process: '141', suspended: true };
  // The first lacks the process; the second lacks nothing, which ends the search before the third.
  expect(names({ process: '111' }, { process: '141' }, { process: '142' })).toEqual([true, '1', 0]);
  // None is for 141. The first lacks process and weld type, the second only the process. The third
  // lacks one thing as well, and an equal doesn't replace the earlier one.
  expect(names({ process: '111', weld: 'FW' }, { process: '111' }, { process: '135' })).toEqual([false, '1', 1]);
  // Having the process outweighs the count: the second lacks validity and butt welds, which makes
  // two, yet it replaces the first with its one and is not displaced by the third with its one.
  expect(names({ process: '111' }, { ...revoked, weld: 'FW' }, { process: '135' })).toEqual([false, '1', 2]);
  // Both of the first two are for the process, so the count decides between them: two reasons
  // against one. The third lacks one, too, but not being for the process it can't take over.
  expect(names({ ...revoked, weld: 'FW' }, revoked, { process: '111' })).toEqual([false, '1', 1]);
  // Without certificates there is no best one, but still one reason, so the list is not empty and
  // can't be taken for coverage.
  expect(names()).toEqual([false, undefined, 1]);
});

test('who may weld comes first, then who lacks least, by name; who has left not at all', () => {
  const welder = (name: string, patch: Patch, inactive = false) =>
    emptyWelder({ name, inactive, qualifications: [certificate(patch)] });
  // The order is mixed on purpose to make the sort visible: the one who qualifies is not first,
  // Çelik stands before Can, and Ak would lead by name alone. Ay would qualify but has left.
  const register = [
    welder('Çelik', { process: '111' }),
    welder('Demir', {}),
    welder('Can', { process: '111' }),
    welder('Ak', { process: '111', weld: 'FW' }),
    welder('Ay', {}, true),
  ];
  // Demir lacks nothing. Can and Çelik lack the process, so the name decides. Ak lacks the process
  // and butt welds, and two reasons put that welder last.
  const found = eligibleWelders(register, { process: '135', weld: 'BW' }, TODAY);
  expect(found.map(({ welder: { name } }) => name)).toEqual(['Demir', 'Can', 'Çelik', 'Ak']);
});

test('an issue in the weld log names the welder, what was welded and all that is missing', () => {
  // Gives two reasons, process first and fillet welds second; the texts below rely on that order.
  const { missing } = canWeld(
    emptyWelder({ qualifications: [certificate({})] }),
    { process: '141', weld: 'FW' },
    TODAY,
  );
  // A repair shows its cycle as R2, and the reasons follow one another as sentences.
  expect(issueText({ code: 'K-07', role: 'repair', cycle: 2, missing }, 'tr')).toBe(
    'K-07 (tamir R2): Proses 141 kapsanmıyor (kapsam: 135, 138). Köşe kaynağı (FW) kapsanmıyor.',
  );
  // The same cycle is not shown for a weld that is no repair. Dropping the first reason leaves the
  // fillet welds.
  expect(issueText({ code: 'K-07', role: 'weld', cycle: 2, missing: missing.slice(1) }, 'en')).toBe(
    'K-07: Fillet welds (FW) not qualified.',
  );
});

test('a weld names its welders by their stamps, and its processes', () => {
  // The first two stamps differ in case and in a space at the end, the third is blank.
  const welders = ['k-1', 'K-1 ', ' '].map((stamp) => emptyWelder({ stamp }));
  // Stamps are compared trimmed and in capitals, so both welders stand under K-1, in their order.
  // A blank stamp gets no entry, otherwise welders without one would be found for a weld without
  // one.
  expect([...welderIndex(welders)]).toEqual([['K-1', welders.slice(0, 2)]]);
  // Slash, comma and semicolon separate; a space within a name doesn't. The empty piece after the
  // last semicolon is dropped.
  expect(processesOf({ process: ' 141 / 111, GMAW pulse;' })).toEqual(['141', '111', 'GMAW pulse']);
  expect(processesOf({})).toEqual([]);
});
