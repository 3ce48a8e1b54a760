/*
 * Runs all rules on tanks of several standards and checks that the sources they cite can be shown
 * in English. Each row of the table overrides parts of a common tank; trialRun turns that and the
 * shared welds into drafts, and settleMarks makes marks of these. The sources of the marks and
 * those from ruleSourcesFor go through sourceIn, and a note that comes back unchanged, or Turkish
 * left in any part, fails the test.
 */
import { expect, test } from 'vitest';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { sourceIn } from '../marks/english.ts';
import { ruleSourcesFor } from '../marks/ruleSources.ts';
import { trialCourse, trialRun } from '../rules/trialRun.ts';
import { allRules } from './ruleMarks.ts';
import { settleMarks } from './seamPass.ts';

const thick = (...all: number[]) => ({ courses: all.map((thickness) => trialCourse({ thickness })) });
const pos = { mode: 'angle', angle: 0 };
const openings = [{ id: 'o', tag: 'M1', size: 600, padDia: 1200, elevation: 1200, onSeamAccepted: true, pos }];

/**
 * The place in the list gives tag and angle, and what is passed wins over the defaults. In OLD the
 * door is K4 at 120 and the first replacement K5 at 150; a patch put in before that would make K5
 * another one, while the welds name K5-L.
 */
const patchesOf = (...all: object[]) =>
  all.map((more, at) => ({ tag: `K${at}`, elevation: 1200, w: 1000, h: 1000, thickness: 12, angle: 30 * at, ...more }));
const INSERTS = [{}, { hasOpening: true }, { h: 2400 }, { h: 2400, thickness: 28 }].map((one) => ({
  ...one,
  kind: 'insert',
}));

const from = (seams: Readonly<Record<string, string>>) => ({
  seamData: Object.fromEntries(Object.entries(seams).map(([seam, origin]) => [seam, { origin }])),
});
const [NEW, ON_OLD, REPAIRED] = ['newNew', 'newExisting', 'repaired'];
const OLD = {
  ...thick(12, 28),
  api653: { enabled: true, reconstructed: true },
  patches: patchesOf(
    ...INSERTS,
    { kind: 'door', elevation: 2000, h: 2000 },
    ...[12, 30].flatMap((thickness) => [
      { thickness, kind: 'replacement' },
      { thickness, kind: 'replacement', shape: 'circle' },
    ]),
  ),
  bottomPatches: [{}, { kind: 'weldRepair' }].map((one) => ({ shape: 'circle', w: 400, radius: 14_900, ...one })),
};

/** Each of them has a rejected film. */
const welds: Record<string, Partial<WeldRecord>> = { 'K5-L': {} };
// Odd numbers get two welders of their own, such as A3 B3, while the even vertical ones share C.
for (const course of [1, 2, 3]) {
  for (let n = 1; n <= 8; n++) {
    welds[`V${course}-0${n}`] = { welders: n % 2 ? `A${n} B${n}` : 'C' };
    if (course < 3) welds[`H${course}-0${n}`] = { welders: 'D' };
  }
}
for (const [code, weld] of Object.entries(welds)) {
  Object.assign(weld, { wps: code, process: code });
  weld.ndt = [{ id: code, method: 'RT', cycle: 0, result: 'reject', date: '2025-02-01' }];
}

/**
 * Letters count anywhere, words only when they stand alone: "ve" isn't found in "vertical", and
 * "not" needs a digit after it, so the English word passes. Without the g flag, test() keeps no
 * position between calls.
 */
const TURKISH =
  /[çğıöşüÇĞİÖŞÜ]|\b(Tablo|Ek|not \d|yatay|boyuna|paslanmaz|akma|alt|sol|dizel|taban|kaynak|ve|tam|için)\b/i;

// biome-ignore format: one line is one tank
test.each<[string, object]>([
  ['API 650',              thick(10, 20, 28)],
  ['API 650, other tests', { ...thick(20), ndtRules: { annularJoint: 'double', bottomTest: 'LT', shellBottom: 'PT', roofTest: 'VB' } }],
  ['API 650, still others', { ndtRules: { shellBottom: 'LT', roofTest: 'PT' } }],
  ['API 650, an open roof', { ndtRules: { shellBottom: 'VB', roofGasTight: false } }],
  ['EN 14015',             { standard: 'EN14015', ...thick(12, 20, 35) }],
  ['EN 14015, strong',     { standard: 'EN14015', ...thick(12, 20, 35), en14015: { yield: 'ge355' } }],
  ['EN 14015, stainless',  { standard: 'EN14015', ...thick(6, 12, 20), en14015: { material: 'stainless' } }],
  ['API 620',              { standard: 'API620', ...thick(32, 12, 10), api620: { backingStrips: true } }],
  ['API 620, all of it',   { standard: 'API620', ...thick(12, 12), api620: { efficiency: 'full', uniformBottom: false } }],
  ['API 653',              { ...OLD, ...from({ 'V:0:1': ON_OLD, 'V:0:2': NEW, 'V:0:3': REPAIRED, 'V:1:1': ON_OLD, 'H:0': ON_OLD, SB: ON_OLD, 'AS:1': REPAIRED }) }],
  ['API 653, segments',    { ...OLD, ...from({ 'HS:0:1': ON_OLD, 'HS:0:2': REPAIRED, 'HS:0:3': NEW }) }],
])('English readers find no Turkish in what the rules say of a film: %s', (_, tank) => {
  // The tank is spread last, so the patches of OLD replace these inserts instead of joining them;
  // that is why OLD lists them itself.
  const { context, links, drafts } = trialRun(allRules, { openings, patches: patchesOf(...INSERTS), roof: {}, ...tank }, welds);
  const sources = [...settleMarks(context, links, drafts), ...ruleSourcesFor(context.t)].map(({ source }) => source);
  const missed = sources.filter((source) => {
    const { edition, clause, note } = sourceIn(source, 'en');
    return note === source.note || TURKISH.test(`${edition} ${clause} ${note}`);
  });
  expect([...new Set(missed.map(({ note }) => note))]).toEqual([]);
  // With no sources nothing could be missed, and the check above would pass on an empty run.
  expect(sources.length).toBeGreaterThan(100);
});
