import { freeze, produce } from 'immer';
import { expect, test } from 'vitest';
import { createDocument, type DrawingDocument } from '#model/drawing/document.ts';
import { makePass, makePlate } from '#model/drawing/objects.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { chooseForm } from '#model/wps/chooseForm.ts';
import { emptyThermal } from '#model/wps/emptySections.ts';
import { type FormTemplateId, templateInfo } from '#model/wps/formTemplates.ts';
import { newWpsMaterial } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { applySessionToDocument, sessionDocChanges } from './applySession.ts';
import type { FieldPass } from './fieldPass.ts';
import { type FieldSession, newSession, readField } from './fieldSession.ts';
import { conditionsFromDrawing, headerFromDrawing } from './headerFromDrawing.ts';
import { recordedSession } from './passData.ts';
import { insertPass, rebuildPlan, removePass, setPassValue } from './passPlan.ts';
import { newTimer, setTimerValue } from './passTimer.ts';
import { changeSessionStandard } from './sessionStandard.ts';

const plan = (count: number, ...grouping: number[]) => ({ count, grouping });
const withPass = (session: FieldSession, number: number, patch: Partial<FieldPass>): FieldSession => ({
  ...session,
  passes: session.passes.map((pass) => (pass.number === number ? { ...pass, ...patch } : pass)),
});
const groove = (double: boolean) => {
  const bevel = { angle: 30, rootFace: 0, double };
  return [makePlate({ t: 20, x: -16, bevelR: bevel }), makePlate({ t: 20, x: 16, bevelL: bevel })];
};
const drawing = (change: (doc: DrawingDocument) => void = () => {}) => produce(createDocument(), change);

/** Writes the session into a draft, as an undoable step does. */
function write(before: DrawingDocument, session: FieldSession, options?: Parameters<typeof applySessionToDocument>[3]) {
  let result: ReturnType<typeof applySessionToDocument> | undefined;
  const doc = produce(freeze(before, true), (draft) => {
    result = applySessionToDocument(draft, session, 0, options);
  });
  return { doc, result };
}
const order = ({ wps }: DrawingDocument) => wps.rows.map((row) => row.pass ?? row.layer).join(' ');

// biome-ignore format: a table is read by columns
test.each([
  ['between the passes beside them', [1, 2, 5],         '1 2 3 4 5'],
  ['after the last pass',            [1, 2, undefined], '1 2 3 4 free'],
  ['at the end',                     [undefined],       'free 1 2 3 4'],
])('rows of new passes go %s', (_, rows, expected) => {
  const before = drawing(({ wps }) => {
    wps.rows = rows.map((pass) => newWpsRow(pass === undefined ? { layer: 'free' } : { layer: `${pass}`, pass }));
  });
  expect(order(write(before, newSession({ passCount: 4 }), { createPasses: 'never' }).doc)).toBe(expected);
});

// biome-ignore format: a table is read by columns
test.each([
  ['by its number',           ['1', '2', '3'],         '1 2 3'],
  ['by the run it stands for', ['P1', '2-n'],          '1 2 3'],
  ['by its place',            ['', '', ''],            '1 2 3'],
  ['unless it names no pass', ['1', '1', 'Kapak 2'], '1 2 3 1 Kapak 2'],
])('a row that was typed before there were passes is found %s, and keeps its ranges', (_, layers, expected) => {
  const before = drawing(({ wps }) => {
    wps.rows = layers.map((layer) => newWpsRow({ layer, process: '141', current: '90-120' }));
  });
  const measured = { process: '141', current: '105', done: true };
  const { doc } = write(before, withPass(newSession({ passCount: 3 }), 1, measured), { createPasses: 'never' });
  expect(order(doc)).toBe(expected);
  expect(doc.wps.rows[0]).toMatchObject({ pass: 1, current: '90-120' });
  const wpqr = templateInfo('iso-wpqr');
  const tested = wpqr && chooseForm(doc.wps, wpqr).rows;
  expect(tested?.length).toBe(doc.wps.rows.length);
  expect(tested?.[0]).toMatchObject({ pass: 1, current: '105' });
});

