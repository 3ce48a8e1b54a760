/*
 * Shows the users of the LAN in a table where an administrator changes a role, resets a password,
 * ends sessions or disables an account, with a form below for adding a user. The lists come in as
 * props and are not edited here. Each change is handed to `run`, which asks the server, reports a
 * failure and loads the lists again after a success, so a row shows its new state only when new
 * props arrive. The add form alone keeps state of its own: the fields typed so far and whether a
 * request is under way.
 */
import { type SubmitEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import { MIN_PIN } from '#bridge/lan.ts';
import type { LanRole, LanUserView, NewUser } from '#bridge/lanAdmin.ts';
import { fold } from '#model/search.ts';
import { roleText } from '#model/sync/roleText.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { PageSection } from '#ui/kit/surfaces/PageSection.tsx';
import { currentLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import { USERS_TEXTS } from './texts.ts';
import type { AdminRun } from './useAdminLists.ts';

interface UsersCardProps {
  users: LanUserView[];
  roles: LanRole[];
  run: AdminRun;
}

/**
 * Read once, when the module is loaded, so `api.lan` must be there by then.
 */
const { admin } = api.lan;
const long = (text: string) => <span className={page.long}>{text}</span>;
/**
 * The id is what goes back to the server; the name is turned into words for the label only.
 */
const optionsOf = (roles: LanRole[]) =>
  roles.map(({ id, name }) => ({ value: id, label: roleText(name, currentLanguage()) }));

export function UsersCard({ users, roles, run }: UsersCardProps) {
  const text = useTexts(USERS_TEXTS);

  // Asks for the new password first and calls the server only with an answer. On null nothing is
  // sent and no message appears.
  async function resetPassword({ id, username }: LanUserView): Promise<void> {
    const password = await askText({
      title: text.reset.title,
      label: text.reset.label({ username }),
      lang: currentLanguage(),
      password: true,
      required: true,
      // Null lets the typed text pass. The message is put together in Turkish and handed to
      // lanText, unlike the other words of this dialog, which come from USERS_TEXTS.
      validate: (typed) => (typed.length < MIN_PIN ? lanText(`Parola/PIN en az ${MIN_PIN} karakter olmalı.`) : null),
    });
    if (password !== null) await run(() => admin.resetPassword(id, password), text.reset.done);
  }
  return (
    <PageSection title={text.title}>
      <FormTable
        light
        label={text.title}
        maxHeight={360}
        rows={users}
        rowKey={({ id }) => id}
        columns={[
          { key: 'username', label: text.username, width: 150, names: true, cell: ({ username }) => long(username) },
          { key: 'name', label: text.name, width: 130, cell: ({ name }) => long(name) },
          {
            ...{ key: 'role', label: text.role, width: 130 },
            // The value shown is the role in the list, so the select keeps the old role until
            // `run` has loaded the lists again, and simply stays there if the server refuses.
            // Picking the role the user already has sends nothing.
            cell: ({ id, username, role }) => (
              <Select
                bare
                aria-label={`${text.role}, ${username}`}
                options={optionsOf(roles)}
                value={role}
                onChange={(next) => next !== role && void run(() => admin.updateUser(id, { role: next }))}
              />
            ),
          },
          {
            ...{ key: 'state', label: text.state, width: 110 },
            cell: ({ disabled }) => (
              <Chip tone={disabled ? 'wait' : 'ok'}>{disabled ? text.disabled : text.active}</Chip>
            ),
          },
          {
            ...{ key: 'acts', label: '', width: 420 },
            // The first two buttons pass a closing message because nothing in the row changes by
            // them. Enabling or disabling needs none, as the state column changes with the next
            // lists; it sends the opposite of what was last loaded.
            cell: (user) => (
              <span className={page.acts}>
                <Button size={24} onClick={() => resetPassword(user)}>
                  {text.reset.button}
                </Button>
                <Button size={24} onClick={() => run(() => admin.revokeSessions({ userId: user.id }), text.ended)}>
                  {text.end}
                </Button>
                <Button size={24} onClick={() => run(() => admin.updateUser(user.id, { disabled: !user.disabled }))}>
                  {user.disabled ? text.enable : text.disable}
                </Button>
              </span>
            ),
          },
        ]}
      />
      <AddUser roles={roles} run={run} />
    </PageSection>
  );
}

/**
 * This very object is the form's first state, so it must not be changed in place; each edit below
 * makes a copy.
 */
const EMPTY: NewUser = { username: '', name: '', password: '', role: 'saha' };

function AddUser({ roles, run }: Omit<UsersCardProps, 'users'>) {
  const text = useTexts(USERS_TEXTS);
  const [user, setUser] = useState(EMPTY);
  const [busy, setBusy] = useState(false);
  const { username, name, password, role } = user;
  // The full name may stay empty. The same condition disables the button and stops `add`.
  const isReady = username !== '' && password.length >= MIN_PIN;

  async function add(event: SubmitEvent): Promise<void> {
    event.preventDefault();
    // Checked again here because a form can be submitted by other means than its button, and a
    // second submit during the first would ask for the same user twice.
    if (!isReady || busy) return;
    setBusy(true);
    const roleName = roleText(roles.find(({ id }) => id === role)?.name ?? role, currentLanguage());
    // `run` answers false on a failure instead of throwing, so `busy` is taken back either way. On
    // success it answers after the lists have been loaded again, and the button stays busy until
    // then.
    const isTaken = await run(() => admin.createUser(user), text.added({ username, role: roleName }));
    setBusy(false);
    // Each keystroke makes a new object, so `now === user` holds only if nothing was typed since
    // the submit. The chosen role is kept for adding several users of one kind, and after a
    // failure all fields stay for another try.
    if (isTaken) setUser((now) => (now === user ? { ...EMPTY, role } : now)); // the next one may be typed already
  }
  // The hint at the end shows for 1 to 5 characters and only advises; whether the user can be
  // added depends on `isReady`.
  return (
    <form className={page.form} onSubmit={add}>
      <div className={page.row} data-fields>
        <Field label={text.username}>
          <Input
            value={username}
            autoComplete="off"
            onChange={(event) => setUser({ ...user, username: fold(event.target.value) })}
          />
        </Field>
        <Field label={text.fullName}>
          <Input value={name} autoComplete="off" onChange={(event) => setUser({ ...user, name: event.target.value })} />
        </Field>
        <Field label={text.password}>
          <Input
            type="password"
            value={password}
            autoComplete="new-password"
            onChange={(event) => setUser({ ...user, password: event.target.value })}
          />
        </Field>
        <Field label={text.role}>
          <Select options={optionsOf(roles)} value={role} onChange={(next) => setUser({ ...user, role: next })} />
        </Field>
        <Button type="submit" busy={busy} disabled={!isReady}>
          {text.add}
        </Button>
      </div>
      <p className={page.weak}>{password !== '' && password.length < 6 && text.weak}</p>
    </form>
  );
}
