/*
 * Holds the Turkish and English wording for a network status light and for a banner about the
 * local network. The two groups are kept apart, so a state that both speak of, such as read-only,
 * is worded in each for its own place. Names in double braces stand for values that are filled in
 * when a text is shown. One Turkish sentence is imported from the bridge, so a change of
 * SERVER_IN_DEMO changes the banner too, while its English counterpart has to be adapted here.
 */
import { SERVER_IN_DEMO } from '#bridge/lan.ts';
import { texts } from '#ui/text/texts.ts';

/**
 * An entry uses the same names in braces in both languages; a name changed in one of them alone
 * would leave its value without a place. With label "A", hint "B" and count 3, `waiting` reads "A,
 * B, 3 waiting". Some texts quote others: both versions of `unsent.online` name the button by the
 * words of `unsent.resend`, so they have to be reworded together. That button carries no number
 * because `unsent.lead` has given it already, unlike `light.resend`. The doubled backslash in
 * `discardText` is a single one on the screen.
 */
export const TEXTS = texts({
  settings: { tr: 'Ağ ayarları', en: 'Network settings' },
  signIn: { tr: 'Giriş yap', en: 'Sign in' },
  reconnect: { tr: 'Yeniden bağlan', en: 'Reconnect' },
  server: { tr: 'Sunucu', en: 'Server' },
  light: {
    hint: { tr: 'Yerel ağ: {{state}}', en: 'Local network: {{state}}' },
    title: { tr: 'Yerel ağ durumu', en: 'Local network status' },
    waiting: { tr: '{{label}}, {{hint}}, {{count}} bekliyor', en: '{{label}}, {{hint}}, {{count}} waiting' },
    mode: { tr: 'Mod', en: 'Mode' },
    onServer: { tr: 'Sunucu (bu bilgisayar)', en: 'Server (this PC)' },
    client: { tr: 'İstemci', en: 'Client' },
    user: { tr: 'Kullanıcı', en: 'User' },
    clients: { tr: 'Bağlı istemci', en: 'Connected clients' },
    lastSync: { tr: 'Son eşitleme', en: 'Last sync' },
    readOnly: {
      tr: 'Salt okunur: son eşitlenen veri görünüyor; ekleme / düzenleme / silme kapalı.',
      en: 'Read-only: showing last synced data; add / edit / delete disabled.',
    },
    resend: { tr: 'Yeniden gönder ({{count}})', en: 'Resend ({{count}})' },
    conflicts: { tr: 'Çakışmalar ({{count}})', en: 'Conflicts ({{count}})' },
  },
  banner: {
    label: { tr: 'Yerel ağ', en: 'Local network' },
    failed: { tr: 'Sunucu açılamadı.', en: 'Server could not start.' },
    storeHelp: {
      tr: 'Microsoft Store sürümü bu bilgisayarda gelen bağlantı kabul edemiyor olabilir (güvenlik duvarı / yetenek). Sunucu bilgisayarı için Setup sürümü önerilir:',
      en: 'The Microsoft Store build may be unable to accept incoming connections here. The Setup build is recommended for the server PC:',
    },
    download: { tr: 'Setup sürümünü indir', en: 'Download Setup' },
    toSettings: { tr: 'Ayarlar', en: 'Settings' },
    login: {
      lead: { tr: 'Giriş yapın.', en: 'Sign in.' },
      text: {
        tr: 'Yerel ağ verisini düzenlemek için kullanıcı adı ve parolanızla giriş yapın (şimdilik salt okunur).',
        en: 'Sign in to edit shared data (read-only for now).',
      },
      /** It keeps no copy that could be shown before. */
      server: {
        tr: 'Bu sunucunun kayıtları, kullanıcı adı ve parolanızla giriş yapınca açılır.',
        en: 'The records of this server open once you sign in.',
      },
    },
    unsent: {
      lead: { tr: '{{count}} değişiklik gönderilemedi.', en: '{{count}} change(s) not sent.' },
      online: {
        tr: 'Bağlantı geldi; göndermek için “Yeniden gönder”e basın.',
        en: 'Connection is back; press “Resend”.',
      },
      offline: {
        tr: 'Bu bilgisayarda saklandı; bağlantı gelince yeniden gönderebilirsiniz.',
        en: 'Kept on this PC; resend when connected.',
      },
      resend: { tr: 'Yeniden gönder', en: 'Resend' },
      discard: { tr: 'Bırak', en: 'Discard' },
      discardTitle: { tr: 'Gönderilemeyen değişiklikler bırakılsın mı?', en: 'Discard unsent changes?' },
      discardText: {
        tr: '(Silinmez: “Veri\\lan-onbellek” altında bir dosyaya yazılır.)',
        en: '(Saved to a file, not deleted.)',
      },
    },
    away: {
      reconnecting: { tr: 'Sunucuya yeniden bağlanılıyor…', en: 'Reconnecting to the server…' },
      offline: { tr: 'Sunucuya bağlı değil — salt okunur.', en: 'Not connected to the server — read-only.' },
      demo: { tr: SERVER_IN_DEMO, en: 'The server is running its demo.' },
      text: {
        tr: 'Son eşitlenen veri görünüyor; ekleme, düzenleme ve silme bağlantı gelince açılır.',
        en: 'Showing last synced data; editing returns when connected.',
      },
    },
    conflicts: {
      lead: { tr: '{{count}} kayıtta çakışma var.', en: '{{count}} conflict(s).' },
      text: { tr: 'Aynı alanı başka biri de değiştirdi.', en: 'Someone else changed the same field.' },
      show: { tr: 'Göster', en: 'Show' },
    },
  },
});
