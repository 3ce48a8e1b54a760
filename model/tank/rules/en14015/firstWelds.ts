// Whoever welds a shell, and by whatever process, is examined at least once (table 30, notes 1 a and b).
import { weldersOf } from '#model/weldlog/status/projectIndex.ts';
import { cites } from '../../marks/clauses.ts';
import type { PendingNote } from '../../marks/plannedMark.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { inWeldingOrder, segMid } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { type EnOptions, enMethod, enTableRow } from './tables.ts';

/** `examined`: the keys of the seams that have a film already. */
export function firstWelds(
  context: RuleContext,
  options: EnOptions,
  seams: readonly LayoutSeam[],
  examined: ReadonlySet<string>,
): void {
  const { add, layout, weld, pending } = context;
  // Seams not welded yet drop out here, so they bring neither a mark nor a pending note. The order
  // decides which seam bears a film: the earliest one of the welder or process.
  const welded = inWeldingOrder(context, seams);
  const weldersAt = (seam: LayoutSeam) => {
    const own = weld(seam);
    return own ? weldersOf(own) : [];
  };
  // Welders of seams that already have a film count as examined from the start, wherever in the
  // order those seams come.
  const covered = new Set(welded.filter(({ key }) => examined.has(key)).flatMap(weldersAt));
  const processes = new Set<string>();
  /** On a vertical seam at that share of its length. */
  const placeOn = (seam: LayoutSeam, share: number) =>
    seam.kind === 'H' ? segMid(layout, seam.key, 1500) : share * seam.length;

  for (const seam of welded) {
    const { key, thickness } = seam;
    const method = enMethod(thickness, options);
    const welders = weldersAt(seam);
    if (welders.length === 0) {
      // The seam's process is not recorded either, so a later seam of the same process can still
      // get the process film.
      pending.push(welderMissing(seam));
      continue;
    }
    // One film serves all welders who are new on this seam. If A is covered and B is not, a seam
    // by A and B gets one film, for B.
    const missing = welders.filter((code) => !covered.has(code));
    for (const code of missing) covered.add(code);
    if (missing.length > 0) {
      const { table, page } = enTableRow(thickness, options);
      const note = `kaynakçı ${missing.join(' + ')} için en az bir muayene`;
      const source = cites.en14015(`Tablo ${table} not 1 b`, page, note);
      const extra = { welders: missing };
      add(seam, `auto:en:${key}:welder`, method, 'spot', 'enWelder', source, placeOn(seam, 0.4), extra);
    }

    const process = weld(seam)?.process?.trim() ?? '';
    if (process === '' || processes.has(process)) continue;
    // Recorded before the check below, because a film that the seam has already, from the
    // percentages or for a welder, also serves as the examination of its process. So a seam never
    // gets both a welder and a process film here.
    processes.add(process);
    if (examined.has(key) || missing.length > 0) continue;
    const note = `kaynak yöntemi ${process}: ilk düşey / yatay birleşimde en az bir muayene`;
    const source = cites.en14015('Tablo 30 not 1 a', 103, note);
    add(seam, `auto:en:${key}:proc`, method, 'spot', 'enProcess', source, placeOn(seam, 0.6));
  }
}

const welderMissing = ({ key, code }: LayoutSeam): PendingNote => ({
  key: `pend:${key}:welder`,
  seam: key,
  kind: 'welder',
  text: {
    tr: `${code}: kaynakçı atanınca belirlenecek (kaynakçı başına en az bir muayene)`,
    en: `${code}: to be set once a welder is assigned (at least one examination per welder)`,
  },
  source: cites.en14015('Tablo 30 not 1 b', 103, 'kaynakçı başına en az bir muayene'),
});
