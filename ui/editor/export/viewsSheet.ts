// All views of a joint on one page, in line with each other: the section, the top view below it, the side view at its
// right, and a 3D picture in the corner between those two.
import { LINE_HEIGHT, widestLine, wrapText } from '#model/drawing/annotations/annotationText.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import {
  add,
  type BBox,
  bboxCenter,
  inflate,
  newVec,
  scaleBox,
  unionBBox,
  type Vec,
} from '#model/geometry/geometry.ts';
import { element, escapeMarkup } from '#model/markup.ts';
import { PADDING_MM, type RenderedSvg, svgFile } from '#ui/drawing/picture/renderSvg.ts';
import { SceneDefs } from '#ui/drawing/scene/definitions.ts';
import {
  type PaperScene,
  paperProjection,
  paperScene,
  readableAt,
  SMALLEST_TEXT,
} from '#ui/drawing/scene/paperScene.ts';
import { ProjectionDefs, viewLabel } from '#ui/drawing/scene/projection.ts';
import { SCENE_FONT, themeOf } from '#ui/drawing/scene/theme.ts';
import { t } from '#ui/text/lookup.ts';

/** From the section to the views below and beside it. */
const GAP = 22;
const SMALLEST_PICTURE = { w: 60, h: 45 };
const LABEL_ROOM = 6;
const TITLE_ROOM = 8;
const TITLE_SIZE = 4.2;
const TITLE_LINE = LINE_HEIGHT * TITLE_SIZE;
/** The size by which a bold text is measured: it is as much wider. */
const BOLD_SIZE = 1.1 * TITLE_SIZE;

export interface ViewsSheetOptions {
  hidden: boolean;
  /** The 3D picture, as a data URL. */
  iso: string | null;
  title: string | null;
  /** What the names of the sheet's definitions begin with. Two sheets on one page need different ones. */
  prefix?: string;
}

/** What an A4 page has room for (mm). */
const PRINTED = { w: 276, h: 180 };
const TRIES = 12;

/** Null when neither the section nor the top view shows anything. */
export function renderViewsSheetSvg(
  doc: DrawingDocument,
  view: ViewNumber,
  options: ViewsSheetOptions,
): RenderedSvg | null {
  const plain = sheetAt(doc, view, options, 1);
  let [sheet, smaller] = [plain, 1];
  for (let i = 0; sheet && i < TRIES; i += 1) {
    const scale = Math.min(PRINTED.w / sheet.widthMm, PRINTED.h / sheet.heightMm);
    if (readableAt(scale) <= smaller) return sheet;
    // Printed so small, its texts have to be larger, and take more room in turn.
    smaller = 1.05 * readableAt(scale);
    sheet = sheetAt(doc, view, options, smaller);
  }
  return plain; // a text is too long for any sheet
}

