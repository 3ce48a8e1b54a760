// How other screens ask the library's dialog to open in a certain way.
import { create } from 'zustand';
import { useStore } from '#ui/drawing/store.ts';

/** A drawing whose comments are wanted. */
export interface CommentsRequest {
  id: string;
  title: string;
  ownerId?: string;
}
export type AuthMode = 'login' | 'signup';

interface LibNotify {
  commentsRequest: CommentsRequest | null;
  authRequest: AuthMode | null;
  requestComments(request: CommentsRequest | null): void;
  requestAuth(mode: AuthMode | null): void;
}

export const useLibNotify = create<LibNotify>()((set) => ({
  commentsRequest: null,
  authRequest: null,
  requestComments: (commentsRequest) => set({ commentsRequest }),
  requestAuth: (authRequest) => set({ authRequest }),
}));

/** Opens the library for somebody who wants to sign in or up. */
export function openAuth(mode: AuthMode): void {
  useLibNotify.getState().requestAuth(mode);
  useStore.getState().setLibraryOpen(true);
}
