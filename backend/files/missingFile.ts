// Only what does not exist is missing. A file that is locked or can't be read is there, and must not be replaced.
import { stat } from 'node:fs/promises';

export const isMissing = (error: unknown) =>
  ['ENOENT', 'ENOTDIR'].includes((error as NodeJS.ErrnoException)?.code ?? '');

/** Null for a file that does not exist; any other failure stays one. */
export async function ifThere<T>(work: Promise<T>): Promise<T | null> {
  try {
    return await work;
  } catch (error) {
    if (isMissing(error)) return null;
    throw error;
  }
}

/** Also true when nobody can tell: then a question is better than a lost file. */
export async function exists(file: string): Promise<boolean> {
  return stat(file).then(
    () => true,
    (error) => !isMissing(error),
  );
}
