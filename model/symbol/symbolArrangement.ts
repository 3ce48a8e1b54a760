// Which sides of a weld symbol are drawn, and whether each stands above, below or on the reference line.
import { deepEqual } from '#model/deepEqual.ts';
import type { Bilingual } from '#model/language.ts';
import { backingRoom } from './symbolBacking.ts';
import type { SymbolSetting } from './symbolSetting.ts';
import { type DrawnSide, resolveSide, type SidePlace, type SymbolNotes } from './symbolSide.ts';
import type { WeldSide, WeldSymbol } from './weldSymbol.ts';

export interface Arrangement {
  sides: { drawn: DrawnSide; place: SidePlace }[];
  /** Where a backing stands: opposite the weld. */
  backingPlace: SidePlace;
  /** ISO system A: the identification line is drawn. */
  isDashed: boolean;
  isStaggered: boolean;
}

const BOTH_GIVEN: Bilingual = {
  tr: 'Ortalanmış sembolde iki taraf verildi; yalnızca ok tarafı çizildi',
  en: 'A centred symbol was given two sides; only the arrow side is drawn',
};

export function arrangeSides(symbol: WeldSymbol, setting: SymbolSetting, notes: SymbolNotes): Arrangement {
  const arrow = resolveSide(symbol.arrowSide, 'arrow', setting, notes);
  const other = resolveSide(symbol.otherSide, 'other', setting, notes);
  const first = arrow ?? other;
  const isCentred = first !== null && standsOnLine(first, symbol.modifiers, setting);
  if (isCentred && arrow && other) {
    notes.warnings.push(BOTH_GIVEN[setting.language]);
  }
  const isDashed = !setting.isSingleLine && !isCentred && !sidesEqual(arrow?.side, other?.side);
  const isStaggered = Boolean(symbol.modifiers?.staggered && arrow && other && !isCentred);

  const otherDir = setting.isSingleLine ? -1 : setting.dashDir;
  const arrowPlace = { dir: isCentred ? -1 : -otherDir, base: 0, shift: 0, isCentred };
  const room = backingRoom(symbol.backing, setting);
  const isSpacer = symbol.backing?.kind === 'spacer';
  const otherPlace = {
    dir: otherDir,
    base: isDashed ? otherDir * setting.dashGap : 0,
    shift: isStaggered ? 0.6 * setting.symbolSize : 0,
    isCentred: false,
  };
  const sides = isCentred
    ? [{ drawn: first, place: arrowPlace }]
    : [
        ...(arrow ? [{ drawn: arrow, place: isSpacer ? beyond(arrowPlace, room) : arrowPlace }] : []),
        ...(other ? [{ drawn: other, place: isSpacer || arrow ? beyond(otherPlace, room) : otherPlace }] : []),
      ];
  return { sides, backingPlace: other && !arrow ? arrowPlace : otherPlace, isDashed, isStaggered };
}

const beyond = (place: SidePlace, room: number): SidePlace => ({ ...place, base: place.base + place.dir * room });

/** Spot and seam welds that belong to neither side are drawn centred on the line. */
function standsOnLine({ glyph }: DrawnSide, modifiers: WeldSymbol['modifiers'], setting: SymbolSetting): boolean {
  if (glyph.centerY === undefined) return false;
  const always = setting.isIso && glyph.isoCentered === true;
  return always || (setting.isSingleLine && Boolean(modifiers?.noSideSignificance));
}

/** Whether both sides are given, with the same values. In which order these were typed doesn't count. */
export function sidesEqual(a: WeldSide | null | undefined, b: WeldSide | null | undefined): boolean {
  return Boolean(a && b) && deepEqual(a, b);
}
