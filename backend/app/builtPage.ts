import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { PageFile } from '#backend/platform/pageFiles.ts';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.woff2': 'font/woff2',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.wasm': 'application/wasm',
};

/**
 * The file of the built page behind an address of the application; none outside the page's folder. It is read in one go:
 * the page asks for many files at once, and those that it needs first are to go out first.
 */
export async function pageFile(folder: string, address: string): Promise<PageFile | undefined> {
  const file = path.join(folder, address === '/' ? 'index.html' : decodeURIComponent(address));
  if (!file.startsWith(folder + path.sep)) return undefined;
  return { type: TYPES[path.extname(file)] ?? 'application/octet-stream', body: readFileSync(file) };
}
