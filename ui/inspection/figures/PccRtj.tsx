/*
 * Draws two flanges facing each other with an oval ring between them, and an arrow across the gap
 * that is measured. The metal comes first, so that the ring covers it where they overlap.
 */
import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/**
 * The arrow and the ring don't follow from these points: the arrow starts at the flange face, y =
 * 92, and the ring is centred at x = 180.
 */
const UPPER = '20,20 250,20 250,92 210,92 196,104 164,104 150,92 20,92';
/**
 * Mirrors the upper one about y = 110: 92 becomes 128, and 104 becomes 116. The drawn gap is 128 −
 * 92 = 36.
 */
const LOWER = '20,200 250,200 250,128 210,128 196,116 164,116 150,128 20,128';

/** The gap between two ring-joint flanges, in section. */
export const PccRtj = () => (
  <Sketch height={220} name={T('RTJ açıklık şeması', 'RTJ gap sketch')}>
    <polygon points={UPPER} {...LOOK.metal} />
    <polygon points={LOWER} {...LOOK.metal} />
    <ellipse cx={180} cy={110} rx={18} ry={22} {...LOOK.gasket} />
    <Arrow from={newVec(240, 92)} to={newVec(240, 128)} />
    <Words at={newVec(256, 114)} text={T('açıklık ≥ 1,5 mm', 'gap ≥ 1.5 mm')} bold />
    <NoteLine y={40} text={T('Sökmeden önce tüm çevrede ölçülür;', 'Measured all around before disassembly;')} />
    <NoteLine y={56} text={T('< 1,5 mm ise onarım / işleme', '< 1.5 mm: consider repair / remachining')} />
    <NoteLine y={150} text={T('Oturma genişliği w:', 'Seating width w:')} />
    <NoteLine y={166} text={T('oval halka w = d / 2', 'oval ring w = d / 2')} />
    <NoteLine y={182} text={T('sekizgen halka w = 4w* / 3', 'octagonal ring w = 4w* / 3')} />
  </Sketch>
);
