import { useMemo } from 'react';
import { roundTo } from '#model/rounding.ts';
import { contentMarkup, type DrawingContent } from './drawingContent.ts';
import type { PageLayout, Rect } from './paper.ts';
import { TitleBlock, type TitleBlockInfo } from './TitleBlock.tsx';

interface PageSvgProps {
  layout: PageLayout;
  content: DrawingContent;
  info: TitleBlockInfo;
  /** Whether it is as wide as its place, to be looked at. Else it has its true size, to be printed. */
  screen?: boolean;
}

/** A sheet with the drawing, its frame and its title block, in millimetres. */
export function PageSvg({ layout, content, info, screen = false }: PageSvgProps) {
  const { pageW, pageH, frame, title, scale, ox, oy } = layout;
  const inner = useMemo(
    () => ({ __html: contentMarkup(content, scale, screen ? 'preview' : 'print') }),
    [content, scale, screen],
  );
  const [left, top, x, y] = [ox, oy, -content.x, -content.y].map((value) => roundTo(value, 3));
  const size = screen ? { width: '100%' } : { width: `${pageW}mm`, height: `${pageH}mm` };
  return (
    <svg
      role="img"
      aria-label={info.title}
      xmlns="http://www.w3.org/2000/svg"
      viewBox={`0 0 ${pageW} ${pageH}`}
      className="dpdf-page"
      {...size}
    >
      <Box rect={{ x: 0, y: 0, w: pageW, h: pageH }} fill="#fff" />
      <g
        className="dpdf-content"
        transform={`translate(${left} ${top}) scale(${scale}) translate(${x} ${y})`}
        // biome-ignore lint/security/noDangerouslySetInnerHtml: written by the drawing itself, with its texts escaped
        dangerouslySetInnerHTML={inner}
      />
      <Box rect={frame} fill="none" stroke="#000" strokeWidth={0.7} />
      <Box rect={title} fill="#fff" stroke="#000" strokeWidth={0.5} />
      <TitleBlock place={title} info={info} />
    </svg>
  );
}

interface BoxProps {
  rect: Rect;
  fill: string;
  stroke?: string;
  strokeWidth?: number;
}

const Box = ({ rect: { x, y, w, h }, ...look }: BoxProps) => <rect x={x} y={y} width={w} height={h} {...look} />;
