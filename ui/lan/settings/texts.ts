/*
 * Holds the words of the network settings in Turkish and English, in one table for each part of
 * the page. Components read a table through `useTexts`, and code outside a render, such as
 * `offerFirewallRule`, through `textsNow`. An entry with a slot in double braces is called with an
 * object that fills it, while a plain entry is read as a string; adding or removing a slot
 * therefore changes how its callers must use it. The test lanErrText.test.ts also searches the raw
 * source of this folder, escapes included.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * TurnOff uses the `off` branch: its own `title` and `text` head the section, while those under
 * `waiting` make up the question about changes not yet sent. The English title puts the number
 * after a colon, so it reads well for 1 as for 3: 'Changes that are not on the server: 3 — turn
 * off anyway?'. Turkish needs no such turn, since its nouns stay singular after a number. The
 * doubled backslashes in the Turkish text show as single ones.
 */
export const LAN_TEXTS = texts({
  tab: { tr: 'Ağ (yerel sunucu)', en: 'Network (local server)' },
  desktopOnly: {
    tr: 'Yerel ağda ortak çalışma yalnız masaüstü uygulamasında kullanılabilir.',
    en: 'Local network collaboration is available in the desktop app only.',
  },
  loading: { tr: 'Yükleniyor…', en: 'Loading…' },
  text: {
    tr: 'Aynı yerel ağdaki bilgisayarlar Weld Log, Kaynakçılar, Malzeme muayene, Saha, Tank haritası ve ekler üzerinde birlikte çalışır. Veri sunucudaki kopyadır; sunucuya ulaşılamayınca istemci salt okunur olur. Yalnız yerel ağ (İnternet yok).',
    en: 'PCs on the same local network work together on shared data. When the server is unreachable a client is read-only. Local network only.',
  },
  demo: {
    tr: 'Demo modu açık: yerel ağ duraklatıldı. Demoyu bitirince devam eder.',
    en: 'Demo mode is on: networking is paused.',
  },
  mode: {
    label: { tr: 'Bu bilgisayar', en: 'This computer' },
    off: {
      title: { tr: 'Kapalı', en: 'Off' },
      text: {
        tr: 'Bu bilgisayar kendi verisiyle tek başına çalışır (bugünkü gibi).',
        en: 'This PC works alone with its own data.',
      },
    },
    server: {
      title: { tr: 'Sunucu', en: 'Server' },
      text: {
        tr: 'Veri bu bilgisayarda tutulur; diğerleri buna bağlanır. Bu bilgisayar da normal kullanılır.',
        en: 'Data lives here; others connect. This PC is used normally too.',
      },
    },
    client: {
      title: { tr: 'İstemci', en: 'Client' },
      text: {
        tr: 'Ağdaki sunucuya kullanıcı adı ve parolayla bağlanır.',
        en: 'Connects to a server on the network with user name and password.',
      },
    },
    portable: {
      tr: 'Taşınabilir sürüm sunucu olamaz; kurulum (Setup) sürümünü kullanın.',
      en: 'The portable build cannot be a server; use the installed (Setup) build.',
    },
  },
  off: {
    title: { tr: 'Yerel ağ modunu kapat', en: 'Turn the network mode off' },
    text: {
      tr: 'Bu bilgisayar kendi yerel verisiyle çalışmaya döner. Hiçbir dosya silinmez: sunucu verisi (sunucuysa Veri\\ klasöründe, istemciyse Veri\\lan-onbellek altında) yerinde kalır; yeniden açınca kaldığı yerden devam eder.',
      en: 'This PC returns to its own data. No file is deleted; turned on again, it goes on where it stopped.',
    },
    button: { tr: 'Kapat ve yerel veriye dön', en: 'Turn off' },
    waiting: {
      title: {
        tr: '{{count}} değişiklik sunucuda değil — yine de kapatılsın mı?',
        en: 'Changes that are not on the server: {{count}} — turn off anyway?',
      },
      text: {
        tr: 'Bu bilgisayarda saklı kalırlar; ancak aynı sunucuya yeniden bağlanınca gönderilebilirler.',
        en: 'They stay on this PC, and can be sent only after it has joined the same server again.',
      },
    },
  },
});

