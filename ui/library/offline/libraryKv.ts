import { api } from '#bridge/api.ts';
import { jsonOf } from '../provider/jsonOf.ts';

/** What the page keeps for the library between runs: texts by their keys. */
export interface LibraryKv {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

/** Whatever begins with "vnl:queue" is on the disk when the call answers, and is never given up to make room. */
export const kvStorage: LibraryKv = {
  get: api.library.kvGet,
  set: api.library.kvSet,
  remove: api.library.kvRemove,
};

export const storedJson = async (kv: LibraryKv, key: string): Promise<unknown> => jsonOf(await kv.get(key));
