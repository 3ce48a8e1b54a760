import { Star } from 'lucide-react';
import type { DragEvent, ReactNode } from 'react';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { useStore } from '#ui/drawing/store.ts';
import { TILE } from '#ui/page/tileFocus.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { Preview } from '../../canvas/tiles/Preview.tsx';
import type { PaletteTile } from '../../canvas/tiles/paletteTiles.ts';
import { placeTile } from '../../canvas/tiles/placeTile.ts';
import { TILE_MIME } from '../../canvas/tiles/takesTiles.ts';
import styles from './Tile.module.css';

/** A press places the tile's objects in the middle of the canvas, a drag where it ends. */
export function ObjectTile({ tile }: { tile: PaletteTile }) {
  const t = useLookup();
  const [width, height] = tile.picture;
  const label = t(tile.label);
  return (
    <StarWrap id={tile.id}>
      <button type="button" tabIndex={-1} title={label} className={styles.tile} onClick={() => placeTile(tile.id)}>
        <Preview objects={partsOf(tile)} size={width} height={height} />
        <span className={styles.label}>{label}</span>
      </button>
    </StarWrap>
  );
}

const known = new Map<string, readonly DrawingObject[]>();

/** Built when the tile is first shown, and never again. */
function partsOf({ id, build }: PaletteTile): readonly DrawingObject[] {
  const parts = known.get(id) ?? Object.freeze(build().objects.filter(isPart));
  known.set(id, parts);
  return parts;
}

/** Gives a tile its star, and makes it draggable. */
function StarWrap({ id, children }: { id: string; children: ReactNode }) {
  const t = useLookup();
  const isFavorite = useStore(({ favorites }) => favorites.includes(id));
  const toggle = useStore((state) => state.toggleFavorite);
  const label = t(isFavorite ? 'fav.remove' : 'fav.add');
  const begin = ({ dataTransfer, currentTarget }: DragEvent) => {
    dataTransfer.setData(TILE_MIME, id);
    dataTransfer.effectAllowed = 'copyMove';
    // It lands with its middle under the pointer.
    const picture = currentTarget.querySelector('svg');
    if (picture) dataTransfer.setDragImage(picture, picture.clientWidth / 2, picture.clientHeight / 2);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button in it does the same for the keyboard
    <div {...TILE} draggable onDragStart={begin} className={styles.wrap}>
      {children}
      <button
        type="button"
        tabIndex={-1}
        title={label}
        aria-label={label}
        aria-pressed={isFavorite}
        className={styles.star}
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => toggle(id)}
      >
        <Star size={14} strokeWidth={1.75} aria-hidden />
      </button>
    </div>
  );
}
