// File dialogs on macOS, shown by its own script runner.
import { existsSync } from 'node:fs';
import type { DialogRequest } from './dialogs.ts';
import { type Ending, runProgram } from './program.ts';

const METHOD = { open: 'chooseFile', save: 'chooseFileName', folder: 'chooseFolder' };

/** Reads the request from its argument, so that nothing in it can become script. */
const SCRIPT = `function run([request]) {
  const { method, options } = JSON.parse(request);
  const app = Application.currentApplication();
  app.includeStandardAdditions = true;
  app.activate();
  if (options.defaultLocation) options.defaultLocation = Path(options.defaultLocation);
  return JSON.stringify([].concat(app[method](options)).map(String));
}`;

export async function askOsascript(request: DialogRequest, signal: AbortSignal): Promise<string[] | null> {
  const args = ['-l', 'JavaScript', '-e', SCRIPT, osascriptRequest(request)];
  return osascriptAnswer(await runProgram('osascript', args, { signal }));
}

export function osascriptRequest({ kind, title, folder, name, filters, multiple }: DialogRequest): string {
  const types = filters.flatMap(({ extensions }) => extensions);
  const options = {
    withPrompt: title,
    defaultLocation: folder && existsSync(folder) ? folder : undefined, // a missing one is an error there
    defaultName: kind === 'save' ? name : undefined,
    ofType: kind === 'open' && types.length > 0 && !types.includes('*') ? types : undefined,
    multipleSelectionsAllowed: multiple || undefined,
  };
  return JSON.stringify({ method: METHOD[kind], options });
}

export function osascriptAnswer({ code, stdout, stderr }: Ending): string[] | null {
  if (code === 0) return JSON.parse(stdout);
  if (stderr.includes('-128')) return null; // cancelled
  throw new Error(`osascript: ${stderr.trim() || code}`);
}
