// What is written on the plates and beside the upright seams of the shell, as far as they leave room for it.
import { courseState } from '#model/tank/erection/effectiveErection.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutPlate, LayoutSeam, Span } from '#model/tank/plates/tankLayout.ts';
import { hasRoom, type SheetBox, type SheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import { hit, textBox } from './labelPlaces.ts';
import type { PaperShell } from './shellPieces.ts';
import { boxOf, type WritingProps } from './Writing.tsx';

interface Place {
  model: TankRuleModel;
  sheet: SheetLayout;
  shell: PaperShell;
}

/** They keep clear of the given things, and of each other. */
export function shellLabels(place: Place, things: readonly SheetBox[]): readonly WritingProps[] {
  const { sheet, model } = place;
  if (sheet.lod === 0) return [];
  const taken = [...things];
  /** Where no place is free, the best one has to do. */
  const free = (places: readonly WritingProps[]): WritingProps[] => {
    const label = places.find((one) => !taken.some((box) => hit(box, boxOf(one)))) ?? places[0];
    if (!label) return [];
    taken.push(boxOf(label));
    return [label];
  };
  const { plates, seams, courses } = model.layout;
  const isHigh = ({ course = 0 }: { course?: number }) =>
    hasRoom((courses[course]?.height ?? 0) * sheet.ky, sheet.font);
  return [
    ...seams.filter((seam) => seam.kind === 'V' && isHigh(seam)).flatMap((seam) => free(besideSeam(place, seam))),
    ...plates
      .filter((plate) => plate.view === 'shell' && plate.zone !== 'patch' && isHigh(plate))
      .flatMap((plate) => free(onPlate(place, plate))),
  ];
}

/** Its number within the course. */
const short = ({ seq }: { seq: number }): string => String(seq).padStart(2, '0');
const named = (one: { code: string; seq: number }, { lod }: SheetLayout): string => (lod === 2 ? one.code : short(one));

/** From one line of text to the next, as a share of its height. */
const LINE = 1.15;
/** In mm, from a seam to its label; and where a film along the whole seam lies between them. */
const [BESIDE, BEHIND_FILM] = [0.7, 1.2];

/** Right of its upper end or left of it, and further down. */
function besideSeam({ model: { active }, sheet, shell }: Place, seam: LayoutSeam): WritingProps[] {
  const top = seam.pts.at(-1);
  if (!top) return [];
  const { font, ky } = sheet;
  const { x: start, w } = shell.pieceAt(top.x).box;
  const { x, y } = shell.at(top);
  const color = active.has(seam.key) ? PAPER_INK.seam : PAPER_INK.seamInactive;
  const rows = Math.max(1, Math.floor((seam.length * ky) / (LINE * font)));
  return Array.from({ length: rows }, (_, row) => {
    const label = { y: y + font + 0.2 + row * LINE * font, text: named(seam, sheet), size: 0.92 * font, color };
    return [
      { ...label, x: x + BESIDE },
      { ...label, x: x + BEHIND_FILM },
      { ...label, x: x - BESIDE, anchor: 'end' as const },
    ];
  })
    .flat()
    .filter((label) => boxOf(label).x >= start && boxOf(label).x + boxOf(label).w <= start + w);
}

const widthOf = ({ x0, x1 }: Span) => x1 - x0;

/** From the middle of the plate, as shares of its width. */
const ASIDE = [0, -0.12, 0.12, -0.25, 0.25, -0.36, 0.36];

/** On its widest part, in the middle or near it. */
function onPlate({ model: { er }, sheet, shell }: Place, plate: LayoutPlate): WritingProps[] {
  const { font, kx, ky } = sheet;
  const parts = (plate.rects ?? []).flatMap(({ x, w }) => shell.parts(x, x + w));
  const [widest] = parts.sort((a, b) => widthOf(b) - widthOf(a));
  if (!widest || widthOf(widest) * kx < 2 * font) return [];
  const width = widthOf(widest);
  const color = courseState(er, plate.course ?? 0) === 'planned' ? PAPER_INK.labelPlanned : PAPER_INK.label;
  const text = [named(plate, sheet), short(plate)].find((one) => textBox(0, 0, one, font).w < width * kx);
  if (!text) return [];
  const { x, y } = shell.at({ x: (widest.x0 + widest.x1) / 2, y: plate.label.y }, widest.piece);
  const label = { text, size: font, anchor: 'middle' as const, color };
  const spare = Math.max(0, (plate.width * ky - LINE * font) / 2);
  const places = [0, spare / 2, -spare / 2, spare, -spare].flatMap((down) =>
    ASIDE.map((aside) => ({ ...label, x: x + aside * width * kx, y: y + down + 0.35 * font })),
  );
  const room = (width * kx) / 2;
  return places.filter((one, at) => at === 0 || Math.abs(one.x - x) + boxOf(one).w / 2 < room);
}
