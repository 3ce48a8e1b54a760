// The developed shell on the sheet, from its plates up to what is written around it.
import { evalTolerance, tolerancePoint } from '#model/tank/checks/tolerances.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam, SeamKind } from '#model/tank/plates/tankLayout.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { PAPER_INK, PAPER_PLATE, paperSeam, toleranceColor } from '../look/paperLook.ts';
import { boxAlong, boxesOf, filmGlyphs } from './filmGlyphs.ts';
import { boxAround, openingsOn, type Tagged, Tags } from './OpeningTags.tsx';
import { PaperFilms } from './PaperFilms.tsx';
import { PaperBadge, PaperSeam } from './PaperSeam.tsx';
import { angles, CourseLabels, levelCodes, Ticks } from './ShellMargins.tsx';
import { LongSeam, ShellPlate } from './ShellParts.tsx';
import { shellLabels } from './shellLabels.ts';
import { PaperShell } from './shellPieces.ts';
import { boxOf, mm, type WritingProps, Writings } from './Writing.tsx';

/**
 * Shared by the drawings of the sheet: the tank's data, and the layout that says where and how
 * large it goes on paper.
 */
export interface DrawingProps {
  model: TankRuleModel;
  sheet: SheetLayout;
}

/**
 * Works out all positions first and paints afterwards, because labels and tags are placed with the
 * boxes of what is already there. Films, openings, measurements and patches come first, then
 * labels, codes and angles, and last the tags.
 */
export function ShellDrawing({ model, sheet, withThickness }: DrawingProps & { withThickness: boolean }) {
  const { layout, st, active } = model;
  const shell = new PaperShell(sheet, layout);
  // The bundle which the helpers and child components take, so all of them convert with the same
  // PaperShell.
  const place = { model, sheet, shell };
  const lookOf = ({ key }: LayoutSeam) => paperSeam(st.get(key), active.has(key));
  // Turns a circle of the shell into one on paper. The radius is scaled by kx but never falls
  // below `least`: with kx 0.01 and a least of 0.4, a radius of 300 gives 3 mm and one of 20 gives
  // 0.4 mm.
  const ringOf = ({ circle }: Pick<LayoutSeam, 'circle'>, least: number) => {
    const { cx, cy, r } = circle ?? { cx: 0, cy: 0, r: 0 };
    return { ...shell.at({ x: cx, y: cy }), r: Math.max(least, r * sheet.kx) };
  };
  // Restricted to the shell view; the foot seam below is looked up without that restriction.
  const of = (kind: SeamKind) => layout.seams.filter((seam) => seam.kind === kind && seam.view === 'shell');
  const [levels, uprights, patchSeams] = [of('H'), of('V'), of('P')];
  const foot = layout.seams.find(({ kind }) => kind === 'SB');
  // The lowest course gives the length of the foot line and of the angle scale; without courses
  // the shell length stands in.
  const ring = layout.courses[0]?.length ?? layout.shellLength;
  // Plates of round patches are left out of the plate pass, since their seam paints them as a
  // filled circle further down.
  const roundPatches = new Set(patchSeams.flatMap(({ circle, plates }) => (circle ? plates : [])));

  const films = filmGlyphs(place);
  const openings = openingsOn(model, 'shell', 2).map((opening) => ({ ...opening, ...ringOf(opening, 0.6) }));
  // Must precede the patches, which shift their tags when a measurement lies in their middle.
  const measured = measurementsOn(place);
  const patches = patchesOn(place, measured);
  // Boxes of everything with a fixed place. The labels are laid out with them, and the tags get
  // them again together with lines and finished texts.
  const things = [...films.flatMap(boxesOf), ...[...openings, ...patches, ...measured].map(boxAround)];
  const labels = shellLabels(place, things);
  const codes = levelCodes(place, levels);
  const degrees = angles(place, ring);
  // A repair shows only on seams that are active.
  const isRepaired = ({ key }: LayoutSeam) => active.has(key) && st.get(key)?.repaired;
  const badges = [
    ...uprights.filter(isRepaired).map(({ label, length }) => {
      // Half the seam's length down from its label, then 1.1 mm to the left, so that the badge
      // with its radius of 0.75 mm stands clear of the line.
      const { x, y } = shell.at({ x: label.x, y: label.y - length / 2 });
      return { x: x - 1.1, y };
    }),
    ...levels.flatMap((seam, at) => {
      // The codes were mapped from the same list of levels, so the index finds the code of this
      // seam. Its badge goes just right of the code's box.
      const code = codes[at];
      if (!code || !isRepaired(seam)) return [];
      const { x, w } = boxOf(code);
      return [{ x: x + w + 1.2, y: shell.at(seam.label).y }];
    }),
  ];
  // Boxes along the seam lines, for the tags only. An upright with a single point counts as a line
  // of no length, one without points is skipped. The foot line is added at height 0 before the
  // levels.
  const lines = [
    ...uprights.flatMap(({ pts: [from, to = from] }) => (from && to ? shell.lines(from, to) : [])),
    ...[{ x: ring, y: 0 }, ...levels.map(({ label }) => label)].flatMap((end) => shell.lines({ x: 0, y: end.y }, end)),
  ].map(boxAlong);
  // SVG paints in document order, so this sequence decides what covers what: plates lie lowest,
  // seams over them, writing and tags near the top.
  return (
    <>
      {layout.plates
        .filter(({ view, key }) => view === 'shell' && !roundPatches.has(key))
        .map((plate) => (
          <ShellPlate key={plate.key} {...place} plate={plate} />
        ))}
      {openings.map(({ id, x, y, r }) => (
        <circle key={id} cx={mm(x)} cy={mm(y)} r={mm(r)} fill="#eef1f4" stroke={PAPER_INK.opening} strokeWidth={0.12} />
      ))}
      {levels.map((seam) => (
        <LongSeam key={seam.key} {...place} seam={seam} y={seam.label.y} end={seam.label.x} />
      ))}
      {uprights.map((seam) => (
        <PaperSeam key={seam.key} look={lookOf(seam)} points={seam.pts.map((point) => shell.at(point))} />
      ))}
      {foot && <LongSeam {...place} seam={foot} y={0} end={ring} wider={0.15} />}
      {of('N').map((seam) => (
        <PaperSeam key={seam.key} look={lookOf(seam)} width={0.25} ring={ringOf(seam, 0.4)} />
      ))}
      {patchSeams.map((seam) => {
        // A round patch is one filled ring; any other patch seam is a line between its first two
        // points, which may fall into several pieces on paper.
        const { key, circle, pts } = seam;
        const look = lookOf(seam);
        if (circle) return <PaperSeam key={key} look={look} ring={ringOf(seam, 0.4)} fill={PAPER_PLATE.patch.fill} />;
        const [from, to] = pts;
        // With fewer than two points nothing is drawn.
        const lines = from && to ? shell.lines(from, to) : [];
        return lines.map((points) => <PaperSeam key={`${key} ${points[0].x}`} look={look} points={points} />);
      })}
      <Writings of={patches.flatMap(({ inside }) => inside ?? [])} />
      {measured.map(({ id, ...mark }) => (
        <Diamond key={id} {...mark} />
      ))}
      <Writings of={codes} />
      <PaperFilms glyphs={films} />
      {badges.map(({ x, y }) => (
        <PaperBadge key={`${x} ${y}`} x={x} y={y} />
      ))}
      <Writings of={labels} />
      <Tags
        of={[...openings, ...patches.filter(({ inside }) => !inside)]}
        things={[...things, ...lines, ...[...labels, ...codes, ...degrees].map(boxOf)]}
      />
      <CourseLabels {...place} withThickness={withThickness} />
      <Ticks of={degrees} />
      <Writings of={degrees} />
    </>
  );
}

