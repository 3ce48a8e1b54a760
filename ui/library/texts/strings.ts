// The texts of the library's dialog and of what else shows its drawings: `useTexts(STRINGS)`.
import { type InUse, texts } from '#ui/text/texts.ts';
import { COMMENTS, NOTIFICATIONS } from './commentTexts.ts';
import { LOGIN } from './loginTexts.ts';
import { CONFLICT, SAVE_FORM } from './saveTexts.ts';
import { TEMPLATES } from './templateTexts.ts';

/**
 * Takes in the tables for comments, notices, saving, conflicts, templates and login under a key
 * each, so one call gives a component all of them, as in `text.templates.open`. `LibraryTexts` is
 * derived from this table, so a renamed key changes that type as well. The same key may mean
 * something else one level down: `next` turns a page, `revs.next` goes to the next change.
 * Placeholders must agree between the languages: `pageOf` with p = 2 and n = 7 reads "Page 2 / 7".
 * The 30 days in `deleteBody` are plain text and have to match how long a deleted drawing can be
 * restored.
 */
export const STRINGS = texts({
  title: { tr: 'Çizim kütüphanesi', en: 'Drawing library' },
  close: { tr: 'Kapat', en: 'Close' },
  save: { tr: 'Kütüphaneye kaydet', en: 'Save to library' },
  searchPlaceholder: { tr: 'Başlık, etiket veya #ID ara', en: 'Search by title, tag or #ID' },
  standard: { tr: 'Standart', en: 'Standard' },
  standardAll: { tr: 'Hepsi', en: 'All' },
  tagsFilter: { tr: 'Etiketler', en: 'Tags' },
  clearTag: { tr: 'Etiket süzgecini kaldır', en: 'Clear tag filter' },
  untitled: { tr: 'Başlıksız', en: 'Untitled' },
  owner: { tr: 'Sahibi', en: 'Owner' },
  unknownOwner: { tr: 'Bilinmiyor', en: 'Unknown' },
  noThumb: { tr: 'Küçük resim yok', en: 'No thumbnail' },
  favorite: { tr: 'Favorilere ekle', en: 'Add to favorites' },
  unfavorite: { tr: 'Favorilerden çıkar', en: 'Remove from favorites' },
  menu: { tr: 'İşlemler', en: 'Actions' },
  open: { tr: 'Aç', en: 'Open' },
  duplicate: { tr: 'Kopya oluştur', en: 'Make a copy' },
  revisions: { tr: 'Revizyonlar', en: 'Revisions' },
  remove: { tr: 'Sil', en: 'Delete' },
  deleteTitle: { tr: 'Çizim silinsin mi?', en: 'Delete drawing?' },
  deleteBody: {
    tr: 'Çizim silinecek (30 gün içinde geri alınabilir)',
    en: 'The drawing will be deleted (can be restored within 30 days)',
  },
  cancel: { tr: 'Vazgeç', en: 'Cancel' },
  prev: { tr: 'Önceki', en: 'Previous' },
  next: { tr: 'Sonraki', en: 'Next' },
  pageOf: { tr: 'Sayfa {{p}} / {{n}}', en: 'Page {{p}} / {{n}}' },
  total: { tr: '{{n}} çizim', en: '{{n}} drawings' },
  loading: { tr: 'Yükleniyor', en: 'Loading' },
  emptyMine: {
    tr: 'Henüz kütüphaneye çizim kaydetmedin. Açık çizimi "Kütüphaneye kaydet" ile ekleyebilirsin.',
    en: 'You have not saved any drawing yet. Use "Save to library" to add the open drawing.',
  },
  emptyAll: { tr: 'Kütüphanede çizim yok.', en: 'The library has no drawings.' },
  emptyFav: {
    tr: 'Favori çizimin yok. Bir kartın yıldızına tıklayarak ekleyebilirsin.',
    en: 'No favorites yet. Click the star on a card to add one.',
  },
  emptyFiltered: { tr: 'Bu süzgece uyan çizim bulunamadı.', en: 'No drawings match this filter.' },
  offline: { tr: 'Çevrimdışı', en: 'Offline' },
  offlineBanner: { tr: 'Çevrimdışı, önbellekteki liste gösteriliyor', en: 'Offline, showing the cached list' },
  retry: { tr: 'Yeniden dene', en: 'Try again' },
  permission: { tr: 'Bu işlem için yetkin yok', en: 'You do not have permission for this action' },
  errorGeneric: { tr: 'İşlem tamamlanamadı', en: 'The action could not be completed' },
  duplicated: { tr: 'Kopya oluşturuldu', en: 'Copy created' },
  deleted: { tr: 'Çizim silindi', en: 'Drawing deleted' },
  emptyTemplates: { tr: 'Henüz şablon yok.', en: 'No templates yet.' },
  tabs: {
    mine: { tr: 'Çizimlerim', en: 'My drawings' },
    all: { tr: 'Tümü', en: 'All' },
    favorites: { tr: 'Favoriler', en: 'Favorites' },
    templates: { tr: 'Şablonlar', en: 'Templates' },
  },
  ago: {
    now: { tr: 'az önce', en: 'just now' },
    min: { tr: '{{n}} dk önce', en: '{{n}} min ago' },
    hour: { tr: '{{n}} sa önce', en: '{{n}} h ago' },
    day: { tr: '{{n}} gün önce', en: '{{n}} d ago' },
    month: { tr: '{{n}} ay önce', en: '{{n}} mo ago' },
    year: { tr: '{{n}} yıl önce', en: '{{n}} y ago' },
  },
  roles: {
    admin: { tr: 'Yönetici', en: 'Admin' },
    editor: { tr: 'Düzenleyici', en: 'Editor' },
    viewer: { tr: 'İzleyici', en: 'Viewer' },
  },
  revs: {
    title: { tr: 'Revizyonlar', en: 'Revisions' },
    rev: { tr: 'Rev {{n}}', en: 'Rev {{n}}' },
    openThis: { tr: 'Bu sürümü aç', en: 'Open this version' },
    empty: { tr: 'Revizyon yok.', en: 'No revisions.' },
    noNote: { tr: 'Not yok', en: 'No note' },
    next: { tr: 'Sonraki değişiklik', en: 'Next change' },
    by: { tr: 'Düzenleyen', en: 'Edited by' },
    closeDrawer: { tr: 'Revizyonları kapat', en: 'Close revisions' },
  },
  comments: COMMENTS,
  notif: NOTIFICATIONS,
  saveForm: SAVE_FORM,
  conflict: CONFLICT,
  templates: TEMPLATES,
  login: LOGIN,
});

/** The table in one language. */
export type LibraryTexts = InUse<typeof STRINGS>;
