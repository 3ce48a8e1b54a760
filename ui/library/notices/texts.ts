/*
 * Holds the Turkish and English wording for release notices, for an update that is being
 * downloaded and for a feedback section. Each group goes through texts() once, when the module
 * loads. The names in double braces are slots for values, so a slot that is renamed has to be
 * renamed in both languages and where the value is passed.
 */
import { texts } from '#ui/text/texts.ts';

export const RELEASE = texts({
  available: { tr: 'Yeni sürüm {{version}} yayınlandı.', en: 'Version {{version}} is available.' },
  download: { tr: 'İndir', en: 'Download' },
  version: { tr: 'Trivane sürüm {{version}}', en: 'Trivane version {{version}}' },
  check: { tr: 'Güncellemeleri denetle', en: 'Check for updates' },
  checking: { tr: 'Denetleniyor…', en: 'Checking…' },
  latest: { tr: 'En güncel sürümü kullanıyorsunuz.', en: 'You are on the latest version.' },
  error: { tr: 'Denetlenemedi', en: 'Could not check' },
});

/**
 * The percent sign stands before the number in Turkish and after it in English, so it belongs to
 * the wording and not to the value.
 */
export const UPDATE = texts({
  downloading: { tr: 'Güncelleme indiriliyor… %{{percent}}', en: 'Downloading update… {{percent}}%' },
  ready: { tr: 'Yeni sürüm {{version}} hazır.', en: 'Version {{version}} is ready.' },
  restart: { tr: 'Yeniden başlat ve güncelle', en: 'Restart and update' },
  later: { tr: 'Sonra', en: 'Later' },
});

export const FEEDBACK = texts({
  text: { tr: 'Özellik ve iyileştirme önerileri için:', en: 'Feature requests and improvement ideas:' },
  contact: { tr: 'İletişim', en: 'Contact' },
  email: { tr: 'E-posta', en: 'Email' },
  site: { tr: 'Web sitesi', en: 'Website' },
  linkedin: { tr: 'LinkedIn', en: 'LinkedIn' },
  ndt: { tr: 'Kelvoran uygulaması', en: 'Kelvoran app' },
});
