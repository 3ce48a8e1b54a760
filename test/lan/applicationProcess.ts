// A running application of its own for a test, which steers its window through this process.
import path from 'node:path';
import { start } from '#backend/app/start.ts';
import type { Command } from '#backend/platform/devtools.ts';

/** The window's own end has no name among the commands of the page. */
export const END = 'end';

export interface Order {
  number: number;
  method: string;
  params: unknown;
}
export type Reply = { number: number; answer: unknown } | { number: number; error: string };

if (import.meta.main) {
  const page = path.join(import.meta.dirname, '../../dist/kit');
  const app = await start({ page, start: '/dev/app.html', argv: [] });
  if (!app) throw new Error('Another instance runs with this folder.');
  const { window } = app;
  const reply = (answer: Reply) => process.connected && process.send?.(answer);
  const say = window.page as (method: string, params: unknown) => ReturnType<Command>;
  process.on('message', ({ number, method, params }: Order) => {
    const done = method === END ? window.destroy() : say(method, params);
    done.then(
      (answer) => reply({ number, answer }),
      (error) => reply({ number, error: String(error) }),
    );
  });
  window.on('navigate', () => reply({ number: 0, answer: 'navigate' }));
  process.on('disconnect', () => void window.destroy()); // the test has gone
  reply({ number: 0, answer: 'open' });
  await app.ended;
  if (process.connected) process.disconnect();
}
