// The real server of the drawing library, where its program is installed.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { freePort } from '../app/freePort.ts';
import { until } from '../app/until.ts';

/** Debian's package calls it otherwise. */
const NAMES = ['pocketbase', '/usr/bin/base'];
const OURS = path.join(import.meta.dirname, '../../server');

/** A new one, with what administrators copy to theirs. Undefined where there is no such program. */
export async function startPocketBase() {
  const help = (name: string) => spawnSync(name, ['--help'], { encoding: 'utf8' }).stdout ?? '';
  const program = NAMES.find((name) => help(name).includes('superuser'));
  if (!program) return undefined;
  const folder = await mkdtemp(path.join(tmpdir(), 'trivane-pocketbase-'));
  const places = [`--dir=${folder}`, `--migrationsDir=${OURS}/pb_migrations`, `--hooksDir=${OURS}/pb_hooks`];
  // Without an administrator it would open a browser to ask for one.
  spawnSync(program, ['superuser', 'upsert', 'admin@firma.com', 'password1', ...places]);
  const address = `127.0.0.1:${await freePort()}`;
  const server = spawn(program, ['serve', `--http=${address}`, ...places], { stdio: 'ignore' });
  const url = `http://${address}`;
  await until(() =>
    fetch(`${url}/api/health`).then(
      ({ ok }) => ok,
      () => false,
    ),
  );
  return {
    url,
    async end() {
      server.kill();
      await once(server, 'exit');
      await rm(folder, { recursive: true });
    },
  };
}
