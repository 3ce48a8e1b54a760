/*
 * Shows the cards for users, roles and devices as soon as their lists are there, and the audit log
 * whether they are or not. The three cards send their changes through one shared `run`.
 */
import { AuditCard } from './AuditCard.tsx';
import { DevicesCard } from './DevicesCard.tsx';
import { RolesCard } from './RolesCard.tsx';
import { UsersCard } from './UsersCard.tsx';
import { useAdminLists } from './useAdminLists.ts';

/** Who may do what. Only for an administrator at the server computer. */
export function AdminPanels() {
  const [lists, run] = useAdminLists();
  return (
    <>
      {lists && (
        <>
          <UsersCard users={lists.users} roles={lists.roles} run={run} />
          <RolesCard roles={lists.roles} run={run} />
          <DevicesCard devices={lists.devices} settings={lists.settings} run={run} />
        </>
      )}
      <AuditCard />
    </>
  );
}
