// What the server's file of accounts holds. Times are ISO texts.
import type { LanDevice, LanRole, LanSettings } from '#bridge/lanAdmin.ts';
import { isRecord, recordsOf, type Stored } from '#model/read.ts';
import { readRoles } from './roles.ts';

export interface LanUser {
  id: string;
  /** In small letters, each once. */
  username: string;
  /** The name that others see. */
  name: string;
  /** The role's id. */
  role: string;
  /** The hash of the password or PIN. */
  pw: string;
  createdAt: string;
  pwChangedAt?: string;
  disabled?: true;
}

/** A session of one user on one device. */
export interface LanSession {
  /** The SHA-256 of the token, which itself is stored nowhere. */
  hash: string;
  deviceId: string;
  userId: string;
  createdAt: string;
  lastUsed: string;
  remember: boolean;
}

export interface AccountRecords {
  users: LanUser[];
  roles: LanRole[];
  devices: LanDevice[];
  sessions: LanSession[];
  settings: LanSettings;
}

export const readAccounts = ({ users, roles, devices, sessions, settings }: Stored): AccountRecords => ({
  users: recordsOf(users) as Stored[] & LanUser[],
  roles: readRoles(roles),
  devices: recordsOf(devices) as Stored[] & LanDevice[],
  sessions: recordsOf(sessions) as Stored[] & LanSession[],
  settings: { requireApproval: isRecord(settings) && settings.requireApproval === true },
});
