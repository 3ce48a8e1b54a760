import { produce } from 'immer';
import { expect, test } from 'vitest';
import { chooseForm } from './chooseForm.ts';
import { type FormTemplateId, templateInfo } from './formTemplates.ts';
import { defaultWps } from './wps.ts';
import { newWpsRow, type WpsRow } from './wpsRows.ts';

test('a procedure and its test keep their own figures; what one form does not say, it has from the other', () => {
  let wps = { ...defaultWps(), rows: [newWpsRow({ pass: 1, process: '135' })] };
  const choose = (id: FormTemplateId) => {
    const form = templateInfo(id);
    wps = produce(wps, (draft) => void (form && chooseForm(draft, form)));
    const [{ process, current, voltage } = newWpsRow()] = wps.rows;
    return [process, current, voltage].join(' ');
  };
  const type = (typed: Partial<WpsRow>) => {
    wps = produce(wps, ({ rows }) => void (rows[0] && Object.assign(rows[0], typed)));
  };
  expect(choose('iso-wpqr')).toBe('135  ');
  type({ current: '152', voltage: '24' });
  expect(choose('iso-wps')).toBe('135 152 24');
  type({ process: '136', current: '140-165' });
  expect(choose('asme-wps')).toBe('136 140-165 24'); // a procedure, too
  expect(choose('iso-wpqr')).toBe('136 152 24');
  type({ voltage: '25' }); // was the same on both
  expect([choose('iso-wps'), choose('iso-wpqr'), choose('asme-pqr')]).toEqual([
    '136 140-165 25',
    '136 152 25',
    '136 152 25',
  ]);
  expect(wps.qualificationStandard).toBe('ASME-IX');
});

test('a new revision of the procedure is none of its test', () => {
  let wps = defaultWps();
  const choose = (id: FormTemplateId, revision?: string) => {
    const form = templateInfo(id);
    wps = produce(wps, (draft) => {
      if (form) chooseForm(draft, form);
      if (revision) draft.header.revision = revision;
    });
    return wps.header.revision;
  };
  choose('iso-wpqr'); // looked at before anything is written
  choose('iso-wps', '0');
  expect([choose('iso-wpqr'), choose('iso-wps', '1'), choose('iso-wpqr'), choose('asme-wps')]).toEqual([
    '0',
    '1',
    '0',
    '1',
  ]);
});
