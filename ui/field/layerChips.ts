import { passSide, type Side } from '../../model/field/fieldPass.ts';
import type { FieldSession } from '../../model/field/fieldSession.ts';
import { compressNumbers } from '../../model/wps/passRuns.ts';

/** The passes of a side by their layers: { layer: 0, passes: "1–3, 5" }. */
export function layerChips({ passes }: Pick<FieldSession, 'passes'>, side: Side, prefix = '') {
  const placed = passes.filter((pass) => passSide(pass) === side && pass.layerIdx !== undefined);
  return [...Map.groupBy(placed, ({ layerIdx = 0 }) => layerIdx)]
    .sort(([a], [b]) => a - b)
    .map(([layer, own]) => ({
      layer,
      passes: compressNumbers(
        own.map(({ number }) => number),
        prefix,
      ),
    }));
}
