// What the back end has to tell about the records. It sends key and values, and the page shows its own language.
import type { Bilingual } from '#model/language.ts';

export const NOTICE_TEXTS = {
  demoEnded: {
    tr: 'Demo verileri silindi; gerçek verilerinizle devam ediyorsunuz.',
    en: 'Demo data deleted; you are back to your own data.',
  },
  demoMissing: {
    tr: 'Demo klasörü bulunamadı; demo modu kapatıldı.',
    en: 'The demo folder was not found; demo mode was turned off.',
  },
  demoUnopened: {
    tr: 'Demo açılamadı: {{msg}}. Bu kez kendi verilerinizle çalışıyorsunuz.',
    en: 'The demo could not be opened: {{msg}}. This time you are working with your own data.',
  },
  demoRemoveFailed: {
    tr: 'Demo kapatıldı ancak demo klasörü silinemedi: {{msg}}',
    en: 'The demo ended but the demo folder could not be deleted: {{msg}}',
  },
  migrated: {
    tr: 'Veriler “{{root}}” klasörüne kopyalandı ({{files}} dosya, {{attachments}} ek). Eski kopya uygulama klasöründe duruyor.',
    en: 'Data was copied to “{{root}}” ({{files}} files, {{attachments}} attachments). The old copy stays in the application folder.',
  },
  migrateFailed: {
    tr: 'Eski veriler yeni klasöre kopyalanamadı: {{msg}}. Eski dosyalar yerinde; okunmaya devam eder.',
    en: 'Old data could not be copied to the new folder: {{msg}}. The old files stay in place and are still read.',
  },
  saveFailed: { tr: 'Kaydedilemedi ({{kind}}): {{msg}}', en: 'Could not save ({{kind}}): {{msg}}' },
  writeConflict: {
    tr: '{{file}} başka bir oturumca değiştirilmişti; o sürüm “{{copy}}” adıyla saklandı.',
    en: '{{file}} had been changed by another session; that version was kept as “{{copy}}”.',
  },
  rootChanged: {
    tr: 'Veri klasörü değiştirildi: {{target}} ({{copied}} dosya kopyalandı). Eski klasör silinmedi: {{old}}',
    en: 'Data folder changed: {{target}} ({{copied}} files copied). The old folder was not deleted: {{old}}',
  },
  archiveFailed: { tr: 'Arşive kopyalanamadı: {{msg}}', en: 'Could not copy to the archive: {{msg}}' },
  brokenNoBackup: {
    tr: '{{file}} bozuk ve kurtarılacak yedek bulunamadı; dosya korundu.',
    en: '{{file}} is corrupt and no backup was found; the file was kept.',
  },
  recoveredBroken: {
    tr: '{{file}} bozuk bulundu; {{source}} kullanılarak kurtarıldı.',
    en: '{{file}} was corrupt; recovered from {{source}}.',
  },
  recoveredMissing: {
    tr: '{{file}} bulunamadı; {{source}} kullanılarak kurtarıldı.',
    en: '{{file}} was missing; recovered from {{source}}.',
  },
  locationDamaged: {
    tr: 'Veri klasörünün yerini tutan ayar dosyası bozuk; varsayılan klasör açıldı: {{root}}. Bozuk dosya saklandı: {{copy}}',
    en: 'The setting that names the data folder is corrupt; the default folder was opened: {{root}}. The corrupt file was kept: {{copy}}',
  },
  rootMissing: {
    tr: 'Veri klasörü yerinde bulunamadı; boş bir klasör açıldı: {{root}}. Taşındıysa “Veri ve yedek” sekmesinden yeni yerini seçin.',
    en: 'The data folder was not found in its place, so an empty one was opened: {{root}}. If it was moved, choose its new place on the “Data & backup” tab.',
  },
  libraryDamaged: {
    tr: 'Kütüphanenin çevrimdışı kopyası bozuk bulundu. Sunucuya gönderilmemiş kayıtlarınız varsa bu dosyada duruyor: {{copy}}',
    en: 'The offline copy of the library was corrupt. Saves that were not sent to the server yet are in this file: {{copy}}',
  },
  backupFailed: {
    tr: 'Bugünün yedeği alınamadı: {{msg}}. Kayıtlarınız kaydedilmeye devam ediyor.',
    en: 'Today’s backup could not be made: {{msg}}. Your records are still being saved.',
  },
  restored: {
    tr: 'Yedek geri yüklendi. Önceki durum da yedeklendi.',
    en: 'The backup was restored. What was there before was backed up too.',
  },
  restoreFinished: {
    tr: 'Yarıda kalan geri yükleme tamamlandı.',
    en: 'A restore that had been interrupted is complete now.',
  },
  restoreKept: {
    tr: '{{file}} geri yüklenmedi: geri yükleme yarıda kaldıktan sonra değiştirilmiş.',
    en: '{{file}} was not restored: it has been changed since the restore was interrupted.',
  },
  restoreTakenBack: {
    tr: 'Geri yükleme tamamlanamadı; kayıtlar önceki hâline getirildi: {{msg}}',
    en: 'The restore could not be completed, so the records are as they were before: {{msg}}',
  },
  restoreHalf: {
    tr: 'Geri yükleme yarıda kaldı: {{msg}}. Kayıtlar farklı zamanlardan olabilir; “Veri ve yedek” sekmesinden bir yedeği geri yükleyin.',
    en: 'A restore ended half way: {{msg}}. The records may be from different times; restore a backup on the “Data & backup” tab.',
  },
  ownKept: {
    tr: 'Ağ kapalıyken bu bilgisayarda yazdıklarınız sunucuda değil, ama duruyor: ağ modunu kapatınca görünür. Bir projeyi taşımak için orada “Projeyi indir” ile kaydedip burada içe aktarın.',
    en: 'What you wrote on this computer while the network was off is not on the server, but it is kept: turn off the network mode to see it. To bring a project along, save it there with “Download” and import it here.',
  },
  ownSent: {
    tr: 'Yerel veri gönderildi: {{added}} yeni kayıt, {{conflicts}} çakışma (çakışma penceresinden seçin), {{same}} aynı. Yedek: {{backup}}',
    en: 'Local data sent: {{added}} new, {{conflicts}} conflicts, {{same}} identical. Backup: {{backup}}',
  },
  restoreSkipped: {
    tr: '{{file}} geri yüklenmedi: seçilen yedekteki kopyası bozuk.',
    en: '{{file}} was not restored: its copy in the chosen backup is corrupt.',
  },
} satisfies Record<string, Bilingual>;

export type NoticeKey = keyof typeof NOTICE_TEXTS;
