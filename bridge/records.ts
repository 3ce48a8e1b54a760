// The record files: one JSON text for each kind, loaded and saved whole. The page knows one of them as its session.
import type { Bilingual } from '#model/language.ts';
import type { SyncKind } from '#model/sync/schema.ts';

export const DATA_KINDS = ['weldlog', 'welders', 'field', 'oturum', 'inspection'] as const;
export type DataKind = (typeof DATA_KINDS)[number];

export const KIND_NAMES: Readonly<Record<DataKind, Bilingual>> = {
  weldlog: { tr: 'Weld log', en: 'Weld log' },
  welders: { tr: 'Kaynakçılar', en: 'Welders' },
  field: { tr: 'Saha', en: 'Field' },
  oturum: { tr: 'Çizim oturumu', en: 'Drawing session' },
  inspection: { tr: 'Malzeme muayene', en: 'Material inspection' },
};

/** Records that come from the LAN. Each save names the mark of the text from which it grew. */
export interface MarkedText {
  /** Null when there are none. */
  text: string | null;
  mark: string;
  /** The text holds only what differs from the records that the page has named. */
  isPart?: true;
}

/** Records that the page and the back end both have: those of a load or, from 1 on, of a save that grew from it. */
export interface SharedRecords {
  mark: string;
  save: number;
}

/** The page numbers the saves of each mark. */
export interface SaveNumber {
  number: number;
  /** The text holds only what differs from this save, or with 0 from the load. */
  since?: number | undefined;
}

/** What a load answers: from this computer's own files only the text, null for no file. */
export type LoadedText = string | null | MarkedText;
/**
 * Nothing was saved. "stale": the mark is unknown now; the page keeps its edits, loads again and saves then. "part": what
 * has changed does not say enough here; the page sends the whole text.
 */
export type SaveRefusal = 'stale' | 'part' | undefined;

type Loads = { [Channel in `${SyncKind}:load`]: (has?: SharedRecords) => LoadedText };
type Saves = { [Channel in `${SyncKind}:save`]: (text: string, mark?: string, save?: SaveNumber) => SaveRefusal };
export interface RecordRequests extends Loads, Saves {
  /** The page may soon ask for the weld log, which is the largest of them. */
  'weldlog:ahead': () => void;
}
