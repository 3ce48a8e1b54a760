import { storedText, storeText } from '#ui/page/pageStorage.ts';

const keyOf = (group: string) => `vnl.weldlog.fold.${group}`;

/** Whether a group of fields was left open. It holds for all welds. */
export const foldOpen = (group: string): boolean => storedText(keyOf(group)) === '1';
export const setFold = (group: string, open: boolean): void => storeText(keyOf(group), open ? '1' : '0');
