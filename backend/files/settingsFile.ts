// A small JSON record of the application itself: its settings, or where the data lies.
import { rm } from 'node:fs/promises';
import { isRecord, type Stored } from '#model/read.ts';
import { writeAtomic } from './fileWriter.ts';
import { keepAside } from './keptBytes.ts';
import { ifThere } from './missingFile.ts';
import { readText } from './textFile.ts';

export interface Settings<Values = Stored> {
  /** Empty when there is no file, or a damaged one. */
  values: Values;
  /** What the file held when it was damaged, and where it lies now. */
  damaged?: { text: string; copy: string };
}

/** Fails for a file that is there but can't be read, so that nobody writes over it; the next call tries again. */
export const readSettings = (file: string): Promise<Settings> => readJson(file, isRecord, {});

/** The same for a file that holds a list. */
export const readList = (file: string): Promise<Settings<unknown[]>> => readJson(file, Array.isArray, []);

async function readJson<Values>(
  file: string,
  isSound: (values: unknown) => values is Values,
  empty: Values,
): Promise<Settings<Values>> {
  const text = await ifThere(readText(file));
  if (text === null) return { values: empty };
  try {
    const values: unknown = JSON.parse(text);
    if (isSound(values)) return { values };
  } catch {
    // damaged, like a value of another form
  }
  const copy = await keepAside(file, 'bozuk', new Date());
  await rm(file); // from now on there is none
  return { values: empty, damaged: { text, copy } };
}

/** `indent` is for files that people read. */
export function writeSettings(file: string, values: object, indent?: number): Promise<void> {
  return writeAtomic(file, JSON.stringify(values, null, indent));
}
