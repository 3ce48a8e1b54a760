// What the tank map shows and has open. It lives as long as the map is in sight; how a user has arranged the page stays.
import { flushSync } from 'react-dom';
import { create } from 'zustand';
import { isFiniteNumber, isRecord, oneOf } from '#model/read.ts';
import type { SeamJunction } from '#model/tank/numbering/junctions.ts';
import type { Point } from '#model/tank/plates/tankLayout.ts';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';
import { type HoverAnchor, type MapFilter, type MapFocus, NO_FILTER } from '../../drawing/inputs.ts';

export type MapView = 'map' | 'dash' | 'films';

export const FS_VIEWS = ['shell', 'bottom', 'both', '3d'] as const;
/** What fills the screen. */
export type FsView = (typeof FS_VIEWS)[number];

/** Which panels of the side column are open, by their ids. */
export type PanelsOpen = Readonly<Record<string, boolean>>;

/** Kept from one start to the next. */
interface Arrangement {
  /** The last one that filled the screen. */
  fsLast: FsView;
  fsSide: boolean;
  fsLegend: boolean;
  /** In px; null: as the shell needs it. */
  shellHUser: number | null;
  show3d: boolean;
  sideHidden: boolean;
  panels: PanelsOpen;
  legendOpen: boolean;
}

export interface Hovered {
  kind: 'seam' | 'plate' | 'mark';
  key: string;
  anchor: HoverAnchor;
}

/** x and y are px of the window. */
export interface OpenMenu {
  /** The key of a seam or a segment. */
  key: string;
  x: number;
  y: number;
  /** What of the drawing is there (mm). */
  at?: Point | undefined;
  /** The menu is about it, and not about the seam. */
  junction?: SeamJunction;
}

export interface CodeEdit {
  key: string;
  kind: 'seam' | 'plate';
  x: number;
  y: number;
  /** The code that the map shows. */
  value: string;
}

interface Shown {
  view: MapView;
  /** What the wizard makes: a new tank, the one that is shown, or a copy of that. */
  wizard: 'new' | 'edit' | 'copy' | null;
  /** These three: "new", or the id of what is edited. */
  opening: string | null;
  patchDlg: string | null;
  bpDlg: string | null;
  /** The id of a weld. */
  drawer: string | null;
  /** The key of a plate. */
  platePanel: string | null;
  hover: Hovered | null;
  menu: OpenMenu | null;
  markMenu: Pick<OpenMenu, 'key' | 'x' | 'y'> | null;
  edit: CodeEdit | null;
  /** A seam that has no weld yet: whether it shall get one. */
  askAdd: { key: string; code: string } | null;
  focus: MapFocus | null;
  showMarks: boolean;
  printOpen: boolean;
  rulesOpen: boolean;
  defDlg: boolean;
  fs: FsView | null;
  mapFilter: MapFilter;
  search: string;
  /** The id of an opening that waits to be dragged to its place. */
  placing: string | null;
}

export interface TankMapState extends Shown, Arrangement {}

const NOTHING_OPEN: Shown = {
  view: 'map',
  wizard: null,
  opening: null,
  patchDlg: null,
  bpDlg: null,
  drawer: null,
  platePanel: null,
  hover: null,
  menu: null,
  markMenu: null,
  edit: null,
  askAdd: null,
  focus: null,
  showMarks: true,
  printOpen: false,
  rulesOpen: false,
  defDlg: false,
  fs: null,
  mapFilter: NO_FILTER,
  search: '',
  placing: null,
};

type Kept = { [Name in keyof Arrangement]: [key: string, read: (stored: unknown) => Arrangement[Name]] };

const flag = (missing: boolean) => (stored: unknown) => (typeof stored === 'boolean' ? stored : missing);

export const SHELL_HEIGHTS = { min: 200, max: 1400 };
const isHeight = (stored: unknown): stored is number =>
  isFiniteNumber(stored) && stored >= SHELL_HEIGHTS.min && stored <= SHELL_HEIGHTS.max;

const KEPT: Kept = {
  fsLast: ['vnl.tank.fsView', (stored) => oneOf(stored, FS_VIEWS, 'shell')],
  fsSide: ['vnl.tank.fsSide', flag(true)],
  fsLegend: ['vnl.tank.fsLegend', flag(false)],
  shellHUser: ['vnl.tank.shellH', (stored) => (isHeight(stored) ? stored : null)],
  show3d: ['vnl.tank.show3d', flag(false)],
  sideHidden: ['vnl.tank.sideHidden', flag(false)],
  panels: ['vnl.tank.panels', (stored) => (isRecord(stored) ? (stored as PanelsOpen) : {})],
  legendOpen: ['vnl.tank.legendOpen', flag(false)],
};

const asArranged = (): Arrangement =>
  Object.fromEntries(Object.entries(KEPT).map(([name, [key, read]]) => [name, read(readStored(key))])) as never;

export const useTankMap = create<TankMapState>()(() => ({ ...NOTHING_OPEN, ...asArranged() }));

const { getState, setState } = useTankMap;

export const showOnMap = (change: Partial<Shown>): void => setState(change);

/** Shows it so, now and after the next start. */
export function arrange(change: Partial<Arrangement>): void {
  setState(change);
  for (const [name, value] of Object.entries(change)) writeStored(KEPT[name as keyof Arrangement][0], value);
}

/** Forgets what is open, for the next time that the map comes into sight. */
export const forgetMap = (): void => setState({ ...NOTHING_OPEN, ...asArranged() });

/** What is open about a seam, a plate or a film: those of other tanks have the same keys. */
export const forgetThings = (): void =>
  showOnMap({
    ...{ hover: null, menu: null, markMenu: null, edit: null, askAdd: null, platePanel: null, placing: null },
    focus: null,
  });

export function setFs(fs: FsView | null): void {
  showOnMap(fs ? { fs, view: 'map' } : { fs });
  if (fs) arrange({ fsLast: fs });
}

let requests = 0;

/** Brings the seam, segment or plate into view, also when it was asked for before. */
export function goto(key: string): void {
  requests++;
  showOnMap({ view: 'map', focus: { key, n: requests } });
}

export const isPanelOpen = (panels: PanelsOpen, id: string): boolean => panels[id] !== false;

export function togglePanel(id: string): void {
  const { panels } = getState();
  arrange({ panels: { ...panels, [id]: !isPanelOpen(panels, id) } });
}

/** Opens it, and the side column with it. The panel bears its id as `data-side-panel`. */
export function openPanel(id: string): void {
  flushSync(() => arrange({ panels: { ...getState().panels, [id]: true }, sideHidden: false }));
  const panel = document.querySelector(`[data-side-panel="${id}"]`);
  panel?.scrollIntoView({ block: 'nearest' });
  panel?.querySelector('button')?.focus({ preventScroll: true }); // the button that was pressed is gone
}
