import { mkdir, writeFile } from 'node:fs/promises';
import path from 'node:path';

/** The user of this application-data folder has been greeted in an earlier run: nothing lies above the first screen. */
export async function greeted(appData: string): Promise<void> {
  await mkdir(appData, { recursive: true });
  await writeFile(path.join(appData, 'onboarding.json'), '{ "done": true, "choice": "empty", "at": "" }');
}
