import { type ExecFileException, execFile } from 'node:child_process';
import { promisify } from 'node:util';

export interface Ending {
  /** The exit code, or the name of the failure: "ENOENT" when the program isn't there. */
  code: number | string;
  stdout: string;
  stderr: string;
}

/** Runs another program, without a shell, and tells how it ended. Never fails. */
export async function runProgram(
  file: string,
  args: string[],
  { env = {}, signal }: { env?: NodeJS.ProcessEnv; signal?: AbortSignal } = {},
): Promise<Ending> {
  const options = {
    env: { ...process.env, ...env },
    signal,
    maxBuffer: Number.POSITIVE_INFINITY,
    windowsHide: true, // no console
  };
  try {
    return { code: 0, ...(await promisify(execFile)(file, args, options)) };
  } catch (failure) {
    const { code, signal: end, stdout = '', stderr = '' } = failure as ExecFileException;
    return { code: code ?? end ?? '', stdout, stderr };
  }
}