/** The lengths on the sheet are those of the texts; the parts are `smaller` times smaller. */
function sheetAt(
  doc: DrawingDocument,
  view: ViewNumber,
  { hidden, iso, title, prefix = 'vs' }: ViewsSheetOptions,
  smaller: number,
): RenderedSvg | null {
  const theme = { ...themeOf(doc.settings.style), bg: '#ffffff' };
  // The lines of the parts shrink with them.
  const drawn = { ...theme, lineW: smaller * theme.lineW, numberHeight: smaller * SMALLEST_TEXT };
  const look = { theme: drawn, prefix, smaller };
  const inFrame = ({ markup, box }: PaperScene) => ({ markup, box: box && scaleBox(box, 1 / smaller) });
  const section = inFrame(paperScene(doc, view, look));
  const above = inFrame(paperProjection(doc, 'top', hidden, look));
  const aside = inFrame(paperProjection(doc, 'side', hidden, look));
  const corner = section.box ?? above.box;
  if (!corner) return null;
  const top = placed(above, ({ minY }) => newVec(0, corner.maxY + GAP - minY));
  const side = placed(aside, ({ minX }) => newVec(corner.maxX + GAP - minX, 0));
  const picture = iso === null ? undefined : pictureBox(corner, top?.box, side?.box);
  const boxes = [top?.box, side?.box, picture].filter((box) => box !== undefined);
  const page = inflate(boxes.reduce(unionBBox, corner), PADDING_MM);
  const heading = title ? wrapText(title, BOLD_SIZE, page.maxX - page.minX - 2 * PADDING_MM) : [];
  const shrunk = (markup: string) =>
    smaller === 1 ? markup : element('g', { transform: `scale(${1 / smaller})` }, markup);
  const placedSvg = ({ markup, by }: PlacedView) =>
    element('g', { transform: `translate(${by.x} ${by.y})` }, shrunk(markup));
  const scene = [
    // Under the views: their labels may reach into its white edge.
    picture && iso !== null ? pictureSvg(iso, picture) : '',
    ...heading.toReversed().map((line, i) => titleSvg(line, page, i)),
    section.box ? shrunk(section.markup) + labelUnder(section.box, `${t('zv.t_section')} (${view})`, 7) : '',
    top ? placedSvg(top) + labelUnder(top.box, t('zv.t_top')) : '',
    side ? placedSvg(side) + labelUnder(side.box, t('zv.t_side')) : '',
    picture ? labelUnder(picture, t('zv.t_iso')) : '',
  ];
  const whole = {
    minX: page.minX,
    minY: page.minY - (title ? TITLE_ROOM + (heading.length - 1) * TITLE_LINE : 0),
    maxX: Math.max(page.maxX, page.minX + 2 * PADDING_MM + widestLine(heading, BOLD_SIZE)),
    maxY: page.maxY + LABEL_ROOM,
  };
  return svgFile(whole, false, SceneDefs(prefix, theme) + ProjectionDefs(prefix, theme), scene.join(''), smaller);
}

interface PlacedView {
  markup: string;
  by: Vec;
  /** Where it stands on the page. */
  box: BBox;
}

function placed({ markup, box }: PaperScene, wayOf: (box: BBox) => Vec): PlacedView | undefined {
  if (!box) return undefined;
  const by = wayOf(box);
  const [min, max] = [add(newVec(box.minX, box.minY), by), add(newVec(box.maxX, box.maxY), by)];
  return { markup, by, box: { minX: min.x, minY: min.y, maxX: max.x, maxY: max.y } };
}

/** Right of and below both views, however many dimensions stand beside them. */
function pictureBox({ maxX, maxY }: BBox, top: BBox | undefined, side: BBox | undefined): BBox {
  const minX = Math.max(side?.minX ?? maxX + GAP, top?.maxX ?? -Infinity);
  const minY = Math.max(top?.minY ?? maxY + GAP, side?.maxY ?? -Infinity);
  const width = Math.max(SMALLEST_PICTURE.w, side ? side.maxX - side.minX : 0);
  const height = Math.max(SMALLEST_PICTURE.h, top ? top.maxY - top.minY : 0);
  return { minX, minY, maxX: minX + width, maxY: minY + height };
}

function pictureSvg(href: string, { minX: x, minY: y, maxX, maxY }: BBox): string {
  return element('image', { href, x, y, width: maxX - x, height: maxY - y, preserveAspectRatio: 'xMidYMid meet' });
}

const labelUnder = (box: BBox, text: string, gap = 5): string =>
  viewLabel(text, newVec(bboxCenter(box).x, box.maxY + gap));

/** The last line stands right above the views, the others above it. */
function titleSvg(line: string, page: BBox, fromLast: number): string {
  const place = { x: page.minX + PADDING_MM, y: page.minY - TITLE_ROOM + 9 - fromLast * TITLE_LINE };
  const style = { ...SCENE_FONT, 'font-size': TITLE_SIZE, 'font-weight': 700, fill: '#1f2329' };
  return element('text', { ...place, ...style }, escapeMarkup(line));
}
