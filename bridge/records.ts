// The record files: one JSON text for each kind, loaded and saved whole. The page knows one of them as its session.

export const DATA_KINDS = ['weldlog', 'welders', 'field', 'oturum', 'inspection'] as const;
export type DataKind = (typeof DATA_KINDS)[number];

export type RecordFamily = 'weldlog' | 'field' | 'welders' | 'inspection';

type Loads = { [Channel in `${RecordFamily}:load`]: () => string | null }; // null for no file
type Saves = { [Channel in `${RecordFamily}:save`]: (text: string) => void };
export interface RecordRequests extends Loads, Saves {}
