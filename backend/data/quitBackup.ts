import type { DataService } from './DataService.ts';

/** The last thing that the application does with the data. Nothing is lost when it fails. */
export async function quitBackup(data: DataService): Promise<void> {
  await data.heldSaves.caughtUp();
  await data.written();
  if (!data.opened || data.demoActive) return;
  try {
    await (await data.opened).backupAll();
  } catch (error) {
    console.error('[data] kapanış yedeği', error);
  }
}
