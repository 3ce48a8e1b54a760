import { useDemo } from '#ui/demo/demoStore.ts';
import { latestReleaseBy } from '#ui/lan/bar/setupDownload.ts';
import { PendingSaves } from '#ui/library/offline/PendingSaves.tsx';
import { loadedLater } from '#ui/page/onDemand.tsx';
import styles from './Corner.module.css';

const FirstRunNotice = loadedLater(
  async () => (await import('#ui/library/telemetry/FirstRunNotice.tsx')).FirstRunNotice,
);
const ReleaseNotice = loadedLater(async () => {
  const { useRelease } = await import('#ui/library/notices/releaseStore.ts');
  latestReleaseBy(() => useRelease.getState().latest?.version);
  return (await import('#ui/library/notices/ReleaseNotice.tsx')).ReleaseNotice;
});
const UpdateBanner = loadedLater(async () => (await import('#ui/library/notices/UpdateBanner.tsx')).UpdateBanner);

/** What waits in the lower left corner for the user, one above the other. */
export function Corner() {
  const greeting = useDemo(({ welcome }) => welcome !== null); // it tells of the reports itself
  return (
    <div className={styles.corner}>
      {!greeting && <FirstRunNotice />}
      <ReleaseNotice />
      <UpdateBanner />
      <PendingSaves />
    </div>
  );
}
