// What a server and its clients tell the users. It comes in Turkish, from a server of any version and from its audit log;
// the page shows it in its own language.
import { type Bilingual, inBoth } from '#model/language.ts';
import { phraseBook } from '#model/phraseBook.ts';
import { ownMember } from '#model/read.ts';
import { FIELD_NAMES } from './fieldNames.ts';
import { ACTION_LABEL, MODULE_LABEL } from './modules.ts';
import { RECORD_LABELS } from './recordLabels.ts';
import { roleText } from './roleText.ts';

// biome-ignore format: one line is one sentence
export const SENTENCES: readonly (readonly [tr: string, en: string])[] = [
  // Joining and signing in.
  ['Sunucu demo modunda.', 'The server is running its demo.'],
  ['Sunucu demo modunda; veri paylaşımı duraklatıldı.', 'The server is running its demo; its records are not shared meanwhile.'],
  ['Demo modunda yerel ağ kullanılamaz; önce demoyu bitirin.', 'The local network can’t be used during the demo; end the demo first.'],
  ['Bu veri klasöründe önceki sunucunun kullanıcıları var: oradaki yöneticinin kullanıcı adı ve parolasını girin. {reason}', 'This data folder has the users of its former server: enter the user name and password of its administrator. {reason}'],
  ['Kullanıcı adı veya parola yanlış.', 'Wrong username or password.'],
  ['Bu kullanıcı devre dışı.', 'This user is disabled.'],
  ['Bu cihazın erişimi yönetici tarafından kaldırıldı.', 'An administrator has withdrawn this device’s access.'],
  ['Bu cihazın / kullanıcının erişimi yönetici tarafından kaldırıldı.', 'An administrator has withdrawn the access of this device or user.'],
  ['Parolanız yönetici tarafından yenilendi; yeni parolanızla giriş yapın.', 'An administrator has given you a new password; sign in with that one.'],
  ['Oturumunuz yönetici tarafından kapatıldı; yeniden giriş yapın.', 'An administrator has ended your session; sign in again.'],
  ['Bu cihaz yönetici onayı bekliyor.', 'This device is waiting for an administrator’s approval.'],
  ['Geçersiz cihaz kimliği.', 'This device’s identity is not valid.'],
  ['Çok fazla giriş denemesi. Biraz bekleyip yeniden deneyin.', 'Too many attempts to sign in. Wait a little and try again.'],
  ['Çok fazla hatalı deneme: … sn sonra yeniden deneyin.', 'Too many wrong attempts: try again in … s.'],
  ['Çok fazla parola denemesi. Biraz bekleyip yeniden deneyin.', 'Too many password attempts. Wait a little and try again.'],
  ['Oturum geçersiz; yeniden giriş yapın.', 'The session has ended; sign in again.'],
  ['Önce sunucu seçin.', 'Choose a server first.'],
  ['Sunucu seçilmedi.', 'No server is chosen.'],
  ['Geçersiz adres.', 'This is not a valid address.'],
  ['Bu adreste Trivane sunucusu yok.', 'There is no Trivane server at this address.'],
  ['Bu adreste farklı bir Trivane sunucusu yanıt veriyor. Ayarlardan sunucuyu yeniden seçin.', 'Another Trivane server answers at this address. Choose the server again in the settings.'],
  // The connection.
  ['Sunucuya ulaşılamadı (zaman aşımı).', 'The server could not be reached (timeout).'],
  ['Sunucuya ulaşılamadı: …', 'The server could not be reached: …'],
  ['Sunucudan yanıt yok.', 'The server does not answer.'],
  ['Sunucunun yanıtı eksik.', 'The server’s answer is incomplete.'],
  ['Sunucu hatası.', 'The server has failed.'],
  ['Sunucu kapalı.', 'The server is off.'],
  ['Zaman aşımı.', 'The server took too long to answer.'],
  ['Yanıt çok uzun.', 'The server’s answer is too long.'],
  ['Çok fazla istek.', 'Too many requests.'],
  ['Çok fazla bağlı istemci.', 'Too many computers are connected.'],
  ['İstek çok büyük.', 'This is too much to send at once.'],
  ['Sunucu bu yerel ağda değil.', 'The server is not on this local network.'],
  ['Sunucu sertifikası değişti (parmak izi uyuşmuyor).', 'The server’s certificate has changed (another fingerprint).'],
  ['Sertifika okunamadı.', 'The server’s certificate could not be read.'],
  ['Sertifika onayladığınız parmak iziyle uyuşmuyor. Bağlantı kurulmadı.', 'The certificate does not match the fingerprint that you confirmed. Not connected.'],
  ['Protokol sürümü uyumsuz: sunucuyu ve istemciyi aynı sürüme güncelleyin.', 'Versions do not match: update server and client to the same one.'],
  ['Sürüm uyumsuz: sunucu protokolü …, bu uygulama …. Sunucuyu ve bu bilgisayarı aynı Trivane sürümüne güncelleyin.', 'Versions do not match: the server speaks protocol …, this application …. Update the server and this computer to the same version of Trivane.'],
  ['Bağlantı koptu.', 'The connection was lost.'],
  ['Bağlantı koptu: …', 'The connection was lost: …'],
  ['Olay akışı kapandı.', 'The connection was closed.'],
  ['Bağlanılamadı.', 'Could not connect.'],
  ['Bağlantı yok.', 'There is no connection.'],
  ['Sunucuya bağlı değil.', 'Not connected to the server.'],
  ['Yerel ağ kapalı.', 'The local network is off.'],
  ['Yerel ağ modülü hazır değil.', 'The local network is not ready.'],
  ['Yerel ağ başlatılamadı: {reason}', 'The local network could not be started: {reason}'],
  ['Sunucu numara vermedi.', 'The server did not give a number.'],
  ['… sunucusu yeni adreste (…) ama sertifikası DEĞİŞMİŞ. Güvenlik için bağlanılmadı; sunucuyu yeniden seçin ve parmak izini yöneticiyle karşılaştırın.', 'The server … has a new address (…), but its certificate has CHANGED. For safety it was not connected; choose the server again and compare the fingerprint with the administrator.'],
  ['… sunucusunun adresi değişmiş; yeni adrese bağlanıldı (…).', 'The server … has a new address and was connected there (…).'],
  ['Ağ ayarları bozuk bulundu (saklandı: …). Bu bilgisayar kendi verisiyle çalışıyor; sunucuyu Araçlar → Ağ’dan yeniden seçin.', 'The network settings were corrupt (kept as …). This computer works with its own records; choose the server again in Tools → Network.'],
  // Setting up a server.
  ['Taşınabilir sürüm yalnız istemci olarak çalışır; sunucu için kurulum (Setup) sürümünü kullanın.', 'The portable version works as a client only; for a server use the installed one (Setup).'],
  ['Port 1024–65535 arasında olmalı.', 'The port has to be between 1024 and 65535.'],
  ['Port … başka bir uygulama tarafından kullanılıyor. Ayarlardan farklı bir port seçin.', 'Port … is used by another application. Choose another one in the settings.'],
  ['Port … açılamadı (izin yok / güvenlik duvarı).', 'Port … could not be opened (no permission / firewall).'],
  ['Sunucu başlatılamadı: …', 'The server could not be started: …'],
  ['Sunucu sertifikası okunamadı: bu bilgisayarın anahtar deposu kapalı.', 'The server’s certificate could not be read: this computer’s key store is closed.'],
  ['Bu veri klasörünü başka bir Trivane sunucusu kullanıyor. Orada sunucuyu kapatın ya da bu bilgisayarı istemci yapın.', 'Another Trivane server uses this data folder. Turn off the server there, or make this computer a client.'],
  ['Geliştirme sürümünde duvar kuralı eklenmez.', 'The development version adds no firewall rule.'],
  ['Yönetici onayı verilmedi.', 'The administrator’s consent was not given.'],
  ['Kural eklenemedi (doğrulanamadı).', 'The rule was not added (it could not be verified).'],
  ['Kural eklenemedi.', 'The rule was not added.'],
  // Users, roles and devices.
  ['Mevcut parola yanlış.', 'The current password is wrong.'],
  ['Parola/PIN en az … karakter olmalı.', 'A password / PIN has at least … characters.'],
  ['Kullanıcı adı 2–32 karakter olmalı (harf, rakam, . _ -).', 'A username has 2–32 characters (letters, digits, . _ -).'],
  ['Bu kullanıcı adı zaten var.', 'This username is taken.'],
  ['En az bir etkin yönetici kalmalı.', 'At least one active administrator has to stay.'],
  ['Bu işlem için yönetici olarak giriş yapın.', 'Sign in as an administrator to do this.'],
  ['Yalnız sunucu bilgisayarında.', 'Only on the server computer.'],
  ['Hazır rol silinemez: {role}', 'A built-in role can’t be deleted: {role}'],
  ['“…” kullanıcısının rolü silinemez.', 'The role of the user “…” can’t be deleted.'],
  ['Rol bulunamadı.', 'The role was not found.'],
  ['Kullanıcı bulunamadı.', 'The user was not found.'],
  ['Cihaz bulunamadı.', 'The device was not found.'],
  // Records that meet those of others.
  ['Yetki yok.', 'Your role does not allow this.'],
  ['Yetki yok: {right}', 'Not allowed: {right}'],
  ['Rolünüz ({role}) sunucuya bu kayıtları ekleyemez: {modules}.', 'Your role ({role}) cannot add these records to the server: {modules}.'],
  ['Sunucuya bağlı değil: değişiklik gönderilemedi. Bağlantı gelince “Yeniden gönder”e basın (değişiklik bu bilgisayarda saklandı).', 'Not connected to the server: the change was not sent. Press “Resend” when the connection is back (the change was kept on this computer).'],
  ['Sunucu değişikliği kaydedemedi; sunucu bilgisayarının diski dolu olabilir. Yöneticiye haber verin, düzelince “Yeniden gönder”e basın.', 'The server could not save the change; its disk may be full. Tell the administrator, and press “Resend” once that is fixed.'],
  ['Kaydederken sunucu bağlantısı koptu: değişiklik gönderilemedi. Bağlantı gelince “Yeniden gönder”e basın.', 'The connection was lost while saving: the change was not sent. Press “Resend” when the connection is back.'],
  ['Bu bilgisayarda başkasının gönderilmemiş değişiklikleri var: …. Onları kendisi, giriş yapınca gönderebilir.', 'This computer keeps changes of somebody else that were not sent: …. That user can send them, once signed in.'],
  ['Onaylama yetkiniz yok: … kayıttaki onay alınmadı; yeniden onay bekliyor.', 'You may not approve. Records whose approval was not taken: …; they wait for approval again.'],
  ['{record}: başka biri aynı anda değiştirdi; “Sunucudakini al” ya da “Benimkini yaz” seçin.', '{record}: somebody else changed it at the same time; choose “Take server” or “Write mine”.'],
  ['{record}: siz düzenlerken başka biri sildi; “Sunucudakini al” ya da “Benimkini geri yükle” seçin.', '{record}: somebody else deleted it while you edited it; choose “Take server” or “Restore mine”.'],
  ['{record}: siz silerken başka biri değiştirdi; “Sunucudakini al” ya da “Yine de sil” seçin.', '{record}: somebody else changed it while you deleted it; choose “Take server” or “Delete anyway”.'],
  ['{record}: yetkiniz yok — {reason}. Değişiklik sunucuya yazılmadı (yerel kopyası “Veri” altında, “cakisma” klasöründe).', '{record}: you do not have permission — {reason}. The change was not written to the server (a copy is under “Veri”, in the folder “cakisma”).'],
  ['{record}: geçersiz değişiklik — {reason}. Değişiklik sunucuya yazılmadı (yerel kopyası “Veri” altında, “cakisma” klasöründe).', '{record}: the change is not valid — {reason}. It was not written to the server (a copy is under “Veri”, in the folder “cakisma”).'],
  ['{record}: numara sunucuda … olarak verildi (… başka kayıtta kullanılıyordu).', '{record}: the server gave it the number … (… was used by another record).'],
  ['{record}: kritik alan değiştiği için onay düştü ({fields}); kayıt yeniden onaya gitti.', '{record}: its approval was withdrawn because of a critical change ({fields}); it waits for approval again.'],
  ['… kaydı başka biri aynı anda değiştirdi ({records}); her biri için “Sunucudakini al” ya da “Benimkini yaz” seçin.', 'Somebody else changed … records at the same time ({records}); choose “Take server” or “Write mine” for each.'],
  ['… kaydı siz düzenlerken başka biri sildi ({records}); her biri için “Sunucudakini al” ya da “Benimkini geri yükle” seçin.', 'Somebody else deleted … records while you edited them ({records}); choose “Take server” or “Restore mine” for each.'],
  ['… kaydı siz silerken başka biri değiştirdi ({records}); her biri için “Sunucudakini al” ya da “Yine de sil” seçin.', 'Somebody else changed … records while you deleted them ({records}); choose “Take server” or “Delete anyway” for each.'],
  ['… kayıt ({records}): yetkiniz yok — {reason}. Değişiklikler sunucuya yazılmadı (yerel kopyaları “Veri” altında, “cakisma” klasöründe).', '… records ({records}): you do not have permission — {reason}. The changes were not written to the server (copies are under “Veri”, in the folder “cakisma”).'],
  ['… kayıt ({records}): geçersiz değişiklik — {reason}. Değişiklikler sunucuya yazılmadı (yerel kopyaları “Veri” altında, “cakisma” klasöründe).', '… records ({records}): the changes are not valid — {reason}. They were not written to the server (copies are under “Veri”, in the folder “cakisma”).'],
  ['… kaydın numarası başka kayıtlarda kullanılıyordu; sunucu yenilerini verdi: {records}.', 'The numbers of … records were used by others; the server gave new ones: {records}.'],
  ['… kayıtta kritik alan değiştiği için onay düştü ({fields}); yeniden onaya gittiler: {records}.', 'The approvals of … records were withdrawn because of critical changes ({fields}); they wait for approval again: {records}.'],
  ['Çakışma bulunamadı.', 'The conflict was not found.'],
  ['Kayıt sunucuda silinmiş.', 'The record was deleted on the server.'],
  ['Tankın bu kuşağı kaldırılmış.', 'This course of the tank was removed.'],
  ['Kayıt siz silmeden önce başkası tarafından değiştirildi.', 'Somebody else changed the record before you deleted it.'],
  ['Yerel veri aktarımı: aynı kimlikli kayıt sunucuda farklı.', 'Local data sent: the server has another version of the same record.'],
  ['Yerel veri yedeği doğrulanamadı: …', 'The backup of the local data could not be verified: …'],
  ['Bu bilgisayar ağdaki sunucuya bağlı: yedek geri yüklenemez; önce Araçlar → Ağ’dan modu kapatın.', 'This computer is connected to a server: no backup can be restored; turn off the mode in Tools → Network first.'],
  // Attachments.
  ['Sunucuya bağlı değil: ek … (salt okunur).', 'Not connected to the server: attachments are read-only.'],
  ['Ek sunucuya kaydedilemedi.', 'The attachment could not be saved on the server.'],
  ['Ek kaldırılamadı.', 'The attachment could not be removed.'],
  ['Ek geri getirilemedi.', 'The attachment could not be brought back.'],
  ['Ek sunucuda bulunamadı.', 'The attachment was not found on the server.'],
  ['Ek içeriği sunucuda yok (önce yüklenmeli).', 'The server does not have the attachment’s content.'],
  ['İndirilen ek doğrulanamadı (SHA-256).', 'The downloaded attachment could not be verified (SHA-256).'],
  ['Dosya 100 MB sınırını aşıyor.', 'The file is larger than 100 MB.'],
  ['Sunucunun diski dolmak üzere: ek kaydedilmedi.', 'The server’s disk is almost full: the attachment was not saved.'],
  ['Geçersiz dosya adı.', 'The file’s name is not valid.'],
  ['Geçersiz ek.', 'This attachment is not valid.'],
  // A request that only another version, or a damaged one, would send.
  ['Bulunamadı.', 'Not found.'],
  ['Geçersiz JSON.', 'Not valid: JSON.'],
  ['Geçersiz SHA-256.', 'Not valid: SHA-256.'],
  ['SHA-256 uyuşmuyor.', 'The content does not match its SHA-256.'],
  ['Geçersiz ek kimliği.', 'Not valid: the attachment’s id.'],
  ['Geçersiz ek kapsamı.', 'Not valid: the attachment’s scope.'],
  ['Geçersiz boyut.', 'Not valid: the size.'],
  ['Geçersiz belge.', 'Not valid: the records.'],
  ['Geçersiz işlem.', 'Not valid: the change.'],
  ['Geçersiz opId.', 'Not valid: opId.'],
  ['Geçersiz baseRev.', 'Not valid: baseRev.'],
  ['Geçersiz kayıt anahtarı.', 'Not valid: the record’s key.'],
  ['Kök kaydın anahtarı "…" olmalı.', 'The root record’s key has to be "…".'],
  ['Bilinmeyen koleksiyon.', 'Unknown collection.'],
  ['Geçersiz eylem.', 'Not valid: the action.'],
  ['Geçersiz alanlar.', 'Not valid: the fields.'],
  ['Geçersiz silinen alanlar.', 'Not valid: the deleted fields.'],
  ['Geçersiz taban.', 'Not valid: the base.'],
  ['Geçersiz kilit eylemi.', 'Not valid: the lock’s action.'],
  ['Geçersiz yıl.', 'Not valid: the year.'],
  ['Geçersiz talep sayacı.', 'Not valid: the counter of requests.'],
  ['En çok … işlem gönderilebilir.', 'At most … changes can be sent at once.'],
  ['Günlük bu noktadan eski; yeniden klonlayın.', 'The server no longer has these changes one by one; load all records again.'],
  ['Yerel istemci ekleri doğrudan okur.', 'The server computer reads attachments directly.'],
  // In the history of records and in the audit log.
  ['Sistem', 'System'],
  ['Bilinmeyen', 'Unknown'],
  ['yerel', 'this computer'],
  ['Sayaç', 'Counter'],
  ['Numara … → …', 'Number … → …'],
  ['Talep no … → …', 'Request no. … → …'],
  ['Üst kayıtla silindi', 'Deleted with its parent record'],
  ['Üst kayıtla geri geldi', 'Restored with its parent record'],
  ['İlk içe aktarma', 'First import'],
  ['Dosyadan (dış değişiklik)', 'From the file (changed from outside)'],
  ['Onay düştü: … ({fields})', 'Approval withdrawn: … ({fields})'],
  ['Onay alınmadı (yetki yok): …', 'Approval not taken (no right): …'],
  ['Kritik alan değişti ({fields}): yeniden onay gerekli', 'Critical change ({fields}): approval needed again'],
  ['Onaylama yetkisi olmadan eklendi: onay gerekli', 'Added without the right to approve: approval needed'],
  ['… kopyasından geri alındı; o günden sonraki değişiklikler yok', 'Restored from the copy of …; changes since that day are lost'],
  ['Geri yüklenen yedek', 'Restored backup'],
  ['Kopyası yok', 'There is no copy'],
];

