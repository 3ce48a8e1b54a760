/*
 * Shows one sketch of a tank in layered planes and joins zoom, pointer and keyboard to it. The
 * frame gives the scale, the scale decides which things are live, and both input hooks are given
 * only those. What they report comes back as the pointed, the current and the dragged thing, drawn
 * between or above the planes of the sketch. Without a frame there is no scale and no plane. Two
 * effects stand beside the rendering: one moves the view to what the host asks for, the other
 * hides the dragged thing at its old place.
 */
import { clsx } from 'clsx';
import { type ReactNode, type RefObject, useEffect, useId, useMemo, useState } from 'react';
import layers from '#ui/stage/Stage.module.css';
import { Hatches, HatchPrefix } from '../glyphs/Hatches.tsx';
import { type Scale, turned } from '../glyphs/scale.ts';
import { isShown } from '../glyphs/seen.ts';
import type { Thing } from '../glyphs/thing.ts';
import { useKept } from '../glyphs/useKept.ts';
import { lodOf } from '../look/lod.ts';
import { useFrame } from '../zoom/useFrame.ts';
import type { ZoomPan } from '../zoom/ZoomPan.ts';
import { ZoomTools } from '../zoom/ZoomTools.tsx';
import { heardKinds } from './acts.ts';
import { DragPicture } from './DragPicture.tsx';
import styles from './Drawing.module.css';
import { Highlights } from './Highlights.tsx';
import type { TankViewInputs } from './inputs.ts';
import { boxPx, Plane, planesOf } from './planes.tsx';
import type { Sketch } from './sketch.ts';
import { useKeyboard } from './useKeyboard.ts';
import { usePointer } from './usePointer.ts';

interface DrawingProps {
  sketch: Sketch;
  inputs: TankViewInputs;
  fitTip?: string;
  note?(scale: Scale): ReactNode;
}

/** A drawing of a tank that can be panned, zoomed, pointed at and walked through. */
export function Drawing({ sketch, inputs, fitTip, note }: DrawingProps) {
  const { name, content, top, detail, openings } = sketch;
  const things = useKept(sketch.things);
  const prefix = useId();
  // One text instead of a list: it is built on each render, but equal texts leave the memos below
  // untouched.
  const heard = heardKinds(inputs);
  const { pan, frame, area, layer, sheet } = useFrame(content, heard === '');
  const k = frame?.k;
  // Depends on the zoom factor and not on the frame, so a frame that differs only in its position
  // keeps the same scale object, and what is memoized on it.
  const scale = useMemo<Scale | undefined>(
    () => (k === undefined ? undefined : { k, lod: lodOf(k * detail), ...(top !== undefined && { top }) }),
    [k, detail, top],
  );
  // The kinds are looked for inside one text, which works as long as no kind's name is part of
  // another's. Before there is a scale, the level of detail counts as 0.
  const live = useMemo(
    () => things.filter((thing) => heard.includes(thing.kind) && isShown(thing, scale?.lod ?? 0)),
    [things, heard, scale],
  );
  /** The thing to which Tab goes. */
  const [current, setCurrent] = useState<string>();
  const surroundings = { handlers: inputs, things: live, scale, pan };
  // Comes before the keyboard, which needs its pointAt. A press also sets the current thing, so
  // Tab goes on from what was pressed.
  const pointer = usePointer({ ...surroundings, openings, pressed: setCurrent });
  const { pointed, dragged, isPanning, pointAt } = pointer;
  const keyboard = useKeyboard({ ...surroundings, layer, setCurrent, pointAt });
  // Neither pointing nor dragging is among the dependencies, so the planes aren't built anew for
  // each move of the pointer.
  const planes = useMemo(
    () => frame && scale && planesOf(sketch, { things, frame, scale, heard, current }),
    [sketch, things, frame, scale, heard, current],
  );
  useSought(inputs, sketch, pan);
  useLifted(layer, dragged?.thing.id);
  // Looked up among the live things: one that was hidden by zooming out loses its highlight and
  // its hint, even if its id is still the pointed one.
  const over = pointed === undefined ? undefined : live.find(({ id }) => id === pointed);
  const box = frame && boxPx(frame);
  return (
    <HatchPrefix value={prefix}>
      <div ref={area} className={styles.area} style={{ height: inputs.height }}>
        <div
          ref={sheet}
          // After a press the keys belong to the drawing.
          tabIndex={-1}
          className={styles.sheet}
          title={over?.hint}
          data-over={over && cursorOf(over)}
          data-panning={isPanning || undefined}
          {...pointer.sheet}
        />
        <div
          ref={layer}
          {...{ role: heard ? 'group' : 'img', 'aria-label': name }}
          className={clsx(layers.layer, styles.layer)}
          style={{ width: box?.width, height: box?.height }}
          {...keyboard}
        >
          {frame && scale && (
            <>
              {planes?.below}
              <Plane frame={frame}>
                <Hatches prefix={prefix} />
                <Highlights
                  {...{ scale, pointed: over, sought: soughtThings(inputs, things) }}
                  call={`${inputs.focus?.n}`}
                />
              </Plane>
              {planes?.above}
              {dragged && (
                <Plane frame={frame}>
                  <DragPicture {...{ dragged, scale }} height={sketch.height} />
                </Plane>
              )}
            </>
          )}
        </div>
        <ZoomTools pan={pan} fitTip={fitTip} />
        {scale && note && <p className={styles.note}>{note(scale)}</p>}
      </div>
    </HatchPrefix>
  );
}

const cursorOf = (thing: Thing): 'move' | 'press' | undefined => {
  // Asked before the plates: openings can be moved, plates keep the plain cursor although they may
  // be pressed.
  if (thing.kind === 'opening') return 'move';
  return thing.kind === 'plate' ? undefined : 'press';
};

/** What was asked for last, all segments of a whole seam, and the opening that is being placed. */
const soughtThings = ({ focus, openingH }: TankViewInputs, things: readonly Thing[]): readonly Thing[] =>
  focus || openingH?.highlight !== undefined
    ? things.filter((thing) => {
        if (thing.kind === 'opening') return thing.key === openingH?.highlight;
        // With the key of a whole seam in focus, each segment drawn in its place matches by
        // `whole`.
        return thing.key === focus?.key || (thing.kind === 'seam' && thing.whole === focus?.key);
      })
    : [];

/** Each request is served once, also when the drawing is hidden at that moment. */
function useSought({ focus }: TankViewInputs, { top, placeOf, closeUp }: Sketch, pan: ZoomPan): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a request is a new number, whatever else has changed
  useEffect(() => {
    // A key that isn't on this drawing has no place, and the view stays as it is. The same key
    // with a new number is sought again.
    const place = focus && placeOf(focus.key);
    if (place) pan.seek(turned(top, place), closeUp);
  }, [focus?.n]);
}

/** What is dragged isn't seen at its old place. */
function useLifted(layer: RefObject<HTMLElement | null>, id: string | undefined): void {
  useEffect(() => {
    // The id becomes part of a selector, so it has to be escaped. Without a dragged thing there is
    // nothing to look for.
    const element = id && layer.current?.querySelector<SVGElement>(`[data-thing="${CSS.escape(id)}"]`);
    if (!element) return undefined;
    element.style.visibility = 'hidden';
    // Runs when another thing is dragged, when the drag ends and when the drawing goes away, so
    // nothing stays hidden.
    return () => void element.style.removeProperty('visibility');
  }, [layer, id]);
}
