import { useEffect, useRef, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { LanDevice, LanRole, LanSettings, LanUserView } from '#bridge/lanAdmin.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { lanErrText } from '../state/lanErrText.ts';

export interface AdminLists {
  users: LanUserView[];
  roles: LanRole[];
  devices: LanDevice[];
  settings: LanSettings;
}

/** Changes something at the server, and answers whether that was taken. */
export type AdminRun = (change: () => Promise<unknown>, done?: string) => Promise<boolean>;

/** Counts only the answer to the latest of several questions: an earlier one may be slower. */
export function useLatest() {
  const count = useRef(0);
  return async <Value>(ask: () => Promise<Value>, take: (value: Value) => void): Promise<void> => {
    const own = ++count.current;
    try {
      const value = await ask();
      if (own === count.current) take(value);
    } catch (error) {
      if (own === count.current) notifyError(lanErrText(error));
    }
  };
}

/** What an administrator looks after. Null until it has come. */
export function useAdminLists(): [AdminLists | null, AdminRun] {
  const [lists, setLists] = useState<AdminLists | null>(null);
  const latest = useLatest();
  const load = () => latest(askAll, setLists);
  const waiting = useLan((state) => state.pendingDevices);
  // biome-ignore lint/correctness/useExhaustiveDependencies: at the start, and when a device has come or was decided about
  useEffect(() => void load(), [waiting]);

  async function run(change: () => Promise<unknown>, done?: string): Promise<boolean> {
    try {
      await change();
    } catch (error) {
      notifyError(lanErrText(error));
      return false;
    }
    if (done) showToast(done);
    await load();
    return true;
  }
  return [lists, run];
}

async function askAll(): Promise<AdminLists> {
  const { admin } = api.lan;
  const [users, roles, devices, settings] = await Promise.all([
    admin.users(),
    admin.roles(),
    admin.devices(),
    admin.settings(),
  ]);
  return { users, roles, devices, settings };
}
