// Users, roles and devices of the LAN. Only an administrator at the server computer may ask for any of this.
import type { PermissionSet } from '#model/sync/modules.ts';

export interface LanRole {
  id: string;
  name: string;
  perms: PermissionSet;
  /** May manage users, roles and devices. */
  admin?: true;
  /** Can be changed, but not removed. */
  builtin?: true;
}

/** A user as an administrator sees it. Times are ISO texts. */
export interface LanUserView {
  id: string;
  username: string;
  name: string;
  /** The role's id. */
  role: string;
  disabled: boolean;
  createdAt: string;
  pwChangedAt: string | null;
}

/** An installation that has signed in. */
export interface LanDevice {
  id: string;
  name: string;
  /** ISO times. */
  firstSeen: string;
  lastSeen: string;
  approved: boolean;
  /** The address of the last sign-in, like the user; "yerel" for the server computer itself. */
  ip: string;
  /** The user name. */
  lastUser: string;
  /** An administrator has locked it out. */
  revoked?: true;
}

export interface LanSettings {
  /** New devices need an administrator's approval. */
  requireApproval: boolean;
}

export interface NewUser {
  username: string;
  name: string;
  password: string;
  /** The role's id. */
  role: string;
}

export interface UserPatch {
  name?: string;
  role?: string;
  disabled?: boolean;
}

/** Whose sessions: those of the user, and those of the device. */
export interface SessionQuery {
  userId?: string;
  deviceId?: string;
}

/** Something that was done to the records or the accounts. */
export interface AuditItem {
  /** ISO time. */
  at: string;
  type: string;
  user: string;
  deviceId: string;
  rk: string;
  detail: Record<string, unknown>;
}

export interface LanAdminRequests {
  'lan:admin:users'(): LanUserView[];
  'lan:admin:createUser'(user: NewUser): true;
  'lan:admin:updateUser'(id: string, patch: UserPatch): true;
  'lan:admin:resetPassword'(id: string, password: string): true;
  /** Answers how many have ended. */
  'lan:admin:revokeSessions'(query: SessionQuery): number;
  'lan:admin:devices'(): LanDevice[];
  'lan:admin:approveDevice'(id: string): true;
  'lan:admin:revokeDevice'(id: string): true;
  'lan:admin:roles'(): LanRole[];
  'lan:admin:setRoles'(roles: LanRole[]): LanRole[];
  'lan:admin:settings'(): LanSettings;
  'lan:admin:setSettings'(settings: Partial<LanSettings>): LanSettings;
  /** Newest first. */
  'lan:admin:audit'(filter?: { limit?: number; user?: string }): AuditItem[];
}
