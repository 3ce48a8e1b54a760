// Nozzles and manholes, as far as they can be taken hold of. Their welds are seams.
import type { LayoutSeam, TankDrawing } from '#model/tank/plates/tankLayout.ts';
import type { TankOpening } from '#model/tank/record/opening.ts';
import type { OpeningThing } from '../glyphs/thing.ts';
import type { TankPicture } from './inputs.ts';
import type { Texts } from './texts.ts';

/** The openings that the drawing shows, each with its welds. */
export function openingsOn(
  { t, layout }: TankPicture,
  view: TankDrawing,
): { opening: TankOpening; welds: readonly LayoutSeam[] }[] {
  // Grouping drops seams of other kinds and views first, so an opening whose nozzle welds are not
  // drawn here has no entry and is left out below.
  const welds = Map.groupBy(
    layout.seams.filter((seam) => seam.kind === 'N' && seam.view === view),
    ({ opening }) => opening,
  );
  return t.openings.flatMap((opening) => {
    const own = welds.get(opening.id);
    // Both conditions count: the opening must belong to this view and must have welds in it.
    return opening.zone === view && own ? [{ opening, welds: own }] : [];
  });
}

export function openingThings(
  inputs: TankPicture,
  view: TankDrawing,
  text: Texts,
  rowOf: (x: number, y: number) => number,
): OpeningThing[] {
  const isShell = view === 'shell';
  return openingsOn(inputs, view).flatMap(({ opening, welds }) => {
    // Weld 1 gives the neck and weld 2 the pad. Without a neck circle there is nothing to take
    // hold of, so no thing is made.
    const neck = welds.find(({ seq }) => seq === 1)?.circle;
    const pad = welds.find(({ seq }) => seq === 2)?.circle;
    if (!neck) return [];
    const { id, tag, pos, elevation } = opening;
    const angle = pos.mode === 'angle' ? `${pos.angle}°` : isShell ? text.bySeam : '0°';
    // On the shell the pad's circle, where there is one, is the shape; on the plans it is the
    // neck's. The row follows the neck's centre in both cases.
    return {
      ...{ kind: 'opening', id: `opening:${id}`, key: id, tag, neck, isOpen: !isShell },
      name: `${tag} — ${text.moveOpening}`,
      hint: `${tag} · ${angle} · ${isShell ? text.elevation : 'R'} ${elevation} mm — ${text.openingHint}`,
      shape: { form: 'disc', circle: (isShell && pad) || neck },
      row: rowOf(neck.cx, neck.cy),
    };
  });
}
