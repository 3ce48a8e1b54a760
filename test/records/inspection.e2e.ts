/*
 * Exercises the material inspections in the full page: creating, sampling, rejecting, filtering,
 * undoing, exporting and following a heat number to welds and tank plates. A test starts on a
 * temporary folder whose project has two welds and a tank plate of the same heat, and with no
 * inspections. Input goes through the detail's boxes and the page's buttons, and results are read
 * from the page or from the saved records. Numbers run on within a test, so the order in which
 * records are created decides which one is `no(1)` and which `no(2)`.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { dayStamp } from '#model/days.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { sheetGrids } from '#ui/workbook/sheetGrid.ts';
import { fieldsIn } from '../app/fields.ts';
import { startFullPage } from '../app/fullPage.ts';
import { later } from '../app/later.ts';

let folder = '';
let app: Awaited<ReturnType<typeof startFullPage>>;
/**
 * With an empty name this is the data folder itself, which the setup creates.
 */
const file = (name: string) => path.join(folder, 'data/Veri', name);
const press = (button: string) => app.click('button', button);
const tab = (name: string) => app.click('[role=tab] > span', name);
const box = () => fieldsIn(app, '[data-record-detail]');
/**
 * Line breaks and runs of spaces become one space, so the expected texts don't depend on the
 * layout. A missing element gives an empty text, which a poll can go on waiting on. The selector
 * stands between single quotes, so it uses double ones inside.
 */
const shown = (selector: string) =>
  app.js<string>(`document.querySelector('${selector}')?.innerText.replace(/\\s+/g, ' ') ?? ''`);
/**
 * The zeros are fixed, so `n` must have one digit. In 2026, `no(2)` gives `MM-2026-0002`.
 */
const no = (n: number) => `MM-${dayStamp().slice(0, 4)}-000${n}`;

async function start() {
  app = await startFullPage(folder);
  await app.resize(1440, 900);
  await app.js(`useStore.getState().setView('tools')`);
  await tab('Malzeme muayene');
}
/**
 * The file doesn't exist before the first record is saved. Reading it as an empty list lets a poll
 * go on instead of failing.
 */
async function stored(): Promise<InspectionRecord[]> {
  return JSON.parse(await readFile(file('muayene.json'), 'utf8').catch(() => '{"records":[]}')).records;
}
async function choose(list: string, option: string) {
  await app.click(`[role=combobox][aria-label="${list}"]`);
  await app.click('[data-open] [role=option]', option);
}

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'trivane-inspection-'));
  await mkdir(file(''), { recursive: true });
  // The heat is `h77 a` here, `H77A` on the plate and `H-77-A` where a test types it. The links
  // between them work only if case, spaces and hyphens don't count.
  const welds = ['W-1', 'W-2'].map((weldNo) => newWeld({ id: weldNo, weldNo, line: 'L1', heat2: 'h77 a' }));
  const tank = defaultTank({ tag: 'T-01', plateData: { 'P:0:2': { heatNo: 'H77A' } } });
  const project = withTanks(newProject('Ünite 100', { id: 'p', welds }), [tank]);
  await writeFile(file('weldlog.json'), JSON.stringify({ version: 1, projects: [project], activeId: 'p' }));
  await start();
});
afterEach(async () => {
  await app.end();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a delivery is inspected, sampled and rejected, and is there after a restart', async () => {
  await press('Conta');
  await box().enter('Tanım', 'SW conta 6"');
  await box().enter('Heat no', 'H-77-A');
  // Changes the family of the open record and doesn't make a new one: the number stays `no(1)`,
  // and the standard becomes that of a flange.
  await app.click('[data-record-detail] button', 'Flanş');
  await expect.poll(stored).toMatchObject([{ no: no(1), family: 'flange', standardId: 'b16.5' }]);

  // A lot inspection adds a second record that takes over the item. Both then carry the same lot,
  // the first as sample 1 and the new one as sample 2.
  await press('Parti muayenesi');
  await fieldsIn(app, '[role=dialog]').write('Partideki toplam adet (boş bırakılabilir):', '120');
  await press('Tamam');
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(2));
  // The dialog had the keyboard. Once it closes, the keyboard must be in the new record, so that
  // typing can go on there.
  await expect.poll(() => app.js(`document.activeElement.closest('[data-record-detail]') !== null`)).toBe(true);
  await tab('Sonuç ve ekler');
  await app.click('[data-record-detail] button', 'Red');
  await box().enter('NCR no', 'NCR-2026-005');
  await box().write('Uygunsuzluk tanımı', 'Kenarı ezik');
  const lot = { id: expect.stringMatching(/^P-\d{4}-0001$/), size: '120' };
  const item = { description: 'SW conta 6"', heatNo: 'H-77-A' };
  // The newest record comes first, so `no(2)` stands before `no(1)`. The rejection and its NCR
  // belong to the second alone.
  await expect.poll(stored).toMatchObject([
    {
      no: no(2),
      item,
      lot: { ...lot, sample: 2 },
      finalOverride: 'nok',
      ncrNo: 'NCR-2026-005',
      ncr: { description: 'Kenarı ezik' },
    },
    { no: no(1), item, lot: { ...lot, sample: 1 } },
  ]);
  await app.end();

  await start();
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(2));
  await choose('Sonuç', 'Açık');
  await expect.poll(() => shown('[role=grid] tbody')).toContain(no(1));
  expect(await shown('[role=grid] tbody')).not.toContain(no(2));
  expect(await shown('[data-record-detail] h2')).toBe(no(2)); // the filter takes nothing out of the user's hands
  // In the small window the detail is scrolled to its end, which takes the list out of sight.
  // Choosing a filter must bring its rows back.
  await app.resize(1024, 600);
  await app.js(`document.querySelector('[data-record-detail]').scrollIntoView({ block: 'end' })`);
  await choose('Sonuç', 'NOK');
  // Asks what is really painted at a point in the first row. `elementFromPoint` gives null outside
  // the viewport and another element where something covers the row, so existing in the page isn't
  // enough.
  const isInSight = `(({ x, y, height }) =>
    document.elementFromPoint(x + 9, y + height / 2)?.closest('tbody') != null
  )(document.querySelector('tbody th').getBoundingClientRect())`;
  await expect.poll(() => app.js(isInSight)).toBe(true);
  await press('NCR1');
  // An element whose content is wider than its box is cut off. None in the row headers may be.
  const isWhole =
    '[...document.querySelectorAll("tbody th, tbody th *")].every((one) => one.scrollWidth <= one.clientWidth)';
  await expect.poll(() => app.js(isWhole)).toBe(true);
  await app.click('tbody th', 'NCR-2026-005');
  await press('NCR’ı kapat');
  // The empty object matches whatever the other record holds, and just fixes that there are two.
  await expect.poll(stored).toMatchObject([{ ncr: { status: 'closed', closedAt: dayStamp() } }, {}]);
});

