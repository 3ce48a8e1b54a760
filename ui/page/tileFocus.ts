// The keyboard among tiles: Tab stops at one of them and at its buttons, the arrow keys lead to the others.

/** Marks the element of a tile, with everything that can be pressed in it. It may take the focus itself. */
export const TILE = { 'data-tile': '' };

const tilesIn = (area: Element): Element[] => [...area.querySelectorAll('[data-tile]')];
const buttonsOf = (tile: Element | undefined): HTMLElement[] => [
  ...(tile instanceof HTMLElement && tile.hasAttribute('tabindex') ? [tile] : []),
  ...(tile?.querySelectorAll('button') ?? []),
];
const focus = (tile: Element | undefined) => buttonsOf(tile)[0]?.focus();

/**
 * The `ref` of the element around all tiles, which are rendered with a `tabIndex` of -1 on everything that takes the
 * focus.
 */
export function keepTileFocus(area: HTMLElement | null): (() => void) | undefined {
  if (!area) return undefined;
  let last: { tile: Element; place: number } | undefined;

  const stopAt = (stop: Element | undefined) => {
    for (const tile of tilesIn(area)) for (const button of buttonsOf(tile)) button.tabIndex = tile === stop ? 0 : -1;
  };
  const focused = ({ target }: FocusEvent) => {
    const tile = target instanceof Element && target.closest('[data-tile]');
    if (!tile) return;
    stopAt(tile);
    last = { tile, place: tilesIn(area).indexOf(tile) };
  };
  /** A search may take away the tile that is the stop, and its star the favourite that has the focus. */
  const changed = () => {
    const tiles = tilesIn(area);
    const chosen = tiles.find((tile) => buttonsOf(tile)[0]?.ariaPressed === 'true'); // Enter there changes nothing
    stopAt(tiles.find((tile) => buttonsOf(tile)[0]?.tabIndex === 0) ?? chosen ?? tiles[0]);
    if (last?.tile.isConnected === false && document.activeElement === document.body) {
      focus(tiles[last.place] ?? tiles.at(-1));
    }
  };

  changed();
  const changes = new MutationObserver(changed);
  changes.observe(area, { childList: true, subtree: true });
  area.addEventListener('focusin', focused);
  area.addEventListener('keydown', moveFocus);
  return () => {
    changes.disconnect();
    area.removeEventListener('focusin', focused);
    area.removeEventListener('keydown', moveFocus);
  };
}

function moveFocus(this: HTMLElement, event: KeyboardEvent): void {
  if (event.target instanceof Element && event.target.ariaHasPopup) return; // the arrow opens its menu
  const tiles = tilesIn(this);
  const from = tiles.find((tile) => event.target instanceof Node && tile.contains(event.target));
  const isMove = from ? /^(Arrow|Home|End)/.test(event.key) : event.key === 'ArrowDown'; // out of the search field
  if (!isMove) return;
  event.preventDefault();
  focus(from ? neighbour(tiles, from, event.key) : tiles[0]);
}

function neighbour(tiles: readonly Element[], from: Element, key: string): Element | undefined {
  const place = tiles.indexOf(from);
  if (key === 'ArrowLeft') return tiles[Math.max(0, place - 1)];
  if (key === 'ArrowRight') return tiles[place + 1];
  if (key === 'Home') return tiles[0];
  if (key === 'End') return tiles.at(-1);
  const here = from.getBoundingClientRect();
  const others = tiles.map((tile) => {
    const { x, y } = tile.getBoundingClientRect();
    return { tile, rows: key === 'ArrowDown' ? y - here.y : here.y - y, columns: Math.abs(x - here.x) };
  });
  const [nearest] = others.filter(({ rows }) => rows > 0).sort((a, b) => a.rows - b.rows || a.columns - b.columns);
  return nearest?.tile;
}
