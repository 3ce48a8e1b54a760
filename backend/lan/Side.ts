// What runs while the LAN mode is on: the client, and on the server computer the server with it.
import path from 'node:path';
import type { DataStore } from '#backend/data/DataStore.ts';
import type { SaveNumber, SaveRefusal } from '#bridge/records.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { Auth } from './accounts/Auth.ts';
import type { Client, ClientOptions } from './client/Client.ts';
import { PageViews } from './client/PageViews.ts';
import { SyncClient } from './client/SyncClient.ts';
import type { HostedServer, HostOptions } from './HostedServer.ts';
import type { LanConfig, PinnedServer } from './lanConfig.ts';
import { secretFor } from './protocol/deviceId.ts';
import type { SessionTokens } from './SessionTokens.ts';
import { shortFp } from './wire/fingerprint.ts';

export interface SideOptions {
  store: DataStore;
  appVersion: string;
  tokens: SessionTokens;
  /** What the page has got from a client that ran before, for the same records. */
  views?: PageViews | undefined;
  /** What the client tells. */
  tell: Pick<ClientOptions, Extract<keyof ClientOptions, `on${string}`>>;
  /** What the server tells. */
  onPending: Auth['onPending'];
  onClients: HostOptions['onClients'];
  onOpen: HostOptions['onOpen'];
}

/**
 * Both parts start and stop together. `views` is handed on to the next side when that one shows
 * the same records, so the page need not be loaded anew.
 */
export class Side {
  readonly client: Client;
  readonly hosted: HostedServer | null;
  readonly views: PageViews;
  /** Under which the session is kept. Another certificate is another name: whoever only claims to be the server gets no token. */
  readonly session: string;

  constructor(client: Client, hosted: HostedServer | null, views: PageViews, session: string) {
    this.client = client;
    this.hosted = hosted;
    this.views = views;
    this.session = session;
  }

  /** Null when nothing has to run. */
  static async open(config: LanConfig, options: SideOptions): Promise<Side | null> {
    const { mode, client } = config;
    if (mode === 'server') return startServer(config, options);
    // Client mode without a pinned server also gives null: there is nobody to connect to.
    return mode === 'client' && client ? startClient(config, client, options) : null;
  }

  /** Saves in the way of the page. */
  async save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveRefusal> {
    const answer = await this.client.save(kind, text, mark, save);
    // Undefined means that the save was not refused.
    return 'refusal' in answer ? answer.refusal : undefined;
  }

  /** Never fails: what could not be written is told. */
  async stop(): Promise<void> {
    // The client goes first, because on the server computer its transport works directly on the
    // engine of the hosted server. Its failure is caught here so that the server is stopped all
    // the same.
    await this.client.stop().catch((error) => console.error('[lan] kapanış', error));
    await this.hosted?.stop();
  }
}

/**
 * Opens the server first and then a client on top of it, so the page of the server computer works
 * through a client just as on the others.
 */
async function startServer(config: LanConfig, options: SideOptions): Promise<Side> {
  const [{ HostedServer }, { LocalTransport }] = await Promise.all([
    import('./HostedServer.ts'),
    import('./wire/LocalTransport.ts'),
  ]);
  const { store, appVersion, onPending, onClients, onOpen } = options;
  // The server needs a way to ask the client for local fields, yet the client can only be made
  // once the engine exists. Until it is assigned at the end, `localFields` answers with an empty
  // object.
  let client: Client | undefined;
  const localFields: HostOptions['localFields'] = (kind) => client?.localFor(kind) ?? {};
  const { server, installId } = config;
  const given = { store, appVersion, localFields, onPending, onClients, onOpen, installId };
  const hosted = await HostedServer.open({ ...given, ...server });
  const { engine, dir } = hosted;
  // This client keeps its cache in the server's own folder and uses the attachment folder of the
  // data store, whereas a remote client has a separate one inside its cache.
  const side = await start(config, options, {
    hosted,
    session: `yerel-${engine.serverId}`,
    transport: new LocalTransport(engine),
    cacheDir: dir,
    attachDir: store.attachDir,
    conflictDir: path.join(dir, 'cakisma'),
  });
  client = side.client;
  return side;
}

async function startClient(config: LanConfig, server: PinnedServer, options: SideOptions): Promise<Side> {
  const { RemoteTransport } = await import('./wire/RemoteTransport.ts');
  const { serverId, host, port, fingerprint } = server;
  // Each server has its own cache folder, so records of two servers don't mix. Whatever is not a
  // letter, digit or hyphen drops out of the id: `ab/../12` becomes `ab12`, which can't lead to
  // another folder.
  const cacheDir = path.join(options.store.dataDir, 'lan-onbellek', serverId.replace(/[^a-z0-9-]/gi, ''));
  return start(config, options, {
    hosted: null,
    session: `oturum-${serverId}-${shortFp(fingerprint)}`,
    transport: new RemoteTransport({
      host,
      port,
      fingerprint,
      deviceSecret: secretFor(fingerprint, config.deviceSecret),
    }),
    cacheDir,
    attachDir: path.join(cacheDir, 'ekler'),
    conflictDir: path.join(cacheDir, 'cakisma'),
  });
}

/**
 * Where the two ways of starting differ. `hosted` and `session` are for the side; the rest goes to
 * the client unchanged.
 */
interface Place extends Pick<ClientOptions, 'transport' | 'cacheDir' | 'attachDir' | 'conflictDir'> {
  hosted: HostedServer | null;
  session: string;
}

/**
 * The common end of both ways. Without `views` from an earlier side, the page counts as having got
 * nothing yet.
 */
async function start(
  { deviceName }: LanConfig,
  { appVersion, tokens, views = new PageViews(), tell }: SideOptions,
  { hosted, session, ...place }: Place,
): Promise<Side> {
  // The token must be in place before the client starts, so that a kept session is used from the
  // first connection. Null means that the user has to sign in.
  place.transport.setToken(await tokens.get(session));
  const client = new SyncClient({ ...place, ...tell, appVersion, deviceName, views });
  const side = new Side(client, hosted, views, session);
  try {
    await client.start();
    return side;
  } catch (error) {
    // Stops the hosted server too. It is already open here, and the caller gets no side through
    // which it could end it. The error then goes on to the caller.
    await side.stop();
    throw error;
  }
}
