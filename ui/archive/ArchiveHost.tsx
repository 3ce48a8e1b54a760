import { useEffect } from 'react';
import { startAutoArchive } from './autoArchive.ts';
import { showDataNotices } from './dataNotices.ts';

/** Keeps the archive up to date and tells what happens to the records. Shows nothing of its own. */
export function ArchiveHost() {
  useEffect(startAutoArchive, []);
  useEffect(showDataNotices, []);
  return null;
}
