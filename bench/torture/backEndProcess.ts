// The process that is tortured: the real back end. Its window is a stand-in, which answers every dialog.
import { EventEmitter } from 'node:events';
import { startAnswering } from '#backend/app/services.ts';
import { newShellState } from '#backend/app/shellState.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { DataNotice } from '#bridge/data.ts';
import type { FromBackEnd, ToBackEnd } from './BackEnd.ts';

const [, , appData = '', ...drawings] = process.argv;

/** What the user chooses in the next dialogs. */
let chosen: string[] | null = null;
const window = Object.assign(new EventEmitter(), {
  closed: false,
  chosen: new Set<string>(),
  notify: async () => {},
  modal: async () => chosen,
  ask: async ({ cancelId }: { cancelId: number }) => cancelId,
  reload: async () => void window.emit('navigate'),
});

const shell = newShellState();
shell.mainWindow = window as unknown as AppWindow;
for (const file of drawings) shell.readable.add(file);
const { request, finish } = await startAnswering(shell, appData);

process.on('message', async ({ id, channel, args, choice }: ToBackEnd) => {
  chosen = choice;
  const answer: FromBackEnd = { id, value: null, told: [] };
  try {
    answer.value = await (channel === 'finish' ? finish() : request(channel, args));
  } catch (error) {
    answer.failure = { message: String(error), code: (error as NodeJS.ErrnoException | null)?.code };
  }
  answer.told = (await request('data:notices', [])) as DataNotice[];
  process.send?.(answer);
});
process.on('disconnect', () => process.exit()); // the harness has gone
