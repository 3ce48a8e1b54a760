// What an installation has to know to speak to another one.

/** The version of the protocol that this build speaks. */
export const PROTO = 1;
/** The oldest one that its server accepts. */
export const MIN_PROTO = 1;
/** UDP. */
export const DISCOVERY_PORT = 47_616;

/** The name of an attachment's content: its SHA-256. */
export const SHA_RE = /^[0-9a-f]{64}$/;

/** How a server greets everybody, also without a sign-in. */
export interface ServerHello {
  proto: number;
  minProto: number;
  /** The application's version. */
  app: string;
  serverId: string;
  name: string;
  requireApproval: boolean;
  /** Its computer shows the demo, so it does not work now. */
  demo?: true;
}

export const speaksWith = ({ proto, minProto }: Pick<ServerHello, 'proto' | 'minProto'>): boolean =>
  proto >= MIN_PROTO && minProto <= PROTO;
