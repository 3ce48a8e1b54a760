/*
 * Turns an entry of the audit log into two texts in the current language: what happened, and to
 * which record or person. The event is looked up in a table by its type. The detail is lined up
 * from the record's key, the changed fields, what `doneTo` finds, a note, an address and a reason,
 * and parts that don't apply come out empty and are dropped at the end. Types and reasons without
 * words of their own are shown as they came.
 */
import type { AuditItem } from '#bridge/lanAdmin.ts';
import type { Bilingual } from '#model/language.ts';
import { isRecord, ownMember, type Stored } from '#model/read.ts';
import { fieldName } from '#ui/records/colleagues/fieldName.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { lanText } from '../state/lanErrText.ts';

// biome-ignore format: one line is one event
const EVENTS: Readonly<Record<string, Bilingual>> = {
  ekle:                  { tr: 'Ekledi', en: 'Added' },
  düzenle:               { tr: 'Düzenledi', en: 'Edited' },
  sil:                   { tr: 'Sildi', en: 'Deleted' },
  'login.ok':            { tr: 'Giriş', en: 'Signed in' },
  'login.fail':          { tr: 'Hatalı giriş', en: 'Failed sign-in' },
  'login.rateLimited':   { tr: 'Giriş sınırı', en: 'Too many sign-ins' },
  'login.revokedDevice': { tr: 'İptal edilmiş cihaz', en: 'Withdrawn device' },
  logout:                { tr: 'Çıkış', en: 'Signed out' },
  'device.new':          { tr: 'Yeni cihaz', en: 'New device' },
  'device.approve':      { tr: 'Cihaz onayı', en: 'Device approved' },
  'device.revoke':       { tr: 'Cihaz iptali', en: 'Device withdrawn' },
  'user.create':         { tr: 'Kullanıcı eklendi', en: 'User added' },
  'user.update':         { tr: 'Kullanıcı değişti', en: 'User changed' },
  'user.resetPassword':  { tr: 'Parola sıfırlandı', en: 'Password reset' },
  'user.changePassword': { tr: 'Parola değişti', en: 'Password changed' },
  'sessions.revoke':     { tr: 'Oturumlar kapatıldı', en: 'Sessions ended' },
  'settings.update':     { tr: 'Ayarlar değişti', en: 'Settings changed' },
  'roles.update':        { tr: 'Roller değişti', en: 'Roles changed' },
  'approval.dropped':    { tr: 'Onay düştü', en: 'Approval withdrawn' },
  'op.denied':           { tr: 'Yetkisiz işlem', en: 'Not allowed' },
  'lock.takeover':       { tr: 'Kilit devralındı', en: 'Lock taken over' },
  alloc:                 { tr: 'Numara verildi', en: 'Number given' },
  reconcile:             { tr: 'Dosyadan alındı', en: 'Taken from the file' },
  'accounts.damaged':    { tr: 'Hesap dosyası bozuktu', en: 'Accounts file was corrupt' },
};

/** Why a sign-in failed. */
const REASONS: Readonly<Record<string, Bilingual>> = {
  password: { tr: 'yanlış parola', en: 'wrong password' },
  unknown: { tr: 'bilinmeyen kullanıcı', en: 'unknown user' },
  disabled: { tr: 'devre dışı kullanıcı', en: 'disabled user' },
};

const STATES = { on: { tr: 'etkin', en: 'active' }, off: { tr: 'devre dışı', en: 'disabled' } };

/** A new kind of event shows as it is called. */
export const eventText = ({ type }: AuditItem): string => ownMember(EVENTS, type)?.[currentLanguage()] ?? type;

/** To whom or to what an administrator has done it, and how that stands now where it is another way. */
function doneTo({ by, username, name, before, after }: Stored): unknown[] {
  // A state that is missing or no record becomes an empty one, so entries without `before` and
  // `after` give no role and no state below.
  const [old, now] = [before, after].map((state) => (isRecord(state) ? state : {}));
  const role = old?.role === now?.role ? '' : `${old?.role} → ${now?.role}`;
  // True before and false after gives `etkin`; equal values, or none on both sides, give nothing.
  const state = old?.disabled === now?.disabled ? undefined : now?.disabled ? STATES.off : STATES.on;
  // The username appears only in entries that say by whom the thing was done, while a name appears
  // either way.
  return [by === undefined ? '' : username, name, role, state?.[currentLanguage()]];
}

/** With the record's name, if it has one, before its key. */
export function detailText({ rk, detail, name }: AuditItem & { name?: string | undefined }): string {
  const { chg, note, ip, reason } = detail;
  // `['wps', 'note']` becomes `(WPS, Not)`; an empty list leaves no empty brackets.
  const fields = Array.isArray(chg) && chg.length > 0 ? `(${chg.map(fieldName).join(', ')})` : '';
  // The fields follow whatever people read first: `Kaynak K-1 (Hat) wl.weld|p/w` with a name,
  // `wl.weld|p/1/w 1 (WPS, Not)` without one.
  const record = name ? [name, fields, readable(rk)] : [readable(rk), fields];
  const why = typeof reason === 'string' ? (ownMember(REASONS, reason)?.[currentLanguage()] ?? reason) : '';
  const words = typeof note === 'string' ? lanText(note) : '';
  // `doneTo` returns values of unknown type, so the filter also drops what isn't a string, not
  // just what is empty.
  return [...record, ...doneTo(detail), words, typeof ip === 'string' ? lanText(ip) : '', why]
    .filter((part) => typeof part === 'string' && part !== '')
    .join(' ');
}

/**
 * For reading only: `p%2F1/w%201` becomes `p/1/w 1`, where the slash inside a part can't be told
 * from the one between parts, so the result no longer serves as a key.
 */
function readable(rk: string): string {
  try {
    return decodeURIComponent(rk);
  } catch {
    // decodeURIComponent throws on a stray percent sign, as in `100%`; the raw key is shown then.
    return rk;
  }
}
