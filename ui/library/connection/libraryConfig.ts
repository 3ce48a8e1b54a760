import { api } from '#bridge/api.ts';
import type { LibraryConfig } from '#bridge/library.ts';
import { withoutSlash } from '../rest.ts';

/** The one in force: in a demo that of its own library. */
export const loadConfig = (): Promise<LibraryConfig> => api.library.getConfig();

/** An address as it is compared: its host in any case, and with or without a slash at its end. */
export const serverOf = (address: string): string => URL.parse(withoutSlash(address))?.href ?? address;
