import type { AuditItem } from '../../../bridge/lanAdmin.ts';
import { fieldName } from '../../records/colleagues/fieldName.ts';

/** Turkish in both languages. */
const AUDIT_TYPE: Readonly<Record<string, string>> = {
  ekle: 'Ekledi',
  düzenle: 'Düzenledi',
  sil: 'Sildi',
  'login.ok': 'Giriş',
  'login.fail': 'Hatalı giriş',
  'login.rateLimited': 'Giriş sınırı',
  logout: 'Çıkış',
  'device.new': 'Yeni cihaz',
  'device.approve': 'Cihaz onayı',
  'device.revoke': 'Cihaz iptali',
  'user.create': 'Kullanıcı eklendi',
  'user.update': 'Kullanıcı değişti',
  'user.resetPassword': 'Parola sıfırlandı',
  'user.changePassword': 'Parola değişti',
  'roles.update': 'Roller değişti',
  'approval.dropped': 'Onay düştü',
  'op.denied': 'Yetkisiz işlem',
  alloc: 'Numara verildi',
  reconcile: 'Dosyadan alındı',
  'accounts.damaged': 'Hesap dosyası bozuktu',
};

/** A new kind of event shows as it is called. */
export const eventText = ({ type }: AuditItem): string => AUDIT_TYPE[type] ?? type;

/** With the record's name, if it has one, before its key. */
export function detailText({ rk, detail, name }: AuditItem & { name?: string | undefined }): string {
  const { chg, note, ip, reason } = detail;
  const fields = Array.isArray(chg) && chg.length > 0 ? `(${chg.map(fieldName).join(', ')})` : '';
  const record = name ? [name, fields, readable(rk)] : [readable(rk), fields];
  return [...record, note, ip, reason].filter((part) => typeof part === 'string' && part !== '').join(' ');
}

function readable(rk: string): string {
  try {
    return decodeURIComponent(rk);
  } catch {
    return rk;
  }
}
