import { SERVER_IN_DEMO } from '../../../bridge/lan.ts';
import { errText } from '../../../model/errText.ts';
import { currentLanguage } from '../../text/language.ts';

/**
 * What people meet while they join, sign in or set up a server. A server says it in Turkish, whatever the language here.
 * "…" stands for a value.
 */
// biome-ignore format: one line is one sentence
export const SENTENCES: readonly (readonly [tr: string, en: string])[] = [
  [SERVER_IN_DEMO, 'The server is running its demo.'],
  ['Kullanıcı adı veya parola yanlış.', 'Wrong username or password.'],
  ['Bu kullanıcı devre dışı.', 'This user is disabled.'],
  ['Bu cihazın erişimi yönetici tarafından kaldırıldı.', 'An administrator has withdrawn this device’s access.'],
  ['Çok fazla giriş denemesi. Biraz bekleyip yeniden deneyin.', 'Too many attempts to sign in. Wait a little and try again.'],
  ['Çok fazla hatalı deneme: … sn sonra yeniden deneyin.', 'Too many wrong attempts: try again in … s.'],
  ['Oturum geçersiz; yeniden giriş yapın.', 'The session has ended; sign in again.'],
  ['Sunucuya ulaşılamadı: …', 'The server could not be reached: …'],
  ['Sunucuya ulaşılamadı (zaman aşımı).', 'The server could not be reached (timeout).'],
  ['Sunucudan yanıt yok.', 'The server does not answer.'],
  ['Sunucu bu yerel ağda değil.', 'The server is not on this local network.'],
  ['Sunucu sertifikası değişti (parmak izi uyuşmuyor).', 'The server’s certificate has changed (another fingerprint).'],
  ['Sertifika onayladığınız parmak iziyle uyuşmuyor. Bağlantı kurulmadı.', 'The certificate does not match the fingerprint that you confirmed. Not connected.'],
  ['Protokol sürümü uyumsuz: sunucuyu ve istemciyi aynı sürüme güncelleyin.', 'Versions do not match: update server and client to the same one.'],
  ['Bağlantı koptu.', 'The connection broke.'],
  ['Bağlantı koptu: …', 'The connection broke: …'],
  ['Sunucuya bağlı değil.', 'Not connected to the server.'],
  ['Mevcut parola yanlış.', 'The current password is wrong.'],
  ['Kullanıcı adı 2–32 karakter olmalı (harf, rakam, . _ -).', 'A username has 2–32 characters (letters, digits, . _ -).'],
  ['Bu kullanıcı adı zaten var.', 'This username is taken.'],
  ['En az bir etkin yönetici kalmalı.', 'At least one active administrator has to stay.'],
  ['Bu işlem için yönetici olarak giriş yapın.', 'Sign in as an administrator to do this.'],
  ['Port 1024–65535 arasında olmalı.', 'The port has to be between 1024 and 65535.'],
  ['Port … başka bir uygulama tarafından kullanılıyor. Ayarlardan farklı bir port seçin.', 'Port … is used by another application. Choose another one in the settings.'],
];

/** The sentence in the language of the page, or as it came. */
export function lanText(message: string): string {
  if (currentLanguage() === 'tr') return message;
  for (const [tr, en] of SENTENCES) {
    const [before = '', after] = tr.split('…');
    if (message === tr) return en;
    if (after === undefined || !message.startsWith(before) || !message.endsWith(after)) continue;
    return en.replace('…', () => message.slice(before.length, message.length - after.length));
  }
  return message;
}

/** Why something failed in the local network. */
export const lanErrText = (failure: unknown): string => lanText(errText(failure));
