// How the library fails. A caller branches by the class first, then by the code; the message is for the user.
import { type LibTextCode, type LibTextValues, libText } from './libText.ts';

export class LibraryError extends Error {
  readonly status: number | undefined;
  /** The code of the message, or of the class; absent for a message of its own. */
  readonly code: LibTextCode | 'feature' | undefined;

  constructor(message: string, status?: number, code?: LibTextCode | 'feature', options?: ErrorOptions) {
    super(message, options);
    this.name = new.target.name;
    this.status = status;
    this.code = code;
  }
}

export const libError = (code: LibTextCode, status?: number, values?: LibTextValues): LibraryError =>
  new LibraryError(libText(code, values), status, code);

/** There was no answer: the only failure after which a save may wait and a kept copy be shown. */
export class OfflineError extends LibraryError {
  constructor(message: string = libText('offline'), options?: ErrorOptions) {
    super(message, undefined, 'offline', options);
  }
}

/** Nobody is signed in, or the sign-in no longer holds. */
export class AuthError extends LibraryError {
  constructor(code: 'auth' | 'authBad' | 'loginFirst' = 'auth', message: string = libText(code)) {
    super(message, 401, code === 'authBad' ? code : 'auth');
  }
}

export class NotFoundError extends LibraryError {
  constructor(message: string = libText('notFound'), code: LibTextCode = 'notFound') {
    super(message, 404, code);
  }
}

export class PermissionError extends LibraryError {
  constructor(message: string = libText('permission'), code: LibTextCode = 'permission') {
    super(message, 403, code);
  }
}

/** The stored drawing has changed since the editor read it. */
export class ConflictError extends LibraryError {
  readonly serverUpdatedAt: string;

  constructor(serverUpdatedAt: string) {
    super(libText('conflict'), 409, 'conflict');
    this.serverUpdatedAt = serverUpdatedAt;
  }
}

const FEATURE_TEXTS = {
  comments: 'featureComments',
  chat: 'featureChat',
  notifications: 'featureNotifications',
} as const;
export type LibraryFeature = keyof typeof FEATURE_TEXTS;

/** The library has no place for it. */
export class FeatureUnavailableError extends LibraryError {
  readonly feature: LibraryFeature;

  constructor(feature: LibraryFeature) {
    super(libText(FEATURE_TEXTS[feature]), 404, 'feature');
    this.feature = feature;
  }
}