/**
 * Reads a list inside a sentence piece by piece and puts it together again in each language. What
 * a piece means is up to `read`: a field, a module, an action or a record. With the field names,
 * "diameter, welderRoot" becomes "Çap, Kök kaynakçı" in Turkish and "Size, Root welder" in
 * English. The answer is never undefined, so callers need no fallback behind it, and where it
 * stands in a chain of attempts it has to be the last. A reader must answer undefined for a name
 * that it does not know, for that is what keeps the name.
 */
const listed = (text: string, read: (name: string) => Bilingual | undefined): Bilingual => {
  // A piece that the reader does not know stays as written in both languages, so one unknown name
  // does not cost the translation of the others. The separator is a comma with a blank; "a,b" is a
  // single piece. A name that contains the separator is cut, yet comes through, as the same
  // separator is put back below: "Kaynak 1, 2" gives the pieces "Kaynak 1" and "2", the first is
  // read as "Weld 1", the second stays, and the result is "Weld 1, 2". An empty text gives one
  // empty piece.
  const each = text.split(', ').map((name) => read(name) ?? { tr: name, en: name });
  // The pieces have been read before this point, each with its two names, so here a language only
  // picks its own. Both results therefore have the same number of names in the same order as the
  // message. Looking names up inside this function would repeat the work for each language. The
  // separator must stay the one that the line above splits at, or names that were cut there would
  // come back altered, and so would lists in which no name is known.
  return inBoth((lang) => each.map((name) => name[lang]).join(', '));
};

