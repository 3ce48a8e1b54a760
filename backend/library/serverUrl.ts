// Addresses of the drawing-library server.
import { DEFAULT_SERVER_URL } from '#bridge/library.ts';
import { textOf } from '#model/read.ts';

/** Where the server lay before. */
export const LEGACY_SERVER_URLS = ['http://drawings.trivane.example', 'https://drawings.trivane.example'];

/** A stored address as it is used now. */
export function migrateServerUrl(address: unknown): string {
  const url = trimmedUrl(address);
  return url === '' || LEGACY_SERVER_URLS.includes(url.toLowerCase()) ? DEFAULT_SERVER_URL : url;
}

export const isServerUrl = (url: string) => /^https?:\/\/\S+$/i.test(url);

/** Without the slashes at its end. */
export const trimmedUrl = (address: unknown) => textOf(address).trim().replace(/\/+$/, '');
