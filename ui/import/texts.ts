/*
 * Gives the import wizard and the screens around it their wording, Turkish and English side by
 * side. Both objects go through the texts helper and hold no logic; the nesting follows the places
 * where a text appears, such as a step, the foot or a kind of failure. Names in double braces are
 * filled in when a text is shown, so a renamed one must change in both languages and at its
 * callers. Some sentences describe behaviour, such as the backup, the undo or the matching by key;
 * nothing here enforces it, so they have to be kept in step with the code by hand.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * With 12 columns and 340 rows, the size text in the foot reads “12 columns · 340 data rows”. The
 * kinds text spells out file endings, separators and encodings, and isn't derived from lists such
 * as ENCODINGS in the table step, so a format added there has to be added here too. In the second
 * object, the texts for the backup, the undo and the created welders begin with a space, so that
 * they can be set straight behind another sentence; trimming them would run the sentences
 * together.
 */
export const TEXTS = texts({
  title: { tr: 'İçe aktar — {{target}}', en: 'Import — {{target}}' },
  noFile: {
    tr: 'Excel veya CSV dosyanızdaki listeyi uygulamaya taşıyın',
    en: 'Bring the list from your Excel or CSV file into the app',
  },
  close: { tr: 'Kapat', en: 'Close' },
  steps: { tr: 'Adımlar', en: 'Steps' },
  step: {
    file: { tr: 'Dosya', en: 'File' },
    table: { tr: 'Tablo', en: 'Table' },
    map: { tr: 'Eşleştir', en: 'Map' },
    preview: { tr: 'Önizle ve aktar', en: 'Preview & import' },
  },
  foot: {
    back: { tr: 'Geri', en: 'Back' },
    next: { tr: 'İleri', en: 'Next' },
    noData: {
      tr: 'Başlık satırının altında veri yok; başlık / veri satırını kontrol edin.',
      en: 'No data below the header row; check the header / data rows.',
    },
    required: { tr: 'Zorunlu alan eşlenmedi: {{fields}}', en: 'Required field not mapped: {{fields}}' },
    key: {
      tr: 'Benzersiz anahtar için gereken alanları eşleyin.',
      en: 'Map the fields needed for the unique key.',
    },
    size: { tr: '{{columns}} sütun · {{rows}} veri satırı', en: '{{columns}} columns · {{rows}} data rows' },
    importing: { tr: 'Aktarılıyor…', en: 'Importing…' },
    import: {
      tr: 'İçe aktar ({{added}} yeni, {{updated}} güncelleme)',
      en: 'Import ({{added}} new, {{updated}} updates)',
    },
    nothing: { tr: 'Aktarılacak değişiklik yok', en: 'Nothing to import' },
  },
  file: {
    drop: { tr: '{{what}} dosyanızı buraya bırakın', en: 'Drop your {{what}} file here' },
    reading: { tr: 'Dosya okunuyor…', en: 'Reading file…' },
    kinds: {
      tr: 'Excel (.xlsx, .xlsm) · CSV / metin (.csv, .tsv, .txt — ; , sekme veya | ayraçlı; UTF-8, UTF-16 ya da Windows-1254)',
      en: 'Excel (.xlsx, .xlsm) · CSV / text (.csv, .tsv, .txt — ; , tab or | separated; UTF-8, UTF-16 or Windows-1254)',
    },
    choose: { tr: 'Dosya seç…', en: 'Choose file…' },
    loaded: { tr: 'Yüklü:', en: 'Loaded:' },
    failed: {
      read: {
        tr: 'Dosya okunamadı. Bozuk veya parola korumalı olabilir.',
        en: 'The file could not be read. It may be corrupt or password protected.',
      },
      empty: { tr: 'Dosya boş.', en: 'The file is empty.' },
      xls: {
        tr: 'Eski Excel 97-2003 (.xls) biçimi okunamıyor. Dosyayı Excel’de açıp “Farklı kaydet → Excel Çalışma Kitabı (.xlsx)” veya CSV olarak kaydedin.',
        en: 'Legacy Excel 97-2003 (.xls) files cannot be read. Open it in Excel and “Save as → Excel Workbook (.xlsx)” or CSV.',
      },
      noData: { tr: 'Dosyada veri bulunamadı.', en: 'No data found in the file.' },
    },
    tips: {
      found: { tr: 'Tablo otomatik bulunur', en: 'Table found automatically' },
      foundMore: {
        tr: 'En çok veri içeren sayfa ve başlık satırı seçilir; üstteki proje bilgileri atlanır.',
        en: 'The sheet with most data and its header row are picked; info blocks above are skipped.',
      },
      drag: { tr: 'Sütunları sürükleyip bırakın', en: 'Drag & drop columns' },
      dragMore: {
        tr: 'Tanınan başlıklar önceden eşlenir; eşleştirme bir dahaki sefere hatırlanır.',
        en: 'Recognised headers are pre-mapped; the mapping is remembered next time.',
      },
      same: { tr: 'Mükerrer kayıt oluşmaz', en: 'No duplicates' },
      sameMore: {
        tr: 'Aynı anahtarlı kayıt güncellenir, yenisi eklenir. Hiçbir kayıt silinmez; Ctrl+Z ile geri alınır.',
        en: 'Records with the same key are updated, new ones added. Nothing is deleted; Ctrl+Z undoes it.',
      },
    },
  },
});

