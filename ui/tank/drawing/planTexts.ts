// What is written on the plan of the bottom or the roof. Places are px from the drawing's origin.
import { mul } from '#model/geometry/geometry.ts';
import type { LayoutPlate, LayoutSeam, SeamKind } from '#model/tank/plates/tankLayout.ts';
import { type Scale, toPx } from '../glyphs/scale.ts';
import type { LabelProps, Writing } from '../glyphs/writing.ts';
import type { PlanViewInputs, TankPicture } from './inputs.ts';
import { criticalRadius } from './planShapes.tsx';
import type { Texts } from './texts.ts';
import { codeColor, seamBadges } from './writings.ts';

type View = PlanViewInputs['view'];
const label = (id: string, props: LabelProps): Writing => ({ id, label: props });

export function planPlateTexts({ t, layout }: TankPicture, view: View, scale: Scale, text: Texts): Writing[] {
  // At level 2 the plates of all zones get their codes, at level 1 only those of the zones bottom
  // and bpatch. Level 0 is settled on the next line, where no plate is kept at all.
  const isCoded = ({ zone }: LayoutPlate) => scale.lod === 2 || zone === 'bottom' || zone === 'bpatch';
  const plates = scale.lod === 0 ? [] : layout.plates.filter((plate) => plate.view === view && isCoded(plate));
  const note = { x: 0, y: 0, text: text.annularOnly, size: 11, weight: 500, color: '#6b7280' };
  return [
    ...(view === 'bottom' && t.bottom.mode === 'annularOnly' ? [label('annularOnly', note)] : []),
    ...plates.map((plate) => {
      const { x, y } = toPx(scale, plate.label);
      const color = plate.zone === 'sketch' ? '#5d6976' : '#26303a';
      const size = plate.zone === 'annular' ? 9 : 10;
      return label(plate.key, { x, y: y + 3.5, text: plate.code, size, weight: 700, color, halo: false });
    }),
  ];
}

const ENDS: ReadonlySet<SeamKind> = new Set(['SB', 'AB', 'RS']);
/**
 * A superset of ENDS: these kinds are named at every level of detail, the others only at level 2.
 */
const ALWAYS: ReadonlySet<SeamKind> = new Set([...ENDS, 'A', 'R']);
/** An annular seam is named outside the ring. */
const OUTSIDE = 14;

export function planTexts(picture: TankPicture, view: View, radius: number, scale: Scale, text: Texts): Writing[] {
  const seams = picture.layout.seams.filter((seam) => seam.view === view);
  // Gathers the welds of one opening, so that a single label can carry all their codes. Seams
  // without an opening land under the key undefined, which is not looked up below.
  const welds = Map.groupBy(seams, ({ opening }) => opening);
  // Of an opening's welds only the first gets a label. If the second were let through too, the
  // same joined codes would be written again at its place.
  const isNamed = ({ kind, seq }: LayoutSeam) => ALWAYS.has(kind) || (scale.lod === 2 && (kind !== 'N' || seq === 1));
  return [
    ...seams.filter(isNamed).flatMap((seam) => {
      const own = seam.opening === undefined ? [seam] : (welds.get(seam.opening) ?? []);
      return seamText(picture, seam, own.map(({ code }) => code).join(' '), scale);
    }),
    ...(view === 'bottom' && picture.t.api653?.enabled && scale.lod > 0
      ? [
          label('critical', {
            ...{ x: 0, y: 12 - criticalRadius(picture.t) * scale.k, text: text.critical },
            ...{ size: 9, color: '#a05a00' },
          }),
        ]
      : []),
    ...compass(radius * scale.k, text),
  ];
}

function seamText(picture: TankPicture, seam: LayoutSeam, text: string, scale: Scale): Writing[] {
  const { key, kind } = seam;
  const at = toPx(scale, seam.label);
  const color = codeColor(picture, seam);
  // Seams at the shell's ends return early: their label stands up and to the left of its point,
  // and they get no badges here.
  if (ENDS.has(kind))
    return [label(key, { x: at.x - 6, y: at.y - 6, text, size: 11.5, weight: 800, anchor: 'end', color })];
  // Moves the label outward along its own radius: a point at (30, 40) is 50 px from the centre, so
  // it moves by 14/50 of itself, to (38.4, 51.2). The "|| 1" keeps a label exactly at the centre
  // from dividing by zero; it stays where it is.
  const away = kind === 'A' ? mul(at, OUTSIDE / (Math.hypot(at.x, at.y) || 1)) : { x: 0, y: 0 };
  const [x, y] = [at.x + away.x, at.y + away.y];
  const size = kind === 'B' || kind === 'SK' ? 8.5 : 9.5;
  return [label(key, { x, y: y + 3.5, text, size, color }), ...seamBadges(key, picture.st.get(key), { x, y: y + 12 })];
}

/**
 * The radius is in px here, already scaled by the caller. The y axis points down, so 0° at the top
 * has a negative y and 180° a positive one.
 */
const compass = (radius: number, text: Texts): Writing[] => [
  label('0', { x: 0, y: -radius - 22, text: text.north, size: 10, weight: 700, color: '#1f5f99' }),
  ...[
    { text: '90°', x: radius + 34, y: -12 },
    { text: '270°', x: -radius - 34, y: -12 },
    { text: '180°', x: 0, y: radius + 26 },
  ].map((angle) => label(angle.text, { ...angle, size: 9.5, weight: 500, color: '#5f6775' })),
];
