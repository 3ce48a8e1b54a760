/*
 * Puts the library together from groups of methods, each made for one subject, in a single object.
 * They share one ServerLink, so a sign-in through the account methods holds for the others too.
 * Should two groups use the same name, the later one wins.
 */
import type { LibraryProvider } from '../provider/provider.ts';
import { accountOf } from './account.ts';
import { chatOf } from './chat.ts';
import { commentsOf } from './comments.ts';
import { drawingsOf } from './drawings.ts';
import { favoritesOf } from './favorites.ts';
import { notificationsOf } from './notifications.ts';
import { ServerLink, type ServerOptions } from './ServerLink.ts';
import { templatesOf } from './templates.ts';

/** The drawing library on a server. */
export function pocketBaseProvider(options: ServerOptions) {
  const link = new ServerLink(options);
  return {
    kind: 'pocketbase' as const,
    ...accountOf(link),
    ...drawingsOf(link),
    ...favoritesOf(link),
    ...templatesOf(link),
    ...commentsOf(link),
    ...notificationsOf(link),
    ...chatOf(link),
  } satisfies LibraryProvider;
}
