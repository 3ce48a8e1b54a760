/*
 * Paints film glyphs as SVG groups: dashed lines first, bars over them, then a badge where the
 * glyph has one.
 */
import type { FilmGlyph } from './filmGlyphs.ts';
import { PaperBadge } from './PaperSeam.tsx';
import { mm } from './Writing.tsx';

/**
 * Every position goes through mm before it enters the markup, and a glyph without a badge ends
 * after its bars.
 */
export const PaperFilms = ({ glyphs }: { glyphs: readonly FilmGlyph[] }) =>
  glyphs.map(({ key, fill, stroke, bars, lines, badge }) => (
    <g key={key}>
      {lines.map(([from, to]) => (
        <path
          key={`${from.x} ${from.y}`}
          d={`M${mm(from.x)} ${mm(from.y)}L${mm(to.x)} ${mm(to.y)}`}
          {...{ stroke, strokeWidth: 0.35, strokeDasharray: '1 0.5' }}
        />
      ))}
      {bars.map(({ x, y, w, h }) => (
        <rect key={w} x={mm(x)} y={mm(y)} width={mm(w)} height={mm(h)} {...{ fill, stroke, strokeWidth: 0.18 }} />
      ))}
      {badge && <PaperBadge {...badge} />}
    </g>
  ));