/**
 * Reads a module by the Turkish name that people see, and answers undefined for any other text.
 * The keys of MODULE_LABEL are dropped on purpose of this lookup: the sentence about records that
 * a role can't add lists the modules by label. The sentence about a missing right names them by
 * key instead, as in "weldlog", and looks them up in MODULE_LABEL directly. The two ways are not
 * interchangeable. A Turkish label that is changed there also changes what can be recognised here,
 * so messages written with the former label keep that name untranslated.
 */
const moduleOf = phraseBook(Object.values(MODULE_LABEL).map(({ tr, en }) => [tr, en]));
/**
 * Reads what recordLabel writes in Turkish. The labels serve as patterns, in which "…" stands for
 * the record's own name: "Kaynak Ek 3" fits "Kaynak …" and becomes "Weld Ek 3". The name itself is
 * carried over untranslated, even though "Ek" is the label of attachments as well. Since the
 * patterns come from RECORD_LABELS, a new collection is recognised as soon as it has a label
 * there. Rewording a Turkish label has a price: messages that were written with the old wording,
 * such as those in an audit log, no longer fit it.
 */
const recordOf = phraseBook(Object.values(RECORD_LABELS).map(({ tr, en }) => [tr, en]));
/**
 * For notices about several records: "Kaynak 12, Proje A" becomes "Weld 12, Project A". A piece
 * that fits no label, such as the bare key of a record whose collection has none, stays as it is.
 * It knows nothing of the ending that counts the records left out, which is why firstOf exists and
 * takes this function for the part before that ending. It has to be declared above firstOf,
 * because the object with the readers takes its value while the module loads, not at the first
 * call.
 */
