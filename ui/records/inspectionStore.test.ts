import { beforeEach, expect, test, vi } from 'vitest';
import { dayStamp } from '#model/days.ts';

const disk = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (key: string) => disk.get(key) ?? null,
  setItem: (key: string, text: string) => disk.set(key, text),
});
const KEY = 'vnl.inspection'; // the page runs without a bridge
const year = dayStamp().slice(0, 4);

async function open(records: object[] = [], seq = {}) {
  disk.set(KEY, JSON.stringify({ v: 1, records, seq }));
  vi.resetModules();
  const store = await import('./inspectionStore.ts');
  const { allocateNumbersBy } = await import('./store/lanNumbers.ts');
  const state = () => store.useInspection.getState();
  return {
    allocateNumbersBy,
    state,
    load: () => state().load(),
    /** A new step of undo begins. */
    later: () => void vi.advanceTimersByTime(1000),
    async stored() {
      await store.flushInspectionSave();
      return JSON.parse(disk.get(KEY) ?? 'null');
    },
  };
}
type Site = Awaited<ReturnType<typeof open>>;
beforeEach(() => void vi.useFakeTimers({ toFake: ['performance'] }));

/** "7 P-3#2" is number 7, sample 2 of lot 3. */
const written = (records: readonly { no: string; lot?: { id: string; sample: number } }[]) =>
  records
    .map(({ no, lot }) => {
      const own = no.replace(`MM-${year}-`, '').replace(/^0+/, '');
      return lot ? `${own} ${lot.id.replace(`P-${year}-000`, 'P-')}#${lot.sample}` : own;
    })
    .join(', ');

const FILE = [
  { id: 'old', no: `MM-${year}-0007`, item: { description: 'Flanş', heatNo: 'H1', mtcNo: 'C1', qty: '40' } },
  { id: 'sampled', no: `MM-${year}-0006`, lot: { id: `P-${year}-0001`, size: '9', sample: 1 } },
];

const situations: [situation: string, happens: (site: Site) => unknown, both: string][] = [
  [
    'a new record stands first, with the next number',
    async ({ load, state }) => {
      await load();
      state().add();
    },
    '13, 7, 6 P-1#1',
  ],
  [
    'a number that was undone is not given again',
    async ({ load, state, later }) => {
      await load();
      state().add();
      later();
      await state().undo();
      state().add();
    },
    '14, 7, 6 P-1#1',
  ],
  [
    'what was made before the load is numbered anew, lots too, and stays so when it is undone and redone',
    async ({ load, state, later }) => {
      const first = state().add() ?? '';
      later();
      state().addLotSample(first);
      await load();
      later();
      await state().undo();
      await state().undo();
      expect(written(state().records)).toBe('7, 6 P-1#1');
      await state().redo();
      await state().redo();
    },
    '7, 6 P-1#1, 14 P-2#2, 13 P-2#1',
  ],
  [
    'the next sample follows the last one that is there',
    async ({ load, state }) => {
      await load();
      const second = state().addLotSample('old') ?? '';
      state().addLotSample('old');
      state().remove(second);
      state().addLotSample('old');
    },
    '14 P-2#3, 15 P-2#4, 7 P-2#1, 6 P-1#1',
  ],
  [
    'an edit that changes nothing is no step',
    async ({ load, state }) => {
      await load();
      expect([state().update('old', (one) => one), state().update('gone', (one) => ({ ...one }))]).toEqual([
        false,
        false,
      ]);
      expect(state().canUndo).toBe(false);
    },
    '7, 6 P-1#1',
  ],
  [
    'the numbers of the server come later, for lots as a whole',
    async ({ load, state, allocateNumbersBy }) => {
      await load();
      const numbers = { card: '', insp: `MM-${year}-0050`, lot: `P-${year}-0009`, ndtreq: '' };
      allocateNumbersBy(async ({ kind }) => numbers[kind]);
      state().addLotSample('old');
      expect(state().records.map(({ no, lot }) => [no, lot?.id])[0]).toEqual(['', undefined]);
      await vi.waitFor(() => expect(state().records[0]?.lot).toBeDefined());
    },
    '50 P-9#2, 7 P-9#1, 6 P-1#1',
  ],
];

test.each(situations)('%s', async (_, happens, both) => {
  const site = await open(FILE, { [year]: 12 });
  await happens(site);
  expect(written(site.state().records)).toBe(both);
  expect(written((await site.stored()).records)).toBe(both);
});

test('a copy has neither heat nor certificate, a sample has both; neither has results', async () => {
  const { load, state } = await open(FILE);
  await load();
  state().update('old', (one) => ({ ...one, note: 'x', item: { ...one.item, qtyAccepted: '3' } }));
  state().duplicate('old');
  state().addLotSample('old', '');
  const [copy, sample] = state().records;
  const item = { description: 'Flanş', qty: '40', heatNo: '', mtcNo: '' };
  expect(copy).toMatchObject({ note: '', checks: [], item });
  expect(sample).toMatchObject({
    note: '',
    item: { ...item, heatNo: 'H1', mtcNo: 'C1' },
    lot: { size: '', sample: 2 },
  });
  expect([copy?.item, sample?.item].filter((one) => one && 'qtyAccepted' in one)).toEqual([]);
});

test('without a number from the server a record stays, and the user is told once', async () => {
  const { load, state, allocateNumbersBy } = await open();
  const told = vi.fn();
  (await import('#ui/feedback/toast.ts')).showToastsBy(told);
  await load();
  allocateNumbersBy(() => Promise.reject(new Error('away')));
  state().add();
  await vi.waitFor(() => expect(told.mock.calls).toEqual([['Numara sunucudan alınamadı.', true]]));
  expect(state().records).toMatchObject([{ no: '' }]);
});
