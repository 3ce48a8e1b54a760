// Makes this computer the server of the network, and lets the others reach it.
import {
  DEFAULT_PORT,
  type FirewallAnswer,
  type FirewallState,
  type LanAnswer,
  type LanStatus,
  type ServerSetup,
} from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import { checkPassword, checkUsername } from './accounts/Accounts.ts';
import { NOT_ADMIN } from './accounts/adminChannels.ts';
import { addFirewallRule, mayBeReached, publicAddresses, ruleCommands } from './discovery/firewall.ts';
import type { LanManager } from './LanManager.ts';
import type { LanConfig } from './lanConfig.ts';
import { signIn } from './membership.ts';
import { settleRecords } from './ownRecords.ts';
import { demandAdmin, IN_DEMO } from './serverRights.ts';

const ADMIN_ROLE = 'yonetici';
/** Such as when the folder has come from another computer. The reason follows. */
const HAS_USERS =
  'Bu veri klasöründe önceki sunucunun kullanıcıları var: oradaki yöneticinin kullanıcı adı ve parolasını girin.';

/** Nothing changes when it fails, such as for a user name or PIN that is refused: then there would be a server without a user. */
export async function setUpServer(lan: LanManager, setup: ServerSetup): Promise<LanAnswer> {
  const { username, name, password } = setup;
  const { data, channel } = lan.parts;
  try {
    if (data.demoActive) throw new Error(IN_DEMO);
    if (channel === 'portable') {
      throw new Error(
        'Taşınabilir sürüm yalnız istemci olarak çalışır; sunucu için kurulum (Setup) sürümünü kullanın.',
      );
    }
    // A port of 0 or none becomes the default here, because `optionsOf` would refuse 0. Port and
    // name are checked before anything is changed.
    const server = optionsOf({ ...setup, port: setup.port || DEFAULT_PORT }, lan.config);
    checkUsername(username);
    checkPassword(password);
    await demandAdmin(lan);
    await lan.change({ mode: 'server', server }, async (side) => {
      const engine = side?.hosted?.engine;
      if (!side || !engine) return;
      await engine.reconcileFromDisk(await settleRecords(data));
      const { auth } = engine;
      // Has to be read before `createUser`, after which there is an administrator: the text of a
      // failed sign-in depends on it. When the folder already has one, nobody is created, and the
      // given name and password must fit an account that is there.
      const isFirst = !auth.hasAdmin();
      if (isFirst) await auth.createUser({ username, name, password, role: ADMIN_ROLE }, 'kurulum');
      const answer = await signIn(lan, side, { username, password, remember: true });
      if (!answer.ok) throw new Error(isFirst ? answer.error : `${HAS_USERS} ${answer.error}`);
      // An older folder can also hold users without administrator rights. One of them may sign in,
      // but that is not enough to set up the server.
      if (!(await side.client.transport.me()).admin) throw new Error(NOT_ADMIN);
    });
    return { ok: true };
  } catch (error) {
    return { ok: false, error: errText(error) };
  }
}

/** The server starts anew with them. */
export async function setServerOptions(
  lan: LanManager,
  options: { serverName?: string; port?: number },
): Promise<LanStatus> {
  // A bad port throws before the rights are asked for. Unlike `setUpServer`, this function lets
  // its errors reach the caller.
  const server = optionsOf(options, lan.config);
  await demandAdmin(lan);
  if (lan.config.mode === 'server') await lan.change({ server }, async () => {});
  else await lan.parts.settings.set({ server });
  return lan.status;
}

/**
 * What is left out or blank keeps its present value. With the name 'Ofis' and port 8443 stored, `{
 * serverName: '  ', port: 9000 }` gives 'Ofis' and 9000; a port of 80 throws.
 */
function optionsOf({ serverName = '', port }: { serverName?: string; port?: number }, { server }: LanConfig) {
  if (port !== undefined && !(Number.isInteger(port) && port >= 1024 && port <= 65_535)) {
    throw new Error('Port 1024–65535 arasında olmalı.');
  }
  return { name: serverName.trim().slice(0, 40) || server.name, port: port ?? server.port };
}

/**
 * Off Windows and in the dev channel nothing is looked up and the answer is 'n/a'. A check that
 * fails counts as 'missing', and addresses that can't be read count as none, so this doesn't fail
 * for either. The result is also kept on `lan`, from which the status takes it.
 */
export async function checkFirewall(lan: LanManager): Promise<FirewallState> {
  const isNeeded = process.platform === 'win32' && lan.parts.channel !== 'dev';
  const [isOpen, closed] = await Promise.all([
    isNeeded && mayBeReached(process.execPath, lan.config.server.port).catch(() => false),
    isNeeded ? publicAddresses().catch(() => []) : [],
  ]);
  lan.firewall = !isNeeded ? 'n/a' : isOpen ? 'ok' : 'missing';
  lan.publicAddresses = closed;
  lan.push();
  return lan.firewall;
}

/**
 * The commands go back with every answer, also with a refusal. The firewall is looked at again
 * after the attempt, whatever came of it, so that the status shows what is there and not what was
 * tried.
 */
export async function openFirewall(lan: LanManager): Promise<FirewallAnswer> {
  const { port } = lan.config.server;
  const commands = ruleCommands(process.execPath, port);
  if (lan.parts.channel === 'dev') {
    return { ok: false, message: 'Geliştirme sürümünde duvar kuralı eklenmez.', commands };
  }
  const answer = await addFirewallRule(process.execPath, port);
  await checkFirewall(lan);
  return { ...answer, commands };
}
