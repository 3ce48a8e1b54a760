// The bottom of the tank in plan on the sheet.
import { add, lerp, mul, type Vec } from '#model/geometry/geometry.ts';
import { arcLine } from '#model/tank/geometry/plane.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutPlate, LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { SheetBox, SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { useTexts } from '#ui/text/texts.ts';
import { drawableMarks } from '../drawing/drawableMarks.ts';
import { SPOT_COLOR, SPOT_STROKE } from '../look/markLook.ts';
import { PAPER_BOTTOM, PAPER_INK, paperSeam } from '../look/paperLook.ts';
import { bottomLabels } from './bottomLabels.ts';
import { hit, textBox } from './labelPlaces.ts';
import { boxAround, openingsOn, Tags } from './OpeningTags.tsx';
import { PaperSeam, pts } from './PaperSeam.tsx';
import type { DrawingProps } from './ShellDrawing.tsx';
import { stretchesOf } from './ShellParts.tsx';
import { TEXTS } from './texts.ts';
import { boxOf, mm, Writing, Writings } from './Writing.tsx';

/**
 * Later elements cover earlier ones, so the order is plates, seams, films, then writing and tags.
 * The labels are placed before anything is drawn, because the tags and the north arrow have to
 * keep clear of them.
 */
export function BottomDrawing({ model, sheet }: DrawingProps) {
  const text = useTexts(TEXTS);
  const { t, layout } = model;
  const { bottomArea, bottomCenter, kb, minFont } = sheet;
  // Turns a point of the plan into one on the sheet. With `kb` = 0.01 the point (1000, 0) lies 10
  // to the right of the centre. Bare lengths such as radii do not pass through here and must be
  // multiplied by `kb` themselves.
  const at = (point: Vec): Vec => add(bottomCenter, mul(point, kb));
  const radius = layout.bottomRadius * kb;
  const seams = layout.seams.filter(({ view }) => view === 'bottom');
  // The circle in the plan is replaced by its place and radius on paper. The radius is at least
  // 0.6, so a nozzle that would come out at 0.5 still gets a circle of 0.6 for its tag to keep
  // clear of.
  const openings = openingsOn(model, 'bottom', 1).map(({ circle, ...opening }) => ({
    ...{ ...opening, ...at({ x: circle.cx, y: circle.cy }) },
    r: Math.max(0.6, circle.r * kb),
  }));
  const labels = bottomLabels(model, sheet, at, openings.map(boxAround));
  const written = [...labels.inside, ...labels.around];
  return (
    <>
      <Writing
        {...{ x: bottomArea.x, y: bottomArea.y - 1.5, size: 2.6, weight: 700 }}
        text={`${text.bottom.title} (${text.bottom[t.bottom.mode]})`}
      />
      <circle
        {...{ cx: mm(bottomCenter.x), cy: mm(bottomCenter.y), r: mm(radius) }}
        {...{ fill: '#fafbfc', stroke: PAPER_BOTTOM.other.stroke, strokeWidth: 0.12 }}
      />
      {layout.plates
        .filter(({ view }) => view === 'bottom')
        .map(
          (plate) =>
            plate.poly && (
              <polygon key={plate.key} points={pts(plate.poly.map(at))} {...lookOf(model, plate)} strokeWidth={0.12} />
            ),
        )}
      {seams.map((seam) => (
        <BottomSeam key={seam.key} {...{ model, sheet, seam, at }} />
      ))}
      {seams
        .filter(({ kind }) => kind === 'A')
        .map((seam) => (
          <Films key={seam.key} {...{ model, seam, at }} />
        ))}
      <Writings of={written} />
      <Tags of={[...openings, ...labels.apart]} things={[...openings.map(boxAround), ...written.map(boxOf)]} />
      <North x={bottomCenter.x} y={bottomCenter.y - radius} {...{ minFont }} taken={labels.around.map(boxOf)} />
    </>
  );
}

interface NorthProps extends Vec {
  minFont: number;
  taken: readonly SheetBox[];
}

