/*
 * Holds the chat's wording in Turkish and English, in three tables that texts() builds. Other
 * modules take a table in the language in use, for instance with textsNow. An entry with a
 * placeholder in double braces is then called with its value, while one without is a plain string,
 * so adding or dropping a placeholder changes how the entry's users must write it.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The entries now, minAgo, hourAgo and dayAgo are named in the parameter type of relativeTime, so
 * they must keep their names and their placeholder n. A message 90 minutes old takes hourAgo with
 * n = 1 and reads "1 h ago".
 */
export const CHAT = texts({
  title: { tr: 'Sohbet', en: 'Chat' },
  open: { tr: 'Sohbeti aç', en: 'Open chat' },
  close: { tr: 'Sohbeti kapat', en: 'Close chat' },
  privacy: {
    tr: 'Sohbet herkese açıktır; gizli proje bilgisi veya özel ekran görüntüsü paylaşmayın.',
    en: 'Chat is visible to everyone; do not share confidential project data or private screenshots.',
  },
  loading: { tr: 'Yükleniyor', en: 'Loading' },
  empty: { tr: 'Henüz mesaj yok. İlk mesajı sen yaz.', en: 'No messages yet. Write the first one.' },
  older: { tr: 'Daha eski', en: 'Older' },
  newBelow: { tr: 'Yeni mesajlar', en: 'New messages' },
  unavailable: {
    tr: 'Sohbet sunucuda kurulu değil. Yönetici server/import-chat.json dosyasını panelden içe aktarmalı.',
    en: 'Chat is not installed on the server. An admin must import server/import-chat.json in the panel.',
  },
  offline: { tr: 'Sunucuya ulaşılamıyor; yeniden denenecek.', en: 'Cannot reach the server; will retry.' },
  openDrawing: { tr: 'Aç', en: 'Open' },
  deleted: { tr: 'silindi', en: 'deleted' },
  by: { tr: 'Sahibi: {{name}}', en: 'Owner: {{name}}' },
  del: { tr: 'Mesajı sil', en: 'Delete message' },
  delConfirm: { tr: 'Bu mesaj silinsin mi?', en: 'Delete this message?' },
  imageAlt: { tr: 'Paylaşılan resim', en: 'Shared image' },
  closeViewer: { tr: 'Kapat', en: 'Close' },
  drawingOpened: { tr: 'Çizim açıldı.', en: 'Drawing opened.' },
  drawingFailed: { tr: 'Çizim açılamadı.', en: 'Could not open the drawing.' },
  sendFailed: { tr: 'Mesaj gönderilemedi.', en: 'Message could not be sent.' },
  now: { tr: 'şimdi', en: 'now' },
  minAgo: { tr: '{{n}} dk önce', en: '{{n}} min ago' },
  hourAgo: { tr: '{{n}} sa önce', en: '{{n}} h ago' },
  dayAgo: { tr: '{{n}} gün önce', en: '{{n}} d ago' },
});

/**
 * The 5 in maxTags is written out in both languages and takes no value, so it has to be kept equal
 * to the real limit by hand.
 */
export const COMPOSER = texts({
  placeholder: { tr: 'Mesaj yaz… (@ ile çizim etiketle)', en: 'Write a message… (@ tags a drawing)' },
  send: { tr: 'Gönder', en: 'Send' },
  attach: { tr: 'Resim ekle', en: 'Add image' },
  screenshot: { tr: 'Çizimin ekran görüntüsünü ekle', en: 'Attach a screenshot of the drawing' },
  tag: { tr: 'Çizim etiketle', en: 'Tag a drawing' },
  removeImage: { tr: 'Resmi kaldır', en: 'Remove image' },
  removeTag: { tr: 'Etiketi kaldır', en: 'Remove tag' },
  emptyDrawing: { tr: 'Çizim boş; ekran görüntüsü alınamadı.', en: 'The drawing is empty; no screenshot taken.' },
  screenshotFailed: { tr: 'Ekran görüntüsü alınamadı.', en: 'Could not take a screenshot.' },
  pasted: { tr: 'Resim eklendi.', en: 'Image added.' },
  maxTags: { tr: 'En fazla 5 çizim etiketlenebilir.', en: 'You can tag up to 5 drawings.' },
  searchDrawings: { tr: 'Çizim ara (başlık veya #ID)', en: 'Search drawings (title or #ID)' },
  noDrawings: { tr: 'Çizim bulunamadı.', en: 'No drawings found.' },
  loading: { tr: 'Yükleniyor', en: 'Loading' },
});

/**
 * The two toast entries follow the author's name and a colon, as in "Ada: sent an image", and
 * stand in for a message without text; an image goes before a drawing. notifyMany is used from two
 * messages on: n = 3 gives "3 new messages".
 */
export const CHAT_NEWS = texts({
  guest: {
    tr: 'Sohbeti kullanmak, ekip arkadaşlarınla mesajlaşmak ve çizim paylaşmak için giriş yap veya üye ol.',
    en: 'Sign in or sign up to use chat, message your team and share drawings.',
  },
  folder: {
    tr: 'Kütüphaneniz ortak bir klasör: sohbet yalnız sunuculu kütüphanede vardır. Çizimlere kütüphanede yorum yazabilirsiniz.',
    en: 'Your library is a shared folder; only a library with a server has a chat. You can comment on drawings in the library.',
  },
  toastImage: { tr: 'resim gönderdi', en: 'sent an image' },
  toastDrawing: { tr: 'çizim paylaştı', en: 'shared a drawing' },
  unreadOne: { tr: '1 okunmamış mesaj', en: '1 unread message' },
  unreadMany: { tr: '{{n}} okunmamış mesaj', en: '{{n}} unread messages' },
  notifyOne: { tr: 'Trivane sohbet · yeni mesaj', en: 'Trivane chat · new message' },
  notifyMany: { tr: 'Trivane sohbet · {{n}} yeni mesaj', en: 'Trivane chat · {{n}} new messages' },
});
