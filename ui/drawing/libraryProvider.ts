// The drawing library as those see it who link their records to its drawings.

export interface LibraryDrawing {
  id: string;
  title: string;
  tags: string[];
  ownerId: string;
  updatedAt: string;
  deleted: boolean;
}

export interface LibraryProvider {
  list(query: { perPage: number }): Promise<{ items: LibraryDrawing[] }>;
  /** The drawing's text is that of its file. Fails when it can't be fetched. */
  get(id: string): Promise<{ meta: LibraryDrawing; vnl: string }>;
}

type Get = () => Promise<LibraryProvider | null>;
let get: Get = async () => null;

/** `ui/app` hands in the library's own, which this folder doesn't know. */
export function getProviderBy(next: Get): void {
  get = next;
}

/** Null as long as no library is set up. */
export const getProvider: Get = () => get();