test('a row gets what was set and measured, and keeps what nobody knows; written again it is the same row', () => {
  const timer = setTimerValue(newTimer(), 125_400);
  const measured = { process: '141', current: ' 150 ', lengthMm: '250', timer, done: true };
  const session = withPass(rebuildPlan(newSession(), plan(3, 1, 2)), 2, measured);
  const before = drawing(({ wps, settings }) => {
    settings.passPrefix = 'P';
    wps.rows = [newWpsRow({ pass: 2, layer: 'own', current: '99', gasFlow: '12' }), newWpsRow({ pass: 3, side: 'B' })];
  });
  const { doc, result } = write(before, session, { createPasses: 'never' });
  expect(result).toMatchObject({ created: 1, updated: 1, standardChanged: false, passes: { status: 'skipped' } });
  expect(doc.wps.rows).toMatchObject([
    { pass: 1, layer: 'P1', layerIdx: 0, process: '', efficiency: '' },
    { layer: 'own', layerIdx: 1, current: '150', gasFlow: '12', efficiency: '0.6', timeSec: '125', travel: '12' },
    { pass: 3, layerIdx: 1 },
  ]);
  expect(doc.wps.rows[2]).not.toHaveProperty('side');
  expect(write(doc, session, { createPasses: 'never' }).doc).toBe(doc);
});

test('a pass that was deleted from the test goes from its record, and from the procedure unless that gives ranges', () => {
  const welded = ['150', '160', '170', '180'].reduce(
    (session, current, at) => withPass(session, at + 1, { current, done: true, completedAt: `${at}` }),
    newSession({ passCount: 4 }),
  );
  const planned = drawing(({ wps }) => {
    wps.rows = ['', '', '', '150-190'].map((current, at) => newWpsRow({ pass: at + 1, current }));
  });
  const wpqr = templateInfo('iso-wpqr');
  const currents = ({ wps }: DrawingDocument) =>
    [wps, wpqr ? chooseForm(wps, wpqr) : wps].map(({ rows }) => rows.map(({ current }) => current).join(' '));
  const options = { createPasses: 'never', keepsCorrections: true } as const;
  const { doc } = write(planned, welded, options);
  expect(currents(doc)).toEqual(['150 160 170 150-190', '150 160 170 180']);
  const shorter = removePass(welded, 2);
  expect(currents(write(doc, shorter, options).doc)).toEqual(['150 170 180 150-190', '150 170 180']);
  // A row that was planned without ranges stays, too.
  const plan = drawing(({ wps }) => {
    wps.rows = ['', '', '', '4.0'].map((wireDia, at) => newWpsRow({ pass: at + 1, wireDia }));
  });
  const rowsAfter = write(write(plan, welded, options).doc, shorter, options).doc.wps.rows;
  expect(rowsAfter.map(({ wireDia }) => wireDia)).toEqual(['', '', '', '4.0']);
  const another = withPass(newSession(), 1, { current: '99', done: true });
  expect(currents(write(doc, another, options).doc)[1]).toBe('99 160 170 180');
});

test('a pass has nothing of the one that had its number before', () => {
  const root = { process: '141', current: '110', done: true, completedAt: '1' };
  const fill = { process: '135', current: '200', wireSpeed: '8', interpass: '150', done: true, completedAt: '2' };
  const cap = { ...fill, interpass: '170', completedAt: '3' };
  const welded = [root, fill, cap].reduce(
    (session, pass, at) => withPass(session, at + 1, pass),
    newSession({ passCount: 3 }),
  );
  const { doc } = write(drawing(), welded, { createPasses: 'never' });
  const wpqr = templateInfo('iso-wpqr');
  const figures = (session: FieldSession) => {
    const { wps } = write(doc, session, { createPasses: 'never' }).doc;
    return [wps, wpqr ? chooseForm(wps, wpqr) : wps].map(({ rows }) =>
      rows.map(({ current, wireSpeed, interpass = '' }) => [current, wireSpeed, interpass].join('/')).join(' '),
    );
  };
  const inserted = insertPass(welded, 1, false);
  const later = '200/8/150 200/8/170';
  expect(figures(inserted)).toEqual([`110// // ${later}`, `110// // ${later}`]);
  const complete = withPass(inserted, 2, { ...root, completedAt: '4' });
  expect(figures(complete)).toEqual([`110// 110// ${later}`, `110// 110// ${later}`]);
  // Who opens a pass again to correct it keeps what it has taken over from the one before.
  const opened = withPass(welded, 3, { done: false, interpass: '180', inherited: ['current', 'wireSpeed'] });
  expect(figures(opened)).toEqual(Array(2).fill('110// 200/8/150 200/8/180'));
  expect(figures(withPass(opened, 3, { interpass: '' }))).toEqual(Array(2).fill('110// 200/8/150 200/8/'));
});

