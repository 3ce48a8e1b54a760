// Which parts of a record file are records of their own, so that two installations can change them at the same time.

/** The synchronised record files. The drawing session is never one of them. */
export const SYNC_KINDS = ['weldlog', 'welders', 'inspection', 'field'] as const;
export type SyncKind = (typeof SYNC_KINDS)[number];

export const isSyncKind = (kind: unknown): kind is SyncKind => SYNC_KINDS.includes(kind as SyncKind);

export interface CollectionSpec {
  coll: string;
  /** Fields that each installation chooses for itself. */
  local?: readonly string[];
  /** The parts of the record, by the name of their field. */
  children?: Readonly<Record<string, ChildSpec>>;
}

export interface ChildSpec {
  /** A list of records with ids, records by key, the first record of the list `of`, or the older form of a single one. */
  mode: 'array' | 'map' | 'mirror' | 'one';
  spec: CollectionSpec;
  of?: string;
}

const WELD: CollectionSpec = { coll: 'wl.weld' };
const REQUEST: CollectionSpec = { coll: 'wl.request' };
const TANK: CollectionSpec = {
  coll: 'tank.def',
  children: {
    plateData: { mode: 'map', spec: { coll: 'tank.plate' } },
    seamData: { mode: 'map', spec: { coll: 'tank.seam' } },
  },
};
const PROJECT: CollectionSpec = {
  coll: 'wl.project',
  children: {
    welds: { mode: 'array', spec: WELD },
    requests: { mode: 'array', spec: REQUEST },
    tanks: { mode: 'array', spec: TANK },
    tank: { mode: 'mirror', spec: TANK, of: 'tanks' },
  },
};

export const SCHEMA: Readonly<Record<SyncKind, CollectionSpec>> = {
  weldlog: { coll: 'wl.root', local: ['activeId'], children: { projects: { mode: 'array', spec: PROJECT } } },
  welders: { coll: 'wd.root', children: { welders: { mode: 'array', spec: { coll: 'wd.welder' } } } },
  inspection: { coll: 'in.root', children: { records: { mode: 'array', spec: { coll: 'in.record' } } } },
  field: {
    coll: 'fd.root',
    local: ['activeId'],
    children: { sessions: { mode: 'array', spec: { coll: 'fd.session' } } },
  },
};

/** What is known of the attachments. No file is split for it: its records are written one by one. */
export const ATT_COLL = 'att.meta';

/** The kind of each collection. */
export const COLL_KIND: ReadonlyMap<string, SyncKind | 'ekler'> = new Map([
  ...SYNC_KINDS.flatMap((kind) => families(SCHEMA[kind]).map(([coll]) => [coll, kind] as const)),
  [ATT_COLL, 'ekler'],
]);

/** The collection of the records in which those of each lie. */
export const PARENT_COLL: ReadonlyMap<string, string> = new Map(SYNC_KINDS.flatMap((kind) => parents(SCHEMA[kind])));

/** The fields of each collection's records that hold records of their own. */
export const CHILDREN: ReadonlyMap<string, Readonly<Record<string, ChildSpec>>> = new Map(
  SYNC_KINDS.flatMap((kind) => families(SCHEMA[kind])),
);

function families({ coll, children = {} }: CollectionSpec): [string, Readonly<Record<string, ChildSpec>>][] {
  return [[coll, children], ...Object.values(children).flatMap(({ spec }) => families(spec))];
}

function parents({ coll, children = {} }: CollectionSpec): [string, string][] {
  return Object.values(children).flatMap(({ spec }) => [[spec.coll, coll], ...parents(spec)]);
}
