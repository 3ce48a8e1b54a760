// The one way to the drawing library, whatever stands behind it: a server, a shared folder, the demo.
import type {
  ChatInput,
  ChatMessage,
  ChatQuery,
  DrawingFile,
  DrawingMeta,
  DrawingPage,
  DrawingQuery,
  LibraryComment,
  LibraryNotification,
  LibrarySession,
  LibraryUser,
  RevisionFile,
  RevisionMeta,
  SaveInput,
  SaveResult,
  TemplateFile,
  TemplateInput,
  TemplateMeta,
} from './records.ts';

export interface SignUp {
  email: string;
  password: string;
  name: string;
}

/** What may be absent is a feature that this library doesn't have: its screens don't show. Every failure is a `LibraryError`. */
export interface LibraryProvider {
  /** The demo is a folder too. */
  readonly kind: 'pocketbase' | 'folder';

  currentUser(): LibraryUser | null;
  getSession?(): LibrarySession | null;
  setSession?(session: LibrarySession | null): void;
  refreshSession?(): Promise<LibraryUser>;
  /** A folder takes an empty password. */
  login(identity: string, password: string): Promise<LibraryUser>;
  /** The new user is signed in. */
  register?(account: SignUp): Promise<LibraryUser>;
  logout(): Promise<void>;

  /** The last changed come first. */
  list(query: DrawingQuery): Promise<DrawingPage>;
  get(id: string): Promise<DrawingFile>;
  save(input: SaveInput): Promise<SaveResult>;
  duplicate(id: string, title?: string): Promise<DrawingMeta>;
  remove(id: string): Promise<void>;
  /** Where its thumbnail can be shown from, for stores that have no address for it. */
  getThumb?(id: string): Promise<Uint8Array<ArrayBuffer> | null>;

  /** The highest comes first. */
  listRevisions(drawingId: string): Promise<RevisionMeta[]>;
  getRevision(id: string): Promise<RevisionFile>;

  addFavorite(drawingId: string): Promise<void>;
  removeFavorite(drawingId: string): Promise<void>;

  /** The templates by category, then title. */
  listTemplates(): Promise<TemplateMeta[]>;
  getTemplate(id: string): Promise<TemplateFile>;
  canManageTemplates?(): boolean;
  publishTemplate?(input: TemplateInput): Promise<TemplateMeta>;
  updateTemplate?(id: string, input: TemplateInput): Promise<TemplateMeta>;
  removeTemplate?(id: string): Promise<void>;

  /** The oldest comes first. */
  listComments?(drawingId: string): Promise<LibraryComment[]>;
  /** 0 for a drawing without any. */
  commentCounts?(drawingIds: readonly string[]): Promise<Map<string, number>>;
  /** The id is as that of a new drawing: sent again under it, the comment is stored once. */
  addComment?(drawingId: string, text: string, newId?: string): Promise<LibraryComment>;
  deleteComment?(id: string): Promise<void>;

  /** The newest comes first. */
  listNotifications?(options?: { unreadOnly?: boolean }): Promise<LibraryNotification[]>;
  markNotificationsRead?(ids: readonly string[] | 'all'): Promise<void>;
  /** Null where there are no notifications. */
  unreadCount?(): Promise<number | null>;

  /** The newest comes first. */
  listChat?(query?: ChatQuery): Promise<ChatMessage[]>;
  sendChat?(input: ChatInput): Promise<ChatMessage>;
  deleteChat?(id: string): Promise<void>;
}
