// The computer on which the server runs serves a whole site. Who only sits there may not switch it off, move it to another
// port, or put other records in the place of everybody's.
import { NOT_ADMIN } from './accounts/adminChannels.ts';
import type { LanManager } from './LanManager.ts';

export const IN_DEMO = 'Demo modunda yerel ağ kullanılamaz; önce demoyu bitirin.';

/**
 * Fails for who has not signed in as an administrator. Where none is left, whoever may change this computer's files has
 * removed the accounts: then nothing is refused, and a new set-up makes the next one.
 */
export async function demandAdmin(lan: LanManager): Promise<void> {
  if (lan.config.mode !== 'server') return;
  if (lan.parts.data.demoActive) throw new Error(IN_DEMO);
  const side = await lan.side().catch(() => null); // a server that can't start serves nobody
  if (!side?.hosted?.engine.auth.hasAdmin()) return;
  const user = await side.client.transport.me().catch(() => null); // not signed in, or not any more
  if (!user?.admin) throw new Error(NOT_ADMIN);
}
