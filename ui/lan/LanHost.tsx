/*
 * Puts the LAN banner and its dialogs above the pages, and holds the connection between page and
 * bridge for as long as the host is mounted. Each dialog's code comes through a dynamic import.
 * Those made with `onDemand` also get a selector that reads from the LAN store whether they are
 * wanted, so the host passes them no props.
 */
import { useEffect } from 'react';
import { hasBridge } from '#bridge/channels.ts';
import { loadedLater, onDemand } from '#ui/page/onDemand.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { LanBanner } from './bar/LanBanner.tsx';
import { installLanBridge } from './lanBridge.ts';

const ConflictDialog = onDemand(
  useLan,
  ({ conflictOpen }) => conflictOpen,
  async () => (await import('./conflicts/ConflictDialog.tsx')).ConflictDialog,
);
const LoginDialog = onDemand(
  useLan,
  ({ loginOpen }) => loginOpen,
  async () => (await import('./login/LoginDialog.tsx')).LoginDialog,
);
const PendingDevices = onDemand(
  useLan,
  ({ pendingDevices }) => pendingDevices.length > 0,
  async () => (await import('./login/PendingDevices.tsx')).PendingDevices,
);
const PeerSuggest = loadedLater(async () => (await import('./invite/PeerSuggest.tsx')).PeerSuggest);
const HowToDialog = onDemand(
  useLan,
  ({ howtoOpen }) => howtoOpen,
  async () => (await import('./invite/HowToDialog.tsx')).HowToDialog,
);
const FirewallOffer = onDemand(
  useLan,
  ({ firewallOffer }) => firewallOffer !== null,
  async () => (await import('./invite/FirewallOffer.tsx')).FirewallOffer,
);

/** All that the LAN has to say above every page. */
export function LanHost() {
  // Hooks have to run before the early return below. The empty list ties one installation to one
  // mount, and what `install` returns is the cleanup.
  useEffect(install, []);
  if (!hasBridge()) return null;
  return (
    <>
      <LanBanner />
      <ConflictDialog />
      <LoginDialog />
      <PendingDevices />
      <PeerSuggest />
      <HowToDialog />
      <FirewallOffer />
    </>
  );
}

/**
 * An error that escapes an effect would make React take the tree down, so it ends here. With
 * `undefined` there is simply no cleanup.
 */
function install(): (() => void) | undefined {
  try {
    return installLanBridge();
  } catch (error) {
    console.error('[lan] köprü', error); // the page works without it
    return undefined;
  }
}
