// Drawing files on the disk. Several people may work in one folder.
import { stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { withLock } from '#backend/files/fileLock.ts';
import { linkTarget, prepareFile, removeLeftovers, writeInTurn } from '#backend/files/fileWriter.ts';
import { keepAside } from '#backend/files/keptBytes.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { readText } from '#backend/files/textFile.ts';
import { textVersion } from '#bridge/fileText.ts';
import { toldError } from '#model/errText.ts';

export async function readDrawing(file: string): Promise<string> {
  // Reading a named pipe may never end, and the application could not either.
  if (!(await stat(file)).isFile()) throw toldError('Dosya değil.', 'This is not a file.');
  return readText(file);
}

/**
 * `version` is that of the text which the page has last read or written there. What somebody else has saved since is kept
 * beside the file; answers the copy's path. Null replaces whatever is there.
 */
export function saveDrawing(file: string, text: string, version: string | null): Promise<string | undefined> {
  const saved = writeInTurn(file, async () => {
    const next = await prepareFile(file, (temporary) => writeFile(temporary, text));
    try {
      return await withLock(file, async (lock) => {
        let [known, copy]: [string | null, string?] = [version];
        do {
          const other = known === null ? null : await ifThere(readDrawing(file));
          if (other === null || other === text) continue;
          const found = await textVersion(other);
          if (!known?.includes(found)) copy = await keepAside(file, 'cakisma', new Date(), path.extname(file));
          known = found;
        } while (!(await lock.replace(next)));
        return copy;
      });
    } catch (error) {
      await next.discard();
      throw error;
    }
  });
  writeInTurn(file, () => tidy(file)).catch(() => {}); // the next save does it
  return saved;
}

/** Removes what killed saves have left. */
async function tidy(file: string): Promise<void> {
  const target = await linkTarget(file);
  await removeLeftovers(path.dirname(target), target);
}
