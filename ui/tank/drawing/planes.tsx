// The drawing in several pictures, one above the other: the browser paints a whole one anew for any change in it.
import type { ReactNode } from 'react';
import { type BBox, scaleBox } from '#model/geometry/geometry.ts';
import { Writings } from '../glyphs/Label.tsx';
import { legible } from '../glyphs/legible.ts';
import { filmLabel } from '../glyphs/markPlace.ts';
import type { Scale } from '../glyphs/scale.ts';
import { seenThings } from '../glyphs/seen.ts';
import { openingLabel, ThingShape } from '../glyphs/ThingShape.tsx';
import type { Thing } from '../glyphs/thing.ts';
import { isReached } from '../glyphs/walk.ts';
import type { Writing } from '../glyphs/writing.ts';
import type { Frame } from '../zoom/ZoomPan.ts';
import type { Sketch } from './sketch.ts';

export interface Planes {
  below: ReactNode;
  above: ReactNode;
}

export const boxPx = ({ region, k }: Frame): { x: number; y: number; width: number; height: number } => {
  const { minX, minY, maxX, maxY } = scaleBox(region, k);
  // The size is held at zero or more, since SVG does not accept a viewBox with a negative width or
  // height.
  return { x: minX, y: minY, width: Math.max(0, maxX - minX), height: Math.max(0, maxY - minY) };
};

export function Plane({ frame, children }: { frame: Frame; children: ReactNode }) {
  const { x, y, width, height } = boxPx(frame);
  return (
    <svg viewBox={`${x} ${y} ${width} ${height}`} fill="none" role="presentation">
      {children}
    </svg>
  );
}

interface Surroundings {
  /** The parts of the sketch. */
  things: readonly Thing[];
  frame: Frame;
  scale: Scale;
  /** The kinds of things that can be pressed. */
  heard: string;
  /** The thing to which Tab goes. */
  current: string | undefined;
}

export function planesOf(sketch: Sketch, { things, frame, scale, heard, current }: Surroundings): Planes {
  const { top, ground, lower, upper } = sketch;
  // Things keep their own coordinates, whereas the frame's region is that of the picture. Where
  // the sketch has a top, the region must be turned over before the two can be compared.
  const seen = seenThings(things, turnedBox(top, frame.region), scale.lod, current);
  // The kinds come as one string, so a kind is heard if its name occurs anywhere in it.
  const isHeard = ({ kind }: Thing) => heard.includes(kind);
  const stops = seen.filter((thing) => isHeard(thing) && isReached(thing, scale.lod));
  // Exactly one thing takes Tab: the current one while it is among the stops, otherwise the first
  // stop. Other heard things get -1, so they can be focused by script but not by Tab; things that
  // are not heard get no tab index.
  const stop = (stops.find(({ id }) => id === current) ?? stops[0])?.id;
  // Filters without reordering, so within a plane things keep the order in which they were given.
  // The calls below use conditions that exclude each other, so no thing is drawn twice.
  const drawn = (isMeant: (thing: Thing) => boolean) =>
    seen
      .filter(isMeant)
      .map((thing) => (
        <ThingShape
          key={thing.id}
          {...{ thing, scale }}
          tab={isHeard(thing) ? (thing.id === stop ? 0 : -1) : undefined}
        />
      ));
  const [under, over] = [lower(scale), upper(scale)];
  const isIn = isWithin(boxPx(frame));
  // Three lists go in and three come back in the same order. The labels of openings join the upper
  // writings, and the labels of marks, made only at level 2, are a list of their own that is drawn
  // last.
  const [low = [], high = [], ids = []] = legible(
    under.writings.filter(isIn),
    [
      ...seen.flatMap((thing) => (thing.kind === 'opening' ? { id: thing.id, label: openingLabel(thing, scale) } : [])),
      ...over.writings.filter(isIn),
    ],
    scale.lod === 2 ? seen.flatMap((thing) => (thing.kind === 'mark' ? filmLabel(thing, scale) : [])) : [],
  );
  // Openings that are not open, as on the shell, go beneath the seams, so their own welds stay on
  // top. Open ones are drawn in the last plane.
  const isLow = (thing: Thing) => thing.kind === 'opening' && !thing.isOpen;
  return {
    below: (
      <Plane frame={frame}>
        {ground?.(scale)}
        {drawn(({ kind }) => kind === 'plate')}
      </Plane>
    ),
    above: (
      <>
        <Plane frame={frame}>
          {under.shapes}
          <Writings of={low} />
        </Plane>
        <Plane frame={frame}>
          {drawn(isLow)}
          {drawn(({ kind }) => kind === 'seam')}
        </Plane>
        <Plane frame={frame}>
          {over.shapes}
          <Writings of={high} />
        </Plane>
        <Plane frame={frame}>
          {drawn((thing) => !isLow(thing) && thing.kind !== 'plate' && thing.kind !== 'seam')}
          <Writings of={ids} />
        </Plane>
      </>
    ),
  };
}

const turnedBox = (top: number | undefined, { minX, maxX, minY, maxY }: BBox): BBox =>
  top === undefined ? { minX, maxX, minY, maxY } : { minX, maxX, minY: top - maxY, maxY: top - minY };

const isWithin =
  ({ x, y, width, height }: ReturnType<typeof boxPx>) =>
  (writing: Writing): boolean => {
    const at = 'label' in writing ? writing.label : writing.badges;
    // Only the point where a writing is placed counts, not how far its text reaches. Points on the
    // edge are inside.
    return at.x >= x && at.x <= x + width && at.y >= y && at.y <= y + height;
  };
