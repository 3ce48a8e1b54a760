/*
 * Names the languages to choose from, each in its own words whichever language the page is in.
 */
import type { TextGroup } from '../textGroup.ts';

/**
 * The group has the keys `tr` and `en` just as a text does, but they hold texts and not strings. A
 * check that looked for these two keys alone would take the whole group for a text.
 */
export const language = {
  label: { tr: 'Dil', en: 'Language' },
  tr: { tr: 'Türkçe', en: 'Türkçe' },
  en: { tr: 'English', en: 'English' },
} satisfies TextGroup;