/** Texts of the screens that open the wizard. */
export const SCREEN_TEXTS = texts({
  backupFailed: {
    tr: 'Otomatik yedek alınamadı. Yine de içe aktarılsın mı? (Ctrl+Z ile geri alınabilir)',
    en: 'Automatic backup failed. Import anyway? (Ctrl+Z can undo it)',
  },
  goOn: { tr: 'İçe aktar', en: 'Import' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  nothingLeft: { tr: 'Aktarılacak değişiklik kalmadı.', en: 'Nothing left to import.' },
  failed: { tr: 'İçe aktarma başarısız: {{message}}', en: 'Import failed: {{message}}' },
  backedUp: { tr: ' Önceki durum yedeklendi.', en: ' Previous state backed up.' },
  undo: { tr: ' Geri almak için Ctrl+Z.', en: ' Ctrl+Z to undo.' },
  welds: {
    target: { tr: 'Weld Log · {{project}}', en: 'Weld Log · {{project}}' },
    intro: {
      tr: 'Hedef: “{{project}}” projesi ({{count}} kaynak). Kaynak No sütunu zorunludur; Hat / İzometri No varsa anahtara eklenir. Çap proje birimiyle ({{unit}}) okunur.',
      en: 'Target: project “{{project}}” ({{count}} welds). A Weld No column is required; Line / ISO No (isometric) joins the key if present. Size is read in the project unit ({{unit}}).',
    },
    inches: { tr: 'inç', en: 'in' },
    mm: { tr: 'mm', en: 'mm' },
    noWelders: {
      tr: 'Kaynakçı listeniz boş. Önce kaynakçı listesini içe aktarmak ister misiniz?',
      en: 'Your welder list is empty. Import the welder list first?',
    },
    importWelders: { tr: 'Kaynakçı listesini içe aktar', en: 'Import welder list' },
    note: {
      tr: 'Uygulamadan önce veri klasörü yedeklenir; Ctrl+Z ile geri alınır.',
      en: 'The data folder is backed up first; Ctrl+Z undoes the import.',
    },
    gone: { tr: 'Proje değişti; içe aktarma iptal edildi.', en: 'The project changed; import cancelled.' },
    done: { tr: 'İçe aktarıldı: {{summary}}.', en: 'Imported: {{summary}}.' },
    created: { tr: ' {{count}} yeni kaynakçı oluşturuldu.', en: ' {{count}} new welder(s) created.' },
  },
  welders: {
    intro: {
      tr: 'Mevcut {{count}} kaynakçı. Damga, kart no, TC kimlik no veya ad soyad anahtar olabilir. Satırda sertifika no / proses varsa sertifika eklenir veya aynı nolu sertifika güncellenir; aynı kaynakçının birden çok sertifika satırı olabilir.',
      en: '{{count}} existing welders. Stamp, card no, national ID or name can be the key. Rows with a certificate no / process add a certificate or update the one with the same number; one welder may have several certificate rows.',
    },
    note: {
      tr: 'Uygulamadan önce veri klasörü yedeklenir; Ctrl+Z ile geri alınır. Yeni kaynakçılara kart no otomatik verilir.',
      en: 'The data folder is backed up first; Ctrl+Z undoes it. New welders get card numbers automatically.',
    },
    done: { tr: 'Kaynakçılar içe aktarıldı: {{summary}}.', en: 'Welders imported: {{summary}}.' },
  },
  unknown: {
    title: { tr: '{{count}} kaynakçı listede yok:', en: '{{count}} welder(s) not in the list:' },
    rows: { tr: '{{count}} satır: {{rows}}', en: '{{count}} rows: {{rows}}' },
    fresh: { tr: 'Yeni kaynakçı: {{count}}', en: 'New welders: {{count}}' },
    import: { tr: 'Önce kaynakçı listesini içe aktar', en: 'Import the welder list first' },
    importMore: {
      tr: 'Bu pencere açık kalır; liste aktarılınca önizleme yenilenir.',
      en: 'This dialog stays open; the preview refreshes afterwards.',
    },
    create: { tr: 'Eksik kaynakçıları oluştur', en: 'Create missing welders' },
    createMore: {
      tr: 'Yalnız damga (ad = damga) ve kart no; aynı Ctrl+Z ile geri alınır. Mevcut kaynakçılar değişmez.',
      en: 'Stamp only (name = stamp) and card no; the same Ctrl+Z undoes it. Existing welders unchanged.',
    },
    leave: { tr: 'Bırak (yalnız uyarı)', en: 'Leave (warn only)' },
    leaveMore: { tr: 'Kaynaklarda damga metni olduğu gibi kalır.', en: 'Welds keep the stamp text as is.' },
    open: { tr: 'Kaynakçı listesini içe aktar…', en: 'Import welder list…' },
    toCreate: { tr: 'Oluşturulacak:', en: 'To be created:' },
  },
});
