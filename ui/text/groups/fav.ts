/*
 * Labels for the favorites and for adding or removing one of them.
 */
import type { TextGroup } from '../textGroup.ts';

export const fav = {
  title: { tr: 'Favoriler', en: 'Favorites' },
  add: { tr: 'Favorilere ekle', en: 'Add to favorites' },
  remove: { tr: 'Favorilerden çıkar', en: 'Remove from favorites' },
} satisfies TextGroup;
