/*
 * Holds the Turkish and English wording for the views of a client computer in three tables: the
 * bound server, the search for servers with its trust box, and the settings for finding other
 * computers. A component reads its own table through useTexts. The same word may stand in more
 * than one table with different capitals, because it is a heading in one place and part of a line
 * in another.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Both the button and the text under `join` tell the user that local data is backed up before the
 * work with the server's data begins. They have to stay true to what joining does.
 */
export const CLIENT_TEXTS = texts({
  title: { tr: 'Bağlı sunucu', en: 'Server' },
  address: { tr: 'Adres', en: 'Address' },
  fingerprint: { tr: 'Parmak izi', en: 'Fingerprint' },
  device: { tr: 'Bu cihaz', en: 'This device' },
  reconnect: { tr: 'Yeniden bağlan', en: 'Reconnect' },
  change: { tr: 'Sunucuyu değiştir', en: 'Change server' },
  signIn: { tr: 'Giriş', en: 'Sign in' },
  join: {
    title: { tr: 'Katılımı tamamla', en: 'Finish joining' },
    text: {
      tr: 'Yerel verileriniz yedeklendikten sonra sunucudaki veriyle çalışmaya başlarsınız.',
      en: 'Your local data is backed up first.',
    },
    button: {
      tr: 'Sunucudaki veriyle çalış (yerel veri yedeklenir)',
      en: 'Work with server data (local data is backed up)',
    },
  },
});

/**
 * ServerList and TrustBox share this table; the box takes the `trust` group and also `fingerprint`
 * and `cancel` from the top level. The text `none` sends the user to “Advanced”, the first word of
 * the label `manual`, so the two have to be renamed together. The port in `badAddress` is the one
 * that readAddress fills in when none is typed.
 */
export const SERVERS_TEXTS = texts({
  title: { tr: 'Bulunan sunucular', en: 'Servers found' },
  scanning: { tr: 'Ağ taranıyor…', en: 'Scanning…' },
  none: {
    tr: 'Sunucu bulunamadı. Sunucu bilgisayarı açık ve aynı ağda mı? Güvenlik duvarı izni verildi mi? “Gelişmiş” ile adresi elle yazabilirsiniz.',
    en: 'No server found. Is the server PC on and in the same network, and allowed by its firewall? “Advanced” lets you enter the address.',
  },
  fingerprint: { tr: 'parmak izi', en: 'fingerprint' },
  rescan: { tr: 'Yeniden tara', en: 'Rescan' },
  manual: { tr: 'Gelişmiş: adresi elle gir', en: 'Advanced: enter address' },
  address: { tr: 'IP:port', en: 'IP:port' },
  badAddress: {
    tr: 'Adresi IP:port biçiminde yazın (ör. 192.168.1.20:47615).',
    en: 'Enter IP:port (e.g. 192.168.1.20:47615).',
  },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  connect: { tr: 'Bağlan', en: 'Connect' },
  trust: {
    changed: {
      tr: 'DİKKAT: Bu sunucunun sertifikası değişmiş! Sunucu yeniden kurulmadıysa bu bir saldırı olabilir. Parmak izini sunucu ekranındakiyle mutlaka karşılaştırın.',
      en: 'WARNING: this server’s certificate changed! Unless the server was set up anew, this may be an attack. Compare the fingerprint with the one on the server’s screen.',
    },
    server: { tr: 'Sunucu', en: 'Server' },
    text: {
      tr: 'Sunucu bilgisayarının Araçlar → Ağ sayfasında görünen parmak iziyle aynı olmalı. Onaylayınca bu sunucu hatırlanır (adres değişse de kimliğiyle bulunur).',
      en: 'Must match the fingerprint shown on the server. Once confirmed, the server is remembered by its id.',
    },
    mismatch: {
      tr: 'Sürüm uyumsuz: sunucuyu ve bu bilgisayarı aynı Trivane sürümüne güncelleyin.',
      en: 'Version mismatch: update both PCs.',
    },
    agree: { tr: 'Parmak izi aynı — güven ve devam et', en: 'Fingerprint matches — trust' },
  },
});

/**
 * The text `privacy` is a promise to the user: it has to be changed whenever the announced data
 * changes. `server` is in small letters because it follows a name in brackets, as in "Seen: A
 * (server), B".
 */
export const PEERS_TEXTS = texts({
  title: { tr: 'Ağdaki diğer Trivane kullanıcıları', en: 'Other Trivane users on the network' },
  suggest: {
    tr: 'Ağdaki diğer Trivane kullanıcılarını bul ve ortak çalışmayı öner',
    en: 'Find other Trivane users and suggest working together',
  },
  visible: { tr: 'Bu bilgisayarı ağda görünür yap', en: 'Make this PC visible on the network' },
  name: { tr: 'Görünen bilgisayar adı', en: 'Shown computer name' },
  save: { tr: 'Kaydet', en: 'Save' },
  scan: { tr: 'Şimdi tara', en: 'Scan now' },
  privacy: {
    tr: 'Gizlilik: yalnız yerel ağa, yalnız şunlar duyurulur — rastgele kurulum kimliği (telemetri kimliği değil), bilgisayar adı, Trivane sürümü ve sunucu olup olmadığı. Kullanıcı verisi, dosya ya da proje adı asla gönderilmez. Kapatınca duyurma ve dinleme durur.',
    en: 'Privacy: only on the local network, only a random install id, the computer name, Trivane version and whether it is a server are announced. No user data, file or project names.',
  },
  seen: { tr: 'Görülenler', en: 'Seen' },
  server: { tr: 'sunucu', en: 'server' },
});
