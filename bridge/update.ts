// Updates come with the installation's own channel: the requests do nothing and the notification is never sent.

export interface UpdateRequests {
  'update:install'(): void;
  'update:check'(): void;
}

export interface UpdateStatus {
  state: 'available' | 'downloading' | 'ready' | 'error';
  version?: string;
  /** How much of it is here. */
  percent?: number;
  message?: string;
}

export interface UpdateNotifications {
  'update:status': [status: UpdateStatus];
}
