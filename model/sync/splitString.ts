// Record files as texts, on the way into records and back.
import { isRecord, type Stored } from '#model/read.ts';
import { assemble } from './assemble.ts';
import { localFieldsOf } from './localFields.ts';
import type { SyncKind } from './schema.ts';
import { type RecordSet, split } from './split.ts';

/** The indent that JSON.stringify takes: a number of spaces, or the blanks themselves when a tab is among them. */
export type Indent = number | string;

export function indentOf(text: string): Indent {
  const [, blanks = ''] = /^\s*[{[]\r?\n([ \t]+)\S/.exec(text) ?? [];
  return blanks.includes('\t') ? blanks : blanks.length;
}

export const stringifyLike = (value: unknown, indent: Indent): string => JSON.stringify(value, null, indent);

export interface SplitText {
  set: RecordSet;
  indent: Indent;
  local: Stored;
}

/** Undefined when the text is no JSON object. */
export function splitString(kind: SyncKind, text: string): SplitText | undefined {
  try {
    const document = JSON.parse(text);
    if (!isRecord(document)) return undefined;
    return { set: split(kind, document), indent: indentOf(text), local: localFieldsOf(kind, document) };
  } catch {
    return undefined;
  }
}

/** Undefined without a root record. */
export function assembleString(kind: SyncKind, set: RecordSet, indent: Indent = 0, local?: Stored): string | undefined {
  const document = assemble(kind, set, local);
  return document && stringifyLike(document, indent);
}
