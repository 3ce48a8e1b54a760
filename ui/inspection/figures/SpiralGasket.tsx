import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/** Where the rings end, from the axis on, and at which height that diameter is drawn. */
const DIAMETERS = [
  { name: '1', x: 62, y: 120 },
  { name: '2', x: 98, y: 144 },
  { name: '3', x: 188, y: 168 },
  { name: '4', x: 252, y: 192 },
];

/** One side of a spiral wound gasket, in section. */
export const SpiralGasket = () => (
  <Sketch height={220} name={T('Spiral sargılı conta ölçü şeması', 'Spiral wound gasket measurement sketch')}>
    {DIAMETERS.map(({ name, x, y }) => (
      <path key={name} d={`M${x} 60V${y + 6}`} {...LOOK.guide} />
    ))}
    <rect x={62} y={44} width={36} height={30} {...LOOK.metal} />
    <rect x={98} y={34} width={90} height={50} {...LOOK.gasket} />
    <rect x={188} y={44} width={64} height={30} {...LOOK.metal} />
    <path d="M113 34V84M128 34V84M143 34V84M158 34V84M173 34V84" {...LOOK.guide} />
    <path d="M188 34H214M188 84H214M252 44H274M252 74H274" {...LOOK.guide} />
    <line x1={20} y1={14} x2={20} y2={210} {...LOOK.axis} />
    {DIAMETERS.map(({ name, x, y }) => (
      <g key={name}>
        <Arrow from={newVec(20, y)} to={newVec(x, y)} />
        <Words at={newVec(x + 6, y + 4)} text={name} bold />
      </g>
    ))}
    <Arrow from={newVec(206, 34)} to={newVec(206, 84)} />
    <Arrow from={newVec(266, 44)} to={newVec(266, 74)} />
    <Words at={newVec(212, 38)} text="t" bold />
    <Words at={newVec(272, 63)} text="s" bold />
    <NoteLine y={36} text={T('1: iç halka iç çapı', '1: inner ring inside diameter')} />
    <NoteLine y={54} text={T('2: sargı iç çapı', '2: winding inside diameter')} />
    <NoteLine y={72} text={T('3: sargı dış çapı', '3: winding outside diameter')} />
    <NoteLine y={90} text={T('4: merkezleme halkası dış çapı', '4: centering ring outside diameter')} />
    <NoteLine y={118} text={T('t: sargı kalınlığı, dolgu hariç', 't: winding thickness without filler')} />
    <NoteLine y={136} text={T('s: halka kalınlığı', 's: ring thickness')} />
  </Sketch>
);
