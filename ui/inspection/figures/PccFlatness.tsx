/*
 * Draws a whole flange face from above, with the circles and radial lines along which flatness is
 * read and the four datum points. The face is a large disc with a smaller one painted over its
 * middle, so the order of the circles matters. The signs in the notes take their colours from the
 * same looks as the lines they explain.
 */
import { T } from '#model/inspection/check/inputs.ts';
import { around, LOOK, NoteLine, Sketch } from './sketch.tsx';

/**
 * Spread into the circles and also handed to the point function, so both keep one centre. The
 * outer radius of 130 ends at x = 280, short of the notes at 300.
 */
const CENTRE = { cx: 150, cy: 150 };
const at = around(CENTRE.cx, CENTRE.cy);

/** Where the flatness of a flange face is measured. */
export const PccFlatness = () => (
  <Sketch height={300} name={T('Düzlemsellik ölçüm şeması', 'Flatness measurement sketch')}>
    <circle {...CENTRE} r={130} {...LOOK.metal} />
    <circle {...CENTRE} r={118} {...LOOK.face} />
    <circle {...CENTRE} r={78} {...LOOK.metal} />
    {[90, 98, 106].map((r) => (
      <circle key={r} {...CENTRE} r={r} {...LOOK.circumference} />
    ))}
    {[0, 45, 90, 135, 180, 225, 270, 315].map((angle) => {
      // The face runs from 78 to 118; the lines stop 2 short of either edge.
      const [from, to] = [at(80, angle), at(116, angle)];
      return <line key={angle} x1={from.x} y1={from.y} x2={to.x} y2={to.y} {...LOOK.radius} />;
    })}
    {[0, 90, 180, 270].map((angle) => {
      // Radius 98 is the middle of the face, (78 + 118) / 2, and lies on the middle dashed circle.
      const { x, y } = at(98, angle);
      return <circle key={angle} cx={x} cy={y} r={5} {...LOOK.datum} />;
    })}
    <NoteLine
      y={60}
      sign={{ text: '━', fill: LOOK.circumference.stroke }}
      text={T('T1: çevresel hat, 6 mm adımla', 'T1: circumferential line, 6 mm steps')}
    />
    <NoteLine
      y={86}
      sign={{ text: '━', fill: LOOK.radius.stroke }}
      text={T('T2: radyal hat, aralık ≤ 200 mm', 'T2: radial line, spacing ≤ 200 mm')}
    />
    <NoteLine
      y={112}
      sign={{ text: '●', fill: LOOK.datum.fill }}
      text={T('4 noktada referans (datum)', 'Datum at 4 points')}
    />
    <NoteLine y={146} text={T('T = en yüksek − en düşük okuma', 'T = highest − lowest reading')} />
    <NoteLine y={164} text={T('(her hat için)', '(per line)')} />
  </Sketch>
);