type Place = DrawingProps & { shell: PaperShell };

interface PaperPatch extends Tagged {
  /** Its tag, where it is large enough for that. */
  inside?: WritingProps;
}

/** A tag stands in the middle of its patch, or below the measurement that was taken there. */
const patchesOn = (
  { model: { t, layout }, sheet: { minFont, kx, ky }, shell }: Place,
  measured: readonly Tagged[],
): PaperPatch[] =>
  (t.patches ?? []).flatMap(({ id, tag }) => {
    // A patch whose plate is not in the layout is left out.
    const plate = plateByKey(layout).get(tankKey.patchPlate(id));
    if (!plate) return [];
    const { x, y } = shell.at(plate.label);
    const look = { size: minFont, anchor: 'middle', weight: 700, color: PAPER_INK.patch } as const;
    // With a minFont of 2 a mark counts as in the way when it is nearer than 3.1 mm to the middle.
    // DIAMOND is declared further down, which works because this runs only when called.
    const isMarked = measured.some((mark) => Math.hypot(mark.x - x, mark.y - y) < DIAMOND + minFont);
    // Moves the tag under the mark: by 2.5 mm at a minFont of 2.
    const below = isMarked ? DIAMOND + 0.7 * minFont : 0;
    const inside = { x, y: y + 0.35 * minFont + below, text: tag, ...look };
    const [w, h] = [plate.length * kx, plate.width * ky];
    // The shift counts twice because the tag stays centred on the patch while moving down. At a
    // minFont of 2 a marked patch must be higher than 7 mm, an unmarked one higher than 2 mm.
    const fits = boxOf(inside).w < w && minFont + 2 * below < h;
    // When the tag does not fit, `inside` is absent, and ShellDrawing hands the patch to Tags
    // instead.
    return [{ id, tag, x, y, r: Math.max(w, h) / 2, color: PAPER_INK.patch, ...(fits && { inside }) }];
  });

/** Half the diagonal of the mark of a measurement. */
const DIAMOND = 1.1;

/**
 * Starts at the top corner and runs clockwise. The steps of 1.1 repeat DIAMOND and must change
 * with it. The legend uses this mark too.
 */
export const Diamond = ({ x, y, color }: Pick<Tagged, 'x' | 'y' | 'color'>) => (
  <path
    d={`M${mm(x)} ${mm(y - DIAMOND)}l1.1 1.1l-1.1 1.1l-1.1-1.1z`}
    {...{ fill: '#fff', stroke: color, strokeWidth: 0.3 }}
  />
);

/**
 * The tag is empty because the mark carries no text; its radius still lets other things be placed
 * around it.
 */
const measurementsOn = ({ model: { t, layout }, shell }: Place): Tagged[] =>
  (t.tolerances ?? []).map((entry) => ({
    ...{ id: entry.id, tag: '', r: DIAMOND, color: toleranceColor(evalTolerance(t, layout, entry).ok) },
    ...shell.at(tolerancePoint(t, layout, entry)),
  }));
