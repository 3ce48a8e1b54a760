// The demo's folder: how the example is written into it, and how it is removed with all that it holds by then.
import { lstat, mkdir, readdir, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { DATA_ATTACH_DIR, DATA_FILE, DIR_DATA, isTemporary } from '#backend/data/rootNames.ts';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { insideRoot, isInside, samePath } from '#backend/files/pathTests.ts';
import { readText } from '#backend/files/textFile.ts';
import { DATA_KINDS } from '#bridge/records.ts';
import type { DemoDataset } from '#model/demo/dataset.ts';
import {
  DEMO_DIR_DRAWINGS,
  DEMO_DIR_LIBRARY,
  DEMO_DIR_NAME,
  DEMO_DIR_OUTPUT,
  DEMO_MARKER,
} from '#model/demo/folders.ts';
import { toldError } from '#model/errText.ts';
import { isRecord, type Stored } from '#model/read.ts';

/** What must never be written over or removed. */
export interface DemoGuard {
  /** The only folder that can be the demo's. */
  expected: string;
  realRoots: string[];
  protectedDirs: string[];
}

const KIND = 'trivane-demo';
const README = 'BENİOKU - Demo.txt';
const README_TEXT = [
  'Bu klasör Trivane uygulamasının deneme veri setidir.',
  'Demo modunda yaptığınız her değişiklik ve aldığınız her çıktı bu klasörde kalır.',
  '“Demoyu bitir” seçildiğinde klasör tümüyle silinir; gerçek verilerinize dokunulmaz.',
].map((line) => `${line}\r\n`);

/** Pauses before another attempt (ms): a file that another program holds may be free a moment later. */
const PAUSES = [150, 300, 450];

export const demoRootFor = (baseRoot: string): string => path.join(path.resolve(baseRoot), DEMO_DIR_NAME);

/** Null unless the folder is a demo's. */
export async function readMarker(root: string): Promise<Stored | null> {
  try {
    const marker: unknown = JSON.parse(await readText(path.join(root, DEMO_MARKER)));
    return isRecord(marker) && marker.kind === KIND ? marker : null;
  } catch {
    return null;
  }
}

export const hasDemoMarker = async (root: string): Promise<boolean> => (await readMarker(root)) !== null;

/** Also when a kill has left it without its marker: then there is nothing else in it. */
async function isDemoFolder(root: string): Promise<boolean> {
  const names = (await ifThere(readdir(root))) ?? [];
  return names.every((name) => name.startsWith(DEMO_MARKER) && isTemporary(name)) || hasDemoMarker(root);
}

/** Writes the example anew. What an earlier demo has left there is removed before. */
export async function seedDemoRoot(target: string, dataset: DemoDataset, guard: DemoGuard): Promise<void> {
  const root = path.resolve(target);
  if (!samePath(root, guard.expected))
    throw toldError('Demo kökü beklenen yerde değil.', 'The demo folder is not where it should be.');
  const covered = coveredBy(root, guard);
  if (covered)
    throw toldError(
      `Demo kökü korunan klasörü (${covered}) kapsıyor.`,
      `The demo folder would contain a protected one (${covered}).`,
    );
  if (!(await isDemoFolder(root)))
    throw toldError(
      `${root} klasörü zaten var ve demo klasörü değil; dokunulmadı.`,
      `The folder ${root} already exists and is not a demo folder; it was left as it is.`,
    );
  await removeDemoRoot(root, guard);
  const { version, createdAt } = dataset;
  // First, so that whatever comes after it can be removed.
  await writeAtomic(path.join(root, DEMO_MARKER), JSON.stringify({ kind: KIND, version, createdAt }, null, 2));
  const written = await Promise.allSettled([
    ...filesOf(root, dataset).map(([file, content]) => writeAtomic(file, content)),
    mkdir(path.join(root, DEMO_DIR_OUTPUT), { recursive: true }),
  ]);
  for (const one of written) if (one.status === 'rejected') throw one.reason;
}

/** What a name would put outside its folder is left out. */
function filesOf(root: string, dataset: DemoDataset): [file: string, content: string | Uint8Array][] {
  const { data, attachments, drawings, library } = dataset;
  const files = (folder: string, named: (readonly [string, string | Uint8Array])[]) =>
    named.flatMap(([name, content]): [string, string | Uint8Array][] => {
      const file = insideRoot(path.join(root, folder), name);
      return file === null ? [] : [[file, content]];
    });
  return [
    ...files(
      DIR_DATA,
      DATA_KINDS.map((kind) => [DATA_FILE[kind], data[kind]]),
    ),
    ...files(
      path.join(DIR_DATA, DATA_ATTACH_DIR),
      attachments.map(({ ref, bytes }) => [ref, bytes]),
    ),
    ...files(
      DEMO_DIR_DRAWINGS,
      drawings.map(({ file, content }) => [file, content]),
    ),
    ...files(DEMO_DIR_LIBRARY, Object.entries(library)),
    ...files('', [[README, README_TEXT.join('')]]),
  ];
}

const coveredBy = (root: string, { realRoots, protectedDirs }: DemoGuard): string | undefined =>
  [...realRoots, ...protectedDirs].find((folder) => folder !== '' && isInside(root, folder));

/** Fails unless the folder is the demo's, and nothing else of the user's lies in it. */
export async function assertDemoRemovable(target: string, guard: DemoGuard): Promise<void> {
  const refuse = (tr: string, en: string) => {
    throw toldError(`Silme reddedildi: ${tr}`, `Nothing was deleted: ${en}`);
  };
  const root = path.resolve(target);
  if (!samePath(root, guard.expected))
    refuse(`yol demo kökü değil (${root}).`, `the path is not the demo’s folder (${root}).`);
  if (path.basename(root) !== DEMO_DIR_NAME) refuse('klasör adı _Demo değil.', 'the folder’s name is not _Demo.');
  if (path.dirname(root) === root) refuse('sürücü kökü.', 'this is a whole drive.');
  const covered = coveredBy(root, guard);
  if (covered)
    refuse(
      `korunan klasör (${covered}) demo kökünün içinde veya aynı.`,
      `a protected folder (${covered}) is the demo’s folder or lies in it.`,
    );
  const itself = await lstat(root);
  if (itself.isSymbolicLink()) refuse('demo kökü sembolik bağlantı.', 'the demo’s folder is a symbolic link.');
  if (!itself.isDirectory()) refuse('demo kökü klasör değil.', 'the demo’s folder is no folder.');
  if (!(await isDemoFolder(root)))
    refuse(
      `demo işaret dosyası (${DEMO_MARKER}) yok veya geçersiz.`,
      `the demo’s marker (${DEMO_MARKER}) is missing or not valid.`,
    );
}

/** False when there was nothing. The marker goes last: without it nothing could remove what a failure has left. */
export async function removeDemoRoot(target: string, guard: DemoGuard): Promise<boolean> {
  const root = path.resolve(target);
  if ((await ifThere(lstat(root))) === null) return false;
  await assertDemoRemovable(root, guard);
  const marker = path.join(root, DEMO_MARKER);
  const text = await ifThere(readText(marker));
  const others = (await readdir(root)).filter((name) => name !== DEMO_MARKER);
  const removed = await Promise.allSettled(others.map((name) => removeAll(path.join(root, name))));
  for (const one of removed) if (one.status === 'rejected') throw one.reason;
  try {
    await removeAll(root);
  } catch (error) {
    if (text !== null) await writeFile(marker, text).catch(() => {}); // the folder has gone after all
    throw error;
  }
  return true;
}

/** The retries of `rm` itself multiply with each folder: a file five folders deep would take minutes. */
async function removeAll(entry: string): Promise<void> {
  for (const pause of PAUSES) {
    try {
      return await rm(entry, { recursive: true, force: true });
    } catch {
      await sleep(pause);
    }
  }
  await rm(entry, { recursive: true, force: true });
}
