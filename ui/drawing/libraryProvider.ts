// The drawing library as those see it who link their records to its drawings.

export interface LibraryDrawing {
  id: string;
  title: string;
  ownerId: string;
  updatedAt: string;
  deleted: boolean;
}

export interface LibraryProvider {
  list(query: { perPage: number }): Promise<{ items: LibraryDrawing[] }>;
  /** The drawing's text is that of its file. Fails when it can't be fetched. */
  get(id: string): Promise<{ meta: LibraryDrawing; vnl: string }>;
}

/** Null as long as no library is set up. */
export const getProvider = async (): Promise<LibraryProvider | null> => null;
