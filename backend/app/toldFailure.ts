import { systemWords } from '#bridge/systemWords.ts';
import { errText } from '#model/errText.ts';
import type { Language } from '#model/language.ts';

/** The failure of a request as the page tells it: in words, and in both languages. */
export async function toldFailure(error: unknown): Promise<unknown> {
  if (!(error instanceof Error) || 'en' in error) return error;
  const message = errText(error);
  const system = systemWords(message);
  const sentence = (lang: Language) => system && system[lang].charAt(0).toLocaleUpperCase(lang) + system[lang].slice(1);
  // Most of the others are the local network's. Most runs never need its sentences.
  const { toldText } = await import('#model/sync/toldText.ts');
  const { tr, en } = system ? { tr: sentence('tr'), en: sentence('en') } : toldText(message);
  return Object.assign(new Error(tr, { cause: error }), { code: (error as NodeJS.ErrnoException).code, en });
}
