// Updates come with the installation's own channel: the requests do nothing and the notification is never sent.

export interface UpdateRequests {
  'update:install'(): void;
  'update:check'(): void;
}

export interface UpdateNotifications {
  'update:status': [status: unknown];
}
