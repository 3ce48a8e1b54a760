import { produce } from 'immer';
import { expect, test } from 'vitest';
import { emptyPqrRef } from '#model/wps/emptySections.ts';
import { defaultPqr, newTensile } from '#model/wps/pqr.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { createDocument } from './document.ts';
import { applyUnits } from './drawingUnits.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['mm', 'in',     1 / 8, '0.5'],
  ['mm', 'inFrac', 1 / 8, '0.5'],
  ['in', 'inFrac', 1 / 4, '12,7'],
  ['in', 'mm',     2,     '322.58'],
] as const)('from %s to %s the grid step is %s and a thickness of 12,7 reads %s', (from, to, gridStep, thickness) => {
  const doc = createDocument();
  Object.assign(doc.settings, { units: from, gridStep: 1 / 4 });
  doc.wps.materials = [newWpsMaterial({ thickness: '12,7' })];
  const { settings, wps } = produce(doc, (draft) => applyUnits(draft, to));
  expect([settings.units, settings.gridStep, wps.materials[0]?.thickness]).toEqual([to, gridStep, thickness]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['mm',     'inFrac', { heatInputMax: '1.23',  thickness: '10',  diameter: '60.3' }, { heatInputMax: '31.242', thickness: '0.3937' }],
  ['inFrac', 'mm',     { heatInputMax: '31.37', thickness: '3/8', diameter: '' },     { heatInputMax: '1.235',  thickness: '9.53' }],
  ['in',     'mm',     { heatInputMax: '40.61', thickness: '0.5', diameter: '2.375' }, { heatInputMax: '1.5988', thickness: '12.7' }],
] as const)('tested values go from %s to %s and back', (from, to, tested, converted) => {
  const doc = createDocument();
  doc.settings.units = from;
  doc.wps.pqrRef = emptyPqrRef(tested);
  doc.pqr = defaultPqr({ variables: emptyPqrRef(tested), tensile: [newTensile({ thickness: '10' })] });
  const there = produce(doc, (draft) => applyUnits(draft, to));
  expect(there.wps.pqrRef).toMatchObject(converted);
  expect(there.pqr).toMatchObject({ variables: converted, tensile: [{ thickness: '10' }] });
  const back = produce(there, (draft) => applyUnits(draft, from));
  expect(back.wps.pqrRef).toMatchObject({ ...tested, thickness: tested.thickness === '3/8' ? '0.375' : tested.thickness });
});