/**
 * Two numbers here are written out as words of the text and must follow the code by hand. The 4 in
 * `password` tells the least length, which ServerSetup checks against MIN_PIN. The 6 in `weak`
 * repeats the limit in `isWeak`: 5 characters bring up the hint, and so do 6 equal digits, but the
 * hint does not stop the setup. `store` shows on the 'store' channel and `firewall` on every
 * other. `different` and `failed` are thrown as errors, so they pass through `lanErrText` before
 * they show.
 */
export const SETUP_TEXTS = texts({
  title: { tr: 'Bu bilgisayarı sunucu yap', en: 'Make this PC the server' },
  text: {
    tr: 'Mevcut verileriniz (Weld Log, kaynakçılar, muayene, saha) sunucu verisi olur; hiçbir şey silinmez, yedekleme bugünkü gibi sürer. İlk yönetici kullanıcıyı şimdi oluşturun: diğer kullanıcıları ve rollerini sonra bu sayfadan eklersiniz.',
    en: 'Your existing data becomes the server data; nothing is deleted. Create the first admin user now.',
  },
  serverName: { tr: 'Sunucu adı (ağda görünür)', en: 'Server name' },
  port: { tr: 'Port', en: 'Port' },
  username: { tr: 'Yönetici kullanıcı adı', en: 'Admin user name' },
  name: { tr: 'Ad soyad', en: 'Full name' },
  password: { tr: 'Parola / PIN (en az 4)', en: 'Password / PIN (min 4)' },
  repeated: { tr: 'Parola / PIN (tekrar)', en: 'Repeat password' },
  weak: {
    tr: 'Zayıf PIN/parola: en az 6 karakter ve tahmin edilmesi zor bir değer önerilir.',
    en: 'Weak PIN/password: use at least 6 characters that are hard to guess.',
  },
  store: {
    tr: 'Microsoft Store sürümü: Windows gelen bağlantıya izin isteyebilir. Sunucu açılamazsa nedeni gösterilir ve Setup sürümü önerilir.',
    en: 'Microsoft Store build: Windows may ask to allow incoming connections.',
  },
  firewall: {
    tr: 'Windows bir kez yönetici onayı (UAC) ile güvenlik duvarı izni isteyebilir — yalnız Özel / Etki alanı ağlarında, yalnız Trivane için. Reddederseniz kuralı sonra ekleyebilirsiniz.',
    en: 'Windows may ask once for admin approval to add a firewall rule (private/domain networks only).',
  },
  start: { tr: 'Sunucuyu başlat', en: 'Start server' },
  starting: { tr: 'Başlatılıyor…', en: 'Starting…' },
  different: { tr: 'Parolalar aynı değil.', en: 'Passwords do not match.' },
  failed: { tr: 'Kurulamadı.', en: 'Setup failed.' },
});

/**
 * `ask` belongs to the question put right after the setup, and its `failed` takes a message; the
 * outer `failed` is a plain sentence without a slot. The keys of `state` are the firewall values
 * of the status themselves, because ServerState looks up `state[firewall]`. A new value needs an
 * entry here, or its chip stays without words. 'unknown' is also what an absent server falls back
 * to, so the chip reads 'Checking' until a status tells more.
 */
