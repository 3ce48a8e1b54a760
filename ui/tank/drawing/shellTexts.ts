// What is written on the developed shell, as far as the scale leaves room for it. Places are px from the drawing's origin.
import { courseState } from '#model/tank/erection/effectiveErection.ts';
import { verticalsOf } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutPlate, LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import { type Scale, toPx } from '../glyphs/scale.ts';
import { type LabelProps, textWidth, type Writing } from '../glyphs/writing.ts';
import { CLASH_INK } from '../look/seamLook.ts';
import type { TankPicture } from './inputs.ts';
import { openingsOn } from './openingThings.ts';
import type { Texts } from './texts.ts';
import { codeColor, seamBadges } from './writings.ts';

const label = (id: string, props: LabelProps): Writing => ({ id, label: props });

/** In and under the plates. The seams lie above them. */
export function plateTexts({ layout, er }: TankPicture, scale: Scale): Writing[] {
  if (scale.lod === 0) return [];
  const plates = layout.plates.filter(({ view }) => view === 'shell');
  // Worked out once for the whole shell, as each plate is checked against the same covers. Patches
  // get no text of their own here because they are themselves covers.
  const covers = coversOn(layout);
  return plates
    .filter(({ zone }) => zone !== 'patch')
    .flatMap((plate) => plateText(plate, courseState(er, plate.course ?? 0) === 'planned', covers, scale));
}

type Rect = NonNullable<LayoutPlate['rects']>[number];

/** What lies on the plates: inserts, and openings with their pads. */
const coversOn = ({ plates, seams }: TankPicture['layout']): Rect[] => [
  ...plates.flatMap(({ zone, rects = [] }) => (zone === 'patch' ? rects : [])),
  ...seams.flatMap(({ kind, view, circle }) =>
    kind === 'N' && view === 'shell' && circle
      ? { x: circle.cx - circle.r, y: circle.cy - circle.r, w: 2 * circle.r, h: 2 * circle.r }
      : [],
  ),
];

/** Room for the code of the vertical seam at the plate's left end, and for a gap beside what covers the plate (px). */
const SEAM_CODE = 18;
const GAP = 8;

/** Where on its plate a text of that width (px) is clear of openings and inserts, if anywhere: as near to its place as can be. */
function clearOf(
  covers: readonly Rect[],
  { label, rects = [] }: LayoutPlate,
  { k }: Scale,
  width: number,
): number | undefined {
  // Finds the one of the plate's rectangles that holds its label. If none does, there is nothing
  // to search in and the label keeps its place.
  const rect = rects.find(({ x, w }) => x <= label.x && label.x <= x + w);
  // Only covers that share some height with the rectangle matter; one that merely touches its edge
  // does not.
  const above = covers.filter(({ y, h }) => rect && y < rect.y + rect.h && y + h > rect.y);
  // The text's width is in px but the places are in mm. At 0.1 px per mm a text of 60 px has a
  // half width of 300 mm and keeps 380 mm from its middle to a cover.
  const half = width / 2 / k;
  const away = half + GAP / k;
  // A place right beside a cover counts, whatever the machine rounds.
  const isClear = (at: number) => above.every(({ x, w }) => at + away <= x + 1 || at - away >= x + w - 1);
  if (!rect || isClear(label.x)) return label.x;
  // The candidates are the places just left and just right of each cover. One is kept if the text
  // stays within the rectangle, leaves the seam's code free at the left, and is clear of all the
  // other covers too.
  const places = above
    .flatMap(({ x, w }) => [x - away, x + w + away])
    .filter((at) => at - half >= rect.x + SEAM_CODE / k && at + half <= rect.x + rect.w && isClear(at));
  // The nearest candidate wins. If there is none this is undefined, which tells plateText to try a
  // shorter text.
  return places.toSorted((a, b) => Math.abs(a - label.x) - Math.abs(b - label.x))[0];
}