test('a polarity stays as the form writes it, unless another one was welded', () => {
  const before = drawing(({ wps }) => {
    wps.rows = ['DCEN', 'DC−', 'DCEP', ''].map((polarity, at) => newWpsRow({ pass: at + 1, polarity }));
  });
  const welded = [1, 2, 3, 4].reduce(
    (session, number) => withPass(session, number, { polarity: 'DC/−', current: '150', done: true }),
    newSession({ passCount: 4 }),
  );
  const { doc } = write(before, welded, { createPasses: 'never' });
  const wpqr = templateInfo('iso-wpqr');
  for (const { rows } of [doc.wps, wpqr ? chooseForm(doc.wps, wpqr) : doc.wps])
    expect(rows.map(({ polarity }) => polarity)).toEqual(['DCEN', 'DC−', 'DC/−', 'DC/−']);
});

test('a value that was corrected in the drawing stays until the test gives another one', () => {
  const welded = ['150', '160', '170'].reduce(
    (session, current, at) => withPass(session, at + 1, { current, voltage: '24', done: true, completedAt: `${at}` }),
    rebuildPlan(newSession(), plan(3)),
  );
  const { doc } = write(drawing(), welded, { createPasses: 'never' });
  const corrected = produce(doc, ({ wps: { rows } }) => {
    Object.assign(rows[0] ?? {}, { current: '155', voltage: '' });
    Object.assign(rows[1] ?? {}, { current: '165' });
  });
  const currents = (session: FieldSession, keepsCorrections = true) =>
    write(corrected, session, { createPasses: 'never', keepsCorrections }).doc.wps.rows.map((row) => row.current);
  expect(currents(welded)).toEqual(['155', '165', '170']);
  expect(currents(welded, false)).toEqual(['150', '160', '170']);
  expect(currents(setPassValue(welded, 1, 'current', '152'))).toEqual(['152', '165', '170']);
  // The second pass is the third one now.
  const inserted = withPass(insertPass(welded, 1, false), 2, { current: '160', done: true, completedAt: '3' });
  expect(currents(inserted)).toEqual(['155', '160', '160', '170']);
  expect(write(corrected, welded, { keepsCorrections: true }).doc.wps.rows[0]?.voltage).toBe('24');
});

test('the measured values stay on the form of the test when the procedure gets its ranges', () => {
  const session = withPass(rebuildPlan(newSession(), plan(1)), 1, { current: '152', done: true });
  const { doc } = write(drawing(), session, { createPasses: 'never' });
  const [wpqr, iso] = [templateInfo('iso-wpqr'), templateInfo('iso-wps')];
  const currents = [wpqr, iso].map((form) => {
    const ranged = produce(doc, ({ wps }) => void Object.assign(wps.rows[0] ?? {}, { current: '140-165' }));
    return form && chooseForm(ranged.wps, form).rows[0]?.current;
  });
  expect(currents).toEqual(['152', '140-165']);
});

test('the ranges that a procedure gives outlast its test, whose form has what was measured', () => {
  const session = withPass(rebuildPlan(newSession(), plan(1)), 1, {
    process: '136',
    current: '122',
    interpass: '140',
    done: true,
  });
  const planned = drawing(({ wps }) => {
    wps.rows = [newWpsRow({ pass: 1, process: '135', current: '110–130', voltage: '22-26', travel: '20' })];
    wps.thermal = { ...emptyThermal(), interpassMax: '250' };
  });
  const { doc, result } = write(planned, session, { createPasses: 'never' });
  const wpqr = templateInfo('iso-wpqr');
  expect(result?.testForm).toBe(wpqr?.label);
  expect(doc.wps.rows).toMatchObject([{ process: '136', current: '110–130', voltage: '22-26' }]);
  expect(doc.wps.rows[0]?.interpass ?? '').toBe(''); // no limit of its own beside that of all passes
  expect(wpqr && chooseForm(doc.wps, wpqr).rows).toMatchObject([
    { process: '136', current: '122', interpass: '140', voltage: '', travel: '20' },
  ]);
});

