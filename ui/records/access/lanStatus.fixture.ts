import type { LanStatus, SessionUser } from '#bridge/lan.ts';

/** How the LAN stands, for tests: for a computer that has joined a server and can work there, or otherwise as told. */
export function testStatus({
  me,
  ...patch
}: Partial<Omit<LanStatus, 'me'>> & { me?: Partial<SessionUser> | null } = {}): LanStatus {
  const user = { userId: 'u', username: 'ali', name: 'Ali', role: 'saha', roleName: 'Saha', perms: {}, admin: false };
  return {
    ...{ mode: 'client', active: true, demo: false, channel: 'setup', state: 'online', readOnly: false },
    ...{ serverId: 's', serverName: 'Büro', unsent: 0, conflicts: 0, error: null, joined: true, needsJoin: false },
    ...{ lastSync: null, server: null, client: { host: '10.0.0.1', port: 47615, short: '0000-0000-0000-0000' } },
    ...{ deviceId: 'd-1', deviceName: 'Saha', appVersion: '1.0.0' },
    me: me ? { ...user, ...me } : null,
    ...patch,
  };
}
