import { Lock } from 'lucide-react';
import { useEffect } from 'react';
import { api } from '#bridge/api.ts';
import type { LockAction, LockAnswer, SoftLock } from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { clock } from '#ui/text/clock.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanActive, useLan } from '../access/lanStore.ts';
import { isOwnDevice } from './ownDevice.ts';
import styles from './SoftLockBadge.module.css';
import { TEXTS } from './texts.ts';

/** Between two renewals, in ms. The server lets go of a lock that nobody has renewed for 10 min. */
const RENEWAL = 240_000;

interface HeldLock {
  /** Somebody else's. */
  held: SoftLock | undefined;
  mine: boolean;
  takeover(): Promise<LockAnswer | undefined>;
}

/** Holds the record's lock for as long as the screen is shown. It forbids nothing, it only warns the others. */
export function useSoftLock(rk: string | undefined, active = true): HeldLock {
  const wanted = useLan(({ status }) => active && lanActive(status) && status?.state === 'online');
  useEffect(() => {
    if (!wanted || rk === undefined) return;
    // Who holds it is told by the next list of locks, and the next renewal tries again.
    const ask = (action: LockAction) => void api.lan.lock(rk, action).catch(() => {});
    ask('acquire');
    const timer = setInterval(ask, RENEWAL, 'renew');
    return () => {
      clearInterval(timer);
      ask('release');
    };
  }, [wanted, rk]);
  const lock = useLan(({ locks }) => locks.find((one) => one.rk === rk));
  const mine = useLan(({ status }) => lock !== undefined && status !== null && isOwnDevice(lock.deviceId, status));
  return {
    held: mine ? undefined : lock,
    mine,
    takeover: async () => (rk === undefined ? undefined : api.lan.lock(rk, 'takeover')),
  };
}

/** Holds the lock, and shows who else does. */
export function SoftLockBadge({ rk, active }: { rk: string | undefined; active?: boolean }) {
  const text = useTexts(TEXTS);
  const { held, takeover } = useSoftLock(rk, active);
  const isOn = useLan(({ status }) => lanActive(status));
  if (!held || !isOn) return null;
  const { user } = held;

  async function takeOver() {
    const { title, text: words, button } = text.takeOver;
    if (!(await confirm({ title: title({ user }), text: words, ok: button }))) return;
    await takeover().catch((error) => showToast(errText(error), true));
  }
  return (
    <span className={styles.lock}>
      <Chip tone="wait" icon={Lock} large>
        {text.locked({ user, since: clock(held.since) })}
      </Chip>
      <Button size={24} onClick={takeOver}>
        {text.takeOver.button}
      </Button>
    </span>
  );
}
