import type { DataService } from './DataService.ts';

/** The last thing that the application does with the data. Nothing is lost when it fails. */
export async function quitBackup(data: DataService): Promise<void> {
  await data.heldSaves.caughtUp();
  const lan = data.lanOn();
  await lan?.flush().catch(() => {}); // the LAN tells of its own failures
  await data.settle();
  if (!data.opened || data.demoActive) return;
  try {
    await (await data.opened).backupAll();
  } catch (error) {
    console.error('[data] kapanış yedeği', error);
  }
}
