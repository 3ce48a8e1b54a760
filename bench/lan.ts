// How soon the server of a local network has a change on its disk while many computers save at once, and how soon a new
// client has all records.
import { fork } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { Agent, request } from 'node:https';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Started } from './lanServer.ts';
import { median } from './median.ts';
import { within } from './within.ts';

const WELDS = 20_000;
/** Computers that save at once. */
const PLACES = 32;
const ROUNDS = 7;
/** A server runs all day: until its code is compiled, each request takes half as long again. */
const WARM_UP = 4;
/** In ms: so soon that nobody notices the others. */
const ANSWERED_WITHIN = 100;
/** In ms: a new client waits for all records once, and a network of 100 Mbit/s takes three times as long to carry them. */
const ALL_WITHIN = 500;

type Size = [connections: number, requests: number, changes: number];

export default async function bench(): Promise<void> {
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-bench-lan-'));
  const process = fork(path.join(import.meta.dirname, 'lanServer.ts'), [folder, String(WELDS)]);
  try {
    const [server] = (await once(process, 'message')) as [Started];
    /** Until one of them has its answer, in ms. */
    const answered = async (...size: Size) => {
      const rounds: number[] = [];
      for (let round = 0; round < WARM_UP + ROUNDS; round++) rounds.push(await timeOf(server, ...size));
      return median(rounds.slice(WARM_UP));
    };
    for (const changes of [1, 100]) {
      const ms = within(await answered(PLACES, 10, changes), ANSWERED_WITHIN, 'ms');
      console.log(`${PLACES} computers save ${String(changes).padStart(3)} at a time   ${ms}`);
    }
    console.log(`all ${WELDS} records              ${within(await answered(1, 1, 0), ALL_WITHIN, 'ms')}`);
  } finally {
    process.kill();
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** What a request takes, in ms. Each has so many changes; without any it asks for all records. */
async function timeOf(server: Started, ...[connections, requests, changes]: Size): Promise<number> {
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
  await Promise.all(open.map((_, place) => ask(place, bodyOf(1, place)))); // the handshake
  const bodies = open.map((_, place) => Array.from({ length: requests }, () => bodyOf(changes, place)));
  const begin = performance.now();
  await Promise.all(
    bodies.map(async (own, place) => {
      for (const body of own) await ask(place, body);
    }),
  );
  const ms = performance.now() - begin;
  for (const agent of open) agent.destroy();
  return ms / requests;
}

let addresses = 0;
/** Limits count for each address. */
function nextAddress(): string {
  addresses++;
  return `127.1.${addresses >> 8}.${addresses & 255}`;
}

/** How often each weld was changed. */
const edits: number[] = [];
let next = 0;

/** Other remarks for welds that nobody else changes: the connection at each place has its own. */
function bodyOf(changes: number, place: number): string {
  if (changes === 0) return '';
  const ops = Array.from({ length: changes }, () => {
    const weld = (next++ * PLACES + place) % WELDS;
    const count = edits[weld] ?? 0;
    edits[weld] = count + 1;
    return {
      ...{ opId: randomUUID(), rk: `wl.weld|p1/w${weld}`, action: 'put', baseRev: count + 1 },
      ...{ set: { remark: `Kök ${count}` }, unset: [], base: { remark: `Kök ${count - 1}` }, baseAbsent: [] },
    };
  });
  return JSON.stringify({ ops });
}
