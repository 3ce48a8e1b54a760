/*
 * Draws the legend of the tank sheet as one column of rows, each a small swatch with its text
 * beside it. The rows come from fixed lists of seam and film states, followed by the junction
 * films, two plate states and, where tolerances were recorded, the measurement marks. Swatches
 * draw around their own origin and the legend moves each to its row. They take their colours from
 * the same look modules as the drawing, so both change together.
 */
import type { ReactNode } from 'react';
import { filmKindCounts, filmRows } from '#model/tank/dashboard/filmRows.ts';
import { MAP_STATE_LABEL, type MapState } from '#model/tank/links/seamStatus.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import type { MarkStatus } from '#model/tank/marks/plannedMark.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { SPOT_COLOR, SPOT_STROKE } from '../look/markLook.ts';
import { PAPER_PLATE, paperSeam, toleranceColor } from '../look/paperLook.ts';
import { PaperBadge, PaperSeam } from './PaperSeam.tsx';
import { Diamond, type DrawingProps } from './ShellDrawing.tsx';
import { TEXTS } from './texts.ts';
import { mm, Writing } from './Writing.tsx';

/**
 * The order here is the order of the rows on paper.
 */
const SEAMS: readonly MapState[] = ['pending', 'welded', 'approval', 'red', 'repair', 'repaired', 'accepted'];
const FILMS: readonly MarkStatus[] = ['planned', 'due', 'accept', 'reject', 'repaired'];

/** What the colours of seams, films and courses mean. */
export function SheetLegend({ model, sheet: { legend, minFont } }: DrawingProps) {
  const text = useTexts(TEXTS).legend;
  const language = useLanguage();
  // Legend text is 2.2 mm high, or the sheet's minimum where that is larger.
  const size = Math.max(minFont, 2.2);
  // Labels also serve as React keys below, so no two rows may carry the same text. The last row
  // appears only when the tank has at least one tolerance entry.
  const rows: readonly (readonly [text: string, swatch: ReactNode])[] = [
    ...SEAMS.map((state) => [MAP_STATE_LABEL[state][language], <SeamSwatch key={state} state={state} />] as const),
    ...FILMS.map(
      (status) => [`RT spot — ${SPOT_LABEL[status][language]}`, <FilmSwatch key={status} status={status} />] as const,
    ),
    [text.junction(filmKindCounts(filmRows(model))), <JunctionSwatch key="junction" />],
    ...(['planned', 'fitup'] as const).map(
      (state) =>
        [
          text[state],
          <rect key={state} y={-1.2} width={6} height={2.4} {...PAPER_PLATE[state]} strokeWidth={0.12} />,
        ] as const,
    ),
    ...(model.t.tolerances?.length ? [[text.measured, <MeasuredSwatch key="measured" />] as const] : []),
  ];
  return (
    <>
      <Writing x={legend.x} y={legend.y - 1.5} text={text.title} size={2.6} weight={700} />
      {rows.map(([label, swatch], row) => {
        // The middle of the row. At size 2.2 rows are 3.85 mm apart, so the first middle lies
        // 1.925 mm below legend.y.
        const y = legend.y + 1.75 * size * (row + 0.5);
        return (
          <g key={label}>
            <g transform={`translate(${mm(legend.x)} ${mm(y)})`}>{swatch}</g>
            <Writing x={legend.x + 7.5} y={y + 0.35 * size} text={label} size={size} />
          </g>
        );
      })}
    </>
  );
}

// Each from its left end on, at the height of its middle.

const SeamSwatch = ({ state }: { state: MapState }) => (
  <>
    <PaperSeam
      look={paperSeam({ state }, true)}
      width={0.7}
      points={[
        { x: 0, y: 0 },
        { x: 6, y: 0 },
      ]}
    />
    {(state === 'repair' || state === 'repaired') && <PaperBadge x={3} y={0} />}
  </>
);

/**
 * Shared by the film and junction swatches, so fill and outline of a status stay paired.
 */
const lookOf = (status: MarkStatus) => ({ fill: SPOT_COLOR[status], stroke: SPOT_STROKE[status] });

/**
 * The bar is centred on x = 3, and the badge reaches to 6.15, still short of the text at 7.5.
 */
const FilmSwatch = ({ status }: { status: MarkStatus }) => (
  <>
    <rect x={1.5} y={-0.6} width={3} height={1.2} {...lookOf(status)} strokeWidth={0.2} />
    {status === 'repaired' && <PaperBadge x={5.4} y={-0.4} />}
  </>
);

/**
 * Two bars form a T: the upright is centred at 3, under the middle of the crossbar from 1 to 5.
 */
const JunctionSwatch = () => (
  <g {...lookOf('due')} strokeWidth={0.15}>
    <rect x={1} y={-1} width={4} height={0.7} />
    <rect x={2.65} y={-1} width={0.7} height={2} />
  </g>
);

/**
 * One mark in the colour of a met tolerance, one in that of a missed one.
 */
const MeasuredSwatch = () => (
  <>
    <Diamond x={1.5} y={0} color={toleranceColor(true)} />
    <Diamond x={4.5} y={0} color={toleranceColor(false)} />
  </>
);