/** Above the highest point of the plan, and above what is written there. */
function North({ x, y, minFont, taken }: NorthProps) {
  const text = useTexts(TEXTS);
  const size = Math.max(minFont, 2.6);
  // Gives the lower edge for a box, with y growing downwards: its own if nothing is in the way,
  // otherwise 0.4 above the highest thing it hits. A box from 50 to 51.8 that hits a label
  // starting at 51 gets 50.6.
  const clear = (box: SheetBox) =>
    Math.min(box.y + box.h, ...taken.filter((one) => hit(one, box)).map((one) => one.y - 0.4));
  const foot = clear({ x: x - 0.3, y: y - 2.2, w: 0.6, h: 1.8 });
  const baseline = clear({ ...textBox(x, y - 2.8, text.north, size), h: 0.8 * size });
  // The stroke is at least 1.8 long and grows when the word has to move up. With the foot at 99.6
  // and the baseline at 97.2 it ends at 97.8; with the baseline at 90 it reaches up to 90.6, so
  // the word stays 0.6 above it.
  const top = Math.min(foot - 1.8, baseline + 0.6);
  return (
    <>
      <path d={`M${mm(x)} ${mm(foot)}V${mm(top)}`} stroke={PAPER_INK.accent} strokeWidth={0.3} />
      <Writing
        {...{ x, y: Math.min(baseline, top - 0.6), size, weight: 700, anchor: 'middle' }}
        text={text.north}
        color={PAPER_INK.accent}
      />
    </>
  );
}

function lookOf({ t, er }: TankRuleModel, { zone }: LayoutPlate) {
  // Only with a full layout do the plates inside the annular ring follow the unit 'bottom'. In the
  // other modes they all follow 'annular'.
  const unit = zone !== 'annular' && t.bottom.mode === 'fullLayout' ? 'bottom' : 'annular';
  // A unit without an entry counts as planned, and that look goes before the colour of the zone.
  if ((er.get(unit)?.state ?? 'planned') === 'planned') return PAPER_BOTTOM.planned;
  return zone === 'annular' || zone === 'sketch' ? PAPER_BOTTOM[zone] : PAPER_BOTTOM.other;
}

interface SeamProps {
  model: TankRuleModel;
  seam: LayoutSeam;
  at(point: Vec): Vec;
}

/**
 * A seam is drawn in one of three ways: the ring with kind 'SB' as arcs, any other circle as a
 * whole ring, and the rest as a line through its points.
 */
function BottomSeam({ model, sheet, seam, at }: SeamProps & { sheet: SheetLayout }) {
  const { key, kind, circle } = seam;
  const isActive = model.active.has(key);
  const look = paperSeam(model.st.get(key), isActive);
  if (kind === 'SB' && circle) {
    // The stretches are measured along the first course; the length of the shell stands in when
    // there is no course.
    const ring = model.layout.courses[0]?.length ?? model.layout.shellLength;
    return stretchesOf(model, seam, ring).map(({ x0, x1, status }) => {
      // Lengths along the ring become degrees: with a ring of 31400, a stretch from 7850 to 15700
      // runs from 90 to 180. Each arc has the look of its own status, not that of the seam.
      const arc = arcLine(circle.r, (360 * x0) / ring, (360 * x1) / ring).map(at);
      return <PaperSeam key={x0} look={paperSeam(status, isActive)} points={arc} />;
    });
  }
  if (circle) {
    const ring = { ...at({ x: circle.cx, y: circle.cy }), r: circle.r * sheet.kb };
    return <PaperSeam look={look} width={kind === 'N' ? 0.2 : undefined} ring={ring} />;
  }
  return <PaperSeam look={look} width={(kind === 'A' ? 1 : 0.7) * look.strokeWidth} points={seam.pts.map(at)} />;
}

/** On an annular seam, from its inner end outwards. */
function Films({ model, seam, at }: SeamProps) {
  // The first point is taken as the inner end and the last as the outer one; films are spread on
  // the straight line between them.
  const [inner, outer] = [seam.pts[0], seam.pts.at(-1)];
  if (!inner || !outer || !model.active.has(seam.key)) return null;
  return drawableMarks(model, seam)
    .filter(({ status }) => status !== 'dismissed')
    .map(({ key, status, pos = seam.length / 2 }) => {
      // A film at 500 on a seam of 2000 lies a quarter of the way out, and one without a position
      // in the middle. A seam of length 0 is divided by 1, which puts the film at the inner end
      // instead of at NaN.
      const { x, y } = at(lerp(inner, outer, pos / (seam.length || 1)));
      const look = { fill: SPOT_COLOR[status], stroke: SPOT_STROKE[status], strokeWidth: 0.2 };
      return <circle key={key} cx={mm(x)} cy={mm(y)} r={0.8} {...look} />;
    });
}