test.each(['iso-wps', 'iso-wpqr'] as const)(
  'a limit of the procedure is no value of the test, written on %s',
  (first) => {
    const session = withPass(rebuildPlan(newSession(), plan(1)), 1, { current: '152', preheat: '22', done: true });
    const choose = (before: DrawingDocument, id: FormTemplateId) => {
      const form = templateInfo(id);
      return form ? { ...before, wps: chooseForm(before.wps, form) } : before;
    };
    const planned = drawing(({ wps }) => {
      wps.rows = [newWpsRow({ pass: 1, layer: '1', interpass: '250', preheat: '20', wireSpeed: '8' })];
    });
    let { doc } = write(choose(planned, first), session, { createPasses: 'never' });
    const temperatures = (id: FormTemplateId) => {
      doc = choose(doc, id);
      return doc.wps.rows.map(({ preheat, interpass }) => `${preheat} ${interpass}`)[0];
    };
    expect(temperatures('iso-wpqr')).toBe('22 ');
    expect(temperatures('iso-wps')).toMatch(/ 250$/);
    expect(temperatures('iso-wpqr')).toBe('22 ');
    doc = produce(doc, ({ wps }) => void (wps.rows[0] && Object.assign(wps.rows[0], { wireSpeed: '8.4' })));
    const again = write(choose(doc, 'iso-wps'), session, { createPasses: 'never' }).doc;
    expect(choose(again, 'iso-wpqr').wps.rows).toMatchObject([{ interpass: '', wireSpeed: '8.4' }]);
  },
);

test('what passes only have from another one is no measurement, in the procedure and in the record to be signed', () => {
  const planned = setPassValue(rebuildPlan(newSession(), plan(5)), 1, 'current', '150');
  const welded = setPassValue(withPass(planned, 1, { done: true }), 3, 'voltage', '25');
  const { doc, result } = write(drawing(), welded, { createPasses: 'never' });
  expect(doc.wps.rows.map(({ current, voltage }) => current + voltage)).toEqual(['150', '', '25', '', '']);
  expect(write(doc, welded, { createPasses: 'never' }).result).toMatchObject({ created: 0, updated: 2 });
  expect(result?.created).toBe(5);
  expect(recordedSession(welded).passes.map(({ current }) => current)).toEqual(['150', '', '']);
  expect(recordedSession(planned)).toBe(planned); // it goes to the arc whole

  // As earlier versions stored them.
  const passes = planned.passes.map(({ inherited: _, ...pass }) => pass);
  const read = readField({ sessions: [{ ...planned, passes }] }).sessions[0] as FieldSession;
  expect(write(drawing(), read, { createPasses: 'never' }).doc.wps.rows.map(({ current }) => current)).toEqual([
    '150',
    '',
    '',
    '',
    '',
  ]);
});

test.each([
  ['beyond the plan', plan(4, 1, 2), true, '1 2 3'],
  ['in the plan', plan(4, 1, 3), true, '1 2 3 4'],
  ['planned without layers', plan(4), false, '1 2 3 4'],
])('a pass that only stands ready belongs to the joint when it is planned: %s', (_, planned, opened, rows) => {
  const session = withPass(withPass(rebuildPlan(newSession(), planned), 3, { done: true }), 4, { opened });
  const { doc, result } = write(
    drawing(({ objects }) => void objects.push(...groove(false))),
    session,
  );
  expect(order(doc)).toBe(rows);
  expect(result?.passes.created).toBe(doc.wps.rows.length);
});

