import { useEffect } from 'react';
import { loadedLater } from '#ui/page/onDemand.tsx';
import { showDataNotices } from './dataNotices.ts';

/** Comes with the stores of the records. */
const AutoArchive = loadedLater(async () => (await import('./autoArchive.ts')).AutoArchive);

/** Keeps the archive up to date and tells what happens to the records. Shows nothing of its own. */
export function ArchiveHost() {
  useEffect(showDataNotices, []);
  return <AutoArchive />;
}
