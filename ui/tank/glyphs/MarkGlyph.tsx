/*
 * Draws a film mark as bars, dots and signs around one place on its seam. `MarkGlyph` works out
 * that place in px once and hands it to the component that `GLYPHS` holds for the mark's glyph.
 * Those build their paths from the place's `along` and `aside` directions, so one code serves
 * seams of whatever slope. Lengths follow the scale but keep a least size, while line widths and
 * dots are fixed px.
 */
import { add, mul, sub, type Vec } from '#model/geometry/geometry.ts';
import { EXTRA_SPOT, FULL_DASH, markLineColor, SPOT_COLOR, SPOT_STROKE } from '../look/markLook.ts';
import { Label, SeamBadges } from './Label.tsx';
import { barAt, halfAcross, leastSize, type MarkPlace, markPlace, quad } from './markPlace.ts';
import { pathOf, type Scale } from './scale.ts';
import type { MarkThing } from './thing.ts';

interface MarkGlyphProps {
  thing: MarkThing;
  scale: Scale;
  /** Where it is dragged to (mm along the seam). */
  position?: number;
}

interface GlyphProps {
  thing: MarkThing;
  scale: Scale;
  place: MarkPlace;
}

/** A film, or an examination of a whole seam, in the colour of its state. */
export function MarkGlyph({ thing, scale, position = thing.position }: MarkGlyphProps) {
  // A given `position` moves the centre without a change to the thing itself, as a drag needs.
  const place = markPlace(thing, position, scale);
  const { x, y } = place.centre;
  const Glyph = GLYPHS[thing.glyph];
  return (
    <>
      <Glyph {...{ thing, scale, place }} />
      {thing.status === 'repaired' && <SeamBadges x={x + 9} y={y - 9} repaired isSmall={scale.lod === 0} />}
    </>
  );
}

/**
 * Each glyph shows this by a paler or dashed line, and a spot also by a cross.
 */
const isOff = ({ status }: MarkThing) => status === 'dismissed';

/** Beside the whole seam. */
function FullFilm({ thing, place: { from, to, aside } }: GlyphProps) {
  // These 6 px must equal `ASIDE` in hit.ts, which moves the pressed point by as much to find the
  // line.
  const shifted = [from, to].map((end) => add(end, mul(aside, 6)));
  return (
    <path
      d={pathOf(shifted)}
      stroke={markLineColor(thing.status)}
      strokeWidth={3}
      strokeDasharray={FULL_DASH}
      strokeOpacity={isOff(thing) ? 0.4 : 0.95}
    />
  );
}

/** Along one of the two seams at a junction. */
function OneWayFilm({ thing, scale, place: { centre, along, aside } }: GlyphProps) {
  // The bar is as long as the film, but not below its least size. With a film of 100 mm, a room of
  // 600 mm and k = 0.02 the film would take 2 px; `leastSize` gives min(8, 600 × 0.02 / 3) = 4, so
  // 4 px are drawn.
  const direction = thing.glyph === 'along' ? along : aside;
  return (
    <>
      <path
        d={barAt(centre, direction, Math.max(leastSize(8, thing, scale), thing.film * scale.k), 7)}
        {...coloured(thing)}
        strokeWidth={1.4}
        strokeDasharray={isOff(thing) ? '2 2' : undefined}
      />
      <circle cx={centre.x} cy={centre.y} r={2} fill={dotColor(thing)} />
    </>
  );
}

/** Along both seams at a junction. */
function TeeFilm({ thing, scale, place }: GlyphProps) {
  const { centre, along, aside } = place;
  const across = halfAcross(thing, scale);
  // The stem points to the farther end, so that it stays on the seam. At position 2000 of 2000 mm,
  // with `cover.v` 100 and k = 0.1, it is -10 px, back towards `from`; at position 0 it is +10.
  // The exact middle counts as the second half.
  const inwards =
    (thing.position >= thing.length / 2 ? -1 : 1) * Math.max(leastSize(9, thing, scale), thing.cover.v * scale.k);
  const thickness = scale.lod === 0 ? 3.2 : 4.2;
  // The first bar is centred on the junction, hence twice the half; the second starts there and
  // runs one way.
  const bars = [barAt(centre, aside, 2 * across, thickness), quad(centre, add(centre, mul(along, inwards)), thickness)];
  return (
    <>
      <path
        d={bars.join('')}
        {...coloured(thing)}
        strokeWidth={scale.lod === 0 ? 0.6 : 1.2}
        {...(isOff(thing) && { strokeDasharray: '2 2', fillOpacity: 0.35 })}
      />
      {scale.lod > 0 && (
        <circle
          {...{ cx: centre.x, cy: centre.y, r: 2.3, fill: dotColor(thing), stroke: SPOT_STROKE[thing.status] }}
          strokeWidth={0.8}
        />
      )}
    </>
  );
}

function SpotFilm({ thing, scale, place: { centre, along, aside } }: GlyphProps) {
  const { isExtra, isMoved, film } = thing;
  const width = scale.lod === 0 ? 6 : 8;
  // Counts in half widths of the bar. At width 8 the plus lies 9.6 px to one side and the dot 7.6
  // px to the other, both clear of the bar's edge at 4 px.
  const beside = (halves: number): Vec => add(centre, mul(aside, (halves * width) / 2));
  const [plus, dot] = [beside(-2.4), beside(1.9)];
  // Later spreads win: an extra film replaces the stroke of its status, and a dismissed one
  // replaces the dash of an extra one.
  return (
    <>
      <path
        d={barAt(centre, along, Math.max(leastSize(8, thing, scale), film * scale.k), width)}
        {...coloured(thing)}
        strokeWidth={scale.lod === 0 ? 0.8 : 1.3}
        {...(isExtra && { stroke: EXTRA_SPOT.color, strokeWidth: 1.6, strokeDasharray: EXTRA_SPOT.dash })}
        {...(isOff(thing) && { strokeDasharray: '3 2', fillOpacity: 0.35 })}
      />
      {isOff(thing) && <Cross at={centre} />}
      {scale.lod > 0 && isExtra && (
        <Label x={plus.x} y={plus.y + 3.5} text="+" weight={800} color="#b3261e" halo={false} />
      )}
      {scale.lod > 0 && isMoved && <circle cx={dot.x} cy={dot.y} r={2.2} fill="#1a8ad4" />}
    </>
  );
}

const Cross = ({ at }: { at: Vec }) => {
  const [right, left] = [
    { x: 4, y: 4 },
    { x: 4, y: -4 },
  ];
  // Each line runs through the point, 4 px each way.
  const lines = [right, left].map((way) => pathOf([sub(at, way), add(at, way)]));
  return <path d={lines.join('')} stroke="#6b7682" strokeWidth={1.4} />;
};

/**
 * 'across' and 'along' share a component, which reads the glyph again to choose its direction.
 */
const GLYPHS = { full: FullFilm, across: OneWayFilm, along: OneWayFilm, tee: TeeFilm, spot: SpotFilm };

const coloured = ({ status }: MarkThing) => ({ fill: SPOT_COLOR[status], stroke: SPOT_STROKE[status] });
const dotColor = ({ status }: MarkThing) => (status === 'planned' ? SPOT_STROKE.planned : '#fff');
