// Who may work with the server's records: sign-ins, and the sessions that they begin.
import { randomBytes, randomUUID } from 'node:crypto';
import { sha256Hex } from '#backend/files/digest.ts';
import type { SessionUser } from '#bridge/lan.ts';
import type { LanDevice, LanRole } from '#bridge/lanAdmin.ts';
import { isLocalDevice, publicDeviceId } from '../protocol/deviceId.ts';
import type { LoginRequest, LoginResult } from '../protocol/SyncTransport.ts';
import { Accounts, usernameOf } from './Accounts.ts';
import type { LanSession, LanUser } from './accountRecords.ts';
import { atServer, onOwnDevice } from './LoginLimits.ts';
import { hashPassword, verifyPassword } from './passwords.ts';

/** Since the last use, in ms: a session lives longer when the user wants to stay signed in. */
const IDLE_MS = 12 * 3_600_000;
const REMEMBER_MS = 90 * 86_400_000;
/** How exactly the last use is noted, in ms. */
const TOUCH_MS = 60_000;

const DEVICE_SECRET = /^[\w:-]{8,80}$/;
const TOO_MANY = { error: 'Çok fazla giriş denemesi. Biraz bekleyip yeniden deneyin.', retryAfterMs: 60_000 };

export interface LoginAttempt extends LoginRequest {
  /** The secret by which the device proves itself. */
  deviceSecret: string;
  /** Where it comes from. */
  ip?: string;
  /** From the server computer itself. */
  local?: boolean;
}

type KnownAttempt = Omit<LoginAttempt, 'deviceSecret'> & { deviceId: string };

/** Who asks, when the session holds. */
export interface AuthContext {
  user: LanUser;
  role: LanRole;
  device: LanDevice;
  me: SessionUser;
}

export class Auth extends Accounts {
  /** A sign-in waits for an administrator to approve its device. */
  onPending: (device: LanDevice, username: string) => void = () => {};
  /** The hash of no password. An unknown user name takes as long as a known one. */
  readonly #nobody = hashPassword(randomUUID());

  async login({ deviceSecret, ...request }: LoginAttempt): Promise<LoginResult> {
    const { password, ip = 'yerel', local = false } = request;
    const username = usernameOf(request.username).slice(0, 64);
    if (!DEVICE_SECRET.test(deviceSecret) || (!local && isLocalDevice(deviceSecret)))
      return { error: 'Geçersiz cihaz kimliği.' };
    const deviceId = publicDeviceId(deviceSecret);
    const attempt = { ...request, deviceId };
    if (!local && !this.limits.mayTry(ip)) {
      if (this.limits.mayTry(`kayıt:${ip}`)) this.audit('login.rateLimited', { ip, username }); // or it fills the disk
      return TOO_MANY;
    }
    const isOwnDevice = this.records.devices.some(({ id, lastUser }) => id === deviceId && lastUser === username);
    const tried = local ? atServer(username) : isOwnDevice ? onOwnDevice(username, deviceId) : username;
    const hash = this.#userNamed(username)?.pw ?? (await this.#nobody);
    const isRight = await this.limits.check(tried, tried === username, async () => {
      return (await verifyPassword(password, hash)) && this.#userNamed(username)?.pw === hash; // it may be another one by now
    });
    if (isRight === undefined) return this.#notTried(tried);
    const user = this.#userNamed(username);
    if (!isRight || !user || user.disabled) {
      if (isRight) this.limits.fail(tried);
      const reason = user ? (user.disabled ? 'disabled' : 'password') : 'unknown';
      this.audit('login.fail', { username, ip, deviceId, reason });
      return { error: isRight ? 'Bu kullanıcı devre dışı.' : 'Kullanıcı adı veya parola yanlış.' };
    }
    this.limits.clear(tried);
    return this.#enter(user, this.#deviceFor(attempt, username), attempt);
  }

