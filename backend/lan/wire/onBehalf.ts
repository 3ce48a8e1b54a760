// An administrator sends what waits of somebody who does not sign in any more.
import { MODULES } from '#model/sync/modules.ts';
import type { Accounts } from '../accounts/Accounts.ts';
import { can } from '../accounts/roles.ts';
import type { OpContext } from '../engine/Engine.ts';
import type { Behalf } from '../protocol/ops.ts';

/**
 * Everybody reads both names. The administrator's role counts, but for approvals: those are the author's own signature, so
 * they need the author's own right.
 */
export function onBehalf(auth: Accounts, { actor, role }: OpContext, { by, name }: Behalf): OpContext {
  const author = auth.users.find(({ id, username }) => username === by || id === by); // older versions have noted the id
  const own = author && auth.roleOf(author.role);
  const perms = Object.fromEntries(
    MODULES.map((module) => [
      module,
      role.perms[module]?.filter((action) => action !== 'approve' || can(own, module, 'approve')) ?? [],
    ]),
  );
  const user = `${actor.user} (${author?.name || name || by} adına)`;
  return { actor: { ...actor, user }, role: { ...role, perms } };
}
