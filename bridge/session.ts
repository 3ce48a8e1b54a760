/** The editor's session: the open drawing with its unsaved changes, as one JSON text. */
export interface SessionRequests {
  'session:load'(): string | null;
  'session:save'(text: string): void;
  /** Keeps a copy of a stored session that can't be drawn, before a new one is written over it. */
  'session:setAside'(): void;
}
