/*
 * Changes the numbering of a tank with one course and compares the weld numbers, skipped ids and
 * seam codes that result. The tests go through `apply`, which links the welds to a first layout,
 * makes the change and builds a second layout from its result. On the way it asserts that the
 * links are still the same, so a test fails also when a weld moves to another seam.
 */
import { expect, test } from 'vitest';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { buildLayout } from '../layout/buildLayout.ts';
import { resolveLinks } from '../links/resolveLinks.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { SEQUENTIAL_DEFAULT } from '../record/scheme.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { applySchemeChange, type SchemeChange } from './schemeChange.ts';

/** Three vertical seams; the last one stands at 0°, where a scheme begins to count. */
const course = {
  ...{ height: 2400, thickness: 8, plateLength: 6291, plateCount: 3, closureLength: 0, startOffset: 0 },
  closure: 'closed' as const,
};
const tank = defaultTank({ diameter: 6000, courses: [course] });

/** Applies the change to a project whose welds have these numbers, which are their ids too. */
function apply(change: Partial<SchemeChange>, numbers: readonly string[], of: TankDefinition = tank) {
  const welds = numbers.map((weldNo) => newWeld({ id: weldNo, weldNo }));
  const before = buildLayout(of);
  const { bySeam, seamOfWeld } = resolveLinks(of, before, welds);
  const linkOf = (key: string) => bySeam.get(key)?.id;
  // The change is spread last, so a test can replace any of these defaults.
  const all = { scheme: SEQUENTIAL_DEFAULT, mode: 'rename', before, buildLayout, linkOf, ...change } as const;
  const result = applySchemeChange({ tank: of, welds }, all);
  const after = buildLayout(result.tank);
  // Codes and numbers may differ now, but each weld must be found on the seam it had before.
  expect(resolveLinks(result.tank, after, result.welds).seamOfWeld).toEqual(seamOfWeld);
  return { ...result, numbers: result.welds.map(({ weldNo }) => weldNo), after };
}

const custom = (V: string) => ({ ...SEQUENTIAL_DEFAULT, preset: 'custom', pad: 2, templates: { V } }) as const;

test.each([
  // The second weld was found without its zero: its number is its own.
  ['the codes of their seams', '{prefix}{kind}-{seq}', ['v1-01', 'V1-2', 'P-7'], ['S-VW-02', 'V1-2', 'P-7'], []],
  ['each the number of another', 'V1-{seq}', ['V1-01', 'V1-02', 'V1-03'], ['V1-02', 'V1-03', 'V1-01'], []],
  ['but none that another weld holds', 'W{seq}', ['V1-01', 'V1-02', 'w02'], ['V1-01', 'W03', 'w02'], ['V1-01']],
  ['and one of them, when it is one for all', 'V', ['V1-01', 'V1-02'], ['V', 'V1-02'], ['V1-02']],
] as const)('welds take %s', (_, template, before, after, skipped) => {
  // Counting starts at V:0:3, so V:0:1 is second and V:0:2 third. With 'V1-{seq}' the three
  // numbers rotate without conflict, since all their holders are renamed at once. With 'W{seq}'
  // the first weld would get W02, which the unlinked 'w02' holds: capitals make no difference.
  const result = apply({ scheme: custom(template) }, before);
  expect([result.numbers, result.skipped]).toEqual([after, skipped]);
});

test('a weld that keeps its number stands in the way of the next one', () => {
  const notLinked = { ...tank, seamData: { 'V:0:3': { weldId: '' } } };
  // The third weld has no link and holds V1-03. So the second can't take that and holds V1-02,
  // which the first would have got.
  const result = apply({ scheme: custom('V1-{seq}') }, ['V1-01', 'V1-02', 'V1-03'], notLinked);
  expect([result.numbers, result.skipped]).toEqual([
    ['V1-01', 'V1-02', 'V1-03'],
    ['V1-01', 'V1-02'],
  ]);
});

test('a weld stays on its seam when another one now bears the same code', () => {
  const ownCode = { ...tank, seamData: { 'V:0:3': { code: 'S-VW-2' } } };
  const { after, numbers } = apply({}, ['S-VW-2'], ownCode);
  // The first seam gets S-VW-2 by counting, the third has it from its user. A code alone no longer
  // tells which seam the weld is on.
  expect(after.seams.slice(0, 3).map(({ code }) => code)).toEqual(['S-VW-2', 'S-VW-3', 'S-VW-2']);
  expect(numbers).toEqual(['S-VW-2']);
});

test('for new seams only, all that is there keeps its code', () => {
  const seamData = { 'V:0:2': { code: 'own', origin: 'repaired' }, 'V:0:3': null };
  const codesOf = ({ plates, seams, segments }: TankLayout) =>
    [...plates, ...seams, ...segments].map(({ code }) => code);
  const { tank: pinned, welds, after } = apply({ mode: 'newOnly' }, ['V1-01'], { ...tank, seamData });
  expect(codesOf(after)).toEqual(codesOf(buildLayout({ ...tank, seamData })));
  expect(welds[0]?.weldNo).toBe('V1-01');

  // Starts from the pinned tank: once its codes are taken back, the scheme's own count shows, with
  // V:0:3 first.
  const reset = apply({ resetCodes: true }, ['V1-01'], pinned);
  expect(reset.after.seams.slice(0, 3).map(({ code }) => code)).toEqual(['S-VW-2', 'S-VW-3', 'S-VW-1']);
  // Taking back a code leaves the other fields of the entry.
  expect(reset.tank.seamData['V:0:2']).toEqual({ origin: 'repaired' });
});
