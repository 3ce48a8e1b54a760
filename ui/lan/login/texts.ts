/*
 * Holds the Turkish and English words for signing in, for joining with local records and for
 * letting new devices in. Components read a group through useTexts, which picks the words for
 * them. An entry with placeholders in double braces is called as a function with the values, one
 * without is used as plain text, so adding or removing a placeholder also changes how the
 * components must use the entry.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * LoginForm reads the entries at the top, LoginDialog only the group "dialog". There the mode
 * chooses between server and client, and only the client's title takes a name; LoginDialog fills
 * that in first, so both choices give a plain title and note. The entry noName stands in when the
 * server's name is missing or empty.
 */
export const LOGIN_TEXTS = texts({
  username: { tr: 'Kullanıcı adı', en: 'Username' },
  password: { tr: 'Parola / PIN', en: 'Password / PIN' },
  remember: { tr: 'Beni hatırla (bu bilgisayarda, şifreli)', en: 'Remember me (encrypted on this PC)' },
  submit: { tr: 'Giriş yap', en: 'Sign in' },
  submitting: { tr: 'Giriş yapılıyor…', en: 'Signing in…' },
  pending: {
    tr: 'Bu cihaz yönetici onayı bekliyor. Sunucu bilgisayarında onaylandıktan sonra yeniden giriş yapın.',
    en: 'This device awaits admin approval. Sign in again once it is approved on the server PC.',
  },
  failed: { tr: 'Giriş başarısız.', en: 'Sign-in failed.' },
  dialog: {
    server: {
      title: { tr: 'Sunucu bilgisayarında giriş', en: 'Sign in on the server PC' },
      note: {
        tr: 'Bu bilgisayar sunucu. Burada yapılan değişiklikler de kullanıcı adınızla denetim kaydına yazılır ve tüm bilgisayarlara anında gider.',
        en: 'This PC is the server. Changes made here are audited with your user name too.',
      },
    },
    client: {
      title: { tr: '{{name}} · giriş', en: '{{name}} · sign in' },
      note: {
        tr: 'Sunucu yöneticisinin verdiği kullanıcı adı ve parola / PIN ile giriş yapın.',
        en: 'Sign in with the user name and password / PIN from the server admin.',
      },
    },
    noName: { tr: 'Sunucu', en: 'Server' },
    notNow: { tr: 'Şimdi değil (salt okunur)', en: 'Not now (read-only)' },
  },
});

/**
 * For "send" and "total" JoinDialog passes the counts as they came, so the placeholders must bear
 * the names of their fields: added, conflicts and same. With 12 added and 3 conflicts, the English
 * button reads "Send and join (12 new, 3 to decide)". The doubled backslash in the Turkish text
 * shows as a single one.
 */
export const JOIN_TEXTS = texts({
  title: { tr: 'Bu bilgisayarda yerel veri var', en: 'This PC has local data' },
  text: {
    tr: '“{{name}}” ile çalışmaya başlayınca ekranda sunucudaki veriler görünür. Bu bilgisayardaki yerel verileriniz her iki seçenekte de önce ayrı bir yedeğe alınır (Yedekler\\lan-oncesi-…) ve SİLİNMEZ; yerel ağ modunu kapattığınızda aynen geri gelir.',
    en: "Working with “{{name}}” shows the server's data. Either way your local data is backed up first and NOT deleted; it is back as it was when you turn the network mode off.",
  },
  noName: { tr: 'Sunucu', en: 'server' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  preview: { tr: 'Yerel verimi sunucuya gönder…', en: 'Send my local data…' },
  send: {
    tr: 'Gönder ve katıl ({{added}} yeni, {{conflicts}} sorulacak)',
    en: 'Send and join ({{added}} new, {{conflicts}} to decide)',
  },
  join: {
    tr: 'Sunucudaki veriyle çalış (yerel veri yedeklenir)',
    en: 'Work with server data (local data is backed up)',
  },
  counts: {
    title: { tr: 'Yerel verimi sunucuya gönder — önizleme', en: 'Send my local data — preview' },
    total: {
      tr: 'Yeni kayıt: {{added}} · Aynı kimlikli, farklı (kayıt kayıt sorulacak): {{conflicts}} · Zaten aynı: {{same}}',
      en: 'New: {{added}} · Same id but different (asked per record): {{conflicts}} · Identical: {{same}}',
    },
    note: {
      tr: 'Yeni kayıtlar sunucuya eklenir; aynı kimlikli farklı kayıtlar çakışma listesine düşer ve her biri için “Sunucudakini al / Benimkini yaz” seçersiniz. Sunucu ayarları ve sayaçlar sunucudaki gibi kalır.',
      en: 'New records are added; same-id records go to the conflict list to decide one by one.',
    },
  },
});

/**
 * The word for "user" stands in the middle of a line that PendingDevices puts together: the
 * device's name, a dot, this word, then the user name. Both answers decide at once: "allow"
 * approves the device and "deny" revokes it, while Escape leaves it waiting.
 */
export const DEVICE_TEXTS = texts({
  title: { tr: 'Yeni cihaz bağlanmak istiyor', en: 'A new device wants to connect' },
  user: { tr: 'kullanıcı', en: 'user' },
  deny: { tr: 'Reddet', en: 'Deny' },
  allow: { tr: 'İzin ver', en: 'Allow' },
});
