import { expect, test } from 'vitest';
import { defaultWps, normalizeWps } from './wps.ts';

test.each([null, 'text', [], undefined])('%j is an empty record', (stored) => {
  expect(normalizeWps(stored)).toStrictEqual(defaultWps());
});

test('wrong values are mended and sections stay absent until they are used', () => {
  const wps = normalizeWps({
    header: { number: 17, project: null },
    joint: { type: 'BW', layers: 'many', rootGouging: 'yes' },
    size: 'a5',
    gas: null,
    technique: { bead: 'zigzag', electrodes: 'multi', maxWeaveWidth: 12, unknown: 'x' },
    pwht: { required: true },
    qualificationStandard: 'ISO9606-1',
  });
  expect(wps).toStrictEqual({
    ...defaultWps(),
    header: { ...defaultWps().header, number: '17' },
    joint: { ...defaultWps().joint, type: 'BW', rootGouging: 'yes' },
    gas: { shielding: '', shieldingName: '', flow: '', backing: '', backingFlow: '', trailing: '', trailingFlow: '' },
    technique: {
      bead: null,
      maxWeaveWidth: '12',
      oscillation: '',
      electrodes: 'multi',
      contactTube: '',
      cleaning: '',
      backGouging: '',
    },
    pwht: { required: null, temp: '', time: '', heatingRate: '', coolingRate: '', method: '' },
  });
});

test('a sound record reads back as it was written, with what a newer version added', () => {
  const stored = normalizeWps({
    rows: [{ id: 'r1', layer: '1', pass: 1, layerIdx: 0, current: '130-150', preheat: '80', cooling: 'air' }],
    materials: [{ id: 'm1', designation: 'S355', origin: 'EU' }],
    qualificationStandard: 'ASME-IX',
    qualification: { level: 1 },
    rowMode: 'layer',
    future: { a: 1 },
  });
  const text = JSON.stringify(stored);
  expect(JSON.stringify(normalizeWps(JSON.parse(text)))).toBe(text);
  expect(stored).toMatchObject({ future: { a: 1 }, rows: [{ cooling: 'air' }], materials: [{ origin: 'EU' }] });
});

test('every row and material can be found by an id of its own', () => {
  const { rows, materials } = normalizeWps({
    rows: [{ id: 'r1', current: 100 }, 'broken', null, { id: 'r1' }, {}],
    materials: [{ id: '' }, {}],
  });
  expect(rows[0]).toMatchObject({ id: 'r1', layer: '', current: '100' });
  expect(new Set(rows.map(({ id }) => id)).size).toBe(3);
  expect(new Set(materials.map(({ id }) => id)).size).toBe(2);
});
