/*
 * Holds the Turkish and English wording about the anonymous reports in one table, which components
 * read with `useTexts(TELEMETRY)`. The notice line takes `notice` and `details` from it, the
 * settings row `settingsLabel`, `settingsHint` and `showSent`. Much of the rest words a fuller
 * account: what is sent and what is not, how often, and how the last attempt to send went. Nothing
 * is decided here, so a text has an effect only where a component chooses to show it.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * Many entries tell users how the program behaves: at most one sending a day, the days of use
 * within the last 31, paths and e-mails removed from errors, pending reports deleted on switching
 * off. Whoever changes that behaviour has to change the sentences in both languages, or users are
 * told something untrue. `lanNote` is about another announcement, on the local network and with an
 * ID separate from the reports. `pending` needs its `{{n}}` in both languages: with 3 it reads
 * "Pending error reports: 3". `lastSent` and `preview` are headings for opposite cases, after a
 * first sending and before it.
 */
export const TELEMETRY = texts({
  notice: {
    tr: 'Trivane, kurulum sayımı ve hata analizi için anonim kullanım bilgisi gönderir. Kişisel veri, çizim veya proje içeriği gönderilmez. Ayarlar’dan kapatabilirsiniz.',
    en: 'Trivane sends anonymous usage information to count installations and analyse errors. No personal data, drawings or project content are sent. You can turn this off in Settings.',
  },
  details: { tr: 'Ayrıntı', en: 'Details' },
  ok: { tr: 'Tamam', en: 'OK' },
  settingsLabel: { tr: 'Anonim kurulum ve hata bilgisi gönder', en: 'Send anonymous install and error info' },
  settingsHint: {
    tr: 'Yalnızca kurulum sayımı ve oluşan hataların analizi için kullanılır. Kişisel veri, çizim/proje içeriği ve dosya adı gönderilmez.',
    en: 'Used only to count installations and analyse errors. No personal data, drawing/project content or file names are sent.',
  },
  showSent: { tr: 'Gönderilenleri göster', en: 'Show what is sent' },
  dialogTitle: { tr: 'Anonim kullanım bilgisi', en: 'Anonymous usage information' },
  sentTitle: { tr: 'Gönderilenler', en: 'What is sent' },
  sentFields: {
    id: {
      tr: 'Rastgele kurulum kimliği (kişiye veya bilgisayara bağlı değildir)',
      en: 'A random installation ID (not tied to you or your computer)',
    },
    version: {
      tr: 'Trivane sürümü, Windows sürümü, kurulu / taşınabilir, arayüz dili',
      en: 'Trivane version, Windows version, installed / portable, UI language',
    },
    days: {
      tr: 'İlk ve son açılış tarihi, açılış sayısı, son 31 günde açıldığı günler',
      en: 'First and last launch date, launch count, days used in the last 31 days',
    },
    demo: { tr: 'Demo modunun açık olup olmadığı', en: 'Whether demo mode is on' },
    errors: {
      tr: 'Hata olursa: hata iletisi ve teknik yığın (dosya yolları, e-posta, adresler ve belge adları silinmiş), hangi ekranda olduğu, kaç kez tekrarladığı',
      en: 'On errors: the error message and technical stack (file paths, e-mails, addresses and document names removed), the screen, how often it repeated',
    },
  },
  notSentTitle: { tr: 'Gönderilmeyenler', en: 'What is not sent' },
  notSent: {
    tr: 'Adınız, e-postanız, Windows kullanıcı adı, bilgisayar adı, çizimler, projeler, kaynakçı ve saha kayıtları, dosya adları ve yolları.',
    en: 'Your name, e-mail, Windows user name, computer name, drawings, projects, welder and field records, file names and paths.',
  },
  howOften: {
    tr: 'Kurulum bilgisi günde en fazla bir kez gönderilir; aynı hata günde bir kez raporlanır. Çevrimdışıysanız bir sonraki açılışa kalır.',
    en: 'Install info is sent at most once a day; the same error is reported once a day. When offline it waits for the next launch.',
  },
  lanNote: {
    tr: 'Yerel ağ: “Ağdaki diğer Trivane kullanıcılarını bul” açıkken bu bilgi yalnız yerel ağdaki bilgisayarlara (İnternet’e değil) duyurulur: rastgele kurulum kimliği (telemetriden ayrı), bilgisayar adı, Trivane sürümü ve sunucu olup olmadığı. Araçlar → Ağ’dan kapatılabilir.',
    en: 'Local network: while “Find other Trivane users” is on, only computers on the local network (not the Internet) are told: a random install ID (separate from telemetry), the computer name, Trivane version and whether it is a server. Turn off in Tools → Network.',
  },
  lastSent: { tr: 'Son gönderilen kurulum bilgisi', en: 'Last install info sent' },
  preview: { tr: 'Henüz gönderilmedi — gönderilecek bilgi', en: 'Not sent yet — what will be sent' },
  pending: { tr: 'Bekleyen hata raporu: {{n}}', en: 'Pending error reports: {{n}}' },
  disabledNote: {
    tr: 'Kapalı: hiçbir bilgi gönderilmez, bekleyen raporlar silindi.',
    en: 'Off: nothing is sent, pending reports were deleted.',
  },
  devNote: { tr: 'Geliştirme sürümü: bilgi gönderilmez.', en: 'Development build: nothing is sent.' },
  close: { tr: 'Kapat', en: 'Close' },
  unreachable: { tr: 'Sunucuya ulaşılamadı', en: 'The server could not be reached' },
  lastAttempt: { tr: 'Son gönderim denemesi', en: 'Last attempt' },
  sent: { tr: 'gönderildi', en: 'sent' },
  failed: { tr: 'başarısız', en: 'failed' },
});
