/*
 * Checks how the tab of templates is grouped, how drawn pictures are kept, and which part of a
 * drawing a picture shows. The first two are tried with the real catalogue of ready-made joints,
 * so a change to its categories or their sizes has to be carried over to the expected lists. The
 * cache of pictures belongs to its module and isn't emptied here, so the order of calls on it
 * matters.
 */
import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { makePass, makeWeldSymbol } from '#model/drawing/objects.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { BUILTIN_TEMPLATES, builtinTemplateMetas } from '#model/templates/builtin/catalogue.ts';
import { builtinThumb, cachedBuiltinThumb } from './builtinThumb.ts';
import { focusRegion } from './focusRegion.ts';
import { knownCategories, templateSections } from './templateSections.ts';

test('ready-made joints come in the order of their catalogue, those of the library by category', () => {
  const builtins = builtinTemplateMetas('en');
  const [ready, own] = templateSections(
    builtins,
    ['Zeta', '', 'Alfa', 'Zeta'].map((category, i) => ({ id: `${i}`, title: '', category })),
    'Other',
  );
  expect(ready?.groups.map(([category, items]) => `${category} ${items.length}`)).toEqual([
    'Plate butt joints 3',
    'Fillet and T-joints 2',
    'Pipe 5',
    'Structural steel (AWS D1.1) 3',
    'Storage tank (API 650) 2',
  ]);
  // The template with id 1 has an empty category and stands under "Other", which is sorted among
  // the real names. Within "Zeta" the order of the input stays: 0 before 3.
  expect(own?.groups.map(([category, items]) => [category, ...items.map(({ id }) => id)])).toEqual([
    ['Alfa', '2'],
    ['Other', '1'],
    ['Zeta', '0', '3'],
  ]);
  expect(templateSections(builtins, [], 'Other')).toHaveLength(1);
  // " Pipe " is trimmed first, so it equals the category of the catalogue and is listed once.
  expect(
    knownCategories([{ id: '', title: '', category: ' Pipe ' }], builtins).filter((c) => c === 'Pipe'),
  ).toHaveLength(1);
});

test('every ready-made joint has a picture, and one that can not be drawn is not tried again', () => {
  for (const { id } of BUILTIN_TEMPLATES) {
    // Has to come before `builtinThumb`, which fills the cache for this id and language.
    expect(cachedBuiltinThumb(id, 'tr')).toBeUndefined();
    expect(builtinThumb(id, 'tr')).toMatch(/^data:image\/svg\+xml;charset=utf-8,%3C/);
    expect(cachedBuiltinThumb(id, 'tr')).toBe(builtinThumb(id, 'tr'));
  }
  // The cached value is null and not undefined: null says that drawing was tried and failed,
  // undefined would have it tried again.
  expect([builtinThumb('none', 'tr'), cachedBuiltinThumb('none', 'tr')]).toEqual([null, null]);
  // English has a map of its own, so this is drawn anew although the Turkish pictures are already
  // kept.
  expect(decodeURIComponent(builtinThumb('iso-tee-k20', 'en') ?? '')).toContain('Back gouge');
});

test('of two welds the picture shows the one at which the symbol points', () => {
  const doc = createDocument();
  const pass = (x: number) => makePass({ x, pts: rectangle(2, 2), number: 1 });
  doc.objects.push(pass(0), pass(3), pass(200), pass(203));
  // The weld reaches from -2 on the left to 2 in height, and being small it gets the least room of
  // 18 mm: -2 - 1.4 * 18 = -27.2, and 2 + 18 = 20. The passes around 200 don't widen the region.
  expect(focusRegion(doc)).toMatchObject({ minX: expect.closeTo(-2 - 1.4 * 18), maxY: 20 });
  const symbol = makeWeldSymbol({
    anchor: { kind: 'point', p: { x: 190, y: 0 }, marker: 'arrow' },
    offset: { x: 10, y: -10 },
    symbol: { arrowSide: { weldType: 'fillet' }, otherSide: null },
  });
  doc.objects.push(symbol);
  // The arrow at 190 is close to the passes at 200 and 203. Had the first pair been chosen, `minX`
  // would be -27.2 or less; the bound of 150 leaves space for the symbol's own box, which is
  // joined to the region.
  expect(focusRegion(doc)?.minX).toBeGreaterThan(150);
  expect(focusRegion(createDocument())).toBeUndefined();
});
