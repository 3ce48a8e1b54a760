// One running instance for each application-data folder. A later start hands its command line over and ends.
import { mkdir, rmdir, stat } from 'node:fs/promises';
import { connect, createServer, type Server, type Socket } from 'node:net';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { type InstanceAddress, knownAddress, newAddress } from './instanceAddress.ts';
import { ownFolder } from './ownFolder.ts';

type OnSecond = (argv: string[], cwd: string) => void;

/** In ms: for one answer, for a gate that a crash left closed, and for the whole claim. */
const LIMIT = { answer: 5000, gate: 5000, claim: 20_000 };

/** Null when the running instance has taken this start over. Once the server is closed, the next start is a first one. */
export async function claimInstance(dir: string, onSecond: OnSecond): Promise<Server | null> {
  await ownFolder(dir);
  const gate = path.join(dir, 'instance.gate');
  for (const begin = Date.now(); Date.now() - begin < LIMIT.claim; await sleep(20)) {
    let answer = await handOver(dir);
    if (answer === 'taken') return null;
    if (answer === 'silent' || !(await enter(gate))) continue;
    // Only one start at a time gets here. Without that, one could take the socket of another for a crash's remains.
    try {
      answer = await handOver(dir);
      if (answer === 'taken') return null;
      if (answer === 'silent') continue;
      return await listen(await newAddress(dir), onSecond);
    } finally {
      await rmdir(gate).catch(() => {}); // taken for a crash's remains itself
    }
  }
  throw new Error('Trivane zaten çalışıyor ama yanıt vermiyor.\nTrivane is already running, but does not answer.');
}

async function enter(gate: string): Promise<boolean> {
  try {
    await mkdir(gate);
    return true;
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EEXIST') throw failure;
    const { mtimeMs } = await stat(gate).catch(() => ({ mtimeMs: Date.now() }));
    if (Date.now() - mtimeMs > LIMIT.gate) await rmdir(gate).catch(() => {}); // another start was faster
    return false;
  }
}

/** Tells the running instance of this start. A silent one is just ending, or very busy. */
async function handOver(dir: string): Promise<'taken' | 'nobody' | 'silent'> {
  const address = await knownAddress(dir).catch(() => undefined); // it is there, but held by a virus scanner
  if (!address) return address === null ? 'nobody' : 'silent';
  const line = connect(address.path);
  line.setTimeout(LIMIT.answer, () => line.destroy());
  const answer = new Promise<'taken' | 'nobody' | 'silent'>((resolve) => {
    onMessage(line, (text) => {
      resolve(text === address.taken ? 'taken' : 'nobody'); // another program has taken the place
      line.destroy();
    });
    line.on('error', ({ code = '' }: NodeJS.ErrnoException) =>
      resolve(['ENOENT', 'ECONNREFUSED'].includes(code) ? 'nobody' : 'silent'),
    );
    line.on('close', () => resolve('silent'));
  });
  line.on('connect', async () => {
    if (process.platform === 'win32') (await import('./windows.ts')).allowForeground();
    line.write(`${JSON.stringify({ argv: process.argv, cwd: process.cwd() })}\n`);
  });
  return answer;
}

function listen({ path, taken }: InstanceAddress, onSecond: OnSecond): Promise<Server> {
  const server = createServer((line) => {
    line.setTimeout(LIMIT.answer, () => line.destroy());
    line.on('error', () => {}); // the other start is gone
    onMessage(line, (text) => {
      try {
        if (!server.listening) throw new Error('This instance is ending: the other start shall be the next.');
        const { argv, cwd } = JSON.parse(text);
        onSecond(argv, cwd);
        line.end(`${taken}\n`);
      } catch {
        line.destroy();
      }
    });
  });
  return new Promise((resolve, reject) => {
    server.once('error', reject).listen(path, () => resolve(server));
  });
}

/** A message ends with its line: a Windows pipe can't be closed in one direction only. */
function onMessage(line: Socket, receive: (text: string) => void): void {
  let text = '';
  line.setEncoding('utf8');
  line.on('data', (part: string) => {
    text += part;
    if (text.endsWith('\n')) receive(text.trimEnd());
  });
}
