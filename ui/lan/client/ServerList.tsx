/*
 * Leads from a list of discovered servers, or a typed address, to a stored trust in two steps.
 * Connecting probes the address and keeps the answer in `probe`, which opens the TrustBox;
 * agreeing there sends the probed fingerprint to the bridge and tells the parent. Both steps go
 * through the same `run`, so they share one busy flag and one error. Choosing another server or
 * connecting again drops the earlier probe, so that the box does not go on showing a fingerprint
 * from a previous choice.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { DiscoveredServer, ProbeResult } from '#bridge/lanPeers.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import page from '../state/page.module.css';
import { StatusLight } from '../state/StatusLight.tsx';
import { useWork } from '../state/useWork.ts';
import { type Address, readAddress } from './address.ts';
import styles from './ServerList.module.css';
import { TrustBox } from './TrustBox.tsx';
import { SERVERS_TEXTS } from './texts.ts';
import { useServerList } from './useServerList.ts';

interface ServerListProps {
  /** Without it there is nothing to go back to. */
  onCancel: (() => void) | undefined;
  /** The computer is bound to another server now. */
  onTrusted(): void;
}

/** Finds the server, and binds this computer to it once the user has compared its fingerprint. */
export function ServerList({ onCancel, onTrusted }: ServerListProps) {
  const text = useTexts(SERVERS_TEXTS);
  const { busy, error, run, setError } = useWork();
  const [chosen, setChosen] = useState<Address | null>(null);
  const [isManual, setManual] = useState(false);
  const [typed, setTyped] = useState('');
  const [probe, setProbe] = useState<(Address & { server: ProbeResult }) | null>(null);
  // A scan may choose a server by itself: the one with the wanted id, or the sole one found. It
  // only marks the row; the user still has to connect.
  const { found, scan } = useServerList(setChosen);

  function choose({ host, port }: DiscoveredServer): void {
    setManual(false);
    setChosen({ host, port });
    // The open probe belongs to the server chosen before.
    setProbe(null);
  }
  function connect(event: SubmitEvent): void {
    event.preventDefault();
    const address = isManual ? readAddress(typed) : chosen;
    if (isManual && !address) setError(text.badAddress);
    if (!address) return;
    const { host, port } = address;
    // Cleared before the call, so the old box cannot be agreed to while another address is being
    // probed.
    setProbe(null);
    void run(async () => {
      const server = await api.lan.probe(host, port);
      // Who repeats another server's announcement has a certificate of his own.
      const announced = found?.find((one) => one.host === host && one.port === port)?.fp || server.short;
      // An announced "AB12" against a probed "CD34" turns `known` into 'changed', whatever the
      // probe said, and the TrustBox warns. For an address that was not discovered, or announced
      // no fingerprint, the probe's own `short` stands on both sides, so its answer passes
      // unaltered.
      setProbe({ host, port, server: announced === server.short ? server : { ...server, known: 'changed' } });
      // A typed address becomes the choice as well, so its row, if there is one, is marked once
      // manual entry is closed.
      setChosen({ host, port });
    });
  }
  const trust = ({ host, port, server }: Address & { server: ProbeResult }) =>
    run(async () => {
      // The full fingerprint of the probe is sent, not the short form on the screen. If the call
      // rejects, the two steps below are skipped: the setup target stays and the parent is not
      // told.
      await api.lan.trust(host, port, server.fingerprint);
      useLan.getState().set({ setupTarget: null });
      onTrusted();
    });
  // Host and port must both match, as one host may offer servers on several ports. No row is
  // marked during manual entry.
  const isChosen = ({ host, port }: Address) => !isManual && chosen?.host === host && chosen.port === port;
  return (
    <PageSection title={text.title}>
      {found === null && <p className={page.note}>{text.scanning}</p>}
      {found?.length === 0 && <p className={page.text}>{text.none}</p>}
      {found?.map((server) => (
        <button
          key={`${server.serverId} ${server.host}:${server.port}`}
          type="button"
          aria-pressed={isChosen(server)}
          className={styles.server}
          onClick={() => choose(server)}
        >
          <StatusLight color="green" />
          <b>{server.name}</b>
          <span>
            {server.host}:{server.port} · Trivane {server.app} · {text.fingerprint}{' '}
            <span className={page.code}>{server.fp}</span>
          </span>
        </button>
      ))}
      <form className={page.row} onSubmit={connect}>
        <Button disabled={found === null} onClick={scan}>
          {text.rescan}
        </Button>
        <Button pressed={isManual} onClick={() => setManual(!isManual)}>
          {text.manual}
        </Button>
        {isManual && (
          <Input
            autoFocus
            aria-label={text.address}
            placeholder="192.168.1.20:47615"
            value={typed}
            className={styles.address}
            onChange={(event) => setTyped(event.target.value)}
          />
        )}
        {onCancel && <Button onClick={onCancel}>{text.cancel}</Button>}
        <Button
          kind={probe ? 'default' : 'primary'}
          type="submit"
          busy={busy && !probe}
          disabled={busy || (isManual ? typed === '' : !chosen)}
        >
          {text.connect}
        </Button>
      </form>
      {error && (
        <Note ref={comeIntoSight} tone="bad" role="alert">
          {error}
        </Note>
      )}
      {probe && (
        <TrustBox server={probe.server} busy={busy} onTrust={() => trust(probe)} onCancel={() => setProbe(null)} />
      )}
    </PageSection>
  );
}
