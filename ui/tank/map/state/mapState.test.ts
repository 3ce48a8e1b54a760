/*
 * Checks which parts of the map state outlive a start and which are dropped by forgetMap, with a
 * Map in place of localStorage.
 */
import { expect, test, vi } from 'vitest';

const disk = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (key: string) => disk.get(key) ?? null,
  setItem: (key: string, text: string) => disk.set(key, text),
});

test('how a user has arranged the map is there after the next start, what was open is not', async () => {
  // Only "both" and true are taken as stored. The text no isn't JSON, 90 is refused as a height
  // and [1] is no record of panels, so these three give true, null and {}.
  const stored = { fsView: '"both"', fsSide: 'no', shellH: '90', show3d: 'true', panels: '[1]' };
  for (const [name, text] of Object.entries(stored)) disk.set(`vnl.tank.${name}`, text);
  // Imported only now, so that the stub and the stored texts are there before the module can read
  // them.
  const { arrange, forgetMap, goto, isPanelOpen, setFs, togglePanel, useTankMap } = await import('./mapState.ts');
  const state = () => useTankMap.getState();
  expect(state()).toMatchObject({ fsLast: 'both', fsSide: true, shellHUser: null, show3d: true, panels: {}, fs: null });

  setFs('bottom');
  togglePanel('tol');
  arrange({ shellHUser: 500 });
  goto('V:0:1');
  goto('V:0:1');
  // The same key again raises n, so a repeated goto still changes the state.
  expect(state().focus).toEqual({ key: 'V:0:1', n: 2 });
  expect(isPanelOpen(state().panels, 'tol')).toBe(false);
  expect(isPanelOpen(state().panels, 'rules')).toBe(true);

  forgetMap();
  expect(state()).toMatchObject({ fs: null, focus: null, fsLast: 'bottom', shellHUser: 500, panels: { tol: false } });
});
