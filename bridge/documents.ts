// Drawing files: opened, read and saved by the back end; null when the user cancelled or the path is refused.

export interface OpenedDocument {
  path: string;
  content: string;
}

interface SaveDocument {
  content: string;
  /** The file that the drawing came from; null for a new one. */
  path: string | null;
  /**
   * The version of the text that the page has last read or written there (`textVersion`); null when it can't tell.
   * Several when a crash has left it open which one is there.
   */
  version: string | null;
  suggestedName: string;
  saveAs: boolean;
}

export interface SavedDocument {
  path: string;
  /** The file's name with its ending. */
  name: string;
  /** True when a drawing of the older ending was written under the new one. */
  converted: boolean;
}

export interface DocumentRequests {
  'doc:open'(): OpenedDocument | null;
  /** Asks where to, unless the path is of a drawing that the user has chosen, now or in an earlier run. */
  'doc:save'(document: SaveDocument): SavedDocument | null;
  'doc:readPath'(path: string): OpenedDocument | null;
  'doc:pickPath'(): { path: string; name: string } | null;
  /** The drawing that waits for the page, once. Asking also tells that the page is ready. */
  'doc:pendingPath'(): string | null;
}

export interface DocumentNotifications {
  'doc:openPath': [path: string];
}
