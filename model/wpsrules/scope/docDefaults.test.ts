/*
 * Checks that docDefaults turns a drawing's welding procedure into the starting values of the
 * calculator. The helper lays a few changed members over the default procedure in a fresh
 * document, so a case states just what it is about, and the assertions look at those fields alone.
 */
import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { emptyPqrRef } from '#model/wps/emptySections.ts';
import { defaultWps, newWpsMaterial, type WpsRecord } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { docDefaults } from './docDefaults.ts';

const defaults = (members: Partial<WpsRecord>) =>
  docDefaults({ ...createDocument(), wps: { ...defaultWps(), ...members } });

test('the calculator starts from the test piece of the drawing', () => {
  const { joint, size } = defaultWps();
  // The blank thickness of the first material has to be passed over, so t is 12. The diameter
  // keeps its decimal comma because it stays a text.
  const materials = [newWpsMaterial({ thickness: ' ' }), newWpsMaterial({ thickness: '12', diameter: '60,3' })];
  // A stored row without a process must neither fail nor hide the 135 of the row after it.
  const rows = [{ id: 'a' } as never, newWpsRow({ process: '135' })];
  const fillet = defaults({
    joint: { ...joint, type: 'köşe', layers: 'single' },
    size: { ...size, a: '5' },
    materials,
    rows,
  });
  expect(fillet).toMatchObject({ joint: 'FW', a: '5', t: '12', D: '60,3', process: '135', multiRun: false, level: 2 });
  expect(defaults({ pqrRef: { ...emptyPqrRef(), thickness: '6 / 20' } }).t).toBe('6');
  // A throat size left in a butt weld's procedure must not reach the calculator.
  expect(defaults({ size: { ...size, a: '5' } })).toMatchObject({ joint: 'BW', a: '', multiRun: true });
});

test('impact tests count only where impact properties are required', () => {
  const tested = { level: 1, impactTested: true } as const;
  expect(defaults({ qualification: tested })).toMatchObject({ level: 1, impactRequired: false, impactTested: false });
  expect(defaults({ qualification: { ...tested, impactRequired: true } })).toMatchObject({ impactTested: true });
});
