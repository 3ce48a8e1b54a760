/*
 * Draws a quarter of a gasket seating surface between two bands of metal, with a single pit, a
 * joined pair, a scattered pair and a scratch, each kind at an angle of its own. Arrows along the
 * radius show the extent that is measured. Their radii are written out by hand and not derived
 * from the pits, so moving or resizing a pit means adjusting its arrow too.
 */
import { T } from '#model/inspection/check/inputs.ts';
import { Arrow, around, LOOK, NoteLine, ring, Sketch, Words } from './sketch.tsx';

/**
 * With the centre at the lower left, the outermost radius of 278 reaches up to y = 52 and right to
 * x = 308, inside the box.
 */
const at = around(30, 330);

/** The first axis lies along the radius. */
const PITS = [
  { r: 228, angle: 68, rx: 11, ry: 8 },
  { r: 222, angle: 55, rx: 7, ry: 6 },
  { r: 234, angle: 55, rx: 8, ry: 6 },
  { r: 210, angle: 39, rx: 4, ry: 4 },
  { r: 224, angle: 39, rx: 5, ry: 4 },
  { r: 247, angle: 41, rx: 4, ry: 4 },
];

/** How defects of a gasket seating surface are measured, on a quarter of it. */
export function PccDefects() {
  // The middle point only pulls the curve, which doesn't pass through it. The ends at 214 and 250
  // lie 2 inside those of the arrow, 212 and 252.
  const [start, peak, end] = [at(214, 20), at(238, 14), at(250, 9)];
  return (
    <Sketch
      height={340}
      name={T('Conta oturma yüzeyi kusur ölçüsü şeması', 'Gasket seating surface defect measurement sketch')}
    >
      <path d={ring(at, 200, 260, 0, 90)} {...LOOK.face} />
      <path d={ring(at, 260, 278, 0, 90)} {...LOOK.metal} />
      <path d={ring(at, 182, 200, 0, 90)} {...LOOK.metal} />
      {PITS.map(({ r, angle, rx, ry }) => {
        // SVG turns clockwise while these angles count counter-clockwise, hence the minus that
        // lays rx along the radius. The single pit then spans 228 ± 11, which is its arrow from
        // 217 to 239; the joined pair spans 222 − 7 = 215 to 234 + 8 = 242. The radius is also the
        // React key, so no two pits may share one.
        const { x, y } = at(r, angle);
        return (
          <ellipse key={`${r}`} rx={rx} ry={ry} transform={`translate(${x} ${y}) rotate(${-angle})`} {...LOOK.pit} />
        );
      })}
      <path d={`M${start.x} ${start.y}Q${peak.x} ${peak.y - 6} ${end.x} ${end.y}`} {...LOOK.scratch} />
      <Arrow from={at(200, 82)} to={at(260, 82)} />
      <Arrow from={at(217, 68)} to={at(239, 68)} />
      <Arrow from={at(215, 55)} to={at(242, 55)} />
      <Arrow from={at(212, 12)} to={at(252, 12)} />
      <Words at={at(218, 84)} text="w" bold />
      <Words at={at(282, 64)} text={T('tekil: rd', 'single: rd')} />
      <Words at={at(284, 51)} text={T('birleşik: rd', 'joined: rd')} />
      <Words at={at(284, 34)} text={T('dağınık: d ≤ rdi → rd = Σ rdi', 'scattered: d ≤ rdi → rd = Σ rdi')} />
      <Words at={at(286, 16)} text={T('çizik / oluk: rd', 'scratch / gouge: rd')} />
      <NoteLine y={40} text={T('rd = kusurun oturma yüzeyi boyunca', 'rd = projected radial distance')} />
      <NoteLine y={56} text={T('radyal izdüşümü', 'across the seating surface')} />
      <NoteLine y={80} text={T('w = conta oturma genişliği', 'w = radial width of seating surface')} />
      <NoteLine y={104} text={T('Derinlik: pürüzlülük tepesinden', 'Depth: from the peak of the finish')} />
      <NoteLine y={128} warns text={T('Yerel taşlama / parlatma yok,', 'Do not locally grind / polish,')} />
      <NoteLine y={144} warns text={T('yalnız çapak alınır', 'remove burrs only')} />
    </Sketch>
  );
}
