// From what each file of the archive was made: the page's digest of all that stands in it. Beside it stands the digest of
// the file itself, so a note never says too much, whatever becomes of the file, of its date or of the records.
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import type { DataService } from '#backend/data/DataService.ts';
import type { DataStore } from '#backend/data/DataStore.ts';
import { ARCHIVE_NOTES } from '#backend/data/rootNames.ts';
import { sha256Hex } from '#backend/files/digest.ts';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { appendLines, readLines } from '#backend/files/lineFile.ts';
import type { MadeFile } from '#bridge/archive.ts';
import { textOf } from '#model/read.ts';

interface Note {
  madeFrom: string;
  /** The digest of the bytes that were written. */
  sha256: string;
}
type Notes = Map<string, Note>;

/** More lines than files: what was written again has left older ones. */
const SPARE = 2000;

const read = new WeakMap<DataStore, Promise<Notes>>();

function notesOf(data: DataService, store: DataStore): Promise<Notes> {
  const notes = read.get(store) ?? data.track(readNotes(fileIn(store)));
  read.set(store, notes);
  return notes;
}

const fileIn = (store: DataStore) => path.join(store.dataDir, ARCHIVE_NOTES);

/** Without its notes the archive is written anew. */
async function readNotes(file: string): Promise<Notes> {
  const notes: Notes = new Map();
  const lines = await readLines(file).catch(() => []);
  for (const line of lines) {
    const [rel, madeFrom, sha256] = membersOf(line);
    if (rel && madeFrom && sha256) notes.set(rel, { madeFrom, sha256 });
  }
  if (lines.length > notes.size + SPARE) {
    const shorter = [...notes].map(([rel, note]) => `${lineOf(rel, note)}\n`);
    await writeAtomic(file, shorter.join('')).catch(() => {}); // the next start tries again
  }
  return notes;
}

const lineOf = (rel: string, { madeFrom, sha256 }: Note) => JSON.stringify([rel, madeFrom, sha256]);

/** The members of a stored line. A damaged line has none. */
function membersOf(line: string): string[] {
  try {
    const members: unknown = JSON.parse(line);
    return Array.isArray(members) ? members.map(textOf) : [];
  } catch {
    return [];
  }
}

/** After it was written: a program that is killed in between leaves a file that is written once more. */
export async function noteMade(data: DataService, { rel, madeFrom }: MadeFile, bytes: Uint8Array): Promise<void> {
  const store = await data.dataStore();
  const note = { madeFrom, sha256: sha256Hex(bytes) };
  (await notesOf(data, store)).set(rel, note);
  const noted = appendLines(fileIn(store), [lineOf(rel, note)]);
  void data.track(noted).catch(() => {}); // the file is written once more
}

/** Whether the file is there as it was made from this content. One that can't be read is not. */
export async function isMadeFrom(data: DataService, { rel, madeFrom }: MadeFile): Promise<boolean> {
  const store = await data.dataStore();
  const file = store.archivePath(rel);
  const note = (await notesOf(data, store)).get(rel);
  if (file === null || note?.madeFrom !== madeFrom) return false;
  const bytes = await readFile(file).catch(() => null);
  return bytes !== null && sha256Hex(bytes) === note.sha256;
}
