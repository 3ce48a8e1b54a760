// What the drawing library keeps, as every store answers it. Times are texts as the store writes them.

/** The symbols of a drawing; null for one to the AS standard. */
export type LibraryStandard = 'ISO' | 'AWS' | null;

export interface LibraryUser {
  /** In a shared folder the name itself. */
  id: string;
  name: string;
  email: string;
  /** "admin", "editor" or "viewer"; a server may know others. */
  role: string;
}

export interface LibrarySession {
  token: string;
  user: LibraryUser;
}

export interface DrawingMeta {
  /** 15 characters of a to z and 0 to 9. A save that waits for the server has one of its own. */
  id: string;
  title: string;
  tags: string[];
  standard: LibraryStandard;
  ownerId: string;
  ownerName?: string;
  updatedById?: string;
  updatedByName?: string;
  createdAt: string;
  /** A save tells by it whether a colleague was quicker: compared for equality, never as a time. */
  updatedAt: string;
  deleted: boolean;
  thumbUrl?: string;
  /** Absent where nobody looked. */
  favorite?: boolean;
}

export interface DrawingQuery {
  query?: string;
  /** Every one has to match. */
  tags?: readonly string[];
  standard?: 'ISO' | 'AWS';
  /** Only this owner's drawings. An exact id in the query finds its drawing whoever owns it. */
  ownerId?: string;
  favoritesOnly?: boolean;
  /** From 1. */
  page?: number;
  perPage?: number;
}

export interface DrawingPage {
  items: DrawingMeta[];
  page: number;
  perPage: number;
  totalItems: number;
  totalPages: number;
  fromCache?: boolean;
}

export interface DrawingFile {
  meta: DrawingMeta;
  /** The drawing as its file holds it. */
  vnl: string;
}

export interface SaveInput {
  /** The drawing that changes; absent for a new one. */
  id?: string;
  /** The id that a new drawing gets. One whose answer was lost can be sent again under it and is stored once. */
  newId?: string;
  title: string;
  tags: readonly string[];
  standard: LibraryStandard;
  vnl: string;
  thumbPng?: Uint8Array<ArrayBuffer>;
  /** `updatedAt` as the editor last saw it: the save fails when the drawing has changed since. */
  baseUpdatedAt?: string;
  note?: string;
}

export interface SaveResult {
  /** The drawing as it is stored. The id is a new one when the drawing had been deleted. */
  meta: DrawingMeta;
  /** It only waits for the server. */
  queued?: boolean;
}

export interface RevisionMeta {
  id: string;
  drawingId: string;
  rev: number;
  editedById?: string;
  editedByName?: string;
  note?: string;
  createdAt: string;
}

export interface RevisionFile {
  meta: RevisionMeta;
  vnl: string;
}

export interface TemplateMeta {
  id: string;
  title: string;
  category: string;
  /** Absent where the store keeps none: no form asks for it there. */
  description?: string;
  thumbUrl?: string;
  updatedAt?: string;
}

/** On an update, what is absent stays as it is. */
export interface TemplateInput {
  title?: string;
  category?: string;
  description?: string;
  vnl?: string;
  thumbPng?: Uint8Array<ArrayBuffer>;
}

export interface TemplateFile {
  meta: TemplateMeta;
  vnl: string;
}

export interface LibraryComment {
  id: string;
  drawingId: string;
  authorId: string;
  authorName?: string;
  text: string;
  createdAt: string;
}

export interface LibraryNotification {
  id: string;
  /** On the user's own drawing, or on one that the user commented on. */
  kind: 'comment' | 'reply';
  actorId?: string;
  actorName?: string;
  drawingId?: string;
  drawingTitle?: string;
  commentId?: string;
  /** How the comment begins. */
  text: string;
  read: boolean;
  createdAt: string;
}

export interface ChatDrawingRef {
  id: string;
  title: string;
  ownerName?: string;
  /** Gone or deleted. */
  missing?: boolean;
}

export interface ChatMessage {
  id: string;
  channel: string;
  authorId: string;
  authorName: string;
  text: string;
  imageUrl?: string;
  drawings: ChatDrawingRef[];
  created: string;
}

export interface ChatInput {
  /** Sent again under it, the message is stored once. */
  newId?: string;
  channel?: string;
  text?: string;
  image?: Blob;
  drawingIds?: readonly string[];
}

export interface ChatQuery {
  channel?: string;
  /** Only newer messages than this time. */
  after?: string;
  /** Only older ones. */
  before?: string;
  /** 1 to 100. */
  limit?: number;
}
