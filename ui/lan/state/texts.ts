/*
 * Words for the connection, looked up by `lanStateText` with the state itself as key. 'starting'
 * has no entry and borrows `connecting`; `off`, `demo` and `joining` are chosen by other fields of
 * the status.
 */
import { texts } from '#ui/text/texts.ts';

export const STATE_TEXTS = texts({
  off: { tr: 'Kapalı', en: 'Off' },
  demo: { tr: 'Demo: yerel ağ duraklatıldı', en: 'Demo: network paused' },
  joining: { tr: 'Katılım bekliyor', en: 'Join pending' },
  connecting: { tr: 'Bağlanıyor…', en: 'Connecting…' },
  online: { tr: 'Bağlı · canlı', en: 'Connected · live' },
  reconnecting: { tr: 'Yeniden bağlanıyor…', en: 'Reconnecting…' },
  login: { tr: 'Giriş gerekli', en: 'Sign-in required' },
  error: { tr: 'Hata', en: 'Error' },
  offline: { tr: 'Bağlı değil · salt okunur', en: 'Offline · read-only' },
});
