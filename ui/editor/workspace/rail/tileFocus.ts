// The keyboard among tiles: Tab stops at one of them and at its star, the arrow keys lead to the others.
import { type FocusEvent, type KeyboardEvent, useLayoutEffect, useRef } from 'react';

/** Marks the element of a tile, with everything that can be pressed in it. */
export const TILE = { 'data-tile': '' };

const tilesIn = (area: Element): HTMLElement[] => [...area.querySelectorAll<HTMLElement>('[data-tile]')];
const buttonsOf = (tile: Element | undefined): HTMLElement[] => [...(tile?.querySelectorAll('button') ?? [])];

function stopAt(area: Element, stop: Element | undefined): void {
  for (const tile of tilesIn(area)) for (const button of buttonsOf(tile)) button.tabIndex = tile === stop ? 0 : -1;
}

/** For the element around all tiles. They are rendered with a `tabIndex` of -1. */
export function useTileFocus() {
  const ref = useRef<HTMLDivElement>(null);
  // After every rendering: a search may have taken away the tile that was the stop.
  useLayoutEffect(() => {
    const area = ref.current;
    if (!area) return;
    const tiles = tilesIn(area);
    if (!tiles.some((tile) => buttonsOf(tile)[0]?.tabIndex === 0)) stopAt(area, tiles[0]);
  });
  const onFocus = ({ currentTarget, target }: FocusEvent) => {
    const tile = target.closest('[data-tile]');
    if (tile) stopAt(currentTarget, tile);
  };
  return { ref, onFocus, onKeyDown: moveFocus };
}

function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  const tiles = tilesIn(event.currentTarget);
  const from = tiles.find((tile) => tile.contains(event.target as Element));
  const isMove = from ? /^(Arrow|Home|End)/.test(event.key) : event.key === 'ArrowDown'; // out of the search field
  if (!isMove) return;
  event.preventDefault();
  buttonsOf(from ? neighbour(tiles, from, event.key) : tiles[0])[0]?.focus();
}

function neighbour(tiles: readonly HTMLElement[], from: HTMLElement, key: string): HTMLElement | undefined {
  const i = tiles.indexOf(from);
  if (key === 'ArrowLeft') return tiles[i - 1];
  if (key === 'ArrowRight') return tiles[i + 1];
  if (key === 'Home') return tiles[0];
  if (key === 'End') return tiles.at(-1);
  const here = from.getBoundingClientRect();
  const away = tiles.map((tile) => {
    const { x, y } = tile.getBoundingClientRect();
    return { tile, rows: key === 'ArrowDown' ? y - here.y : here.y - y, columns: Math.abs(x - here.x) };
  });
  const nearest = away.filter(({ rows }) => rows > 0).sort((a, b) => a.rows - b.rows || a.columns - b.columns);
  return nearest[0]?.tile;
}
