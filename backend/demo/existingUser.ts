// Whether somebody has worked here before: the greeting then offers to go on with that.
import { readdir, stat } from 'node:fs/promises';
import path from 'node:path';
import { chosenRoot } from '#backend/data/dataLocation.ts';
import { LEGACY_ATTACH_DIR, LEGACY_PATH } from '#backend/data/legacyMigration.ts';
import { DATA_ATTACH_DIR, DATA_FILE, DIR_BACKUPS, DIR_DATA } from '#backend/data/rootNames.ts';
import { DATA_KINDS } from '#bridge/records.ts';
import { DIR_FIELD, DIR_PROJECTS, DIR_WELDERS } from '#model/archive/archiveRel.ts';

export const ONBOARDING_FILE = 'onboarding.json';

const SETTINGS = [
  LEGACY_PATH.oturum,
  LEGACY_PATH.field,
  LEGACY_PATH.welders,
  LEGACY_PATH.weldlog,
  'library/config.json',
  'library/session.bin',
  'library/cache.json',
  ONBOARDING_FILE,
];

const isFile = (file: string) =>
  stat(file).then(
    (found) => found.isFile(),
    () => false,
  );
const isFilled = (folder: string) =>
  readdir(folder).then(
    ({ length }) => length > 0,
    () => false,
  );

/** What can't be read counts as absent. */
export async function detectExistingUser(
  appData: string,
  realRoot: string,
): Promise<{ existing: boolean; evidence: string[] }> {
  const records = DATA_KINDS.map((kind) => DATA_FILE[kind]);
  const found: [what: string, isThere: Promise<boolean>][] = [
    ...SETTINGS.map((name): [string, Promise<boolean>] => [`userData/${name}`, isFile(path.join(appData, name))]),
    ['userData/data-location.json', chosenRoot(appData).then(Boolean, () => false)],
    [`userData/${LEGACY_ATTACH_DIR}`, isFilled(path.join(appData, LEGACY_ATTACH_DIR))],
    ...records.map((name): [string, Promise<boolean>] => [
      `${DIR_DATA}/${name}`,
      isFile(path.join(realRoot, DIR_DATA, name)),
    ]),
    ...[DIR_BACKUPS, DIR_PROJECTS, DIR_WELDERS, DIR_FIELD].map((name): [string, Promise<boolean>] => [
      name,
      isFilled(path.join(realRoot, name)),
    ]),
    [`${DIR_DATA}/${DATA_ATTACH_DIR}`, isFilled(path.join(realRoot, DIR_DATA, DATA_ATTACH_DIR))],
  ];
  const isThere = await Promise.all(found.map(([, there]) => there));
  const evidence = found.filter((_, place) => isThere[place]).map(([what]) => what);
  return { existing: evidence.length > 0, evidence };
}
