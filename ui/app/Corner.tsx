import { PendingSaves } from '../library/offline/PendingSaves.tsx';
import { loadedLater } from '../page/onDemand.tsx';
import styles from './Corner.module.css';

const FirstRunNotice = loadedLater(
  async () => (await import('../library/telemetry/FirstRunNotice.tsx')).FirstRunNotice,
);
const ReleaseNotice = loadedLater(async () => (await import('../library/notices/ReleaseNotice.tsx')).ReleaseNotice);
const UpdateBanner = loadedLater(async () => (await import('../library/notices/UpdateBanner.tsx')).UpdateBanner);

/** What waits in the lower left corner for the user, one above the other. */
export const Corner = () => (
  <div className={styles.corner}>
    <FirstRunNotice />
    <ReleaseNotice />
    <UpdateBanner />
    <PendingSaves />
  </div>
);
