// The text lookup: t('toast.saved') in the current language. Whoever imports it finds it set up.
import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { savedLang } from './language.ts';
import { type InOneLanguage, resources, type texts } from './resources.ts';

declare module 'i18next' {
  interface CustomTypeOptions {
    resources: { translation: InOneLanguage<typeof texts> };
    nsSeparator: false;
  }
}

i18next.on('languageChanged', (language) => {
  if (globalThis.document) document.documentElement.lang = language;
});
void i18next.use(initReactI18next).init({
  resources,
  lng: savedLang(),
  fallbackLng: false, // both languages have every key
  nsSeparator: false,
  initAsync: false,
  interpolation: { escapeValue: false }, // React escapes, and a message box shows plain text
  react: { useSuspense: false },
});

/** For code outside screens. A screen takes `useTranslation`, which draws it anew when the language changes. */
export const { t } = i18next;
