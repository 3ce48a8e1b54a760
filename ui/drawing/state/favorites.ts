// The user's favourite tiles of the palette, by their ids.
import { readStored, writeStored } from '#ui/page/pageStorage.ts';
import type { Slice } from './editorState.ts';

export interface FavoritesState {
  /** In the order in which they are shown. */
  favorites: readonly string[];
  toggleFavorite(id: string): void;
  moveFavorite(from: number, to: number): void;
}

const FAV_KEY = 'vnl.favorites';

export const favoritesSlice: Slice<FavoritesState> = (set, get) => {
  const keep = (favorites: readonly string[]) => {
    writeStored(FAV_KEY, favorites);
    set({ favorites });
  };
  return {
    favorites: storedFavorites(),
    toggleFavorite: (id) => {
      const { favorites } = get();
      keep(favorites.includes(id) ? favorites.filter((other) => other !== id) : [...favorites, id]);
    },
    moveFavorite: (from, to) => {
      const { favorites } = get();
      const id = favorites[from];
      if (id !== undefined && from !== to && to in favorites) keep(favorites.toSpliced(from, 1).toSpliced(to, 0, id));
    },
  };
};

function storedFavorites(): string[] {
  const stored = readStored(FAV_KEY);
  return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : [];
}
