/*
 * Draws a plate with three indications and the strip along its edge, each indication inside the
 * dashed rectangle that encloses it. The rectangles are worked out from the ellipses, while the
 * arrows for length, width and distance carry fixed coordinates that have to be kept in step by
 * hand.
 */
import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/**
 * The first spans 108 ± 36 by 82 ± 18, which the arrows L (72 to 144) and b (64 to 100) repeat.
 * Between the lower two, d runs from 84 + 26 = 110 to 140 − 18 = 122. That is 12, less than the
 * shorter length of 36, so they illustrate the case that counts as one. The React key is cx, so it
 * has to differ.
 */
const BLOBS = [
  { cx: 108, cy: 82, rx: 36, ry: 18 },
  { cx: 84, cy: 168, rx: 26, ry: 12 },
  { cx: 140, cy: 168, rx: 18, ry: 10 },
];

/** How indications in a plate are measured, seen from above. */
export const PlateIndications = () => (
  <Sketch height={240} name={T('Levhada gösterge ölçüsü şeması', 'Plate indication measurement sketch')}>
    <rect x={10} y={20} width={260} height={200} {...LOOK.metal} />
    <rect x={222} y={20} width={48} height={200} {...LOOK.face} />
    {BLOBS.map((blob) => (
      <g key={blob.cx}>
        <ellipse {...blob} {...LOOK.pit} />
        <rect
          x={blob.cx - blob.rx}
          y={blob.cy - blob.ry}
          width={2 * blob.rx}
          height={2 * blob.ry}
          {...LOOK.circumference}
        />
      </g>
    ))}
    <Arrow from={newVec(72, 54)} to={newVec(144, 54)} />
    <Arrow from={newVec(156, 64)} to={newVec(156, 100)} />
    <Arrow from={newVec(110, 192)} to={newVec(122, 192)} />
    <Arrow from={newVec(222, 40)} to={newVec(270, 40)} />
    <Words at={newVec(104, 46)} text="L" bold />
    <Words at={newVec(164, 86)} text="b" bold />
    <Words at={newVec(112, 210)} text="d" bold />
    <Words at={newVec(226, 130)} text={T('kenar', 'edge')} />
    <Words at={newVec(226, 146)} text={T('bölgesi', 'zone')} />
    <NoteLine y={44} text={T('Sınır: eko 6 dB düşer', 'Border: the echo drops by 6 dB')} />
    <NoteLine y={68} text={T('S = L × b (çevreleyen dikdörtgen)', 'S = L × b (enclosing rectangle)')} />
    <NoteLine y={100} text={T('d < küçüğün boyu: tek gösterge,', 'd < length of the smaller one:')} />
    <NoteLine y={116} text={T('alanlar toplanır', 'one indication, areas are summed')} />
  </Sketch>
);
