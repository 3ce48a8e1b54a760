/*
 * Checks the words and the colour of a status together, one row for each case. A row names only
 * what differs from the status that `testStatus` makes, and the empty row shows that this one is
 * connected and live.
 */
import { expect, test, vi } from 'vitest';
import type { LanStatus } from '#bridge/lan.ts';
import { testStatus } from '#ui/records/access/lanStatus.fixture.ts';

vi.stubGlobal('document', { documentElement: { lang: 'tr' } });
/**
 * Imported only after the stub, because a static import would run before it and find no
 * `document`. The Turkish page language set there is why the table expects Turkish words.
 */
const { lanColor, lanStateText } = await import('./lanState.ts');

// biome-ignore format: a table is read by columns
test.each<[Partial<LanStatus>, text: string, color: string]>([
  [{ mode: 'off' },                                    'Kapalı',                      'grey'],
  [{ demo: true },                                     'Demo: yerel ağ duraklatıldı', 'grey'],
  [{ joined: false, readOnly: true, needsJoin: true }, 'Katılım bekliyor',            'red'],
  [{ joined: false, state: 'connecting' },             'Bağlanıyor…',                 'yellow'],
  [{},                                                 'Bağlı · canlı',               'green'],
  [{ state: 'login', readOnly: true },                 'Giriş gerekli',               'yellow'],
  [{ state: 'login', readOnly: true, joined: false },  'Giriş gerekli',               'yellow'],
  [{ state: 'offline', readOnly: true },               'Bağlı değil · salt okunur',   'red'],
  [{ state: 'error', readOnly: true },                 'Hata',                        'red'],
])('%j reads "%s" and is %s', (patch, text, color) => {
  const status = testStatus(patch);
  expect([lanStateText(status), lanColor(status)]).toEqual([text, color]);
});
