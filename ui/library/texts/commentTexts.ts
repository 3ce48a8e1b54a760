// Comments on drawings, and the notices of new ones.
import { texts } from '#ui/text/texts.ts';

/**
 * `STRINGS` takes this table in as `comments`. `menu` and `menuCount` are one label without and
 * with a number: 3 gives "Comments (3)". `unavailable` and `offline` are separate because the
 * first needs an administrator, the second only a connection. `unavailable` names a file, so
 * renaming that file means changing both languages.
 */
export const COMMENTS = texts({
  menu: { tr: 'Yorumlar', en: 'Comments' },
  menuCount: { tr: 'Yorumlar ({{n}})', en: 'Comments ({{n}})' },
  badge: { tr: '{{n}} yorum', en: '{{n}} comments' },
  title: { tr: 'Yorumlar', en: 'Comments' },
  closeDrawer: { tr: 'Yorumları kapat', en: 'Close comments' },
  empty: { tr: 'Henüz yorum yok. İlk yorumu sen yaz.', en: 'No comments yet. Be the first to write one.' },
  placeholder: { tr: 'Yorum yaz…', en: 'Write a comment…' },
  hint: { tr: 'Göndermek için Ctrl+Enter', en: 'Ctrl+Enter to send' },
  send: { tr: 'Gönder', en: 'Send' },
  sending: { tr: 'Gönderiliyor', en: 'Sending' },
  remove: { tr: 'Yorumu sil', en: 'Delete comment' },
  removed: { tr: 'Yorum silindi', en: 'Comment deleted' },
  you: { tr: 'Sen', en: 'You' },
  unavailable: {
    tr: 'Yorumlar sunucuda kurulu değil. Yönetici server/import-comments.json dosyasını panelden içe aktarmalı.',
    en: 'Comments are not installed on the server. The admin must import server/import-comments.json in the panel.',
  },
  offline: { tr: 'Çevrimdışı: yorumlar şu an yüklenemiyor.', en: 'Offline: comments cannot be loaded right now.' },
});

/**
 * Part of `STRINGS` as `notif`. `{{who}}` opens both `comment` and `reply`, and "Someone" is
 * capitalised to fit there: "Someone commented on your drawing". `comment` addresses the owner of
 * the drawing, `reply` a person who has commented on it, so the two can't be exchanged. Each
 * placeholder has to stay in both languages.
 */
export const NOTIFICATIONS = texts({
  bell: { tr: 'Bildirimler', en: 'Notifications' },
  bellCount: { tr: 'Bildirimler, {{n}} okunmamış', en: 'Notifications, {{n}} unread' },
  title: { tr: 'Bildirimler', en: 'Notifications' },
  markAll: { tr: 'Tümünü okundu işaretle', en: 'Mark all as read' },
  empty: { tr: 'Bildirim yok.', en: 'No notifications.' },
  someone: { tr: 'Biri', en: 'Someone' },
  untitled: { tr: 'bir çizim', en: 'a drawing' },
  comment: { tr: '{{who}} çiziminize yorum yaptı', en: '{{who}} commented on your drawing' },
  reply: { tr: '{{who}} yorum yaptığınız çizime yazdı', en: '{{who}} also commented on a drawing you discussed' },
});
