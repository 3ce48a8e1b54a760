/*
 * Picks a few example codes of each kind from a finished layout. Seam, segment and junction codes
 * are sorted before the list is cut, so the lowest ones show; plate codes keep the layout's order.
 */
import { byNumberedText } from '#model/collation.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { ROOF_SHELL, SHELL_BOTTOM } from '../record/keys.ts';
import type { SchemeKind } from '../record/scheme.ts';

export interface SampledCodes {
  kind: 'plate' | SchemeKind;
  codes: readonly string[];
}

/** The first codes of each kind that the tank has. */
export function schemeSample(layout: TankLayout, count = 3): SampledCodes[] {
  const { plates, seams, segments, junctionCodes } = layout;
  const along = (isSeam: (key: string) => boolean) =>
    segments.filter(({ seam }) => isSeam(seam)).map(({ code }) => code);
  const numbered: [SchemeKind, string[]][] = [
    ['V', seams.filter(({ kind }) => kind === 'V').map(({ code }) => code)],
    ['H', along((seam) => seam.startsWith('H:'))],
    ['SB', along((seam) => seam === SHELL_BOTTOM)],
    ['RS', along((seam) => seam === ROOF_SHELL)],
    ['T', [...(junctionCodes?.values() ?? [])]],
  ];
  // Plates can share a code: 'S1 S1 S1A' gives the two samples 'S1' and 'S1A'.
  const plateCodes = new Set(plates.filter(({ view }) => view === 'shell').map(({ code }) => code));
  const samples: SampledCodes[] = [
    { kind: 'plate', codes: [...plateCodes] },
    ...numbered.map(([kind, codes]) => ({ kind, codes: codes.sort(byNumberedText) })),
  ];
  // A kind without codes is left out, such as 'T' where the junctions aren't numbered.
  return samples
    .filter(({ codes }) => codes.length > 0)
    .map(({ kind, codes }) => ({ kind, codes: codes.slice(0, count) }));
}
