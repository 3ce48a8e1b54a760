import { useEffect, useRef, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { PendingDevice } from '#bridge/lan.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { Confirm } from '#ui/kit/surfaces/Confirm.tsx';
import { quietMoment } from '#ui/page/quietMoment.ts';
import { lanOn, useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanErrText } from '../state/lanErrText.ts';
import { DEVICE_TEXTS } from './texts.ts';

/** Asks the administrator at the server computer about the devices that want in, one after the other. */
export function PendingDevices() {
  const text = useTexts(DEVICE_TEXTS);
  const isAsked = useLan(({ status }) => lanOn(status) && status.mode === 'server' && status.me?.admin === true);
  const device = useLan(({ pendingDevices }) => (isAsked ? pendingDevices[0] : undefined));
  const [shown, setShown] = useState('');
  const popup = useRef<HTMLDivElement>(null);
  const id = device?.id;
  // A key meant for a table, or the second press of a double click, must not decide about a device unread.
  useEffect(() => {
    let isOver = false;
    if (id !== undefined) void quietMoment().then(() => isOver || setShown(id));
    return () => {
      isOver = true;
      setShown('');
    };
  }, [id]);
  if (!device || device.id !== shown) return null;
  return (
    <Confirm
      key={device.id}
      open
      ref={popup}
      initialFocus={popup} // neither of the buttons, because both decide
      title={text.title}
      text={
        <>
          <b>{device.name}</b> · {text.user} <b>{device.username}</b>
          {device.ip && ` · ${device.ip}`}
        </>
      }
      ok={text.allow}
      cancel={text.deny}
      dangerCancel
      onAnswer={(agreed) => {
        if (agreed === undefined) return; // Escape decides nothing
        setShown('');
        void decide(device, agreed);
      }}
    />
  );
}

/** What fails can be done in the list of devices. */
async function decide({ id }: PendingDevice, isAllowed: boolean): Promise<void> {
  const { approveDevice, revokeDevice } = api.lan.admin;
  await (isAllowed ? approveDevice : revokeDevice)(id).catch((error) => notifyError(lanErrText(error)));
  const { pendingDevices, set } = useLan.getState();
  set({ pendingDevices: pendingDevices.filter((one) => one.id !== id) });
}