export const FIREWALL_TEXTS = texts({
  ask: {
    title: {
      tr: 'Diğer bilgisayarların bu sunucuya bağlanabilmesi için Windows Güvenlik Duvarı’na bir kural eklenmeli (yalnız Özel / Etki alanı ağları, yalnız Trivane).',
      en: 'A Windows Firewall rule is needed so other PCs can connect (private/domain only).',
    },
    text: {
      tr: 'Windows bir kez yönetici onayı (UAC) isteyecek. Şimdi eklensin mi? (Reddederseniz Araçlar → Ağ’dan sonra ekleyebilirsiniz.)',
      en: 'Windows will ask for admin approval once. Add it now?',
    },
    ok: { tr: 'İzin ekle', en: 'Add rule' },
    done: { tr: 'Güvenlik duvarı kuralı eklendi.', en: 'Firewall rule added.' },
    failed: { tr: 'Kural eklenemedi: {{message}}', en: 'Rule not added: {{message}}' },
  },
  title: { tr: 'Güvenlik duvarı', en: 'Firewall' },
  state: {
    ok: { tr: 'İzin var', en: 'Allowed' },
    missing: { tr: 'Kural yok', en: 'No rule' },
    'n/a': { tr: 'Gerekmiyor', en: 'n/a' },
    unknown: { tr: 'Denetleniyor', en: 'Checking' },
  },
  text: {
    tr: 'Diğer bilgisayarların bağlanabilmesi için Windows Güvenlik Duvarı izni gerekir; Trivane’ın her yeni sürümü kendi iznini ister. “İzin ekle” bir kez yönetici onayı (UAC) ister; kural yalnız Özel / Etki alanı ağlarında ve yalnız Trivane için geçerlidir.',
    en: 'A Windows Firewall rule is needed for others to connect; each new version of Trivane needs its own. “Add rule” asks once for admin approval (UAC); the rule holds in private and domain networks only.',
  },
  publicNetwork: {
    tr: 'Windows bu ağı özel saymıyor ({{addresses}}); güvenlik duvarı izni orada geçerli değildir. Diğer bilgisayarlar bu ağdaysa Windows’ta Ayarlar → Ağ ve İnternet altında bağlantıyı açın, “Özel ağ”ı seçin ve burada yeniden denetleyin.',
    en: 'Windows takes this network for a public one ({{addresses}}), where the firewall rule does not hold. If the other PCs are in it, open the connection in Windows under Settings → Network & internet, choose “Private network”, and re-check here.',
  },
  add: { tr: 'İzin ekle (yönetici onayı)', en: 'Add rule (admin)' },
  added: { tr: 'Kural eklendi.', en: 'Rule added.' },
  failed: { tr: 'Eklenemedi.', en: 'Failed.' },
  manual: { tr: 'Elle eklemek için yönetici komut isteminde:', en: 'To add manually in an admin prompt:' },
  check: { tr: 'Yeniden denetle', en: 'Re-check' },
});

/**
 * Some of these are pieces of one line, which explains their punctuation. `storeHelp` ends without
 * a full stop because a colon and the `download` link may follow it, and `compare` stands in
 * brackets because it comes right after the fingerprint. `name` serves twice, as a heading among
 * the facts and as the label of the field in the edit form. `running` and `closed` tell only
 * whether the server runs; the state of the connection is added beside them by `lanStateText`.
 */
export const SERVER_TEXTS = texts({
  title: { tr: 'Sunucu', en: 'Server' },
  running: { tr: 'Çalışıyor', en: 'Running' },
  closed: { tr: 'Ağa açık değil', en: 'Not listening' },
  storeHelp: {
    tr: 'Store sürümünde sunucu açılamıyorsa Setup sürümünü kullanın',
    en: 'If the Store build cannot host, use the Setup build',
  },
  download: { tr: 'Setup sürümünü indir', en: 'Download Setup' },
  name: { tr: 'Sunucu adı', en: 'Name' },
  addresses: { tr: 'Adres(ler)', en: 'Address(es)' },
  fingerprint: { tr: 'Parmak izi', en: 'Fingerprint' },
  compare: { tr: '(istemcide görünenle karşılaştırın)', en: '(compare with the client)' },
  clients: { tr: 'Bağlı istemci', en: 'Connected clients' },
  port: { tr: 'Port', en: 'Port' },
  edit: { tr: 'Adı / portu değiştir', en: 'Change name / port' },
  save: { tr: 'Kaydet ve yeniden başlat', en: 'Save and restart' },
  signIn: { tr: 'Bu bilgisayarda giriş', en: 'Sign in on this PC' },
  notAdmin: {
    tr: 'Kullanıcı ve rol yönetimi için yönetici olarak giriş yapın.',
    en: 'Sign in as admin to manage users and roles.',
  },
});
