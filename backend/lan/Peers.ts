// Other installations of the network: they are found, find this one, and it proposes once to work together.
import { hostname } from 'node:os';
import type { PeerAction, PeerPrefs, PeerPresence, PeerView } from '#bridge/lanPeers.ts';
import { firewallRuleExists, mayBeReached, ruleCommands } from './discovery/firewall.ts';
import { applySuggestAction, normalizePeerPrefs, shouldSuggest } from './discovery/peerPrefs.ts';
import type { PeerInfo } from './discovery/presence.ts';
import { UdpResponder } from './discovery/UdpResponder.ts';
import { udpQuery } from './discovery/udpQuery.ts';
import type { LanManager } from './LanManager.ts';
import { peerView } from './peerView.ts';

// In ms.
const FIRST_SCAN = 20_000;
const NEXT_SCAN = 600_000;
/**
 * Applies whenever `side` is told while the mode is off, and replaces whatever wait was running,
 * be it 20 seconds or ten minutes.
 */
const AFTER_LAN = 5000;
const SCAN = 1500;

export class Peers {
  readonly #lan: LanManager;
  #responder: UdpResponder | null = null;
  #timer: NodeJS.Timeout | undefined;
  /**
   * Grows to ten minutes once a scan has asked the network. A scan that only keeps this
   * installation visible leaves it at 20 seconds.
   */
  #pause = FIRST_SCAN;
  /** In this run. */
  #hasSuggested = false;
  #isEnded = false;

  constructor(lan: LanManager) {
    this.#lan = lan;
    // In mode off this first takes the responder away, since no server runs; the scan five seconds
    // later starts it again if the user wants to be visible. The direct call below covers a server
    // that was already running before this listener existed.
    lan.news.on('side', () => {
      this.#follow();
      if (lan.config.mode === 'off') this.schedule(AFTER_LAN);
    });
    this.#follow();
  }

  /** A server lets itself be found at once, and a client not at all. */
  #follow(): void {
    if (this.#server()) void this.answer();
    else this.hide();
  }

  get #prefs(): PeerPrefs {
    return this.#lan.config.peer;
  }

  /**
   * At most one timer waits: a new call drops the earlier one, so the latest pause counts. After
   * `end` nothing is scheduled, even by a scan that was still under way.
   */
  schedule(pause = this.#pause): void {
    clearTimeout(this.#timer);
    if (this.#isEnded) return;
    this.#timer = setTimeout(() => {
      this.scan().catch((error) => console.error('[lan] ağ taraması', error));
    }, pause);
  }

  end(): void {
    this.#isEnded = true;
    clearTimeout(this.#timer);
    this.hide();
  }

  /**
   * Renews visibility, asks the network, tells the page, perhaps proposes, and then sets the timer
   * for its own next run.
   */
  async scan(): Promise<PeerPresence[]> {
    const { data, notify } = this.#lan.parts;
    const { suggest, visible } = this.#prefs;
    // This way out sets no timer, so scanning rests until something else calls `schedule`, such as
    // a change of the preferences.
    if (data.demoActive || !(suggest || visible)) {
      this.hide();
      this.#lan.found = [];
      return [];
    }
    if (this.#lan.config.mode === 'off') await (visible ? this.answer() : this.hide());
    if (suggest) {
      const answers = await udpQuery(SCAN);
      // The responder of this installation may answer its own query, so its id is left out.
      this.#lan.found = answers.filter(({ id }) => id !== this.#lan.config.installId);
      this.#pause = NEXT_SCAN;
    }
    notify('lan:peers', peerView(this.#lan));
    await this.#suggest();
    this.schedule();
    return this.#lan.found;
  }

  async #suggest(): Promise<void> {
    const { settings, notify, data } = this.#lan.parts;
    const now = Date.now();
    const { mode } = this.#lan.config;
    const context = { mode, demo: data.demoActive, now, shownThisSession: this.#hasSuggested };
    if (!shouldSuggest(this.#prefs, this.#lan.found, context)) return;
    // Set before the first await, so that a second scan running at the same time can't propose
    // again while the settings are being written.
    this.#hasSuggested = true;
    await settings.set({ peer: applySuggestAction(this.#prefs, 'shown', now) });
    notify('lan:suggest', peerView(this.#lan));
  }

  /** Lets others find this installation: a server always, a lone one when its user agrees. */
  async answer(): Promise<void> {
    if (this.#responder || this.#isEnded) return;
    if (this.#lan.config.mode !== 'server' && !(await this.#mayBeSeen())) return;
    // The look at the firewall takes time. Another call may have set a responder by now, the
    // application may be ending, or this computer may have become a client, which must not be
    // found.
    if (this.#responder || this.#isEnded || this.#lan.config.mode === 'client') return; // meanwhile
    const responder = new UdpResponder(() => this.#info());
    // Kept before `start` is awaited, so that `hide` can stop it even while it starts.
    this.#responder = responder;
    // A failed start clears the field only if it still holds this responder; `hide` and a later
    // `answer` may have put another one there.
    if (!(await responder.start()) && this.#responder === responder) this.#responder = null;
  }

  hide(): void {
    this.#responder?.stop();
    this.#responder = null;
  }

  async #mayBeSeen(): Promise<boolean> {
    const { settings, notify, data, channel } = this.#lan.parts;
    if (!this.#prefs.visible || data.demoActive) return false;
    const { port } = this.#lan.config.server;
    const look = channel === 'dev' ? firewallRuleExists : mayBeReached;
    if (await look(process.execPath, port)) return true;
    if (channel === 'setup' && !this.#prefs.firewallOffered) {
      // Written before the page is told, so the offer is made once and not again after a restart.
      await settings.set({ peer: { ...this.#prefs, firewallOffered: true } });
      notify('lan:firewallOffer', { commands: ruleCommands(process.execPath, port) });
    }
    return false;
  }

  #info(): PeerInfo {
    const { installId: id } = this.#lan.config;
    const { appVersion: app } = this.#lan.parts;
    return { id, name: this.#prefs.name || hostname(), app, server: this.#server() };
  }

  /** While others can reach it. */
  #server(): PeerInfo['server'] {
    const { serverId, serverName, server } = this.#lan.status;
    if (!server?.running || !serverId) return null;
    return { serverId, name: serverName ?? '', port: server.port, fp: server.short };
  }

  async setPrefs(patch: Partial<PeerPrefs>): Promise<PeerView> {
    // Turning suggestions on takes back an earlier dismissal or snooze. The patch is spread last,
    // so a value it names itself still wins.
    const again = patch.suggest ? { dismissedForever: false, snoozeUntil: null } : {};
    await this.#lan.parts.settings.set({ peer: normalizePeerPrefs({ ...this.#prefs, ...again, ...patch }) });
    // A server stays findable whatever the preference says.
    if (!this.#prefs.visible && this.#lan.config.mode !== 'server') this.hide();
    this.schedule(1000);
    return peerView(this.#lan);
  }

  act(action: PeerAction): Promise<void> {
    return this.#lan.parts.settings.set({ peer: applySuggestAction(this.#prefs, action, Date.now()) });
  }
}
