// Bytes that are about to be replaced get a second name, which takes neither time nor space.
import { link, realpath } from 'node:fs/promises';
import { besideName } from './fileWriter.ts';
import { timeStamp } from './timeStamp.ts';
import { copyVerified } from './verifiedCopy.ts';

/** Copies them where the file system knows no second names. False when the name is taken. */
export async function keepBytes(file: string, name: string): Promise<boolean> {
  try {
    await link(await realpath(file), name);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code !== 'EEXIST' && copyVerified(file, name);
  }
}

/**
 * Keeps them beside the file: as damaged, or as the other version of a conflict. Answers the path. With its own ending the
 * copy opens like the file.
 */
export async function keepAside(file: string, as: 'bozuk' | 'cakisma', at: Date, ending = ''): Promise<string> {
  const name = besideName(file.slice(0, file.length - ending.length), `.${as}-${timeStamp(at)}`);
  let copy = name + ending;
  for (let next = 2; !(await keepBytes(file, copy)); next++) copy = `${name}-${next}${ending}`;
  return copy;
}
