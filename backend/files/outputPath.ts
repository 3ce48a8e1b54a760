// Where a new file goes: into the place that an environment variable names, for unattended runs, else where the user says.
import path from 'node:path';
import { type FileFilter, saveFile } from '#backend/platform/dialogs.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import { hasExt, withoutExt } from '#model/fileName.ts';
import { exists } from './missingFile.ts';

export interface OutputQuery {
  /** The environment variable that answers instead of the user. */
  variable: string;
  /** The extension without its point. */
  ext: string;
  /** A safe file name, with or without the extension. */
  name: string;
  /** What the dialog offers, a path or a bare name. */
  proposal: string;
  filters: FileFilter[];
}

/** What a dialog offers: the name inside the folder, or alone when there is none. */
export const demoDir = (folder: string | null, name: string): string => path.join(folder ?? '', name);

/** Null when the user cancelled. */
export async function outputPath(window: AppWindow, query: OutputQuery): Promise<string | null> {
  const { variable, ext, name, filters } = query;
  const given = envOutPath(variable, ext, withoutExt(name, ext));
  if (given !== null) return given;
  for (let { proposal } = query; ; ) {
    const chosen = await saveFile(window, { proposal, filters });
    if (!chosen) return null;
    if (hasExt(chosen, ext)) return chosen;
    // The dialog has asked about replacing the name without the extension, not about this one.
    proposal = `${chosen}.${ext}`;
    if (!(await exists(proposal))) return proposal;
  }
}

/** The file that the variable names, or the file of this name in the folder that it names. */
export function envOutPath(variable: string, ext: string, name: string): string | null {
  const value = process.env[variable];
  if (!value) return null;
  return hasExt(value, ext) ? path.resolve(value) : path.resolve(value, `${name}.${ext}`);
}
