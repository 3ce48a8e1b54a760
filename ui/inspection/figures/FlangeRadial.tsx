/*
 * Draws a quarter of a flange face with one scratch, and shows that what counts is the radial
 * distance it spans, not its length. Every curve, arrow end and label in the drawing is placed by
 * radius and angle through one point function, so they share a centre, while the notes stand in
 * the fixed column on the right.
 */
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, arc, around, LOOK, NoteLine, ring, Sketch, Words } from './sketch.tsx';

/**
 * The centre sits near the lower left corner, so angles from 0 to 90 open up and to the right. The
 * outer radius of 270 then ends at y = 30, inside the height of 310.
 */
const at = around(30, 300);

/** How far a defect reaches across the serrations of a flange face, on a quarter of it. */
export function FlangeRadial() {
  // The radii 222 and 246 return in the two dashed arcs and in the arrow, so change them together.
  // The scratch is about 40 long, yet its radial projection is 246 − 222 = 24.
  const [start, end] = [at(222, 48), at(246, 40)];
  return (
    <Sketch height={310} name={T('Radyal izdüşüm şeması', 'Radial projection sketch')}>
      <path d={ring(at, 190, 270, 0, 90)} {...LOOK.face} />
      {[200, 210, 220, 230, 240, 250, 260].map((r) => (
        <path key={r} d={arc(at, r, 0, 90)} {...LOOK.serration} />
      ))}
      <line x1={start.x} y1={start.y} x2={end.x} y2={end.y} {...LOOK.scratch} />
      <path d={arc(at, 222, 30, 60)} {...LOOK.circumference} />
      <path d={arc(at, 246, 30, 60)} {...LOOK.circumference} />
      <Arrow from={at(222, 33)} to={at(246, 33)} />
      <Words at={at(277, 26)} text={T('radyal izdüşüm', 'radial projection')} bold />
      <NoteLine y={40} text={T('Yarıçaplar delik merkezinden alınır.', 'Radii are struck from the bore centre.')} />
      <NoteLine y={64} text={T('Komşu kusurlar arası mesafe', 'Adjacent imperfections at least')} />
      <NoteLine y={80} text={T('≥ 4 × en büyük radyal izdüşüm', '4 × max. radial projection apart')} />
      <NoteLine y={104} text={T('Diş derinliğinin yarısından sığ', 'Shallower than ½ serration depth:')} />
      <NoteLine y={120} text={T('kusurlar red sebebi değildir', 'not cause for rejection')} />
      <NoteLine y={144} warns text={T('Diş üstünde çıkıntı olmamalı', 'No protrusions above serrations')} />
    </Sketch>
  );
}
