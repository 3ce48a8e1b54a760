/*
 * Edits the roles and what each may do, one role at a time, as a grid of modules and actions. All
 * edits go into a draft of the whole list, which hides the saved list as long as it exists. Saving
 * sends that list in one piece through `run`, and cancelling drops the draft. Ticking, adding and
 * deleting thus share one path, and the saved roles from the parent are never altered here.
 */
import { useState } from 'react';
import { api } from '#bridge/api.ts';
import type { LanRole } from '#bridge/lanAdmin.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { ACTION_LABEL, ACTIONS, MODULE_LABEL, MODULES } from '#model/sync/modules.ts';
import { roleText } from '#model/sync/roleText.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Tick } from '#ui/kit/entry/Tick.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import page from '../state/page.module.css';
import { addedRole, addsInVain, toggled } from './roleEdits.ts';
import { ROLES_TEXTS } from './texts.ts';
import type { AdminRun } from './useAdminLists.ts';

/** What each role may do. Nothing reaches the server before it is saved, and nothing else that is done here drops it. */
export function RolesCard({ roles: saved, run }: { roles: LanRole[]; run: AdminRun }) {
  const text = useTexts(ROLES_TEXTS);
  const language = useLanguage();
  // `null` means that nothing has been edited, so new roles from the parent show at once. With a
  // draft they stay hidden until it is saved or cancelled.
  const [draft, setDraft] = useState<LanRole[] | null>(null);
  const [chosen, setChosen] = useState('');
  const [busy, setBusy] = useState(false);
  const roles = draft ?? saved;
  // Compared by content: a tick set and taken away again leaves a draft that counts as unchanged,
  // so there is nothing to save or cancel.
  const isChanged = draft !== null && !deepEqual(draft, saved);
  // Falls back when the chosen role is gone or none was chosen yet: first to a role that isn't an
  // administrator's, whose ticks can be edited, then to the first of all. It is `undefined` only
  // for an empty list.
  const role = roles.find(({ id }) => id === chosen) ?? roles.find(({ admin }) => !admin) ?? roles[0];

  async function add(): Promise<void> {
    const name = await askText({ ...text.add, lang: language, required: true });
    if (name === null) return;
    // `roles` is the list from when the question was asked, and it serves only to learn the new
    // id. The draft may have changed during the wait, so the updater adds the role to the current
    // one. Both calls have to give the same id, or the new role would not be the chosen one.
    const { id } = addedRole(roles, name);
    setDraft((now) => addedRole(now ?? saved, name).roles);
    setChosen(id);
  }
  async function save(): Promise<void> {
    setBusy(true);
    const isTaken = await run(() => api.lan.admin.setRoles(roles), text.saved);
    setBusy(false);
    // `draft` is the one that was sent. A tick during the request makes a new array, so `now`
    // differs and is kept; otherwise `null` brings back the saved list. After a refusal the draft
    // stays as well.
    if (isTaken) setDraft((now) => (now === draft ? null : now)); // it may have been edited meanwhile
  }
  // Deleting only shortens the draft, so it too can be cancelled. `chosen` then names a role that
  // is gone, and the fallback above picks another. Built-in roles get no such button.
  return (
    <PageSection title={text.title}>
      <p className={page.note}>{text.note}</p>
      <div className={page.row}>
        <Segmented
          size={28}
          aria-label={text.role}
          options={roles.map(({ id, name }) => ({ value: id, label: roleText(name, language) }))}
          value={role?.id ?? ''}
          onChange={setChosen}
        />
        <Button size={28} onClick={add}>
          + {text.role}
        </Button>
      </div>
      {role && (
        <FormTable
          light
          label={roleText(role.name, language)}
          rows={MODULES}
          rowKey={(module) => module}
          columns={[
            {
              key: 'module',
              label: text.module,
              width: 200,
              names: true,
              cell: (module) => MODULE_LABEL[module][language],
            },
            ...ACTIONS.map((action) => ({
              ...{ key: action, label: ACTION_LABEL[action][language], width: 100 },
              // An administrator's ticks are all set and locked, whatever `perms` holds. For other
              // roles a module missing from `perms` counts as nothing allowed. A press replaces
              // just this role in a new list and leaves the other entries as they are.
              cell: (module: (typeof MODULES)[number]) => (
                <Tick
                  aria-label={`${MODULE_LABEL[module][language]} · ${ACTION_LABEL[action][language]}`}
                  checked={role.admin === true || role.perms[module]?.includes(action) === true}
                  disabled={role.admin === true}
                  onChange={() =>
                    setDraft(roles.map((one) => (one.id === role.id ? toggled(one, module, action) : one)))
                  }
                />
              ),
            })),
          ]}
        />
      )}
      {role && addsInVain(role).length > 0 && (
        <Note tone="wait">
          {text.inVain({
            modules: addsInVain(role)
              .map((module) => MODULE_LABEL[module][language])
              .join(', '),
          })}
        </Note>
      )}
      {role?.admin && <p className={page.note}>{text.admin}</p>}
      <div className={page.row}>
        <Button kind="primary" size={28} busy={busy} disabled={!isChanged} onClick={save}>
          {text.save}
        </Button>
        {role && !role.builtin && (
          <Button kind="danger" size={28} onClick={() => setDraft(roles.filter(({ id }) => id !== role.id))}>
            {text.delete}
          </Button>
        )}
        {isChanged && (
          <Button size={28} onClick={() => setDraft(null)}>
            {text.cancel}
          </Button>
        )}
      </div>
    </PageSection>
  );
}
