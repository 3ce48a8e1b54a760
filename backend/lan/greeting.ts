// Servers before anybody signs in there: what they are, and whether they are the one that the user means.
import { DEFAULT_PORT } from '#bridge/lan.ts';
import type { ProbeResult } from '#bridge/lanPeers.ts';
import { isRecord, type Stored, textOf } from '#model/read.ts';
import type { PinnedServer } from './lanConfig.ts';
import { type ServerHello, speaksWith } from './protocol/protocol.ts';
import { str } from './protocol/str.ts';
import { normFp, shortFp } from './wire/fingerprint.ts';
import { probeCertificate } from './wire/probeCertificate.ts';
import { RemoteTransport } from './wire/RemoteTransport.ts';

export interface Address {
  host: string;
  port: number;
}

/**
 * The fingerprint read from the certificate goes along into the greeting, so that the greeting is
 * asked of the server that showed it.
 */
export async function probeServer(typed: Address, pinned: PinnedServer | null): Promise<ProbeResult> {
  const address = checked(typed);
  const { fingerprint } = await probeCertificate(address.host, address.port);
  const hello = await greet(address, fingerprint);
  const { serverId, name, app, proto } = hello;
  const isSame = pinned !== null && normFp(pinned.fingerprint) === normFp(fingerprint);
  // The id decides first: an answer with another id than the pinned one is "new", even under the
  // same certificate, and so is any answer when nothing is pinned. Only the pinned id can be
  // "same" or, with another fingerprint, "changed".
  const known = pinned?.serverId !== serverId ? 'new' : isSame ? 'same' : 'changed';
  return { serverId, name, fingerprint, short: shortFp(fingerprint), app, proto, compatible: speaksWith(hello), known };
}

/** The server at this address, when it shows the certificate that the user has confirmed. */
export async function confirmServer(typed: Address, confirmed: string): Promise<PinnedServer> {
  const address = checked(typed);
  const { certPem, fingerprint } = await probeCertificate(address.host, address.port);
  // Compared before the greeting, so a server with another certificate is not even asked for its
  // name.
  if (normFp(confirmed) !== normFp(fingerprint)) {
    throw new Error('Sertifika onayladığınız parmak iziyle uyuşmuyor. Bağlantı kurulmadı.');
  }
  const { serverId, name } = await greet(address, fingerprint);
  return { serverId, name, ...address, certPem, fingerprint };
}

function checked(typed: Address): Address {
  const host = typed.host.trim();
  // A port of 0 or NaN counts as not given and becomes the default; 65536 or 1.5 is refused below.
  const port = typed.port || DEFAULT_PORT;
  const isPort = Number.isInteger(port) && port > 0 && port < 65_536;
  // Without slash, "@" or space in a host, nothing but a name or an IP address fits in.
  if (!/^[a-z0-9.:[\]-]{1,253}$/i.test(host) || !isPort) throw new Error('Geçersiz adres.');
  return { host, port };
}

/**
 * Reduces any answer to the known fields. One that is no record is treated like an empty one, so
 * the checks of the fields apply to it as well.
 */
async function greet(address: Address, fingerprint: string): Promise<ServerHello> {
  const transport = new RemoteTransport({ ...address, fingerprint });
  try {
    const hello: unknown = await transport.hello();
    const { proto, minProto, serverId, name, app, requireApproval }: Stored = isRecord(hello) ? hello : {};
    const id = textOf(serverId);
    // It names the folder of what this computer gets from there.
    if (!/^[0-9a-z-]{1,64}$/.test(id)) throw new Error('Bu adreste Trivane sunucusu yok.');
    const versions = { proto: Number(proto), minProto: Number(minProto), app: str(app, 20) };
    return { ...versions, serverId: id, name: str(name), requireApproval: requireApproval === true };
  } finally {
    // Each greeting has a transport of its own, which must go on a refusal too.
    transport.destroy();
  }
}
