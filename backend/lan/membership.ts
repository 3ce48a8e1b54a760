// How this computer finds a server, signs in there, and takes its records instead of its own.
import { ownAttachment } from '#backend/archive/attachments.ts';
import { notice } from '#backend/data/notices.ts';
import type { Counts, Credentials, ImportCounts, LoginAnswer } from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import { type Address, confirmServer } from './greeting.ts';
import type { LanManager } from './LanManager.ts';
import { hasJoined } from './lanConfig.ts';
import { backUpRecords, hasOwnSince, ownRecords } from './ownRecords.ts';
import type { Side } from './Side.ts';
import { demandAdmin, IN_DEMO } from './serverRights.ts';

const NO_SERVER = 'Sunucu seçilmedi.';

/** The fingerprint is the one that the user has compared. A server that was joined before needs no new join. */
export async function trustServer(lan: LanManager, address: Address, fingerprint: string): Promise<void> {
  if (lan.parts.data.demoActive) throw new Error(IN_DEMO);
  await demandAdmin(lan);
  const client = await confirmServer(address, fingerprint);
  const { data } = lan.parts;
  const { mode, joined } = lan.config;
  const since = mode === 'off' ? joined[client.serverId] : undefined;
  const hidesOwn = since !== undefined && (await hasOwnSince(data, new Date(since)));
  await lan.change({ mode: 'client', client }, async () => {});
  if (hidesOwn) data.queueNotice(notice('ownKept')); // the page that asked is about to go
}

export async function logIn(lan: LanManager, credentials: Credentials): Promise<LoginAnswer> {
  try {
    const side = await lan.side();
    if (!side) return { ok: false, error: 'Önce sunucu seçin.' };
    const answer = await signIn(lan, side, credentials);
    if (!answer.ok || lan.config.mode !== 'client' || hasJoined(lan.config)) return answer;
    if (Object.keys(await ownRecords(lan.parts.data)).length > 0) return { ok: true, needsJoin: true };
    await join(lan, false);
    return { ok: true };
  } catch (error) {
    return { ok: false, error: errText(error) };
  }
}

/** Answers when the first records are there. */
export async function signIn(lan: LanManager, side: Side, credentials: Credentials): Promise<LoginAnswer> {
  const answer = await side.client.login({ ...credentials, deviceName: lan.config.deviceName });
  if (!answer.ok) return answer;
  await lan.tokens.set(side.session, answer.token, credentials.remember);
  await lan.signedIn(side.client);
  return { ok: true };
}

export async function logOut(lan: LanManager): Promise<void> {
  const side = await lan.side();
  await side?.client.logout();
  if (side) await lan.tokens.set(side.session, null);
}

/**
 * The page shows the server's records from now on. The computer's own files stay, with a copy of them. With `sendsOwn` the
 * server gets their records, too; when that fails, nothing was joined.
 */
export async function join(lan: LanManager, sendsOwn: boolean): Promise<Counts & { backup: string | null }> {
  const { data } = lan.parts;
  const { client: server, joined } = lan.config;
  if (lan.config.mode !== 'client' || !server) throw new Error(NO_SERVER);
  const now = new Date().toISOString();
  const answer = await lan.change({ joined: { ...joined, [server.serverId]: now } }, async (side) => {
    const own = await ownRecords(data);
    const backup = Object.keys(own).length > 0 ? await backUpRecords(data) : null;
    if (!sendsOwn) return { backup, added: 0, conflicts: 0, same: 0 };
    if (!side) throw new Error(NO_SERVER);
    const store = await data.realDataStore();
    const sent = await side.client.importLocal(own, false, (ref) => ownAttachment(data, store, ref));
    const { added, conflicts, same } = sent;
    return { backup, added, conflicts, same };
  });
  // The page that asked is about to go.
  if (sendsOwn) data.queueNotice(notice('ownSent', { ...answer, backup: answer.backup ?? '—' }));
  return answer;
}

/** What sending the computer's own records would do. */
export async function previewJoin(lan: LanManager): Promise<ImportCounts> {
  const side = await lan.side();
  if (!side) throw new Error(NO_SERVER);
  await side.client.idle();
  return side.client.importLocal(await ownRecords(lan.parts.data), true);
}
