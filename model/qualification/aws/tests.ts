// AWS D1.1: a qualified range with the tests that it takes.
import type { Bilingual } from '#model/language.ts';
import type { CitedRange } from '../citedRange.ts';
import { type TestItem, testsSentence } from '../testTexts.ts';

export interface AwsTestedRange extends CitedRange {
  tests: readonly TestItem[];
}

export const VT: TestItem = { test: 'VT', extent: 'required' };
export const specimens = (test: string, count: number): TestItem => ({ test, extent: String(count) });

/** "Tests: Visual testing (VT): required; Side bend: 4 specimens" */
export const awsTestsText = (tests: readonly TestItem[]): Bilingual => ({
  tr: `Testler: ${testsSentence(tests, 'tr')}`,
  en: `Tests: ${testsSentence(tests, 'en')}`,
});

/** A footnote of a table, named by its letter. */
export interface Footnote extends Bilingual {
  letter: string;
}
