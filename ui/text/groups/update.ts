/*
 * `percent` is the bare number, because Turkish writes the sign before it and English after it:
 * %40 and 40%.
 */
import type { TextGroup } from '../textGroup.ts';

export const update = {
  downloading: { tr: 'Güncelleme indiriliyor… %{{percent}}', en: 'Downloading update… {{percent}}%' },
} satisfies TextGroup;
