/*
 * Holds the words of the account and administration cards in Turkish and English, in one table for
 * each subject. A component gets a table in its language through `useTexts`, as UsersCard does
 * with USERS_TEXTS. There an entry without a placeholder is used as a string, and one with a
 * placeholder such as `{{username}}` is called with the values, so the name in the braces must be
 * spelled as in the call.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The 4 in `next` is part of the words, so another least length has to be written here in both
 * languages.
 */
export const ACCOUNT_TEXTS = texts({
  title: { tr: 'Hesabım', en: 'My account' },
  password: { tr: 'Parola değiştir', en: 'Change password' },
  signOut: { tr: 'Çıkış yap', en: 'Sign out' },
  current: { tr: 'Mevcut', en: 'Current' },
  next: { tr: 'Yeni (en az 4)', en: 'New (min 4)' },
  change: { tr: 'Değiştir', en: 'Change' },
  changed: { tr: 'Parola değiştirildi.', en: 'Password changed.' },
});

/**
 * The 4 in `reset.label` and the 6 in `weak` are plain text. The checks belonging to them are in
 * UsersCard, `MIN_PIN` for the first and a written 6 for the second, so a change there has to be
 * repeated here. `added` is called with a role too, which the English sentence leaves out. `name`
 * heads the column and `fullName` labels the field in the form, both for the same value.
 */
export const USERS_TEXTS = texts({
  title: { tr: 'Kullanıcılar', en: 'Users' },
  username: { tr: 'Kullanıcı adı', en: 'User name' },
  name: { tr: 'Ad', en: 'Name' },
  role: { tr: 'Rol', en: 'Role' },
  state: { tr: 'Durum', en: 'State' },
  disabled: { tr: 'Devre dışı', en: 'Disabled' },
  active: { tr: 'Etkin', en: 'Active' },
  reset: {
    button: { tr: 'Parola sıfırla', en: 'Reset password' },
    title: { tr: 'Parolayı sıfırla', en: 'Reset password' },
    label: { tr: '{{username}} için yeni parola / PIN (en az 4):', en: 'New password / PIN for {{username}} (min 4):' },
    done: { tr: 'Parola sıfırlandı; açık oturumları kapatıldı.', en: 'Password reset; open sessions were ended.' },
  },
  end: { tr: 'Oturumları kapat', en: 'End sessions' },
  ended: { tr: 'Oturumlar kapatıldı.', en: 'Sessions closed.' },
  enable: { tr: 'Etkinleştir', en: 'Enable' },
  disable: { tr: 'Devre dışı bırak', en: 'Disable' },
  fullName: { tr: 'Ad soyad', en: 'Full name' },
  password: { tr: 'Parola / PIN', en: 'Password / PIN' },
  add: { tr: 'Kullanıcı ekle', en: 'Add user' },
  added: { tr: '{{username}} eklendi ({{role}}).', en: '{{username}} added.' },
  weak: { tr: 'Zayıf PIN: en az 6 karakter önerilir.', en: 'Weak PIN: use at least 6 characters.' },
});

/**
 * `note` and `inVain` quote permissions by their names, “Onayla” and “Düzenle” or “Approve” and
 * “Edit”, so these quotes must follow if the permissions are called something else. `inVain` puts
 * into words what `addsInVain` in roleEdits.ts looks for.
 */
export const ROLES_TEXTS = texts({
  title: { tr: 'Roller ve yetkiler', en: 'Roles and permissions' },
  note: {
    tr: 'Yetkiler sunucuda zorunlu tutulur; istemcideki düğmeler yalnız kolaylıktır. Onay alanları “Onayla” yetkisi ister.',
    en: 'Permissions are enforced on the server. Approvals need “Approve”.',
  },
  role: { tr: 'Rol', en: 'Role' },
  module: { tr: 'Modül', en: 'Module' },
  admin: { tr: 'Yönetici rolü her zaman tam yetkilidir.', en: 'The admin role always has full rights.' },
  inVain: {
    tr: '“Düzenle” yetkisi olmadan, eklenen boş kayıt doldurulamaz ({{modules}}): bu rol yalnız hazır listeleri içe aktarabilir.',
    en: 'Without “Edit”, a user cannot fill in the empty record they have added ({{modules}}): this role can only import finished lists.',
  },
  add: {
    title: { tr: 'Yeni rol', en: 'New role' },
    label: { tr: 'Yeni rol adı:', en: 'New role name:' },
  },
  save: { tr: 'Rolleri kaydet', en: 'Save roles' },
  saved: { tr: 'Roller kaydedildi.', en: 'Roles saved.' },
  delete: { tr: 'Rolü sil', en: 'Delete role' },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
});

/**
 * `revoked`, `approved` and `pending` say how a device stands, while `approve` and `revoke` name
 * what can be done to it. `ask.title` brings its own quotation marks, so the device's name is
 * passed in without any.
 */
export const DEVICES_TEXTS = texts({
  title: { tr: 'Cihazlar', en: 'Devices' },
  strict: {
    tr: 'Yeni cihazlar yönetici onayı beklesin (sıkı mod)',
    en: 'New devices wait for admin approval (strict)',
  },
  none: { tr: 'Henüz bağlanan cihaz yok.', en: 'No devices yet.' },
  device: { tr: 'Cihaz', en: 'Device' },
  lastUser: { tr: 'Son kullanıcı', en: 'Last user' },
  lastSeen: { tr: 'Son görülme', en: 'Last seen' },
  ip: { tr: 'IP', en: 'IP' },
  state: { tr: 'Durum', en: 'State' },
  revoked: { tr: 'İptal', en: 'Revoked' },
  approved: { tr: 'Onaylı', en: 'Approved' },
  pending: { tr: 'Onay bekliyor', en: 'Pending' },
  approve: { tr: 'Onayla', en: 'Approve' },
  revoke: { tr: 'Erişimi kaldır', en: 'Revoke' },
  ask: {
    title: { tr: '“{{name}}” cihazının erişimi kaldırılsın mı?', en: 'Revoke “{{name}}”?' },
    text: { tr: 'Açık oturumları hemen kapanır.', en: 'Its open sessions end at once.' },
  },
});

/**
 * Only the words around the log are here. What the events and reasons are called is set in
 * auditText.ts.
 */
export const AUDIT_TEXTS = texts({
  title: { tr: 'Denetim kaydı', en: 'Audit log' },
  filter: { tr: 'Kullanıcı süz', en: 'Filter user' },
  refresh: { tr: 'Yenile', en: 'Refresh' },
  time: { tr: 'Zaman', en: 'Time' },
  who: { tr: 'Kim', en: 'Who' },
  event: { tr: 'Olay', en: 'Event' },
  detail: { tr: 'Kayıt / ayrıntı', en: 'Record / detail' },
});
