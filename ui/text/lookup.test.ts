/*
 * Checks the texts found by key and the language in which they appear. language.ts reads the
 * storage and sets the document's language while it loads, so a test first prepares both and then
 * loads the modules afresh through `newPage`. GROUPS alone is imported directly, as it doesn't
 * depend on the language.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Bilingual } from '#model/language.ts';
import { GROUPS } from './lookup.ts';
import type { TextGroup } from './textGroup.ts';
import { isText } from './texts.ts';

const stored = new Map<string, string>();
/**
 * Shared by all tests and not reset between them; loading language.ts overwrites `lang`.
 */
const page = { documentElement: { lang: 'tr' } };

/** The texts as a page that has just been loaded sees them. */
async function newPage() {
  // Without this the import would hand back the modules already loaded, with the language chosen
  // earlier.
  vi.resetModules();
  return { ...(await import('./language.ts')), ...(await import('./lookup.ts')) };
}

beforeEach(() => {
  stored.clear();
  vi.stubGlobal('document', page);
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => void stored.set(key, text),
  });
});

const textsIn = (group: TextGroup): Bilingual[] =>
  Object.values(group).flatMap((entry) => (isText(entry) ? [entry] : textsIn(entry)));

test('both languages fill in the same values', () => {
  // Order and repeats don't count: "{{b}} {{a}} {{a}}" gives "{{a}},{{b}}". A text without values
  // gives an empty string.
  const values = (text: string) => [...new Set(text.match(/{{.*?}}/g))].sort().join();
  expect(textsIn(GROUPS).filter(({ tr, en }) => values(tr) !== values(en))).toEqual([]);
});

test('the language is kept, and the document names it from the start', async () => {
  const first = await newPage();
  expect([first.t('toast.saved'), page.documentElement.lang]).toEqual(['Kaydedildi', 'tr']);
  first.setLanguage('en');
  expect([first.t('toast.saved'), first.currentLanguage(), first.uiIsEnglish()]).toEqual(['Saved', 'en', true]);
  // Set back by hand, so that the 'en' below can only come from the page that loads next.
  page.documentElement.lang = 'tr';
  expect([(await newPage()).t('toast.saved'), page.documentElement.lang]).toEqual(['Saved', 'en']);
});

// Only exactly 'en' counts as English; anything else falls back to Turkish.
test.each(['EN', 'en-GB', 'de'])('the stored language "%s" is none of ours', async (language) => {
  stored.set('vnl.lang', language);
  expect((await newPage()).currentLanguage()).toBe('tr');
});

test('without a storage the language holds for the run', async () => {
  const closed = () => {
    throw new Error('closed');
  };
  vi.stubGlobal('localStorage', { getItem: closed, setItem: closed });
  const { setLanguage, t } = await newPage();
  setLanguage('en');
  expect(t('toast.saved')).toBe('Saved');
});

// '$&' would put in the matched placeholder if it were passed to `replace` as a plain string, and
// '{{name}}' would be lost if filled-in text were searched again.
test.each(['<b> & "Köprü"', '{{name}}', '$&', '$t(toast.saved)'])('the value %s is shown as it is', async (name) => {
  const { t } = await newPage();
  expect(t('toast.readFailed', { name })).toBe(`Dosya okunamadı: ${name}`);
});
