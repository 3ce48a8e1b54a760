/*
 * Builds all drawings for one fixed day and checks them as a user would meet them: passes and
 * their rows, findings of the rules, anchors, written sizes and dates. The list is built once and
 * shared, so tests must not change it. Passes are condensed into a short text, which lets one
 * table show the layers, sides and roles of all the drawings.
 */
import { expect, test } from 'vitest';
import { resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { serializeDocument } from '#model/drawing/document.ts';
import { isAnnotation, isPart, type PassPart } from '#model/drawing/objects.ts';
import { parseDocument } from '#model/drawing/parseDocument.ts';
import { passesOf } from '#model/templates/builtin/place.ts';
import { evaluate } from '#model/wpsrules/findings/evaluate.ts';
import { fromWps } from '#model/wpsrules/input/wpsInput.ts';
import { buildDemoDrawings } from './buildDemoDrawings.ts';

const drawings = buildDemoDrawings(new Date(2025, 5, 16, 8));

const byNumber = (a: PassPart, b: PassPart) => a.number - b.number;
/**
 * A pass without a role gets no letter in the plan.
 */
const ROLES = { root: 'r', backGouging: 'g', penetration: 'p' };
/** "1r | 2 3": the passes of each layer; those of side B follow a slash. */
const plan = (passes: PassPart[]) => {
  // Sorting comes before grouping, so numbers rise within a layer. The layers come out in
  // ascending order because an object lists integer-like keys that way. Passes of side A carry no
  // side at all, hence the undefined below.
  const layersOn = (side: PassPart['side']) =>
    Object.values(Object.groupBy(passes.filter((pass) => pass.side === side).sort(byNumber), ({ layer }) => `${layer}`))
      .map((layer) => layer?.map(({ number, role }) => `${number}${role ? ROLES[role] : ''}`).join(' '))
      .join(' | ');
  // A joint welded from one side has an empty text for B, which is dropped together with the
  // slash.
  return [layersOn(undefined), layersOn('B')].filter(Boolean).join(' / ');
};

test('each drawing has its passes in their layers, a row for each, and the errors that it is to show', () => {
  const shown = drawings.map(({ file, doc }) => {
    const passes = passesOf(doc);
    // Warnings and other milder findings may come and go; only errors are pinned.
    const errors = evaluate(fromWps(doc, {})).filter(({ severity }) => severity === 'error');
    // Rows must stand in the order of the pass numbers, without a gap, a surplus or a duplicate.
    expect(doc.wps.rows.map(({ pass }) => pass)).toEqual(passes.map(({ number }) => number).sort((a, b) => a - b));
    return [file, plan(passes), errors.map(({ ruleId, passNumber }) => `${ruleId} ${passNumber}`).join()];
  });
  // Two errors are there on purpose, one in the first drawing and one in the fifth. A changed rule
  // or value that adds or removes an error fails here.
  expect(shown).toEqual([
    ['01 Tek V levha alın (WPS-ÖM-001).velkor', '1r | 2 | 3 4 | 5 6', 'pqr-heat-high 6'],
    ['02 Çift V (X) levha alın (WPS-ÖM-002).velkor', '1r | 2 3 | 4 5 6 / 7g | 8 9 | 10 11', ''],
    ['03 T köşe aralıklı şaşırtmalı (WPS-ÖM-003).velkor', '1 / 2', ''],
    ['04 Boru V alın 6 inç Sch 80 (WPS-ÖM-004).velkor', '1r | 2 | 3 | 4 5', ''],
    ['05 Dirsek 90 ve WN flanş (WPS-ÖM-005).velkor', '1r | 2 | 3 4', 'tig-polarity 1'],
    ['06 Kurt ağzı dal birleşimi 45 derece (WPS-ÖM-006).velkor', '1r | 2 | 3', ''],
    ['07 Soket kaynağı 1 inç (WPS-ÖM-007).velkor', '1r | 2', ''],
  ]);
});

test('a drawing is whole: nothing in it needs repair, and every symbol and note points at a part', () => {
  for (const { doc } of drawings) {
    // Reading repairs what is incomplete, so an unchanged round trip shows that nothing had to be
    // mended.
    expect(parseDocument(serializeDocument(doc))).toEqual(doc);
    for (const object of doc.objects.filter(isAnnotation)) {
      // A free text has no anchor to resolve.
      if (object.type === 'text') continue;
      expect(object.anchor.kind).toBe('edge');
      expect(resolveAnchor(doc, object.anchor)).not.toBeNull();
    }
  }
});

test('the leg of the socket weld is written as it is drawn', () => {
  const socket = drawings.find(({ key }) => key === 'socket')?.doc;
  const fillet = socket?.objects.find((o) => isPart(o) && o.fitting?.role === 'filletT');
  // The drawing is in millimetres and the procedure in inches: 5.7 / 25.4 = 0.224.
  expect(fillet && 'fitting' in fillet && fillet.fitting?.p.leg).toBe(5.7);
  expect(socket?.wps.size.z).toBe('0.224');
});

test('a day later all its days are a day later', () => {
  const daysOf = ({ doc }: (typeof drawings)[number]) => [doc.meta.createdAt, doc.wps.header.date, doc.pqr?.date];
  const later = buildDemoDrawings(new Date(2025, 5, 17, 23));
  // Counted back from 16 June: created 46 days before, the procedure dated 30 and the
  // qualification 40 days before.
  expect(daysOf(drawings[0] as (typeof drawings)[number])).toEqual([
    new Date(2025, 4, 1, 9, 30).toISOString(),
    '2025-05-17',
    '2025-05-07',
  ]);
  // The second build runs at 23:00 instead of 8:00, yet creation stays at 9:30: the day of
  // building moves the dates, its hour does not.
  expect(daysOf(later[0] as (typeof drawings)[number])).toEqual([
    new Date(2025, 4, 2, 9, 30).toISOString(),
    '2025-05-18',
    '2025-05-08',
  ]);
});