test('what is deleted comes back, and a search finds it as people write it', async () => {
  await press('Boru');
  await box().enter('Malzeme', 'INOX 316L');
  await later();
  await press('Sil');
  await app.click('[role=alertdialog] button', 'Sil');
  await expect.poll(() => shown('[data-record-detail] h3')).toBe('Malzeme muayenesine başlayın');
  await press('Geri al');
  await expect.poll(() => box().shown('Malzeme')).toBe('INOX 316L');
  await app.click('input[type=search]');
  // The record says `INOX` with a capital I, which Turkish lowercases to a dotless ı. The search
  // has to find it by a plain `inox` all the same.
  await app.type('inox');
  expect(await shown('[role=grid] tbody')).toContain(no(1));
  // Makes it `inoxx`, which matches nothing, to show the message of an empty result.
  await app.type('x');
  await expect.poll(() => app.js('document.body.innerText')).toContain('Süzgece uyan kayıt yok');
});

test('what is undone in a record that isn’t open is told', async () => {
  await press('Boru');
  await press('Yeni muayene');
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(2));
  await later();
  await box().enter('Sipariş no', 'PO-1');
  // Row 1 is the header and row 2 the newest record, so row 3 is `no(1)`. Opening it puts the
  // record that was changed last out of view before the undo.
  await app.click('[aria-rowindex="3"] th');
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(1));
  await app.key('Control+z');
  const told = () => app.js('useStore.getState().toast?.text');
  await expect.poll(told).toBe(`Geri alındı: ${no(2)} (yinele: Ctrl+Y)`);
});

test('a workbook lists what is in view; only that of all takes its place in the archive', async () => {
  process.env.TRIVANE_EXPORT_OUT = path.join(folder, 'list.xlsx');
  const archived = path.join(folder, `data/Malzeme Muayene/Muayene listesi ${dayStamp()}.xlsx`);
  // Three rows stand above the records in the sheet, and a record's number is in its first column.
  // As long as the file is absent, empty bytes are handed over instead.
  const numbers = async (saved: string) => {
    const [sheet] = await sheetGrids(await readFile(saved).catch(() => new Uint8Array()));
    return sheet?.grid.slice(3).map(([first]) => first);
  };
  await press('Boru');
  await tab('Sonuç ve ekler');
  await app.click('[data-record-detail] button', 'Red');
  await box().enter('NCR no', 'NCR-1');
  await press('Yeni muayene');
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(2));
  await press('Excel');
  await expect.poll(() => numbers(archived)).toEqual([no(2), no(1)]);
  // The filter leaves `no(1)` in view. The next export must contain just that one, while the
  // archived list, made of all records, keeps its two rows.
  await press('NCR1');
  await press('Excel');
  await expect.poll(() => numbers(path.join(folder, 'list.xlsx'))).toEqual([no(1)]);
  expect(await numbers(archived)).toHaveLength(2);
});

