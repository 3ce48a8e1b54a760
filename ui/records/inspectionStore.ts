// The inspections of the page.
import { create } from 'zustand';
import { changed, edited } from '#model/change.ts';
import { heatInInspection } from '#model/inspection/record/heatInInspection.ts';
import { emptyRecord, type InspectionRecord, isNumbered } from '#model/inspection/record/inspection.ts';
import { type InspectionFile, normalizeFile } from '#model/inspection/record/inspectionFile.ts';
import { lotMembers } from '#model/inspection/record/lots.ts';
import { nextLotId, nextNo, renumbered, yearOf } from '#model/inspection/record/numbers.ts';
import { withoutMissing } from '#model/read.ts';
import type { NameKind, Rewrite } from '#model/writtenNames.ts';
import { maxSeq } from '#model/yearSeq.ts';
import { notifyError } from '#ui/feedback/notifyError.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { guard } from './access/rights.ts';
import { allocNumber } from './store/lanNumbers.ts';
import { RecordStore, type UndoState } from './store/recordStore.ts';
import type { StepLink } from './store/SnapshotHistory.ts';

const TEXTS = texts({
  noServerNumber: { tr: 'Numara sunucudan alınamadı.', en: 'Number could not be obtained from the server.' },
});

/** Answers the very same record when there is nothing to change. */
export type InspectionEdit = (record: InspectionRecord) => InspectionRecord;

interface InspectionState extends InspectionFile, UndoState {
  /** A record that another screen asks the page to open. */
  focusId: string | null;
  focus(id: string | null): void;
  /** True when the records are there; else the user has been told why not. */
  load(): Promise<boolean>;
  undo(): Promise<boolean>;
  redo(): Promise<boolean>;
  /** Answers the new record's id, as do the next two; null when it is refused or there is no such record. */
  add(patch?: Partial<InspectionRecord>): string | null;
  /** The same item once more, without its heat, its certificate and its results. */
  duplicate(id: string): string | null;
  /** The next sample of its lot. A record without one becomes the first sample of a new lot. */
  addLotSample(id: string, size?: string): string | null;
  /** Answers whether something is different now. The link undoes and redoes what the change did elsewhere. */
  update(id: string, edit: InspectionEdit, link?: StepLink): boolean;
  /** After a correction elsewhere, whose step takes it back: it is none of its own. */
  amendNames(kind: NameKind, rewrite: Rewrite): void;
  remove(id: string): boolean;
}

/** The ids of inspections that were numbered while nobody knew yet which numbers the file holds. */
const early = new Set<string>();

const records: RecordStore<InspectionFile> = new RecordStore<InspectionFile>({
  kind: 'inspection',
  read: normalizeFile,
  delay: 400,
  undoes: ['records'], // a number that was given and undone is not given again
  settle(next, before) {
    const file = changed(next, { seq: maxSeq(next.seq, before.seq) });
    if (!records.loaded || early.size === 0) return file;
    const settled = renumbered(file, early);
    early.clear();
    return settled;
  },
  failed: {
    load: {
      tr: 'Muayene kayıtları okunamadı! Dosyaya dokunulmadı; disk ve klasör iznini denetleyip yeniden açın.',
      en: 'Inspection records could not be read! The file was left as it is; check disk and folder access and open it again.',
    },
    save: {
      tr: 'Muayene kayıtları kaydedilemedi! Değişiklikler yalnız bu oturumda; disk ve klasör iznini denetleyin.',
      en: 'Inspection records could not be saved! Changes exist only in this session; check disk and folder access.',
    },
  },
});

type Records = readonly InspectionRecord[];

const editRecords = (edit: (records: Records) => Records, link?: StepLink): boolean =>
  records.edit((file) => changed(file, { records: edit(file.records) }), link);

/** A change to some records that no undo takes back. */
const amendRecords = (edit: InspectionEdit): void =>
  records.amend((file) => changed(file, { records: edited(file.records, edit) }));

const find = (id: string) => records.file.records.find((one) => one.id === id);

const tellNoNumber = () => notifyError(textsNow(TEXTS).noServerNumber);

