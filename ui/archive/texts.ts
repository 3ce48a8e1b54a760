/*
 * Gathers the wording for opening, updating, downloading and importing the project archive, with a
 * Turkish and an English form side by side at each leaf. The tree is grouped by action, so one
 * action's button label, tooltip, busy text and closing messages sit together under one key. Text
 * in double braces is a slot for a value given when the message is shown: with written 120 and
 * skipped 3, download.doneWithout reads “Zip saved: 120 files, 3 skipped.” The groups unfinished
 * and copy hold a title, a text and two answers each, the parts of a question the user has to
 * settle before work goes on.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Slots need not match between the languages: refresh.title uses {{folder}} and import.done uses
 * {{name}} in Turkish alone, so a value that looks unneeded in English must still be supplied.
 * Keep near-alike messages apart, because they promise different things. download.unfinished says
 * that records, reports and the weld log will be current, while download.outdated vouches for the
 * project records alone. import.none also covers projects that were skipped, whereas
 * import.noProject tells of a zip without a downloaded project and explains what to do with a zip
 * of all data. Double backslashes in a path are escapes and show as single ones.
 */
export const TEXTS = texts({
  desktopOnly: { tr: 'Yalnız masaüstü uygulamasında', en: 'Desktop app only' },
  onlyThere: { tr: 'Arşiv yalnız masaüstü uygulamasında.', en: 'The archive is available in the desktop app only.' },
  zipOnlyThere: { tr: 'Zip indirme yalnız masaüstü uygulamasında.', en: 'Zips can be saved in the desktop app only.' },
  jobFailed: { tr: 'Arşiv güncellenemedi: {{msg}}', en: 'The archive could not be updated: {{msg}}' },
  openFolder: { tr: 'Arşiv klasörünü aç', en: 'Open archive folder' },
  refresh: {
    label: { tr: 'Arşivi şimdi güncelle', en: 'Update archive now' },
    title: {
      tr: 'Belgeler\\Trivane\\{{folder}} klasörünü yeniden üretir',
      en: 'Regenerates the project archive folder',
    },
    busy: { tr: 'Güncelleniyor…', en: 'Updating…' },
    done: { tr: 'Arşiv güncellendi ({{count}} dosya).', en: 'Archive updated ({{count}} files).' },
    failed: { tr: 'Arşiv güncellenemedi', en: 'Archive update failed' },
  },
  download: {
    label: { tr: 'Projeyi indir (zip)', en: 'Download project (zip)' },
    short: { tr: 'Projeyi indir', en: 'Download' },
    title: {
      tr: 'Projenin tüm belgelerini (talepler, saha özetleri, weld log, kaynakçı belgeleri) tarihe göre klasörlenmiş zip olarak indir',
      en: 'Download all project documents as a dated, foldered zip',
    },
    busy: { tr: 'Hazırlanıyor…', en: 'Preparing…' },
    updating: { tr: 'Arşiv güncelleniyor…', en: 'Updating archive…' },
    unfinished: {
      title: { tr: 'Arşivin güncellenmesi yarıda kesildi.', en: 'The update of the archive was ended early.' },
      text: {
        tr: 'Zip yine de kaydedilebilir. NDT taleplerinin bazı günlerinde belgeler eksik veya eski olabilir; proje kayıtları, raporlar ve weld log güncel olur.',
        en: 'The zip can be saved all the same. On some days of the NDT requests documents may be missing or old; the records of the project, its reports and the weld log will be up to date.',
      },
      ok: { tr: 'Zip’i yine de kaydet', en: 'Save the zip anyway' },
      cancel: { tr: 'Vazgeç', en: 'Cancel' },
    },
    outdated: {
      tr: 'Zip yine de kaydedilebilir. Bazı belgeler eksik veya eski olabilir; proje kayıtları güncel olur.',
      en: 'The zip can be saved all the same. Some documents may be missing or old; the records of the project will be up to date.',
    },
    done: { tr: 'Zip kaydedildi: {{written}} dosya.', en: 'Zip saved: {{written}} files.' },
    doneWithout: {
      tr: 'Zip kaydedildi: {{written}} dosya, {{skipped}} atlandı.',
      en: 'Zip saved: {{written}} files, {{skipped}} skipped.',
    },
    failed: { tr: 'Zip oluşturulamadı', en: 'Zip failed' },
  },
  import: {
    label: { tr: 'Projeyi içe aktar (zip)', en: 'Import project (zip)' },
    title: {
      tr: '“Projeyi indir” ile alınmış zip’teki projeyi ekler (mevcut projeler değişmez)',
      en: 'Adds the project from a downloaded zip',
    },
    done: { tr: '{{count}} proje içe aktarıldı ({{name}}).', en: '{{count}} project(s) imported.' },
    none: { tr: 'Zip içinde içe aktarılacak proje bulunamadı (veya atlandı).', en: 'No project imported.' },
    noProject: {
      tr: 'Bu zip’te “Projeyi indir” ile alınmış proje yok. Tüm verilerin zip’i ise: klasöre çıkarın, sonra Araçlar → Veri ve yedek → “Değiştir…” ile o klasörü seçin.',
      en: 'This zip has no project from “Download project”. If it is the zip of all data: unpack it, then choose its folder under Tools → Data & backup → “Change…”.',
    },
    failed: { tr: 'İçe aktarılamadı', en: 'Import failed' },
  },
  copy: {
    title: { tr: '“{{name}}” projesi zaten var (aynı kimlik).', en: 'Project “{{name}}” already exists.' },
    text: {
      tr: 'Yeni kopya olarak eklenirse mevcut proje değişmez.',
      en: 'Added as a new copy, it leaves the existing project unchanged.',
    },
    ok: { tr: 'Yeni kopya olarak ekle', en: 'Add as a new copy' },
    cancel: { tr: 'Bu projeyi atla', en: 'Skip this project' },
  },
  status: {
    notSaved: { tr: 'Kayıt bekleniyor', en: 'Not saved yet' },
    unsaved: { tr: 'Son değişiklikler kaydedilemedi', en: 'Latest changes not saved' },
    saved: { tr: 'Kaydedildi {{time}}', en: 'Saved {{time}}' },
    backupToday: { tr: 'Yedek bugün', en: 'Backup today' },
    noBackup: { tr: 'Yedek yok', en: 'No backup' },
    lastBackup: { tr: 'Son yedek {{day}}', en: 'Last backup {{day}}' },
  },
});
