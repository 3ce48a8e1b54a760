/*
 * Holds the wording for the prompt that stands in for the bell, and for the toast that tells of
 * new notifications. The prompt picks guest or folder by the kind of library.
 */
import { texts } from '#ui/text/texts.ts';

export const PROMPT = texts({
  signIn: { tr: 'Giriş yap', en: 'Sign in' },
  signUp: { tr: 'Üye ol', en: 'Sign up' },
  openLibrary: { tr: 'Kütüphaneyi aç', en: 'Open the library' },
});

/**
 * The keys comment and reply are looked up by a notification's kind, so a new kind needs an entry
 * here.
 */
export const BELL = texts({
  guest: {
    tr: 'Çizimlerine gelen yorumları ve yanıtları görmek için giriş yap veya üye ol.',
    en: 'Sign in or sign up to see comments and replies on your drawings.',
  },
  folder: {
    tr: 'Kütüphaneniz ortak bir klasör: bildirim gelmez. Yorumlar kütüphanede çizimin yanındadır.',
    en: 'Your library is a shared folder, which sends no notifications. Comments are beside each drawing in the library.',
  },
  /** In the toast. */
  comment: { tr: '{{who}} çiziminize yorum yaptı: {{text}}', en: '{{who}} commented on your drawing: {{text}}' },
  reply: {
    tr: '{{who}} yorum yaptığınız çizime yazdı: {{text}}',
    en: '{{who}} replied on a drawing you commented on: {{text}}',
  },
});
