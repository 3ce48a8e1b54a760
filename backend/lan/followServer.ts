// Looks for the chosen server while it can't be reached: its computer may have another address by now.
import type { DiscoveredServer } from '#bridge/lanPeers.ts';
import { discoverServers } from './discovery/discoverServers.ts';
import type { LanManager } from './LanManager.ts';
import { normFp } from './wire/fingerprint.ts';
import { probeCertificate } from './wire/probeCertificate.ts';

/** Without a connection, in ms. */
const PATIENCE = 20_000;
/** Addresses that are tried: anybody can announce the server again and again. */
const MOST_TRIED = 20;

export function followServer(lan: LanManager): void {
  let lostAt: number | null = null;
  let isLooking = false;
  /** An address whose certificate is another one: the user hears of it once. */
  let refused = '';

  async function look(): Promise<void> {
    const { client: pinned } = lan.config;
    if (!pinned) return;
    const isElsewhere = ({ serverId, host, port }: DiscoveredServer) =>
      serverId === pinned.serverId && (host !== pinned.host || port !== pinned.port);
    const found = (await discoverServers()).filter(isElsewhere).slice(0, MOST_TRIED);
    const isOurs = async ({ host, port }: DiscoveredServer) =>
      normFp((await probeCertificate(host, port)).fingerprint) === normFp(pinned.fingerprint);
    const proven = await Promise.all(found.map((one) => isOurs(one).catch(() => undefined)));
    const { host, port } = found[proven.indexOf(true)] ?? found[proven.indexOf(false)] ?? {};
    if (!host || !port) return;
    const name = `“${pinned.name}”`;
    if (!proven.includes(true)) {
      const what = `${name} sunucusu yeni adreste (${host}) ama sertifikası DEĞİŞMİŞ.`;
      const advice = 'Güvenlik için bağlanılmadı; sunucuyu yeniden seçin ve parmak izini yöneticiyle karşılaştırın.';
      if (refused !== host) lan.parts.data.notify({ text: `${what} ${advice}`, error: true });
      refused = host;
      return;
    }
    if (lan.config.client !== pinned) return; // the user has chosen meanwhile
    await lan.change({ client: { ...pinned, host, port } }, async () => {});
    const text = `${name} sunucusunun adresi değişmiş; yeni adrese bağlanıldı (${host}:${port}).`;
    lan.parts.data.notify({ text });
  }

  lan.news.on('side', () => {
    lostAt = null;
  });
  lan.news.on('client', ({ state }) => {
    lostAt = state === 'online' ? null : (lostAt ?? Date.now());
    const isLost = state === 'offline' || state === 'reconnecting';
    if (isLooking || lan.config.mode !== 'client' || !isLost || !lostAt || Date.now() - lostAt <= PATIENCE) return;
    isLooking = true;
    look()
      .catch(() => {}) // the next attempt to connect starts another search
      .finally(() => {
        isLooking = false;
      });
  });
}
