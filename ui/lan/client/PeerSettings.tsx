/*
 * Lets the user change how this computer takes part in finding others, and lists the names of
 * those seen. What is drawn comes from `peers` in the LAN store. A change goes to the bridge
 * first, and its answer replaces the stored view, which then flows back into the boxes and the
 * name form.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { PeerPrefs, PeerView } from '#bridge/lanPeers.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import page from '../state/page.module.css';
import { PEERS_TEXTS } from './texts.ts';

/** Whether this computer looks for others on the network, and lets itself be found. */
export function PeerSettings() {
  // Nothing is drawn until the store holds a view.
  const view = useLan((state) => state.peers);
  return view && <Settings view={view} />;
}

/** A failure leaves the stored state in sight. */
async function change(patch: Partial<Pick<PeerPrefs, 'suggest' | 'visible' | 'name'>>): Promise<void> {
  // A failed call becomes null and leaves the store alone, so a box keeps showing the stored value
  // rather than the one clicked.
  const peers = await api.lan.peerPrefs(patch).catch(() => null);
  if (peers) useLan.getState().set({ peers });
}

function Settings({ view: { prefs, peers, computerName } }: { view: PeerView }) {
  const text = useTexts(PEERS_TEXTS);
  // A peer "A" that is a server is listed as "A (server)", any other by its bare name.
  const seen = peers.map(({ name, server }) => (server ? `${name} (${text.server})` : name));
  return (
    <PageSection title={text.title}>
      <Check checked={prefs.suggest && !prefs.dismissedForever} onChange={(suggest) => void change({ suggest })}>
        {text.suggest}
      </Check>
      <Check checked={prefs.visible} onChange={(visible) => void change({ visible })}>
        {text.visible}
      </Check>
      <NameForm saved={prefs.name} computerName={computerName} />
      <p className={page.note}>{text.privacy}</p>
      {seen.length > 0 && (
        <p className={page.text}>
          {text.seen}: {seen.join(', ')}
        </p>
      )}
    </PageSection>
  );
}

function NameForm({ saved, computerName }: { saved: string; computerName: string }) {
  const text = useTexts(PEERS_TEXTS);
  const [name, setName] = useState(saved);
  const [before, setBefore] = useState(saved);
  // A new stored name replaces the typed one during rendering. `before` has to follow it, or this
  // condition would hold again at each render and never settle.
  if (saved !== before) {
    setBefore(saved);
    setName(saved);
  }
  function save(event: SubmitEvent): void {
    event.preventDefault();
    // An unchanged name sends no request.
    if (name !== saved) void change({ name });
  }
  return (
    <form className={page.row} data-fields onSubmit={save}>
      <Field label={text.name}>
        <Input
          value={name}
          maxLength={40}
          placeholder={computerName}
          onChange={(event) => setName(event.target.value)}
        />
      </Field>
      <Button type="submit" disabled={name === saved}>
        {text.save}
      </Button>
      <JobButton job={() => api.lan.peerScan().catch(() => {})}>{text.scan}</JobButton>
    </form>
  );
}
