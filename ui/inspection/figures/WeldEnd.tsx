import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/** From the outside over the two bevels to the root face, then along the seat and its taper. */
const WALL = '20,40 191,40 199,88 250,152 250,166 180,166 146,186 20,186';

/** The end of a wall that is welded, in section, with a compound bevel and the seat of a ring. */
export const WeldEnd = () => (
  <Sketch height={270} name={T('Kaynak ağzı ölçü şeması', 'Welding end measurement sketch')}>
    <polygon points={WALL} {...LOOK.metal} />
    <path d="M250 20V152M199 20V88M199 88H284M250 166H284M180 166V226M250 166V226M180 166H130" {...LOOK.guide} />
    <line x1={10} y1={250} x2={270} y2={250} {...LOOK.axis} />
    <path d="M250 98A54 54 0 0 0 216 110" {...LOOK.angle} />
    <path d="M199 46A42 42 0 0 0 192 47" {...LOOK.angle} />
    <path d="M140 166A40 40 0 0 0 146 186" {...LOOK.angle} />
    <Arrow from={newVec(276, 88)} to={newVec(276, 166)} />
    <Arrow from={newVec(180, 218)} to={newVec(250, 218)} />
    <Arrow from={newVec(40, 40)} to={newVec(40, 250)} />
    <Arrow from={newVec(215, 166)} to={newVec(215, 250)} />
    <Words at={newVec(227, 92)} text="α" bold />
    <Words at={newVec(184, 34)} text="β" bold />
    <Words at={newVec(127, 181)} text="γ" bold />
    <Words at={newVec(282, 130)} text="h" bold />
    <Words at={newVec(255, 162)} text="f" bold />
    <Words at={newVec(190, 212)} text="L" bold />
    <Words at={newVec(48, 120)} text="A / 2" bold />
    <Words at={newVec(221, 240)} text="C / 2" bold />
    <NoteLine y={40} text={T('α: ağız açısı (alt)', 'α: bevel angle (lower)')} />
    <NoteLine y={58} text={T('β: üst ağız açısı', 'β: upper bevel angle')} />
    <NoteLine y={76} text={T('h: kırılma yüksekliği', 'h: break height')} />
    <NoteLine y={94} text={T('f: kök yüzü', 'f: root face')} />
    <NoteLine y={112} text={T('Düz ağızda β ve h yoktur', 'A plain bevel has neither β nor h')} />
    <NoteLine y={144} text={T('Halka / insert yuvası:', 'Ring / insert seat:')} />
    <NoteLine y={162} text={T('C: iç çap, L: silindirik boy,', 'C: bore, L: cylinder length,')} />
    <NoteLine y={180} text={T('γ: iç konik açı', 'γ: inside taper')} />
    <NoteLine y={212} text={T('A: uçta dış çap', 'A: outside diameter at the end')} />
  </Sketch>
);
