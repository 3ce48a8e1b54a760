// An order to the NDT company: one numbered sheet of a day, with a row for each weld and method.
import {
  codeOr,
  day,
  distinct,
  type Factory,
  idBy,
  list,
  numeric,
  optional,
  optionalText,
  type Reader,
  type RecordOf,
  record,
  text,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import { optionalHeaderOverride } from './requestHeader.ts';
import type { NdtMethod } from './weld.ts';

/** Why a row was not done. */
export const NOT_DONE_REASONS = ['access', 'weather', 'equipment', 'notReady', 'permit', 'radiation', 'other'] as const;
export type NotDoneReason = (typeof NOT_DONE_REASONS)[number];

const requestItem = record({
  id: idBy(() => uid('i')),
  weldId: text,
  method: codeOr<NdtMethod>('RT'),
  /** The repair cycle that is examined: 0 for the weld as first welded. */
  cycle: (stored) => numeric(stored) ?? 0,
  /** Empty: no answer yet. */
  done: codeOr<'yes' | 'no' | ''>(''),
  reason: optionalText as Reader<NotDoneReason | '' | undefined>,
  reasonNote: optionalText,
  result: codeOr<'accept' | 'reject' | ''>(''),
  reportNo: optionalText,
  defects: optionalText,
  /** What has to be repaired. */
  location: optionalText,
  /** Goes into the weld's result; `note` belongs to the row. */
  resultNote: optionalText,
  note: optionalText,
  /** The earlier row that this one repeats. */
  carriedFrom: optionalText,
});
export interface NdtRequestItem extends RecordOf<typeof requestItem> {}
export const newRequestItem: Factory<NdtRequestItem> = requestItem.make;

const ndtRequest = record({
  id: idBy(() => uid('q')),
  /** "NDT-2025-03-14-01" */
  no: text,
  date: day,
  /** The day on which the work is to be done. */
  performDate: optional(day),
  requester: text,
  company: text,
  note: optionalText,
  /** What this request's form says otherwise than the project's. */
  header: optionalHeaderOverride,
  items: distinct(list(requestItem)) as Reader<readonly NdtRequestItem[]>,
  createdAt: text,
});
export interface NdtRequest extends RecordOf<typeof ndtRequest> {}
export const newRequest: Factory<NdtRequest> = ndtRequest.make;
export const normalizeRequest: Reader<NdtRequest> = ndtRequest;
