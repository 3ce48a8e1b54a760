import { newVec } from '#model/geometry/geometry.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, LOOK, NoteLine, Sketch, Words } from './sketch.tsx';

/** A branch outlet on a run pipe that is smaller than its saddle, in section across the run. */
export const RunGap = () => (
  <Sketch height={230} name={T('Oturma boşluğu şeması', 'Run gap sketch')}>
    <path d="M10 214A150 150 0 0 1 270 214L252 226A130 130 0 0 0 28 226Z" {...LOOK.face} />
    <path d="M52 154Q76 147 98 143L110 50H84Z" {...LOOK.metal} />
    <path d="M228 154Q204 147 182 143L170 50H196Z" {...LOOK.metal} />
    <path d="M98 143Q140 135 182 143" {...LOOK.guide} />
    <Arrow from={newVec(226, 154)} to={newVec(226, 168)} />
    <Words at={newVec(236, 150)} text={T('boşluk', 'gap')} bold />
    <Words at={newVec(112, 202)} text={T('ana boru', 'run pipe')} />
    <NoteLine y={50} text={T('Bir fitting birkaç ana boru', 'One fitting may serve several')} />
    <NoteLine y={66} text={T('boyutuna oturabilir.', 'sizes of the run pipe.')} />
    <NoteLine y={94} text={T('Boşluk en büyük olduğu', 'Measure the gap where')} />
    <NoteLine y={110} text={T('yerde ölçülür.', 'it is largest.')} />
  </Sketch>
);
