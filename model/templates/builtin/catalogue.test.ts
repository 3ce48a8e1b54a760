import { expect, test } from 'vitest';
import { resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { makePlate, makeText } from '#model/drawing/objects.ts';
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { regenerateBranch } from '#model/joints/branch/standingBranches.ts';
import { evaluate } from '#model/wpsrules/findings/evaluate.ts';
import { fromWps } from '#model/wpsrules/input/wpsInput.ts';
import { BUILTIN_TEMPLATES, buildBuiltinTemplate, builtinTemplateFile, builtinTemplateMetas } from './catalogue.ts';
import { contentBox, fitViews } from './fitViews.ts';
import { edgeAnchor, passesOf, plates } from './place.ts';
import { T } from './procedure.ts';

const ROLES = { root: 'r', backGouging: 'g', penetration: 'p' };
/** "1r 2 7Bg": the number, the side B, root and gouged. */
const passesIn = (doc: DrawingDocument) =>
  passesOf(doc)
    .sort((a, b) => a.number - b.number)
    .map(({ number, side = '', role }) => `${number}${side}${role ? ROLES[role] : ''}`)
    .join(' ');

// biome-ignore format: a table is read by columns
test.each([
  ['iso-plate-v12',         '1r 2 3 4 5 6',                       '90-110 100-130 140-170 140-170 140-160 140-160'],
  ['iso-plate-x25',         '1r 2 3 4 5 6 7Bg 8B 9B 10B 11B 12B', '160-180 240-280 240-280 240-280 220-250 220-250 220-250 240-280 240-280 240-280 220-250 220-250'],
  ['iso-plate-saw20',       '1r 2 3B 4B',                         '500-550 550-600 600-650 550-600'],
  ['iso-tee-a5',            '1r 2B',                              '260-290 260-290'],
  ['iso-tee-k20',           '1r 2 3 4 5Bg 6B 7B 8B',              '160-180 230-260 230-260 230-260 210-240 230-260 230-260 230-260'],
  ['asme-pipe-6in',         '1r 2 3 4 5',                         '90-110 70-90 100-130 100-130 100-130'],
  ['asme-p91-2in',          '1r 2 3',                             '80-100 65-85 65-85'],
  ['iso-ss304l-4in',        '1r 2',                               '60-75 70-90'],
  ['asme-socket-2in',       '1r 2',                               '80-100 70-90'],
  ['asme-branch-4on8',      '1r 1r 2 2 3 3 4 4',                  '90-110 70-90 100-125 100-125'],
  ['aws-cjp-bu4a',          '1r 2 3 4 5 6 7 8 9 10 11 12',        '200-230 240-280 240-280 240-280 240-280 240-280 240-280 240-280 220-250 220-250 220-250 220-250'],
  ['aws-pjp-btcp4',         '1r 2 3 4',                           '200-230 230-270 230-270 230-270'],
  ['aws-fillet-8',          '1r 2B',                              '250-280 250-280'],
  ['api650-shell-vertical', '1r 2 3Bg 4B',                        '90-115 120-145 90-115 120-145'],
  ['api650-shell-bottom',   '1r 2 3B 4B',                         '220-250 220-260 220-250 220-260'],
])('%s has passes, and a procedure that speaks of each of them', (id, passes, currents) => {
  const doc = parseDocument(builtinTemplateFile(id, 'en').vnl);
  expect(passesIn(doc)).toBe(passes);
  expect(doc.wps.rows.map(({ current }) => current).join(' ')).toBe(currents);
  expect(evaluate(fromWps(doc)).filter(({ severity }) => severity === 'error')).toEqual([]);

  const symbol = doc.objects.find((o) => o.type === 'weld');
  expect(symbol?.anchor).toMatchObject({ kind: 'edge', t: expect.toSatisfy((t: number) => t >= 0 && t <= 1) });
  expect(symbol && resolveAnchor(doc, symbol.anchor)).not.toBeNull();
  expect(symbol?.symbol.tail?.wpsRef).toBe(doc.wps.header.number);

  const { w, h } = doc.views[1];
  const { minX = NaN, minY = NaN, maxX = NaN, maxY = NaN } = contentBox(doc) ?? {};
  expect([-minX, maxX].every((x) => x < w / 2) && [-minY, maxY].every((y) => y < h / 2)).toBe(true);
});

test('an English reader finds no Turkish in a template: neither words nor decimal commas', () => {
  const written = BUILTIN_TEMPLATES.flatMap(({ id }) => {
    const { objects, wps, meta } = buildBuiltinTemplate(id, 'en');
    return JSON.stringify([objects, wps, meta]).match(/"[^"]*"/g) ?? [];
  });
  const isTurkish = (text: string) => /[ığşçöüİĞŞÇÖÜ]|%\d|\d,\d/.test(text.replace(/ŞB-\w+-\d+/, ''));
  expect([...new Set(written.filter(isTurkish))]).toEqual([]);
});

test('each build of a template is a drawing of its own, made now', () => {
  const now = new Date('2025-03-07T10:00:00Z');
  const [first, second] = [1, 2].map(() => buildBuiltinTemplate('builtin:aws-fillet-8', 'en', now));
  expect(first?.meta).toEqual({
    title: 'Fillet weld 8 mm (5/16″) both sides · 2F',
    tags: ['template', 'plate', 'fillet', 'T', 'prequalified', 'AWS D1.1', 'FCAW'],
    createdAt: now.toISOString(),
    updatedAt: now.toISOString(),
  });
  expect(first?.id).not.toBe(second?.id);
  const symbols = [first, second].map((doc) => doc?.objects.find((o) => o.type === 'weld')?.symbol);
  expect(symbols[0]).toEqual(symbols[1]);
  expect(symbols[0]?.arrowSide).not.toBe(symbols[1]?.arrowSide);
  expect(() => builtinTemplateFile('builtin:none', 'en')).toThrow('Şablon yok: builtin:none');
});

test('the library lists them by the language', () => {
  const metas = builtinTemplateMetas('en');
  expect(new Set(metas.map(({ id }) => id)).size).toBe(BUILTIN_TEMPLATES.length);
  expect([...new Set(metas.map(({ category }) => category))]).toEqual([
    'Plate butt joints',
    'Fillet and T-joints',
    'Pipe',
    'Structural steel (AWS D1.1)',
    'Storage tank (API 650)',
  ]);
  expect(metas[0]).toMatchObject({ id: 'builtin:iso-plate-v12', badge: 'ISO 15614-1', builtin: true });
});

test('a branch of another angle keeps the passes of the template, and no weld is drawn twice', () => {
  const doc = buildBuiltinTemplate('asme-branch-4on8');
  const wall = doc.objects.find((o) => o.type === 'shape' && o.branch?.role === 'wallHeel');
  const pieces = doc.objects.map(({ id }) => id);
  expect(regenerateBranch(doc, wall?.id ?? '', { count: 12 })).toBeDefined();
  expect(doc.objects.map(({ id }) => id)).toEqual(pieces); // also the wall that the template has shortened
  expect(regenerateBranch(doc, wall?.id ?? '', { theta: 60 })).toBeDefined();
  expect(passesIn(doc)).toBe('1r 1r 2 2 3 3 4 4');
});

test.each([
  [2.5, -0.5], // halves of the middle go up
  [-2.5, -0.5],
  [0, 0],
])('what lies about x = %s comes to lie in the middle of views that hold it', (x, left) => {
  const doc = createDocument();
  doc.objects.push(makePlate({ x, w: 50, t: 10 }));
  fitViews(doc);
  expect(doc.objects).toMatchObject([{ x: left }]);
  expect(doc.views).toEqual({ 1: { w: 100, h: 70 }, 2: { w: 100, h: 70 } });
});

test('an arrow ends on the nearest edge of that name, or on the place itself', () => {
  const plate = makePlate({ w: 50, t: 10 });
  expect(edgeAnchor([plate], { x: 40, y: 4 }, ['top'])).toEqual({
    kind: 'edge',
    ref: { obj: plate.id, edge: 'top' },
    t: 1,
  });
  const place = { kind: 'point', p: { x: 1, y: 1 }, marker: 'arrow' };
  expect(edgeAnchor([plate], { x: 1, y: 1 }, ['hole'])).toEqual(place);
  expect(edgeAnchor(plates([makeText()]), { x: 1, y: 1 })).toEqual(place);
});

test('a tensile test of 118.6 kN on 25.1 × 10 mm has a strength of 473 MPa', () => {
  expect(T('T1', '25.1', '10.0', '118.6', 'BM')).toMatchObject({ rm: '473', area: '', result: 'pass' });
});
