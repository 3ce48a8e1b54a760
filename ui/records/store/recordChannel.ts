// Where the record files lie: behind the bridge, or in the page's own storage when it runs in a plain browser.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { LoadedText, SaveNumber, SaveRefusal, SharedRecords } from '#bridge/records.ts';
import type { SyncKind } from '#model/sync/schema.ts';

export interface RecordChannel {
  /** Null for no file, or a damaged one that nothing could repair. In the LAN, `has` is what the page need not get again. */
  load(has?: SharedRecords): Promise<LoadedText>;
  /** The mark is that of the text from which this one grew. */
  save(text: string, mark?: string, save?: SaveNumber): Promise<SaveRefusal>;
}

/** Where they lie in a plain browser. */
export const PAGE_KEY: Record<SyncKind, string> = {
  weldlog: 'vnl.weldlog.projects',
  welders: 'vnl.welders',
  inspection: 'vnl.inspection',
  field: 'vnl.field.sessions',
};

export const recordChannel = (kind: SyncKind): RecordChannel => (hasBridge() ? api[kind] : inPage(PAGE_KEY[kind]));

const inPage = (key: string): RecordChannel => ({
  async load() {
    const text = localStorage.getItem(key);
    try {
      JSON.parse(text ?? 'null');
      return text;
    } catch {
      localStorage.setItem(`${key}.bozuk`, text ?? ''); // when this fails, the load does: nothing is saved over it
      return null;
    }
  },
  async save(text) {
    localStorage.setItem(key, text);
    return undefined;
  },
});
