import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/** How far the end of a fitting leans from its square plane. */
export const SquareEnd = () => (
  <Sketch height={230} name={T('Uç diklik ölçü şeması', 'End squareness measurement sketch')}>
    <polygon points="20,70 214,70 240,190 20,190" {...LOOK.face} />
    <line x1={10} y1={130} x2={270} y2={130} {...LOOK.axis} />
    <line x1={240} y1={40} x2={240} y2={210} {...LOOK.radius} />
    <path d="M214 40V70" {...LOOK.guide} />
    <Arrow from={newVec(214, 50)} to={newVec(240, 50)} />
    <Arrow from={newVec(60, 70)} to={newVec(60, 190)} />
    <Words at={newVec(222, 40)} text="X" bold />
    <Words at={newVec(68, 118)} text="D" bold />
    <NoteLine
      y={58}
      sign={{ text: '━', fill: LOOK.radius.stroke }}
      text={T('eksene dik düzlem', 'plane square to the axis')}
    />
    <NoteLine y={86} text={T('X: uç yüzünün bu düzlemden', 'X: largest distance of the end')} />
    <NoteLine y={102} text={T('en büyük sapması', 'face from that plane')} />
  </Sketch>
);
