// A loaded page: its record stores, and what its user does in them.
import type { LoadedText, SaveNumber, SaveRefusal, SharedRecords } from '#bridge/records.ts';
import { readField, withActiveSession } from '#model/field/fieldSession.ts';
import { normalizeFile } from '#model/inspection/record/inspectionFile.ts';
import { readWelders } from '#model/qualification/weldersFile.ts';
import { SYNC_KINDS, type SyncKind } from '#model/sync/schema.ts';
import { split } from '#model/sync/split.ts';
import { readWeldLog, withActive } from '#model/weldlog/record/weldLogFile.ts';
import { type RecordFile, RecordStore } from '#ui/records/store/recordStore.ts';
import type { Chance } from './Chance.ts';
import { changesBetween, type Note } from './notes.ts';
import { editInspections, editTests, editWelders, editWelds, type RandomEdit } from './randomEdits.ts';
import type { Traffic } from './Traffic.ts';

/** The way to the records, as the bridge offers it. */
export interface BackEnd {
  load(kind: SyncKind, has?: SharedRecords): Promise<LoadedText>;
  save(kind: SyncKind, text: string, mark?: string, save?: SaveNumber): Promise<SaveRefusal>;
}

/**
 * The page doesn't know whose it is; the receiver of the notes adds the name.
 */
type Typed = Omit<Note, 'who'>;

/**
 * Hides the file type of each store, so that the four kinds fit into one record and can be picked
 * by chance.
 */
interface Shelf {
  store: Pick<RecordStore<object>, 'file' | 'loaded' | 'load' | 'reload' | 'undo' | 'redo' | 'leave'>;
  edit(value: string, chance: Chance): void;
}

export class Page {
  readonly #shelves: Record<SyncKind, Shelf>;
  #backEnd: BackEnd;
  #typed: (typed: Typed[]) => void;
  #isGone = false;

  constructor(name: string, backEnd: BackEnd, traffic: Traffic, typed: (typed: Typed[]) => void) {
    this.#backEnd = backEnd;
    this.#typed = typed;
    // Loads and saves of all four stores share this lane, so they reach the back end in the order
    // in which they were asked. Their answers travel in separate lanes and may overtake one
    // another.
    const lane = `${name}'s bridge`;
    // After leaving, a new request gets a promise that never settles, so the old page neither
    // reaches the back end nor sees an error. No `lost` is passed to the traffic: between page and
    // back end messages wait, but don't get lost.
    const request = <Answer>(work: () => Promise<Answer>): Promise<Answer> =>
      this.#isGone ? new Promise(() => {}) : traffic.call(lane, work);
    const shelf = <File extends object>(
      of: Omit<RecordFile<File>, 'failed' | 'delay'>,
      edit: RandomEdit<File>,
    ): Shelf => {
      const store = new RecordStore<File>({
        ...of,
        delay: 400,
        failed: { load: { tr: 'okunamadı', en: '' }, save: { tr: 'yazılamadı', en: '' } },
        channel: {
          // The back end is looked up when the request arrives, not when the store is made.
          load: (has) => request(() => this.#backEnd.load(of.kind, has)),
          save: (...saved) => request(() => this.#backEnd.save(of.kind, ...saved)),
        },
      });
      return { store, edit: (value, chance) => void store.edit((file) => edit(file, value, chance)) };
    };
    this.#shelves = {
      weldlog: shelf(
        {
          kind: 'weldlog',
          read: readWeldLog,
          undoes: ['projects', 'customStandards'],
          // Keeps the project that was active before, whatever the incoming file names as active.
          settle: (next, before) => withActive(next, before.activeId),
        },
        editWelds,
      ),
      welders: shelf({ kind: 'welders', read: readWelders, undoes: ['welders'] }, editWelders),
      inspection: shelf({ kind: 'inspection', read: normalizeFile, undoes: ['records'] }, editInspections),
      field: shelf({ kind: 'field', read: readField, settle: (next) => withActiveSession(next) }, editTests),
    };
    // Loading starts at once but isn't awaited: the answers need the traffic to move, which
    // happens after the constructor.
    for (const kind of SYNC_KINDS) void this.#shelves[kind].store.load();
  }

  fileOf(kind: SyncKind): object {
    return this.#shelves[kind].store.file;
  }

  reload(kind: SyncKind): void {
    if (!this.#isGone) this.#shelves[kind].store.reload().catch((error) => console.error(error));
  }

  async act(value: string, chance: Chance): Promise<void> {
    // The weld log stands three times among six, so it gets half of the actions. The fallback only
    // satisfies the type, as the list is never empty.
    const kind =
      chance.pick<SyncKind>(['weldlog', 'weldlog', 'weldlog', 'welders', 'inspection', 'field']) ?? 'weldlog';
    const { store, edit } = this.#shelves[kind];
    // Nothing can be typed before the records are there; such an action passes without a trace.
    if (!store.loaded) return;
    // Comparing the records before and after, instead of trusting the edit to report itself, notes
    // undo and redo in the same way.
    const before = split(kind, store.file);
    if (chance.is(0.85)) edit(value, chance);
    else await (chance.is(0.7) ? store.undo() : store.redo());
    this.#typed(changesBetween(before, split(kind, store.file)));
  }

  /** Another one takes its place. */
  leave(): void {
    // The stores leave while requests still pass, so a save started at this moment gets into the
    // queue. With the flag set first it would hang for ever.
    for (const { store } of Object.values(this.#shelves)) store.leave();
    this.#isGone = true;
  }

  /** Its stores are never forgotten, and would keep everything else alive. */
  end(): void {
    // Comes last, after the client has stopped: a request arriving later would find no back end.
    this.#backEnd = undefined as never;
    this.#typed = () => {};
  }
}
