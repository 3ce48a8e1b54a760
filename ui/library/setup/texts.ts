/*
 * Holds the wording of the library setup in Turkish and English, as one table handed to `texts`.
 * `testConnection` reads it through `textsNow(SETUP)` and returns some of its entries as the
 * reason why a connection doesn't work. Entries with a `{{name}}` in them are called as functions
 * with the values to fill in, the others are read as plain strings.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The names in double braces are a contract with the callers: `testServer` passes `msg`, `status`
 * and `names`, so renaming one here means renaming it there, in both languages. `unreachable` ends
 * with its placeholder, and an empty message would leave a blank at the end, which the caller
 * trims. Backslashes are doubled for the string literal: the English folder example reads
 * \\server\Drawings on the screen. `refused` quotes the label of `browse` without its dots, so the
 * two have to change together.
 */
export const SETUP = texts({
  title: { tr: 'Ortak çizim deposu', en: 'Shared drawing library' },
  intro: {
    tr: 'Çizimlerini ekip arkadaşlarınla ortak bir depoda tut. Kullanıcıların GitHub hesabı gerekmez.',
    en: 'Keep your drawings in a shared library with your colleagues. Users do not need a GitHub account.',
  },
  mode: { tr: 'Bağlantı türü', en: 'Connection type' },
  off: { tr: 'Kapalı', en: 'Off' },
  folder: { tr: 'Ortak klasör', en: 'Shared folder' },
  server: { tr: 'Sunucu', en: 'Server' },
  folderExample: { tr: '\\\\sunucu\\Cizimler', en: '\\\\server\\Drawings' },
  browse: { tr: 'Seç…', en: 'Browse…' },
  name: { tr: 'Adın (kaydedenin adı olarak görünür)', en: 'Your name (shown as the person who saved)' },
  namePlaceholder: { tr: 'Ad Soyad', en: 'Full name' },
  folderNote: {
    tr: 'Ağdaki veya OneDrive ile paylaşılan bir klasörü seç. Herkes aynı klasörü seçmeli. Çizimler ve eski sürümleri bu klasörde tutulur.',
    en: 'Pick a network folder or a folder shared through OneDrive. Everyone must pick the same folder. Drawings and their older versions are stored there.',
  },
  address: { tr: 'Sunucu adresi', en: 'Server address' },
  serverNote: {
    tr: 'Yöneticinin kurduğu PocketBase sunucusunun adresi. Giriş için kullanıcı adını ve şifreni yönetici verir.',
    en: 'Address of the PocketBase server your administrator set up. The administrator gives you a user name and password.',
  },
  pickFirst: { tr: 'Önce bir klasör seç.', en: 'Pick a folder first.' },
  badAddress: {
    tr: 'Adres http:// veya https:// ile başlamalı.',
    en: 'The address must start with http:// or https://.',
  },
  test: { tr: 'Bağlantıyı dene', en: 'Test connection' },
  testing: { tr: 'Deneniyor…', en: 'Testing…' },
  works: { tr: 'Bağlantı çalışıyor.', en: 'The connection works.' },
  save: { tr: 'Kaydet', en: 'Save' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  close: { tr: 'Kapat', en: 'Close' },
  unreachable: { tr: 'Sunucuya ulaşılamadı. {{msg}}', en: 'Could not reach the server. {{msg}}' },
  untrusted: {
    tr: 'Bu bilgisayar, sunucunun sertifikasına güvenmiyor. Yöneticiye sorun.',
    en: 'This computer does not trust the certificate of the server. Ask the administrator.',
  },
  unhealthy: {
    tr: 'Sunucu yanıt verdi ama sağlıklı değil ({{status}}).',
    en: 'The server responded but is not healthy ({{status}}).',
  },
  missing: {
    tr: "Sunucuda tablolar eksik: {{names}}. Sunucudaki PocketBase klasörüne server/pb_migrations ve server/pb_hooks klasörlerini kopyalayıp PocketBase'i yeniden başlatın.",
    en: 'Collections missing on the server: {{names}}. Copy server/pb_migrations and server/pb_hooks into the PocketBase folder on the server and restart PocketBase.',
  },
  refused: {
    tr: 'Klasör kabul edilmedi; lütfen “Seç” düğmesiyle yeniden seçin.',
    en: 'The folder was not accepted; please choose it again with the “Browse” button.',
  },
});