test('the drawing takes rules and units of the test, and an empty form its data', () => {
  const metric = {
    ...newSession(),
    header: { ...newSession().header, wpsNo: ' W-1 ', position: '2G', material: 'A36' },
  };
  const inch = changeSessionStandard(metric, 'ASME');
  const session = withPass({ ...inch, qualification: { pwht: true } }, 1, { lengthMm: '11 13/16', done: true });
  const before = drawing(({ wps }) => {
    wps.joint.position = 'PA';
    wps.qualification = { level: 1 };
  });
  expect(sessionDocChanges(before, session)).toEqual({
    standard: { from: 'ISO', to: 'ASME' },
    units: { from: 'mm', to: 'inFrac' },
  });
  const { doc, result } = write(before, session);
  expect(result?.standardChanged).toBe(true);
  expect(doc.settings).toMatchObject({ units: 'inFrac', gridStep: 1 / 8 });
  expect(doc.wps).toMatchObject({
    qualificationStandard: 'ASME-IX',
    header: { number: 'W-1' },
    joint: { position: 'PA' },
    materials: [{ designation: 'A36' }],
    qualification: { level: 1, pwht: true },
    rows: [{ lengthMm: '300.04' }],
  });
  const filled = drawing(({ wps }) => void wps.materials.push(newWpsMaterial()));
  expect(write(filled, session).doc.wps.materials).toHaveLength(1);
});

const both = rebuildPlan(newSession(), plan(2, 1, 1), plan(2, 2));
/** Drawn by hand, without a side. */
const onSideB = makePass({ id: 'onB', x: 0, y: 6, pts: rectangle(2, 2), number: 9 });
const oldPass = (number: number) => makePass({ id: `old${number}`, pts: rectangle(2, 2), number });

// biome-ignore format: a table is read by columns
test.each([
  ['a side without passes is drawn',  groove(true),  {},                                        'created',  { A: 'fewer', B: 'created' },   'B3.0 B4.0 A1.0'],
  ['one side anew',                   groove(true),  { createPasses: 'regenerate', sides: ['A'] }, 'created', { A: 'created', B: 'skipped' }, 'A1.0 A2.1'],
  ['no groove there',                 groove(false), {},                                        'noRegion', { A: 'fewer', B: 'noRegion' },  'A1.0'],
  ['side B is full',                  [...groove(true), onSideB],  {},                          'fewer',   { A: 'fewer', B: 'filled' },    'A1.0 A9.undefined'],
  ['and is drawn anew',               [...groove(true), onSideB],  { createPasses: 'regenerate', sides: ['B'] }, 'created', { A: 'skipped', B: 'created' }, 'B3.0 B4.0 A1.0'],
  ['nothing is drawn',                groove(true),  { createPasses: 'never' },                 'skipped',  {},                             'A1.0'],
] as const)('%s', (_, parts, options, status, sides, passes) => {
  const { doc, result } = write(drawing((doc) => void doc.objects.push(oldPass(1), ...parts)), both, options);
  const found = Object.entries(result?.passes.sides ?? {}).map(([side, outcome]) => [side, outcome.status]);
  expect([result?.passes.status, Object.fromEntries(found)]).toEqual([status, sides]);
  const drawn = doc.objects.flatMap((o) => (o.type === 'pass' ? `${o.side ?? 'A'}${o.number}.${o.layer}` : []));
  expect(drawn.join(' ')).toBe(passes);
});

test('a test that is linked to a drawing is headed with what its procedure says; what was entered stays', () => {
  const doc = drawing(({ wps }) => {
    wps.header.number = 'WPS 7';
    wps.joint.position = 'PA';
    wps.materials = [newWpsMaterial({ designation: 'S355', group: '1.2', thickness: '12' })];
  });
  const session = newSession();
  const header = { ...session.header, position: 'PC' };
  const filled = { wpsNo: 'WPS 7', material: 'S355', group: '1.2', position: 'PC' };
  expect(headerFromDrawing(doc, { ...session, header })).toEqual({ ...header, ...filled, thicknessMm: '12' });
  expect(headerFromDrawing(doc, { ...session, header, units: 'in' })).toMatchObject({
    ...filled,
    thicknessMm: '0.4724',
  });
});

test('a test takes over the conditions of its procedure; what was chosen for the test stays', () => {
  const doc = drawing(({ wps }) => {
    wps.qualification = { impactRequired: true, hardnessRequired: true };
  });
  const session = newSession();
  expect(conditionsFromDrawing(doc, session)).toEqual({ impactRequired: true, hardnessRequired: true });
  const chosen = { level: 1, hardnessRequired: false } as const;
  expect(conditionsFromDrawing(doc, { ...session, qualification: chosen })).toEqual({
    ...chosen,
    impactRequired: true,
  });
  expect(conditionsFromDrawing(drawing(), session)).toBeUndefined();
});
