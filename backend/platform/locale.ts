import { runProgram } from './program.ts';

/**
 * What to add to the environment of a program on Linux, so that it can read file names and typed letters beyond ASCII:
 * nothing, unless the user's locale isn't installed or none is set, as in a bare container.
 */
export async function readableLocale(): Promise<NodeJS.ProcessEnv> {
  if (process.platform !== 'linux') return {};
  const { code, stdout, stderr } = await runProgram('locale', ['charmap']);
  const isReadable = stdout.trim() === 'UTF-8' && stderr === ''; // it complains of a locale that isn't installed
  if (isReadable || code === 'ENOENT') return {};
  const { LANGUAGE, LC_ALL, LC_MESSAGES, LANG } = process.env;
  return { LC_ALL: 'C.UTF-8', LANGUAGE: LANGUAGE || LC_ALL || LC_MESSAGES || LANG }; // the texts keep their language
}