function plateText(plate: LayoutPlate, isPlanned: boolean, covers: readonly Rect[], scale: Scale): Writing[] {
  const { key, code, closure, rects = [], length, width, thickness, heatNo } = plate;
  // The widest rectangle decides. The 0 in the list makes a plate without rectangles come out as
  // no room, so it gets no text.
  const room = Math.max(0, ...rects.map(({ w }) => w)) * scale.k;
  if (room <= 22) return [];
  const isFine = scale.lod === 2;
  // Drops the leading letters, so a code such as S12 becomes 12.
  const short = { text: code.replace(/^[A-Za-z]+/, ''), size: 9, data: '' };
  const own = room < 60 ? short : { text: code, size: Math.min(13, Math.max(9, (0.55 * room) / 2)), data: '' };
  const sizes = isFine && room > 70 ? `${length}×${width}×${thickness}${heatNo ? ` · heat ${heatNo}` : ''}` : '';
  const most = { ...own, data: sizes };
  // Code and sizes are centred on the same x, so the wider of the two lines must fit.
  const place = (one: typeof own) =>
    clearOf(covers, plate, scale, Math.max(textWidth(one.text, one.size), textWidth(one.data, 9)));
  // Beside an opening less may be written.
  const { text, size, data } = [most, own, short].find((one) => place(one) !== undefined) ?? most;
  const { x, y } = toPx(scale, { x: place({ text, size, data }) ?? plate.label.x, y: plate.label.y });
  const color = isPlanned ? '#9aa6b2' : closure ? '#3b5574' : '#26303a';
  // At level 2 the code moves up by 6 px to make way for the line of sizes, even when that line
  // had to be left out.
  const written = [
    label(key, { x, y: y + 0.35 * size - (isFine ? 6 : 0), text, size, weight: 700, color, halo: false }),
  ];
  if (!data) return written;
  return [...written, label(`${key}/size`, { x, y: y + 10, text: data, size: 9, weight: 400, halo: false })];
}

export function shellTexts(inputs: TankPicture, scale: Scale, text: Texts): Writing[] {
  const seams = inputs.layout.seams.filter(({ view }) => view === 'shell');
  const of = (...kinds: LayoutSeam['kind'][]) => seams.filter(({ kind }) => kinds.includes(kind));
  const covers = coversOn(inputs.layout);
  return [
    ...endTexts(inputs, scale),
    ...of('H').flatMap((seam) => {
      // A seam without points has no end to write at and is skipped. The label goes to the
      // right-hand end, whichever way the points run.
      const [first, last = first] = [seam.pts[0], seam.pts.at(-1)];
      if (!first || !last) return [];
      const { x, y } = toPx(scale, { x: Math.max(first.x, last.x), y: first.y });
      return [
        label(seam.key, endLabel(x, y, seam.code, codeColor(inputs, seam))),
        ...seamBadges(seam.key, inputs.st.get(seam.key), { x: x + 44, y }, courseRoom(inputs, seam, scale)),
      ];
    }),
    ...of('V').flatMap((seam) => verticalTexts(inputs, seam, covers, scale)),
    ...openingTexts(inputs, scale),
    ...segmentTexts(inputs, scale),
    ...(scale.lod > 0 ? of('P') : []).map((seam) => {
      // These seams are named from level 1 on; at level 0 the list is empty.
      const { x, y } = toPx(scale, seam.label);
      return label(seam.key, { x: x + 4, y: y - 3, text: seam.code, size: 9, anchor: 'start', color: '#8a5200' });
    }),
    ...courseTexts(inputs, scale, text),
    ...angles(inputs, scale),
  ];
}

/** How high the course below a horizontal seam is drawn. */
const courseRoom = ({ layout }: TankPicture, { course }: LayoutSeam, { k }: Scale): number =>
  (layout.courses[course ?? 0]?.height ?? 0) * k;

const endLabel = (x: number, y: number, text: string, color: string): LabelProps => ({
  ...{ x: x + 8, y: y + 4, text, color, size: 12, weight: 800, anchor: 'start' },
});

