// One running instance for each application-data folder. A later start hands its command line over and ends.
import { createHash } from 'node:crypto';
import { mkdir, rm, rmdir, stat } from 'node:fs/promises';
import { connect, createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';

type OnSecond = (argv: string[], cwd: string) => void;

/** In ms: for one answer, for a gate that a crash left closed, and for the whole claim. */
const LIMIT = { answer: 5000, gate: 5000, claim: 20_000 };

/** Null when the running instance has taken this start over. Once the server is closed, the next start is a first one. */
export async function claimInstance(dir: string, onSecond: OnSecond): Promise<Server | null> {
  await mkdir(dir, { recursive: true });
  const address = addressOf(dir);
  const gate = path.join(dir, 'instance.gate');
  for (const begin = Date.now(); Date.now() - begin < LIMIT.claim; await sleep(20)) {
    let answer = await handOver(address);
    if (answer === 'taken') return null;
    if (answer === 'silent' || !(await enter(gate))) continue;
    // Only one start at a time gets here. Without that, one could take the socket of another for a crash's remains.
    try {
      answer = await handOver(address);
      if (answer === 'taken') return null;
      if (answer === 'silent') continue;
      if (process.platform !== 'win32') await rm(address, { force: true });
      return await listen(address, onSecond);
    } finally {
      await rmdir(gate).catch(() => {}); // taken for a crash's remains itself
    }
  }
  throw new Error('Trivane zaten çalışıyor ama yanıt vermiyor.\nTrivane is already running, but does not answer.');
}

export function addressOf(dir: string, platform = process.platform, env = process.env): string {
  const id = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 16);
  if (platform === 'win32') return `\\\\.\\pipe\\trivane-${id(dir.toLowerCase())}`;
  const own = path.join(dir, 'instance.sock');
  // A socket's path holds about 104 bytes.
  return Buffer.byteLength(own) < 100 ? own : path.join(env.XDG_RUNTIME_DIR || tmpdir(), `trivane-${id(dir)}.sock`);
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
async function handOver(address: string): Promise<'taken' | 'nobody' | 'silent'> {
  const line = connect(address);
  line.setTimeout(LIMIT.answer, () => line.destroy());
  const answer = new Promise<'taken' | 'nobody' | 'silent'>((resolve) => {
    onMessage(line, (text) => {
      resolve(text === TAKEN ? 'taken' : 'silent');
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

const TAKEN = 'ok';

function listen(address: string, onSecond: OnSecond): Promise<Server> {
  const server = createServer((line) => {
    line.setTimeout(LIMIT.answer, () => line.destroy());
    line.on('error', () => {}); // the other start is gone
    onMessage(line, (text) => {
      try {
        if (!server.listening) throw new Error('This instance is ending: the other start shall be the next.');
        const { argv, cwd } = JSON.parse(text);
        onSecond(argv, cwd);
        line.end(`${TAKEN}\n`);
      } catch {
        line.destroy();
      }
    });
  });
  return new Promise((resolve, reject) => {
    server.once('error', reject).listen(address, () => resolve(server));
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
