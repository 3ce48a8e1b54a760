/*
 * Checks the words for entries of the audit log: each case gives an entry, then the event and the
 * detail expected for it. The expected words are Turkish, so the cases need `currentLanguage()` to
 * answer `tr`.
 */
import { expect, test } from 'vitest';
import { detailText, eventText } from './auditText.ts';

const item = (type: string, rk: string, detail: Record<string, unknown>) => ({
  ...{ at: '2026-01-02T03:04:05Z', user: 'ali', deviceId: 'd' },
  ...{ type, rk, detail },
});

// The last case covers two fallbacks: a type without words shows itself, and `100%`, which can't
// be decoded, stays as it is.
test.each([
  [item('düzenle', 'wl.weld|p%2F1/w%201', { chg: ['wps', 'note'] }), 'Düzenledi', 'wl.weld|p/1/w 1 (WPS, Not)'],
  [
    { ...item('düzenle', 'wl.weld|p/w', { chg: ['line'] }), name: 'Kaynak K-1' },
    'Düzenledi',
    'Kaynak K-1 (Hat) wl.weld|p/w',
  ],
  [item('login.fail', '', { ip: '10.0.0.7', reason: 'password' }), 'Hatalı giriş', '10.0.0.7 yanlış parola'],
  [
    item('user.update', '', {
      ...{ by: 'şef', username: 'ece' },
      ...{ before: { role: 'saha', disabled: true }, after: { role: 'kalite', disabled: false } },
    }),
    'Kullanıcı değişti',
    'ece saha → kalite etkin',
  ],
  [item('device.revoke', '', { by: 'şef', name: 'Tablet' }), 'Cihaz iptali', 'Tablet'],
  [item('new.event', '100%', { chg: [] }), 'new.event', '100%'],
])('%o', (entry, event, detail) => {
  expect([eventText(entry), detailText(entry)]).toEqual([event, detail]);
});
