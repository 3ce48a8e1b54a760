// What stands in the range calculator: the drawing's own values, and over them whatever the user has entered. The form
// keeps it, because its printed copy shows it too; it is never stored.
import { useState } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isInch } from '#model/lengths.ts';
import { docDefaults, type ScopeDefaults } from '#model/wpsrules/scope/docDefaults.ts';
import { parseScopeNumber, type ScopeInputs } from '#model/wpsrules/scope/scopeLine.ts';

export const NO_CATEGORY = '—';

export interface ScopeEntries extends ScopeDefaults {
  /** Steel category of AWS D1.1; the drawing knows none. */
  awsCategory: string;
}
type Mode = ScopeInputs['mode'];

export function useScopeState() {
  const [mode, setMode] = useState<Mode>('procedure');
  const [own, setOwn] = useState<Partial<ScopeEntries>>({});
  return { mode, setMode, own, setOwn };
}
export type ScopeState = ReturnType<typeof useScopeState>;

export const scopeDefaults = (doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>): ScopeEntries => ({
  ...docDefaults(doc),
  awsCategory: NO_CATEGORY,
});

export type ScopeField = 't' | 's' | 'layers' | 'D' | 'a' | 'position' | 'process';

/** In the order in which they stand, each with the tests that ask for it. */
const FIELDS: Readonly<Record<ScopeField, (mode: Mode, entries: ScopeEntries) => boolean>> = {
  t: (mode, { regime, joint }) => mode === 'procedure' || joint === 'FW' || regime === 'AWS',
  s: (mode, { regime, joint }) => regime !== 'AWS' && (joint === 'BW' || (mode === 'procedure' && regime !== 'ISO')),
  layers: (mode, { joint }) => mode === 'welder' && joint === 'BW',
  D: () => true,
  a: (mode, { regime, joint }) => mode === 'procedure' && joint === 'FW' && regime !== 'ASME',
  position: () => true,
  process: (mode, { regime }) => mode === 'welder' || regime !== 'ISO',
};
export const shownFields = (mode: Mode, entries: ScopeEntries): ScopeField[] =>
  (Object.keys(FIELDS) as ScopeField[]).filter((name) => FIELDS[name](mode, entries));

/** Null as long as the thickness is missing that everything follows from. */
export function scopeInputs(mode: Mode, entries: ScopeEntries, { units }: DrawingDocument['settings']) {
  const imperial = isInch(units);
  const number = (name: ScopeField) => parseScopeNumber(entries[name], imperial);
  if (number(FIELDS.t(mode, entries) ? 't' : 's') === undefined) return null;
  const inputs: ScopeInputs = {
    ...entries,
    mode,
    imperial,
    impactTested: entries.impactRequired && entries.impactTested,
    t: number('t'),
    s: number('s'),
    D: number('D'),
    a: number('a'),
    layers: number('layers'),
    awsCategory: entries.awsCategory === NO_CATEGORY ? undefined : entries.awsCategory,
  };
  return inputs;
}
