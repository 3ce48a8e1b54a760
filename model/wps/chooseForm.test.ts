import { produce } from 'immer';
import { beforeEach, expect, test } from 'vitest';
import { chooseForm, lacksMeasured } from './chooseForm.ts';
import { emptyFiller, emptyThermal } from './emptySections.ts';
import { templateInfo } from './formTemplates.ts';
import { defaultWps, newWpsMaterial, type WpsRecord } from './wps.ts';
import { newWpsRow } from './wpsRows.ts';

let wps: WpsRecord;
const type = (change: (draft: WpsRecord) => void) => {
  wps = produce(wps, change);
};
const FORMS = { wps: 'iso-wps', pqr: 'iso-wpqr', asme: 'asme-wps' };
const choose = (form: keyof typeof FORMS) => {
  const chosen = templateInfo(FORMS[form]);
  if (chosen) wps = chooseForm(wps, chosen);
  const [row = newWpsRow()] = wps.rows;
  const [material = newWpsMaterial()] = wps.materials;
  const { header, joint, thermal, filler } = wps;
  const all = [header.revision, joint.position, material.thickness, row.process, row.current, row.interpass];
  return [...all, thermal?.interpassMax, filler?.size].map((text) => text || '·').join(' ');
};

beforeEach(() => {
  wps = { ...defaultWps(), rows: [newWpsRow({ pass: 1 })], materials: [newWpsMaterial()] };
});

test('the record of a test stays as it was, whatever becomes of the procedure', () => {
  type((draft) => {
    Object.assign(draft.header, { revision: '0', number: 'WPS-1' });
    draft.joint.position = 'PA';
    Object.assign(draft.rows[0] ?? {}, { process: '135', current: '110-130', interpass: '250' });
    Object.assign(draft.materials[0] ?? {}, { thickness: '14' });
    draft.thermal = { ...emptyThermal(), interpassMax: '250' };
  });
  expect(choose('pqr')).toBe('0 PA 14 135 · · 250 ·'); // ranges and limits are nothing that was measured
  expect(lacksMeasured(wps)).toBe(true);
  type(({ rows }) => void Object.assign(rows[0] ?? {}, { current: '122', interpass: '180' }));
  expect(lacksMeasured(wps)).toBe(false);
  expect(choose('wps')).toBe('0 PA 14 135 110-130 250 250 ·');
  type((draft) => {
    draft.header.revision = '1';
    draft.joint.position = 'PC';
    Object.assign(draft.materials[0] ?? {}, { thickness: '7-28' });
    draft.thermal = { ...emptyThermal(), interpassMax: '230' };
    draft.filler = { ...emptyFiller(), size: '1.2' };
    Object.assign(draft.rows[0] ?? {}, { interpass: '' });
  });
  const procedure = '1 PC 7-28 135 110-130 · 230 1.2';
  expect([choose('asme'), choose('pqr'), choose('wps')]).toEqual([procedure, '0 PA 14 135 122 180 250 ·', procedure]);
  expect(wps.header.number).toBe('WPS-1');
});

test('a procedure begins with what its test says', () => {
  type(({ header }) => void Object.assign(header, { revision: 'A' }));
  choose('pqr');
  type(({ joint, rows }) => {
    joint.position = 'PF';
    Object.assign(rows[0] ?? {}, { process: '111', current: '95' });
  });
  expect(choose('wps')).toBe('A PF · 111 95 · · ·');
});

test('who has only looked at the other form finds there what was written since', () => {
  type(({ rows }) => void Object.assign(rows[0] ?? {}, { process: '135', current: '120' }));
  choose('pqr');
  const looked = choose('wps');
  expect([looked, 'otherForm' in wps]).toEqual(['· · · 135 120 · · ·', false]);
  type(({ rows }) => void Object.assign(rows[0] ?? {}, { process: '136' }));
  expect(choose('pqr')).toBe('· · · 136 120 · · ·');
});