test('a heat leads to its weld, from there back to the inspection, and on to a tank plate', async () => {
  await press('Boru');
  await box().write('Heat no', 'H-77-A');
  await press('Kontrollere geç →'); // the welds of the heat push it away under the pointer
  await expect.poll(() => shown('[data-record-detail] [role=tab][aria-selected=true]')).toMatch('Kontroller');
  await tab('Bilgiler');
  // Both welds have the heat, so there are two buttons. Tab stops at the first alone, which keeps
  // the way to the next box short.
  const stops = `[...document.querySelectorAll('button[title="Weld Log’da aç"]')].map(({ tabIndex }) => tabIndex)`;
  await expect.poll(() => app.js(stops)).toEqual([0, -1]); // there may be many, and boxes follow
  await app.click('[data-record-detail] button[title="Weld Log’da aç"]');
  await expect.poll(() => shown('[role=dialog]')).toContain('Malzeme kabul muayenesi (heat no)');
  await app.click('[role=dialog] button[title="Muayene kaydını aç"]');
  await expect.poll(() => shown('[data-record-detail] h2')).toBe(no(1));
  const plate = 'button[title="Tank haritasında aç"]';
  await expect.poll(() => shown(plate)).toMatch(/^T1-02 Tank T-01 · \d+×\d+×\d+ · Ünite 100 plaka$/);
  await app.click(plate);
  await expect.poll(() => shown('[role=tab][aria-selected=true]')).toMatch('Weld Log');

  // The drawing marks the plate with the same key, `P:0:2`, under which the setup stored its heat.
  const onMap = `document.querySelector('[data-thing="plate:P:0:2"]')`;
  const middle = `(({ x, y, width, height }) => [x + width / 2, y + height / 2])(${onMap}.getBoundingClientRect())`;
  await expect.poll(() => app.js(`${onMap} !== null`)).toBe(true);
  /** The drawing may still be on its way to its place. */
  const pointed = async () => {
    const [x, y] = await app.js<[number, number]>(middle);
    await app.window.page('Input.dispatchMouseEvent', { type: 'mouseMoved', x, y });
    return shown('body');
  };
  await expect.poll(pointed).toMatch(/Heat: H77A Malzeme muayene \S+0001: Açık/);
  // A path of one point is a press without a movement, in other words a click on the plate.
  await app.drag([await app.js<[number, number]>(middle)]);
  await expect.poll(() => shown('[role=dialog]')).toContain(`Açık H77A ${no(1)}`);
});

test('a box takes what the record keeps; a measured value is kept at each key, and Escape brings back what stood there', async () => {
  await press('Levha / profil');
  const told = () => app.js('useStore.getState().toast?.text');
  // One character more than the limit of 400. The text is refused as a whole and not cut, so the
  // box stays empty.
  await box().write('Tanım', 'x'.repeat(401));
  await expect.poll(told).toBe('En çok 400 karakter.');
  expect(await box().shown('Tanım')).toBe('');
  const value = async () => (await stored())[0]?.context.t ?? '';
  const state = () => app.js('[document.activeElement.value, document.activeElement.ariaInvalid]');
  // Neither Enter nor Tab follows, yet the value is saved. It is kept as typed, with its decimal
  // comma.
  await box().write('Nominal kalınlık t', '12,5');
  await expect.poll(value).toBe('12,5');
  // Leaving the box and coming back makes `12,5` the value that Escape returns to, and selects it,
  // so the next text replaces it.
  await app.key('Tab', 'Shift+Tab');
  await app.type('12,5 cm');
  expect(await state()).toEqual(['12,5 cm', 'true']);
  // The 7 characters in the box and 200 more exceed the limit of 200. What was there stays, still
  // marked as invalid.
  await app.type('x'.repeat(200));
  await expect.poll(told).toBe('En çok 200 karakter.');
  expect(await state()).toEqual(['12,5 cm', 'true']);
  await app.key('Escape');
  expect(await state()).toEqual(['12,5', null]);
  // With nothing left to bring back, a second Escape leaves the box for the list.
  await app.key('Escape');
  expect(await app.js('document.activeElement.role')).toBe('grid');
});
