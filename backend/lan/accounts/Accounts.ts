// The users, roles and devices of the LAN, and what an administrator does with them. Failures are sentences for that person.
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import { LAN_ACCOUNTS } from '#backend/data/rootNames.ts';
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { MIN_PIN } from '#bridge/lan.ts';
import type { LanDevice, LanRole, LanSettings, NewUser, SessionQuery, UserPatch } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import type { Revoked } from '../protocol/SyncTransport.ts';
import { type AccountRecords, type LanUser, readAccounts } from './accountRecords.ts';
import { LoginLimits } from './LoginLimits.ts';
import { hashPassword, verifyPassword } from './passwords.ts';
import { settledRoles } from './roles.ts';

const USERNAME_RE = /^[a-z0-9._-]{2,32}$/;
const SAVE_DELAY = 3000; // ms

/** Notes what concerns security. Passwords and tokens never belong into the detail. */
export type Audit = (type: string, detail: object) => void;

/** The copy of the file of accounts that was made on that day. */
export interface DayCopy {
  day: string;
  values: Stored;
}

export const usernameOf = (typed: string): string => typed.trim().toLowerCase();

export class Accounts {
  readonly file: string;
  /** The sessions of the device, or of the user, have ended. */
  onRevoke: (query: SessionQuery, why: Revoked) => void = () => {};
  /** Somebody may do more or less than before. */
  onRights: () => void = () => {};
  protected readonly audit: Audit;
  protected readonly now: () => number;
  protected readonly limits: LoginLimits;
  protected records: AccountRecords = readAccounts({});
  /** Rises with whatever changes here: what was known of a session may not hold any more. */
  changes = 0;
  #saving: NodeJS.Timeout | undefined;

  constructor(folder: string, audit: Audit, now: () => number = Date.now) {
    this.file = path.join(folder, LAN_ACCOUNTS);
    this.audit = audit;
    this.now = now;
    this.limits = new LoginLimits(now);
  }

  /**
   * Fails for a file that is there but can't be read: without it nobody could sign in, and the next save would replace it.
   * A damaged one is replaced by its last copy. One that is missing counts as empty: an owner who knows no password any more
   * removes it and begins anew.
   */
  async load(lastCopy = async (): Promise<DayCopy | undefined> => undefined): Promise<void> {
    const { values, damaged } = await readSettings(this.file);
    this.records = readAccounts(values);
    if (!damaged) return;
    console.error(`[lan] ${LAN_ACCOUNTS} bozuk; saklandı:`, damaged.copy);
    const copy = await lastCopy();
    // Whoever was locked out since the copy was made has no session all the same.
    if (copy) this.records = { ...readAccounts(copy.values), sessions: [] };
    await this.save();
    const note = copy ? `${copy.day} kopyasından geri alındı; o günden sonraki değişiklikler yok` : 'Kopyası yok';
    this.audit('accounts.damaged', { note });
  }