  #userNamed(username: string): LanUser | undefined {
    return this.records.users.find((user) => user.username === username);
  }

  #notTried(tried: string): LoginResult {
    const retryAfterMs = this.limits.lockedFor(tried);
    if (retryAfterMs === 0) return TOO_MANY;
    const seconds = Math.ceil(retryAfterMs / 1000);
    return { error: `Çok fazla hatalı deneme: ${seconds} sn sonra yeniden deneyin.`, retryAfterMs };
  }

  #deviceFor({ deviceId: id, deviceName, ip = 'yerel', local = false }: KnownAttempt, username: string): LanDevice {
    const now = this.time();
    const name = deviceName.slice(0, 64);
    let device = this.records.devices.find((one) => one.id === id);
    if (!device) {
      const approved = local || !this.settings.requireApproval;
      device = { id, name: name || 'Bilinmeyen', firstSeen: now, lastSeen: now, approved, ip, lastUser: username };
      this.records.devices.push(device);
      this.audit('device.new', { deviceId: id, name: device.name, ip, username });
    }
    if (local) {
      // Nobody could approve it: administrators work at this computer only.
      device.approved = true;
      delete device.revoked;
    }
    if (!device.revoked) Object.assign(device, { lastSeen: now, lastUser: username, ip, ...(name && { name }) });
    return device;
  }

  async #enter(user: LanUser, device: LanDevice, { remember, ip = 'yerel' }: KnownAttempt): Promise<LoginResult> {
    const { username } = user;
    const detail = { username, deviceId: device.id, ip };
    if (device.revoked) {
      this.audit('login.revokedDevice', detail);
      await this.save();
      return { error: 'Bu cihazın erişimi yönetici tarafından kaldırıldı.' };
    }
    if (!device.approved) {
      await this.save();
      this.onPending(device, username);
      return { pending: true, error: 'Bu cihaz yönetici onayı bekliyor.' };
    }
    const token = randomBytes(32).toString('base64url');
    const now = this.time();
    const session = {
      hash: sha256Hex(token),
      deviceId: device.id,
      userId: user.id,
      createdAt: now,
      lastUsed: now,
      remember,
    };
    this.records.sessions = [...this.records.sessions.filter((one) => this.#holds(one)), session];
    await this.save();
    this.audit('login.ok', detail);
    return { token, me: this.meOf(user) };
  }

  meOf({ id, username, name, role: roleId }: LanUser): SessionUser {
    const role = this.roleOf(roleId);
    const { name: roleName = roleId, perms = {}, admin = false } = role ?? {};
    return { userId: id, username, name, role: roleId, roleName, perms, admin };
  }

  /**
   * Undefined when the session does not hold, whatever the reason. To be asked anew each time: any of it can change.
   * Without `isUse` the session does not live longer for it.
   */
  authenticate(
    token: string | null | undefined,
    deviceSecret: string | undefined,
    isUse = true,
  ): AuthContext | undefined {
    if (!token || !deviceSecret) return undefined;
    const [hash, deviceId] = [sha256Hex(token), publicDeviceId(deviceSecret)];
    const session = this.records.sessions.find((one) => one.hash === hash && one.deviceId === deviceId);
    if (!session || !this.#holds(session)) return undefined;
    const user = this.records.users.find(({ id }) => id === session.userId);
    const device = this.records.devices.find(({ id }) => id === deviceId);
    const role = user && this.roleOf(user.role);
    if (!user || user.disabled || !device || device.revoked || !device.approved || !role) return undefined;
    if (isUse && this.#age(session) > TOUCH_MS) {
      session.lastUsed = this.time();
      device.lastSeen = session.lastUsed;
      this.saveSoon();
    }
    return { user, role, device, me: this.meOf(user) };
  }

  logout(token: string | null | undefined): void {
    if (!token) return;
    const hash = sha256Hex(token);
    const session = this.records.sessions.find((one) => one.hash === hash);
    if (session) {
      this.records.sessions = this.records.sessions.filter((one) => one !== session);
      const username = this.records.users.find(({ id }) => id === session.userId)?.username;
      this.audit('logout', { username, deviceId: session.deviceId, userId: session.userId });
    }
    this.saveSoon();
  }

  /** Not one whose time was damaged. */
  #holds(session: LanSession): boolean {
    return this.#age(session) <= (session.remember ? REMEMBER_MS : IDLE_MS);
  }

  /** Since its last use, in ms. */
  #age({ lastUsed }: LanSession): number {
    return this.now() - Date.parse(lastUsed);
  }
}
