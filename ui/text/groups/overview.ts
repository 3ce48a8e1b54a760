/*
 * Tells that a click on either half leads to that view.
 */
import type { TextGroup } from '../textGroup.ts';

export const overview = {
  hint: { tr: 'Bir yarıya tıklayarak o görünüme geç.', en: 'Click a half to jump to that view.' },
} satisfies TextGroup;
