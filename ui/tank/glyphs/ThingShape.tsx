/*
 * Draws one thing as a group that carries its id, with the glyph that `glyphOf` picks by kind.
 * Places are turned from mm into px here or in the glyphs it calls. An opening's tag is not part
 * of its glyph: `openingLabel` only returns the label's props, so that the text can be placed
 * among the other writings.
 */
import { memo, useContext } from 'react';
import { HatchPrefix, hatchFill } from './Hatches.tsx';
import { Label } from './Label.tsx';
import { MarkGlyph } from './MarkGlyph.tsx';
import { outlineOf, SeamShape } from './SeamShape.tsx';
import { type Scale, tenth, toPx } from './scale.ts';
import type { JunctionThing, OpeningThing, PlateThing, Thing, ToleranceThing } from './thing.ts';
import { type LabelProps, textWidth } from './writing.ts';

interface ThingShapeProps {
  thing: Thing;
  scale: Scale;
  /** The `tabIndex` of a thing that can be pressed: 0 where Tab comes to the drawing. */
  tab: 0 | -1 | undefined;
}

/** One thing of the drawing, drawn anew only when it is another one. */
export const ThingShape = memo(function ThingShape({ thing, scale, tab }: ThingShapeProps) {
  // Role, name and `tabIndex` come together or not at all. With -1 the group can still be focused
  // by script, though Tab passes it over.
  return (
    <g data-thing={thing.id} {...(tab !== undefined && { role: 'button', tabIndex: tab, 'aria-label': thing.name })}>
      {glyphOf(thing, scale)}
    </g>
  );
});

function glyphOf(thing: Thing, scale: Scale) {
  switch (thing.kind) {
    case 'plate':
      return <PlateShape thing={thing} scale={scale} />;
    case 'seam':
      return <SeamShape thing={thing} scale={scale} />;
    case 'opening':
      return <OpeningGlyph thing={thing} scale={scale} />;
    case 'junction':
      return <JunctionDot thing={thing} scale={scale} />;
    case 'mark':
      return <MarkGlyph thing={thing} scale={scale} />;
    case 'tolerance':
      return <ToleranceDiamond thing={thing} scale={scale} />;
  }
}

interface GlyphProps<Drawn extends Thing> {
  thing: Drawn;
  scale: Scale;
}

function PlateShape({ thing: { shape, look }, scale }: GlyphProps<PlateThing>) {
  // Must be the prefix given to this drawing's `Hatches`, or the fill refers to a pattern that
  // does not exist.
  const prefix = useContext(HatchPrefix);
  // Used twice: the hatch lies over the plain fill, which shows between its lines.
  const outline = outlineOf(shape, scale);
  const { fill, hatch, stroke, width = 1, dash } = look;
  return (
    <>
      <path d={outline} fill={fill} stroke={stroke} strokeWidth={width} strokeDasharray={dash} />
      {hatch && <path d={outline} fill={hatchFill(prefix, hatch)} />}
    </>
  );
}

/** Where its welds alone show it, there is still something to be focused. */
export function OpeningGlyph({ thing: { shape, neck, isOpen }, scale }: GlyphProps<OpeningThing>) {
  const { x, y } = toPx(scale, { x: neck.cx, y: neck.cy });
  const [cx, cy, inner] = [x, y, neck.r * scale.k].map(tenth);
  if (isOpen) return <circle {...{ cx, cy, r: inner, fill: 'transparent' }} />;
  // Without a disc there is no rim: both circles are equal and the white one covers the other.
  const outer = shape.form === 'disc' ? tenth(shape.circle.r * scale.k) : inner;
  return (
    <>
      <circle {...{ cx, cy, r: outer, fill: '#dfe4ea' }} />
      <circle {...{ cx, cy, r: inner, fill: '#fff' }} />
    </>
  );
}

/** Its tag stands in the neck, or below where that is too small. */
export function openingLabel({ tag: text, neck, shape }: OpeningThing, scale: Scale): LabelProps {
  const { x, y } = toPx(scale, { x: neck.cx, y: neck.cy });
  const inner = neck.r * scale.k;
  const size = Math.min(13, Math.max(9, 0.8 * inner));
  // Take the tag "N1" with a neck of 100 mm. At k = 0.1 `inner` is 10 and the size 9, so about
  // 10.8 px of text fit into 20 and the baseline lies 3.15 px below the centre. At k = 0.05 only
  // 10 px are free, so the tag goes below: with a disc of 200 mm, 10 + 9 + 3 = 22 px down.
  const isInside = 2 * inner > textWidth(text, size);
  const outer = shape.form === 'disc' ? shape.circle.r * scale.k : inner;
  return { x, y: y + (isInside ? 0.35 * size : Math.max(outer, 4) + size + 3), text, size, weight: 700 };
}

function JunctionDot({ thing: { junction }, scale }: GlyphProps<JunctionThing>) {
  // `isReached` in walk.ts passes over junctions at this level too, so the keys do not stop at an
  // invisible dot.
  if (scale.lod === 0) return null;
  const { x, y } = toPx(scale, junction);
  return <circle cx={tenth(x)} cy={tenth(y)} r={2.4} fill="#5b6672" />;
}

/**
 * `null` stands for no verdict, and is kept apart from `false` by the strict comparison below.
 */
const VERDICT = [
  { ok: null, sign: 'i', color: '#8a96a3' },
  { ok: true, sign: '✓', color: '#2e9a4a' },
  { ok: false, sign: '✗', color: '#d32f2f' },
];

function ToleranceDiamond({ thing, scale }: GlyphProps<ToleranceThing>) {
  // The table has a row for each value of `ok`; the fallback is there because `find` may return
  // undefined by its type.
  const { sign, color } = VERDICT.find(({ ok }) => ok === thing.ok) ?? { sign: 'i', color: '#8a96a3' };
  // Only a disc or a ring has a centre to stand on; other shapes draw nothing.
  if (!('circle' in thing.shape)) return null;
  const { x, y } = toPx(scale, { x: thing.shape.circle.cx, y: thing.shape.circle.cy });
  // The diamond reaches 7 px from the centre each way at every scale, within the 10 px in which
  // hit.ts accepts a press.
  return (
    <>
      <path d={`M${tenth(x)} ${tenth(y - 7)}l7 7l-7 7l-7 -7z`} fill="#fff" stroke={color} strokeWidth={2} />
      <Label x={x} y={y + 3.2} text={sign} size={9} weight={700} color={color} halo={false} />
    </>
  );
}
