// Other installations on the local network: servers to join, and colleagues who work alone.

export interface DiscoveredServer {
  serverId: string;
  name: string;
  host: string;
  port: number;
  /** The short fingerprint. */
  fp: string;
  /** The application's version. */
  app: string;
  proto: number;
  via: 'mdns' | 'udp';
  /** In ms. */
  lastSeen: number;
}

/** What listens at an address, before the user trusts it. */
export interface ProbeResult {
  serverId: string;
  name: string;
  fingerprint: string;
  /** The fingerprint as people compare it. */
  short: string;
  /** The application's version. */
  app: string;
  proto: number;
  compatible: boolean;
  /** "changed" when the server is the chosen one, but shows another certificate. */
  known: 'new' | 'same' | 'changed';
}

/** An installation that has answered. */
export interface PeerPresence {
  id: string;
  name: string;
  /** The application's version. */
  app: string;
  /** Null unless it is a server. */
  server: { serverId: string; name: string; port: number; fp: string; proto: number } | null;
  host: string;
  /** In ms. */
  lastSeen: number;
}

export interface PeerPrefs {
  /** Look for others, and propose to work together. */
  suggest: boolean;
  /** Let others see this installation. */
  visible: boolean;
  /** The name that they see; the computer's when empty. */
  name: string;
  dismissedForever: boolean;
  /** ISO times. */
  snoozeUntil: string | null;
  lastShown: string | null;
  firewallOffered?: true;
}

export interface PeerView {
  peers: { id: string; name: string; app: string; server: { serverId: string; name: string } | null }[];
  prefs: PeerPrefs;
  computerName: string;
}

/** What the user makes of the proposal. */
export type PeerAction = 'shown' | 'later' | 'never' | 'howto' | 'setup';