  save(): Promise<void> {
    this.changes++;
    clearTimeout(this.#saving);
    this.#saving = undefined;
    return writeSettings(this.file, this.records, 1);
  }

  saveSoon(): void {
    this.changes++;
    this.#saving ??= setTimeout(() => {
      this.save().catch(() => {}); // only when a session was last used
    }, SAVE_DELAY);
  }

  async flush(): Promise<void> {
    if (this.#saving) await this.save();
  }

  get users(): readonly LanUser[] {
    return this.records.users;
  }

  get roles(): readonly LanRole[] {
    return this.records.roles;
  }

  get devices(): readonly LanDevice[] {
    return this.records.devices;
  }

  get settings(): LanSettings {
    return this.records.settings;
  }

  roleOf(id: string): LanRole | undefined {
    return this.records.roles.find((role) => role.id === id);
  }

  hasAdmin(): boolean {
    return this.records.users.some((user) => this.#isAdmin(user));
  }

  async createUser({ username: typed, name, password, role }: NewUser, by: string): Promise<LanUser> {
    const username = usernameOf(typed);
    const check = () => {
      checkUsername(username);
      if (this.records.users.some((user) => user.username === username)) throw new Error('Bu kullanıcı adı zaten var.');
      checkPassword(password);
      this.#checkRole(role);
    };
    check();
    const pw = await hashPassword(password);
    check(); // the same form may have been sent twice
    const user = { id: randomUUID(), username, name: shownName(name, username), role, pw, createdAt: this.time() };
    this.records.users.push(user);
    await this.save();
    this.audit('user.create', { by, username, role });
    return user;
  }

  async updateUser(id: string, { name, role, disabled }: UserPatch, by: string): Promise<void> {
    const user = this.#userOf(id);
    if (role !== undefined) this.#checkRole(role);
    const { disabled: wasDisabled, ...kept } = user;
    const next: LanUser = {
      ...kept,
      name: name === undefined ? user.name : shownName(name, user.username),
      role: role ?? user.role,
      ...((disabled ?? wasDisabled) && { disabled: true }),
    };
    const others = this.records.users.filter((one) => one !== user);
    if (this.#isAdmin(user) && !this.#isAdmin(next) && !others.some((one) => this.#isAdmin(one))) {
      throw new Error('En az bir etkin yönetici kalmalı.');
    }
    this.#replace(user, next);
    if (next.disabled) this.revokeSessions({ userId: id }, by, 'revoked');
    await this.save();
    this.onRights();
    const stateOf = (one: LanUser) => ({ role: one.role, disabled: one.disabled === true });
    this.audit('user.update', { by, username: user.username, before: stateOf(user), after: stateOf(next) });
  }

  /** Ends the user's sessions, too. */
  async resetPassword(id: string, password: string, by: string): Promise<void> {
    this.#userOf(id);
    checkPassword(password);
    const pw = await hashPassword(password);
    const user = this.#userOf(id);
    this.#replace(user, { ...user, pw, pwChangedAt: this.time() });
    this.limits.clearAll(user.username);
    this.revokeSessions({ userId: id }, by, 'password');
    await this.save();
    this.audit('user.resetPassword', { by, username: user.username });
  }

  /** Changes a user's own password. The user's sessions go on. */
  async changePassword(id: string, current: string, next: string): Promise<void> {
    // Somebody at a computer that was left open would find out a PIN in a night.
    const changing = `PAROLA ${id}`;
    const known = this.records.users.find((user) => user.id === id)?.pw ?? '';
    const isRight = this.limits.mayTry(changing)
      ? await this.limits.check(changing, false, () => verifyPassword(current, known))
      : undefined;
    if (isRight === undefined) throw new Error('Çok fazla parola denemesi. Biraz bekleyip yeniden deneyin.');
    if (!isRight) throw new Error('Mevcut parola yanlış.');
    this.limits.clear(changing);
    checkPassword(next);
    const pw = await hashPassword(next);
    const user = this.#userOf(id);
    if (user.pw !== known) throw new Error('Mevcut parola yanlış.'); // an administrator has just reset it
    this.#replace(user, { ...user, pw, pwChangedAt: this.time() });
    await this.save();
    this.audit('user.changePassword', { username: user.username });
  }

  async setRoles(wanted: readonly unknown[], by: string): Promise<void> {
    const roles = settledRoles(wanted);
    const orphan = this.records.users.find((user) => !roles.some(({ id }) => id === user.role));
    if (orphan) throw new Error(`“${orphan.username}” kullanıcısının rolü silinemez.`);
    this.records.roles = roles;
    await this.save();
    this.onRights();
    this.audit('roles.update', { by, roles: roles.map(({ id, perms }) => ({ id, perms })) });
  }

  async setSettings(settings: Partial<LanSettings>, by: string): Promise<void> {
    const { requireApproval } = settings;
    if (typeof requireApproval === 'boolean') this.records.settings = { requireApproval };
    await this.save();
    this.audit('settings.update', { by, ...settings });
  }

  async approveDevice(id: string, by: string): Promise<void> {
    const device = this.#deviceOf(id);
    device.approved = true;
    delete device.revoked;
    await this.save();
    this.audit('device.approve', { by, deviceId: id, name: device.name });
  }

  async revokeDevice(id: string, by: string): Promise<void> {
    const device = this.#deviceOf(id);
    device.revoked = true;
    device.approved = false;
    this.revokeSessions({ deviceId: id }, by, 'revoked');
    await this.save();
    this.audit('device.revoke', { by, deviceId: id, name: device.name });
  }

  /** Answers how many have ended. Where that only follows from something else, the caller saves and notes that. */
  revokeSessions(query: SessionQuery, by: string, why: Revoked = 'sessions'): number {
    const { userId, deviceId } = query;
    const kept = this.records.sessions.filter(
      (session) =>
        (userId === undefined || session.userId !== userId) &&
        (deviceId === undefined || session.deviceId !== deviceId),
    );
    const count = this.records.sessions.length - kept.length;
    this.records.sessions = kept;
    this.onRevoke(query, why);
    if (why === 'sessions') {
      this.audit('sessions.revoke', { by, ...query, count });
      this.saveSoon();
    }
    return count;
  }

  protected time(): string {
    return new Date(this.now()).toISOString();
  }

  #isAdmin(user: LanUser): boolean {
    return !user.disabled && this.roleOf(user.role)?.admin === true;
  }

  #checkRole(id: string): void {
    if (!this.roleOf(id)) throw new Error('Rol bulunamadı.');
  }

  #userOf(id: string): LanUser {
    const user = this.records.users.find((one) => one.id === id);
    if (!user) throw new Error('Kullanıcı bulunamadı.');
    return user;
  }

  #deviceOf(id: string): LanDevice {
    const device = this.records.devices.find((one) => one.id === id);
    if (!device) throw new Error('Cihaz bulunamadı.');
    return device;
  }

  #replace(user: LanUser, next: LanUser): void {
    this.records.users = this.records.users.map((one) => (one === user ? next : one));
  }
}

const shownName = (name: string, username: string): string => name.trim().slice(0, 80) || username;

/** Both checks are also for a form whose server does not run yet. */
export function checkUsername(typed: string): void {
  if (USERNAME_RE.test(usernameOf(typed))) return;
  throw new Error('Kullanıcı adı 2–32 karakter olmalı (harf, rakam, . _ -).');
}

export function checkPassword(password: string): void {
  if (password.length < MIN_PIN) throw new Error(`Parola/PIN en az ${MIN_PIN} karakter olmalı.`);
}