const recordsOf = (text: string) => listed(text, recordOf);
/** Reads the list of a notice about many records, which names only the first ones. */
const firstOf = phraseBook([['{records} ve … tane daha', '{records} and … more']], { '{records}': recordsOf });

/**
 * Tries the listed sentences and, added behind them, any text with a colon before a reason:
 * "rapor.pdf: Dosya 100 MB sınırını aşıyor." keeps the file name and translates the rest. A reason
 * is read by this same function, which works because the call sits in an arrow function that runs
 * only after the constant is set. Each reason is shorter than its sentence, so the nesting ends.
 * For records, firstOf must come first: otherwise "Kaynak 1, Kaynak 2 ve 3 tane daha" would end in
 * a weld called "2 ve 3 tane daha".
 */
const sentenceOf = phraseBook([...SENTENCES, ['…: {reason}', '…: {reason}']], {
  '{fields}': (value) => listed(value, (name) => ownMember(FIELD_NAMES, name)),
  '{modules}': (value) => listed(value, moduleOf),
  '{reason}': (value) => sentenceOf(value),
  '{record}': recordOf,
  '{records}': (value) => firstOf(value) ?? recordsOf(value),
  '{role}': (value) => inBoth((lang) => roleText(value, lang)),
  /** "weldlog → edit, add" */
  '{right}': (value) => {
    // Takes a right apart at the arrow with its blanks: "weldlog → edit, add" gives the module
    // "weldlog" and the actions "edit, add". Splitting always yields a first piece, so only the
    // default for the actions can take effect. It does so when there is no arrow; the actions are
    // then empty, and the result ends after the arrow that is put back below. Pieces after a
    // second arrow are not used. The commas are left alone here, since listed deals with them in
    // each half separately.
    const [module = '', actions = ''] = value.split(' → ');
    // The module is looked up by its key, not by its label as in the sentence that lists modules
    // for a role: "weldlog" becomes "Weld Log". Handing the text to moduleOf would not do, because
    // that one compares with the Turkish labels. Going through listed for what is a single name in
    // the example has two effects: several modules with commas between them would be read too, and
    // a key without a label stays visible as it is instead of making the whole right undefined.
    const where = listed(module, (name) => ownMember(MODULE_LABEL, name));
    // Actions are stored by key as well, and usually there are several: "edit, add" becomes
    // "Düzenle, Ekle" and "Edit, Add", in the order of the message. An action that has no entry in
    // ACTION_LABEL appears under its key in both languages, while the known ones beside it are
    // still translated. So a new kind of action needs its label there to be readable for users,
    // but a message that mentions it does not fail without one.
    const what = listed(actions, (name) => ownMember(ACTION_LABEL, name));
    // Splitting took the arrow out, so it is written again here, between two halves of the same
    // language: "Weld Log → Düzenle, Ekle" and "Weld Log → Edit, Add". The Turkish text changes
    // too, as the message holds keys and not words, which is why a reader has to answer for both
    // languages and can't pass the original through as Turkish. The result takes the place of the
    // right in "Not allowed: …", and that sentence may in turn be the reason inside a longer one
    // about a record.
    return inBoth((lang) => `${where[lang]} → ${what[lang]}`);
  },
});

/** In characters. Users write longer texts, in which every colon would be searched for a reason. */
const LONGEST = 2000;

/** A text of the local network in both languages; any other stays as it is. */
export const toldText = (text: string): Bilingual =>
  (text.length <= LONGEST ? sentenceOf(text) : undefined) ?? { tr: text, en: text };
