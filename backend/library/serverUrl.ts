// The address of the drawing-library server, as it is set for everybody who has not chosen another.
import { textOf } from '../../model/read.ts';

export const DEFAULT_SERVER_URL = 'https://library.trivane.example';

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
