// How many changes the server of a local network takes, each on its disk when it is answered, and how soon a new client
// has all records.
import { type ChildProcess, fork } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { Agent, request } from 'node:https';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { ServerName, Started } from './lanServers.ts';
import { median } from './median.ts';

const WELDS = 20_000;
const ROUNDS = 7;
/** A server runs all day: until its code is compiled, each request takes half as long again. */
const WARM_UP = 4;
/** A server takes so many requests of one address at once; each connection comes from another one. */
const BURST = 190;

type Server = Started & { process: ChildProcess };
type Size = [connections: number, requests: number, changes: number];

export default async function bench(): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-bench-lan-'));
  const servers: Server[] = [];
  const start = async (name: ServerName) => {
    const child = fork(path.join(import.meta.dirname, 'lanServers.ts'), [name, folder, String(WELDS)]);
    const [started] = (await once(child, 'message')) as [Started];
    const server = { ...started, process: child };
    servers.push(server);
    return server;
  };
  try {
    const ours = await start('ours');
    const compare = async (what: string, least: number, baseline: ServerName, than: string, ...size: Size) => {
      const bare = await start(baseline);
      const rates: [number, number][] = [];
      // Both in turn, so that they meet the same machine.
      for (let round = 0; round < WARM_UP + ROUNDS; round++)
        rates.push([await rate(ours, ...size), await rate(bare, ...size)]);
      const [own = 0, other = 0] = [0, 1].map((place) => median(rates.slice(WARM_UP).map((pair) => pair[place] ?? 0)));
      const numbers = `${own.toFixed(own < 100 ? 1 : 0)} a second`;
      console.log(`${what.padEnd(26)}${(own / other).toFixed(2)} × ${than} (at least ${least}): ${numbers}`);
    };
    await compare('32 requests at a time', 0.7, 'echo', 'a bare HTTPS echo', 32, BURST, 1);
    await compare('  of 100 changes each', 0.4, 'json', 'a bare server that answers as much', 32, 10, 100);
    await compare('one request at a time', 0.9, 'syncs', 'a bare server that syncs each', 1, BURST, 1);
    await compare('all 20,000 records', 0.77, 'records', 'a bare server with the same JSON', 1, 1, 0);
  } finally {
    for (const { process } of servers) process.kill();
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Requests a second. Each has so many changes; without any it asks for all records. */
async function rate(server: Server, ...[connections, requests, changes]: Size): Promise<number> {
  const open = Array.from({ length: connections }, () => new Agent({ keepAlive: true, maxSockets: 1 }));
  const addresses = open.map(nextAddress);
  const ask = async (place: number, body: string) => {
    const { port, headers } = server;
    const [agent, localAddress] = [open[place], addresses[place]];
    const path = body === '' ? '/api/snapshot' : '/api/ops';
    const of = { host: '127.0.0.1', port, path, method: body === '' ? 'GET' : 'POST', agent, localAddress };
    const sent = request({ ...of, headers, rejectUnauthorized: false });
    sent.end(body);
    const [response] = (await once(sent, 'response')) as [IncomingMessage];
    const chunks: Buffer[] = [];
    for await (const chunk of response) chunks.push(chunk);
    JSON.parse(Buffer.concat(chunks).toString());
    if (response.statusCode !== 200) throw new Error(`The server answers ${response.statusCode}.`);
  };
  await Promise.all(open.map((_, place) => ask(place, bodyOf(server, 1, place)))); // the handshake
  const bodies = open.map((_, place) => Array.from({ length: requests }, () => bodyOf(server, changes, place)));
  const begin = performance.now();
  await Promise.all(
    bodies.map(async (own, place) => {
      for (const body of own) await ask(place, body);
    }),
  );
  const seconds = (performance.now() - begin) / 1000;
  for (const agent of open) agent.destroy();
  return (connections * requests) / seconds;
}

let addresses = 0;
/** Limits count for each address. */
function nextAddress(): string {
  addresses++;
  return `127.1.${addresses >> 8}.${addresses & 255}`;
}

/** How often each weld was changed. */
const edits = new Map<Server, number[]>();
const PLACES = 32;
let next = 0;

/** Other remarks for welds that nobody else changes: the connection at each place has its own. */
function bodyOf(server: Server, changes: number, place: number): string {
  if (changes === 0) return '';
  const counts = edits.get(server) ?? [];
  edits.set(server, counts);
  const ops = Array.from({ length: changes }, () => {
    const weld = (next++ * PLACES + place) % WELDS;
    const count = counts[weld] ?? 0;
    counts[weld] = count + 1;
    return {
      ...{ opId: randomUUID(), rk: `wl.weld|p1/w${weld}`, action: 'put', baseRev: count + 1 },
      ...{ set: { remark: `Kök ${count}` }, unset: [], base: { remark: `Kök ${count - 1}` }, baseAbsent: [] },
    };
  });
  return JSON.stringify({ ops });
}
