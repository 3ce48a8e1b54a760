/*
 * Lists the devices with their state and lets an administrator approve or revoke them, or demand
 * approval in general. The card keeps no state of its own: devices and settings come in as props,
 * and each change goes out through `run`. What is shown therefore changes only when the parent
 * passes new lists. Revoking asks for consent first, while approving and the setting take effect
 * at once.
 */
import { api } from '#bridge/api.ts';
import type { LanDevice, LanSettings } from '#bridge/lanAdmin.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import { DEVICES_TEXTS } from './texts.ts';
import type { AdminRun } from './useAdminLists.ts';

interface DevicesCardProps {
  devices: LanDevice[];
  settings: LanSettings;
  run: AdminRun;
}

/**
 * Taken once, when the module loads: `api.lan` has to exist by then, and an `admin` object put in
 * its place later would not be seen here.
 */
const { admin } = api.lan;

/** The installations that have signed in, or tried to. */
export function DevicesCard({ devices, settings, run }: DevicesCardProps) {
  const text = useTexts(DEVICES_TEXTS);
  const language = useLanguage();

  // The whole device comes in because the question needs its name and the call its id. Without
  // consent nothing is sent.
  async function revoke({ id, name }: LanDevice): Promise<void> {
    const agreed = await confirm({
      title: text.ask.title({ name }),
      text: text.ask.text,
      ok: text.revoke,
      danger: true,
    });
    if (agreed) await run(() => admin.revokeDevice(id));
  }
  // The order matters, as both flags can be set: a device that was approved and later revoked has
  // to read as revoked. Only one with neither flag is pending.
  function stateOf({ revoked, approved }: LanDevice) {
    if (revoked) return <Chip tone="bad">{text.revoked}</Chip>;
    return approved ? <Chip tone="ok">{text.approved}</Chip> : <Chip tone="wait">{text.pending}</Chip>;
  }
  // The check box shows `settings`, not the press itself, so it stays as it was until new settings
  // arrive. Only the one field that changes is sent.
  return (
    <PageSection title={text.title}>
      <Check
        checked={settings.requireApproval}
        onChange={(requireApproval) => void run(() => admin.setSettings({ requireApproval }))}
      >
        {text.strict}
      </Check>
      {devices.length === 0 ? (
        <p className={page.note}>{text.none}</p>
      ) : (
        <FormTable
          light
          label={text.title}
          maxHeight={360}
          rows={devices}
          rowKey={({ id }) => id}
          columns={[
            {
              key: 'name',
              label: text.device,
              width: 180,
              names: true,
              cell: ({ name }) => <span className={page.long}>{name}</span>,
            },
            { key: 'user', label: text.lastUser, width: 120, cell: ({ lastUser }) => lastUser || '—' },
            { key: 'seen', label: text.lastSeen, width: 160, cell: ({ lastSeen }) => moment(lastSeen, language) },
            { key: 'ip', label: text.ip, width: 120, cell: ({ ip }) => lanText(ip) || '—' },
            { key: 'state', label: text.state, width: 120, cell: stateOf },
            {
              ...{ key: 'acts', label: '', width: 200 },
              // The two buttons depend on separate flags. A pending device gets both, so it can be
              // turned away without being approved first; an approved one gets only the second;
              // one that is approved and revoked gets none. Ids that begin with `local-` are never
              // offered the second.
              cell: (device) => (
                <span className={page.acts}>
                  {!device.approved && (
                    <Button size={24} onClick={() => run(() => admin.approveDevice(device.id))}>
                      {text.approve}
                    </Button>
                  )}
                  {/* The server computer can't lock itself out. */}
                  {!device.revoked && !device.id.startsWith('local-') && (
                    <Button kind="danger" size={24} onClick={() => revoke(device)}>
                      {text.revoke}
                    </Button>
                  )}
                </span>
              ),
            },
          ]}
        />
      )}
    </PageSection>
  );
}