/** The number of a new record. In the LAN it is empty, and the server's follows. */
function newNo(id: string, date: string): string {
  const allocated = allocNumber({ kind: 'insp', year: yearOf(date) });
  if (allocated) {
    const take = (no: string) => amendRecords((one) => (one.id === id && !isNumbered(one) ? { ...one, no } : one));
    allocated.then(take, tellNoNumber);
    return '';
  }
  const { no, year, seq } = nextNo(records.file, date);
  if (records.loaded) records.amend((file) => changed(file, { seq: maxSeq(file.seq, { [year]: seq }) }));
  else early.add(id);
  return no;
}

/** What another inspection of the same item has in common with this one. */
function alike(source: InspectionRecord) {
  const { family, standardId, context, mainProject, project, discipline, inspector } = source;
  const { qtyAccepted: _, ...item } = source.item;
  return { family, standardId, context, item, mainProject, project, discipline, inspector };
}

/** A new record of today, with its number. */
function made(patch: Partial<InspectionRecord>): InspectionRecord {
  const record = emptyRecord(withoutMissing(patch));
  return { ...record, no: patch.no || newNo(record.id, record.date) };
}

const insertBefore = (list: Records, id: string, record: InspectionRecord): Records =>
  list.toSpliced(
    list.findIndex((one) => one.id === id),
    0,
    record,
  );

export const useInspection = create<InspectionState>()((set) => ({
  ...records.shownIn(set),
  focusId: null,
  focus: (focusId) => set({ focusId }),
  load: () => records.load(),
  undo: () => records.undo(),
  redo: () => records.redo(),

  add(patch = {}) {
    const record = made(patch);
    editRecords((all) => [record, ...all]);
    return record.id;
  },
  duplicate(id) {
    const source = find(id);
    if (!source) return null;
    const { item, ...rest } = alike(source);
    const record = made({ ...rest, item: { ...item, heatNo: '', mtcNo: '' } });
    editRecords((all) => insertBefore(all, id, record));
    return record.id;
  },
  addLotSample(id, typedSize) {
    const source = find(id);
    if (!source) return null;
    const size = typedSize ?? source.lot?.size ?? source.item.qty;
    const sample = made(alike(source));
    if (source.lot) {
      const taken = lotMembers(records.file.records, source.lot.id).map(({ lot }) => lot?.sample ?? 0);
      const lot = { ...source.lot, size, sample: Math.max(0, ...taken) + 1 };
      editRecords((all) => insertBefore(all, id, { ...sample, lot }));
      return sample.id;
    }
    const joined = (all: Records, lot: string): Records =>
      edited(all, (one) => {
        const place = [id, sample.id].indexOf(one.id) + 1;
        return place > 0 && !one.lot ? { ...one, lot: { id: lot, size, sample: place } } : one;
      });
    const allocated = allocNumber({ kind: 'lot', year: yearOf(sample.date) });
    const own = allocated ? undefined : nextLotId(records.file.records, sample.date);
    editRecords((all) => {
      const next = insertBefore(all, id, sample);
      return own ? joined(next, own) : next;
    });
    // Where the sample was undone, its source is in no lot.
    const take = (lot: string) =>
      records.amend((file) => {
        const isThere = file.records.some((one) => one.id === sample.id);
        return isThere ? changed(file, { records: joined(file.records, lot) }) : file;
      });
    allocated?.then(take, tellNoNumber);
    return sample.id;
  },
  update: (id, edit, link) =>
    editRecords(
      (all) =>
        edited(all, (one) => {
          const next = one.id === id ? edit(one) : one;
          return next === one ? one : { ...next, updatedAt: new Date().toISOString() };
        }),
      link,
    ),
  amendNames(kind, rewrite) {
    if (kind !== 'heat') return;
    const updatedAt = new Date().toISOString();
    amendRecords((record) => {
      const next = heatInInspection(record, rewrite);
      return next === record ? record : { ...next, updatedAt };
    });
  },
  remove: (id) => editRecords((all) => (find(id) ? all.filter((one) => one.id !== id) : all)),
}));

guard(useInspection, 'inspection', {
  add: { add: null, duplicate: null, addLotSample: null },
  edit: { update: false, undo: false, redo: false },
  delete: { remove: false },
});

/** Writes what is not saved yet. False when that failed. */
export const flushInspectionSave = (): Promise<boolean> => records.flush();
