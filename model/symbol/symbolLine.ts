// The layout of one reference line of a weld symbol, with everything that stands on it.
import { newVec } from '#model/geometry/geometry.ts';
import { measureText } from '#model/geometry/textWidth.ts';
import { type Arrangement, arrangeSides } from './symbolArrangement.ts';
import { arrowOf, drawArrow } from './symbolArrow.ts';
import { drawBacking } from './symbolBacking.ts';
import { computeBounds, SymbolSheet } from './symbolItems.ts';
import type { WeldSymbolLayout } from './symbolLayout.ts';
import { type NdtTexts, ndtOnLine } from './symbolNdt.ts';
import { type SymbolLayoutOptions, type SymbolSetting, symbolSetting, TEXT_GAP } from './symbolSetting.ts';
import { baselineBeyond, drawSide, type SymbolColumns, type SymbolNotes } from './symbolSide.ts';
import { drawTail } from './symbolTail.ts';
import type { SymbolStandard, WeldSymbol } from './weldSymbol.ts';

const END_PADDING = 3;
/** Before each length text of staggered ISO welds. */
const Z_MARK = 2.2;

/** Only the first reference line, without `extraRefs`. */
export function layoutSingle(
  symbol: WeldSymbol,
  standard: SymbolStandard,
  options: SymbolLayoutOptions = {},
): WeldSymbolLayout {
  const setting = symbolSetting(standard, options);
  const notes: SymbolNotes = { warnings: [], approximations: [] };
  const arrangement = arrangeSides(symbol, setting, notes);
  const ndt = ndtOnLine(symbol.ndt, setting);
  const columns = columnsOf(arrangement, Boolean(symbol.backing), ndt, setting);
  const end = columns.lineEnd;

  const sheet = new SymbolSheet(setting.lineWidth, setting.fontSize);
  drawReferenceLine(sheet, ndt, columns, setting);
  if (arrangement.isDashed) {
    const y = setting.dashDir * setting.dashGap;
    sheet.line('identification', newVec(0, y), newVec(end, y), [2.4, 1.2]);
  }
  for (const { drawn, place } of arrangement.sides) drawSide(sheet, drawn, place, columns, setting);
  drawBacking(sheet, symbol.backing, columns.center, arrangement.backingPlace, setting);
  const arrow = arrowOf(end, setting);
  if (!setting.noArrow) drawArrow(sheet, arrow, symbol.modifiers, setting);
  if (!setting.noTail) drawTail(sheet, symbol, end, setting);

  return {
    standard,
    items: sheet.items,
    bounds: computeBounds(sheet.items),
    arrowTip: arrow.tip,
    referenceLine: { x1: 0, x2: end, y: 0 },
    symbolCenterX: columns.center,
    ...notes,
  };
}

interface LineColumns extends SymbolColumns {
  /** Where the examinations begin. */
  ndt: number;
  lineEnd: number;
}

/** Sizes, symbols, lengths and examinations stand side by side, together in the middle of the line. */
function columnsOf(
  { sides, isStaggered }: Arrangement,
  hasBacking: boolean,
  ndt: NdtTexts,
  { fontSize, symbolSize, isIso, minReferenceLength }: SymbolSetting,
): LineColumns {
  const zMark = isStaggered && isIso ? Z_MARK : 0;
  const zone = (texts: string[], gap: number, mark = 0) => {
    const widths = texts.filter((text) => text !== '').map((text) => measureText(text, fontSize) + mark);
    const width = Math.max(0, ...widths);
    return width === 0 ? 0 : width + gap;
  };
  const sizes = zone(
    sides.map(({ drawn }) => drawn.sizeText),
    TEXT_GAP,
  );
  const lengths = zone(
    sides.map(({ drawn }) => drawn.lengthText),
    TEXT_GAP,
    zMark,
  );
  const examinations = zone(Object.values(ndt), 2 * TEXT_GAP);
  const shift = Math.max(0, ...sides.map(({ place }) => place.shift));
  const symbols = sides.length > 0 || hasBacking ? symbolSize + shift : 0;

  const total = sizes + symbols + lengths + examinations;
  const lineEnd = Math.max(minReferenceLength, total + 2 * END_PADDING);
  const center = (lineEnd - total) / 2 + sizes + symbolSize / 2;
  const right = center + symbolSize / 2 + shift;
  return {
    center,
    left: center - symbolSize / 2,
    right,
    zMark,
    ndt: (symbols > 0 ? right : center) + lengths + TEXT_GAP,
    lineEnd,
  };
}

/** Examinations without side significance interrupt the line. The others stand below and above it, clear of those. */
function drawReferenceLine(
  sheet: SymbolSheet,
  ndt: NdtTexts,
  { ndt: x, lineEnd }: LineColumns,
  setting: SymbolSetting,
) {
  const line = (from: number, to: number) => sheet.line('reference', newVec(from, 0), newVec(to, 0));
  if (ndt.both === '') {
    line(0, lineEnd);
  } else {
    const clear = TEXT_GAP / 2;
    const resume = x + measureText(ndt.both, setting.fontSize) + clear;
    line(0, x - clear);
    if (resume < lineEnd) line(resume, lineEnd);
    sheet.text('ndt', ndt.both, x, setting.capHeight / 2, 'start');
  }
  const [half, gap] = ndt.both === '' ? [0, 0.9] : [setting.capHeight / 2, 1.8];
  sheet.text('ndt', ndt.arrow, x, baselineBeyond(half, 1, gap, setting), 'start');
  sheet.text('ndt', ndt.other, x, baselineBeyond(-half, -1, gap, setting), 'start');
}
