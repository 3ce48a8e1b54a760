/*
 * Checks which weld `resolveLinks` puts on which seam: stored links first, then equal codes, then
 * codes that differ only by zeros. Each case goes through `placed`, which builds welds and a bare
 * layout from short strings, resolves them and turns the resulting maps into plain objects of ids.
 * The cases of the table have no segments and compare the links and the welds left over. The last
 * test adds segments and also compares which links were found by a code.
 */
import { expect, test } from 'vitest';
import { newWeld } from '#model/weldlog/record/weld.ts';
import type { LayoutSeam, SeamSegment } from '../plates/tankLayout.ts';
import { resolveLinks } from './resolveLinks.ts';

/**
 * Codes by seam key. The table uses the same shape for its expected links, there with the id of a
 * weld for each key.
 */
type Codes = Record<string, string>;
/**
 * The entries come in the order in which a case writes them, which matters where two seams share a
 * code. They hold no more than key and code, hence the cast: a rule that reads another member of a
 * seam finds it undefined here.
 */
const coded = <Entry>(codes: Codes) => Object.entries(codes).map(([key, code]) => ({ key, code })) as Entry[];

/** Welds are named by their numbers; of two with one number the second has the id "V1'". */
function placed(seams: Codes, stored: Record<string, unknown>, weldNos: string[], segments: Codes = {}) {
  // `indexOf` gives the first weld with the number: for 'V1', 'V1' the second has 0 < 1 and
  // becomes "V1'". A third one would get that same id again, so a case can hold a number twice at
  // most.
  const welds = weldNos.map((weldNo, at) =>
    newWeld({ id: weldNo + (weldNos.indexOf(weldNo) < at ? "'" : ''), weldNo }),
  );
  const layout = { seams: coded<LayoutSeam>(seams), segments: coded<SeamSegment>(segments) };
  // Called directly, not through `linksOf`, so no remembered answer plays a part. The stored
  // entries are passed on unchecked, which lets a case hand in damaged ones such as null.
  const links = resolveLinks({ seamData: stored }, layout, welds);
  const bySeam = Object.fromEntries([...links.bySeam].map(([key, { id }]) => [key, id]));
  const back = Object.fromEntries([...links.seamOfWeld].map(([id, key]) => [key, id]));
  // Both maps must tell the same story. If X were linked to a and b, `seamOfWeld` could hold only
  // one of the two keys, and the maps would differ.
  expect(back).toEqual(bySeam);
  return { bySeam, implicit: [...links.implicit], unplaced: links.unplaced.map(({ id }) => id) };
}

// biome-ignore format: one line is one case
test.each<[string, Codes, Record<string, unknown>, string[], Codes, string[]]>([
  ['the stored weld, whatever its number',       { a: 'V1' },                    { a: { weldId: 'X' } },                       ['V1', 'X'],                { a: 'X' },                 ['V1']],
  ['the weld with its code',                     { a: 'V1', b: 'V2' },           {},                                           ['V2', 'V3'],               { b: 'V2' },                ['V3']],
  ['however people write it',                    { a: 'hi - 1' },                {},                                           ['Hİ-1'],                   { a: 'Hİ-1' },              []],
  ['the first of two with its code',             { a: 'V1' },                    {},                                           ['V1', 'V1'],               { a: 'V1' },                ["V1'"]],
  ['one each for two seams with one code',       { a: 'V1', b: 'V1' },           {},                                           ['V1', 'V1'],               { a: 'V1', b: "V1'" },      []],
  ['without leading zeros',                      { a: 'T1-V1-3' },               {},                                           ['T1-V01-003'],             { a: 'T1-V01-003' },        []],
  ['a zero that stands alone stays',             { a: 'V-0' },                   {},                                           ['V-', 'V-00'],             { a: 'V-00' },              ['V-']],
  ['with its very code before any other',        { a: 'V-1' },                   {},                                           ['V-01', 'V-1'],            { a: 'V-1' },               ['V-01']],
  ['none where zeros leave a doubt: two welds',  { a: 'V-001' },                 {},                                           ['V-01', 'V-1'],            {},                         ['V-01', 'V-1']],
  ['none where zeros leave a doubt: two seams',  { a: 'V-001', b: 'V-01' },      {},                                           ['V-1'],                    {},                         ['V-1']],
  ['none when a user has said so',               { a: 'V1' },                    { a: { weldId: '' } },                        ['V1'],                     {},                         ['V1']],
  ['one weld lies on one seam',                  { a: 'V1', b: 'V2' },           { b: { weldId: 'X' }, a: { weldId: 'X' } },   ['X', 'V2'],                { a: 'X', b: 'V2' },        []],
  ['its stored weld is gone',                    { a: 'V1' },                    { a: { weldId: 'gone' } },                    ['V1'],                     { a: 'V1' },                []],
  ['a stored link goes before a code',           { a: 'V1', b: 'V2' },           { b: { weldId: 'V1' } },                      ['V1'],                     { b: 'V1' },                []],
  ['damaged entries count as missing',           { a: 'V1', b: 'V2' },           { a: null, b: { weldId: 7 } },                ['V1', 'V2'],               { a: 'V1', b: 'V2' },       []],
  ['no code and no number',                      { a: '', b: ' ' },              {},                                           ['', ' '],                  {},                         ['', ' ']],
])('a seam takes %s', (_, seams, stored, welds, bySeam, unplaced) => {
  // `toMatchObject` accepts links beyond the expected ones, but the list of unplaced welds must be
  // equal in full. So a case has to name every weld that is left over: one that was linked by
  // mistake is then missing from the list.
  expect(placed(seams, stored, welds)).toMatchObject({ bySeam, unplaced });
});

test('whole seams choose before segments, and what was found by its code is told apart', () => {
  // H and HS:1 both bear the code H1, but there is only one such weld: H gets it and HS:1 stays
  // empty. HS:2 has its weld from the stored entry, before any code is compared.
  const found = placed({ H: 'H1' }, { 'HS:2': { weldId: 'H1-02' } }, ['H1', 'H1-02'], {
    'HS:1': 'H1',
    'HS:2': 'H1-02',
  });
  // Compared in full, `implicit` included: H is in it, HS:2 is not, although the number of its
  // weld equals its code as well.
  expect(found).toEqual({ bySeam: { H: 'H1', 'HS:2': 'H1-02' }, implicit: ['H'], unplaced: [] });
});
