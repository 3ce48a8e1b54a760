/*
 * Draws the wall of a socket end on one side of the axis and puts an arrow on each dimension that
 * the notes explain. As only one side is seen, both diameters appear as halves, measured from the
 * bore surfaces down to the axis at y = 210.
 */
import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/**
 * Along the outside, down the bevel to the flat end, back into the socket as far as its shoulder
 * at x = 150, then along the narrower bore. The arrows repeat these numbers: socket depth 250 −
 * 150 = 100, end flat 118 − 78 = 40, socket wall 118 − 60 = 58.
 */
const WALL = '20,60 222,60 250,78 250,118 150,118 150,146 20,146';

/** One side of a socket-welding end, in section. */
export const SocketEnd = () => (
  <Sketch height={230} name={T('Soket ölçü şeması', 'Socket measurement sketch')}>
    <path d="M250 20V78M150 20V118M250 78H272M250 118H272" {...LOOK.guide} />
    <polygon points={WALL} {...LOOK.metal} />
    <line x1={10} y1={210} x2={270} y2={210} {...LOOK.axis} />
    <Arrow from={newVec(150, 32)} to={newVec(250, 32)} />
    <Arrow from={newVec(264, 78)} to={newVec(264, 118)} />
    <Arrow from={newVec(180, 60)} to={newVec(180, 118)} />
    <Arrow from={newVec(90, 60)} to={newVec(90, 146)} />
    <Arrow from={newVec(220, 118)} to={newVec(220, 210)} />
    <Arrow from={newVec(50, 146)} to={newVec(50, 210)} />
    <Words at={newVec(196, 26)} text="J" bold />
    <Words at={newVec(270, 102)} text="w" bold />
    <Words at={newVec(187, 94)} text="C" bold />
    <Words at={newVec(97, 108)} text="G" bold />
    <Words at={newVec(227, 170)} text="B / 2" bold />
    <Words at={newVec(57, 184)} text="D / 2" bold />
    <NoteLine y={40} text={T('w: uçtaki düzlük genişliği', 'w: flat width at the end')} />
    <NoteLine y={58} text={T('C: soket eti', 'C: socket wall')} />
    <NoteLine y={76} text={T('J: soket derinliği', 'J: socket depth')} />
    <NoteLine y={94} text={T('B: soket çapı', 'B: socket bore')} />
    <NoteLine y={112} text={T('D: fitting deliği', 'D: bore of the fitting')} />
    <NoteLine y={130} text={T('G: gövde eti', 'G: body wall')} />
  </Sketch>
);
