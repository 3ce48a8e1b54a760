// Which folder is the data root. The user's choice is kept beside the application's settings.
import path from 'node:path';
import { exists } from '#backend/files/missingFile.ts';
import { samePath } from '#backend/files/pathTests.ts';
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { folder } from '#backend/platform/desktop.ts';
import { type Stored, textOf } from '#model/read.ts';
import type { DataService } from './DataService.ts';
import { DataStore } from './DataStore.ts';
import { migrateLegacy } from './legacyMigration.ts';
import { because, notice } from './notices.ts';

const locationFile = (appData: string) => path.join(appData, 'data-location.json');
const readLocation = (appData: string) => readSettings(locationFile(appData));

/** The root that an environment variable names, for this whole run; null without one. */
export const givenRoot = () => (process.env.TRIVANE_DATA_ROOT ? path.resolve(process.env.TRIVANE_DATA_ROOT) : null);

export const documentsRoot = async () => path.join(await folder('documents'), 'Trivane');

/** The data root when nobody chose another. */
export const defaultRoot = async () => givenRoot() ?? (await documentsRoot());

/** The root that this run opens, also when it can't. */
export const savedRoot = async (appData: string) => rootOf((await readLocation(appData)).values);

/** The root that the user has chosen, whatever this run opens; empty without a choice. */
export const chosenRoot = async (appData: string) => textOf((await readLocation(appData)).values.root);

const rootOf = async (values: Stored) => path.resolve(givenRoot() ?? (textOf(values.root) || (await defaultRoot())));

/** Opens the data root, and brings over what older versions have left, once for each root. */
export async function openDataRoot(data: DataService): Promise<DataStore> {
  const { values, damaged } = await readLocation(data.appData);
  const store = new DataStore(await rootOf(values));
  // A text without any name in it may have been one that named the folder.
  if (damaged && !givenRoot() && /"root"|^[^"]*$/.test(damaged.text))
    data.queueNotice(notice('locationDamaged', { root: store.root, copy: damaged.copy }));
  const known = migratedRoots(values).some((migrated) => samePath(migrated, store.root));
  // It was moved, or its disk is away and the system lets us write into the empty place.
  const isMissing = known && !(await exists(store.root));
  await store.init();
  if (isMissing) data.queueNotice(notice('rootMissing', { root: store.root }));
  if (!known) await migrate(data, store);
  return store;
}

async function migrate(data: DataService, store: DataStore): Promise<void> {
  try {
    const { copied, attachments } = await migrateLegacy(store, data.appData);
    if (copied.length + attachments > 0)
      data.queueNotice(notice('migrated', { root: store.root, files: copied.length, attachments }));
    await rememberRoot(data.appData, store.root);
  } catch (error) {
    // The next start tries again; until then the old files are read where they lie.
    console.error('[data] göç', error);
    data.queueNotice(notice('migrateFailed', because(error)));
  }
}

/** Older records are not copied into this root any more. With `choose` it is the one to open from now on. */
export async function rememberRoot(appData: string, root: string, choose = false): Promise<void> {
  const { values } = await readLocation(appData);
  const known = migratedRoots(values);
  const migrated = known.some((other) => samePath(other, root)) ? known : [...known, root];
  await writeSettings(locationFile(appData), { ...values, ...(choose && { root }), migratedRoots: migrated }, 2);
}

const migratedRoots = ({ migratedRoots: roots }: Stored): string[] => (Array.isArray(roots) ? roots.map(textOf) : []);
