// Long prints have a browser of their own, which nobody sees: a page stands still as long as it is printed.
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol';
import { heldBack } from './attach.ts';
import type { Command } from './devtools.ts';
import { type Browser, startBrowser } from './launch.ts';
import { type Site, serve } from './pageFiles.ts';
import { printRequest } from './printing.ts';

/** So many pieces are printed at a time, each in a process of its own. */
const LANES = 3;
const ADDRESS = '/~/paper';
/** How long the browser may take to end, in ms. */
const LIMIT = 5000;

/** A browser that runs lets no other one have its profile. */
const profilesInUse = new Set<number>();

export class Printer {
  readonly ended: Promise<unknown>;
  readonly #browser: Browser;
  readonly #site: Site;
  readonly #document: string;
  /** The page of each lane; `#last` is what it prints last. */
  readonly #pages: Promise<Command>[] = [];
  readonly #last: Promise<unknown>[] = [];
  #pieces = 0;

  /** The document has all styles and a page rule for the paper; what is printed comes into its empty body. */
  static async start(program: string, profiles: string, site: Site, document: string): Promise<Printer> {
    let place = 0;
    while (profilesInUse.has(place)) place++;
    profilesInUse.add(place);
    const profile = path.join(profiles, `${path.parse(program).name}-print-${place}`);
    const printer = new Printer(await startBrowser(program, profile, ['--headless=new']), site, document);
    void printer.ended.then(() => profilesInUse.delete(place));
    return printer;
  }

  private constructor(browser: Browser, site: Site, document: string) {
    this.#browser = browser;
    this.#site = site;
    this.#document = document;
    this.ended = new Promise((resolve) => browser.process.once('exit', resolve));
  }

  /** Prints a piece of the document's body, as PDF. */
  print(piece: string, request = OWN_RULES): Promise<Buffer> {
    const lane = this.#pieces++ % LANES;
    this.#pages[lane] ??= this.#open();
    const printed = Promise.all([this.#pages[lane], this.#last[lane]]).then(([page]) => printIn(page, piece, request));
    this.#last[lane] = printed.catch(() => {}); // its own caller has the failure
    return printed;
  }

  /** Whatever is being printed is broken off. */
  async end(): Promise<void> {
    const { tools, process } = this.#browser;
    tools.send('Browser.close').catch(() => {}); // it has ended by itself
    void sleep(LIMIT, undefined, { ref: false }).then(() => process.kill('SIGKILL'));
    await this.ended;
  }

  async #open(): Promise<Command> {
    const { tools } = this.#browser;
    const { targetId } = await tools.send('Target.createTarget', { url: 'about:blank' });
    const { sessionId } = await tools.send('Target.attachToTarget', { targetId, flatten: true });
    const page: Command = (method, params) => tools.send(method, params, sessionId);
    const file = Promise.resolve({ type: 'text/html; charset=utf-8', body: Buffer.from(this.#document) });
    tools.on((event) => {
      if (event.session !== sessionId || event.method !== 'Fetch.requestPaused') return;
      void serve(page, event.params, targetId, this.#site, (address) => (address === ADDRESS ? file : undefined));
    });
    await page('Fetch.enable', { patterns: heldBack(this.#site) });
    await page('Page.navigate', { url: this.#site.origin + ADDRESS });
    await run(page, READY);
    return page;
  }
}

/** Nothing is laid out before it is printed, so the fonts don't come by themselves. */
const READY = `new Promise((done) => document.readyState === 'complete' ? done() : addEventListener('load', done))
  .then(() => Promise.allSettled([...document.fonts].map((font) => font.load())))`;
/** They are there at once, but not in the same moment. "decode()" would wait for a page that nobody sees to be drawn. */
const PICTURES = `Promise.all([...document.images].map((picture) => picture.complete || new Promise((done) => {
  picture.onload = picture.onerror = done;
})))`;

/** The document says how large its paper is. */
const OWN_RULES = printRequest('A4', false, true);

async function printIn(page: Command, piece: string, request: Protocol.Page.PrintToPDFRequest): Promise<Buffer> {
  await run(page, `document.body.innerHTML = ${JSON.stringify(piece)}; ${PICTURES}`);
  // The tags of a long table make its file ten times as large.
  const { data } = await page('Page.printToPDF', { ...request, generateTaggedPDF: false });
  return Buffer.from(data, 'base64');
}

async function run(page: Command, expression: string): Promise<void> {
  const { exceptionDetails } = await page('Runtime.evaluate', {
    expression: `${expression}.then(() => {})`,
    awaitPromise: true,
  });
  if (exceptionDetails) throw new Error(exceptionDetails.exception?.description);
}