/** How far it is to the next vertical seam of the course, in mm. */
function roomBeside(layout: TankPicture['layout'], { course, pts }: LayoutSeam): number {
  const x = pts[0]?.x ?? 0;
  const others = verticalsOf(layout, course).map((seam) => (seam.pts[0]?.x ?? 0) - x);
  // Keeps only seams farther right, which also drops the seam itself. For seams at 0, 6000 and
  // 12000 mm the middle one has 6000 mm; the last has no neighbour, and the minimum of nothing is
  // Infinity, so its text is not limited.
  return Math.min(...others.filter((far) => far > 0));
}

function verticalTexts(
  { st, conflicts, layout }: TankPicture,
  seam: LayoutSeam,
  covers: readonly Rect[],
  scale: Scale,
): Writing[] {
  const { key, code, seq, pts } = seam;
  // The points run from the foot of the seam to its top.
  const [low, high] = [pts[0], pts.at(-1)];
  if (!low || !high) return [];
  const [foot, { x, y }] = [toPx(scale, low), toPx(scale, high)];
  const height = foot.y - y;
  const status = st.get(key);
  // The badges sit 14 px above the foot, or a third of the height on a low seam: 10 px on one that
  // is 30 px high.
  const badges = seamBadges(key, status, { x, y: foot.y - Math.min(14, height / 3) }, height);
  // Too low for a code, but the badges are kept so that the seam's state still shows.
  if (height <= 14) return badges;
  const short = String(seq).padStart(2, '0');
  // How far right the full code would reach, in mm. A cover that cuts into that strip within the
  // top 12 px of the seam forces the short number instead.
  const end = high.x + (textWidth(code, 9.5) + GAP) / scale.k;
  const isCovered = covers.some(
    (one) => one.x < end && one.x + one.w > high.x && one.y < high.y && one.y + one.h > high.y - 12 / scale.k,
  );
  const isShort = scale.lod === 0 || isCovered;
  const color = conflicts.has(key) ? CLASH_INK : '#46505b';
  const place = { x: x + 3, anchor: 'start' } as const;
  const own = { ...place, y: y + 10, text: isShort ? short : code, short, size: isShort ? 8.5 : 9.5, color };
  const weld = scale.lod === 2 ? status?.weld : undefined;
  // The weld number is left out where it only repeats the seam's code. Below level 2 there is no
  // weld here, and so no second line.
  const all = weld && [weld.weldNo !== code && weld.weldNo, weld.welders].filter(Boolean).join(' · ');
  // Beyond the next seam it would be read as what that one says.
  const room = weld ? roomBeside(layout, seam) * scale.k - 6 : 0;
  // Takes number and welders together if they fit before the next seam, otherwise the welders
  // alone, otherwise nothing.
  const about = [all, weld?.welders].find((one) => one && textWidth(one, 8.5) <= room);
  return [
    label(key, own),
    ...(about ? [label(`${key}/weld`, { ...place, y: y + 21, text: about, size: 8.5, weight: 400 })] : []),
    ...badges,
  ];
}

/** The codes of its welds beside each opening. */
function openingTexts(inputs: TankPicture, scale: Scale): Writing[] {
  return openingsOn(inputs, 'shell').flatMap(({ welds }) => {
    const [neck, pad] = [1, 2].map((number) => welds.find(({ seq }) => seq === number));
    if (!neck?.circle) return [];
    const { x, y } = toPx(scale, { x: neck.circle.cx, y: neck.circle.cy });
    // Measured from the outermost circle, so that the codes start beyond the pad where there is
    // one.
    const r = (pad?.circle ?? neck.circle).r * scale.k;
    // One line per weld, 11 px apart: the first 6 px above the centre, the second 5 px below it.
    const codes = welds.map((seam, at) =>
      label(seam.key, {
        ...{ x: x + r + 4, y: y - 6 + 11 * at, text: seam.code, size: 9, anchor: 'start' },
        color: codeColor(inputs, seam),
      }),
    );
    // The badges of the neck's weld show at every level, the codes only at the finest.
    return [
      ...(scale.lod === 2 ? codes : []),
      ...seamBadges(neck.key, inputs.st.get(neck.key), { x: x - r, y: y - r }),
    ];
  });
}

