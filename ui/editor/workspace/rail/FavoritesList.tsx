import { Star } from 'lucide-react';
import { type DragEvent, useState } from 'react';
import { useStore } from '#ui/drawing/store.ts';
import { isLeaving } from '#ui/kit/entry/dragging.ts';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import { TILES } from '../../canvas/tiles/paletteTiles.ts';
import styles from './Flyout.module.css';
import { ObjectTile } from './ObjectTile.tsx';

/** The type under which a dragged favourite carries its place in the list. */
const FAV_MIME = 'application/x-vnl-fav';

/** The favourites that this version knows. The others keep their places unseen. */
export function FavoritesList() {
  const t = useLookup();
  const favorites = useStore((state) => state.favorites);
  const move = useStore((state) => state.moveFavorite);
  const [over, setOver] = useState<string | null>(null);
  const tiles = favorites.flatMap((id) => TILES.get(id) ?? []);
  if (tiles.length === 0) return <Empty icon={Star} text={t('flyout.favoritesEmpty')} />;

  const enter = (event: DragEvent, id: string) => {
    if (!event.dataTransfer.types.includes(FAV_MIME)) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'move';
    setOver(id);
  };
  const drop = (event: DragEvent, id: string) => {
    setOver(null);
    const from = event.dataTransfer.getData(FAV_MIME);
    if (!/^\d+$/.test(from)) return;
    event.preventDefault();
    move(Number(from), favorites.indexOf(id));
  };
  return (
    <div className={styles.tiles}>
      {tiles.map((tile) => (
        // biome-ignore lint/a11y/noStaticElementInteractions: only a pointer drags
        <div
          key={tile.id}
          data-over={over === tile.id || undefined}
          className={styles.favorite}
          onDragStart={({ dataTransfer }) => dataTransfer.setData(FAV_MIME, `${favorites.indexOf(tile.id)}`)}
          onDragEnter={(event) => enter(event, tile.id)}
          onDragOver={(event) => enter(event, tile.id)}
          onDragLeave={(event) => isLeaving(event) && setOver((now) => (now === tile.id ? null : now))}
          onDrop={(event) => drop(event, tile.id)}
        >
          <ObjectTile tile={tile} />
        </div>
      ))}
    </div>
  );
}
