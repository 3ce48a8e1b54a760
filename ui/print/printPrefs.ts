// On what paper each form is printed: kept for each kind of form, from one start to the next.
import { useState } from 'react';
import type { PageSize } from '#bridge/exports.ts';
import { isInch, type Units } from '#model/lengths.ts';
import { isRecord } from '#model/read.ts';
import { readStored, writeStored } from '#ui/page/pageStorage.ts';

export const FORM_PAPERS = ['A4', 'A3', 'Letter'] as const satisfies PageSize[];
type FormPaper = (typeof FORM_PAPERS)[number];

export interface PrintPrefs {
  paper: FormPaper;
  landscape: boolean;
}

/** A kind of form: its id in the storage, and how it lies as long as nobody has chosen. */
export interface PrintTarget {
  id: 'wps' | 'welderSummary' | 'weldLog' | 'daySummary';
  landscape: boolean;
}

/** The paper of the country whose units the drawing has. */
export const defaultPaper = (units: Units): 'A4' | 'Letter' => (isInch(units) ? 'Letter' : 'A4');

const keyOf = ({ id }: PrintTarget) => `trivane.print.${id}`;

export function resolvePrintPrefs(stored: unknown, units: Units, landscape: boolean): PrintPrefs {
  const prefs = isRecord(stored) ? stored : {};
  return {
    paper: FORM_PAPERS.find((paper) => paper === prefs.paper) ?? defaultPaper(units),
    landscape: typeof prefs.landscape === 'boolean' ? prefs.landscape : landscape,
  };
}

/**
 * The settings as they are now, for a print that begins outside the screen with the control. The units are those of the
 * open drawing.
 */
export const readPrintPrefs = (target: PrintTarget, units: Units): PrintPrefs =>
  resolvePrintPrefs(readStored(keyOf(target)), units, target.landscape);

/** The settings for the screen with the control. A paper that nobody has chosen follows the units. */
export function usePrintPrefs(target: PrintTarget, units: Units) {
  const [stored, setStored] = useState(() => readStored(keyOf(target)));
  function choose(patch: Partial<PrintPrefs>): void {
    const next = { ...readPrintPrefs(target, units), ...patch };
    writeStored(keyOf(target), next);
    setStored(next);
  }
  return [resolvePrintPrefs(stored, units, target.landscape), choose] as const;
}