/** Where the shell meets the bottom and the roof. */
function endTexts(inputs: TankPicture, scale: Scale): Writing[] {
  const { seams, courses, shellLength, shellHeight } = inputs.layout;
  const at = (kind: LayoutSeam['kind'], length: number, height: number, color?: string) =>
    seams
      .filter((seam) => seam.kind === kind)
      .map((seam) => {
        const { x, y } = toPx(scale, { x: length, y: height });
        return label(seam.key, endLabel(x, y, seam.code, color ?? codeColor(inputs, seam)));
      });
  // Each end is named at the right-hand end of the ring it joins, the lowest course for SB and the
  // highest for RS, since the courses may differ in length. Without courses there is no upper end
  // to name.
  return [
    ...at('SB', courses[0]?.length ?? shellLength, 0),
    ...(courses.length > 0 ? at('RS', courses.at(-1)?.length ?? shellLength, shellHeight, '#6b7682') : []),
  ];
}

function segmentTexts({ layout, conflicts }: TankPicture, scale: Scale): Writing[] {
  if (scale.lod < 2) return [];
  return layout.segments.flatMap(({ key, code, spans, y }) => {
    const [first] = spans;
    // Called without an argument it gives the length of the first span, against which the others
    // are measured below.
    const size = (span = first) => (span ? span.x1 - span.x0 : 0);
    // A span needs 50 px to carry the code, and a later one must also be at least as long as the
    // first. With spans of 3000 and 1000 mm only the first is named, so the code is not repeated
    // on the shorter piece.
    return spans
      .filter((span, at) => size(span) * scale.k >= 50 && (at === 0 || size(span) >= size()))
      .map((span, at) => {
        const middle = toPx(scale, { x: (span.x0 + span.x1) / 2, y });
        const color = conflicts.has(key) ? CLASH_INK : '#7a8591';
        return label(`${key}/${at}`, { x: middle.x, y: middle.y + 11, text: code, size: 8.5, weight: 500, color });
      });
  });
}

/** Left of the shell. */
function courseTexts({ layout, er }: TankPicture, scale: Scale, text: Texts): Writing[] {
  return layout.courses.flatMap(({ phys, no, y0, height, thickness }) => {
    const { y } = toPx(scale, { x: 0, y: y0 + height / 2 });
    const [x, room] = [-22, height * scale.k];
    const state = courseState(er, phys);
    // Grows with the course but stays between 12 and 26 px: a course drawn 30 px high gets 18.
    const size = Math.min(26, Math.max(12, 0.6 * room));
    const hasMore = room > 30;
    const id = `course:${phys}`;
    // The number moves up by 3 px when the thickness is to be written under it.
    const number = { x, y: y + (hasMore ? 2 : 5), text: String(no), size, weight: 800 };
    // An erected course needs no word for its state, as the number's colour tells it from a
    // planned one. In the other states the word stands above the number, by a distance that
    // follows the number's size.
    return [
      label(id, { ...number, color: state === 'planned' ? '#a8b3bf' : '#1f5f99' }),
      ...(hasMore ? [label(`${id}/t`, { x, y: y + 14, text: `t=${thickness}`, size: 9, weight: 500 })] : []),
      ...(state !== 'erected' && room > 16
        ? [
            label(`${id}/state`, {
              ...{ x, y: number.y - 0.75 * size - 3, text: text[state], size: 8.5, weight: 700 },
              color: state === 'fitup' ? '#1f6fbf' : '#97a2ad',
            }),
          ]
        : []),
    ];
  });
}

/** Under the shell, each below its tick. */
export const ANGLES = [0, 90, 180, 270, 360];
export const angleX = ({ courses, shellLength }: TankPicture['layout'], angle: number): number =>
  (angle / 360) * (courses[0]?.length ?? shellLength);

const angles = ({ layout }: TankPicture, scale: Scale): Writing[] =>
  ANGLES.map((angle) => {
    // Uses angleX just as the ticks do, so each text stays under its tick.
    const { x, y } = toPx(scale, { x: angleX(layout, angle), y: 0 });
    return label(`angle:${angle}`, {
      x,
      y: y + 20,
      text: `${angle}°`,
      size: 9.5,
      weight: 500,
      color: '#5f6775',
      halo: false,
    });
  });
