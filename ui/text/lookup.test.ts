import { beforeEach, expect, test, vi } from 'vitest';
import { resources } from './resources.ts';

const stored = new Map<string, string>();
const page = { documentElement: { lang: 'tr' } };

/** The texts as a page that has just been loaded sees them. */
async function newPage() {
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

/** Every text of a tree by its key. */
function flat(tree: object, above = ''): [key: string, text: string][] {
  return Object.entries(tree).flatMap(([name, entry]) =>
    typeof entry === 'string' ? [[above + name, entry] as [string, string]] : flat(entry, `${above}${name}.`),
  );
}

test('both languages fill in the same values', () => {
  const values = (texts: object) =>
    flat(texts).map(([key, text]) => [key, [...new Set(text.match(/{{.*?}}/g))].sort()] as const);
  expect(values(resources.en.translation)).toEqual(values(resources.tr.translation));
});

test('the language is kept, and the document names it from the start', async () => {
  const first = await newPage();
  expect([first.t('toast.saved'), page.documentElement.lang]).toEqual(['Kaydedildi', 'tr']);
  first.setLanguage('en');
  expect([first.t('toast.saved'), first.currentLanguage(), first.uiIsEnglish()]).toEqual(['Saved', 'en', true]);
  page.documentElement.lang = 'tr';
  expect([(await newPage()).t('toast.saved'), page.documentElement.lang]).toEqual(['Saved', 'en']);
});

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

test.each(['<b> & "Köprü"', '{{name}}', '$&', '$t(toast.saved)'])('the value %s is shown as it is', async (name) => {
  const { t } = await newPage();
  expect(t('toast.readFailed', { name })).toBe(`Dosya okunamadı: ${name}`);
});
