import { texts } from '#ui/text/texts.ts';

/** Texts of the editor of a form's header. */
export const TEXTS = texts({
  standards: {
    title: { tr: 'Yöntem → standart', en: 'Method → standard' },
    ofProject: { tr: 'Proje varsayılanı kullanılıyor:', en: 'Using project default:' },
    find: { tr: 'ara / seç / yaz', en: 'search / pick / type' },
    save: { tr: 'Listeye ekle', en: 'Save' },
    saveTip: { tr: 'Bu eşlemeyi listeye ekle (kullanıcı)', en: 'Save this mapping (user)' },
    unsave: { tr: 'Listeden sil', en: 'Unsave' },
    unsaveTip: { tr: 'Kullanıcı eşlemesini listeden sil', en: 'Remove user mapping' },
    remove: { tr: 'Satırı sil', en: 'Remove row' },
    catalog: {
      tr: 'Liste: {{count}} eşleme ({{custom}} kullanıcı, ★).',
      en: 'Catalog: {{count}} mappings ({{custom}} user, ★).',
    },
  },
  signatures: { tr: 'İmza alanları', en: 'Signatures' },
});
