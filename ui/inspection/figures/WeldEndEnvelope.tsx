/*
 * Draws the region in which a thicker wall may taper towards its welded end, and over it an
 * example wall that stays inside. The envelope is painted first, so that what remains visible of
 * it is the room left around the wall. Both shapes share the end face at x = 250, from y = 100 to
 * 150.
 */
import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/** With a minimum wall of 50: 25 at 45°, 75 at 30°; inside 100 at 1:3. */
const ENVELOPE = '150,32 225,75 250,100 250,150 150,183';
/**
 * Gentler than the limits on both sides: outside it falls 38 over 90, about 23°, and inside 18
 * over 80, about 1:4.4. Steeper slopes could push it out of the envelope.
 */
const WALL = '20,62 160,62 250,100 250,150 170,168 20,168';

/** How steeply a thicker wall may pass into the end that is welded, in section. */
export const WeldEndEnvelope = () => (
  <Sketch height={240} name={T('Uç geçiş zarfı şeması', 'Welding-end transition envelope sketch')}>
    <polygon points={ENVELOPE} {...LOOK.face} />
    <polygon points={WALL} {...LOOK.metal} />
    <path d="M150 32V212M250 150V212M250 100H272M250 150H272" {...LOOK.guide} />
    <Arrow from={newVec(264, 100)} to={newVec(264, 150)} />
    <Arrow from={newVec(150, 204)} to={newVec(250, 204)} />
    <Words at={newVec(270, 122)} text="t" bold />
    <Words at={newVec(242, 84)} text="≤ 45°" bold />
    <Words at={newVec(190, 44)} text="≤ 30°" bold />
    <Words at={newVec(206, 182)} text="≤ 1:3" bold />
    <Words at={newVec(174, 224)} text="2 × tmin" bold />
    <NoteLine y={40} sign={{ text: '■', fill: '#9ca3af' }} text={T('izin verilen zarf', 'permitted envelope')} />
    <NoteLine y={72} text={T('Dışta 0,5 × tmin boyunca ≤ 45°,', 'Outside ≤ 45° over 0.5 × tmin,')} />
    <NoteLine y={88} text={T('sonra 1,5 × tmin boyunca ≤ 30°', 'then ≤ 30° over 1.5 × tmin')} />
    <NoteLine y={120} text={T('t: uçta ölçülen et kalınlığı', 't: measured wall at the end')} />
    <NoteLine y={152} text={T('Yarıçaplar ≥ 0,05 × tmin', 'Radii ≥ 0.05 × tmin')} />
  </Sketch>
);
