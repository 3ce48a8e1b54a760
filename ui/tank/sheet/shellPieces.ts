// Where the developed shell lies on the sheet: in one piece, or cut at 180° into two that lie one above the other.
import { clamp, type Vec } from '#model/geometry/geometry.ts';
import type { Span, TankLayout } from '#model/tank/plates/tankLayout.ts';
import type { SheetBox, SheetLayout } from '#model/tank/sheet/sheetLayout.ts';

export interface ShellPiece extends Span {
  /** The place of the shell that lies at the left edge of the box. */
  origin: number;
  /** On paper. */
  box: SheetBox;
}

/** What crosses an end of the ring reaches beyond the shell. */
const [BEFORE, BEYOND] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];

export class PaperShell {
  readonly pieces: readonly ShellPiece[];
  readonly #sheet: SheetLayout;
  readonly #height: number;

  constructor(sheet: SheetLayout, { shellHeight }: Pick<TankLayout, 'shellHeight'>) {
    const { shell, split, ky } = sheet;
    this.#sheet = sheet;
    this.#height = shellHeight;
    const box = { ...shell, h: shellHeight * ky };
    const cut = split?.half ?? BEYOND;
    this.pieces = [
      { x0: BEFORE, x1: cut, origin: 0, box },
      ...(split ? [{ x0: cut, x1: BEYOND, origin: cut, box: { ...box, y: box.y + split.offY } }] : []),
    ];
  }

  /** The one on which a place of the shell lies. */
  pieceAt(x: number): ShellPiece {
    return (this.pieces.findLast(({ x0 }) => x >= x0) ?? this.pieces[0]) as ShellPiece;
  }

  /** On paper, from millimetres of the developed shell. */
  at({ x, y }: Vec, { origin, box } = this.pieceAt(x)): Vec {
    const { kx, ky } = this.#sheet;
    return { x: box.x + (x - origin) * kx, y: box.y + (this.#height - y) * ky };
  }

  /** The parts of a stretch, each on its piece. */
  parts(from: number, to: number): (Span & { piece: ShellPiece })[] {
    return this.pieces
      .map((piece) => ({ x0: clamp(from, piece.x0, piece.x1), x1: clamp(to, piece.x0, piece.x1), piece }))
      .filter(({ x0, x1 }) => x1 > x0);
  }

  /** A level or upright line, on paper. */
  lines(from: Vec, to: Vec): [Vec, Vec][] {
    if (from.x === to.x) return [[this.at(from), this.at(to)]];
    return this.parts(from.x, to.x).map(({ x0, x1, piece }) => [
      this.at({ x: x0, y: from.y }, piece),
      this.at({ x: x1, y: to.y }, piece),
    ]);
  }
}
