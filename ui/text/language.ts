// The language of the page: kept between two starts, switched while it runs.
import { create } from 'zustand';
import type { Language } from '#model/language.ts';
import { LANG_KEY } from './langKey.ts';

/** The language in which the page starts. */
export function savedLang(): Language {
  try {
    return localStorage.getItem(LANG_KEY) === 'en' ? 'en' : 'tr';
  } catch {
    return 'tr'; // the storage is closed to us
  }
}

const useChosen = create<{ language: Language }>(() => ({ language: savedLang() }));

/** What the document says counts for spell checks, screen readers and hyphens. */
function tellDocument({ language }: { language: Language }): void {
  if (globalThis.document) document.documentElement.lang = language;
}
tellDocument(useChosen.getState());
useChosen.subscribe(tellDocument);

/** Every text on the screen follows at once. */
export function setLanguage(language: Language): void {
  try {
    localStorage.setItem(LANG_KEY, language);
  } catch {
    // The language holds for this run.
  }
  useChosen.setState({ language });
}

/** The language, for code outside screens. */
export const currentLanguage = (): Language => useChosen.getState().language;

/** The language, for screens whose texts stand beside them. They are drawn anew when it changes. */
export const useLanguage = (): Language => useChosen(({ language }) => language);

/** What the document says: also right for code that runs where the lookup was never set up. */
export function uiIsEnglish(): boolean {
  try {
    return document.documentElement.lang.startsWith('en');
  } catch {
    return false;
  }
}

/** A text that stands in the code in both languages. */
export const tx = (language: Language | undefined, tr: string, en: string): string => (language === 'tr' ? tr : en);
