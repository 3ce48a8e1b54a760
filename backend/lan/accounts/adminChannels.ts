// What an administrator at the server computer asks for. Who that is, is looked up anew for every request.
import type { SessionUser } from '#bridge/lan.ts';
import type { AuditItem, LanAdminRequests, LanUserView } from '#bridge/lanAdmin.ts';
import type { Handlers } from '#bridge/requests.ts';
import { str } from '../protocol/str.ts';
import type { Auth } from './Auth.ts';
import type { LanUser } from './accountRecords.ts';

/**
 * The same text for who has not signed in and for who is no administrator, so the answer does not
 * tell which it was.
 */
export const NOT_ADMIN = 'Bu işlem için yönetici olarak giriş yapın.';

/**
 * Taken when the limit is missing, zero or not a number.
 */
const AUDIT_ITEMS = 300;
const MOST_AUDIT_ITEMS = 1000;

/** The server that runs on this computer. */
export interface LocalServer {
  readonly auth: Auth;
  auditLog(limit: number, filter: { user?: string }): Promise<AuditItem[]>;
}

/**
 * Made anew for each request once both checks have passed, so the work below can rely on `by`
 * being an administrator.
 */
interface Admin {
  server: LocalServer;
  auth: Auth;
  /** The user name, for the audit log. */
  by: string;
}

/**
 * `localServer` answers null on every other computer. `me` tells who has signed in here, as the server sees it now; it
 * fails when nobody has.
 */
export function adminHandlers(
  localServer: () => LocalServer | null | Promise<LocalServer | null>,
  me: () => Promise<SessionUser>,
): Handlers<LanAdminRequests> {
  // Wraps the work of one channel. The function it returns takes the channel's own arguments, and
  // the work gets the Admin before them.
  const asAdmin =
    <Args extends unknown[], const Answer>(work: (admin: Admin, ...args: Args) => Answer | Promise<Answer>) =>
    async (...args: Args): Promise<Answer> => {
      // The computer is checked first: elsewhere the request ends here, and `me` is not even
      // asked.
      const server = await localServer();
      if (!server) throw new Error('Yalnız sunucu bilgisayarında.');
      const user = await me().catch(() => null); // not signed in, or not any more
      if (!user?.admin) throw new Error(NOT_ADMIN);
      // The name comes from the session that was looked up, not from anything in the request.
      return work({ server, auth: server.auth, by: user.username }, ...args);
    };
  return {
    'lan:admin:users': asAdmin(({ auth }) => auth.users.map(viewOf)),
    'lan:admin:createUser': asAdmin(async ({ auth, by }, { username, name, password, role }) => {
      const user = { username: str(username, 32), name: str(name, 80), role: str(role, 32) };
      await auth.createUser({ ...user, password: str(password, 256) }, by);
      return true;
    }),
    'lan:admin:updateUser': asAdmin(async ({ auth, by }, id, { name, role, disabled }) => {
      // Only these three members get through, and those not sent stay out of the patch altogether:
      // { disabled: true } gives just that, with no name or role set to undefined. A `disabled`
      // that is not a boolean is passed over.
      const patch = {
        ...(name !== undefined && { name: str(name, 80) }),
        ...(role !== undefined && { role: str(role, 32) }),
        ...(typeof disabled === 'boolean' && { disabled }),
      };
      await auth.updateUser(str(id, 64), patch, by);
      return true;
    }),
    'lan:admin:resetPassword': asAdmin(async ({ auth, by }, id, password) => {
      await auth.resetPassword(str(id, 64), str(password, 256), by);
      return true;
    }),
    'lan:admin:revokeSessions': asAdmin(async ({ auth, by }, { userId, deviceId }) => {
      const query = { ...(userId && { userId: str(userId, 64) }), ...(deviceId && { deviceId: str(deviceId, 80) }) };
      const count = auth.revokeSessions(query, by);
      // Ending the sessions gives the count at once, so the save is a step of its own. The count
      // is answered only after it, and a failing save fails the request.
      await auth.save();
      return count;
    }),
    'lan:admin:devices': asAdmin(({ auth }) => structuredClone([...auth.devices])),
    'lan:admin:approveDevice': asAdmin(async ({ auth, by }, id) => {
      await auth.approveDevice(str(id, 80), by);
      return true;
    }),
    'lan:admin:revokeDevice': asAdmin(async ({ auth, by }, id) => {
      await auth.revokeDevice(str(id, 80), by);
      return true;
    }),
    'lan:admin:roles': asAdmin(({ auth }) => [...auth.roles]),
    'lan:admin:setRoles': asAdmin(async ({ auth, by }, roles) => {
      await auth.setRoles(Array.isArray(roles) ? roles : [], by);
      // Read again after the change: the page gets the roles as Auth now holds them, not the list
      // it sent.
      return [...auth.roles];
    }),
    'lan:admin:settings': asAdmin(({ auth }) => auth.settings),
    'lan:admin:setSettings': asAdmin(async ({ auth, by }, { requireApproval }) => {
      await auth.setSettings(typeof requireApproval === 'boolean' ? { requireApproval } : {}, by);
      return auth.settings;
    }),
    'lan:admin:audit': asAdmin(({ server }, { limit, user } = {}) => {
      // Whole and from 1 to 1000: 5000 gives 1000, -3 gives 1 and 2.9 gives 2. Zero and 0.5 both
      // truncate to 0, which counts as no limit and gives 300.
      const most = Math.min(MOST_AUDIT_ITEMS, Math.max(1, Math.trunc(Number(limit)) || AUDIT_ITEMS));
      return server.auditLog(most, user ? { user: str(user, 64) } : {});
    }),
  };
}

/** Never with the hash of the password. */
const viewOf = ({ id, username, name, role, disabled, createdAt, pwChangedAt }: LanUser): LanUserView => ({
  ...{ id, username, name, role, createdAt },
  disabled: disabled === true,
  pwChangedAt: pwChangedAt ?? null,
});
