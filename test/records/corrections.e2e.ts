import { afterAll, beforeAll, expect, test } from 'vitest';
import { dayStamp, dayText } from '#model/days.ts';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { makeWeldSymbol } from '#model/drawing/objects.ts';
import { newSession } from '#model/field/fieldSession.ts';
import { emptyRecord } from '#model/inspection/record/inspection.ts';
import { defaultWeldSymbol } from '#model/symbol/weldSymbol.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';

const app = await startFullPage();
const { js, key, click } = app;
afterAll(() => app.end());

beforeAll(async () => {
  await app.resize(1440, 900);
  const approval = { tpi: { state: 'approved' } } as const;
  const repairs = [{ id: 'r', cycle: 1, wps: 'WPS-1 Rev.2', welders: 'k-7' }];
  const welds = [
    newWeld({ weldNo: 'W-1', wps: 'WPS-1', welders: 'K-7, K-9', heat2: 'H 12', repairs }),
    newWeld({ weldNo: 'W-2', wps: 'WPS-1', welders: 'K-7', heat2: 'H-12', approval }),
    newWeld({ weldNo: 'W-3', wps: 'WPS-10', welders: 'K-70', heat2: 'H-123' }),
  ];
  const weldDefaults = { V: { wps: 'WPS-1', welders: 'K-7' } };
  const tank = defaultTank({ weldDefaults, plateData: { 'P:0:1': { heatNo: 'H-12' } } });
  const project = withTanks(newProject('A', { welds }), [tank]);
  const header = { ...newSession().header, wpsNo: 'WPS-1', welder: 'Ali K-7' };
  const item = { ...emptyRecord().item, heatNo: 'H-12' };
  const inspections = ['MM-1', 'MM-2'].map((no) => emptyRecord({ id: no, no, item }));
  const doc = createDocument('ISO2553');
  doc.wps.header.number = 'WPS-1';
  const symbol = { ...defaultWeldSymbol('ISO2553'), tail: { wpsRef: 'WPS-1' } };
  doc.objects.push(
    makeWeldSymbol({ anchor: { kind: 'point', p: { x: 0, y: 0 }, marker: 'none' }, offset: { x: 9, y: 9 }, symbol }),
  );
  await js(`(async () => {
    await Promise.all([useWeldLog, useField, useWelders, useInspection].map((store) => store.getState().load()));
    await useWeldLog.getState().importProject(${JSON.stringify(project)}, () => false);
    const tests = useField.getState();
    tests.update(tests.addSession(), { header: ${JSON.stringify(header)} });
    const register = useWelders.getState();
    register.addExam(register.addWelder({ stamp: 'K-7', name: 'Ali' }), { wps: 'WPS-1' });
    for (const record of ${JSON.stringify(inspections)}) useInspection.getState().add(record);
    openText(${JSON.stringify(serializeDocument(doc))});
  })()`);
});

/** Whatever names a procedure, a welder or a heat, as it reads now. */
const named = () =>
  js(`(() => {
    const { welds, tanks: [{ weldDefaults, plateData }] } = useWeldLog.getState().projects[0];
    const { wps, objects } = useStore.getState().doc;
    const [{ header }] = useField.getState().sessions;
    const [{ stamp, exams }] = useWelders.getState().welders;
    return [
      [wps.header.number, objects[0].symbol.tail.wpsRef],
      ...welds.map(({ wps, welders, heat2, repairs: [repair] }) => [wps, welders, heat2, repair?.wps, repair?.welders]),
      [weldDefaults.V.wps, weldDefaults.V.welders, plateData['P:0:1'].heatNo],
      [header.wpsNo, header.welder],
      [stamp, exams[0].wps],
      useInspection.getState().records.map(({ item }) => item.heatNo),
    ].map((texts) => texts.filter(Boolean).join(' | '));
  })()`);

const BEFORE = [
  'WPS-1 | WPS-1',
  'WPS-1 | K-7, K-9 | H 12 | WPS-1 Rev.2 | k-7',
  'WPS-1 | K-7 | H-12',
  'WPS-10 | K-70 | H-123',
  'WPS-1 | K-7 | H-12',
  'WPS-1 | Ali K-7',
  'K-7 | WPS-1',
  'H-12 | H-12',
];

test.each([
  {
    ...{ view: 'wps', tab: '', row: '', part: 'section', field: 'WPS no', to: 'WPS-01', next: 'Revizyon' },
    after: [
      'WPS-01 | WPS-01',
      'WPS-01 | K-7, K-9 | H 12 | WPS-01 Rev.2 | k-7',
      'WPS-1 | K-7 | H-12', // is signed
      'WPS-10 | K-70 | H-123',
      'WPS-01 | K-7 | H-12',
      'WPS-01 | Ali K-7',
      'K-7 | WPS-01',
      'H-12 | H-12',
    ],
  },
  {
    ...{
      view: 'tools',
      tab: 'Kaynakçılar',
      row: 'K-7',
      part: 'section',
      field: 'Damga / sicil no',
      to: 'K-17',
      next: 'Ad soyad',
    },
    after: [
      'WPS-1 | WPS-1',
      'WPS-1 | K-17, K-9 | H 12 | WPS-1 Rev.2 | K-17',
      'WPS-1 | K-7 | H-12',
      'WPS-10 | K-70 | H-123',
      'WPS-1 | K-17 | H-12',
      'WPS-1 | Ali K-17',
      'K-17 | WPS-1',
      'H-12 | H-12',
    ],
  },
  {
    ...{
      view: 'tools',
      tab: 'Malzeme muayene',
      row: `MM-2${dayText(dayStamp(), 'tr')}`,
      part: '[data-record-detail]',
      field: 'Heat no',
      to: 'H-21',
      next: 'Sertifika no',
    },
    after: [
      'WPS-1 | WPS-1',
      'WPS-1 | K-7, K-9 | H-21 | WPS-1 Rev.2 | k-7',
      'WPS-1 | K-7 | H-21', // no approval vouches for heats
      'WPS-10 | K-70 | H-123',
      'WPS-1 | K-7 | H-21',
      'WPS-1 | Ali K-7',
      'K-7 | WPS-1',
      'H-21 | H-21',
    ],
  },
])('$field: a correction reaches whatever else names it, if wished, and one undo takes all of it back', async (one) => {
  await js(`useStore.getState().setView('${one.view}')`);
  if (one.tab) await click('[role=tab] > span', one.tab);
  if (one.row) await click('[role=grid] tbody th', one.row);
  await fieldsIn(app, one.part).write(one.field, one.to);
  await key('Tab');
  await click('button', 'Orada da düzelt');
  await expect.poll(named).toEqual(one.after);
  await expect.poll(() => js('document.activeElement.labels?.[0]?.textContent')).toBe(one.next);
  await key('Control+z');
  await expect.poll(named).toEqual(BEFORE);
  await key('Control+y');
  await expect.poll(named).toEqual(one.after);
  await key('Control+z');
  await expect.poll(named).toEqual(BEFORE);
});
