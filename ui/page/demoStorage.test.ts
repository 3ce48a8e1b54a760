/*
 * Checks how the page's lasting storage behaves with a demo running, without one, and without a
 * back end. Each test puts fake globals in place and then imports the module afresh, since its
 * work begins on import. The results are read in two ways: `getItem` gives what the page sees, and
 * spreading the object shows the keys that are really stored.
 */
import { beforeEach, expect, test, vi } from 'vitest';

class FakeStorage {
  /**
   * Values are properties of the object itself, next to inherited methods. `hasOwn` keeps a name
   * such as "getItem" from being taken for a stored value.
   */
  getItem(key: string): string | null {
    return Object.hasOwn(this, key) ? ((this as unknown as Record<string, string>)[key] ?? null) : null;
  }
  setItem(key: string, value: string): void {
    Object.assign(this, { [key]: value });
  }
  removeItem(key: string): void {
    delete (this as unknown as Record<string, string>)[key];
  }
}

/** The page's storages, with what earlier pages have left in the one that lasts. */
async function load(left: Record<string, string>, demo?: boolean) {
  // A class of its own for each load: whatever the import does to its prototype can't reach the
  // storages of the next test.
  const Storage = class extends FakeStorage {};
  const [lasting, session] = [Object.assign(new Storage(), left), new Storage()];
  vi.stubGlobal('Storage', Storage);
  vi.stubGlobal('localStorage', lasting);
  // Leaving `demo` out stands for a page without a back end, which is not the same as false.
  vi.stubGlobal('bridge', demo === undefined ? undefined : { boot: { demo: { active: demo, startedAt: null } } });
  // Imported only now, so that the module finds the stubbed globals while it loads.
  return { ...(await import('./demoStorage.ts')), lasting, session };
}
// Otherwise a later import would return the module that is already loaded, with the state of the
// test before.
beforeEach(() => void vi.resetModules());

const OWN = { 'vnl.tools.tab': 'data', 'vnl.lang': 'en', 'trivane.print.wps': '{}' };

test('the demo reads and writes values of its own, but speaks the same language', async () => {
  const { lasting, session, rawStorage, clearDemoStorage } = await load(
    { ...OWN, 'vnl.demo.tools.tab': 'weldlog' },
    true,
  );
  // The tab comes from the demo's own key and the language from the shared one. The last is null
  // although the user has a value there, because the demo has none.
  expect(['vnl.tools.tab', 'vnl.lang', 'trivane.print.wps'].map((key) => lasting.getItem(key))).toEqual([
    'weldlog',
    'en',
    null,
  ]);
  for (const key of Object.keys(OWN)) lasting.setItem(key, 'demo');
  // Takes away the demo's tab only; the user's "data" is still among the values expected below.
  lasting.removeItem('vnl.tools.tab');
  // Values for the session keep their plain key, even during a demo.
  session.setItem('vnl.crashed', 'once');
  expect({ ...session }).toEqual({ 'vnl.crashed': 'once' });
  expect({ ...lasting }).toEqual({ ...OWN, 'vnl.lang': 'demo', 'vnl.demo.trivane.print.wps': 'demo' });
  // The raw storage takes the key as it is written, prefix included, and the usual read of
  // "vnl.tour" then finds it.
  rawStorage().set('vnl.demo.tour', '[]');
  expect(lasting.getItem('vnl.tour')).toBe('[]');
  clearDemoStorage();
  // The keys of the demo are gone, but the language set during it stays, since that key is shared.
  expect({ ...lasting }).toEqual({ ...OWN, 'vnl.lang': 'demo' });
});

test('outside the demo nothing is turned round, and what the last page of a demo has saved on its way out goes', async () => {
  const { lasting, demoBoot } = await load({ ...OWN, 'vnl.demo.tools.tab': 'weldlog' }, false);
  lasting.setItem('vnl.tour', 'mine');
  // The left-over demo key has vanished by loading alone, and the new value lies under the very
  // key it was given.
  expect([demoBoot.active, { ...lasting }]).toEqual([false, { ...OWN, 'vnl.tour': 'mine' }]);
});

test('without a back end the storage itself says whether a demo runs', async () => {
  const { DEMO_ACTIVE_KEY, DEMO_STARTED_KEY } = await load({});
  // The first load only fetches the names of the keys. Without this reset the second would return
  // the same module, with its `demoBoot` from an empty storage.
  vi.resetModules();
  const { demoBoot } = await load({ [DEMO_ACTIVE_KEY]: '1', [DEMO_STARTED_KEY]: '2026-01-02' });
  expect(demoBoot).toEqual({ active: true, startedAt: '2026-01-02' });
});
