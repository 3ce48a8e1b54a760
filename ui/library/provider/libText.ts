// What the library's failures and its copies are called.
import type { Bilingual } from '#model/language.ts';
import { currentLanguage } from '#ui/text/language.ts';

const TEXT = {
  offline: { tr: 'Sunucuya ulaşılamadı (çevrimdışı).', en: 'Could not reach the server (offline).' },
  timeout: { tr: 'Sunucu {{s}} saniye içinde yanıt vermedi.', en: 'The server did not respond within {{s}} seconds.' },
  auth: {
    tr: 'Oturum geçersiz ya da süresi doldu. Lütfen yeniden giriş yapın.',
    en: 'The session is invalid or has expired. Please sign in again.',
  },
  authBad: { tr: 'Kullanıcı adı veya şifre yanlış.', en: 'Wrong user name or password.' },
  loginFirst: { tr: 'Önce giriş yapın.', en: 'Please sign in first.' },
  notFound: { tr: 'Kayıt bulunamadı.', en: 'Record not found.' },
  permission: { tr: 'Bu işlem için yetkiniz yok.', en: 'You do not have permission for this action.' },
  recordDenied: {
    tr: 'Bu kaydı değiştirme yetkiniz yok ya da kayıt silinmiş.',
    en: 'You do not have permission to change this record, or it was deleted.',
  },
  roleTooLow: {
    tr: 'Kayıt reddedildi: bu işlem için hesabınızın rolü yetmiyor (çizim kaydetmek için düzenleyici olmalı).',
    en: 'Rejected: your account role is not sufficient (saving drawings requires the editor role).',
  },
  templateAdminOnly: {
    tr: 'Bu işlem yalnız yönetici içindir: şablonları yalnız yönetici rolündeki hesaplar yayınlar, düzenler veya siler.',
    en: 'Administrators only: only accounts with the administrator role can publish, edit or delete templates.',
  },
  templateMissing: { tr: 'Şablon bulunamadı.', en: 'Template not found.' },
  conflict: { tr: 'Sunucudaki sürüm değişti.', en: 'The version on the server has changed.' },
  tooMany: {
    tr: 'Sunucu kısa sürede çok fazla istek aldı. Biraz sonra yeniden deneyin.',
    en: 'The server has received too many requests at once. Try again in a moment.',
  },
  tooLarge: { tr: 'Dosya, sunucunun aldığından büyük.', en: 'The file is larger than the server takes.' },
  serverError: { tr: 'Sunucu hatası ({{status}})', en: 'Server error ({{status}})' },
  tableMissing: {
    tr: "Sunucuda '{{table}}' tablosu yok. Sunucudaki PocketBase klasörüne server/pb_migrations ve server/pb_hooks klasörlerini kopyalayıp PocketBase'i yeniden başlatın.",
    en: "The server has no '{{table}}' collection. Copy server/pb_migrations and server/pb_hooks into the PocketBase folder on the server and restart PocketBase.",
  },
  featureComments: { tr: 'Yorumlar sunucuda kurulu değil.', en: 'Comments are not set up on the server.' },
  featureChat: { tr: 'Sohbet sunucuda kurulu değil.', en: 'Chat is not set up on the server.' },
  featureNotifications: { tr: 'Bildirimler sunucuda kurulu değil.', en: 'Notifications are not set up on the server.' },
  emailTaken: { tr: 'Bu e-posta ile zaten bir hesap var.', en: 'An account with this e-mail already exists.' },
  emailInvalid: { tr: 'E-posta adresi geçerli değil.', en: 'The e-mail address is not valid.' },
  passwordShort: { tr: 'Şifre çok kısa (en az 8 karakter).', en: 'The password is too short (at least 8 characters).' },
  passwordLong: {
    tr: 'Şifre çok uzun (en çok 71 karakter; ç, ğ, ı, ö, ş ve ü iki sayılır).',
    en: 'The password is too long (at most 71 characters; letters with accents count twice).',
  },
  registerClosed: {
    tr: 'Kayıt bu sunucuda kapalı. Yöneticiden hesap isteyin.',
    en: 'Sign-up is closed on this server. Ask an administrator for an account.',
  },
  registerFailed: { tr: 'Kayıt başarısız ({{status}}).', en: 'Sign-up failed ({{status}}).' },
  noRegister: { tr: 'Bu depo türünde kayıt yok.', en: 'This library type has no sign-up.' },
  fileMissing: { tr: 'Dosya yok.', en: 'The file is missing.' },
  drawingDeleted: { tr: 'Çizim silinmiş.', en: 'The drawing was deleted.' },
  commentEmpty: { tr: 'Yorum boş olamaz.', en: 'A comment cannot be empty.' },
  folderLocked: {
    tr: 'Kütüphane başka biri tarafından kilitli; biraz sonra deneyin.',
    en: 'Somebody else has locked the library; try again in a moment.',
  },
  nameEmpty: { tr: 'Ad boş olamaz.', en: 'Enter a name.' },
  folderDrawing: { tr: 'Çizim bulunamadı.', en: 'The drawing was not found.' },
  folderDeleted: { tr: 'Çizim silinmiş.', en: 'The drawing was deleted.' },
  folderFile: { tr: 'Çizim dosyası eksik.', en: 'The drawing’s file is missing.' },
  folderRevision: { tr: 'Revizyon bulunamadı.', en: 'The revision was not found.' },
  folderTemplate: { tr: 'Şablon bulunamadı.', en: 'The template was not found.' },
  folderComment: { tr: 'Yorum bulunamadı.', en: 'The comment was not found.' },
  folderAway: { tr: 'Ortak klasöre ulaşılamadı.', en: 'The shared folder could not be reached.' },
  nameFirst: { tr: 'Önce ad girin.', en: 'Enter your name first.' },
  badRevision: { tr: 'Geçersiz revizyon.', en: 'This is not a revision.' },
  revisionFile: { tr: 'Revizyon dosyası eksik.', en: 'The revision’s file is missing.' },
  badComment: { tr: 'Geçersiz yorum.', en: 'This is not a comment.' },
  ownComment: { tr: 'Yalnızca kendi yorumunuzu silebilirsiniz.', en: 'You can delete only your own comments.' },
  fileFailed: { tr: 'Dosya işlemi başarısız', en: 'The file could not be read or written' },
  offlineCopy: { tr: '{{title}} (çevrimdışı kopya)', en: '{{title}} (offline copy)' },
  copy: { tr: '{{title}} (kopya)', en: '{{title}} (copy)' },
} satisfies Record<string, Bilingual>;

export type LibTextCode = keyof typeof TEXT;
export type LibTextValues = Readonly<Record<string, string | number>>;

/** A value that is not given leaves its place empty. */
export function libText(code: LibTextCode, values: LibTextValues = {}, language = currentLanguage()): string {
  return TEXT[code][language].replace(/{{(\w+)}}/g, (_, name) => String(values[name] ?? ''));
}
